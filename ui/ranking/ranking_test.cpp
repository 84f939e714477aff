#include "game/event/IChatUI.h"
#include "game/net/proto_util.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "proto/rank.h"
#include "proto/role.h"
#include "ui/ranking/comm_rank_reward_ui.h"
#include "ui/ranking/rank_top_three_info_widget.h"
#include "ui/window/test_ui.h"

namespace {
struct Ranking : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static const bool done = [] {
      Layouts::AddText("ranking_test.ui", "window PodiumWindow\n");
      return true;
    }();
    ASSERT_TRUE(done);
    Features().RankRewards = [this](int32_t) { return Ptr<const List<Ref<net::CSRankBootyCfgEntry>>>(&Bands); };
    Features().ShownRankType = [] { return 203; };
    Features().ShownRanking = [this] { return Ptr<const List<Ref<net::CSPlayerRankData>>>(&Players); };
    GameEvent::AddListener<&Ranking::ShowPlayer>(IChatUI_Event::ShowPlayerDetail, this);
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = 2;
  }
  void TearDown() override {
    TestUI::TearDown();
    Features() = {};
    GameEvent::RemoveListener<&Ranking::ShowPlayer>(IChatUI_Event::ShowPlayerDetail, this);
    SetCurPlayer(nullptr);
  }
  void ShowPlayer(uint64_t role, int32_t, uint32_t, const std::string&) { ShownRoles.push_back(role); }

  List<Ref<net::CSRankBootyCfgEntry>> Bands;
  List<Ref<net::CSPlayerRankData>> Players;
  List<uint64_t> ShownRoles;
};
struct PodiumWindow : UIWindow {};

TEST_F(Ranking, OnePlaceHasAMedalAndManyHaveALabel) {
  for (auto [low, high] : {std::pair{2, 2}, {4, 10}}) {
    auto band = ProtoUtil::New<net::CSRankBootyCfgEntry>();
    band->MinRank = low;
    band->MaxRank = high;
    band->BootyList->AwardItemCnt = high;
    Bands.push_back(band);
  }
  Handle<CommRankRewardUI> window = Mgr().ShowWindow<CommRankRewardUI>();
  window->Init(203);
  EXPECT_FALSE(window->m_textTips->GetNode()->ActiveSelf());
  const std::vector<Node*>& rows = window->m_tfRankNode->Children();
  ASSERT_EQ(rows.size(), 3u);  // the template is the first
  EXPECT_EQ(rows[1]->Find("ImgBg/m_goTopThree/m_imgTopBg/m_imgTopIcon")->Get<Image>()->Shows.Name(), "pz_G2_2");
  EXPECT_FALSE(rows[1]->Find("ImgBg/m_goTopNoThree")->ActiveSelf());
  EXPECT_TRUE(rows[2]->Find("ImgBg/m_goTopNoThree")->ActiveSelf());
  EXPECT_EQ(rows[2]->Find("ImgBg/ScrollView/Viewport/m_tfRewardNode")->Children().size(), 11u);
}

TEST_F(Ranking, ThePodiumShowsThoseWhoAreThere) {
  for (uint64_t role : {1, 2}) {
    auto player = ProtoUtil::New<net::CSPlayerRankData>();
    player->BaseShowCnt = 1;
    player->BaseShowData[0]->RoleID = role;
    Players.push_back(player);
  }
  Handle<PodiumWindow> window = Mgr().ShowWindow<PodiumWindow>();
  Handle<RankTopThreeInfoWidget> podium = window->CreateWidgetByType<RankTopThreeInfoWidget>();
  EXPECT_FALSE(podium->RefreshData(0));
  podium->RefreshData(203, true, false, true, true);
  Run(0.5f);
  for (const char* stand : {"m_tfFirst", "m_tfSecond", "m_tfThird"}) {
    Node* item = podium->FindChild(stand)->Children().back();
    EXPECT_EQ(item->Find("m_tfModel")->ActiveSelf(), std::string_view(stand) != "m_tfThird") << stand;
    Pointer::Tap(*item);
  }
  EXPECT_EQ(ShownRoles, List<uint64_t>{1});  // the second is the player himself
}
}  // namespace
