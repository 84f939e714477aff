// The tables of hatching (config/rows/nature_call.h): what each hatch of a series costs, the rounds of luck, and
// numbers of its rules. The server decides who hatches.
#pragma once

#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

namespace ResDef {
struct NatureCallCostConfig;
struct NatureCallLuckyRoundConfig;
struct NatureCallParamConfig;
}  // namespace ResDef

// NatureCallParamConfig.FuncID
enum class NatureCallParam : uint32_t {
  RefreshPrice = 1,  // the id of its prices in LadderPriceCfgMgr
  HatchItem = 3,
  PreciousQuality = 7,  // from which a plant is given up only after a question
  AutoHatchesADay = 8,
  GetItemWay = 9,
  HatchesBeforeAuto = 11,
};

class NatureCallCfgMgr : public Singleton<NatureCallCfgMgr> {
 public:
  using Cost = ResDef::NatureCallCostConfig;
  using LuckyRound = ResDef::NatureCallLuckyRoundConfig;

  NatureCallCfgMgr();

  // The thresholds of a round that are shown.
  RowList<LuckyRound> GetNatureCallLuckyRoundCfgShowList(uint32_t round);
  // Of the series' hatch with that number, from 1 on; none beyond the table.
  Ptr<const Cost> GetNatureCallCostConfig(uint32_t rewardRate, uint32_t time);
  List<uint32_t> GetRewardRateList();  // that the player can choose from
  int32_t GetParam(NatureCallParam param, int32_t missing = 0);

 private:
  ResDictionaryList<uint32_t, LuckyRound> m_luckyRounds;
  ResDictionary2<uint32_t, uint32_t, Cost> m_costs;
  ResDictionary<uint32_t, ResDef::NatureCallParamConfig> m_params;
};
inline NatureCallCfgMgr& NatureCallTables() { return NatureCallCfgMgr::Instance(); }
