/*
 * Tests what UpPoolDataMgr reports as claimable by delivering messages through a
 * ScriptedConnection, which also covers the handlers registered by UpPoolNetMgr::Init. The two
 * Tell helpers build a configuration and a state and send them in this order; the plant test sends
 * the state first. Events are noted in Seen. The cases of a table share one fixture, each
 * replacing the state left by the one before.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/activity.h"
#include "game/event/IUpPoolUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/up_pool/up_pool_data_mgr.h"
#include "game/up_pool/up_pool_net_mgr.h"
#include "proto/god_gift.h"
#include "proto/login_activity.h"
#include "proto/second_week.h"

using ResDef::ActivityType;

namespace {
// The first two types must be ones that the data manager's filters let through, or their messages
// would be dropped; plant levels have no such filter.
constexpr auto kLogin = ActivityType::ACTIVITY_TYPE_LOGIN_BOOTY;
constexpr auto kTasks = ActivityType::ACTIVITY_TYPE_SUMMON_TASK;
constexpr auto kStars = ActivityType::ACTIVITY_TYPE_HERO_UPSTAR;

struct UpPool : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    UpPoolNetMgr::Instance().Init();
    // Just the event for the days is heard, not the one for their configuration, so a TellDays
    // call that is accepted leaves one entry in Seen.
    GameEvent::AddListener<&UpPool::OnLogin>(IWelfareUI_Event::OnLoginWelfareDataUpdata, this);
    GameEvent::AddListener<&UpPool::OnTasks>(IUpPoolUI_Event::UpdateUpToParTaskData, this);
  }
  void OnLogin(uint32_t activity) { Seen += "login " + std::to_string(activity) + "; "; }
  void OnTasks() { Seen += "tasks; "; }

  // The state always tells of day 1, whatever is configured. Passing {2} thus gives a day whose
  // reward isn't known.
  void TellDays(ActivityType activity, std::vector<int32_t> configured, uint8_t free, uint8_t bought) {
    auto config = MakeRef<net::CSNotifyLoginActCfg>();
    config->ActivityType = static_cast<uint32_t>(activity);
    // The entries exist already and are filled in place. The index is the count before it grows:
    // the first day goes into entry 0 and leaves the count at 1.
    for (int32_t day : configured)
      config->LoginActList[static_cast<size_t>(config->LoginActCnt++)]->LoginDay = day;
    Server.Receive(config);
    auto data = MakeRef<net::CSNotifyLoginActData>();
    data->ActivityType = static_cast<uint32_t>(activity);
    data->LoginActCnt = 1;
    data->LoginActList[0]->LoginDay = 1;
    data->LoginActList[0]->LoginStatus = free;
    data->LoginActList[0]->PPPStatus = bought;
    Server.Receive(data);
  }
  // The order of the fields is that of the tables below: {2, 60, 0} is task 2, completed at 60,
  // its reward not drawn.
  struct State {
    uint32_t Id, CompleteTime;
    uint8_t Drawn;
  };
  void TellTasks(ActivityType activity, std::vector<uint32_t> tasks, std::vector<State> states) {
    auto config = MakeRef<net::CSNotifyTaskStandardConfig>();
    auto data = MakeRef<net::CSNotifyTaskStandardData>();
    config->ActivityType = data->ActivityType = static_cast<uint32_t>(activity);
    for (uint32_t task : tasks) config->TaskList[config->TaskCnt++]->TaskID = task;
    for (const State& state : states) {
      net::CSTaskStandardDataEntry& entry = *data->TaskList[data->TaskCnt++];
      entry.TaskID = state.Id;
      entry.CompleteTime = state.CompleteTime;
      entry.HaveDrawn = state.Drawn;
    }
    Server.Receive(config);
    Server.Receive(data);
  }

  UpPoolDataMgr& Mine = UpPoolData();
  ScriptedConnection Server;
  std::string Seen;
};
}  // namespace

TEST_F(UpPool, ADayCanBeClaimedWhenTheServerSaysSoAndItsRewardIsKnown) {
  using enum net::LoginActSignStatus;
  // One claimable status is enough, be it the free or the bought one. In the last case both are,
  // but only day 2 is configured while the state is about day 1, so there is nothing to claim.
  const struct {
    std::vector<int32_t> Configured;
    net::LoginActSignStatus Free, Bought;
    bool CanClaim;
  } cases[] = {{{1}, LOGIN_ACT_NONE_STATUS, LOGIN_ACT_UN_RECV_STATUS, false},
               {{1}, LOGIN_ACT_SUPP_SIGNIN_STATUS, LOGIN_ACT_NONE_STATUS, true},
               {{1}, LOGIN_ACT_HAD_RECV_STATUS, LOGIN_ACT_CAN_RECV_STATUS, true},
               {{1}, LOGIN_ACT_HAD_RECV_STATUS, LOGIN_ACT_HAD_RECV_STATUS, false},
               {{2}, LOGIN_ACT_CAN_RECV_STATUS, LOGIN_ACT_CAN_RECV_STATUS, false}};
  for (const auto& each : cases) {
    TellDays(kLogin, each.Configured, static_cast<uint8_t>(each.Free), static_cast<uint8_t>(each.Bought));
    // The pointer difference is the index of the case, printed if the check fails.
    EXPECT_EQ(Mine.HaveLoginWelfareRewardToGet(kLogin), each.CanClaim) << &each - cases;
  }
}
TEST_F(UpPool, DaysOfOtherFeaturesAreLeftToThem) {
  // This type isn't in kLogins, so both messages are dropped: no event, and nothing to look up
  // afterwards.
  TellDays(ActivityType::ACTIVITY_TYPE_SEVEN_LOGIN, {1}, 2, 2);
  EXPECT_EQ(Seen, "");
  EXPECT_FALSE(Mine.GetLoginActDataByActType(ActivityType::ACTIVITY_TYPE_SEVEN_LOGIN));
  TellDays(kLogin, {1}, 2, 2);
  // 31 is the number of kLogin as the event passes it on.
  EXPECT_EQ(Seen, "login 31; ");
}

TEST_F(UpPool, TasksAreOpenUntilEachIsRewarded) {
  // The third case lists the states in another order than the tasks, so they have to be matched by
  // id. In the last one the server has told of no tasks at all, which counts as finished.
  const struct {
    std::vector<uint32_t> Tasks;
    std::vector<State> States;
    bool CanClaim, IsOpen;
  } cases[] = {{{1, 2}, {{1, 50, 1}}, false, true},  // nothing is known of the second one
               {{1, 2}, {{1, 50, 1}, {2, 0, 0}}, false, true},
               {{1, 2}, {{2, 60, 0}, {1, 50, 1}}, true, true},
               {{1, 2}, {{2, 60, 1}, {1, 50, 1}}, false, false},
               {{}, {}, false, false}};
  // Has to stand before the loop: once a case has been told, the type is known and the answer for
  // an unknown one can't be seen any more.
  EXPECT_TRUE(Mine.CheckIsHaveTaskNoCom(kTasks));
  for (const auto& each : cases) {
    TellTasks(kTasks, each.Tasks, each.States);
    EXPECT_EQ(Mine.CheckIsHaveTaskStandardCanGet(kTasks), each.CanClaim) << &each - cases;
    EXPECT_EQ(Mine.CheckIsHaveTaskNoCom(kTasks), each.IsOpen) << &each - cases;
  }
  Mine.OnRoleLogout();
  EXPECT_TRUE(Mine.GetTaskStandardCfgsByType(kTasks).empty());
  EXPECT_FALSE(Mine.GetTaskStandardData(kTasks, 1));
}

TEST_F(UpPool, AReachedLevelOfThePlantGivesItsFreeReward) {
  auto config = MakeRef<net::CSNotifyPlantUpLevelActCfg>();
  config->ActivityType = static_cast<uint32_t>(kStars);
  config->BootyCnt = 2;
  config->BootyList[0]->Level = 3;
  config->BootyList[1]->Level = 6;
  auto data = MakeRef<net::CSNotifyPlantUpLevelActData>();
  data->ActivityType = config->ActivityType;
  data->BootyCnt = 2;
  // Between the two configured levels: the reward for 3 is reached, the one for 6 isn't.
  data->Level = 5;
  Server.Receive(data);
  // The state alone isn't enough, as the levels to compare with are still unknown.
  EXPECT_FALSE(Mine.IsCurUpLevelHaveCanGet(kStars));
  Server.Receive(config);
  EXPECT_TRUE(Mine.IsCurUpLevelHaveCanGet(kStars));
  // The same message is changed and sent again. With the first reward received, the second can't
  // make up for it, since 5 is below 6.
  data->BootyList[0]->FreeBootyReceived = 1;
  Server.Receive(data);
  EXPECT_FALSE(Mine.IsCurUpLevelHaveCanGet(kStars));
}
