#include "engine/frame/frame.h"
#include "engine/ui/test_stage.h"
#include "ui/button/parts.h"
#include "ui/button/qex_button.h"
#include "ui/button/ui_button.h"

namespace {
struct Buttons : TestStage {
  void SetUp() override {
    TestStage::SetUp();
    RegisterButtonParts();
  }
  template <class C>
  C& Add(const char* name) {
    Node* node = new Node(name, Root);
    node->AddRect();
    return node->Add<C>();
  }
  static void Wait(float seconds) {
    for (; seconds > 0; seconds -= 0.05f) Frame::Run(0.05f);
  }
  void Touch(Touch::Phase what) { Pointer::Take({1, what, Screen::Size() * 0.5f}); }
  void Count() { ++Clicks; }
  void Hear(const char* word) { Heard += word; }
  int Clicks = 0;
  std::string Heard;
};

TEST_F(Buttons, ProtectedOnesTakeNoSecondClickTooSoon) {
  UIButton& button = Add<UIButton>("Buy");
  button.protect_Click = true;
  button.protectTime = 2.5f;
  Text& label = (new Node("Label", button.GetNode()))->Add<Text>();
  label.SetText("Again");
  button.protectTimeInfectTxt = &label;
  button.OnClick.Add<&Buttons::Count>(this);
  Pointer::Tap("Buy");
  Pointer::Tap("Buy");
  EXPECT_EQ(Clicks, 1);
  Wait(0.1f);
  EXPECT_EQ(label.GetText(), "Again(3)");
  Wait(1.6f);
  EXPECT_EQ(label.GetText(), "Again(1)");
  Wait(1);
  EXPECT_EQ(label.GetText(), "Again");
  button.OnClick.Add(Delegate<void()>::Fn(this, [&] { label.SetText("Once more"); }));
  Pointer::Tap("Buy");
  EXPECT_EQ(Clicks, 2);
  Wait(2.7f);
  EXPECT_EQ(label.GetText(), "Once more");
}

TEST_F(Buttons, ShrinkUnderTheFingerAndComeBack) {
  UIButton& button = Add<UIButton>("Buy");
  Stage::Draw();
  Touch(Touch::Phase::Began);
  Wait(0.2f);
  EXPECT_NEAR(button.GetNode()->Scale.x, 0.95f, 0.001f);
  Touch(Touch::Phase::Ended);
  Wait(0.3f);
  EXPECT_NEAR(button.GetNode()->Scale.x, 1, 0.001f);
  // Also when its window goes away meanwhile.
  Touch(Touch::Phase::Began);
  Wait(0.2f);
  button.SetActive(false);
  EXPECT_EQ(button.GetNode()->Scale.x, 1);
}

TEST_F(Buttons, TakeTapsThatRollOverTheirEdge) {
  UIButton& button = Add<UIButton>("Buy");
  button.OnClick.Add<&Buttons::Count>(this);
  const auto tap = [&](float from, float to) {
    Stage::Draw();
    const Vec2 begin = LocalToScreen(*button.GetNode(), {from, 0}),
               end = LocalToScreen(*button.GetNode(), {to, 0});
    Pointer::Take({1, Touch::Phase::Began, begin});
    Wait(0.2f);
    Stage::Draw();
    Pointer::Take({1, Touch::Phase::Ended, end});
    Wait(0.5f);
    return std::exchange(Clicks, 0);
  };
  EXPECT_EQ(tap(49, 49), 1) << "it has shrunk";
  EXPECT_EQ(tap(49, 64), 1);
  EXPECT_EQ(tap(49, 109), 0) << "he has thought better of it";
  Add<UIButton>("Gift").GetNode()->GetRect()->Anchored.x = -10;  // covers it up to 40
  EXPECT_EQ(tap(41, 41), 1) << "what he has pressed is below the gift now";
}

TEST_F(Buttons, HiddenUnderTheFingerTheyArentPressedWhenTheyComeBack) {
  const auto press = [this](Control& button) {
    Stage::Draw();
    Touch(Touch::Phase::Began);
    EXPECT_EQ(button.State(), ControlState::Pressed);
    button.SetActive(false);
    Touch(Touch::Phase::Ended);
    button.SetActive(true);
    EXPECT_EQ(button.State(), ControlState::Normal);
  };
  press(Add<UIButton>("Buy"));
  press(Add<QexButton>("Plus"));
}

TEST_F(Buttons, HeldOnesRepeatOrTellOfLongPresses) {
  QexButton& plus = Add<QexButton>("Plus");
  plus.m_enableCombo = true;
  plus.onClick.Add<&Buttons::Count>(this);
  Stage::Draw();
  Touch(Touch::Phase::Began);
  Wait(1.03f);
  EXPECT_NEAR(Clicks, 5, 1);
  Touch(Touch::Phase::Ended);
  int afterRelease = Clicks;
  Wait(0.5f);
  EXPECT_EQ(Clicks, afterRelease);

  plus.m_enableCombo = false;
  plus.durationThreshold = 1;
  auto hear = [&](const char* word) { return Delegate<void()>::Fn(this, [=, this] { Hear(word); }); };
  plus.onLongPressStart.Add(hear("start "));
  plus.onLongPress.Add(hear("long "));
  plus.onLongPressCancel.Add(hear("over "));
  Touch(Touch::Phase::Began);
  Wait(1.2f);
  Touch(Touch::Phase::Ended);
  EXPECT_EQ(Heard, "start long over ");
  EXPECT_EQ(Clicks, afterRelease);
}

TEST_F(Buttons, OneNodeMayHaveSeveralThatListen) {
  UIButton& button = Add<UIButton>("Row");
  button.OnClick.Add<&Buttons::Count>(this);
  QexButton& held = button.GetNode()->Add<QexButton>();
  held.onClick.Add<&Buttons::Count>(this);
  Pointer::Tap("Row");
  EXPECT_EQ(Clicks, 2);
}
}  // namespace
