// A line-up on a board: its limits, its slots, what counts as changed, and what travels to the server.
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/duel.h"
#include "config/rows/pet.h"
#include "config/rows/skill_caster.h"
#include "config/tables/test_tables.h"
#include "game/grid_plans/battle_fight_plan_data.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "proto/duel.h"
#include "proto/pet.h"
#include "proto/plant.h"
#include "proto/spell.h"

namespace {
// A mode that swallows plant saves: SavePlants is empty, so nothing it is handed goes on to
// Server.
struct TestMode : GridPlanMode {
  uint32_t MapId() const override { return 1; }
  void SavePlants(const BattleFightPlanData&) override {}
};

struct GridPlans : testing::Test {
  static void SetUpTestSuite() {
    // Static, so the rows outlive this function, which gtest calls once before the first fixture
    // is built. The counts of 2 in the tests rest on the two spell slots and two pet slots set up
    // here.
    static TestTables tables;
    tables.Add<ResDef::PvpDuelParamConfig>("FuncID\tFuncParam\n14\t2\n28\t1\n");
    tables.Add<ResDef::XianFaSlotConfig>("SlotID\n1\n2\n");
    tables.Add<ResDef::PetSlotConfig>("SlotID\tUnlockType\n1\t1\n2\t1\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    // Plan is a member and is built before there is a player; OnInit runs only once one is set.
    SetCurPlayer(MakeRef<PlayerData>());
    Plan->OnInit();
  }
  void TearDown() override {
    // AoShuData and the current player live outside the fixture, so what a test opened would
    // otherwise still be there in the next one.
    AoShuData().OnRoleLogout();
    SetCurPlayer(nullptr);
  }
  static void OpenSpellSlots(const std::vector<uint8_t>& slots) {
    auto data = MakeRef<net::CSNotifyXianFaData>();
    // The count doubles as the next free index: {1, 2} fills places 0 and 1 and leaves
    // XianFaSlotCnt at 2.
    for (uint8_t slot : slots) data->XianFaSlotList[data->XianFaSlotCnt++]->SlotID = slot;
    AoShuData().UpdateAoShuData(data);
  }
  // Plant 201 at cell 7, and spell 5 in the second slot.
  static Ref<net::CSNotifyPvpDuelFightData> Saved() {
    auto told = MakeRef<net::CSNotifyPvpDuelFightData>();
    told->PlanCnt = 1;
    net::CSNotifyPvpDuelFightEntry& entry = *told->PlanList[0];
    entry.PlantCnt = 1;
    entry.PlantList[0]->ItemID = 201;
    entry.PlantList[0]->GridIdx = 7;
    entry.XianFaSlotCnt = 1;
    entry.XianFaSlotList[0]->SlotID = 2;
    entry.XianFaSlotList[0]->XianFaID = 5;
    return told;
  }

  ScriptedConnection Server;
  Ref<BattleFightPlanData> Plan =
      MakeRef<BattleFightPlanData>(BattleFightPlanType::PVP, std::make_unique<TestMode>());
};

TEST_F(GridPlans, ItTakesSoManyPlants) {
  EXPECT_FALSE(Plan->CheckCurPlanIsMaxOrMinInPlan(0)) << "nobody can't fight";
  EXPECT_TRUE(Plan->CheckCurPlanIsMaxOrMinInPlan(1));
  Plan->AddNewPlantIdInPvpPlan(201, 3);
  Plan->AddNewPlantIdInPvpPlan(201, 4);  // moved
  Plan->AddNewPlantIdInPvpPlan(202, 5);
  EXPECT_EQ(Plan->InPvpPlanPlantId.Count(), 2);
  EXPECT_TRUE(Plan->CheckCurPlanIsMaxOrMinInPlan(0));
  EXPECT_FALSE(Plan->CheckCurPlanIsMaxOrMinInPlan(1));
}

TEST_F(GridPlans, ASpellGoesToTheFirstEmptySlotEvenIfThatIsLocked) {
  const auto slotOf = [this](uint32_t spell) {
    const BattleFightPlanData::Slot slot = Plan->GetACanInPlanAoshuSlotId(spell);
    return std::tuple(int32_t{slot.Id}, slot.IsIn, slot.IsOpen);
  };
  OpenSpellSlots({2});
  // Slot 1 is locked and slot 2 open, yet 1 is the answer: the first empty slot wins, and IsOpen
  // only reports on it.
  EXPECT_EQ(slotOf(5), std::tuple(1, false, false));
  OpenSpellSlots({1, 2});
  EXPECT_EQ(slotOf(5), std::tuple(1, false, true));
  Plan->UpdatePvpDuelEmbattleData(Saved());
  // A spell that is already in gets its own slot 2 back, although slot 1 is still empty.
  EXPECT_EQ(slotOf(5), std::tuple(2, true, true));
  Plan->InPvpPlanAoShuId[1] = 6;
  EXPECT_EQ(slotOf(7), std::tuple(0, false, false)) << "all are taken";
}

TEST_F(GridPlans, ItHasChangedUntilTheServerTellsIt) {
  EXPECT_FALSE(Plan->CheckOriginalPlanAlreadyChanged());
  Plan->AddNewPlantIdInPvpPlan(201, 3);
  Plan->InPvpPlanAoShuId[1] = 9;
  EXPECT_TRUE(Plan->CheckOriginalPlanAlreadyChanged());
  // Cell 7 replaces the player's 3, as this is the first time the server tells a cell for 201. The
  // notice doesn't name slot 1, so the 9 there remains the one difference, and emptying it brings
  // both sides level.
  Plan->UpdatePvpDuelEmbattleData(Saved());
  EXPECT_EQ(Plan->InPvpPlanPlantId.Get(201), 7);
  EXPECT_EQ(Plan->InPvpPlanAoShuId.Get(1), 9u) << "a slot that isn't told stays as it is";
  EXPECT_TRUE(Plan->CheckOriginalPlanAlreadyChanged());
  Plan->InPvpPlanAoShuId[1] = 0;
  EXPECT_FALSE(Plan->CheckOriginalPlanAlreadyChanged());
  Plan->OnRoleLogout();
  EXPECT_EQ(Plan->InPvpPlanAoShuId.Count(), 2) << "slots stay, empty";
  EXPECT_FALSE(Plan->CheckOriginalPlanAlreadyChanged());
}

// Plants, spells and pets are saved one after the other, and each yes tells the whole line-up.
TEST_F(GridPlans, WhatTheServerRefusesStaysWithThePlayer) {
  const auto told = Saved();
  Plan->UpdatePvpDuelEmbattleData(told);
  Plan->AddNewPlantIdInPvpPlan(201, 3);
  Plan->InPvpPlanAoShuId[2] = 6;
  Plan->InPvpPlanPetId[1] = 8;
  net::CSNotifyPvpDuelFightEntry& entry = *told->PlanList[0];
  // The second notice has news for spells alone: 201 is told at cell 7 as before, and pet slot 1
  // comes without a pet. The unsaved cell 3 and pet 8 stay, while the spell's original moves from
  // 5 to 6.
  entry.XianFaSlotList[0]->XianFaID = 6;
  entry.PetCnt = 1;
  entry.PetList[0]->SlotID = 1;
  Plan->UpdatePvpDuelEmbattleData(told);
  EXPECT_EQ(Plan->InPvpPlanPlantId.Get(201), 3);
  EXPECT_EQ(Plan->InPvpPlanPetId.Get(1), 8u);
  EXPECT_EQ(Plan->OriginalInPvpPlanAoshuId.Get(2), 6u);
}

TEST_F(GridPlans, EmptySlotsTravelToo) {
  Plan->InPvpPlanAoShuId[2] = 5;
  Plan->InPvpPlanPetId[2] = 8;
  Plan->OnPvpEmbattleAoshuSaveReq();
  const auto spells = Server.Last<net::CSPvpDuelInstallXianFaReq>();
  // ASSERT, because the lines below index the list. Spells carry no slot number: the place is the
  // slot minus 1, so spell 5 of slot 2 is at index 1.
  ASSERT_EQ(spells->XianFaCnt, 2u);
  EXPECT_EQ(spells->XianFaList[0], 0);
  EXPECT_EQ(spells->XianFaList[1], 5);
  Plan->OnPvpEmbattlePetSaveReq();
  const auto pets = Server.Last<net::CSPvpDuelInstallPetReq>();
  ASSERT_EQ(pets->PetCnt, 2u);
  EXPECT_EQ(pets->PetList[0]->PetID, 0u);
  EXPECT_EQ(pets->PetList[1]->PetID, 8u);
  EXPECT_EQ(pets->PetList[1]->SlotID, 2);
}

TEST_F(GridPlans, PetsThatNobodyChangedAreNotSaved) {
  Plan->AddNewPlantIdInPvpPlan(201, 3);
  Plan->SaveAllPageLatestPlan();
  EXPECT_FALSE(Server.Last<net::CSPvpDuelInstallPetReq>());
}

TEST_F(GridPlans, PetsAreSavedWhenTheServerSaysYes) {
  Plan->InPvpPlanPetId[1] = 8;
  Plan->OnPvpEmbattlePetSaveReq();
  // Changed between request and reply. The yes covers pet 8 only, so the original mustn't be taken
  // from what the plan holds when the reply comes.
  Plan->InPvpPlanPetId[2] = 9;
  Server.Reply(MakeRef<net::CSPvpDuelInstallPetRes>());
  EXPECT_EQ(Plan->OriginalInPvpPlanPetId.Get(1), 8u);
  EXPECT_TRUE(Plan->CheckOriginalPlanAlreadyChanged()) << "the second pet has come after that";
}
}  // namespace
