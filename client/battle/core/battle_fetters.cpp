/*
 * Looks up the rows by level logic type: those under 10 for TeamHellType, those under 1 for every
 * other type.
 */
#include "client/battle/core/battle_fetters.h"

#include "client/battle/core/battle_core_sys.h"

const RowList<ResDef::FetterBuffShowConfig>& GetCurBattleFetterBuffShowCfgs() {
  constexpr int32_t kCommon = 1, kHard = 10;
  const bool isHard = ShownBattle().GetCurBattleLevelLogicType() == BattleCore::BattleLevelLogicType::TeamHellType;
  return BattleConfigMgr::Instance().GetFetterBuffShowCfgs(isHard ? kHard : kCommon);
}
