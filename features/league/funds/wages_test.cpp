#include "config/rows/league.h"
#include "config/tables/test_tables.h"
#include "core/singleton/game_parts.h"
#include "features/league/funds/league_funds.h"
#include "features/league/funds/salary_windows.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/tables/league_config_mgr.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/league_member.h"
#include "ui/window/test_ui.h"

void InGame_league_funds();

namespace {
struct WagesWindow : UIWindow {};

struct Wages : TestUI {
  // The members whom the page names, one after another.
  std::string Named(const std::vector<int32_t>& times) {
    auto wages = MakeRef<net::CSNotifyLeagueSalaryData>();
    wages->LookRecordTime = 10;
    for (int32_t time : times) wages->RecordList[static_cast<size_t>(wages->RecordCnt++)]->RecordTime = time;
    LeagueData().NotifyLeagueSalaryData(wages);
    Handle<WagesWindow> window = Mgr().ShowWindow<WagesWindow>();
    window->CreateWidgetByType<LeagueSalaryPage>(window->m_go);
    Server.Sent.clear();
    Run(12);
    std::string seen;
    for (const auto& packet : Server.Sent) {
      if (packet->Head->Cmd != net::CSLeagueUpdateSalaryPoolLookRecordReq::kCommand) continue;
      auto* message = request::MessageIn(packet, packet->Head->Cmd);
      seen +=
          std::to_string(static_cast<net::CSLeagueUpdateSalaryPoolLookRecordReq*>(message)->LookRecordTime) + " ";
    }
    window->Close();
    return seen;
  }
  ScriptedConnection Server;
};

TEST_F(Wages, EverybodyWhoAddedSomethingIsNamedOnce) {
  Layouts::AddFolder("features/league/funds");
  Layouts::AddText("wages_test.ui", "window WagesWindow\n");
  SetCurPlayer(MakeRef<PlayerData>());
  EXPECT_EQ(Named({30, 20, 20, 5}), "20 20 30 ");
  EXPECT_EQ(Named({5, 20, 30}), "20 30 ") << "in whatever order the server lists them";
}

// The answer to the claim was lost with the line; his data come again.
TEST_F(Wages, ThatWereClaimedAreNotOfferedOnceMore) {
  Layouts::AddFolder("features/league/funds");
  InGame_league_funds();
  SetCurPlayer(MakeRef<PlayerData>());
  ShowSalary(SalaryType::JOBSALARY);
  const Node& offer = *Mgr().GetUIWindowByType("LeagueSalarayGetUI")->m_go->FindBelow("m_goNotGetState");
  auto role = MakeRef<net::CSNotifyRoleLeagueData>();
  role->WeekSalaryLastRecvTime = 1;
  LeagueData().NotifyRoleLeagueData(role);
  EXPECT_TRUE(offer.ActiveSelf()) << "those of the week are others";
  role->MonthSalaryLastRecvTime = 1;
  LeagueData().NotifyRoleLeagueData(role);
  EXPECT_FALSE(offer.ActiveSelf());
}

TEST_F(Wages, WhoseAnswerComesLateAreShownOnce) {
  Layouts::AddFolder("features/league/funds");
  Layouts::AddFolder("ui/reward");
  InGame_league_funds();
  LeagueNetMgr::Instance().Init();
  for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
  SetCurPlayer(MakeRef<PlayerData>());
  auto wages = MakeRef<net::CSNotifyLeagueSalaryConfig>();
  wages->LeagueSalaryCfgCnt = 1;
  wages->LeagueSalaryCfgList[0]->BootyList->AwardItemCnt = 1;
  LeagueData().NotifyLeagueSalaryConfig(wages);
  const auto areShown = [&] {
    Server.Receive(MakeRef<net::CSLeagueRecvWeekSalaryRes>());
    Run(0.5f);
    const bool isShown = Mgr().GetUIWindowByType("GetRewardUI");
    Mgr().CloseWindow("GetRewardUI");
    return isShown;
  };
  EXPECT_TRUE(areShown());
  ShowSalary(SalaryType::JOBSALARY);
  EXPECT_TRUE(areShown()) << "another window";
  ShowSalary(SalaryType::WEEKSALARY);
  EXPECT_FALSE(areShown()) << "his window shows them";
}

TEST_F(Wages, ADonationCanHaveABackgroundOfItsOwn) {
  TestTables tables;
  tables.Add<ResDef::LeagueBuildConfig>("BuildID\tBuildBK\n1\tbtn_gold\n2\t\n");
  Layouts::AddFolder("features/league/funds");
  Layouts::AddText("donation_test.ui", "window WagesWindow\n");
  const auto card = Mgr().ShowWindow<WagesWindow>()->CreateWidgetByType<LeagueBuildDonateItem>();
  const auto& rows = LeagueTables().GetAllDonateCfgs();
  card->Refresh(rows[0]);
  EXPECT_TRUE(card->m_imgBg->GetNode()->ActiveSelf());
  card->Refresh(rows[1]);
  EXPECT_FALSE(card->m_imgBg->GetNode()->ActiveSelf());
}
}  // namespace
