#include "battle/player/battle_player.h"
#include "client/battle/control/battle_sys.h"
#include "client/battle/control/test_battle.h"
#include "config/rows/activity.h"
#include "engine/scene/scene.h"
#include "engine/ui/toggle.h"
#include "features/battle/hud/debug_info.h"
#include "features/battle/pause/auto_combat_window.h"
#include "features/battle/pause/pause_window.h"
#include "features/battle/pause/revive_window.h"
#include "features/battle/pause/setting_window.h"
#include "features/battle/pause/statistics.h"
#include "game/event/IADLogic.h"
#include "game/event/IBattleUI.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "proto/chapter_result.h"

void InGame_battle_pause();

namespace {

using namespace BattleCore;

struct Pause : TestBattle {
  void SetUp() override {
    TestBattle::SetUp();
    for (const char* folder :
         {"features/battle/hud", "features/battle/pause", "features/battle/merge_board", "client/volume",
          "ui/attr", "ui/plant_item", "ui/setting", "ui/tabs", "ui/effect"}) {
      Layouts::AddFolder(folder);
    }
    [[maybe_unused]] static const bool opened = (InGame_battle_pause(), true);
    core.InitBattle(GardenLevel({1, 2}), 7);
    GameEvent::AddListener<&Pause::CloseRelive>(IBattleUI_Event::CloseReliveUI, this);
    Play(1);
  }
  void TearDown() override {
    GameEvent::RemoveListener<&Pause::CloseRelive>(IBattleUI_Event::CloseReliveUI, this);
    TestBattle::TearDown();
  }
  void CloseRelive() { Mgr().CloseWindow<BattleReliveUI>(); }
};

TEST_F(Pause, ItTellsWhatWasLearnedAndWhoDidTheDamage) {
  auto window = Mgr().ShowWindow<BattlePauseUI>();
  ASSERT_TRUE(window);
  EXPECT_EQ(window->m_go->FindBelow("m_tfActorSkill")->Children().size(), 3u + 1)
      << "hero, two plants, the template";
  for (int32_t taps = 1; taps <= 6; ++taps) {
    window->OnClickOpenDebugInfoBtn();
    EXPECT_EQ(IsShowDebugInfo, taps >= 3 && taps < 6) << taps;
  }
  window->Close();
}

TEST_F(Pause, ARevivalIsOfferedUntilTheHourglassIsEmpty) {
  auto window = Mgr().ShowWindow<BattleReliveUI>();
  ASSERT_TRUE(window);
  const auto digit = [&] { return window->m_textCDTime->GetText(); };
  const std::string first = digit();
  Run(1.5f);
  EXPECT_NE(digit(), first);
  const std::string held = digit();
  GameEvent::Get<IShopUI>().OnQuickBuyUIShow();
  Run(3);
  EXPECT_EQ(digit(), held) << "nothing runs out while he buys what he lacks";
  GameEvent::Get<IShopUI>().OnQuickBuyUIClose();
  Run(20);
  EXPECT_FALSE(window) << "nobody wanted it";
}

TEST_F(Pause, NobodyPaysForARevivalInALostBattle) {
  auto window = Mgr().ShowWindow<BattleReliveUI>();
  core.Logic()->BattleFinish(false);
  Run(0.1f);
  EXPECT_FALSE(window);
}

// In a team the battle goes on behind the pause.
TEST_F(Pause, ItGivesWayToARevivalAndToTheResult) {
  for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
  for (bool isOver : {false, true}) {
    Mgr().ShowWindow<BattlePauseUI>();
    const auto settings = Mgr().ShowWindow<BattleSettingUI>();
    ASSERT_TRUE(settings);
    isOver ? GameEvent::Get<IBattleUI>().ShowBattleResultUI(nullptr, true)
           : GameEvent::Get<IBattleUI>().ShowReliveUI();
    EXPECT_FALSE(Mgr().GetWindow<BattleSettingUI>() || Mgr().GetWindow<BattlePauseUI>()) << isOver;
  }
}

TEST_F(Pause, TheBattleGoesOnByItselfOnceItsFirstChoiceIsOn) {
  for (size_t chosen : {1u, 0u}) {
    const auto window = Mgr().ShowWindow<BattleAutoCombatUI>();
    window->m_tfFuncNode->GetAll<Toggle>(false).at(chosen)->SetIsOn(true);
    window->OnClickCombatBtn();
    Run(0.5f);
    EXPECT_EQ(static_cast<bool>(window), chosen == 1) << chosen;
    if (!window) continue;
    window->OnClickCombatBtn();  // it stops
    window->Close();
    Run(0.5f);
  }
}

TEST_F(Pause, AnAdvertRevivesAfterAMoment) {
  auto window = Mgr().ShowWindow<BattleReliveUI>();
  ASSERT_TRUE(window);
  GameEvent::Get<IADLogic>().AdWatchNotify(ResDef::AdType::AD_TYPE_BATTLE_RANDOM_BAG);
  GameEvent::Get<IADLogic>().AdWatchNotify(ResDef::AdType::AD_TYPE_RELIVE);
  window->OnClickCloseBtn();
  Run(1);
  EXPECT_TRUE(window) << "it is too late to give up";
  Run(1.5f);
  EXPECT_FALSE(window);
}

}  // namespace
