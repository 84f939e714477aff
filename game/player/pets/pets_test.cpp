/*
 * Tests pet values, prices, line-ups and requests against small tables written here. Server
 * notices are fed in through the scripted connection, so they pass through the handlers of
 * PetNetMgr into PetDataMgr, where the tests read the results. Each test starts with a fresh
 * player and registered handlers. The expected numbers follow from the table rows, so a changed
 * row can break several tests.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/pet.h"
#include "config/tables/test_tables.h"
#include "game/net/scripted_connection.h"
#include "game/player/attributes/test_attributes.h"
#include "game/player/current_player.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/pets/pet_net_mgr.h"
#include "proto/attribute.h"
#include "proto/pet.h"

namespace {
struct PetsTest : testing::Test {
  static void SetUpTestSuite() {
    // Static, because the tables must outlive this function and serve all tests of the suite.
    static TestTables tables;
    tables.Add<ResDef::PetBaseConfig>(
        "PetID\tQuality\tMagicType\tShowType\tActiveItemID\tActiveItemCnt\tInitImpactData\n"
        "5\t3\t3\t0\t9\t1\t1,1,10\n6\t3\t3\t0\t9\t1\t\n7\t4\t4\t0\t9\t1\t\n8\t7\t4\t1\t9\t1\t\n");
    // Pet 5 has rows for levels 1 and 10 only: a row holds for the levels after it until the next
    // one.
    tables.Add<ResDef::PetUpLevelConfig>(
        "PetID\tLevel\tGrowthRatioType\tGrowImpactData\tExtraAttr\tExtraAttrTarget\n"
        "5\t1\t1\t1,1,1\t\t\n5\t10\t1\t1,1,5\t\t\n6\t1\t0\t\t1,1,100\t1\n7\t1\t0\t\t1,1,1000\t2\n");
    // Level 13 is left out on purpose: the growth test asks for it as the level after 12.
    tables.Add<ResDef::PetLvUpMultiplyingConfig>("Level\tGrowthRatioVal\n1\t1\n2\t2\n12\t2\n");
    tables.Add<ResDef::PetUpStarConfig>(
        "PetID\tStar\tLvLimit\tCurrencyType\tCurrencyCnt\tConversionRate\n"
        "5\t0\t20\t2\t50\t0.5\n5\t1\t40\t\t\t0.5\n");
    tables.Add<ResDef::PetLvUpCostConfig>(
        "Level\tCostItem.CurrencyType\tCostItem."
        "CurrencyCnt\n1\t2\t10\n2\t2\t10\n19\t2\t10\n20\t2\t10\n21\t2\t10\n");
    tables.Add<ResDef::PetSlotConfig>("SlotID\tUnlockType\tUnlockCondition\n1\t1\t0\n2\t2\t30\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    SetCurPlayer(MakeRef<PlayerData>());
    PetNetMgr::Instance().Init();
  }
  struct Told {
    uint32_t Id;
    uint32_t Level;
    uint32_t Star = 0;
  };
  void Tell(const std::vector<Told>& pets) {
    auto notify = MakeRef<net::CSNotifyPetData>();
    for (const Told& told : pets) {
      // Takes the next free entry and raises the count in one step, so PetCnt matches what was
      // filled.
      net::CSPetEntry& entry = *notify->PetList[notify->PetCnt++];
      entry.PetID = told.Id;
      entry.Level = told.Level;
      entry.Star = told.Star;
    }
    Server.Receive(notify);
  }

  ScriptedConnection Server;
  PetDataMgr& Pets = PetDataMgr::Instance();
};

TEST_F(PetsTest, GrowthIsThatOfEachLevelByTheFactorOfTheLast) {
  Tell({{5, 12}});
  // Levels 1 to 9 add 1 each and levels 10 to 12 add 5 each, which makes 24. The factor of level
  // 12 doubles that to 48, and the initial 10 makes 58.
  EXPECT_EQ(Pets.GetPetData(5)->GetAttrValue(kAtk), 10 + 2 * (9 * 1 + 3 * 5));
  EXPECT_EQ(Pets.GetPetData(5)->GetNextLvAttrValue(kAtk), 10);  // no factor for it
}

TEST_F(PetsTest, PetsStrengthenTheirElementOrAll) {
  Tell({{6, 2}, {7, 1}});
  // Who isn't owned yet is seen at level 1.
  EXPECT_EQ(Pets.GetPetData(5)->GetAttrValue(kAtk), 10 + 1 + 2 * 100 + 1000);
  // Pet 8 has MagicType 4, so it gets the 1000 that pet 7 gives to all, but not the 200 that pet 6
  // gives to MagicType 3.
  EXPECT_EQ(Pets.GetPetData(8)->GetAttrValue(kAtk), 1000);
  // Level 3 has no factor row, so the 300 comes from counting levels and not from a factor.
  EXPECT_EQ(Pets.GetPetData(6)->GetNextLvAttrValue(kAtk), 3 * 100 + 1000);
  EXPECT_EQ(Pets.GetPetData(6)->GetExAttrData().Atk(), 2 * 100 + 2 * 100 + 1000);
}

TEST_F(PetsTest, APetHasAShareOfThePlayersStrength) {
  auto own = MakeRef<net::CSActorAttrData>();
  own->Atk = 1001;
  CurPlayer()->SetAttrData(own);
  Tell({{5, 1}});
  // Half of 1001 is 500.5, and with the pet's own 10 + 1 that is 511.5. The fraction is dropped
  // only from the sum.
  EXPECT_EQ(Pets.GetPetData(5)->GetAttrValue(kAtk), 511);  // 500.5 and 11
  EXPECT_EQ(Pets.GetPetData(5)->GetNoInheritanceAttrData().Atk(), 11);
}

TEST_F(PetsTest, StarsLimitLevelsAndBothHaveTheirPrice) {
  CurPlayer()->UpdatePlayerCurrencyData(2, 49);
  // Star 0 stops at level 20 and star 1 at 40. Level 21 can't rise although its star would allow
  // it, as the cost table ends there. The star costs 50, so 49 never suffices.
  for (auto [level, star, canRise] :
       {std::tuple{1u, 0u, true}, {20u, 0u, false}, {20u, 1u, true}, {21u, 1u, false}}) {
    Tell({{5, level, star}});
    EXPECT_EQ(Pets.CheckCanUpLv(5), canRise) << level << " " << star;
    EXPECT_FALSE(Pets.CheckCanUpStar(5));
  }
  Tell({{5, 20, 0}});
  CurPlayer()->UpdatePlayerCurrencyData(2, 50);
  EXPECT_TRUE(Pets.CheckCanUpStar(5));
  EXPECT_TRUE(Pets.CheckCanDevelop());
}

TEST_F(PetsTest, WhoFightsIsFirstAndHiddenOnesWaitForTheirOwner) {
  auto plans = MakeRef<net::CSNotifyPetBattleData>();
  plans->PlanCnt = 1;
  plans->PlanList[0]->Plan = 1;
  plans->PlanList[0]->PetCnt = 2;
  plans->PlanList[0]->PetList[0]->PetID = 5;
  plans->PlanList[0]->PetList[0]->SlotID = 1;
  // This entry names a slot but no pet, so the plan has two entries and yet only one fighter.
  plans->PlanList[0]->PetList[1]->SlotID = 2;
  Server.Receive(plans);
  Tell({{6, 1}});
  std::string ids;
  for (const auto& pet : Pets.GetAllCanShowPetDataList()) ids += std::to_string(pet->PetId) + " ";
  // Pet 5 leads because it fights, though it isn't owned. Then come the owned 6 and the unowned 7.
  // Pet 8 has ShowType 1 and isn't owned, so it is left out.
  EXPECT_EQ(ids, "5 6 7 ");
  EXPECT_EQ(Pets.GetPetSlotId(1, 5), 1u);
  EXPECT_EQ(Pets.GetCurFightPlanPetDataList().Count(), 1);
  EXPECT_EQ(Pets.UnlockSlotCnt, 1u);
}

TEST_F(PetsTest, WhatComesAfterTheLogoutIsNobodys) {
  Tell({{5, 12}});
  Pets.OnRoleLogout();
  SetCurPlayer(nullptr);
  // Arrives while there is no player, so the handler must drop it. The last notice names only pet
  // 6, so pet 5 could be active only through an earlier one.
  Tell({{5, 12}});
  SetCurPlayer(MakeRef<PlayerData>());
  Tell({{6, 1}});
  EXPECT_FALSE(Pets.GetPetData(5)->IsActive);
}

TEST_F(PetsTest, OnlyTwoFight) {
  auto pet = MakeRef<net::CSPetBattleEntry>();
  pet->PetID = 6;
  // Three entries go in, and the message has room for two.
  PetNetMgr::Instance().PetFightReq(1, {pet, pet, pet}, true);
  EXPECT_EQ(Server.Last<net::CSPetBattleReq>()->PetCnt, 2u);
  EXPECT_EQ(Server.Last<net::CSPetBattleReq>()->PetList[1]->PetID, 6u);
}
}  // namespace
