/*
 * Shows one ranking, of leagues or of the members of the player's league, as a podium, a list and
 * an own row. Ask clears the page and sends the request; ShowLeagues or ShowMembers takes the
 * matching reply, turns its entries into Place records and hands them to ShowPlaces, which stores
 * them in m_places and redraws all three parts. The podium reads m_places back through callbacks.
 * m_isKnown separates a page still waiting from one whose reply held nobody.
 */
#include "features/league/ranks/rank_page.h"

#include <algorithm>

#include "base/number.h"
#include "config/rows/league.h"
#include "config/rows/ranking.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/ILeagueUI.h"
#include "game/event/game_event.h"
#include "game/league/league_data_mgr.h"
#include "game/league/league_net_mgr.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/tables/league_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "game/text/tips.h"
#include "proto/league.h"
#include "proto/league_boss.h"
#include "proto/rank.h"
#include "proto/role.h"
#include "ui/item/booty_helper.h"
#include "ui/item/item_tip.h"
#include "ui/league/league_flag_item.h"

namespace {
// A league stands among the others as its founder, under its own name and number: likes and taps mean the league.
Ref<net::CSPlayerRankData> AsPlayer(const net::LeagueRankData& league, int32_t place, bool isByFight) {
  const net::LeagueShowData& shown = *league.LeagueShowData;
  auto row = MakeRef<net::CSPlayerRankData>();
  row->Ranking = static_cast<uint16_t>(place);
  row->BaseShowCnt = 1;
  Ref<net::CSRoleBaseShowData> founder = row->BaseShowData[0];
  // The founder's data is copied first and then given the league's id and name; in the other order
  // the copy would overwrite them. The reply's CreatorRoleData keeps the founder's real name, and
  // Row takes it from there.
  shown.CreatorRoleData->CopyTo(founder);
  founder->RoleID = shown.LeagueID;
  founder->RoleName = shown.LeagueName;
  row->SpecParamCnt = 1;
  row->SpecParam[0] = isByFight ? shown.Fight : league.SpecParamCnt > 0 ? league.SpecParam[0] : 0;
  return row;
}
// Ranking isn't set here; ShowMembers numbers the row once it is in the list. All values are
// copied, since AddGain reads the second one.
Ref<net::CSPlayerRankData> AsPlayer(const net::CSLeagueMemBerRankListEntry& member) {
  auto row = MakeRef<net::CSPlayerRankData>();
  row->BaseShowCnt = 1;
  row->BaseShowData.Set(0, member.RoleBaseData);
  row->SpecParamCnt = member.SpecParamCnt;
  for (int32_t i = 0; i < member.SpecParamCnt; ++i)
    row->SpecParam[static_cast<size_t>(i)] = member.SpecParam[static_cast<size_t>(i)];
  return row;
}

void ExplainWages() { ShowNote(21220003); }
void ExplainContribution() {
  constexpr auto kContribution = ResDef::CurrencyType::CURRENCY_LEAGUE_CONTRIBUTION;
  ShowItemTip("ItemTipsUI", {.Info = BootyHelper::GetCurrencyBaseShowData(kContribution), .IsCurrency = true});
}

// An index past SpecParamCnt gives 0: a row with one value answers 0 for i = 1.
uint64_t Value(const net::CSPlayerRankData& row, size_t i = 0) {
  return row.SpecParamCnt > static_cast<int32_t>(i) ? row.SpecParam[i] : 0;
}
RankedLeague EmblemOf(const net::LeagueRankData& league) {
  const net::LeagueShowData& shown = *league.LeagueShowData;
  return {shown.LeagueFlag, shown.LeagueTotem, shown.Level};
}
}  // namespace

void LeagueRankPage::BindMemberProperty() {
  m_podium = CreateWidget<RankTopThreeInfoWidget>(m_itemPodium);
  // Ranks start at 1 and m_places at 0, so rank 3 reads index 2; with two places stored it gets
  // nullptr.
  m_podium->PlayerAt = [this](int32_t rank) {
    return rank <= m_places.Count() ? m_places[static_cast<size_t>(rank - 1)].Player : nullptr;
  };
  m_podium->ValueOf = [this](const net::CSPlayerRankData& row) { return ValueText(row); };
  m_podium->ValueIcon = m_ranking.ValueIcon;
  m_podium->LookOf = [this](int32_t rank) { return Look(rank); };
  if (m_ranking.AreLeagues) {
    m_podium->OnTap = [](const net::CSRoleBaseShowData& league) {
      // RoleID holds the league's id here, put there by AsPlayer.
      LeagueNetMgr::Instance().GetLeagueDataReq(league.RoleID);
    };
  }
  if (m_ranking.Id != ToInt(net::CSRankIDCommonList::RANKID_LEAGUE_FIGHT)) m_podium->CloseLikes();
  m_list = CreateWidget<UILoopListViewWidget<RankRow>>(m_scrollView->GetNode());
  m_selfItem = CreateWidget<RankRow>(m_itemSelf);
  constexpr int32_t kLeague = 21150040, kMember = 21150003;
  m_textName->SetText(G::R(m_ranking.AreLeagues ? kLeague : kMember));
  m_textScoreValue->SetText(G::R(m_ranking.ValueText));
  m_btnRward->SetActive(m_ranking.HasRewards);
}
void LeagueRankPage::RegisterEvent() {
  AddUIEvent<&LeagueRankPage::ShowLeagues>(ILeagueUI_Event::LeagueShowRankUI);
  AddUIEvent<&LeagueRankPage::ShowMembers>(ILeagueUI_Event::LeagueLeagueRankChange);
  AddUIEvent<&LeagueRankPage::OnLineIsBack>(ICommLogicEvent_Event::OnRoleResumed);
  AddUIEvent<&LeagueRankPage::OnLineIsBack>(ICommLogicEvent_Event::OnRoleReconnected);
}
// The page asks once: the answer may have been lost with the line.
void LeagueRankPage::OnLineIsBack() {
  // An answer that listed nobody leaves m_places empty too, so such a page asks again as well.
  if (m_places.empty()) Ask();
}
void LeagueRankPage::Ask() {
  ShowPlaces({}, {});
  m_ranking.AreLeagues ? LeagueNetMgr::Instance().GetLeagueRankReq(m_ranking.Id)
                       : LeagueNetMgr::Instance().LeagueSalaryRankReq(m_ranking.Id);
}
void LeagueRankPage::OnClickRwardBtn() {
  GameEvent::Get<ICommUI>().ShowCommRankRewardUI(static_cast<net::CSRankIDCommonList>(m_ranking.Id));
}

void LeagueRankPage::ShowLeagues(Ref<net::CSGetLeagueRankRes> reply) {
  // Pages of several rankings listen to the same events, so a reply for another ranking is dropped
  // here.
  if (!m_ranking.AreLeagues || reply->RankID != m_ranking.Id) return;
  m_isKnown = true;
  const bool isByFight = m_ranking.Id == ToInt(net::CSRankIDCommonList::RANKID_LEAGUE_FIGHT);
  List<Place> places;
  for (const auto& league : Entries(reply->RankList, reply->RankCnt)) {
    // Leagues without members are skipped before numbering, so the list has no gaps: member counts
    // 5, 0, 3 give places 1 and 2.
    if (league->LeagueShowData->MemberCnt > 0)
      places.push_back({AsPlayer(*league, places.Count() + 1, isByFight), league});
  }
  const bool hasOwn = LeagueData().HaveOwnLeagueData() && reply->SelfRankData->LeagueShowData->LeagueID;
  std::optional<Place> own;
  // The own place comes from SelfRanking in the reply and isn't counted here, so it doesn't depend
  // on the league being in the list.
  if (hasOwn) own = {AsPlayer(*reply->SelfRankData, reply->SelfRanking, isByFight), reply->SelfRankData};
  ShowPlaces(std::move(places), own);
}

// Members without any value in this ranking aren't listed.
void LeagueRankPage::ShowMembers(Ref<net::CSGetLeagueMemberRankRes> reply) {
  if (m_ranking.AreLeagues || reply->RankType != m_ranking.Id) return;
  m_isKnown = true;
  List<Place> places;
  std::optional<Place> own;
  for (const auto& member : LeagueDataMgr::RankedMembers(*reply)) {
    places.push_back({AsPlayer(*member), nullptr});
    // Written after the push, so Count() already includes this member and the first one gets 1.
    // The own row copies the Place after that, with its number.
    places.back().Player->Ranking = static_cast<uint16_t>(places.Count());
    if (ActorHelper::IsSelfRoleId(member->RoleBaseData->RoleID)) own = places.back();
  }
  ShowPlaces(std::move(places), own);
}

void LeagueRankPage::ShowPlaces(List<Place> places, const std::optional<Place>& own) {
  // With 3 members known, the list gets free rows for places 4 and 5. Before the answer, and for
  // leagues, none are added.
  const int32_t least = m_ranking.AreLeagues || !m_isKnown ? 0 : 5;  // rows; free ones call members to fill them
  // Set before anything is drawn, because the podium's callbacks and Look read m_places.
  m_places = std::move(places);
  m_podium->RefreshData(m_ranking.Id);
  List<RankRowData> rows;
  for (const Place& place : m_places) rows.push_back(Row(place));
  while (rows.Count() < least) rows.push_back({.Place = static_cast<uint32_t>(rows.Count() + 1)});
  m_list->ShowAll(std::move(rows), [](RankRow& row, const RankRowData& data) { row.Show(data); });
  RankRowData self = own ? Row(*own) : RankRowData{};
  self.IsOwn = true;
  // A player without a league has nothing to compare in rankings of leagues, so his own row is hidden.
  m_selfItem->m_go->SetActive(own.has_value() || !m_ranking.AreLeagues);
  m_selfItem->Show(self);
}

// Places in the boss's rankings add something to the wages of the league, or to those of its member. In the
// ranking by contributions a row shows how active the member is.
void LeagueRankPage::AddGain(RankRowData& row, const Place& place) const {
  const int32_t rank = place.Player->Ranking;
  int64_t gain = 0;
  if (m_ranking.Id == ToInt(net::CSRankIDCommonList::RANKID_LEAGUE_BOSS_SCORE)) {
    const auto band = LeagueTables().GetRankRewardDataByRankWithLimit(m_ranking.Id, rank);
    // No band means no gain at all: the row keeps its gain, icon and tap unset. In the two member
    // rankings below, a missing value is written as 0 instead.
    if (!band) return;
    gain = band->AddSalaryPoolValue;
    row.GainIcon = "diamond";
    row.OnTapGain = Delegate<void()>::Plain<&ExplainWages>();
  } else if (m_ranking.Id == kBossScoreOfMembers) {
    const auto& bands = LeagueData().LeagueMemberRankCfg();
    for (int32_t i = 0; bands && i < bands->RankCfgCnt; ++i) {
      const auto& band = *bands->RankCfgList[static_cast<size_t>(i)];
      // RankMax is the smaller number of the band: with RankMax 4 and RankMin 10, places 4 to 10
      // match and 3 doesn't. If the bands aren't there or none matches, gain stays 0.
      if (band.RankMax <= rank && rank <= band.RankMin) gain = band.ContributionNum;
    }
    row.GainIcon = "trophy";
    row.OnTapGain = Delegate<void()>::Plain<&ExplainContribution>();
  } else if (m_ranking.Id == kContribution) {
    gain = static_cast<int64_t>(Value(*place.Player, 1));
    row.GainIcon = "star";
  } else {
    return;
  }
  row.Gain = std::to_string(gain);
}

// Members are so close that a rounded number would make neighbours equal.
std::string LeagueRankPage::ValueText(const net::CSPlayerRankData& row) const {
  return m_ranking.AreLeagues ? TextConfigMgr::Numdispose(Value(row)) : std::to_string(Value(row));
}

// Each place has its own colour; leagues show their emblem beside their founder.
PodiumPlace LeagueRankPage::Look(int32_t rank) const {
  constexpr TextId kFree(21190009);
  PodiumPlace look{.Name = LeagueHelper::GetLeagueRankFontColor(rank),
                   .Outline = LeagueHelper::GetRankRoleNameOutlineColor(rank),
                   .Free = m_isKnown ? kFree : TextId()};
  // The count is checked first, so a free place doesn't index past the end. Members carry no
  // League and leave the emblem unset.
  const bool isLeague = rank <= m_places.Count() && m_places[static_cast<size_t>(rank - 1)].League;
  if (isLeague) look.League = EmblemOf(*m_places[static_cast<size_t>(rank - 1)].League);
  return look;
}

RankRowData LeagueRankPage::Row(const Place& place) const {
  constexpr int32_t kMembers = 21180011;
  RankRowData row{.Value = ValueText(*place.Player), .ValueIcon = m_ranking.ValueIcon};
  // Runs before the split, so that rows of members and of leagues both get their gain.
  AddGain(row, place);
  if (!place.League) return PlayerRow(*place.Player, std::move(row));
  const net::LeagueShowData& league = *place.League->LeagueShowData;
  const bool isByFight = m_ranking.Id == ToInt(net::CSRankIDCommonList::RANKID_LEAGUE_FIGHT);
  row.Place = place.Player->Ranking;
  row.Name = league.LeagueName;
  row.Second = isByFight ? G::R(kMembers, league.MemberCnt) : league.CreatorRoleData->RoleName;
  row.League = EmblemOf(*place.League);
  row.OnTap = Delegate<void()>::Fn(&LeagueNetMgr::Instance(),
                                   [id = league.LeagueID] { LeagueNetMgr::Instance().GetLeagueDataReq(id); });
  return row;
}
