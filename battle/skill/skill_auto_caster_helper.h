// Tries the skills that an actor casts by itself, ten times a second.
#pragma once

#include "battle/frame/timer.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

class SkillCaster;

class SkillAutoCasterHelper {
 public:
  explicit SkillAutoCasterHelper(SkillCaster& skillCaster);

  void AddSkill(uint32_t skillID);
  void SetActive(bool isActive, FP delayTime);
  void Destroy();

 private:
  void AutoPlaySkill();

  SkillCaster& m_skillCaster;
  FTimer m_autoPlayTimer;
  OrderedList<uint32_t> m_skillIDList;
  bool m_active = false;
  FP m_delayStartTime;
};

}  // namespace BattleCore
