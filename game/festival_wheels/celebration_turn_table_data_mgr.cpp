/*
 * Keeps configuration and progress of each wheel, answers what can be won, claimed or turned for
 * free, and sends turns and claims of boxes. Both dictionaries are keyed by activity, and since
 * their messages come separately, each question first tests for the part it needs. The one state
 * that the wheels share is m_shown: the net manager sets it just before prizes are shown, and
 * IsBigReward relies on it.
 */
#include "game/festival_wheels/celebration_turn_table_data_mgr.h"

#include "core/singleton/game_parts.h"
#include "game/event/ICelebrationUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/shop/shop_data_mgr.h"
#include "game/text/time_util.h"
#include "proto/celebration_config.h"
#include "proto/item.h"
#include "proto/shop.h"

// Replaces only the wheel that the message names; the other keeps its state. The event doesn't say
// which one changed, so listeners read their own wheel again.
void CelebrationTurnTableDataMgr::UpdateCelebrationTurntableCfg(const Ref<net::CSNotifyNewXianJunActCfg>& notify) {
  m_cfgData[static_cast<ActivityType>(notify->ActType)] = notify;
  GameEvent::Get<ICelebrationUI>().UpdateTutntableCfg();
}
void CelebrationTurnTableDataMgr::UpdateCelebrationTurntableData(
    const Ref<net::CSNotifyNewXianJunActData>& notify) {
  m_data[static_cast<ActivityType>(notify->ActType)] = notify;
  GameEvent::Get<ICelebrationUI>().UpdateTurntableData();
}
void CelebrationTurnTableDataMgr::Forget() {
  m_cfgData.Clear();
  m_data.Clear();
  // With the configurations gone too, IsBigReward is false until a new one has come.
  m_shown = {};
}

// BigReward and GetAwardItems both judge cells by this, so that no cell turns up in both.
static bool IsBig(const net::CSNewXianJunActCfgEntry& cell) { return cell.CellType == 1; }

// None without a configuration or without such a cell. If several cells are big, the last one
// counts.
Ref<net::CSNewXianJunActCfgEntry> CelebrationTurnTableDataMgr::BigReward(ActivityType wheel) const {
  Ref<net::CSNewXianJunActCfgEntry> big;
  const auto cfg = CfgData(wheel);
  if (!cfg) return big;
  for (const auto& cell : Entries(cfg->XianJunActCfgList, cfg->XianJunActCfgCnt)) {
    if (IsBig(*cell)) big = cell;
  }
  return big;
}
// Flattens the cells: one with two items and one with a single item give three entries, in the
// order of the wheel. Items that occur twice stay twice.
List<Ref<net::CSBootyAwardItem>> CelebrationTurnTableDataMgr::GetAwardItems(ActivityType wheel) const {
  List<Ref<net::CSBootyAwardItem>> items;
  const auto cfg = CfgData(wheel);
  if (!cfg) return items;
  for (const auto& cell : Entries(cfg->XianJunActCfgList, cfg->XianJunActCfgCnt)) {
    if (IsBig(*cell)) continue;
    for (const auto& item : Entries(cell->BootyList->AwardItem, cell->BootyList->AwardItemCnt))
      items.push_back(item);
  }
  return items;
}
// Compares only the item, not its amount, and only with the wheel last given to SetShown; without
// that call it would judge by the other wheel's prizes.
bool CelebrationTurnTableDataMgr::IsBigReward(int32_t itemID) const {
  const auto big = BigReward(m_shown);
  if (!big) return false;
  const auto prizes = Entries(big->BootyList->AwardItem, big->BootyList->AwardItemCnt);
  return std::any_of(prizes.begin(), prizes.end(),
                     [itemID](const auto& prize) { return prize->AwardItemID == itemID; });
}

// A result of 0 can also be the real value of the parameter, so callers can't tell it from an
// unknown one.
uint32_t CelebrationTurnTableDataMgr::GetActParamByFuncID(ActivityType wheel, uint32_t funcID) const {
  const auto cfg = CfgData(wheel);
  if (!cfg) return 0;
  for (const auto& param : Entries(cfg->XianJunActParamCfgList, cfg->XianJunActParamCfgCnt)) {
    if (param->FuncID == funcID) return param->FuncValue;
  }
  return 0;
}
bool CelebrationTurnTableDataMgr::IsGotReward(ActivityType wheel, uint32_t cumuCnt) const {
  const auto data = Data(wheel);
  // The list holds the turn counts of the boxes taken, not their indexes.
  return data && Entries(data->AwardCumuBootyList, data->AwardCumuBootyCnt).Contains(cumuCnt);
}
// Only when the interval is over, not at its last second.
int64_t CelebrationTurnTableDataMgr::FreeAt(ActivityType wheel) const {
  const auto data = Data(wheel);
  // With LastFreeTime 1000 and an interval of 60 this gives 1061: at 1060 the turn isn't free yet.
  // The sum is made in 64 bits, so it can't overflow.
  return data ? int64_t{data->LastFreeTime} + GetActParamByFuncID(wheel, kFreeInterval) + 1 : 0;
}

bool CelebrationTurnTableDataMgr::IsHaveRedPoint(ActivityType wheel) const {
  const auto cfg = CfgData(wheel);
  const auto data = Data(wheel);
  // Both must be known before FreeAt is asked: without data it gives 0, which is always in the
  // past, and without the configuration the interval would count as 0.
  if (!cfg || !data) return false;
  const auto boxes = Entries(cfg->CumuBootyCfgList, cfg->CumuBootyCfgCnt);
  return std::any_of(boxes.begin(), boxes.end(),
                     [&](const auto& box) {
                       // With 30 turns made, boxes at 10, 30 and 50 and the first one taken, the
                       // box at 30 raises the point.
                       return data->TotalTurnCnt >= box->CumuCnt && !IsGotReward(wheel, box->CumuCnt);
                     }) ||
         FreeAt(wheel) <= int64_t{TimeUtil::GetServerSeconds()};
}
bool CelebrationTurnTableDataMgr::IsHaveCashRedPoint(ActivityType wheel) const {
  // Without the configuration the parameter would be 0, and the shop of type 0 would be looked up.
  if (!CfgData(wheel) || !Data(wheel)) return false;
  const auto shop =
      ShopData().GetShopItemDataByShoptype(static_cast<int32_t>(GetActParamByFuncID(wheel, kMostLuck)));
  if (!shop) return false;
  const auto goods = Entries(shop->ShopItemList, shop->ShopItemCount);
  // An item counts if it isn't bought yet and its price is zero or less.
  return std::any_of(goods.begin(), goods.end(),
                     [](const auto& item) { return item->IsBuy != 1 && item->CurrencyNum <= 0; });
}

// --- requests

void CelebrationTurnTableNetMgr::Init() {
  // The data manager is a plain Singleton without a logout call of its own, so this module
  // registers its handlers and also makes it forget at logout.
  CelebrationTurnTableDataMgr* data = &CelebrationTurnTableDataMgr::Instance();
  RegCmdHandle<&CelebrationTurnTableDataMgr::UpdateCelebrationTurntableCfg>(data);
  RegCmdHandle<&CelebrationTurnTableDataMgr::UpdateCelebrationTurntableData>(data);
}
void CelebrationTurnTableNetMgr::HandleXianJunActTurnReq(ActivityType wheel, uint32_t turns) {
  Request<net::CSNewXianJunActTurnReq> request;
  request->ActType = static_cast<uint32_t>(wheel);
  request->TurnCnt = turns;
  request.Send<&CelebrationTurnTableNetMgr::HandleXianJunActTurnRes>(this);
}
void CelebrationTurnTableNetMgr::HandleXianJunActTurnRes(const Ref<net::CSNewXianJunActTurnRes>& reply) {
  // Must come before the event, since listeners may ask IsBigReward while they show the result.
  // The wheel is taken from the reply, because both wheels can be waiting for one.
  CelebrationTurnTableDataMgr::Instance().SetShown(static_cast<ActivityType>(reply->ActType));
  GameEvent::Get<ICelebrationUI>().TurnTableResult(reply);
}
void CelebrationTurnTableNetMgr::HandleXianJunAcBoxAwardReq(ActivityType wheel, uint32_t cumuCnt, ShowBox show) {
  using Reply = net::CSGetNewXianJunActBoxAwardRes;
  Request<net::CSGetNewXianJunActBoxAwardReq> request;
  request->ActType = static_cast<uint32_t>(wheel);
  request->CumuCnt = cumuCnt;
  // The wheel is captured from the request and set before show runs, for the same reason as with a
  // turn. ShowBox is a plain function pointer, so a lambda given for it can't capture anything.
  request.Send<Reply>(this, [wheel, show](const Ref<Reply>& reply) {
    CelebrationTurnTableDataMgr::Instance().SetShown(wheel);
    show(reply->BootyAwardList);
  });
}

// Only the net manager is added; the data manager is reached through its Instance.
void InGame_game_festival_wheels() { AddModule<CelebrationTurnTableNetMgr>(); }
