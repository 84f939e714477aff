// One ranking: the first three on their steps, the list, and below it the player or his league.
#pragma once

#include "features/league/ranks/league_ranks_ui.h"
#include "ui/ranking/rank_row.h"
#include "ui/ranking/rank_top_three_info_widget.h"
#include "ui/tabs/child_page_base.h"

namespace net {
struct CSGetLeagueMemberRankRes;
struct CSGetLeagueRankRes;
struct CSPlayerRankData;
struct LeagueRankData;
}  // namespace net

enum MemberRanking : int32_t { kContribution = 1, kBossScoreOfMembers, kHistory };  // LEAGUE_MEMBER_RANK_TYPE

// What is ranked.
struct LeagueRanking {
  bool AreLeagues = false;  // leagues are ranked; else the members of the player's own league
  int32_t Id = 0;           // CSRankIDCommonList or LEAGUE_MEMBER_RANK_TYPE
  int32_t ValueText = 0;
  const char* ValueIcon = "";
  bool HasRewards = false;
};

struct LeagueRankPage : Bound<LeagueRankPage, LeagueRankPageView, ChildPageBase> {
  explicit LeagueRankPage(LeagueRanking ranking) : m_ranking(ranking) {}
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { Ask(); }
  void OnClickRwardBtn();

 private:
  struct Place {
    Ref<net::CSPlayerRankData> Player;
    Ref<net::LeagueRankData> League;  // the league that the player stands for; none: he stands for himself
  };

  void Ask();
  void OnLineIsBack();
  void ShowLeagues(Ref<net::CSGetLeagueRankRes> reply);
  void ShowMembers(Ref<net::CSGetLeagueMemberRankRes> reply);
  void ShowPlaces(List<Place> places, const std::optional<Place>& own);
  RankRowData Row(const Place& place) const;
  PodiumPlace Look(int32_t rank) const;
  std::string ValueText(const net::CSPlayerRankData& row) const;
  void AddGain(RankRowData& row, const Place& place) const;

  const LeagueRanking m_ranking;
  bool m_isKnown = false;  // until the answer comes, somebody may stand on a free place
  List<Place> m_places;
  Handle<RankTopThreeInfoWidget> m_podium;
  Handle<UILoopListViewWidget<RankRow>> m_list;
  Handle<RankRow> m_selfItem;
};
