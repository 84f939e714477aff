// Stand-in: builds that plants give to those around them.
#pragma once

#include "battle/config/board.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

class BattlePlayer;
class PlantEntity;

// An effect that reaches a plant.
struct GridEffectTargetItemLinkData {
  const BattleGridEffectCfg* EffectCfg = nullptr;
};

class GridEffectDataMgr {
 public:
  explicit GridEffectDataMgr(BattlePlayer&) {}
  void Destroy() {}
  void OnPutItem(uint32_t /*actorId*/) {}
  const OrderedList<GridEffectTargetItemLinkData>& GetTargetItemLinkDataList(uint32_t /*actorId*/) const {
    return m_links;
  }
  void ProcessFullPlantEffect(PlantEntity&) {}

 private:
  OrderedList<GridEffectTargetItemLinkData> m_links;
};

}  // namespace BattleCore
