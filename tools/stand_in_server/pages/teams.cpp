// Rooms for two. Whoever is alone may choose a chapter, and has nobody to leave.
#include "proto/team_room.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {

void Page_teams(GameServer& server) {
  const auto agree = [](const auto&, auto&) {};
  Answer<net::CSTeamChangeSelectChapterReq, net::CSTeamChangeSelectChapterRes>(server, agree);
  Answer<net::CSLeaveBattleTeamReq, net::CSLeaveBattleTeamRes>(server, agree);
  Answer<net::CSRecycleTeamCardReq, net::CSRecycleTeamCardRes>(server, agree);
}

}  // namespace stand_in
