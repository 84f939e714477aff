#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/activity.h"
#include "config/tables/test_tables.h"
#include "core/package/base_config_info.h"
#include "features/social/share_tasks/fb_act_data_mgr.h"
#include "game/data/open_activities.h"
#include "game/net/scripted_connection.h"
#include "game/text/time_util.h"
#include "proto/activity.h"
#include "proto/social_task.h"

namespace {
constexpr int64_t kNow = 1'700'000'000, kDay = 86400;

struct ShareTasks : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    TimeUtil::SetServerTime(kNow, 0);
    FBActNetMgr::Instance().Init();
    OpenActivities({ResDef::ActivityType::ACTIVITY_TYPE_FB_SHARE});
  }
  struct Task {
    uint32_t Id, Count, IsClaimed;
  };
  // Tells these tasks; each must be done twice.
  void Tell(std::vector<Task> tasks) {
    auto config = MakeRef<net::CSFbActCfg>();
    auto data = MakeRef<net::CSFbActData>();
    for (const Task& task : tasks) {
      net::CSFbActConfigEntry& entry = *config->CSFbActCfgList[config->CSFbActCfgCnt++];
      entry.TaskID = task.Id;
      entry.SortID = 1000 - task.Id;
      entry.TaskMaxCnt = 2;
      net::CSFbActTaskEntry& state = *data->TaskList[data->TaskListCnt++];
      state.TaskID = task.Id;
      state.TaskCnt = task.Count;
      state.IsGetAward = task.IsClaimed;
    }
    Server.Receive(config);
    Server.Receive(data);
  }

  const TestTables NoTables;
  ScriptedConnection Server;
  FBActDataMgr& Mine = FBActData();
};
}  // namespace

TEST_F(ShareTasks, TheDotIsLitUntilTheFirstLookOfADayAndForRewards) {
  Tell({{101, 1, 0}, {102, 2, 1}});
  EXPECT_EQ(Mine.FbCfgEntryList()[0]->TaskID, 102u);
  EXPECT_TRUE(Mine.CheckFBActRedPoint());
  Mine.HasLookedToday();
  EXPECT_FALSE(Mine.CheckFBActRedPoint());
  Tell({{101, 2, 0}});
  EXPECT_TRUE(Mine.CheckFBActRedPoint());
  Tell({{101, 2, 1}});
  EXPECT_FALSE(Mine.CheckFBActRedPoint());
  TimeUtil::SetServerTime(kNow + kDay, 0);
  EXPECT_TRUE(Mine.CheckFBActRedPoint());
}

TEST_F(ShareTasks, OneTaskDoesntCountWhereItIsntShown) {
  Mine.HasLookedToday();
  Tell({{101, 2, 0}, {102, 2, 1}});
  EXPECT_TRUE(!Mine.CheckGotAllReward() && Mine.CheckFBActRedPoint());
  BaseConfigInfo::LocalAreaType = LocalAreaType::US;
  EXPECT_TRUE(Mine.CheckGotAllReward() && !Mine.CheckFBActRedPoint()) << "nobody could claim it there";
  BaseConfigInfo::LocalAreaType = LocalAreaType::CN;
  Tell({});
  EXPECT_TRUE(Mine.CheckGotAllReward());
}
