#include "client/battle/control/in_put_sys.h"
#include "core/package/mini_game_lib.h"
#include "engine/ui/camera.h"
#include "engine/ui/pointer.h"
#include "features/battle/modes/touch_move.h"
#include "ui/window/test_ui.h"

namespace {

struct StickWindow : UIWindow {
  ModalType GetModalType() override { return ModalType::NoneType; }
  void BindMemberProperty() override { stick = CreateWidgetByType<BattleTouchMove>(m_go); }
  Handle<BattleTouchMove> stick;
};

struct Stick : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/battle/modes");
    Layouts::AddText("stick_test.ui", "window StickWindow\n");
    window = Mgr().ShowWindow<StickWindow>();
    Run(1);
  }
  void Touch(::Touch::Phase what, Vec2 at, int64_t finger = 0) {
    Pointer::Take({.Finger = finger, .What = what, .At = at});
    Run(0.05f);
  }
  Vec2 Way() {
    Vec2 way;
    return InPutSys::Instance().MoveCtrlUI(way) ? way : Vec2();
  }
  Handle<StickWindow> window;
};

TEST_F(Stick, ItFollowsTheFirstFingerAsFarAsItReaches) {
  using enum ::Touch::Phase;
  const Vec2 center{300, 300};
  Touch(Began, center);
  const Vec2 shown = MiddleOnScreen(*window->stick->m_imgTouchBG->GetNode());
  EXPECT_LT((shown - center).Length(), 1);
  const struct {
    Vec2 moved, way;
  } kCases[] = {{{12, 0}, {12, 0}},
                {{300, 0}, {150, 0}},
                {{8, 40}, {0, 40}},
                {{8, -9}, {0, 0}},
                {{200, 200}, {106.07f, 106.07f}}};
  for (const auto& each : kCases) {
    Touch(Moved, center + each.moved);
    EXPECT_NEAR(Way().x, each.way.x, 0.1f) << each.moved.x;
    EXPECT_NEAR(Way().y, each.way.y, 0.1f) << each.moved.y;
  }
  Touch(Began, {100, 100}, 1);
  Touch(Moved, {50, 50}, 1);
  EXPECT_NEAR(Way().x, 106.07f, 0.1f) << "another finger changes nothing";
  Touch(Ended, {50, 50}, 1);
  EXPECT_NEAR(Way().x, 106.07f, 0.1f);
  Touch(Ended, center);
  EXPECT_EQ(Way().x, 0);
  window->Close();
  Run(0.1f);
  EXPECT_FALSE(InPutSys::Instance().MoveCtrlUI) << "nobody is left to ask";
}

TEST_F(Stick, AFingerThatIsLiftedWhileTheStickIsHiddenLetsGoOfIt) {
  using enum ::Touch::Phase;
  constexpr int64_t kThumb = 7;  // of the hand that holds the phone
  Touch(Began, {2, 600}, kThumb);
  Touch(Began, {300, 300});
  Touch(Moved, {400, 300});
  window->stick->m_go->SetActive(false);
  Touch(Ended, {400, 300});
  window->stick->m_go->SetActive(true);
  Run(0.05f);
  EXPECT_EQ(Way(), Vec2());
  Touch(Began, {300, 300}, 1);
  Touch(Moved, {400, 300}, 1);
  EXPECT_EQ(Way(), (Vec2{100, 0})) << "the next one takes it";
  Touch(Ended, {400, 300}, 1);
  Touch(Ended, {2, 600}, kThumb);
}

TEST_F(Stick, AThumbThatRestedTakesItBackWhenAnotherFingerHasTapped) {
  using enum ::Touch::Phase;
  constexpr int64_t kThumb = 7;
  Touch(Began, {300, 300}, kThumb);
  Touch(Began, {500, 200});
  Touch(Ended, {500, 200});
  Touch(Moved, {320, 300}, kThumb);
  Touch(Moved, {420, 300}, kThumb);
  EXPECT_EQ(Way(), (Vec2{100, 0}));
  Touch(Ended, {420, 300}, kThumb);
  EXPECT_EQ(Way(), Vec2());
}

TEST_F(Stick, AnAppAroundTheGameSteersToo) {
  struct App : IMiniGameLib {
    bool IsMiniGame() override { return true; }
    float GetAxisHorizontal() override { return Right; }
    float Right = -1;
  } app;
  MiniGameLib::RegistImp(&app);
  Run(0.05f);
  EXPECT_EQ(Way(), (Vec2{-1, 0}));
  app.Right = 0;
  Run(0.05f);
  EXPECT_EQ(Way(), Vec2()) << "he stops";
  MiniGameLib::RegistImp(nullptr);
}

}  // namespace
