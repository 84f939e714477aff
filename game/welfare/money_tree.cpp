#include "game/welfare/money_tree.h"

#include "game/event/IWelfareUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "proto/floating_cups.h"
#include "proto/spring_nien.h"
#include "proto/zhao_cai.h"

// --- the money tree

void MoneyTree::NotifyGetMoneyTreeCfg(const Ref<net::CSNotifyGetMoneyTreeConfig>& notify) {
  GetMoneyTreeCfgList = Entries(notify->CfgList, notify->CfgCnt);
  GameEvent::Get<IWelfareUI>().OnNotifyGetMoneyTreeCfg();
}
// Only tiers that have changed.
void MoneyTree::NotifyGetMoneyTreeData(const Ref<net::CSNotifyGetMoneyTreeData>& notify) {
  for (const auto& tier : Entries(notify->List, notify->Cnt)) {
    int32_t& bought = m_dicGetMoneyTreeData[tier->DangWei];
    const bool isKnown = m_isBoughtKnown || tier->DangWei == GetMoneyCurBuyDangWei;
    if (isKnown && tier->BuyCnt > bought) JustBought = tier->DangWei;
    bought = tier->BuyCnt;
  }
  m_isBoughtKnown = true;
  GameEvent::Get<IWelfareUI>().OnNotifyGetMoneyTreeData();
  JustBought = 0;
}
Ref<net::CSNotifyGetMoneyTreeCfgEntry> MoneyTree::GetGetMoneyTreeCfg(uint32_t tier) const {
  for (const auto& entry : GetMoneyTreeCfgList) {
    if (entry->DangWei == tier) return entry;
  }
  return nullptr;
}

void MoneyTree::HandleZhaoCaiData(const Ref<net::CSNotifyZhaoCaiActData>& notify) {
  ZhaoCaiActData = notify;
  GameEvent::Get<IWelfareUI>().RefreshZhaoCaiMaoData();
}
void MoneyTree::HandleZhaoCaiActRecord(const Ref<net::CSNotifyZhaoCaiActRecords>& notify) {
  ZhaoCaiActRecords = notify;
  GameEvent::Get<IWelfareUI>().RefreshZhaoCaiRecord();
}
// The tree itself stays until the next login tells it anew. What was bought doesn't: of that the server tells only
// changes, and the next player would be left with it.
void MoneyTree::ForgetMoneyTree() {
  m_dicGetMoneyTreeData.Clear();
  m_isBoughtKnown = false;
  GetMoneyCurBuyDangWei = 0;
  ZhaoCaiActData = nullptr;
  ZhaoCaiActRecords = nullptr;
  ZhaoCaiActCfg = nullptr;
}

// --- cups on a stream

void FloatingCups::HandleQsBigCellCfg(const Ref<net::CSNotifyQuShuiBigCellCfg>& notify) {
  OnceGetItemMoney = notify->OnceGetItemMoney;
  m_qsBigCellCfgs = Entries(notify->CfgList, notify->CfgCnt);
  GameEvent::Get<IWelfareUI>().OnUpdateQuShuiData();
}
void FloatingCups::HandleQsSmallCellCfg(const Ref<net::CSNotifyQuShuiSmallCellCfg>& notify) {
  m_qsSmallCellCfgs = Entries(notify->CfgList, notify->CfgCnt);
  GameEvent::Get<IWelfareUI>().OnUpdateQuShuiData();
}
void FloatingCups::HandleQsDrawPrizeCfg(const Ref<net::CSNotifyQuShuiDrawPrizeCfg>& notify) {
  m_drawList = Entries(notify->CfgList, notify->CfgCnt);
  GameEvent::Get<IWelfareUI>().OnUpdateQuShuiData();
}
void FloatingCups::HandleQsActData(const Ref<net::CSNotifyQuShuiActData>& notify) {
  m_drawPrizeCnt = notify->DrawPrizeCnt;
  m_drawPrizeEntries.clear();
  for (const auto& prize : Entries(notify->DrawPrizeList, notify->DrawPrizeCnt)) {
    m_drawPrizeEntries.push_back(prize->CellID);
  }
  GameEvent::Get<IWelfareUI>().OnUpdateQuShuiData();
}

// When all prices are used up, the last one stays.
Ref<net::CSQuSHuiDrawPrizeCfg> FloatingCups::NextPrice() const {
  if (m_drawList.empty()) return nullptr;
  if (m_drawPrizeCnt >= m_drawList.Count()) return m_drawList.back();
  for (const auto& price : m_drawList) {
    if (price->DrawPrizeCnt == m_drawPrizeCnt + 1) return price;
  }
  return nullptr;
}
int32_t FloatingCups::GetNextQsDrawCostItemNum() const {
  const auto price = NextPrice();
  return price ? price->ExpendItemCnt : 0;
}
uint32_t FloatingCups::GetNextQsDrawCostItemId() const {
  const auto price = NextPrice();
  return price ? price->ExpendItemID : 0;
}
void FloatingCups::QsDataClear() {
  m_qsBigCellCfgs.clear();
  m_qsSmallCellCfgs.clear();
  m_drawList.clear();
  m_drawPrizeEntries.clear();
  OnceGetItemMoney = m_drawPrizeCnt = 0;
}
