// The peak draw: six floors with prizes, of which some lead up to the next floor; the highest one has the big
// prize. The server tells all of it while the activity is open, and decides each draw.
#pragma once

#include <cstdint>

#include "base/list.h"
#include "base/ref.h"
#include "config/rows/activity.h"
#include "core/service/msg_result.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSBootyAwardList;
struct CSNotifyPeakActCfg;
struct CSNotifyPeakActData;
struct CSNotifyPeakActRoundsCfg;
struct CSPeakActDrawRes;
struct CSPeakActOptionalBootyCfgEntry;
struct CSPeakActRoundsRes;
struct CSPeakActSetOptionalBootyRes;
struct CSPeakRewardCfgEntry;
}  // namespace net

constexpr auto kPeakDraw = ResDef::ActivityType::ACTIVITY_TYPE_PEAK_ACT;

class YongPanDataMgr : public DataCenterModule<YongPanDataMgr> {
 public:
  using Slot = Ref<net::CSPeakRewardCfgEntry>;

  void OnRoleLogout() override;
  void UpdateYongPanCfgs(const Ref<net::CSNotifyPeakActCfg>& cfg);
  void UpdateYongPanDatas(const Ref<net::CSNotifyPeakActData>& data);

  // --- Floors: the lowest is 1

  List<Slot> GetOneLayerCfg(uint32_t layer) const;
  // Which slot of that floor has this number; -1: none.
  int32_t GetAwardTargetID(uint32_t layer, int32_t awardNo) const;
  Slot GetRewardIDByOrderID(uint32_t awardNo) const;  // on any floor
  // Whether these prizes hold the prize of the slot that leads up from that floor.
  bool LeadsUp(uint32_t layer, const net::CSBootyAwardList& won) const;

  // --- The big prize

  bool IsBigReward(int32_t itemId) const;
  const Slot& GetMaxBootyCfgEntry() const { return m_top; }  // the first slot of the highest floor
  bool IsHideDiySelectBtn() const;                           // there is nothing to choose from

  // --- Rewards for rounds

  bool CheckRoundsAwardIsTaken(int32_t rounds) const;
  bool IsRoundsAwardCanGet(int32_t rounds) const;
  bool CheckHaveCanGetRoundsAward() const;

  bool IsFree() const;
  uint32_t NextFree() const;  // server seconds
  bool IsRed() const;

  // None until the server has told it.
  Ref<net::CSNotifyPeakActCfg> YongPanCfg;
  Ref<net::CSNotifyPeakActData> YongPanData;
  Ref<net::CSNotifyPeakActRoundsCfg> YongPanRoundsAwardCfg;
  Ref<net::CSPeakActOptionalBootyCfgEntry> CurSelect;  // the big prize that the player plays for

 private:
  void UpdateCurSelectBootyCfg();

  Slot m_top;
  Ref<net::CSBootyAwardList> m_bigReward;
};
inline YongPanDataMgr& YongPanData() { return YongPanDataMgr::Instance(); }

class YongPanNetMgr : public DataCenterModule<YongPanNetMgr> {
 public:
  void Init() override;
  void PeakActDrawReq(uint32_t drawCnt);  // IWelfareUI.YongPanStartTurn
  void TakeRoundsAwardReq(int32_t rounds);
  void PeakActSetOptionalBootyReq(const net::CSPeakRewardCfgEntry& slot, uint32_t bootyId);

  Ref<net::CSPeakActDrawRes> LastDraw;  // the last one that has succeeded

 private:
  void NotifyYongPanCfg(const Ref<net::CSNotifyPeakActCfg>& notify);
  void NotifyYongPanData(const Ref<net::CSNotifyPeakActData>& notify);
  void NotifyYongPanRoundsAwardCfg(const Ref<net::CSNotifyPeakActRoundsCfg>& notify);
  void PeakActDrawRes(CSMsgResult result, const Ref<net::CSPeakActDrawRes>& reply);
  void TakeRoundsAwardRes(const Ref<net::CSPeakActRoundsRes>& reply);
  void PeakActSetOptionalBootyRes(const Ref<net::CSPeakActSetOptionalBootyRes>&) {}  // its data follows
};
