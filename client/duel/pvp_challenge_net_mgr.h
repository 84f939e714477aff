// The player's requests for duels. New counts and opponents come with the server's next messages.
#pragma once

#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNotifyPvpDuelData;
struct CSNotifyPvpDuelFightData;
struct CSPVPDuelNotifyBattleRecordData;
struct CSPvpDuelMatchEntry;
struct CSPvpDuelNotifyMatchData;
struct CSPvpDuelRecvBoxAwardRes;
}  // namespace net

class PvpChallengeNetMgr : public DataCenterModule<PvpChallengeNetMgr> {
 public:
  void Init() override;
  void PvpDuelRefreshMatchReq();  // asks for other opponents
  void PvpDuelRecvBoxAwardReq(int32_t challengeCnt);
  void PvpDuelRoleInfoReq(const Ref<net::CSPvpDuelMatchEntry>& opponent);  // opens the opponent's line-up
  void BuyPvpChallengeCountReq(int32_t count);

 private:
  void NotifyPvpDuelData(const Ref<net::CSNotifyPvpDuelData>& notify);
  void NotifyPvpDuelEmbattleData(const Ref<net::CSNotifyPvpDuelFightData>& notify);
  void NotifyPvpDuelNotifyMatchData(const Ref<net::CSPvpDuelNotifyMatchData>& notify);
  void NotifyPVPDuelBattleRecordData(const Ref<net::CSPVPDuelNotifyBattleRecordData>& notify);
  void PvpDuelRecvBoxAwardRes(const Ref<net::CSPvpDuelRecvBoxAwardRes>& reply);
};
