#include "features/battle/skill_offer/build_fetter.h"

#include "battle/config/build_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/player/battle_player.h"
#include "battle/player/gp_skill_temp_data.h"
#include "client/battle/control/test_battle.h"
#include "config/rows/fetter.h"
#include "config/tables/test_tables.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/game_event.h"

namespace {

struct FetterWindow : UIWindow {
  ModalType GetModalType() override { return ModalType::NoneType; }
  void BindMemberProperty() override { badge = CreateWidgetByType<BattleBuildFetterWidget>(m_go); }
  Handle<BattleBuildFetterWidget> badge;
};

// Not every skill of a set brings the next gear.
TEST_F(TestBattle, EachSkillOfASetIsCounted) {
  for (const char* folder : {"features/battle/skill_offer", "ui/plant_item"}) Layouts::AddFolder(folder);
  Layouts::AddText("fetter_test.ui", "window FetterWindow\n");
  core.InitBattle(GardenLevel({1}), 7);
  TestTables tables;
  tables.Add<ResDef::BuildFetterCfg>("FetterID\tGearID\tBuildConLibID\tTitle\n1\t1\t1\tGardeners\n");
  auto window = Mgr().ShowWindow<FetterWindow>();
  EXPECT_FALSE(window->badge->m_goBadge->ActiveSelf());
  BattleCore::GPSkillTempData& state = *Player().m_GPSkillTempData;
  state.m_buildFetterCfg = core.Config().BuildFetter.GetBuildFetterCfg(1);
  GameEvent::Get<IBattleLogicEvent>().OnTriggerBuildFetter();
  EXPECT_EQ(window->badge->m_textCurGear->GetText(), "0");
  state.m_fetterInCondBuilds.Add(101);
  GameEvent::Get<IBattleLogicEvent>().OnProcessingNewBuild();
  EXPECT_EQ(window->badge->m_textCurGear->GetText(), "1");
}

}  // namespace
