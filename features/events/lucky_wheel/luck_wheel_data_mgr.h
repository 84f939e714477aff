// The lucky wheel: twelve prizes, one of them the big one, and boxes for many turns. The server tells all of it
// while the activity is open, and decides each turn.
#pragma once

#include <string>

#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNotifyTurnTableCfg;
struct CSNotifyTurnTableData;
struct CSTurnTableBoxConfig;
struct CSTurnTableGridConfig;
struct CSTurnTableLotteryRes;
struct CSTurnTableParamConfig;
struct CSTurnTableRecvAwardRes;
struct CSTurnTableResouceConfig;
}  // namespace net

class LuckWheelDataMgr : public DataCenterModule<LuckWheelDataMgr> {
 public:
  void OnRoleLogout() override;
  void UpdateEastHanCfg(const net::CSNotifyTurnTableCfg& cfg);
  void UpdateEastHanData(const net::CSNotifyTurnTableData& data);

  int32_t GetFinalRewardID() const;  // the item; -1 without a big prize
  bool IsBigReward(int32_t itemID) const { return itemID == GetFinalRewardID(); }
  uint32_t FreeAt() const;  // server seconds
  bool IsFreeOnce() const;
  bool IsClaimedBox(int32_t lotteryCnt) const { return m_gotRewardBoxProgressList.Contains(lotteryCnt); }
  bool GetBoxRed() const;
  bool GetLuckWheelRedAll() const { return IsFreeOnce() || GetBoxRed(); }

  // None until the server has told it.
  List<Ref<net::CSTurnTableGridConfig>> EastHanBaseCfgs;
  List<Ref<net::CSTurnTableBoxConfig>> EastHanBoxCfgs;
  Ref<net::CSTurnTableParamConfig> TurnTableParamCfg;
  Ref<net::CSTurnTableResouceConfig> ResourceCfg;
  Ref<net::CSTurnTableGridConfig> SSRTurnTableGridCfg;  // the big prize
  int32_t CurLotteryCnt = 0;                            // all turns
  int32_t LotteryCnt = 0;                               // those that count towards the big prize

 private:
  uint32_t m_lastFree = 0;
  List<int32_t> m_gotRewardBoxProgressList;
};
inline LuckWheelDataMgr& LuckWheelData() { return LuckWheelDataMgr::Instance(); }

class LuckWheelNetMgr : public DataCenterModule<LuckWheelNetMgr> {
 public:
  void Init() override;
  void SendTurntableTurnReq(uint32_t turnCount);  // ILuckWheelUI.LuckWheelTurntableTurnSucc
  void SendTableBoxAwardReq(int32_t lotteryCnt);

 private:
  void OnNotifyTurnTableCfg(const Ref<net::CSNotifyTurnTableCfg>& notify);
  void OnNotifyTurnTableData(const Ref<net::CSNotifyTurnTableData>& notify);
  void HandTurntableTurnRes(const Ref<net::CSTurnTableLotteryRes>& reply);
  void HandTableBoxAwardRes(const Ref<net::CSTurnTableRecvAwardRes>& reply);
};
