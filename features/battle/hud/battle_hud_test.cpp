#include "engine/frame/clock.h"
#include "features/battle/hud/announcer.h"
#include "features/battle/hud/gear_line.h"
#include "features/battle/hud/hud_widgets.h"
#include "features/battle/hud/quick_merge_widget.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "ui/style/house.h"
#include "ui/window/test_ui.h"

namespace {

struct HudWindow : UIWindow {};

struct BattleHudTest : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/battle/hud");
    [[maybe_unused]] static const bool done = (Layouts::AddText("battle_hud_test.ui", "window HudWindow\n"), true);
    Window = Mgr().ShowWindow<HudWindow>();
  }
  Handle<HudWindow> Window;
};

TEST_F(BattleHudTest, GearsAreOneLineWithTheReachedOneLit) {
  const int32_t gears[] = {2, 4, 6};
  EXPECT_EQ(GearLine(gears, 1, "aaff7a"_rgb), "2/<color=#aaff7a>4</color>/6");
  EXPECT_EQ(GearLine(gears, -1, "aaff7a"_rgb), "2/4/6");
}

TEST_F(BattleHudTest, OnlyOneQuickMergeButtonIsSeen) {
  static bool hasPartner;
  hasPartner = true;
  const auto check = CanQuickMerge::Fn(Window.Get(), [](uint32_t, uint32_t) { return hasPartner; });
  Handle<BattleQuickMergeWidget> seven = Window->CreateWidgetByType<BattleQuickMergeWidget>();
  Handle<BattleQuickMergeWidget> eight = Window->CreateWidgetByType<BattleQuickMergeWidget>();
  seven->SetCurPlantIsCanQuickMerge(true, 7, 0, false, {});
  seven->OnQuickMergeBtnTweenAnim(true);
  EXPECT_FALSE(seven->IsCurShowing) << "nobody can say whether it has a partner";
  seven->SetCurPlantIsCanQuickMerge(true, 7, 0, false, check);
  eight->SetCurPlantIsCanQuickMerge(true, 8, 0, false, check);
  seven->OnQuickMergeBtnTweenAnim(true);
  eight->OnQuickMergeBtnTweenAnim(true);
  Run(0.5f);
  EXPECT_EQ(seven->m_btnQuickMerge->GetNode()->Scale.x, 0);
  EXPECT_EQ(eight->m_btnQuickMerge->GetNode()->Scale.x, 1);
  hasPartner = false;
  eight->OnQuickMergeBtnTweenAnim(true);
  EXPECT_EQ(eight->m_btnQuickMerge->GetNode()->Scale.x, 0) << "its partner is gone";
}

// The button appears on the plant that he has tapped.
TEST_F(BattleHudTest, ADoubleTapOnAPlantMergesNothing) {
  static int32_t merges;
  merges = 0;
  const auto count = [](uint32_t, uint32_t) { ++merges; };
  const auto link = GameEvent::AddListener(IBattleUI_Event::OnItemClickQuickMerge,
                                           Delegate<void(uint32_t, uint32_t)>::Fn(Window.Get(), count));
  const Handle<BattleQuickMergeWidget> button = Window->CreateWidgetByType<BattleQuickMergeWidget>();
  button->SetCurPlantIsCanQuickMerge(true, 7, 0, false,
                                     CanQuickMerge::Fn(Window.Get(), [](uint32_t, uint32_t) { return true; }));
  button->OnQuickMergeBtnTweenAnim(true);
  Run(0.2f);
  Pointer::Tap(*button->m_btnQuickMerge->GetNode());
  EXPECT_EQ(merges, 0);
  Run(0.3f);
  Pointer::Tap(*button->m_btnQuickMerge->GetNode());
  EXPECT_EQ(merges, 1);
  GameEvent::RemoveListener(link);
}

TEST_F(BattleHudTest, AnnouncementsWaitForEachOtherAndForAPausedBattle) {
  Announcer announcer;
  std::string told;
  const auto tell = [&](char name, float seconds) {
    const auto show = [&told, name, seconds] {
      told += name;
      return seconds;
    };
    announcer.Tell(Announcer::Show::Fn(Window.Get(), show),
                   Announcer::Hide::Fn(Window.Get(), [&told] { told += '.'; }));
  };
  const auto pass = [&](float seconds) {
    constexpr float kFrame = 0.05f;
    for (float time = 0; time < seconds; time += kFrame) {
      Run(kFrame);
      announcer.Update();
    }
  };
  tell('a', 1);
  tell('b', 0);  // not true any more
  tell('c', 1);
  pass(0.5f);
  EXPECT_EQ(told, "a");
  Clock::SetScale(0);
  pass(2);
  EXPECT_EQ(told, "a");
  Clock::SetScale(1);
  pass(1);
  EXPECT_EQ(told, "a.b.c");
  tell('d', 1);
  announcer.Clear();  // the stage is over
  pass(2);
  EXPECT_EQ(told, "a.b.c.");
  EXPECT_TRUE(announcer.IsSilent());
}

}  // namespace
