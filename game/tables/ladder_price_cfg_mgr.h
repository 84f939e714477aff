// Prices that rise with each purchase.
#pragma once

#include <map>

#include "config/rows/shop.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class LadderPriceCfgMgr : public Singleton<LadderPriceCfgMgr> {
 public:
  using Price = ResDef::LadderPriceConfig;

  LadderPriceCfgMgr();
  // What the num-th purchase costs; the last price stays. None, with a line in the log, when there is none.
  Ptr<const Price> GetLadderPriceCfg(int32_t id, int32_t num);
  // 0 when there is no such ladder.
  int32_t GetMaxNum(int32_t ladderId);

  // Ladders that the server has told hold in place of the table's, until it tells others.
  void SetServerPrices(const std::vector<Price>& prices);

 private:
  using Ladder = Dict<int32_t, Ptr<const Price>>;
  const Ladder* Find(int32_t id);

  ResDictionary2<int32_t, int32_t, Price> m_dicLadderPriceCfg;
  Dict<int32_t, Ladder> m_serverPrices;
  std::map<std::pair<int32_t, int32_t>, Price> m_told;  // never erased: windows hold on to their price
};
