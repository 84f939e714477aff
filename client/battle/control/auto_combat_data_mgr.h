// What the player lets happen by itself in a battle.
#pragma once

#include "base/dict.h"
#include "core/singleton/logic_sys.h"

enum class AutoCombatFuncType : uint32_t { AutoChooseGpSkill = 1, AutoTurnStepToExp = 2, AutoUnleashFaBao = 3 };

class AutoCombatDataMgr : public BaseLogicSys<AutoCombatDataMgr> {
 public:
  bool IsAutoCombatRun() const { return m_isAutoCbRun; }
  void SetAutoCombatRun(bool isOn);
  // Only what the table opens can be switched.
  void SetFuncActive(AutoCombatFuncType type, bool isActive);
  bool IsFuncActive(AutoCombatFuncType type) const;
  bool IsCanStartRunAutoCombat() const;
  // Whether the window of these functions may close by itself: what its first choice says. The third doesn't
  // count.
  bool CheckNeedCloseAutoCombatUI() const;
  void ClearCurRunAutoBattleList();
  void OnRoleLogout() override { ClearCurRunAutoBattleList(); }

 private:
  bool m_isAutoCbRun = false;
  Dict<AutoCombatFuncType, bool> m_activeDic;
};
