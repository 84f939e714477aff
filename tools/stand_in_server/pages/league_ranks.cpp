// Rankings of leagues, and of the members of one.
#include <algorithm>

#include "base/number.h"
#include "proto/rank.h"
#include "tools/stand_in_server/leagues.h"

namespace stand_in {
namespace {
void RankLeagues(Leagues& leagues, int32_t id, net::CSGetLeagueRankRes& reply) {
  const bool isWithBoss = id == ToInt(net::CSRankIDCommonList::RANKID_LEAGUE_BOSS_SCORE);
  reply.RankID = id;
  for (League* league : leagues.Sorted(isWithBoss)) {
    net::LeagueRankData& place = *reply.RankList[reply.RankCnt++];
    league->Show(*place.LeagueShowData);
    place.SpecParamCnt = 1;
    place.SpecParam[0] = league->Worth(isWithBoss);
    if (league != leagues.Own()) continue;
    reply.SelfRanking = reply.RankCnt;
    place.CopyTo(reply.SelfRankData);
  }
}

void RankMembers(Leagues& leagues, uint64_t self, int32_t type, net::CSGetLeagueMemberRankRes& reply) {
  constexpr int32_t kBoss = 2, kHistory = 3;
  reply.RankType = type;
  std::vector<Ref<net::LeagueMemberEntry>> members;
  net::LeagueMemberData& all = leagues.Need().Members();
  for (int32_t i = 0; i < all.MemberCnt; ++i) members.push_back(all.MemberList[static_cast<size_t>(i)]);
  const auto worth = [&](const auto& member) {
    const uint32_t before = type == kHistory ? leagues.ContributedBefore(member->RoleBaseData->RoleID) : 0;
    return type == kBoss ? member->BossProgress : member->Contribute + before;
  };
  std::ranges::stable_sort(members, std::greater<>(), worth);
  for (const auto& member : members) {
    net::CSLeagueMemBerRankListEntry& place = *reply.RankList[static_cast<size_t>(reply.Cnt++)];
    member->RoleBaseData->CopyTo(place.RoleBaseData);
    place.SpecParamCnt = 2;
    place.SpecParam[0] = worth(member);
    place.SpecParam[1] = member->WeekActive;
    if (member->RoleBaseData->RoleID == self) reply.Rank = reply.Cnt;
  }
}
}  // namespace

void Page_league_ranks(GameServer& server) {
  Leagues& leagues = Leagues::Of(server);
  Answer<net::CSGetLeagueRankReq, net::CSGetLeagueRankRes>(
      server, [&](const auto& asked, auto& reply) { RankLeagues(leagues, asked.RankID, reply); });
  Answer<net::CSGetLeagueMemberRankReq, net::CSGetLeagueMemberRankRes>(
      server,
      [&](const auto& asked, auto& reply) { RankMembers(leagues, server.AskingRole(), asked.RankType, reply); });
}

}  // namespace stand_in
