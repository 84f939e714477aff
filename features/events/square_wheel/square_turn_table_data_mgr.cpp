/*
 * Keeps the last configuration and player data that the server sent for the wheel, and works out
 * from them what the views ask: red points, taken boxes, the time of the next free turn. The net
 * manager receives the messages and passes both notifications on to the data manager, which stores
 * them and raises UpdateData, so that views read the stored state again. Replies to a turn or a
 * box are not stored but go out as events; counts and taken boxes change only with a data
 * notification.
 */
#include "features/events/square_wheel/square_turn_table_data_mgr.h"

#include <algorithm>

#include "config/rows/activity.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/ISquareTurnTable.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/shop/shop_data_mgr.h"
#include "game/text/time_util.h"
#include "proto/item.h"
#include "proto/shop.h"
#include "proto/square_turntable.h"

void SquareTurnTableDataMgr::UpdateXianJunActCfg(const Ref<net::CSNotifyXianJunActCfg>& cfg) {
  CfgData = cfg;
  for (const auto& cell : Entries(cfg->XianJunActCfgList, cfg->XianJunActCfgCnt)) {
    // If several cells have type 1, the last of them is kept.
    if (cell->CellType == 1) m_bigReward = cell;
  }
  GameEvent::Get<ISquareTurnTable>().UpdateData();
}
void SquareTurnTableDataMgr::UpdateXianJunActData(const Ref<net::CSNotifyXianJunActData>& data) {
  Data = data;
  GameEvent::Get<ISquareTurnTable>().UpdateData();
}
// Drops the big cell together with the configuration that it came from. No event is raised, so
// open views don't redraw because of this.
void SquareTurnTableDataMgr::Forget() {
  CfgData = nullptr;
  Data = nullptr;
  m_bigReward = nullptr;
}

bool SquareTurnTableDataMgr::IsBigReward(int32_t itemID) const {
  if (!m_bigReward) return false;
  const auto prizes = Entries(m_bigReward->BootyList->AwardItem, m_bigReward->BootyList->AwardItemCnt);
  return std::any_of(prizes.begin(), prizes.end(),
                     [itemID](const auto& prize) { return prize->AwardItemID == itemID; });
}
uint32_t SquareTurnTableDataMgr::GetActParamByFuncID(uint32_t funcID) const {
  // A caller can't tell a missing parameter from one that is 0, nor from a configuration that
  // hasn't come yet.
  if (!CfgData) return 0;
  for (const auto& param : Entries(CfgData->XianJunActParamCfgList, CfgData->XianJunActParamCfgCnt)) {
    if (param->FuncID == funcID) return param->FuncValue;
  }
  return 0;
}
bool SquareTurnTableDataMgr::IsGotReward(uint32_t cumuCnt) const {
  // A box is known by the number of turns that it needs, not by its place in the list.
  return Data && Entries(Data->AwardCumuBootyList, Data->AwardCumuBootyCnt).Contains(cumuCnt);
}
// Only when the interval is over, not at its last second.
uint32_t SquareTurnTableDataMgr::FreeAt() const {
  // With a last free turn at 1000 and an interval of 600 this gives 1601, so 1600 is still too
  // early. Data must be there: both callers check it first.
  return Data->LastFreeTime + GetActParamByFuncID(kFreeInterval) + 1;
}

// After the last turns only boxes and the shop light the red point.
bool SquareTurnTableDataMgr::IsHaveRedPoint() const {
  if (!CfgData || !Data) return false;
  const auto boxes = Entries(CfgData->CumuBootyCfgList, CfgData->CumuBootyCfgCnt);
  return std::any_of(boxes.begin(), boxes.end(),
                     [this](const auto& box) {
                       // A box that needs 10 turns counts from the tenth on, until it is taken.
                       // This holds whether or not the activity is still open, unlike the free
                       // turn below.
                       return Data->TotalTurnCnt >= box->CumuCnt && !IsGotReward(box->CumuCnt);
                     }) ||
         (ActivityDataMgr::Instance().IsActivtyOpen(kSquareWheel) &&
          FreeAt() <= int64_t{TimeUtil::GetServerSeconds()});
}
bool SquareTurnTableDataMgr::IsHaveCashRedPoint() const {
  if (!CfgData || !Data) return false;
  // The type of the shop is itself a parameter of the activity, so the configuration is needed
  // before its goods can be found.
  const auto shop = ShopData().GetShopItemDataByShoptype(static_cast<int32_t>(GetActParamByFuncID(kShop)));
  if (!shop) return false;
  const auto goods = Entries(shop->ShopItemList, shop->ShopItemCount);
  return std::any_of(goods.begin(), goods.end(),
                     [](const auto& item) { return item->IsBuy != 1 && item->CurrencyNum <= 0; });
}

void SquareTurnTableNetMgr::Init() {
  RegCmdHandle<&SquareTurnTableNetMgr::HandleXianJunCfg>(this);
  RegCmdHandle<&SquareTurnTableNetMgr::HandleXianJunData>(this);
}
void SquareTurnTableNetMgr::HandleXianJunCfg(const Ref<net::CSNotifyXianJunActCfg>& notify) {
  Wheel().UpdateXianJunActCfg(notify);
}
void SquareTurnTableNetMgr::HandleXianJunData(const Ref<net::CSNotifyXianJunActData>& notify) {
  Wheel().UpdateXianJunActData(notify);
}

void SquareTurnTableNetMgr::HandleXianJunActTurnReq(uint32_t cnt) {
  Request<net::CSXianJunActTurnReq> request;
  request->TurnCnt = cnt;
  request.Send<&SquareTurnTableNetMgr::HandleXianJunActTurnRes>(this);
}
void SquareTurnTableNetMgr::HandleXianJunActTurnRes(const Ref<net::CSXianJunActTurnRes>& reply) {
  // The page takes the result from the first event and starts its run. The second makes the views
  // read the stored data again, which this reply itself doesn't change.
  GameEvent::Get<ISquareTurnTable>().TurnTable(reply);
  GameEvent::Get<ISquareTurnTable>().UpdateData();
}
void SquareTurnTableNetMgr::HandleXianJunAcBoxAwardReq(uint32_t cumuCnt) {
  Request<net::CSGetXianJunActBoxAwardReq> request;
  request->CumuCnt = cumuCnt;
  request.Send<&SquareTurnTableNetMgr::HandleXianJunAcBoxAwardRes>(this);
}
void SquareTurnTableNetMgr::HandleXianJunAcBoxAwardRes(const Ref<net::CSGetXianJunActBoxAwardRes>& reply) {
  GameEvent::Get<ISquareTurnTable>().UpdateData();
  GameEvent::Get<ICommUI>().ShowRewardsAtOnce(reply->BootyAwardList);
}
