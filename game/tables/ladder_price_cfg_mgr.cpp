/*
 * Finds the price of a purchase by ladder and number. A ladder told by the server replaces the
 * table's as a whole; the two are not mixed number by number.
 */
#include "game/tables/ladder_price_cfg_mgr.h"

LadderPriceCfgMgr::LadderPriceCfgMgr() : m_dicLadderPriceCfg(&Price::PriceID, &Price::Num) {}

const LadderPriceCfgMgr::Ladder* LadderPriceCfgMgr::Find(int32_t id) {
  const Ladder* told = m_serverPrices.Find(id);
  return told ? told : m_dicLadderPriceCfg.Data().Find(id);
}

Ptr<const LadderPriceCfgMgr::Price> LadderPriceCfgMgr::GetLadderPriceCfg(int32_t id, int32_t num) {
  const Ladder* ladder = Find(id);
  // The number is capped at the highest key: on a ladder up to 5, purchase 9 costs what purchase 5
  // does.
  const Ptr<const Price> price = ladder ? ladder->Get(std::min(num, GetMaxNum(id))) : nullptr;
  if (!price) VqLogger::Error("there is no price {0} of the ladder {1}", num, id);
  return price;
}

int32_t LadderPriceCfgMgr::GetMaxNum(int32_t ladderId) {
  const Ladder* ladder = Find(ladderId);
  int32_t most = 0;
  for (int32_t i = 0; ladder && i < ladder->Count(); ++i) most = std::max(most, ladder->At(i).Key);
  return most;
}

void LadderPriceCfgMgr::SetServerPrices(const std::vector<Price>& prices) {
  m_serverPrices.Clear();
  for (const Price& price : prices) {
    // A std::map keeps its entries in place, so pointers to them last; telling the same pair again
    // overwrites the row they point to.
    Price& kept = m_told[{price.PriceID, price.Num}];
    kept = price;
    m_serverPrices[price.PriceID][price.Num] = &kept;
  }
}
