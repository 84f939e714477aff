// Hatching: the server offers a few plants, and each hatch gives chips of one of them. A series of hatches gets
// dearer; it ends when all are hatched or the player gives it up.
#pragma once

#include "base/delegate.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNatureCallChanceEntry;
struct CSNatureCallDataEntry;
struct CSNatureCallRes;
struct CSNotifyNatureCallChanceConfig;
struct CSNotifyNatureCallData;
}  // namespace net

class NatureCallDataMgr : public DataCenterModule<NatureCallDataMgr> {
 public:
  void OnRoleLogout() override;

  // Told by IDrawCardUI.UpdateNatureCallData; during an automatic run OnHandleAutoNatureCallRewardIndex comes
  // before it.
  void UpdateNatureCallResearchData(const Ref<net::CSNotifyNatureCallData>& data);
  void UpdateNatureCallChance(const Ref<net::CSNotifyNatureCallChanceConfig>& data);
  void UpdateNatureCallDrawRes(const net::CSNatureCallRes& res);

  const List<Ref<net::CSNatureCallDataEntry>>& GetNatureCallDataEntryList() const { return m_plants; }
  const List<Ref<net::CSNatureCallChanceEntry>>& GetNatureCallChanceEntryList() const { return m_chances; }
  bool CheckHaveRed() const;  // the player can pay for the next hatch

  uint32_t NextRefreshTime = 0;  // server seconds
  int32_t TodayRefreshCnt = 0;
  int32_t Round = 0;  // of luck
  int32_t LuckyValue = 0;
  uint32_t Rate = 0;      // by which the chips of this series are multiplied; before it the player chooses it
  int32_t DrawTimes = 0;  // hatches of this series
  int32_t TotalDrawTimes = 0;
  int32_t DailyTotalDrawTimes = 0;  // automatic hatches today
  bool IsNew = false;               // the plants have just come
  bool IsInAutoHatching = false;    // set by the windows of the automatic run

 private:
  List<Ref<net::CSNatureCallDataEntry>> m_plants;
  List<Ref<net::CSNatureCallChanceEntry>> m_chances;
  int32_t m_drawnIndex = 0;  // of the last hatch; -1 once it has been told
};
inline NatureCallDataMgr& NatureCallData() { return NatureCallDataMgr::Instance(); }

class NatureCallNetMgr : public DataCenterModule<NatureCallNetMgr> {
 public:
  void Init() override;

  void NatureCallRefreshReq();  // other plants
  // IDrawCardUI.OnNatureCall tells what has hatched. `onFailed`: no answer, or a refusal.
  void NatureCallReq(uint32_t rate, bool isAuto, Delegate<void()> onFailed = {});
  void NatureCallGiveUpReq();

 private:
  void OnHatched(const Ref<net::CSNatureCallRes>& reply);
};
