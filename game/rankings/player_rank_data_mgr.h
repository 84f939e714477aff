// Each ranking as the server told it last, whom the player likes, and what places win.
//
//   AskForRanking(RANKID_WORLD_BOSS);                        // when a window opens
//   void Refresh() {                                         // IPlayerRankUI_Event::OnPlayerRankChanged
//     auto ranking = GetRanking(RANKID_WORLD_BOSS);          // null until it came
//     if (ranking) m_self->Show(ranking->SelfRanking, *ranking->Self);
//   }
//
// The event comes for every ranking and for likes, so a window shows only what it asked for.
#pragma once

#include <array>
#include <map>

#include "base/dict.h"
#include "base/list.h"
#include "core/singleton/logic_sys.h"
#include "game/rankings/consumption_rank_data_mgr.h"

namespace net {
struct CSGetRankRes;
struct CSNotifyRankActRelationCfg;
struct CSNotifyRankCfg;
struct CSNotifyRankLikeData;
struct CSNotifyRankLikePlayerData;
struct CSNotifyRankProgressAwardData;
struct CSPlayerRankData;
struct CSRankActRelationCfgEntry;
struct CSRankBootyCfgEntry;
struct CSRankLikeEntry;
}  // namespace net

struct Ranking {
  int32_t SelfRanking = 0;  // below 1: without a place
  Ref<net::CSPlayerRankData> Self;
  List<Ref<net::CSPlayerRankData>> Players;  // the first place first
};
Ptr<const Ranking> GetRanking(int32_t rankId);  // null until it came
// As many places as its row shows. `isQuiet`: the player hasn't asked himself.
void AskForRanking(int32_t rankId, bool isQuiet = false);

class PlayerRankDataMgr : public BaseLogicSys<PlayerRankDataMgr> {
 public:
  using Tier = Ref<net::CSRankBootyCfgEntry>;
  // Who shares a place: one player and 0, or the two of a team in any order.
  using RoleIds = std::array<uint64_t, 2>;

  void OnRoleLogout() override;
  Ptr<const Ranking> Find(int32_t rankID) const;
  int32_t CurrRankType = 0;  // the ranking that came last

  // --- Likes: of those who are ranked, and of this player today.
  Ref<net::CSRankLikeEntry> GetRankLikeEntry(int32_t rankID, uint64_t roleID) const;  // none without likes
  Ref<net::CSRankLikeEntry> GetRankLikeEntry(int32_t rankID, const RoleIds& roles) const;
  bool IsLiked(int32_t rankID, uint64_t roleID) const;
  bool IsLiked(int32_t rankID, const RoleIds& roles) const;
  int32_t GetTodayLikeRemain() const;

  // Somebody in this ranking could still get a like; false until it came.
  bool CheckRankRedPoint(int32_t rankID) const;
  // The main screen tells of it until the player has looked for the first time.
  bool IsShowOpenRedPoint() const { return m_isShowOpenRedPoint; }
  void CloseOpenRedPoint();

  // --- What places win. A mail type below 1 means all of them.
  List<Tier> GetRankBootyCfgs(int32_t rankID, int32_t rankMailType = 0) const;
  Tier GetRankBootyCfg(int32_t rankID, int32_t rank,
                       int32_t rankMailType = 0) const;  // none: that place wins nothing

  // Which steps of a ranking have given the player their reward; none until the server tells of them.
  Ref<net::CSNotifyRankProgressAwardData> GetRankProgressAwardData(int32_t rankID) const {
    return m_progressAwards.Get(rankID);
  }

  // --- The activities that run a ranking, give tasks for it and sell gifts.
  using Relation = Ref<net::CSRankActRelationCfgEntry>;
  const List<Relation>& RankActRelationCfgs() const { return m_relations; }
  Relation GetRankActRelationCfgByRankID(uint32_t rankID) const;

  // The places of the spending ranking, also those that nobody has reached.
  const ConsumptionRankDataMgr& ConsumptionRank() const { return m_consumptionRank; }

  // --- What the server tells (PlayerRankNetMgr).
  void UpdataRankInfo(const Ref<net::CSGetRankRes>& reply);
  void UpdataRankLikeInfo(const Ref<net::CSNotifyRankLikeData>& notify);
  void UpdatePlayerRankLikeInfo(const Ref<net::CSNotifyRankLikePlayerData>& notify);
  void UpdateRewardRankCfg(const Ref<net::CSNotifyRankCfg>& notify);
  void UpdateRankActRelationCfg(const Ref<net::CSNotifyRankActRelationCfg>& notify);
  void UpdateRankProgressAwardData(const Ref<net::CSNotifyRankProgressAwardData>& notify);

 private:
  template <class Fits>
  Ref<net::CSRankLikeEntry> FindLikes(int32_t rankID, const Fits& fits) const;
  template <class Fits>
  bool HasLiked(const Fits& fits) const;  // today
  bool HasAnyLike(const net::CSPlayerRankData& place) const;
  bool HasFirstPairLike(int32_t rankID, const net::CSPlayerRankData& place) const;
  void UpdateSpendingPlaces();

  std::map<int32_t, Ranking> m_rankings;  // windows hold on to them
  Dict<int32_t, List<Ref<net::CSRankLikeEntry>>> m_rankLikeDic;
  Ref<net::CSNotifyRankLikePlayerData> m_playerRankLikeData;  // none until the server has told them
  Dict<int32_t, List<Tier>> m_rankBootyCfgsDic;
  Dict<int32_t, Ref<net::CSNotifyRankProgressAwardData>> m_progressAwards;
  List<Relation> m_relations;
  bool m_isShowOpenRedPoint = true;
  ConsumptionRankDataMgr m_consumptionRank;
};
inline PlayerRankDataMgr& PlayerRankData() { return PlayerRankDataMgr::Instance(); }
