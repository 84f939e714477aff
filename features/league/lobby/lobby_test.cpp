#include "config/rows/league.h"
#include "config/tables/test_tables.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/player/current_player.h"
#include "proto/league.h"
#include "proto/league_manage.h"
#include "ui/reward/get_reward_ui.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_league_lobby();

namespace {

struct Lobby : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::LeaguePrivilegeConfig>("CareerID\tCareerGrant\n2\t3 4\n4\t\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/league/lobby", "features/league/funds"}) Layouts::AddFolder(folder);
    InGame_league_lobby();
    SetCurPlayer(MakeRef<PlayerData>());
  }
};

TEST_F(Lobby, DonationsFlyToItsProgressWhileItIsOpen) {
  OpenWindow("LeagueLobbyUI");
  Run(0.5f);
  const Handle<UIWindow> lobby = Mgr().GetUIWindowByType("LeagueLobbyUI");
  ASSERT_TRUE(lobby);
  ASSERT_EQ(LeagueData().FlyTo, lobby->m_go->FindBelow("m_sliderExp"));
  const auto isSeen = [&](const char* name) { return lobby->m_go->FindBelow(name)->ActiveSelf(); };
  const Handle<GetRewardUI> rewards = Mgr().ShowWindow<GetRewardUI>();
  GameEvent::Get<ILeagueUI>().LeagueFlyTo({}, LeagueData().FlyTo->WorldPosition());
  EXPECT_FALSE(isSeen("m_imgSpark")) << "behind the rewards";
  rewards->Close();
  EXPECT_TRUE(isSeen("m_imgSpark"));
  EXPECT_FALSE(isSeen("m_tfProgressEff"));
  Run(0.5f);
  EXPECT_FALSE(isSeen("m_imgSpark"));
  EXPECT_TRUE(isSeen("m_tfProgressEff"));
  lobby->Close();
  Run(0.1f);
  EXPECT_FALSE(LeagueData().FlyTo);
}

TEST_F(Lobby, OnlyWhoHasTheRightIsAskedForANewName) {
  constexpr int32_t kDeputy = 2, kMember = 4;
  for (const auto& [position, isAsked] : {std::pair{kDeputy, true}, {kMember, false}}) {
    auto told = MakeRef<net::CSNotifyLeagueMemberData>();
    told->LeagueMemberData->MemberCnt = 1;
    told->LeagueMemberData->MemberList[0]->Pos = position;
    LeagueData().NotifyLeagueMemberData(told);
    OpenWindow("LeagueLobbyUI");
    Run(0.5f);
    Pointer::Tap("LeagueLobbyUI/m_rectContainer/Head/m_btnChangeName");
    Run(0.5f);
    EXPECT_EQ(static_cast<bool>(Mgr().GetUIWindowByType("ChangeLeagueNameUI")), isAsked) << position;
    Mgr().CloseAllWindow(true);
  }
  LeagueData().OnRoleLogout();
}

}  // namespace
