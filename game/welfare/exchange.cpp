/*
 * Holds two separate features that are both fed by server notices and read by the interface. For
 * exchanges, the offers and the number already made arrive apart, and ExchangesLeft brings them
 * together with what the player owns. For invitations, the progress and task records are compared
 * with the configured thresholds to find a reward that can be claimed. Each handler stores its
 * data first and raises its event last, so listeners find the new state.
 */
#include "game/welfare/exchange.h"

#include "config/rows/activity.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/welfare/welfare_data_mgr.h"
#include "proto/floating_cups.h"
#include "proto/invite.h"
#include "proto/item.h"

using ResDef::ActivityType;

// --- exchanges

static bool IsOfExchange(uint32_t activity) {
  return activity == static_cast<uint32_t>(ActivityType::ACTIVITY_TYPE_EXCHANGE_ACT);
}
void Exchange::HandleExchangeCfg(const Ref<net::CSNotifyItemExchangeCfg>& notify) {
  // Notices for other activities have the same type. Without this test they would overwrite the
  // offers kept here.
  if (!IsOfExchange(notify->ActivityType)) return;
  ExchangeCfgList = Entries(notify->ConfigList, notify->ConfigCnt);
  GameEvent::Get<IWelfareUI>().RefreshExchangeData();
}
void Exchange::HandleExchangeData(const Ref<net::CSNotifyItemExchangeData>& notify) {
  if (!IsOfExchange(notify->ActivityType)) return;
  // The counts are rebuilt from the notice, by tier; a tier that it doesn't mention loses its old
  // count.
  m_exchangeDataDic.Clear();
  for (const auto& row : Entries(notify->GiftList, notify->GiftCnt)) {
    m_exchangeDataDic[row->DangWei] = row->ExchangeCnt;
  }
  GameEvent::Get<IWelfareUI>().RefreshExchangeData();
}

uint32_t CountOf(const net::CSItemExchangeConsumeEntry& cost) {
  constexpr uint32_t kCurrency = 2;
  // Without a player nothing can be paid, so an exchange that has a cost is not possible.
  if (!CurPlayer()) return 0;
  if (cost.Type == kCurrency) return CurPlayer()->GetMoney(static_cast<ResDef::CurrencyType>(cost.ID));
  const auto item = ItemConfigDataMgr::GetItemConfig(cost.ID);
  const EquipData& bag = *CurPlayer()->EquipData;
  // An item without a configuration row is looked up as ordinary goods. The currency case has
  // returned before this, because its ID is a CurrencyType and not an item.
  switch (item ? item->ItemType : net::ItemType::ITEM_GOODS) {
    case net::ItemType::ITEM_GOODS: return bag.GetItemCountByItemId(cost.ID);
    case net::ItemType::ITEM_EQUIP: return bag.GetEquipNumNotContainEquiped(cost.ID);
    case net::ItemType::ITEM_GEM: {
      const auto gem = bag.GetEquipGemDataByItemId(cost.ID);
      // Gems count only as far as they can be operated on, and a missing one counts as 0.
      return gem ? gem->CanOperateGemNum() : 0;
    }
    case net::ItemType::ITEM_FU_WEN: {
      const auto rune = bag.GetFuWenItem(cost.ID);
      return rune ? rune->ItemNum() : 0;
    }
    default: return 0;
  }
}

// Starts from what the limit leaves and lowers it to what the scarcest cost allows. With a limit
// of 5 and 2 made, 3 are left; if one exchange takes 10 of an item and the player has 25, the
// result is 2.
uint32_t ExchangesLeft(const net::CSItemExchangeCfgEntry& row) {
  const uint32_t made = WelfareData().GetGiftExchangeCountByDangwei(row.DangWei);
  // This must come before the subtraction: the numbers are unsigned, and a count above the limit
  // would wrap round to a huge rest.
  if (made >= row.ExchangeCnt) return 0;
  uint32_t left = row.ExchangeCnt - made;
  for (const auto& cost : Entries(row.ConsumeList, row.ConsumeCnt)) {
    // A cost of zero pieces makes the exchange impossible, which also avoids a division by zero.
    left = std::min(left, cost->Cnt == 0 ? 0 : CountOf(*cost) / cost->Cnt);
  }
  return left;
}
bool Exchange::CheckCurEntryCanExchange(const net::CSItemExchangeCfgEntry& row) const {
  // ExchangesLeft alone would report the whole remaining limit for a row without costs, hence the
  // separate test of ConsumeCnt.
  return ActivityDataMgr::Instance().IsActivtyOpen(ActivityType::ACTIVITY_TYPE_EXCHANGE_ACT) &&
         row.ConsumeCnt != 0 && ExchangesLeft(row) > 0;
}
bool Exchange::CheckCanGetExchange() const {
  return std::any_of(ExchangeCfgList.begin(), ExchangeCfgList.end(),
                     [this](auto& row) { return CheckCurEntryCanExchange(*row); });
}

// --- friends who are invited

void Invites::SetWechatInviteCfg(const Ref<net::CSNotifyKZPInviteCfg>& notify) {
  WechatInviteDailyTaskCfgList = Entries(notify->DailyTaskCfgList, notify->DailyTaskCfgCnt);
  WechatInviteProgressCfgList = Entries(notify->ProgressAwardCfgList, notify->ProgressAwardCfgCnt);
  GameEvent::Get<IWelfareUI>().OnWechatInviteDataChange();
}
void Invites::SetWechatInviteData(const Ref<net::CSNotifyKZPInviteData>& notify) {
  constexpr int32_t kMostFriends = 64;
  Progress = notify->Progress;
  // At 64 friends the flag is set, at 63 it is not.
  isShareMax = Progress >= kMostFriends;
  m_inviteTasks = Entries(notify->DailyTaskDataList, notify->DailyTaskDataCnt);
  m_inviteProgressReceived = Entries(notify->ProgressAwardDataList, notify->ProgressAwardDataCnt);
  GameEvent::Get<IWelfareUI>().OnWechatInviteDataChange();
}
Ref<net::CSKZPInviteDailyTaskDataEntry> Invites::GetWXInviteDailyTaskDataByTaskId(int32_t taskId) const {
  for (const auto& task : m_inviteTasks) {
    if (task->TaskID == taskId) return task;
  }
  return nullptr;
}
bool Invites::IsShowRedNode() const {
  const auto canClaimProgress = [this](auto& row) {
    // A progress reward is known by its own threshold: the received list holds the AccountCnt
    // values already claimed. With a Progress of 5 and rewards at 3 and 5, of which 3 was
    // received, the one at 5 still lights the point.
    return Progress >= row->AccountCnt && !GetProgressAwardIsReceived(row->AccountCnt);
  };
  const auto canClaimTask = [this](auto& row) {
    const auto task = GetWXInviteDailyTaskDataByTaskId(row->TaskID);
    // A task without a record from the server can't be claimed, so the pointer is tested first.
    return task && task->AccountCnt >= row->AccountCnt && task->Recv == 0;
  };
  return std::any_of(WechatInviteProgressCfgList.begin(), WechatInviteProgressCfgList.end(), canClaimProgress) ||
         std::any_of(WechatInviteDailyTaskCfgList.begin(), WechatInviteDailyTaskCfgList.end(), canClaimTask);
}
void Invites::ForgetInvites() {
  WechatInviteDailyTaskCfgList.clear();
  WechatInviteProgressCfgList.clear();
  m_inviteTasks.clear();
  m_inviteProgressReceived.clear();
  Progress = 0;
}
