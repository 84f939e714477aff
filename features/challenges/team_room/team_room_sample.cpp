// The room: alone, with somebody who is ready, as a guest, and before a chapter that is closed.
#include "features/battle/after/look_at_news.h"
#include "features/battle/main/battle_walk.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/team/team_sys.h"
#include "game/team/teamwork_net_mgr.h"
#include "program/window_samples.h"

static bool Enter(SamplePlayer& player, const char* line) {
  TeamSys& team = Team();
  const bool isAlone = std::string_view(line) == "leave";
  for (const char* each : {"level 20", line}) QexUtil::ExcuteGM(each);
  if (!player.Until([&] { return CurPlayer()->Level() == 20 && team.IsCurRoomHasOtherPlayers() != isAlone; }) ||
      !SeeWhatBattleBrought(player))
    return false;
  team.ShowTeamRoomUIByTeamPlayType(TeamPlayType::Team, true);
  return player.Until([] { return Walker::IsOpen("TeamworkUI"); });
}

static const WindowSample kSamples[] = {
    {"TeamworkUI", [](SamplePlayer& player) { return Enter(player, "partner"); }},
    {"TeamworkUI/alone", [](SamplePlayer& player) { return Enter(player, "leave"); }},
    {"TeamworkUI/locked",
     [](SamplePlayer& player) {
       return Enter(player, "partner") && player.Tap("TeamworkUI/m_rectContainer/Chapter/m_btnRight");
     }},
    {"BattleResultUI/together",
     [](SamplePlayer& player) {
       constexpr float kLongestBattle = 600;
       QexUtil::ExcuteGM("addmoney 1 100");
       if (!Enter(player, "partner") ||
           !player.Tap("TeamworkUI/m_rectContainer/m_itemButtons/m_goCaptainBtnGroup/m_btnChallenge") ||
           !player.Until([] { return Walker::IsOpen("BattleMainUI"); }))
         return false;
       Fight(player, kLongestBattle);
       return player.Until([] { return Walker::IsOpen("BattleResultUI"); });
     }},
    {"TeamworkUI/guest",
     [](SamplePlayer& player) {
       QexUtil::ExcuteGM("invites");
       TeamSys& team = Team();
       if (!player.Until([&] { return !team.GetAllInvites().Empty(); })) return false;
       TeamworkNetMgr::Instance().SendAcceptInvitedReq(*team.GetAllInvites().begin()->Value);
       return player.Until([&] { return Walker::IsOpen("TeamworkUI") && team.IsCurRoomHasOtherPlayers(); });
     }},
};
