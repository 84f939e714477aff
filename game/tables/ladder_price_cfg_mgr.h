// Prices that rise with each purchase.
#pragma once

#include "config/rows/shop.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class LadderPriceCfgMgr : public Singleton<LadderPriceCfgMgr> {
 public:
  LadderPriceCfgMgr();
  // What the num-th purchase costs; the last price stays. None, with a line in the log, when there is none.
  Ptr<const ResDef::LadderPriceConfig> GetLadderPriceCfg(int32_t id, int32_t num) {
    return m_dicLadderPriceCfg.TryGetValue(id, std::min(num, GetMaxNum(id)));
  }
  // 0 when there is no such ladder.
  int32_t GetMaxNum(int32_t ladderId) {
    const auto* prices = m_dicLadderPriceCfg.Data().Find(ladderId);
    int32_t most = 0;
    for (int32_t i = 0; prices && i < prices->Count(); ++i) most = std::max(most, prices->At(i).Key);
    return most;
  }

 private:
  ResDictionary2<int32_t, int32_t, ResDef::LadderPriceConfig> m_dicLadderPriceCfg;
};
