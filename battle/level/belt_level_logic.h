// Base of the modes in which a belt brings the items.
#pragma once

#include "battle/config/param.h"
#include "battle/level/move_belt_mgr.h"
#include "battle/level/normal_level_logic.h"

namespace BattleCore {

class BeltLevelLogic : public NormalLevelLogic {
 public:
  BeltLevelLogic(BattleContext& context, const WaveLevelRules& rules, FuncIdDef interval, FuncIdDef maxItems);
  const BattleFuncParamData* GetCurBattleParamData() const override { return &m_funcParamData; }

 protected:
  void OnPlayersReady() override { m_moveBeltMgr.OnGameplayStart(); }
  void OnWavesUpdated() override { m_moveBeltMgr.OnUpdate(); }

 private:
  BattleFuncParamData m_funcParamData;
  MoveBeltMgr m_moveBeltMgr;
};

}  // namespace BattleCore
