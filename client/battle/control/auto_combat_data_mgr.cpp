#include "client/battle/control/auto_combat_data_mgr.h"

#include "game/event/IBattleLogicEvent.h"
#include "game/event/game_event.h"
#include "game/tables/battle_config_managers.h"

void AutoCombatDataMgr::SetAutoCombatRun(bool isOn) {
  m_isAutoCbRun = isOn;
  GameEvent::Get<IBattleLogicEvent>().OnAutoCombatRunStateChg();
}

void AutoCombatDataMgr::SetFuncActive(AutoCombatFuncType type, bool isActive) {
  const auto row = BattleConfigMgr::Instance().GetAutoCombatCfg(static_cast<uint32_t>(type));
  if (row && row->IsFuncOpen != 0) m_activeDic[type] = isActive;
}

bool AutoCombatDataMgr::IsFuncActive(AutoCombatFuncType type) const {
  const bool* isActive = m_activeDic.Find(type);
  return isActive && *isActive;
}

bool AutoCombatDataMgr::IsCanStartRunAutoCombat() const {
  for (const auto& [type, isActive] : m_activeDic) {
    if (isActive) return true;
  }
  return false;
}

bool AutoCombatDataMgr::CheckNeedCloseAutoCombatUI() const {
  for (const auto& [type, isActive] : m_activeDic) {
    if (type != AutoCombatFuncType::AutoUnleashFaBao) return isActive;
  }
  return false;
}

void AutoCombatDataMgr::ClearCurRunAutoBattleList() {
  m_activeDic.Clear();
  SetAutoCombatRun(false);
}
