/*
 * Plays server notices to the handbook and checks its red points, its plant lists and the claim of
 * a reward. Tell builds a notice and Server delivers it, which reaches TuJianDataMgr through the
 * handler that SetUp has TuJianNetMgr register. SetUp doesn't empty the shared manager, so a test
 * that needs a known start sends a full notice or logs out first.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/handbook.h"
#include "config/rows/plant.h"
#include "config/tables/test_tables.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/handbook/tu_jian_data_mgr.h"
#include "game/net/scripted_connection.h"
#include "proto/handbook.h"

namespace {
constexpr auto kPlant = net::TuJianType::TUJIAN_TYPE_PLANT;
constexpr auto kHybrid = net::TuJianType::TUJIAN_TYPE_HYBRID_PLANT;

struct HandbookTest : testing::Test {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::PlantConfig>("PlantID\tPlantType\tShowType\n101\t1\t0\n102\t1\t1\n");
    // Entries 11 and 12 both belong to plant 101; 21 belongs to 102, which ShowType 1 keeps out of
    // filtered lists.
    tables.Add<ResDef::PlantTuJianConfig>("ID\tRelationPlantID\tMergeLv\n11\t101\t1\n12\t101\t2\n21\t102\t1\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    TuJianNetMgr::Instance().Init();
  }

  struct Told {
    int32_t Id;
    int32_t Type;
    bool IsComplete = false;
    bool IsClaimed = false;
  };
  void Tell(const std::vector<Told>& entries, bool isAll = false) {
    auto notify = MakeRef<net::CSNotifyTuJianData>();
    notify->IsAll = isAll;
    for (const Told& told : entries) {
      net::CSTuJianEntry& entry = *notify->TuJianList[notify->TuJianCnt++];
      entry.ID = told.Id;
      entry.Type = static_cast<uint8_t>(told.Type);
      // True becomes time 1, which is enough for IsComplete's test for more than 0.
      entry.CompleteTime = told.IsComplete;
      entry.Recv = told.IsClaimed;
    }
    Server.Receive(notify);
  }

  ScriptedConnection Server;
  TuJianDataMgr& Handbook = TuJianDataMgr::Instance();
};

TEST_F(HandbookTest, WhatIsCompleteCanBeClaimedOnce) {
  Tell({{11, 1}, {12, 1, true}, {201, 2}});
  EXPECT_TRUE(Handbook.CheckNormalPlantRedPoint());
  EXPECT_TRUE(Handbook.CheckNormalPlantCanGetReward(101));
  EXPECT_FALSE(Handbook.CheckHybridPlantRedPoint());

  // Not a full notice: it updates 12 and 201 and leaves 11 alone, while the full one further down
  // drops 11 and 12.
  Tell({{12, 1, true, true}, {201, 2, true}});
  EXPECT_FALSE(Handbook.CheckNormalPlantRedPoint());
  EXPECT_TRUE(Handbook.CheckHybridPlantRedPoint());
  EXPECT_TRUE(Handbook.GetTuJianData(11, kPlant)) << "what a notice doesn't name stays";

  Tell({{201, 2, true, true}}, true);
  EXPECT_FALSE(Handbook.GetTuJianData(11, kPlant));
  EXPECT_TRUE(Handbook.GetTuJianData(201, kHybrid)->IsRecv());
}

TEST_F(HandbookTest, ListsLeaveOutWhatNobodyKnows) {
  // 11 and 12 give 101 once, and 21 gives 102. 99 has no row in the table, and types 0 and 200
  // have no list, so those three add no plant.
  Tell({{11, 1}, {12, 1}, {21, 1}, {99, 1}, {5, 0}, {6, 200}}, true);
  EXPECT_EQ(Handbook.GetUnlockNormalPlantIDList(false), (List<int32_t>{101, 102}));
  EXPECT_EQ(Handbook.GetUnlockNormalPlantIDList(true), (List<int32_t>{101})) << "102 is hidden";
  Handbook.OnRoleLogout();
  EXPECT_TRUE(Handbook.GetUnlockNormalPlantIDList(false).empty());
}

TEST_F(HandbookTest, AClaimedRewardIsShown) {
  int32_t shown = 0;
  GameEvent::AddListener(
      ICommUI_Event::ShowGetRewardUI,
      Delegate<void(Ref<net::CSBootyAwardList>, bool, bool)>::Fn(
          &Handbook, [&](Ref<net::CSBootyAwardList> won, bool, bool) { shown = won->AwardItemCnt; }));
  TuJianNetMgr::Instance().SendRecvTuJianAward(12, kPlant);
  EXPECT_EQ(Server.Last<net::CSRecvTuJianReq>()->ID, 12);
  auto reply = MakeRef<net::CSRecvTuJianRes>();
  reply->BootyList->AwardItemCnt = 2;
  // Answers the claim sent above; its awards reach the listener, which notes their count.
  Server.Reply(reply);
  EXPECT_EQ(shown, 2);
}
}  // namespace
