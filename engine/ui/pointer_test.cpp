#include "engine/ui/pointer.h"

#include <utility>

#include "engine/frame/frame.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/test_stage.h"
#include "engine/ui/text.h"

namespace {
struct PointerTest : TestStage {
  Delegate<void()> Say(const char* what) {
    return Delegate<void()>::Fn(&Ear, [this, what] { Ear.Heard += std::string(what) + " "; });
  }
  static void Touch(Touch::Phase phase, Vec2 at, int64_t finger = 1) { Pointer::Take({finger, phase, at}); }
  static void Drag(Vec2 from, Vec2 to) {
    Touch(Touch::Phase::Began, from);
    Touch(Touch::Phase::Moved, to);
    Touch(Touch::Phase::Ended, to);
  }
  // A list that moves up and down, and in it a row of icons that moves sideways.
  Node& ShowRowInList() {
    Layouts::AddText("nested.ui", R"(
window Nested
  List      @c 0,0 300x300 +ScrollView content=Rows
    Rows    @t 0,0 *x900
      Row   @t 0,0 300x300 +ScrollView content=Icons vertical=false horizontal=true
        Icons @l 0,0 900x300
)");
    return Show("UI/Nested");
  }
  static constexpr Vec2 kMiddle{375, 667};
};

TEST_F(PointerTest, OnlyWhatAPlayerCouldTapCanBeTapped) {
  Layouts::AddText("test.ui", R"(window Box
  m_btnOpen     @c 0,0 100x100 "Open"
    Badge       @tr 0,0 20x20 img=gold
  m_btnUnder    @t 0,0 100x100
  Cover         @t 0,0 200x200 img=gold
  m_btnGone     @b 0,0 100x100 off
)");
  Node& box = Show("UI/Box");
  for (const char* name : {"m_btnOpen", "m_btnUnder", "m_btnGone"}) {
    box.Find(name)->Get<Button>()->OnClick.Add(Say(name));
  }
  Pointer::Tap("Box/m_btnOpen");
  Pointer::Tap("Box/m_btnOpen/Badge");  // what lies on a button belongs to it
  EXPECT_THROW(Pointer::Tap("Box/m_btnUnder"), GameError);
  EXPECT_THROW(Pointer::Tap("Box/m_btnGone"), GameError);
  EXPECT_THROW(Pointer::Tap("Box/m_btnMissing"), GameError);
  box.Find("m_btnOpen")->Get<Button>()->Interactable = false;
  Pointer::Tap("Box/m_btnOpen");
  box.Find("m_btnOpen")->Get<Button>()->Interactable = true;
  box.GetOrAdd<CanvasGroup>().Interactable = false;
  Pointer::Tap("Box/m_btnOpen");
  EXPECT_EQ(Ear.Heard, "m_btnOpen m_btnOpen ");
}

TEST_F(PointerTest, RowsAreToldApartByTheirPlace) {
  Layouts::AddText("test.ui", "window Box\n  Row  @t 0,0 9x9 off\n  Row  @t 0,0 99x99\n  Row  @b 0,0 99x99\n");
  Node& box = Show("UI/Box");
  for (size_t i : {1, 2}) box.Children()[i]->Add<Button>().OnClick.Add(Say(i == 1 ? "first" : "second"));
  Pointer::Tap("Box/Row[1]");
  Pointer::Tap("Box/Row[0]");
  EXPECT_THROW(Pointer::Tap("Box/Row[2]"), GameError);
  EXPECT_EQ(Ear.Heard, "second first ");
}

TEST_F(PointerTest, AListIsDraggedOnItsButtonsAndStopsAtItsEnds) {
  Layouts::AddText("test.ui", R"(window Box
  List          @c 0,0 400x400 +ScrollView content=Content inertia=false more=More
    Content     @t 0,0 *x1000
      m_btnRow  @t 0,-100 *x300
  More          @b 0,0 10x10 off
)");
  Node& box = Show("UI/Box");
  Node& content = *box.Find("List/Content");
  content.Find("m_btnRow")->Get<Button>()->OnClick.Add(Say("row"));
  Drag(kMiddle, kMiddle + Vec2{0, 17});
  EXPECT_EQ(Ear.Heard, "row ");  // a finger that trembles still taps
  EXPECT_EQ(content.GetRect()->Anchored.y, 0);
  const auto hasMore = [&] {
    box.Find("List")->Get<ScrollView>()->LateUpdate();
    return box.Find("More")->ActiveSelf();
  };
  EXPECT_TRUE(hasMore());
  Drag(kMiddle, kMiddle + Vec2{0, 50});
  EXPECT_EQ(Ear.Heard, "row ");
  EXPECT_NEAR(content.GetRect()->Anchored.y, 50, 0.01);
  Drag(kMiddle, kMiddle + Vec2{0, 5000});
  EXPECT_NEAR(content.GetRect()->Anchored.y, 600, 0.01);
  EXPECT_FALSE(hasMore());
  EXPECT_EQ(box.Find("List")->Get<ScrollView>()->NormalizedPosition(), (Vec2{0, 0}));
  Drag(kMiddle, kMiddle - Vec2{0, 5000});
  EXPECT_NEAR(content.GetRect()->Anchored.y, 0, 0.01);
}

TEST_F(PointerTest, ARowInAListIsDraggedOnlyWhereItCanGo) {
  Node& window = ShowRowInList();
  auto drag = [&](Vec2 way) {
    Drag(kMiddle, kMiddle + way);
    return std::pair(window.Find("List/Rows")->GetRect()->Anchored.y != 0,
                     window.Find("List/Rows/Row/Icons")->GetRect()->Anchored.x != 0);
  };
  EXPECT_EQ(drag({0, 100}), std::pair(true, false));
  EXPECT_EQ(drag({-100, 0}), std::pair(true, true));
}

// He taps a row, another one takes its place, and he scrolls on at once.
TEST_F(PointerTest, AListScrollsAlsoWhereARowHasOnlyJustCome) {
  Layouts::AddText("test.ui", R"(window Box
  List          @c 0,0 400x400 +ScrollView content=Content inertia=false
    Content     @t 0,0 *x1000
      m_btnRow  @t 0,0 *x1000
)");
  Node& box = Show("UI/Box");
  box.Find("List/Content/m_btnRow")->Get<Button>()->OnClick.Add(Say("row"));
  using Question = Delegate<bool(const Node&, Vec2)>;
  Pointer::IsTooNew = Question::Fn(&Ear, [](const Node&, Vec2) { return true; });
  const auto read = [](Touch::Phase phase, Vec2 at) {
    InputState input;
    input.Touches = {{1, phase, at}};
    Pointer::Read(input);
  };
  read(Touch::Phase::Began, kMiddle);
  read(Touch::Phase::Ended, kMiddle);
  read(Touch::Phase::Began, kMiddle);
  read(Touch::Phase::Moved, kMiddle + Vec2{0, 100});
  read(Touch::Phase::Ended, kMiddle + Vec2{0, 100});
  Pointer::IsTooNew = {};
  EXPECT_EQ(Ear.Heard, "");
  EXPECT_NEAR(box.Find("List/Content")->GetRect()->Anchored.y, 100, 0.01);
}

// How far it glides doesn't depend on the device.
TEST_F(PointerTest, AListGlidesEquallyFarAtEachRate) {
  const auto glide = [&](int32_t rate) {
    Layouts::AddText("test.ui", R"(window Box
  List          @c 0,0 400x400 +ScrollView content=Content
    Content     @t 0,0 *x9000
)");
    Node& box = Show("UI/Box");
    Rect& content = *box.Find("List/Content")->GetRect();
    const float frame = 1.0f / static_cast<float>(rate);
    constexpr float kSpeed = 1200, kSeconds = 0.1f;
    Vec2 at = kMiddle;
    Touch(Touch::Phase::Began, at);
    for (float time = 0; time < kSeconds; time += frame) {
      at.y += kSpeed * std::min(frame, kSeconds - time);
      Touch(Touch::Phase::Moved, at);
      if (time + frame >= kSeconds) Touch(Touch::Phase::Ended, at);
      Frame::Run(frame);
    }
    const float dragged = content.Anchored.y;
    for (float time = 0; time < 4; time += frame) Frame::Run(frame);
    const float way = content.Anchored.y - dragged;
    Destroy(&box);
    FreeDestroyed();
    return way;
  };
  const float usual = glide(60);
  EXPECT_GT(usual, 400);
  for (int32_t rate : {10, 15, 30, 45, 144, 240}) EXPECT_NEAR(glide(rate), usual, usual * 0.2f) << rate;
}

// Also where it comes down on a button.
TEST_F(PointerTest, AFingerStopsAListThatGlides) {
  Layouts::AddText("test.ui", R"(window Box
  List          @c 0,0 400x400 +ScrollView content=Content
    Content     @t 0,0 *x9000
      m_btnRow  @t 0,0 *x9000
)");
  Node& box = Show("UI/Box");
  box.Find("List/Content/m_btnRow")->Get<Button>()->OnClick.Add(Say("row"));
  const Rect& content = *box.Find("List/Content")->GetRect();
  Touch(Touch::Phase::Began, kMiddle);
  for (float way : {40.0f, 80.0f, 120.0f}) {
    Touch(Touch::Phase::Moved, kMiddle + Vec2{0, way});
    Frame::Run(1 / 60.0f);
  }
  Touch(Touch::Phase::Ended, kMiddle + Vec2{0, 120});
  const auto glides = [&] {
    const float before = content.Anchored.y;
    Frame::Run(0.1f);
    return content.Anchored.y > before;
  };
  EXPECT_TRUE(glides());
  Touch(Touch::Phase::Began, kMiddle);
  EXPECT_FALSE(glides());
  Touch(Touch::Phase::Ended, kMiddle);
  EXPECT_FALSE(glides());
}

// In a shop he would buy what happens to lie there.
TEST_F(PointerTest, AFingerThatStopsAListPressesNothing) {
  Layouts::AddText("test.ui", R"(window Box
  List          @c 0,0 400x400 +ScrollView content=Content
    Content     @t 0,0 *x3000
      m_btnRow  @t 0,0 *x3000
  m_btnAbove    @c 0,0 100x100 off
)");
  Node& box = Show("UI/Box");
  for (const char* name : {"m_btnRow", "m_btnAbove"}) box.FindBelow(name)->Get<Button>()->OnClick.Add(Say(name));
  const auto read = [](Touch::Phase what, Vec2 at) {
    InputState input;
    input.Touches.push_back({1, what, at});
    Pointer::Read(input);
    Frame::Run(1 / 60.0f);
  };
  const auto drag = [&](Vec2 way, int32_t frames) {
    read(Touch::Phase::Began, kMiddle);
    for (int32_t i = 1; i <= frames; ++i) {
      read(Touch::Phase::Moved, kMiddle + way * (static_cast<float>(i) / static_cast<float>(frames)));
    }
    read(Touch::Phase::Ended, kMiddle + way);
  };
  const auto tap = [&] {
    for (const auto what : {Touch::Phase::Began, Touch::Phase::Ended}) read(what, kMiddle);
    return std::exchange(Ear.Heard, "");
  };
  drag({0, 120}, 3);
  EXPECT_EQ(tap(), "");
  EXPECT_EQ(tap(), "m_btnRow ") << "it has stopped";
  drag({0, 60}, 20);
  EXPECT_EQ(tap(), "m_btnRow ") << "it was dragged slowly";
  drag({120, 0}, 3);
  EXPECT_EQ(tap(), "m_btnRow ") << "it doesn't move sideways";
  drag({0, 3000}, 3);
  EXPECT_EQ(tap(), "m_btnRow ") << "it has come to its end";
  drag({0, -120}, 3);
  for (bool isShown : {false, true}) box.SetActive(isShown);
  EXPECT_EQ(tap(), "m_btnRow ") << "it was hidden meanwhile";
  drag({0, -120}, 3);
  box.Find("m_btnAbove")->SetActive(true);
  Stage::Draw();
  EXPECT_EQ(tap(), "m_btnAbove ") << "it glides below another button";
}

TEST_F(PointerTest, AListThatWasHeldStillStaysWhereItIs) {
  Node& window = ShowRowInList();
  const Rect& rows = *window.Find("List/Rows")->GetRect();
  Touch(Touch::Phase::Began, kMiddle);
  Touch(Touch::Phase::Moved, kMiddle + Vec2{0, 50});
  for (int32_t frame = 0; frame < 60; ++frame) Frame::Run(1.0f / 60);
  Touch(Touch::Phase::Ended, kMiddle + Vec2{0, 52});  // it shakes while it leaves
  for (int32_t frame = 0; frame < 60; ++frame) Frame::Run(1.0f / 60);
  EXPECT_NEAR(rows.Anchored.y, 52, 20);
}

TEST_F(PointerTest, AListThatIsDraggedSlowlyDoesntJump) {
  Node& window = ShowRowInList();
  const Rect& rows = *window.Find("List/Rows")->GetRect();
  const auto play = [](int32_t frames) {
    for (; frames > 0; --frames) Frame::Run(1.0f / 60);
  };
  Touch(Touch::Phase::Began, kMiddle);
  float largestStep = 0;
  for (float way = 2; way <= 20; way += 2) {
    const float before = rows.Anchored.y;
    Touch(Touch::Phase::Moved, kMiddle + Vec2{0, way});
    largestStep = std::max(largestStep, rows.Anchored.y - before);
    play(1);
  }
  EXPECT_NEAR(largestStep, 2, 0.01);
  Touch(Touch::Phase::Ended, kMiddle + Vec2{0, 20});
  play(60);
  EXPECT_LT(rows.Anchored.y, 60) << "nor is it thrown";
}

// The thumb that holds the phone slips, and the other one scrolls.
TEST_F(PointerTest, AListFollowsTheFingerThatHasBegunLast) {
  Node& window = ShowRowInList();
  const Rect& rows = *window.Find("List/Rows")->GetRect();
  constexpr Vec2 kAway{0, 100};
  Touch(Touch::Phase::Began, kMiddle - kAway, 1);
  Touch(Touch::Phase::Moved, kMiddle - kAway + Vec2{0, 20}, 1);
  Touch(Touch::Phase::Began, kMiddle, 2);
  Touch(Touch::Phase::Moved, kMiddle + Vec2{0, 50}, 2);
  Touch(Touch::Phase::Moved, kMiddle - kAway + Vec2{0, 25}, 1);
  EXPECT_NEAR(rows.Anchored.y, 70, 0.01);
  Touch(Touch::Phase::Ended, kMiddle - kAway, 1);
  Touch(Touch::Phase::Moved, kMiddle + Vec2{0, 90}, 2);
  EXPECT_NEAR(rows.Anchored.y, 110, 0.01);
  Touch(Touch::Phase::Ended, kMiddle + Vec2{0, 90}, 2);
}

// While something loads he taps on, and all of it arrives at once.
TEST_F(PointerTest, EachTapMeetsWhatTheOneBeforeHasDone) {
  Layouts::AddText("test.ui", R"(window Box
  m_btnBuy      @c 0,0 100x100
  m_btnThanks   @c 0,0 200x200 off
)");
  Node& box = Show("UI/Box");
  Node& thanks = *box.Find("m_btnThanks");
  box.Find("m_btnBuy")->Get<Button>()->OnClick.Add(Say("buy"));
  box.Find("m_btnBuy")->Get<Button>()->OnClick.Add(Delegate<void()>::Fn(&Ear, [&] { thanks.SetActive(true); }));
  thanks.Get<Button>()->OnClick.Add(Say("thanks"));
  InputState input;
  for (int64_t finger : {1, 1, 2}) {
    input.Touches.push_back({finger, Touch::Phase::Began, kMiddle});
    input.Touches.push_back({finger, Touch::Phase::Ended, kMiddle});
  }
  Pointer::Read(input);
  EXPECT_EQ(Ear.Heard, "buy ");
  EXPECT_FALSE(Pointer::IsDown()) << "who follows a finger sees that it has left";
  Stage::Draw();
  for (int32_t frame = 0; frame < 3; ++frame) Pointer::Read({});
  EXPECT_EQ(Ear.Heard, "buy thanks thanks ");
}

// Some players let a program tap for them, hundreds of times a second.
TEST_F(PointerTest, TapsDontGoOnLongAfterTheLast) {
  Layouts::AddText("test.ui", R"(window Box
  m_btnTap      @c 0,0 100x100
)");
  int32_t taps = 0;
  Show("UI/Box").Find("m_btnTap")->Get<Button>()->OnClick.Add(Delegate<void()>::Fn(&Ear, [&] { ++taps; }));
  InputState input;
  for (int32_t tap = 0; tap < 200; ++tap) {
    for (const auto what : {Touch::Phase::Began, Touch::Phase::Ended}) input.Touches.push_back({1, what, kMiddle});
  }
  Pointer::Read(input);
  EXPECT_EQ(taps, 1);
  for (int32_t frame = 0; frame < 200; ++frame) Pointer::Read({});
  EXPECT_GT(taps, 20);
  EXPECT_LT(taps, 60);
}

TEST_F(PointerTest, TheWheelMovesTheListAroundARowOfRewards) {
  Node& window = ShowRowInList();
  Rect& rows = *window.Find("List/Rows")->GetRect();
  Rect& icons = *window.Find("List/Rows/Row/Icons")->GetRect();
  const auto turn = [&](Vec2 notches) {
    rows.Anchored = icons.Anchored = {};
    InputState input;
    input.Pointer = kMiddle;
    input.Wheel = notches;
    Pointer::Read(input);
    return std::pair(rows.Anchored.y, icons.Anchored.x);
  };
  EXPECT_EQ(turn({0, -1}), std::pair(80.0f, 0.0f));
  EXPECT_EQ(turn({1, 0}), std::pair(0.0f, -80.0f)) << "a wheel that turns sideways";
  rows.SizeDelta.y = 300;
  EXPECT_EQ(turn({0, -1}), std::pair(0.0f, -80.0f)) << "nothing is hidden below";
}

TEST_F(PointerTest, EveryFingerPressesByItself) {
  Layouts::AddText("test.ui", R"(window Box
  m_btnLeft     @l 0,0 200x200
  m_btnRight    @r 0,0 200x200
)");
  Node& box = Show("UI/Box");
  box.Find("m_btnLeft")->Get<Button>()->OnClick.Add(Say("left"));
  box.Find("m_btnRight")->Get<Button>()->OnClick.Add(Say("right"));
  Vec2 left{100, 667};
  Vec2 right{650, 667};
  Touch(Touch::Phase::Began, left, 1);
  Touch(Touch::Phase::Began, right, 2);
  EXPECT_EQ(box.Find("m_btnLeft")->Get<Button>()->State(), ControlState::Pressed);
  Touch(Touch::Phase::Ended, right, 2);
  Touch(Touch::Phase::Moved, right, 1);
  Touch(Touch::Phase::Ended, right, 1);  // the finger goes up somewhere else: no click
  Touch(Touch::Phase::Began, left, 3);
  Touch(Touch::Phase::Cancelled, left, 3);
  EXPECT_EQ(Ear.Heard, "right ");
  EXPECT_EQ(box.Find("m_btnLeft")->Get<Button>()->State(), ControlState::Normal);
}

TEST_F(PointerTest, LinksInTextsAreTapped) {
  Layouts::AddText("test.ui", R"(window Box
  m_btnRow      @c 0,0 400x100
    m_textBody  @c 0,0 400x100 size=20 align=left "see <a href=shop>the shop</a> now"
)");
  Node& box = Show("UI/Box");
  box.Find("m_btnRow")->Get<Button>()->OnClick.Add(Say("row"));
  Text& text = *box.Find("m_btnRow/m_textBody")->Get<Text>();
  Vec2 left{175, 667};
  Drag(left + Vec2{60, 0}, left + Vec2{60, 0});  // no listener, as for links in players' names: the row is hit
  text.OnLink.Add(
      Delegate<void(const std::string&)>::Fn(&Ear, [this](const std::string& link) { Ear.Heard += link + " "; }));
  Stage::Draw();
  Drag(left + Vec2{60, 0}, left + Vec2{60, 0});
  Drag(left + Vec2{20, 0}, left + Vec2{20, 0});  // beside the link the row gets the click
  EXPECT_EQ(Ear.Heard, "row shop row ");
}

// A handler may destroy itself, its window or the listener at any time.
TEST_F(PointerTest, DestroyingWhileThePointerWorksIsSafe) {
  const char* const kWhen[] = {"before", "in", "after"};
  for (int when = 0; when < 3; ++when) {
    Layouts::AddText("test.ui", "window Box\n  List @c 0,0 400x400 +ScrollView\n    m_btnA @c 0,0 100x100\n");
    Handle<Node> box = &Show("UI/Box");
    Hearing* owner = new Hearing;
    int calls = 0;
    Button& button = *box->Find("List/m_btnA")->Get<Button>();
    button.OnClick.Add(Delegate<void()>::Fn(owner, [&] {
      ++calls;
      if (when == 1) Destroy(box.Get());
    }));
    button.OnClick.Add(Delegate<void()>::Fn(owner, [&] { ++calls; }));
    Touch(Touch::Phase::Began, kMiddle);
    if (when == 0) Destroy(owner);
    Touch(Touch::Phase::Ended, kMiddle);
    Touch(Touch::Phase::Began, kMiddle);
    if (when == 2) Destroy(box.Get());
    Touch(Touch::Phase::Moved, kMiddle + Vec2{50, 0});
    Touch(Touch::Phase::Ended, kMiddle);
    EXPECT_EQ(calls, when == 0 ? 0 : 2) << kWhen[when];
    Destroy(box.Get());
    FreeDestroyed();
  }
}
}  // namespace
