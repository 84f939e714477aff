// Activities, red dots and the lists of winners, as the server tells them.
#include <gtest/gtest.h>

#include "base/console.h"
#include "base/number.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/box_net_mgr.h"
#include "game/data/common_net_mgr.h"
#include "game/data/red_node_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/text/time_util.h"
#include "proto/activity.h"
#include "proto/chat.h"
#include "proto/command.h"
#include "proto/game_play.h"
#include "proto/item.h"
#include "proto/item_use.h"
#include "proto/result.h"
#include "proto/role_data.h"

namespace {
using ResDef::ActivityType;
constexpr auto kSpring = ActivityType::ACTIVITY_TYPE_SPRING;
constexpr uint32_t kNow = 1000000;

struct ActivityTest : testing::Test {
  void SetUp() override { console::SetPrinting(false); }
  struct Entry {
    uint32_t Open, End, Delay;
  };
  void Tell(std::vector<Entry> entries) {
    auto notify = MakeRef<net::CSNotifyActivityOpenConfig>();
    for (Entry& each : entries) {
      net::CSActivityOpenEntry& entry = *notify->ActivityList[notify->ActivityCount++];
      entry.ActivityType = ToInt(kSpring);
      entry.OpenTime = each.Open;
      entry.EndTime = each.End;
      entry.DelayTime = each.Delay;
    }
    Activities.OnActivityOpenConfig(notify);
  }
  ActivityDataMgr& Activities = ActivityDataMgr::Instance();
};

TEST_F(ActivityTest, AnActivityIsOpenUntilItsLastSecond) {
  TimeUtil::SetServerTime(kNow, 0);
  struct {
    Entry Times;
    bool IsOpen, IsOpenOrDelayed, HasEnded;
  } cases[] = {{{0, 5, 0}, true, true, false},
               {{kNow, kNow, 0}, true, true, false},
               {{kNow + 5, kNow + 9, 0}, false, false, false},
               {{5, kNow - 1, 5}, false, true, true},
               {{5, kNow - 6, 5}, false, false, true},
               {{5, kNow - 1, 0}, false, false, false}};
  for (auto& each : cases) {
    Tell({each.Times});
    EXPECT_EQ(Activities.IsActivtyOpen(kSpring), each.IsOpen);
    EXPECT_EQ(Activities.IsActivtyOpenAndDelay(kSpring), each.IsOpenOrDelayed);
    EXPECT_EQ(Activities.IsActivityDelayDisappear(kSpring), each.HasEnded);
    EXPECT_EQ(Activities.CurOpenActivityFestival, each.IsOpen ? kSpring : ActivityType::ACTIVITY_TYPE_MAX);
  }
}

TEST_F(ActivityTest, OnlyTheFirstOfATypeDecidesUnlessAskedForTheOpenOne) {
  TimeUtil::SetServerTime(kNow, 0);
  Tell({{5, 6, 0}, {5, kNow + 50, 0}});
  EXPECT_FALSE(Activities.IsActivtyOpen(kSpring));
  EXPECT_EQ(Activities.GetActivityEntry(kSpring)->EndTime, kNow + 50);
  Activities.OnRoleLogout();
  EXPECT_FALSE(Activities.GetActivityEntry(kSpring));
}

TEST_F(ActivityTest, WhatBeginsAndEndsByTheClockIsTold) {
  int32_t told = 0;
  struct Listener {
    int32_t& Told;
    void Hear() { ++Told; }
  } listener{told};
  const EventLink link = GameEvent::AddListener<&Listener::Hear>(ICommUI_Event::OnActivityOpenChg, &listener);
  TimeUtil::SetServerTime(kNow, 0);
  Tell({{kNow + 10, kNow + 20, 5}});
  const std::pair<uint32_t, int32_t> kTold[] = {{9, 1}, {10, 2}, {20, 2}, {21, 3}, {25, 3}, {26, 4}, {99, 4}};
  for (auto [second, times] : kTold) {
    TimeUtil::SetServerTime(kNow + second, 0);
    Activities.OnUpdate();
    EXPECT_EQ(told, times) << second;
  }
  GameEvent::RemoveListener(link);
}

struct RedNodeTest : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    RedNodeNetMgr::Instance().Init();
    GameEvent::AddListener<&RedNodeTest::OnStarUp>(IActorLogicEvent_Event::RefreshHaveStarUpRedNode, this);
  }
  void OnStarUp(bool isActive) { StarUp += isActive ? "on " : "off "; }
  void Tell(std::vector<std::pair<int32_t, int32_t>> nodes) {
    auto packet = ProtoUtil::BuildCSMsg(4600);
    for (auto& [type, param] : nodes) {
      auto& notify = *packet->Body->NotifyRedNodeData;
      notify.RedNodeList[notify.RedNodeCount]->RedNodeType = type;
      notify.RedNodeList[notify.RedNodeCount++]->RedNodeParam = param;
    }
    Server.Receive(packet);
  }
  ScriptedConnection Server;
  std::string StarUp;
};

TEST_F(RedNodeTest, EveryNotifyIsTheCompleteSet) {
  using enum net::RedNodeType;
  RedNodeDataMgr& dots = RedNodeDataMgr::Instance();
  Tell({{1, 5}, {1, 6}, {3, 0}});
  EXPECT_EQ(StarUp, "");  // nobody is logged in
  EXPECT_EQ(dots.GetRedNodeParam(RedNodeTypeClickVipService), 6);
  RedNodeNetMgr::Instance().ClearRedNodeReq(RedNodeTypeClickVipService);
  EXPECT_EQ(Server.Sent.back()->Body->ClearRedNodeReq->RedNodeParam, 6);
  EXPECT_TRUE(dots.HaveRedNode(RedNodeTypeClickVipService));

  SetCurPlayer(MakeRef<PlayerData>());
  Tell({{3, 0}});
  Tell({});
  EXPECT_EQ(StarUp, "on off ");
  EXPECT_FALSE(dots.HaveRedNode(RedNodeTypeClickVipService));
  Tell({{2, 0}});
  dots.OnRoleLogout();
  EXPECT_FALSE(dots.HaveRedNode(RedNodeTypeClickEquipBtn));
}

TEST(LevelUpReward, IsNotForTheNextPlayer) {
  ScriptedConnection server;
  BoxNetMgr& rewards = BoxNetMgr::Instance();
  rewards.Init();
  auto notify = MakeRef<net::CSBootyNotifyRes>();
  notify->GetBootyType = 2;
  server.Receive(notify);
  EXPECT_TRUE(rewards.isNeedShowLevelUpUI);
  rewards.OnRoleLogout();
  EXPECT_FALSE(rewards.isNeedShowLevelUpUI);
  EXPECT_FALSE(rewards.m_lvUpBootyList);
}

struct WinnersTest : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    CommonNetMgr::Instance().Init();
  }
  void TellBooty(uint32_t activity, std::vector<uint32_t> times, bool isAll = false) {
    auto packet = ProtoUtil::BuildCSMsg(2044);
    auto& record = *packet->Body->CommBootyNotifyMgrRecord;
    record.ActivityType = activity;
    record.IsAll = isAll;
    for (uint32_t time : times) record.RecordList[record.RecordCnt++]->Time = time;
    Server.Receive(packet);
  }
  static std::string Times(int32_t activity) {
    auto list = CommonDataMgr::Instance().GetCommBootyNotifyListByActivityType(activity);
    if (!list) return "none";
    std::string text;
    for (auto& entry : *list) text += std::to_string(entry->Time) + " ";
    return text;
  }
  ScriptedConnection Server;
};

TEST_F(WinnersTest, WinnersGatherUntilAllAreToldAnew) {
  TellBooty(4, {10, 30});
  TellBooty(4, {20});
  TellBooty(5, {1});
  EXPECT_EQ(Times(4), "30 20 10 ");
  TellBooty(4, {40}, true);
  EXPECT_EQ(Times(4), "40 ");
  EXPECT_EQ(Times(5), "none");
}

TEST_F(WinnersTest, EachHistoryReplacesTheOneBefore) {
  auto packet = ProtoUtil::BuildCSMsg(18015);
  packet->Body->NotifySvrAwardHistoryData->Type = 2;
  packet->Body->NotifySvrAwardHistoryData->AwardHistoryCnt = 3;
  Server.Receive(packet);
  EXPECT_EQ(CommonDataMgr::Instance().GetNewCommBootyNotifyListByActivityType(2)->Count(), 3);
  packet->Body->NotifySvrAwardHistoryData->AwardHistoryCnt = 0;
  Server.Receive(packet);
  EXPECT_EQ(CommonDataMgr::Instance().GetNewCommBootyNotifyListByActivityType(2)->Count(), 0);
}

TEST_F(WinnersTest, AFreeTicketShowsWhatItBrought) {
  int32_t shown = 0;
  auto onReward = [&](Ref<net::CSBootyAwardList> rewards, bool, bool) { shown += rewards->AwardItemCnt; };
  using Handler = Delegate<void(Ref<net::CSBootyAwardList>, bool, bool)>;
  GameEvent::AddListener(ICommUI_Event::ShowGetRewardUI, Handler::Fn(this, onReward));
  CommonNetMgr::Instance().SendGetFreeChallengeTicketReq(9);
  EXPECT_EQ(Server.Sent.back()->Body->GameDailyFreeTicketReq->ChallengeID, 9);
  auto reply = ProtoUtil::BuildCSMsg(6618);
  reply->Body->GameDailyFreeTicketRes->BootyList->AwardItemCnt = 2;
  Server.Reply(reply);
  EXPECT_EQ(shown, 2);
}
}  // namespace
