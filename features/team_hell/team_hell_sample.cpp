// The tree with some floors behind him, and the ranking of teams.
#include "features/after_battle/look_at_news.h"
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

static bool Enter(SamplePlayer& player, const char* waves) {
  for (const char* line : {"level 20", "addmoney 1 100", waves, "partner 15002 10001"})
    QexUtil::ExcuteGM(line);
  if (!player.Until([] {
        return CurPlayer()->Level() == 20 && EmTeamworkDataMgr::Instance().Data().FirstMaxWave >= 22 &&
               TeamSys::Instance().IsCurRoomHasOtherPlayers();
      }) ||
      !SeeWhatBattleBrought(player))
    return false;
  TeamSys::Instance().ShowTeamRoomUIByTeamPlayType(TeamPlayType::EmTeam, true);
  return player.Until([] { return Walker::IsOpen("EmTeamworkUI"); });
}

static const WindowSample kSamples[] = {
    {"EmTeamworkUI", [](SamplePlayer& player) { return Enter(player, "wave 22"); }},
    {"EmTeamworkUI/top", [](SamplePlayer& player) { return Enter(player, "wave 95"); }},
    {"EmTeamRankUI",
     [](SamplePlayer& player) {
       constexpr auto kDaily = net::CSRankIDCommonList::RANKID_TEAM_HELL_DAILY;
       QexUtil::ExcuteGM("wave 22");
       GameEvent::Get<ITeamUI>().OnShowEmTeamRankUI(kDaily, {});
       return player.Until([=] { return GetRanking(static_cast<int32_t>(kDaily)) != nullptr; });
     }},
};
