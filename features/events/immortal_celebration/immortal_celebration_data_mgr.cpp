#include "features/events/immortal_celebration/immortal_celebration_data_mgr.h"

#include <algorithm>
#include <tuple>

#include "config/rows/activity.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IImmortalCelebrationUI.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/actor_helper.h"
#include "game/shop/charge.h"
#include "game/text/time_util.h"
#include "proto/celebration.h"

void ImmortalCelebrationDataMgr::Init() {
  using Data = ImmortalCelebrationDataMgr;
  RegCmdHandle<&Data::OnSignCfg>(this);
  RegCmdHandle<&Data::OnSignData>(this);
  RegCmdHandle<&Data::OnTaskCfg>(this);
  RegCmdHandle<&Data::OnTaskData>(this);
  RegCmdHandle<&Data::OnArcheryCfg>(this);
  RegCmdHandle<&Data::OnArcheryData>(this);
  RegCmdHandle<&Data::OnGiftCfg>(this);
  RegCmdHandle<&Data::OnGiftData>(this);
}
// The configuration of the days stays: it is the same for every player.
void ImmortalCelebrationDataMgr::OnRoleLogout() {
  SignData = nullptr;
  TaskCfg = nullptr;
  TaskData = nullptr;
  ArcheryCfg = nullptr;
  ArcheryData = nullptr;
  LastShot = nullptr;
  GiftCfg = nullptr;
  GiftData = nullptr;
  m_taskStates.Clear();
  m_actOpenTime = m_actEndTime = 0;
}

template <class T>
void ImmortalCelebrationDataMgr::KeepTimes(const T& notify) {
  m_actOpenTime = notify.ActOpenTime;
  m_actEndTime = notify.ActEndTime;
}
bool ImmortalCelebrationDataMgr::IsImmortalCelebrationOpen() const {
  const int64_t now = TimeUtil::GetServerSeconds();
  return m_actOpenTime <= now && now < m_actEndTime;
}

// --- days

void ImmortalCelebrationDataMgr::OnSignData(const Ref<net::CSNotifyXianJieActSignData>& notify) {
  SignData = notify;
  KeepTimes(*notify);
  GameEvent::Get<IImmortalCelebrationUI>().OnImmortalCelebrationSignDataChanged();
}
bool ImmortalCelebrationDataMgr::IsSignAwarded(uint32_t day) const {
  if (!SignData) return false;
  const auto days = Entries(SignData->DataList, SignData->DataCnt);
  const auto signedDay =
      std::find_if(days.begin(), days.end(), [day](const auto& each) { return each->Days == day; });
  return signedDay != days.end() && (*signedDay)->HaveDrawn == 1;
}
bool ImmortalCelebrationDataMgr::CheckSevenSignRedPoint() const {
  return SignData && SignCfg && SignData->DataCnt < std::min(SignCfg->ConfigCnt, SignData->Day);
}

// --- tasks

void ImmortalCelebrationDataMgr::OnTaskData(const Ref<net::CSNotifyXianJieActTaskData>& notify) {
  // The next celebration begins without progress, of which the server need not tell.
  if (TaskData && TaskData->ActOpenTime != notify->ActOpenTime) m_taskStates.Clear();
  TaskData = notify;
  KeepTimes(*notify);
  for (const TaskState& state : Entries(notify->DataList, notify->DataCnt)) m_taskStates[state->TaskID] = state;
  GameEvent::Get<IImmortalCelebrationUI>().OnImmortalCelebrationTaskDataChanged();
}
ImmortalCelebrationDataMgr::TaskState ImmortalCelebrationDataMgr::GetTaskEntry(const Task& task) const {
  const TaskState* state = m_taskStates.Find(task->TaskID);
  return state && (*state)->Stage == task->Stage ? *state : nullptr;
}
bool ImmortalCelebrationDataMgr::IsFinished(const Task& task) const {
  const TaskState state = GetTaskEntry(task);
  return state && int64_t{state->Progress} >= int64_t{task->MaxProgress};
}
List<ImmortalCelebrationDataMgr::Task> ImmortalCelebrationDataMgr::DisplayTaskCfgList() const {
  List<Task> shown;
  if (!TaskCfg || !TaskData) return shown;
  for (const Task& task : Entries(TaskCfg->CfgList, TaskCfg->CfgCnt)) {
    const bool isListed = std::any_of(shown.begin(), shown.end(),
                                      [&task](const Task& other) { return other->TaskID == task->TaskID; });
    if (task->Stage <= TaskData->Stage && !isListed) shown.push_back(task);
  }
  const auto placeOf = [this](const Task& task) {
    const TaskState state = GetTaskEntry(task);
    return std::tuple(state && state->HaveDrawn != 0, !IsFinished(task), task->TaskID);
  };
  std::sort(shown.begin(), shown.end(), [&](const Task& a, const Task& b) { return placeOf(a) < placeOf(b); });
  return shown;
}
bool ImmortalCelebrationDataMgr::CheckTaskRedPoint() const {
  const auto tasks = DisplayTaskCfgList();
  return !tasks.empty() && IsFinished(tasks[0]) && GetTaskEntry(tasks[0])->HaveDrawn == 0;
}

// --- arrows

void ImmortalCelebrationDataMgr::OnArcheryData(const Ref<net::CSNotifyXianJieActArcheryData>& notify) {
  ArcheryData = notify;
  KeepTimes(*notify);
  GameEvent::Get<IImmortalCelebrationUI>().OnImmortalCelebrationArcheryDataChanged();
}
bool ImmortalCelebrationDataMgr::IsScoreGotReward(uint32_t score) const {
  if (!ArcheryData) return false;
  const auto boxes = Entries(ArcheryData->DataList, ArcheryData->DataCnt);
  const auto box =
      std::find_if(boxes.begin(), boxes.end(), [score](const auto& each) { return each->ScoreCnt == score; });
  return box != boxes.end() && (*box)->HaveDrawn == 1;
}
bool ImmortalCelebrationDataMgr::CheckShotArrowRedPoint() const {
  if (!ArcheryData || !ArcheryCfg) return false;
  if (ActorHelper::GetItemCountByItemId(ArcheryCfg->ArcheryType) > 0) return true;
  const auto isReached = [this](const auto& box) { return box->ScoreCnt <= ArcheryData->Score; };
  const auto boxes = Entries(ArcheryCfg->RewardCfgList, ArcheryCfg->RewardCfgCnt);
  const auto taken = Entries(ArcheryData->DataList, ArcheryData->DataCnt);
  return std::count_if(taken.begin(), taken.end(), [&](const auto& box) {
           return isReached(box) && box->HaveDrawn == 1;
         }) < std::count_if(boxes.begin(), boxes.end(), isReached);
}

// --- gifts

void ImmortalCelebrationDataMgr::OnGiftData(const Ref<net::CSNotifyXianJieActGiftData>& notify) {
  GiftData = notify;
  KeepTimes(*notify);
  GameEvent::Get<IImmortalCelebrationUI>().OnImmortalCelebrationGiftDataChanged();
}
uint32_t ImmortalCelebrationDataMgr::BoughtGifts(uint32_t giftRank) const {
  if (!GiftData) return 0;
  const auto gifts = Entries(GiftData->DataList, GiftData->DataCnt);
  const auto gift = std::find_if(gifts.begin(), gifts.end(),
                                 [giftRank](const auto& each) { return each->GiftRank == giftRank; });
  return gift == gifts.end() ? 0 : (*gift)->BuyCnt;
}
// Of the free gifts only the first one lights the red point.
bool ImmortalCelebrationDataMgr::CheckGiftRedPoint() const {
  if (!GiftCfg) return false;
  const auto gifts = Entries(GiftCfg->CfgList, GiftCfg->CfgCnt);
  const auto free =
      std::find_if(gifts.begin(), gifts.end(), [](const auto& gift) { return gift->SalePrice == 0; });
  return free != gifts.end() && BoughtGifts((*free)->GiftRank) < (*free)->LimitCnt;
}

// --- requests

void ImmortalCelebrationNetMgr::SendImmortalCelebrationSignReq(uint32_t day) {
  Request<net::CSXianJieActSignAwardReq> request;
  request->SignDay = day;
  request.Claim<net::CSXianJieActSignAwardRes>();
}
void ImmortalCelebrationNetMgr::SendImmortalCelebrationTaskReq(uint32_t taskId, uint32_t stage) {
  Request<net::CSXianJieActTaskAwardReq> request;
  request->TaskID = taskId;
  request->Stage = stage;
  request.Claim<net::CSXianJieActTaskAwardRes>();
}
void ImmortalCelebrationNetMgr::SendImmortalCelebrationFinTaskReq() {
  Request<net::CSXianJieActAwardFinTaskReq> request;
  request.Claim<net::CSXianJieActAwardFinTaskRes>();
}
void ImmortalCelebrationNetMgr::SendActArcheryAwardReq(uint32_t score) {
  Request<net::CSXianJieActArcheryAwardReq> request;
  request->ScoreCnt = score;
  request.Claim<net::CSXianJieActArcheryAwardRes>();
}

void ImmortalCelebrationNetMgr::SendActArcheryReq() {
  Request<net::CSXianJieActArcheryReq> request;
  request.Send<&ImmortalCelebrationNetMgr::OnShot>(this);
}
void ImmortalCelebrationNetMgr::OnShot(const Ref<net::CSXianJieActArcheryRes>& reply) {
  ImmortalCelebrationData().LastShot = reply;
  GameEvent::Get<IImmortalCelebrationUI>().StartShotArrowAnimation();
}

void ImmortalCelebrationNetMgr::SendImmortalCelebrationBuyGiftReq(uint32_t giftRank) {
  Request<net::CSXianJieActGiftAwardReq> request;
  request->GiftRank = giftRank;
  request.Send<&ImmortalCelebrationNetMgr::OnGift>(this);
}
// Only the server knows whether the player can pay. If he can't, the shop with diamonds opens, until the
// celebration's end.
void ImmortalCelebrationNetMgr::OnGift(CSMsgResult result, const Ref<net::CSXianJieActGiftAwardRes>& reply) {
  if (QexUtil::CheckHaveError<net::CSXianJieActGiftAwardRes>(result, reply)) return;
  const bool isOn = ActivityDataMgr::Instance().IsActivtyOpen(ResDef::ActivityType::ACTIVITY_TYPE_XIANJIE_ACT);
  if (reply->Result->Ret != 0 && isOn) GameEvent::Get<IShopUI>().ShowQuickBuyUI();
  if (!IsRefused(*reply->Result)) GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList, true);
}
void ImmortalCelebrationNetMgr::XianJieActGiftAwardPreReq(uint32_t giftRank) {
  Request<net::CSXianJieActGiftAwardPreReq> request;
  request->GiftRank = giftRank;
  request.Send<&ImmortalCelebrationNetMgr::OnMayPay>(this);
}
void ImmortalCelebrationNetMgr::OnMayPay(const Ref<net::CSXianJieActGiftAwardPreRes>& reply) {
  Charge::Buy(reply->GiftID);
}
