// Elements that do nothing but take time in their cast: searches for targets, which other elements make
// themselves, and drops, which come from monsters.
#include "battle/display/act.h"
#include "battle/display/rule_event.h"
#include "battle/element/skill_element_handle.h"
#include "battle/element/skill_element_repeat_handle.h"

namespace BattleCore {

SkillElementHandlePtr MakeHandle(const SkillElemTargetFind& elemData) {
  return std::make_unique<SkillTemplateHandle<SkillElemTargetFind>>(elemData);
}
SkillElementHandlePtr MakeHandle(const SkillElemSummonDropItem& elemData) {
  return std::make_unique<SkillTemplateHandle<SkillElemSummonDropItem>>(elemData);
}
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemSummonDropItem& elemData) {
  return std::make_unique<SkillTemplateRepeatHandle<SkillElemSummonDropItem>>(elemData);
}

}  // namespace BattleCore
