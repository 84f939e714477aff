#include "config/rows/league.h"
#include "config/tables/test_tables.h"
#include "engine/ui/loop_list_view.h"
#include "game/event/ICommUI.h"
#include "game/event/ILeagueUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/player/current_player.h"
#include "proto/league.h"
#include "proto/league_manage.h"
#include "proto/role.h"
#include "ui/reward/get_reward_ui.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_league_lobby();

namespace {

struct Lobby : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::LeaguePrivilegeConfig>("CareerID\tCareerGrant\n1\t3 4 9\n2\t3 4\n4\t\n");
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
  const Handle<GetRewardUI> next = Mgr().ShowWindow<GetRewardUI>();
  GameEvent::Get<ILeagueUI>().LeagueFlyTo({}, LeagueData().FlyTo->WorldPosition());
  lobby->Close();  // the way to where a reward comes from closes both
  next->Close();
  Run(0.1f);
  EXPECT_FALSE(LeagueData().FlyTo);
}

TEST_F(Lobby, OnlyWhoHasTheRightIsAsked) {
  constexpr int32_t kLeader = 1, kDeputy = 2, kMember = 4, kNobody = 0;
  constexpr const char *kRename = "m_btnChangeName", *kEnd = "m_btnDisbanLeague", *kKick = "m_btnKickMember";
  static int32_t questions = 0;
  GameEvent::AddListener(ICommUI_Event::ShowTipTitleConfirmUI,
                         Delegate<void(Ref<ButtonTipTitleConfirmUIParam>)>::Fn(&Mgr(), [](auto) { ++questions; }));
  for (const auto& [own, other, button, isAsked] : {std::tuple{kDeputy, kNobody, kRename, true},
                                                    {kMember, kNobody, kRename, false},
                                                    {kLeader, kNobody, kEnd, true},
                                                    {kDeputy, kNobody, kEnd, false},
                                                    {kDeputy, kMember, kKick, true},
                                                    {kDeputy, kDeputy, kKick, false}}) {
    auto told = MakeRef<net::CSNotifyLeagueMemberData>();
    told->LeagueMemberData->MemberCnt = 1;
    told->LeagueMemberData->MemberList[0]->Pos = own;
    LeagueData().NotifyLeagueMemberData(told);
    LeagueData().NotifyLeagueBaseData(MakeRef<net::CSNotifyLeagueBaseData>());
    const Handle<UIWindow> lobby = OpenWindow("LeagueLobbyUI");
    Run(0.5f);
    if (button == kEnd) Pointer::Tap("LeagueLobbyUI/m_rectContainer/Head/m_btnManager");
    if (other != kNobody) {
      const auto member = MakeRef<net::LeagueMemberEntry>();
      member->Pos = other;
      GameEvent::Get<ILeagueUI>().OnLeagueMainPageSelectLeagueMemberEntry(member, {});
    }
    Pointer::Tap(*lobby->m_go->FindBelow(button));
    Run(0.5f);
    const bool isOpen = static_cast<bool>(Mgr().GetUIWindowByType("ChangeLeagueNameUI"));
    EXPECT_EQ(isOpen || std::exchange(questions, 0) > 0, isAsked) << own << button << other;
    Mgr().CloseAllWindow(true);
  }
  LeagueData().OnRoleLogout();
}

TEST_F(Lobby, MembersStayInTheOrderThatHeHasChosen) {
  const auto tell = [](const std::vector<uint32_t>& gifts) {
    auto told = MakeRef<net::CSNotifyLeagueMemberData>();
    for (const uint32_t given : gifts) {
      net::LeagueMemberEntry& member = *told->LeagueMemberData->MemberList[told->LeagueMemberData->MemberCnt++];
      member.Contribute = given;
      member.RoleBaseData->RoleID = 10 - given;  // usually the highest one comes first
    }
    LeagueData().NotifyLeagueMemberData(told);
  };
  tell({5, 9, 1, 7});
  const Handle<UIWindow> lobby = OpenWindow("LeagueLobbyUI");
  Run(0.5f);
  const auto shown = [&] {
    std::string gifts;
    LoopListView& list = *lobby->m_go->FindBelow("m_scrollMember")->Get<LoopListView>();
    for (int32_t place = 0; place < list.ItemTotalCount(); ++place) {
      const Node& row = *list.GetShownItemByItemIndex(place)->GetNode();
      gifts += row.FindBelow("m_textActivity")->Get<Text>()->GetText();
    }
    return gifts;
  };
  EXPECT_EQ(shown(), "1579");
  for (int32_t i = 0; i < 2; ++i) Pointer::Tap(*lobby->m_go->FindBelow("m_btnHyd"));  // the second time by that
  EXPECT_EQ(shown(), "9751");
  tell({5, 9, 7});
  EXPECT_EQ(shown(), "975") << "he throws out the last one, and then the next";
  LeagueData().OnRoleLogout();
}

}  // namespace
