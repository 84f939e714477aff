// The tree with some floors behind the player, and the ranking of teams.
#include "base/format.h"
#include "features/battle/after/look_at_news.h"
#include "features/battle/main/battle_walk.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/team/em_teamwork_data_mgr.h"
#include "game/team/team_sys.h"
#include "program/window_samples.h"
#include "proto/game_play_notify.h"
#include "proto/rank.h"

static bool Enter(SamplePlayer& player, int32_t waves) {
  const std::string reached = Format("wave {0}", waves);
  for (const char* line : {"level 20", "addmoney 1 100", reached.c_str(), "partner 15002 10001"})
    QexUtil::ExcuteGM(line);
  if (!player.Until([=] {
        return CurPlayer()->Level() == 20 && EmTeamworkDataMgr::Instance().Data().FirstMaxWave >= waves &&
               Team().IsCurRoomHasOtherPlayers();
      }) ||
      !SeeWhatBattleBrought(player))
    return false;
  Team().ShowTeamRoomUIByTeamPlayType(TeamPlayType::EmTeam, true);
  return player.Until([] { return Walker::IsOpen("EmTeamworkUI"); });
}

static const WindowSample kSamples[] = {
    {"EmTeamworkUI", [](SamplePlayer& player) { return Enter(player, 22); }},
    {"EmTeamworkUI/top", [](SamplePlayer& player) { return Enter(player, 38); }},
    {"BattleResultUI/endless",
     [](SamplePlayer& player) {
       constexpr float kLongestBattle = 600;
       QexUtil::ExcuteGM("additem 3830 1");
       if (!Enter(player, 0) ||
           !player.Tap("EmTeamworkUI/m_rectContainer/m_itemButtons/m_goCaptainBtnGroup/m_btnChallenge") ||
           !player.Until([] { return Walker::IsOpen("BattleMainUI"); }))
         return false;
       Fight(player, kLongestBattle);
       return player.Until([] { return Walker::IsOpen("BattleResultUI"); });
     }},
    {"EmTeamRankUI",
     [](SamplePlayer& player) {
       constexpr auto kDaily = net::CSRankIDCommonList::RANKID_TEAM_HELL_DAILY;
       QexUtil::ExcuteGM("wave 22");
       GameEvent::Get<ITeamUI>().OnShowEmTeamRankUI(kDaily, {});
       return player.Until([=] { return GetRanking(static_cast<int32_t>(kDaily)) != nullptr; });
     }},
};
