// What the player asks of the server for rankings. Windows ask with AskForRanking (player_rank_data_mgr.h).
#pragma once

#include <set>

#include "base/ref.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSGetPlayerRankRes;
struct CSGetRankRes;
struct CSNotifyRankActRelationCfg;
struct CSNotifyRankCfg;
struct CSNotifyRankLikeData;
struct CSNotifyRankLikePlayerData;
struct CSNotifyRankProgressAwardData;
struct CSRankLikeRes;
}  // namespace net

class PlayerRankNetMgr : public DataCenterModule<PlayerRankNetMgr> {
 public:
  void Init() override;
  void OnRoleLogout() override { m_missing.clear(); }

  // Asked again until there is an answer. A late one will do. `isQuiet`: the player neither waits for it nor reads
  // that there is none.
  void GetRankReq(int32_t RankID, int32_t TopCnt, bool isQuiet);
  // Whether the server has said nothing for long. The rankings' event tells when that begins.
  bool IsMissing(int32_t ranking) const { return m_missing.contains(ranking); }
  // `partner`: the other player of a place that two share. What the player gets for a like is shown; the likes
  // themselves come by IPlayerRankUI.OnUpdateLikeData.
  void SetRankLikeReq(int32_t rankID, uint64_t roleID, uint64_t partner, int32_t rank);

 private:
  void OnRanking(CSMsgResult result, const Ref<net::CSGetRankRes>& reply);
  void SetRankLikeRes(const Ref<net::CSRankLikeRes>& reply);
  void HandlePlayerRankData(const Ref<net::CSGetPlayerRankRes>& notify);
  void HandleRankLikeData(const Ref<net::CSNotifyRankLikeData>& notify);
  void HandlePlayerRankLikeData(const Ref<net::CSNotifyRankLikePlayerData>& notify);
  void NotifyRewardRankCfg(const Ref<net::CSNotifyRankCfg>& notify);
  void NotifyActRankRelationCfg(const Ref<net::CSNotifyRankActRelationCfg>& notify);
  void NotifyRankProgressAwardData(const Ref<net::CSNotifyRankProgressAwardData>& notify);

  std::set<int32_t> m_missing;
};
