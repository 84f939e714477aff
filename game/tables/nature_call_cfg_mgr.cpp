/*
 * Reads costs, lucky rounds and rule parameters of hatching from three indexed tables. The lists
 * it returns are copies, so callers can change them freely.
 */
#include "game/tables/nature_call_cfg_mgr.h"

#include "config/rows/nature_call.h"

using ResDef::NatureCallParamConfig;

NatureCallCfgMgr::NatureCallCfgMgr()
    : m_luckyRounds(&LuckyRound::Round),
      m_costs(&Cost::RewardRate, &Cost::Times),
      m_params(&NatureCallParamConfig::FuncID) {}

RowList<ResDef::NatureCallLuckyRoundConfig> NatureCallCfgMgr::GetNatureCallLuckyRoundCfgShowList(uint32_t round) {
  RowList<LuckyRound> shown = m_luckyRounds.Rows(round);
  // Erases from a copy, so the rows of the round stay complete in the index.
  std::erase_if(shown, [](Ptr<const LuckyRound> row) { return row->IsShow != 1; });
  return shown;
}
Ptr<const ResDef::NatureCallCostConfig> NatureCallCfgMgr::GetNatureCallCostConfig(uint32_t rewardRate,
                                                                                  uint32_t time) {
  return m_costs.TryGetValue(rewardRate, time, true);
}
List<uint32_t> NatureCallCfgMgr::GetRewardRateList() {
  List<uint32_t> rates;
  for (Ptr<const Cost> row : m_costs.RawList()) {
    // Costs have a row per rate and time, so rates repeat: 1, 1, 10, 10 gives 1, 10, in order of
    // first appearance.
    if (!rates.Contains(row->RewardRate)) rates.push_back(row->RewardRate);
  }
  return rates;
}
int32_t NatureCallCfgMgr::GetParam(NatureCallParam param, int32_t missing) {
  Ptr<const NatureCallParamConfig> row = m_params.TryGetValue(static_cast<uint32_t>(param), true);
  return row ? static_cast<int32_t>(row->FuncParam) : missing;
}
