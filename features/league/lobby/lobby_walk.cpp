// The player leads a league: he decides who may join and who helps him, sees what all give and what they are paid,
// and ends it. Later he comes back as an elder.
#include "client/walk/walker.h"
#include "game/league/league_data_mgr.h"
#include "game/net/qex_util.h"
#include "game/text/text_config_mgr.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/league_member.h"
#include "ui/window/open_window.h"

namespace {
constexpr const char* kLobby = "LeagueLobbyUI";
const std::string kHead = "LeagueLobbyUI/m_rectContainer/Head/";
const std::string kCase = "LeagueLobbyUI/m_rectContainer/Case";

int32_t Members() { return LeagueData().LeagueMemberData()->MemberCnt; }

bool LetsOthersIn(Walker& player) {
  const int32_t before = Members();
  const std::string window = "LeagueApprovalUI/Panel/";
  return player.Tap(kHead + "m_btnApproval") && player.TapText("LeagueApprovalUI", "全部同意") &&
         player.Until([=] { return Members() >= before + 3; }) && player.Tap(window + "m_btnClose");
}
bool NamesIt(Walker& player) {
  return player.Tap(kHead + "m_btnChangeName") && player.Type("ChangeLeagueNameUI/Back/m_inputNode", "向日葵城") &&
         player.Tap("ChangeLeagueNameUI/Back/m_btnChangeInfo") &&
         player.Until([] { return LeagueData().LeagueBaseData()->LeagueName == "向日葵城"; });
}
bool Donates(Walker& player) {
  const int32_t before = LeagueData().GetBuildProgress();
  if (!player.TapText(kCase, "捐献") || !player.TapText(kCase, "免费") || !player.TapBeside("GetRewardUI"))
    return false;
  return player.Until([=] { return LeagueData().GetBuildProgress() == before + 10; });
}
// The league pays the player once he has given enough.
bool IsPaid(Walker& player) {
  const char* get = "LeagueSalarayGetUI/Back/m_goNotGetState/m_btnGet";
  if (!player.TapText(kCase, "福利") || !player.TapText(kCase, "周俸禄") || !player.Tap(get)) return false;
  if (!player.Read(G::R(21180012))) return false;
  QexUtil::ExcuteGM("contribute 100");
  return player.Until([] { return LeagueData().LeagueSalaryData()->Contribution >= 100; }) && player.Tap(get) &&
         player.Until([] { return LeagueData().GetLeagueRoleData()->WeekSalaryLastRecvTime != 0; }) &&
         player.Tap("LeagueSalarayGetUI/Back/m_btnClose");
}
bool EndsIt(Walker& player) {
  return player.Tap(kHead + "m_btnManager") && player.TapText(kLobby, "解散联盟") &&
         player.TapText("ButtonTipTitleConfirmUI", G::R(20230015)) && player.Read(G::R(21210162)) &&
         !Walker::IsOpen(kLobby);
}
bool IsSentAway(Walker& player) {
  QexUtil::ExcuteGM("kicked");
  return player.Until([] { return !Walker::IsOpen(kLobby); });
}
}  // namespace

bool Walk_lobby(Walker& player) {
  for (const char* line : {"openfunc 305 308", "addmoney 3 1000", "league 1 3"}) QexUtil::ExcuteGM(line);
  if (!player.Until([] { return LeagueData().HaveOwnLeagueData() && LeagueData().LeagueMemberData(); }))
    return false;
  OpenWindow(kLobby, {1});
  if (!LetsOthersIn(player) || !NamesIt(player) || !Donates(player) || !IsPaid(player)) return false;
  player.Say("{0} has {1} members.", LeagueData().LeagueBaseData()->LeagueName, Members());
  if (!EndsIt(player)) return false;
  QexUtil::ExcuteGM("league 3 3");
  if (!player.Until([] { return LeagueData().HaveManageRed(); })) return false;
  OpenWindow(kLobby, {1});
  return LetsOthersIn(player) && !LeagueData().HaveManageRed() && IsSentAway(player);
}
