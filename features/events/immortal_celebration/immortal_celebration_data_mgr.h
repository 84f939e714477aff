// The celebration above the clouds: days to sign, tasks in stages, arrows to shoot, gifts. The server tells all of
// it at login and after each change; a reply brings only what the player has won.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "core/singleton/logic_sys.h"

namespace net {
struct CSNotifyXianJieActArcheryCfg;
struct CSNotifyXianJieActArcheryData;
struct CSNotifyXianJieActGiftCfg;
struct CSNotifyXianJieActGiftData;
struct CSNotifyXianJieActSignCfg;
struct CSNotifyXianJieActSignData;
struct CSNotifyXianJieActTaskCfg;
struct CSNotifyXianJieActTaskData;
struct CSXianJieActArcheryRes;
struct CSXianJieActGiftAwardPreRes;
struct CSXianJieActGiftAwardRes;
struct CSXianJieActSignCfgEntry;
struct CSXianJieActTaskCfgEntry;
struct CSXianJieActTaskDataEntry;
}  // namespace net
enum class CSMsgResult : int32_t;

class ImmortalCelebrationDataMgr : public DataCenterModule<ImmortalCelebrationDataMgr> {
 public:
  using Task = Ref<net::CSXianJieActTaskCfgEntry>;
  using TaskState = Ref<net::CSXianJieActTaskDataEntry>;
  void Init() override;
  void OnRoleLogout() override;

  bool IsImmortalCelebrationOpen() const;
  uint32_t ActEndTime() const { return m_actEndTime; }  // server seconds

  bool IsSignAwarded(uint32_t day) const;
  bool CheckSevenSignRedPoint() const;

  // The tasks of the stages that the player has reached: what can be claimed comes first, what is claimed last.
  List<Task> DisplayTaskCfgList() const;
  TaskState GetTaskEntry(const Task& task) const;  // none: nothing has been done
  bool IsFinished(const Task& task) const;
  bool CheckTaskRedPoint() const;

  bool IsScoreGotReward(uint32_t score) const;
  bool CheckShotArrowRedPoint() const;

  uint32_t BoughtGifts(uint32_t giftRank) const;
  bool CheckGiftRedPoint() const;

  // None until the server has told them.
  Ref<net::CSNotifyXianJieActSignCfg> SignCfg;
  Ref<net::CSNotifyXianJieActSignData> SignData;
  Ref<net::CSNotifyXianJieActTaskCfg> TaskCfg;
  Ref<net::CSNotifyXianJieActTaskData> TaskData;
  Ref<net::CSNotifyXianJieActArcheryCfg> ArcheryCfg;
  Ref<net::CSNotifyXianJieActArcheryData> ArcheryData;
  Ref<net::CSXianJieActArcheryRes> LastShot;
  Ref<net::CSNotifyXianJieActGiftCfg> GiftCfg;
  Ref<net::CSNotifyXianJieActGiftData> GiftData;

 private:
  template <class T>
  void KeepTimes(const T& notify);
  void OnSignCfg(const Ref<net::CSNotifyXianJieActSignCfg>& notify) { SignCfg = notify; }
  void OnSignData(const Ref<net::CSNotifyXianJieActSignData>& notify);
  void OnTaskCfg(const Ref<net::CSNotifyXianJieActTaskCfg>& notify) { TaskCfg = notify; }
  void OnTaskData(const Ref<net::CSNotifyXianJieActTaskData>& notify);
  void OnArcheryCfg(const Ref<net::CSNotifyXianJieActArcheryCfg>& notify) { ArcheryCfg = notify; }
  void OnArcheryData(const Ref<net::CSNotifyXianJieActArcheryData>& notify);
  void OnGiftCfg(const Ref<net::CSNotifyXianJieActGiftCfg>& notify) { GiftCfg = notify; }
  void OnGiftData(const Ref<net::CSNotifyXianJieActGiftData>& notify);

  uint32_t m_actOpenTime = 0, m_actEndTime = 0;  // as the last notice of any kind has told them
  Dict<uint32_t, TaskState> m_taskStates;        // a notice may name only some of them
};
inline ImmortalCelebrationDataMgr& ImmortalCelebrationData() { return ImmortalCelebrationDataMgr::Instance(); }

class ImmortalCelebrationNetMgr : public DataCenterModule<ImmortalCelebrationNetMgr> {
 public:
  void SendImmortalCelebrationSignReq(uint32_t day);
  void SendImmortalCelebrationTaskReq(uint32_t taskId, uint32_t stage);
  void SendImmortalCelebrationFinTaskReq();  // claims what all tasks together bring
  void SendActArcheryReq();
  void SendActArcheryAwardReq(uint32_t score);
  void SendImmortalCelebrationBuyGiftReq(uint32_t giftRank);
  void XianJieActGiftAwardPreReq(uint32_t giftRank);  // for a gift that costs money: the payment follows

 private:
  void OnShot(const Ref<net::CSXianJieActArcheryRes>& reply);
  void OnGift(CSMsgResult result, const Ref<net::CSXianJieActGiftAwardRes>& reply);
  void OnMayPay(const Ref<net::CSXianJieActGiftAwardPreRes>& reply);
};
