// Whom the player can beat without a battle, whose line-up he may see, and what he reads after a duel.
#include <algorithm>

#include "client/battle/control/battle_result_data_mgr.h"
#include "config/rows/activity.h"
#include "config/rows/duel.h"
#include "config/rows/plant.h"
#include "config/tables/test_tables.h"
#include "core/singleton/game_parts.h"
#include "engine/ui/button.h"
#include "features/challenges/duel/damage.h"
#include "features/challenges/duel/duel_windows.h"
#include "game/event/ICommUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/battle_pass.h"
#include "proto/chapter_result.h"
#include "proto/duel.h"
#include "proto/game_play.h"
#include "proto/item.h"
#include "proto/plant.h"
#include "proto/rank.h"
#include "proto/role.h"
#include "ui/window/test_ui.h"

void InGame_duel();

namespace {
// The player's line-up is worth 400.
struct OpponentTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::PlantConfig>("PlantID\tPlantType\tFormulaPlantID\n101\t1\t\n201\t2\t101\n");
    tables.Add<ResDef::PvpDuelParamConfig>(
        "FuncID\tFuncParam\n4\t5\n5\t100\n10\t1\n11\t2\n12\t3\n13\t3\n14\t9\n23\t20\n");
    InGame_duel();
    for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
  }
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder :
         {"features/challenges/duel", "features/battle/hud", "features/challenges/grid_line_up"})
      Layouts::AddFolder(folder);
    SetCurPlayer(MakeRef<PlayerData>());
    GameEvent::AddListener<&OpponentTest::OnTechLevel>(IPvpUI_Event::ShowPvpTechDetailUI, this);
    CurPlayer()->PlantDataMgr->GetPlantData(101)->FightVal = 400;
    PvpChallengeData().FightPlanData->AddNewPlantIdInPvpPlan(201, 0);
  }
  void TearDown() override {
    GameEvent::RemoveListener<&OpponentTest::OnTechLevel>(IPvpUI_Event::ShowPvpTechDetailUI, this);
    TestUI::TearDown();
    PvpChallengeData().OnRoleLogout();
    SetCurPlayer(nullptr);
  }
  static bool CanCrush(uint32_t strength, int32_t place, uint64_t role = 0) {
    auto told = MakeRef<net::CSPvpDuelNotifyMatchData>();
    told->MatchList[0]->BaseShowData->RoleID = role;
    told->MatchCnt = 1;
    told->MatchList[0]->BaseShowData->PvpDuelFightVal = strength;
    told->MatchList[0]->Rank = place;
    PvpChallengeData().UpdatePvpDuelNotifyMatchData(told);
    Run(0.1f);
    return Mgr().GetUIWindowByType("PvpDuelChallengeUI")->m_go->FindBelow("m_btnCrash")->ActiveSelf();
  }
  void OnTechLevel(int32_t level) { AskedTechLevel = level; }
  ScriptedConnection Server;
  int32_t AskedTechLevel = 0;
};

TEST_F(OpponentTest, OnlyAMuchWeakerOneFallsWithoutABattle) {
  Mgr().ShowWindowAsync<PvpDuelChallengeUI>();
  Run(0.3f);
  EXPECT_TRUE(CanCrush(200, 4)) << "half as strong is enough";
  EXPECT_FALSE(CanCrush(201, 4));
  EXPECT_FALSE(CanCrush(200, 3)) << "the first ones are always fought";
  EXPECT_FALSE(CanCrush(0, 4)) << "nobody knows how strong he is";
}

TEST_F(OpponentTest, TheAnswerIsMeantForTheOneWhoWasAskedAbout) {
  Ref<ButtonTipTitleConfirmUIParam> asked;
  const auto link = GameEvent::AddListener(
      ICommUI_Event::ShowTipTitleConfirmUI,
      Delegate<void(Ref<ButtonTipTitleConfirmUIParam>)>::Fn(this, [&](auto question) { asked = question; }));
  auto season = MakeRef<net::CSNotifyPvpDuelData>();
  season->LastLeftBattleCount = 1;
  PvpChallengeData().UpdatePvpDuelData(season);
  const auto window = Mgr().ShowWindow<PvpDuelChallengeUI>();
  Run(0.3f);
  ASSERT_TRUE(CanCrush(200, 4, 11));
  window->m_go->FindBelow("m_btnCrash")->Get<Button>()->OnClick();
  ASSERT_TRUE(CanCrush(200, 4, 12)) << "new opponents have come";
  asked->m_arrBtnAction[1]();
  const auto sweep = Server.Last<net::CSGamePlaySaoDangReq>();
  ASSERT_TRUE(sweep);
  EXPECT_EQ(sweep->TargetRoleID, 11u);

  auto places = MakeRef<net::CSGetRankRes>();
  places->RankID = kDuelRanking;
  places->SelfRanking = 48;
  PlayerRankData().UpdataRankInfo(places);
  Server.Reply(MakeRef<net::CSGamePlaySaoDangRes>());
  Run(0.3f);
  const Node& result = *Mgr().GetUIWindowByType("PvpPowerCrushingUI")->m_go;
  EXPECT_EQ(result.FindBelow("m_textOldRank")->Get<Text>()->GetText(), "48") << "told after his last duel";
  GameEvent::RemoveListener(link);
}

TEST_F(OpponentTest, TheButtonForOthersTellsHowLongItTakesNoTap) {
  const std::string kButton = "PvpDuelChallengeUI/Panel/Foot/m_btnRefresh";
  const auto words = [&] { return Pointer::Find(kButton + "/Text").Get<Text>()->GetText(); };
  Mgr().ShowWindow<PvpDuelChallengeUI>();
  Run(0.5f);
  const std::string usual = words();
  Pointer::Tap(kButton);
  Run(0.1f);
  EXPECT_EQ(words(), usual + "(5)");
  Run(5);
  EXPECT_EQ(words(), usual);
}

// After two taps two answers come.
TEST_F(OpponentTest, OneLineUpIsShownAtATime) {
  auto opponent = MakeRef<net::CSPvpDuelMatchEntry>();
  for (int32_t plant : {201, 202}) {
    auto lineUp = MakeRef<net::CSNotifyPvpDuelFightEntry>();
    lineUp->PlantCnt = 1;
    lineUp->PlantList[0]->ItemID = plant;
    lineUp->PlantList[0]->Level = 1;
    GameEvent::Get<IPvpUI>().ShowPvpOtherPlayerInfoUI(lineUp, opponent);
    Run(0.3f);
  }
  Mgr().GetWindow<PvpStrategyUI>()->OnClickTechAddBtn();
  EXPECT_EQ(AskedTechLevel, 1);
}

TEST_F(OpponentTest, OnlyHybridsHaveFought) {
  CurPlayer()->roleid = 7;
  auto result = MakeRef<net::CSNotifyFinChapter>();
  result->PlayerCount = 1;
  net::CSFinChapterData& player = *result->PlayerStatDataList[0];
  player.PlayerShowData->RoleID = 7;
  player.PlantCount = 2;
  player.PlantShowData[0]->PlantID = 101;
  player.PlantShowData[1]->PlantID = 201;
  player.PetEntryCnt = 1;
  player.PetEntryList[0]->PetID = 99;  // no table knows this pet
  BattleResultDataMgr::Instance().UpdateFinData(result);
  Mgr().ShowWindowAsync<PvpBattleResultDataUI>();
  Run(0.3f);
  const Node& rows =
      *Mgr().GetWindow<PvpBattleResultDataUI>()->m_go->FindBelow("m_itemSelfInfo")->FindBelow("m_tfContent");
  EXPECT_EQ(std::ranges::count_if(rows.Children(), [](Node* row) { return row->ActiveSelf(); }), 2)
      << "the hero and one plant";
  BattleResultDataMgr::Instance().ClearFinData();
}

TEST_F(OpponentTest, TheWindowTellsWhenASeasonBegins) {
  constexpr int32_t kNow = 1'000'000;
  const std::string kNoSeason = G::R(21170038);
  TimeUtil::SetServerTime(kNow, 0);
  const auto window = Mgr().ShowWindow<PvpDuelMainUI>();
  Run(0.1f);
  EXPECT_EQ(window->m_textTime->GetText(), kNoSeason);
  EXPECT_FALSE(window->m_go->FindBelow("m_itemSelfRank")->ActiveSelf()) << "nobody has told his place yet";
  auto season = MakeRef<net::CSNotifyPvpDuelData>();
  season->StartTime = kNow + 60;
  Server.Sent.clear();
  PvpChallengeData().UpdatePvpDuelData(season);
  EXPECT_TRUE(Server.Last<net::CSGetRankReq>()) << "the places are those of another season";
  EXPECT_EQ(window->m_textTime->GetText(), kNoSeason);
  TimeUtil::SetServerTime(kNow + 61, 0);
  Run(0.1f);
  EXPECT_NE(window->m_textTime->GetText(), kNoSeason);
}

// The button of the pass doesn't open a pass that isn't offered.
TEST_F(OpponentTest, APassThatIsOverIsNotRed) {
  constexpr auto kPass = ResDef::ActivityType::ACTIVITY_TYPE_PVP_ZHANGLING;
  auto levels = MakeRef<net::CSNotifyZhanLingCfg>();
  auto record = MakeRef<net::CSNotifyZhanLingData>();
  levels->ActivityType = record->ActivityType = static_cast<int32_t>(kPass);
  levels->LevelCfgCnt = 1;
  levels->LevelCfgList[0]->Level = record->Level = 1;
  levels->LevelCfgList[0]->NormalBootyList->AwardItemCnt = 1;
  TiLiZhanLingNetMgr::Instance().Init();
  Server.Receive(levels);
  Server.Receive(record);
  ASSERT_TRUE(PassRed(kPass));
  EXPECT_FALSE(IsRed(ResDef::FuncType::FUNC_TYPE_PVP_ZHANLING));
}
}  // namespace
