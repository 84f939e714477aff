#include "config/rows/activity.h"
#include "config/rows/challenge.h"
#include "config/tables/test_tables.h"
#include "features/challenges/bosses/boss_windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/game_event.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "proto/activity.h"
#include "proto/rank.h"
#include "proto/result.h"
#include "ui/window/test_ui.h"

namespace {
struct Bosses : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::ChallengeConfig>("ChallengeID\tActivityType\n1\t17\n");
  }
  void TearDown() override {
    TestUI::TearDown();
    PlayerRankDataMgr::Instance().OnRoleLogout();
  }
};

TEST_F(Bosses, ARankingWithoutPlayersSaysSoAlsoAfterAFunctionHasOpened) {
  Layouts::AddFolder("features/challenges/bosses");
  auto open = MakeRef<net::CSNotifyActivityOpenConfig>();
  open->ActivityCount = 1;
  open->ActivityList[0]->ActivityType = static_cast<int32_t>(ResDef::ActivityType::ACTIVITY_TYPE_WORLD_BOSS);
  ActivityDataMgr::Instance().OnActivityOpenConfig(open);

  const Handle<WorldBossUI> window = Mgr().ShowWindow<WorldBossUI>();
  auto ranking = MakeRef<net::CSGetRankRes>();
  ranking->RankID = static_cast<int32_t>(net::CSRankIDCommonList::RANKID_WORLD_BOSS);
  PlayerRankDataMgr::Instance().UpdataRankInfo(ranking);
  EXPECT_TRUE(window->m_goZanWu->ActiveSelf());
  GameEvent::Get<IFuncOpenLogic>().OnFuncOpenDataChange({});
  EXPECT_TRUE(window->m_goZanWu->ActiveSelf());
}
}  // namespace
