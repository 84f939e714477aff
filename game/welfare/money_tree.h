// Money that grows: a tree that gives back more than it was given, and cups on a stream that are drawn one by one.
#pragma once

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

namespace net {
struct CSNotifyGetMoneyTreeCfgEntry;
struct CSNotifyGetMoneyTreeConfig;
struct CSNotifyGetMoneyTreeData;
struct CSNotifyQuShuiActData;
struct CSNotifyQuShuiBigCellCfg;
struct CSNotifyQuShuiDrawPrizeCfg;
struct CSNotifyQuShuiSmallCellCfg;
struct CSNotifyZhaoCaiActCfg;
struct CSNotifyZhaoCaiActData;
struct CSNotifyZhaoCaiActRecords;
struct CSQuSHuiBigCellCfg;
struct CSQuSHuiDrawPrizeCfg;
struct CSQuSHuiSmallCellCfg;
}  // namespace net

class MoneyTree {
 public:
  void NotifyGetMoneyTreeCfg(const Ref<net::CSNotifyGetMoneyTreeConfig>& notify);
  void NotifyGetMoneyTreeData(const Ref<net::CSNotifyGetMoneyTreeData>& notify);
  List<Ref<net::CSNotifyGetMoneyTreeCfgEntry>> GetMoneyTreeCfgList;
  int32_t GetGetMoneyTreeBuyCnt(uint32_t tier) const { return m_dicGetMoneyTreeData.Get(tier); }
  Ref<net::CSNotifyGetMoneyTreeCfgEntry> GetGetMoneyTreeCfg(uint32_t tier) const;  // none for an unknown one
  uint32_t GetMoneyCurBuyDangWei = 0;  // the tier that the player is buying, and may still give up
  // The tier of which he has one more, while OnNotifyGetMoneyTreeData is raised; 0: none.
  uint32_t JustBought = 0;

  // What others got back, and what one gets for the game's own currencies. None until the server tells them.
  void HandleZhaoCaiData(const Ref<net::CSNotifyZhaoCaiActData>& notify);
  void HandleZhaoCaiActRecord(const Ref<net::CSNotifyZhaoCaiActRecords>& notify);
  void HandZhaoCaiActCfg(const Ref<net::CSNotifyZhaoCaiActCfg>& notify) { ZhaoCaiActCfg = notify; }
  Ref<net::CSNotifyZhaoCaiActData> ZhaoCaiActData;
  Ref<net::CSNotifyZhaoCaiActRecords> ZhaoCaiActRecords;
  Ref<net::CSNotifyZhaoCaiActCfg> ZhaoCaiActCfg;

 protected:
  void ForgetMoneyTree();

 private:
  Dict<uint32_t, int32_t> m_dicGetMoneyTreeData;
  bool m_isBoughtKnown = false;  // since the login
};

class FloatingCups {
 public:
  void HandleQsBigCellCfg(const Ref<net::CSNotifyQuShuiBigCellCfg>& notify);
  void HandleQsSmallCellCfg(const Ref<net::CSNotifyQuShuiSmallCellCfg>& notify);
  void HandleQsDrawPrizeCfg(const Ref<net::CSNotifyQuShuiDrawPrizeCfg>& notify);
  void HandleQsActData(const Ref<net::CSNotifyQuShuiActData>& notify);

  const List<Ref<net::CSQuSHuiBigCellCfg>>& GetBigCellList() const { return m_qsBigCellCfgs; }
  const List<Ref<net::CSQuSHuiSmallCellCfg>>& GetSmallCellList() const { return m_qsSmallCellCfgs; }
  int32_t GetQsCount() const { return m_qsBigCellCfgs.Count() + m_qsSmallCellCfgs.Count(); }
  bool HaveDrawnThisPrize(uint32_t cellId) const { return m_drawPrizeEntries.Contains(cellId); }
  bool IsDrawQsEnd() const { return m_drawPrizeEntries.Count() >= m_qsBigCellCfgs.Count(); }
  // How many items the next draw costs; 0 when the server names no price.
  int32_t GetNextQsDrawCostItemNum() const;
  uint32_t GetNextQsDrawCostItemId() const;
  int32_t OnceGetItemMoney = 0;  // spend so much, and get one of the items that a draw costs

 protected:
  void QsDataClear();

 private:
  Ref<net::CSQuSHuiDrawPrizeCfg> NextPrice() const;

  List<Ref<net::CSQuSHuiBigCellCfg>> m_qsBigCellCfgs;
  List<Ref<net::CSQuSHuiSmallCellCfg>> m_qsSmallCellCfgs;
  List<Ref<net::CSQuSHuiDrawPrizeCfg>> m_drawList;
  List<uint32_t> m_drawPrizeEntries;
  int32_t m_drawPrizeCnt = 0;
};
