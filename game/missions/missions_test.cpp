#include <gtest/gtest.h>

#include "config/rows/achievement.h"
#include "config/tables/test_tables.h"
#include "game/event/IGuideTaskUI.h"
#include "game/event/IMissionUI.h"
#include "game/event/game_event.h"
#include "game/missions/beginner_guide_data_mgr.h"
#include "game/missions/mission_data_mgr.h"
#include "game/net/scripted_connection.h"
#include "proto/carnival.h"
#include "proto/mission.h"

namespace {
struct MissionsTest : testing::Test {
  void SetUp() override {
    // Chains 1/1 and 1/2, one of the farm, and one of an unknown class.
    Tables.Add<ResDef::AchieveBaseConfig>(
        "ID\tClassify\tClassifySubType\tAchieveType\n"
        "1\t1\t1\t\n2\t1\t1\t\n3\t1\t1\t\n4\t1\t2\t\n5\t42\t1\t1\n6\t9\t1\t\n");
    MissionNetMgr::Instance().Init();
    BeginnerGuideNetMgr::Instance().Init();
    GameEvent::AddListener<&MissionsTest::OnGuideTask>(IGuideTaskUI_Event::RefreshGuideTaskData, this);
  }
  void OnGuideTask() { GuideTask = BeginnerGuideDataMgr::Instance().CurrentTask(); }
  struct Done {
    uint32_t Id;
    bool IsDone = true;
    bool IsClaimed = false;
  };
  void Achieve(const std::vector<Done>& done, bool isFull) {
    auto notify = MakeRef<net::CSAchieveNotifyRes>();
    notify->FullList = isFull;
    for (const Done& each : done) {
      net::CSAchieveEntry& entry = *notify->ArrAchieve[notify->AchieveCnt++];
      entry.AchieveID = each.Id;
      entry.CompleteTime = each.IsDone;
      entry.HaveDrawn = each.IsClaimed;
    }
    Server.Receive(notify);
  }
  std::string Achievements(bool isFarm = false) const {
    std::string ids;
    for (const auto& info : Data.GetShowAchieveList(isFarm)) ids += std::to_string(info->m_baseConfig->ID);
    return ids;
  }
  void Missions(const std::vector<Done>& missions, bool isFull) {
    auto notify = MakeRef<net::CSDailyMissionNotify>();
    notify->FullList = isFull;
    for (const Done& each : missions) {
      net::CSDailyMissionEntry& entry = *notify->DailyMissionList[notify->DailyMissionCnt++];
      entry.MissionID = each.Id;
      entry.CompleteTime = each.IsDone;
      entry.HaveDrawn = each.IsClaimed;
    }
    Server.Receive(notify);
  }
  std::string Daily() const {
    std::string ids;
    for (const auto& mission : Data.GetDailyMissionList()) ids += std::to_string(mission->MissionID);
    return ids;
  }
  TestTables Tables;
  ScriptedConnection Server;
  MissionDataMgr& Data = MissionData();
  Ref<net::CSNotifyNewGuidTaskData> GuideTask;  // as it was told last
};

TEST_F(MissionsTest, AChainShowsItsFirstAchievementThatIsNotClaimed) {
  Achieve({}, true);
  EXPECT_EQ(Achievements(), "14");
  EXPECT_EQ(Achievements(true), "5");
  EXPECT_FALSE(Data.IsQuickGetAchieveAward());
  Achieve({{1, true, true}, {4}}, false);
  EXPECT_EQ(Achievements(), "42") << "what can be claimed comes first";
  Achieve({{2, true, true}, {3, true, true}}, false);
  EXPECT_EQ(Achievements(), "43") << "the last one stays, claimed";
  Achieve({{4, true, true}, {5}}, false);
  EXPECT_TRUE(Data.IsQuickGetAchieveAward()) << "on the farm, too";
  Data.OnRoleLogout();
  EXPECT_EQ(Achievements(), "");
}

TEST_F(MissionsTest, MissionsComeInTheOrderOfWhatIsToDo) {
  Missions({{1, true, true}, {2, false}, {3}, {4, false}}, true);
  EXPECT_EQ(Daily(), "3241");
  Missions({{2}, {5, false}}, false);
  EXPECT_EQ(Daily(), "23451");
  EXPECT_TRUE(Data.IsQuickGetDailyAward());
  Missions({{7, true, true}}, true);
  EXPECT_FALSE(Data.CheckDailyMissionRedPoint());
  auto boxes = MakeRef<net::CSDailyMissionActiveDataNotify>();
  boxes->ActiveAwardNum = 2;
  boxes->ActiveAwardList[1]->CompleteTime = 1;
  Server.Receive(boxes);
  EXPECT_TRUE(Data.CheckDailyMissionRedPoint());
  EXPECT_FALSE(Data.CheckAllMissionRed()) << "the function is closed";
}

TEST_F(MissionsTest, TheLastTaskOfABeginnerEndsTheGuide) {
  BeginnerGuideDataMgr& guide = BeginnerGuideDataMgr::Instance();
  auto task = MakeRef<net::CSNotifyNewGuidTaskData>();
  task->TaskID = 7;
  task->CurProgress = 4;
  Server.Receive(task);
  EXPECT_FALSE(guide.CurrentTask()) << "nothing is known of it";
  auto tasks = MakeRef<net::CSNotifyNewGuidTaskCfg>();
  tasks->TaskDataCnt = 2;
  for (int32_t i : {0, 1}) {
    tasks->TaskDataList[i]->TaskID = 7;
    tasks->TaskDataList[i]->ProgressMax = 4 + i;
  }
  Server.Receive(tasks);
  EXPECT_TRUE(GuideTask);
  EXPECT_TRUE(guide.CheckTaskAwardIsHave());
  BeginnerGuideNetMgr::Instance().NewGuideTaskRewardReq(7);
  auto reply = MakeRef<net::CSRecvNewGuideTaskAwardRes>();
  reply->IsLast = 1;
  Server.Reply(reply);
  EXPECT_FALSE(guide.CurrentTask());
}
}  // namespace
