// Whom the player can beat without a battle, and whose line-up he may see.
#include "config/rows/duel.h"
#include "config/rows/plant.h"
#include "config/tables/test_tables.h"
#include "features/duel/duel_windows.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "proto/duel.h"
#include "proto/role.h"
#include "ui/window/test_ui.h"

void InGame_duel();

namespace {
// The player's line-up is worth 400.
struct OpponentTest : TestUI {
  // Tables and the duel feature are set up once for the suite; the tables are static because the
  // tests read them long after this function has returned.
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::PlantConfig>("PlantID\tPlantType\tFormulaPlantID\n101\t1\t\n201\t2\t101\n");
    tables.Add<ResDef::PvpDuelParamConfig>("FuncID\tFuncParam\n10\t1\n11\t2\n12\t3\n13\t3\n23\t20\n");
    InGame_duel();
  }
  void SetUp() override {
    TestUI::SetUp();
    for (const char* room : {"duel", "battle_hud", "grid_line_up"})
      Layouts::AddFolder(std::string("features/") + room);
    SetCurPlayer(MakeRef<PlayerData>());
    // The 400 is stored on plant 101 while the plan below holds 201, whose row names 101 as
    // FormulaPlantID.
    CurPlayer()->PlantDataMgr->GetPlantData(101)->FightVal = 400;
    PvpChallengeDataMgr::Instance().FightPlanData->AddNewPlantIdInPvpPlan(201, 0);
  }
  void TearDown() override {
    TestUI::TearDown();
    // The manager is a singleton, so without this the plan and opponents would leak into the next
    // test.
    PvpChallengeDataMgr::Instance().OnRoleLogout();
    SetCurPlayer(nullptr);
  }
  // Needs the window to be open already. It announces a single opponent, gives the window 0.1
  // seconds to react and reads whether the button is shown.
  static bool CanCrush(uint32_t strength, int32_t place) {
    auto told = MakeRef<net::CSPvpDuelNotifyMatchData>();
    told->MatchCnt = 1;
    told->MatchList[0]->BaseShowData->PvpDuelFightVal = strength;
    told->MatchList[0]->Rank = place;
    PvpChallengeDataMgr::Instance().UpdatePvpDuelNotifyMatchData(told);
    Run(0.1f);
    return Mgr().GetUIWindowByType("PvpDuelChallengeUI")->m_go->FindBelow("m_btnCrash")->ActiveSelf();
  }
  ScriptedConnection Server;
};

TEST_F(OpponentTest, OnlyAMuchWeakerOneFallsWithoutABattle) {
  Mgr().ShowWindowAsync<PvpDuelChallengeUI>();
  Run(0.3f);
  // 200 doubled is exactly 400 and passes; 201 doubled is 402 and fails. Place 4 is the first that
  // can fall, as 3 fails with the same strength.
  EXPECT_TRUE(CanCrush(200, 4)) << "half as strong is enough";
  EXPECT_FALSE(CanCrush(201, 4));
  EXPECT_FALSE(CanCrush(200, 3)) << "the first ones are always fought";
  EXPECT_FALSE(CanCrush(0, 4)) << "nobody knows how strong he is";
}
}  // namespace
