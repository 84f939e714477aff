/*
 * Keeps what the server has told of the rankings: their rows, the likes, the tiers of rewards, the
 * related activities and the progress awards. AskForRanking sends the question through
 * PlayerRankNetMgr, and UpdataRankInfo stores a reply. The Update methods store first and raise
 * their UI event last, so that listeners already find the new state. The spending ranking needs
 * both its rows and its tiers, which come in separate messages, and is rebuilt after either. The
 * red point is worked out from rows and likes whenever it is asked for.
 */
#include "game/rankings/player_rank_data_mgr.h"

#include <algorithm>

#include "base/number.h"
#include "core/singleton/game_parts.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/IWorldBossUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/rankings/player_rank_net_mgr.h"
#include "game/tables/rank_config_mgr.h"
#include "proto/rank.h"
#include "proto/rank_like.h"
#include "proto/role.h"

namespace {
constexpr int32_t kSpending = ToInt(net::CSRankIDCommonList::RANKID_CROSS_CONSUME);

template <class Likes>  // of somebody, or by the player
bool Has(const Likes& likes, uint64_t role) {
  return likes.RoleIDList[0] == role || likes.RoleIDList[1] == role;
}
// The order within the pair does not matter: an entry for 5 and 9 fits the roles 9 and 5.
template <class Likes>
bool AreFor(const Likes& likes, const PlayerRankDataMgr::RoleIds& roles) {
  auto isThere = [&](uint64_t role) { return role == roles[0] || role == roles[1]; };
  return isThere(likes.RoleIDList[0]) && isThere(likes.RoleIDList[1]);
}

void TellLikes() {
  GameEvent::Get<IPlayerRankUI>().OnPlayerRankChanged();
  GameEvent::Get<IPlayerRankUI>().OnUpdateLikeData();
}
}  // namespace

// The pointer leads into the stored ranking. It must not be kept, as OnRoleLogout clears them.
Ptr<const Ranking> GetRanking(int32_t rankId) { return PlayerRankData().Find(rankId); }

void AskForRanking(int32_t rankId, bool isQuiet) {
  auto row = RankConfigMgr::Instance().GetRankCfgById(static_cast<uint32_t>(rankId));
  // Without a row in the table the ranking is still asked for, with 0 as the number to show.
  PlayerRankNetMgr::Instance().GetRankReq(rankId, row ? row->MaxShow : 0, isQuiet);
}

Ptr<const Ranking> PlayerRankDataMgr::Find(int32_t rankID) const {
  auto found = m_rankings.find(rankID);
  return found == m_rankings.end() ? nullptr : &found->second;
}

void PlayerRankDataMgr::OnRoleLogout() {
  m_rankings.clear();
  m_consumptionRank.Clear();
  m_playerRankLikeData = nullptr;
  m_progressAwards.Clear();
}

void PlayerRankDataMgr::UpdataRankInfo(const Ref<net::CSGetRankRes>& reply) {
  CurrRankType = reply->RankID;
  Ranking& ranking = m_rankings[reply->RankID];
  ranking.SelfRanking = reply->SelfRanking;
  // Self is the reply's own row and no copy, so the value filled in below is written into the
  // reply as well.
  ranking.Self = reply->SelfRankData;
  if (ranking.Self->SpecParamCnt == 0) {  // his own row always has a value
    ranking.Self->SpecParamCnt = 1;
    ranking.Self->SpecParam[0] = 0;
  }
  ranking.Players = Entries(reply->RankList, reply->RankCnt);
  // Only after Players is set, for UpdateSpendingPlaces reads the ranking back through Find.
  if (reply->RankID == kSpending) UpdateSpendingPlaces();
  GameEvent::Get<IPlayerRankUI>().OnPlayerRankChanged();
  GameEvent::Get<IPlayerRankUI>().OnUpdateActRankData();
}

void PlayerRankDataMgr::UpdateSpendingPlaces() {
  auto row = RankConfigMgr::Instance().GetRankCfgById(kSpending);
  auto ranking = Find(kSpending);
  // Before the first reply there is nobody to seat, and UpdataRankInfo calls again later. If the
  // tiers are what is still lacking, the places come out empty until UpdateRewardRankCfg brings
  // them.
  if (!row || !ranking) return;
  m_consumptionRank.UpdateRankData(GetRankBootyCfgs(kSpending), ranking->Players, row->MaxRecord);
}

// --- likes

void PlayerRankDataMgr::UpdataRankLikeInfo(const Ref<net::CSNotifyRankLikeData>& notify) {
  auto told = Entries(notify->LikeList, notify->LikeCnt);
  auto known = m_rankLikeDic.Find(notify->RankTypeID);
  // The first message for a ranking, or one with IsAll 1, is taken as the whole list. Others are
  // merged: an entry for the same roles replaces the old one, an unknown one is added.
  if (!known || notify->IsAll == 1) {
    m_rankLikeDic[notify->RankTypeID] = told;
    return TellLikes();
  }
  for (const auto& entry : told) {
    bool isKnown = false;
    for (auto& old : *known) {
      // RoleCnt is compared too, so that an entry for one player and an entry for a pair are not
      // taken for each other.
      if (old->RoleCnt != entry->RoleCnt || !AreFor(*old, {entry->RoleIDList[0], entry->RoleIDList[1]})) continue;
      old = entry;
      isKnown = true;
    }
    // `known` leads into m_rankLikeDic, so this changes the stored list itself and nothing has to
    // be written back.
    if (!isKnown) known->push_back(entry);
  }
  TellLikes();
}

void PlayerRankDataMgr::UpdatePlayerRankLikeInfo(const Ref<net::CSNotifyRankLikePlayerData>& notify) {
  m_playerRankLikeData = notify;
  TellLikes();
}

template <class Fits>
Ref<net::CSRankLikeEntry> PlayerRankDataMgr::FindLikes(int32_t rankID, const Fits& fits) const {
  const auto likes = m_rankLikeDic.Find(rankID);
  if (!likes) return nullptr;
  auto found = std::find_if(likes->begin(), likes->end(), [&](const auto& entry) { return fits(*entry); });
  return found == likes->end() ? nullptr : *found;
}
Ref<net::CSRankLikeEntry> PlayerRankDataMgr::GetRankLikeEntry(int32_t rankID, uint64_t roleID) const {
  return FindLikes(rankID, [roleID](const net::CSRankLikeEntry& entry) { return Has(entry, roleID); });
}
Ref<net::CSRankLikeEntry> PlayerRankDataMgr::GetRankLikeEntry(int32_t rankID, const RoleIds& roles) const {
  return FindLikes(rankID, [&roles](const net::CSRankLikeEntry& entry) { return AreFor(entry, roles); });
}

template <class Fits>
bool PlayerRankDataMgr::HasLiked(const Fits& fits) const {
  // Until the server has told of the player's own likes, nobody counts as liked.
  if (!m_playerRankLikeData) return false;
  auto today = Entries(m_playerRankLikeData->DataList, m_playerRankLikeData->DataCnt);
  return std::any_of(today.begin(), today.end(), [&](const auto& record) { return fits(*record); });
}
bool PlayerRankDataMgr::IsLiked(int32_t rankID, uint64_t roleID) const {
  return HasLiked([&](const auto& record) { return record.RankTypeID == rankID && Has(record, roleID); });
}
bool PlayerRankDataMgr::IsLiked(int32_t rankID, const RoleIds& roles) const {
  return HasLiked([&](const auto& record) { return record.RankTypeID == rankID && AreFor(record, roles); });
}
int32_t PlayerRankDataMgr::GetTodayLikeRemain() const {
  return m_playerRankLikeData ? m_playerRankLikeData->TodayLikeRemain : 0;
}

// The point is shown while he has likes left and somebody he could give one to. In the two team
// rankings only the first row matters, liked as a pair in that very ranking; in the others one row
// of the podium that has no like from him is enough.
bool PlayerRankDataMgr::CheckRankRedPoint(int32_t rankID) const {
  using enum net::CSRankIDCommonList;
  auto ranking = Find(rankID);
  if (!ranking || ranking->Players.empty() || GetTodayLikeRemain() <= 0) return false;
  if (rankID == ToInt(RANKID_TEAM_HELL_DAILY) || rankID == ToInt(RANKID_TEAM_HELL_WEEK)) {
    return !HasFirstPairLike(rankID, *ranking->Players[0]);
  }
  // Only the first three can be liked, and nobody likes himself.
  constexpr int32_t kPodium = 3;
  return std::any_of(ranking->Players.begin(),
                     ranking->Players.begin() + std::min(ranking->Players.Count(), kPodium),
                     [this](const auto& place) {
                       // The count comes first, as BaseShowData[0] is read right after it.
                       return place->BaseShowCnt > 0 &&
                              !ActorHelper::IsSelfRoleId(place->BaseShowData[0]->RoleID) && !HasAnyLike(*place);
                     });
}

void PlayerRankDataMgr::CloseOpenRedPoint() {
  m_isShowOpenRedPoint = false;
  GameEvent::Get<IPlayerRankUI>().OnPlayerRankChanged();
}

// A like in another ranking counts, too: each player needs one a day.
bool PlayerRankDataMgr::HasAnyLike(const net::CSPlayerRankData& place) const {
  for (const auto& player : Entries(place.BaseShowData, place.BaseShowCnt)) {
    if (HasLiked([&](const auto& record) { return Has(record, player->RoleID); })) return true;
  }
  return false;
}
bool PlayerRankDataMgr::HasFirstPairLike(int32_t rankID, const net::CSPlayerRankData& place) const {
  // A row without two players cannot be liked as a pair. True here means that the caller shows no
  // red point for it.
  if (place.BaseShowCnt < 2) return true;
  return IsLiked(rankID, RoleIds{place.BaseShowData[0]->RoleID, place.BaseShowData[1]->RoleID});
}

// --- what places win, and which activities belong to a ranking

void PlayerRankDataMgr::UpdateRewardRankCfg(const Ref<net::CSNotifyRankCfg>& notify) {
  // Each message brings the full set of tiers, so those of the one before must go, or they would
  // be doubled.
  m_rankBootyCfgsDic.Clear();
  for (const Tier& tier : Entries(notify->RankBootyCfgList, notify->RankBootyCfgCnt)) {
    m_rankBootyCfgsDic[tier->RankID].push_back(tier);
  }
  // After the loop, so that the places are cut from the new tiers; the players are those of the
  // last reply.
  UpdateSpendingPlaces();
  GameEvent::Get<IWorldBossUI>().OnWorldBossRankCfgUpdate();
}

List<PlayerRankDataMgr::Tier> PlayerRankDataMgr::GetRankBootyCfgs(int32_t rankID, int32_t rankMailType) const {
  // A copy, so leaving out other mail types does not touch the stored tiers. A rankMailType below
  // 1 leaves out nothing.
  List<Tier> tiers = m_rankBootyCfgsDic.Get(rankID);
  if (rankMailType >= 1) std::erase_if(tiers, [&](const Tier& tier) { return tier->MailType != rankMailType; });
  return tiers;
}
PlayerRankDataMgr::Tier PlayerRankDataMgr::GetRankBootyCfg(int32_t rankID, int32_t rank,
                                                           int32_t rankMailType) const {
  for (const Tier& tier : GetRankBootyCfgs(rankID, rankMailType)) {
    // MaxRank is the best place and thus the smaller number: a tier with MaxRank 4 and MinRank 10
    // holds place 7. Both ends belong to it, and where tiers overlap the first one wins.
    if (tier->MaxRank <= rank && rank <= tier->MinRank) return tier;
  }
  return nullptr;
}

void PlayerRankDataMgr::UpdateRankActRelationCfg(const Ref<net::CSNotifyRankActRelationCfg>& notify) {
  m_relations = Entries(notify->RankActCfgList, notify->RankActCfgCnt);
  GameEvent::Get<IPlayerRankUI>().OnUpdateRankActRelationCfg();
}
PlayerRankDataMgr::Relation PlayerRankDataMgr::GetRankActRelationCfgByRankID(uint32_t rankID) const {
  // Searched from the back: if a ranking is listed twice, the later relation counts.
  auto last = std::find_if(m_relations.rbegin(), m_relations.rend(),
                           [rankID](const Relation& relation) { return relation->RankID == rankID; });
  return last == m_relations.rend() ? nullptr : *last;
}

void InGame_game_rankings() {
  AddSystem<PlayerRankDataMgr>();
  AddModule<PlayerRankNetMgr>();
}

void PlayerRankDataMgr::UpdateRankProgressAwardData(const Ref<net::CSNotifyRankProgressAwardData>& notify) {
  // Kept by ranking: a new message replaces the whole of what was known for its own and leaves the
  // others alone.
  m_progressAwards[notify->RankID] = notify;
  GameEvent::Get<IPlayerRankUI>().OnRankRewardDataUpdate();
}
