// What the game does for the player in a battle once he has switched it on, such as choosing skills.
#pragma once

#include "base/dict.h"
#include "core/singleton/logic_sys.h"

enum class AutoCombatFuncType : uint32_t { AutoChooseGpSkill = 1, AutoTurnStepToExp = 2, AutoUnleashFaBao = 3 };

class AutoCombatDataMgr : public BaseLogicSys<AutoCombatDataMgr> {
 public:
  bool IsAutoCombatRun() const { return m_isAutoCbRun; }
  void SetAutoCombatRun(bool isOn);
  // Does nothing for a function that its row of AutoCombatConfig keeps closed.
  void SetFuncActive(AutoCombatFuncType type, bool isActive);
  bool IsFuncActive(AutoCombatFuncType type) const;
  bool IsCanStartRunAutoCombat() const;
  // Whether the window of these functions may close by itself: true when the first function that was ever switched
  // is on. AutoUnleashFaBao doesn't count.
  bool CheckNeedCloseAutoCombatUI() const;
  void ClearCurRunAutoBattleList();
  void OnRoleLogout() override { ClearCurRunAutoBattleList(); }

 private:
  bool m_isAutoCbRun = false;
  Dict<AutoCombatFuncType, bool> m_activeDic;
};
