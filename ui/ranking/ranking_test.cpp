#include "config/rows/ranking.h"
#include "config/rows/activity.h"
#include "config/tables/test_tables.h"
#include "engine/ui/camera.h"
#include "game/data/common_net_mgr.h"
#include "game/event/IChatUI.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "proto/chat.h"
#include "proto/plant.h"
#include "proto/rank.h"
#include "proto/rank_like.h"
#include "proto/result.h"
#include "proto/role.h"
#include "ui/ranking/act_rank_pages.h"
#include "ui/ranking/comm_huo_jiang_history_ui.h"
#include "ui/ranking/comm_rank_reward_ui.h"
#include "ui/ranking/rank_row.h"
#include "ui/ranking/rank_top_three_info_widget.h"
#include "ui/window/test_ui.h"

namespace {
constexpr int32_t kFightValue = 203;

struct Ranking : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables tables;
    static const bool done = [] {
      Layouts::AddText("ranking_test.ui", "window PodiumWindow\n");
      tables.Add<ResDef::RankConfig>("RankID\tMaxShow\n203\t100\n");
      return true;
    }();
    ASSERT_TRUE(done);
    GameEvent::AddListener<&Ranking::ShowPlayer>(IChatUI_Event::ShowPlayerDetail, this);
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = 2;
  }
  void TearDown() override {
    TestUI::TearDown();
    GameEvent::RemoveListener<&Ranking::ShowPlayer>(IChatUI_Event::ShowPlayerDetail, this);
    SetCurPlayer(nullptr);
  }
  void ShowPlayer(uint64_t role, int32_t, uint32_t, const std::string&) { ShownRoles.push_back(role); }

  void TellRanking(std::vector<uint64_t> roles) {
    auto reply = ProtoUtil::New<net::CSGetRankRes>();
    reply->RankID = kFightValue;
    for (uint64_t role : roles) {
      net::CSPlayerRankData& player = *reply->RankList[static_cast<size_t>(reply->RankCnt++)];
      player.BaseShowCnt = 1;
      player.BaseShowData[0]->RoleID = role;
      player.BaseShowData[0]->FightVal = 900;
    }
    PlayerRankData().UpdataRankInfo(reply);
  }

  List<uint64_t> ShownRoles;
};
struct PodiumWindow : UIWindow {};

TEST_F(Ranking, OnePlaceHasAMedalAndManyHaveALabel) {
  auto config = ProtoUtil::New<net::CSNotifyRankCfg>();
  for (auto [best, worst] : {std::pair{2, 2}, {4, 10}}) {
    net::CSRankBootyCfgEntry& band = *config->RankBootyCfgList[static_cast<size_t>(config->RankBootyCfgCnt++)];
    band.RankID = kFightValue;
    band.MaxRank = best;
    band.MinRank = worst;
    band.BootyList->AwardItemCnt = worst;
  }
  PlayerRankData().UpdateRewardRankCfg(config);
  Handle<CommRankRewardUI> window = Mgr().ShowWindow<CommRankRewardUI>();
  window->Init(kFightValue);
  EXPECT_FALSE(window->m_textTips->GetNode()->ActiveSelf());
  const std::vector<Node*>& rows = window->m_tfRankNode->Children();
  ASSERT_EQ(rows.size(), 3u);  // the template is the first
  EXPECT_EQ(rows[1]->Find("ImgBg/m_goTopThree/m_imgTopBg/m_imgTopIcon")->Get<Image>()->Shows.Name(), "pz_G2_2");
  EXPECT_FALSE(rows[1]->Find("ImgBg/m_goTopNoThree")->ActiveSelf());
  EXPECT_TRUE(rows[2]->Find("ImgBg/m_goTopNoThree")->ActiveSelf());
  EXPECT_EQ(rows[2]->Find("ImgBg/ScrollView/Viewport/m_tfRewardNode")->Children().size(), 11u);
}

TEST_F(Ranking, ThePodiumShowsThoseWhoAreThereAlsoWhenTheyComeLater) {
  Handle<PodiumWindow> window = Mgr().ShowWindow<PodiumWindow>();
  Handle<RankTopThreeInfoWidget> podium = window->CreateWidgetByType<RankTopThreeInfoWidget>();
  EXPECT_FALSE(podium->RefreshData(0));
  podium->RefreshData(kFightValue, true, false, true, true);
  EXPECT_FALSE(podium->FindChild("m_tfThird")->Children().back()->Find("m_textFree")->ActiveSelf());
  TellRanking({20001, 2});
  Run(0.5f);
  for (const char* stand : {"m_tfFirst", "m_tfSecond", "m_tfThird"}) {
    Node* item = podium->FindChild(stand)->Children().back();
    const bool isThere = std::string_view(stand) != "m_tfThird";
    EXPECT_EQ(item->Find("m_tfModel")->ActiveSelf(), isThere) << stand;
    EXPECT_EQ(item->Find("m_textFree")->ActiveSelf(), !isThere) << stand;
    EXPECT_EQ(item->Find("Step/m_rectRankInfo/m_goFightVal")->ActiveSelf(), isThere) << stand;
    Pointer::Tap(*item);
  }
  EXPECT_EQ(ShownRoles, List<uint64_t>{20001});  // the second is the player himself
}

TEST_F(Ranking, PlacesAreFreeOnlyOnceItIsKnownWhoHasThem) {
  PlayerRankData().OnRoleLogout();
  Handle<ActRankPage> page = Mgr().ShowWindow<PodiumWindow>()->CreateWidgetByType<ActRankPage>();
  const auto* list = page->m_scrollRanks->GetNode()->Get<LoopListView>();
  page->RefreshUI(kFightValue);
  EXPECT_EQ(list->ItemTotalCount(), 0);
  TellRanking({});
  EXPECT_EQ(list->ItemTotalCount(), 5);
}

TEST_F(Ranking, TheListOfWinnersSaysThatItIsEmptyUntilSomebodyWins) {
  constexpr auto kActivity = ResDef::ActivityType::ACTIVITY_TYPE_FEST_TURNTABLE;
  Handle<CommHuoJiangHistoryUI> window = Mgr().ShowWindow<CommHuoJiangHistoryUI>();
  window->Init(kActivity);
  EXPECT_TRUE(window->m_goEmpty->ActiveSelf());
  auto record = ProtoUtil::New<net::CSNotifySvrAwardHistoryData>();
  record->Type = ToInt(kActivity);
  record->AwardHistoryCnt = 1;
  net::ProtoResult& message = *record->AwardHistoryList[0]->FormatMsg;
  message.ParamCnt = 3;
  message.Params[0] = "Ada";
  message.Params[1] = "3001";
  CommonDataMgr::Instance().NewCommBootyNotifyMgr(record);
  EXPECT_FALSE(window->m_goEmpty->ActiveSelf());
}

TEST_F(Ranking, HeadsInTheListCanBeTappedButNotThatBelowIt) {
  auto player = ProtoUtil::New<net::CSRoleBaseShowData>();
  player->RoleID = 20001;
  Handle<RankRow> row = Mgr().ShowWindow<PodiumWindow>()->CreateWidgetByType<RankRow>();
  for (bool isOwn : {true, false}) {
    row->Show({.Players = {player}, .IsOwn = isOwn});
    Run(0.5f);
    Pointer::Tap(*row->m_tfHeads->Children().back());
    EXPECT_EQ(ShownRoles.size(), isOwn ? 0u : 1u);
  }
}

TEST_F(Ranking, EightPlantsStandWithinTheirRow) {
  auto player = ProtoUtil::New<net::CSRoleBaseShowData>();
  player->PlantData->FightPlanNum = 8;
  Handle<RankRow> row = Mgr().ShowWindow<PodiumWindow>()->CreateWidgetByType<RankRow>();
  row->m_go->GetRect()->SizeDelta.x = -80;
  row->Show({.Players = {player}, .ShowsPlants = true});
  Run(0.1f);
  const auto right = [](const Node& node) {
    return LocalToScreen(node, (Vec2{1, 0.5f} - node.GetRect()->Pivot) * node.Size()).x;
  };
  EXPECT_LT(right(*row->m_tfPlants->Children().back()), right(*row->m_go));
}

TEST_F(Ranking, EachPlayerGetsOneLikeADay) {
  Handle<PodiumWindow> window = Mgr().ShowWindow<PodiumWindow>();
  Handle<RankTopThreeInfoWidget> podium = window->CreateWidgetByType<RankTopThreeInfoWidget>();
  podium->RefreshData(kFightValue);
  TellRanking({20001, 2});
  Node* like = podium->FindChild("m_tfFirst")->Children().back()->Find("Step/m_rectRankInfo/m_itemLike");
  Node* own = podium->FindChild("m_tfSecond")->Children().back()->Find("Step/m_rectRankInfo/m_itemLike");
  EXPECT_FALSE(own->ActiveSelf());
  ScriptedConnection server;
  Run(0.5f);
  Pointer::Tap(MiddleOnScreen(*like->Find("m_btnLike")) + Vec2{0, -30});
  EXPECT_TRUE(ShownRoles.empty()) << "a tap beside the heart doesn't mean the player's card";
  const auto request = server.Last<net::CSRankLikeReq>();
  ASSERT_TRUE(request);
  EXPECT_EQ(request->RoleIDList[0], 20001u);
  EXPECT_EQ(request->Ranking, 1);

  auto today = ProtoUtil::New<net::CSNotifyRankLikePlayerData>();
  today->DataCnt = 1;
  today->DataList[0]->RankTypeID = kFightValue;
  today->DataList[0]->RoleIDList[0] = 20001;
  PlayerRankData().UpdatePlayerRankLikeInfo(today);
  EXPECT_FALSE(like->Find("m_btnLike")->Get<Button>()->Interactable);
}
}  // namespace
