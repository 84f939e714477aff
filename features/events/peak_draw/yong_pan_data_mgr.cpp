#include "features/events/peak_draw/yong_pan_data_mgr.h"

#include <algorithm>

#include "config/rows/activity.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/text/time_util.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/item.h"
#include "proto/peak_draw.h"

namespace {
using Slot = YongPanDataMgr::Slot;

List<Slot> SlotsOf(const Ref<net::CSNotifyPeakActCfg>& cfg) {
  return cfg ? Entries(cfg->CfgList, cfg->CfgCnt) : List<Slot>();
}
auto ChoicesOf(const net::CSPeakRewardCfgEntry& slot) {
  return Entries(slot.OptionalBootyCfgList, slot.OptionalBootyCfgCnt);
}
bool Holds(const net::CSBootyAwardList& prizes, int32_t itemId) {
  const auto all = Entries(prizes.AwardItem, prizes.AwardItemCnt);
  return std::any_of(all.begin(), all.end(), [itemId](const auto& each) { return each->AwardItemID == itemId; });
}
}  // namespace

// The configuration and the chosen prize stay: the server tells the one again, but perhaps no new choice.
void YongPanDataMgr::OnRoleLogout() {
  YongPanData = nullptr;
  GameEvent::Get<IWelfareUI>().UpdateYongPanData();
}

void YongPanDataMgr::UpdateYongPanCfgs(const Ref<net::CSNotifyPeakActCfg>& cfg) {
  YongPanCfg = cfg;
  m_top = nullptr;
  m_bigReward = nullptr;
  for (const Slot& slot : SlotsOf(cfg)) {
    if (slot->DangWei > (m_top ? m_top->DangWei : 0)) m_top = slot;
    if (slot->IsOptional && slot->OptionalBootyCfgCnt > 0)
      m_bigReward = slot->OptionalBootyCfgList[0]->BootyAwardList;
  }
  UpdateCurSelectBootyCfg();
  GameEvent::Get<IWelfareUI>().UpdateYongPanData();
}
void YongPanDataMgr::UpdateYongPanDatas(const Ref<net::CSNotifyPeakActData>& data) {
  YongPanData = data;
  UpdateCurSelectBootyCfg();
  GameEvent::Get<IWelfareUI>().UpdateYongPanData();
}
void YongPanDataMgr::UpdateCurSelectBootyCfg() {
  if (!m_top || !YongPanData || YongPanData->OptionalBootyCnt <= 0) return;
  const auto choices = ChoicesOf(*m_top);
  if (choices.empty()) return;
  const uint32_t chosen = YongPanData->OptionalBootyList[0]->BootyID;
  const auto found = std::find_if(choices.begin(), choices.end(),
                                  [chosen](const auto& choice) { return choice->BootyID == chosen; });
  CurSelect = found == choices.end() ? choices[0] : *found;
}

List<Slot> YongPanDataMgr::GetOneLayerCfg(uint32_t layer) const {
  List<Slot> slots;
  for (const Slot& slot : SlotsOf(YongPanCfg)) {
    if (slot->DangWei == layer) slots.push_back(slot);
  }
  return slots;
}
int32_t YongPanDataMgr::GetAwardTargetID(uint32_t layer, int32_t awardNo) const {
  const auto slots = GetOneLayerCfg(layer);
  for (size_t i = 0; awardNo != 0 && i < slots.size(); ++i) {
    if (slots[i]->AwardNO == static_cast<uint32_t>(awardNo)) return static_cast<int32_t>(i);
  }
  return -1;
}
Slot YongPanDataMgr::GetRewardIDByOrderID(uint32_t awardNo) const {
  for (const Slot& slot : SlotsOf(YongPanCfg)) {
    if (slot->AwardNO == awardNo) return slot;
  }
  return nullptr;
}
bool YongPanDataMgr::LeadsUp(uint32_t layer, const net::CSBootyAwardList& won) const {
  const auto slots = GetOneLayerCfg(layer);
  const auto way =
      std::find_if(slots.begin(), slots.end(), [](const Slot& slot) { return slot->IsEnterNext == 1; });
  if (way == slots.end() || (*way)->OptionalBootyCfgCnt <= 0) return false;
  const net::CSBootyAwardList& leads = *(*way)->OptionalBootyCfgList[0]->BootyAwardList;
  const auto prizes = Entries(won.AwardItem, won.AwardItemCnt);
  return std::any_of(prizes.begin(), prizes.end(),
                     [&](const auto& prize) { return Holds(leads, prize->AwardItemID); });
}

bool YongPanDataMgr::IsBigReward(int32_t itemId) const { return m_bigReward && Holds(*m_bigReward, itemId); }
bool YongPanDataMgr::IsHideDiySelectBtn() const {
  return !m_top || !YongPanData || YongPanData->OptionalBootyCnt == 0 || !m_top->IsOptional ||
         m_top->OptionalBootyCfgCnt == 1;
}

bool YongPanDataMgr::CheckRoundsAwardIsTaken(int32_t rounds) const {
  return rounds > 0 && YongPanData &&
         Entries(YongPanData->RoundAwardList, YongPanData->RoundAwardCnt).Contains(rounds);
}
bool YongPanDataMgr::IsRoundsAwardCanGet(int32_t rounds) const {
  return rounds > 0 && YongPanData && YongPanData->Rounds >= rounds;
}
bool YongPanDataMgr::CheckHaveCanGetRoundsAward() const {
  if (!YongPanRoundsAwardCfg) return false;
  const auto boxes = Entries(YongPanRoundsAwardCfg->CfgList, YongPanRoundsAwardCfg->CfgCnt);
  return std::any_of(boxes.begin(), boxes.end(), [this](const auto& box) {
    return IsRoundsAwardCanGet(box->Rounds) && !CheckRoundsAwardIsTaken(box->Rounds);
  });
}

bool YongPanDataMgr::IsFree() const { return YongPanData && YongPanData->FreeResetTime == 0; }
uint32_t YongPanDataMgr::NextFree() const {
  return YongPanData && YongPanCfg ? YongPanData->LastFreeTime + YongPanCfg->FreeResetTime : 0;
}
// For the red point the clock is enough; whether a draw is free says only the server.
bool YongPanDataMgr::IsRed() const {
  if (!YongPanData || !YongPanCfg) return false;
  return (ActivityDataMgr::Instance().IsActivtyOpen(kPeakDraw) &&
          int64_t{NextFree()} - int64_t{TimeUtil::GetServerSeconds()} < 1) ||
         CheckHaveCanGetRoundsAward() || WelfareData().CheckLimitGiftRedByType(kPeakDraw);
}

void YongPanNetMgr::Init() {
  RegCmdHandle<&YongPanNetMgr::NotifyYongPanCfg>(this);
  RegCmdHandle<&YongPanNetMgr::NotifyYongPanData>(this);
  RegCmdHandle<&YongPanNetMgr::NotifyYongPanRoundsAwardCfg>(this);
}
void YongPanNetMgr::NotifyYongPanCfg(const Ref<net::CSNotifyPeakActCfg>& notify) {
  YongPanData().UpdateYongPanCfgs(notify);
}
void YongPanNetMgr::NotifyYongPanData(const Ref<net::CSNotifyPeakActData>& notify) {
  YongPanData().UpdateYongPanDatas(notify);
}
void YongPanNetMgr::NotifyYongPanRoundsAwardCfg(const Ref<net::CSNotifyPeakActRoundsCfg>& notify) {
  YongPanData().YongPanRoundsAwardCfg = notify;
  GameEvent::Get<IWelfareUI>().UpdateYongPanData();
}

void YongPanNetMgr::PeakActDrawReq(uint32_t drawCnt) {
  Request<net::CSPeakActDrawReq> request;
  request->DrawCnt = drawCnt;
  request.Send<&YongPanNetMgr::PeakActDrawRes>(this);
}
void YongPanNetMgr::PeakActDrawRes(CSMsgResult result, const Ref<net::CSPeakActDrawRes>& reply) {
  if (!HasSucceeded(result, reply)) return GameEvent::Get<IWelfareUI>().SetYongPanCloseBtnOn(true);
  LastDraw = reply;
  GameEvent::Get<IWelfareUI>().YongPanStartTurn();
}
void YongPanNetMgr::TakeRoundsAwardReq(int32_t rounds) {
  Request<net::CSPeakActRoundsReq> request;
  request->Rounds = rounds;
  request.Send<&YongPanNetMgr::TakeRoundsAwardRes>(this);
}
void YongPanNetMgr::TakeRoundsAwardRes(const Ref<net::CSPeakActRoundsRes>& reply) {
  GameEvent::Get<IWelfareUI>().UpdateYongPanRoundAwardData();
  GameEvent::Get<ICommUI>().ShowGetRewardUI(reply->BootyAwardList);
}
void YongPanNetMgr::PeakActSetOptionalBootyReq(const net::CSPeakRewardCfgEntry& slot, uint32_t bootyId) {
  Request<net::CSPeakActSetOptionalBootyReq> request;
  request->DangWei = slot.DangWei;
  request->AwardNO = slot.AwardNO;
  request->BootyID = bootyId;
  request.Send<&YongPanNetMgr::PeakActSetOptionalBootyRes>(this);
}
