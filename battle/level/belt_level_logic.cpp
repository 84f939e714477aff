/*
 * Reads the belt's interval and item limit from the two parameters a mode names, and hands them to
 * the belt manager.
 */
#include "battle/level/belt_level_logic.h"

#include "battle/config/config_set.h"
#include "battle/config/param_config_mgr.h"
#include "battle/frame/battle_context.h"

namespace BattleCore {

// The manager takes m_funcParamData in its constructor, so that member must stay declared before
// it.
BeltLevelLogic::BeltLevelLogic(BattleContext& context, const WaveLevelRules& rules, FuncIdDef interval,
                               FuncIdDef maxItems)
    : NormalLevelLogic(context, rules),
      m_funcParamData{.MoveBeltMaxItemCnt = context.cfg->Param.GetIntParam(maxItems),
                      .MoveBeltIntervalTime = context.cfg->Param.GetFloatParam(interval)},
      m_moveBeltMgr(*this, m_funcParamData) {}

}  // namespace BattleCore
