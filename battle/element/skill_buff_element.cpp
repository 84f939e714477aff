// Elements that give buffs. An actor is its own owner: so a buff for the owner goes to the caster.
#include "battle/actor/actor_entity_helper.h"
#include "battle/actor/monster_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/config/config_set.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/display/act.h"
#include "battle/element/skill_element_handle.h"
#include "battle/frame/battle_context.h"
#include "battle/shot/skill_damage_helper.h"
#include "battle/shot/skill_repeat_play_data.h"
#include "battle/skill/skill_play_data.h"

namespace BattleCore {
namespace {

using Receiver = SkillBufferObjetType;

// Gives the fixed id of the element, or picks one from the skill's BuffID list by m_buffIndex. An
// index outside the list gives 0, which SkillBuffHandle takes as no buff.
int32_t BuffIdOf(const SkillElemBuff& elemData, const SkillBaseConfg& skill) {
  if (elemData.m_buffIdSourceType == SKillBuffIdSourceType::SpecBuffId) return elemData.m_buffId;
  const int32_t index = elemData.m_buffIndex;
  return 0 <= index && index < skill.BuffID.Count() ? skill.BuffID[index] : 0;
}

// Draws a random number only when the rate is below 1.
bool CheckRandom(const SkillElemBuff& elemData, BattleContext& context) {
  return elemData.m_randomRate >= FP::One || context.Next(FP::Zero, FP::One) <= elemData.m_randomRate;
}

// State 0 sets no condition. A null actor passes as well, so a true result doesn't prove that
// there is an actor.
bool IsInWantedState(const SkillElemBuff& elemData, ActorRef actor) {
  const int32_t state = elemData.m_buffStateIdTrigger;
  return state == 0 || !actor || actor->CheckSetBuffStateId(static_cast<BuffStateID>(state));
}

class SkillBuffHandle final : public SkillTemplateHandle<SkillElemBuff> {
 public:
  using SkillTemplateHandle::SkillTemplateHandle;

 private:
  void OnStart() override {
    const int32_t buffId = BuffIdOf(m_elemData, *m_playData->m_baseConfig);
    // The draw comes last, so an element without a buff or in the wrong state leaves the random
    // sequence as it was. But it comes before the receiver is looked at, so an element for the
    // target can still use up a number here.
    if (buffId == 0 || !IsInWantedState(m_elemData, CasterActor) || !CheckRandom(m_elemData, Context())) return;
    if (m_elemData.m_objectType == Receiver::SKILL_BUFF_OBJECT_TARGET) return;
    Context().damageHelper->AddBuff(CasterActor, CasterActor, buffId, m_skillId, m_elemData.m_subSkillID, 0,
                                    m_elemData.m_casterBuffFuncId);
  }
};

class SkillRepeatBuffHandle final : public SkillTemplateRepeatHandle<SkillElemBuff> {
 public:
  using SkillTemplateRepeatHandle::SkillTemplateRepeatHandle;

  // For some receivers the random number is drawn before the conditions are checked, for others after that.
  void OnShootTarget(const SkillTriggleShootData& shoot, int32_t triggleCount) override {
    switch (m_elemData.m_objectType) {
      case Receiver::SKILL_BUFF_OBJECT_CASTER:
        if (IsLucky()) AddBuff(Caster());
        break;
      case Receiver::SKILL_BUFF_OBJECT_TARGET:
        ForEachTarget(shoot, triggleCount, [this](const SkillShootTargetData& each) {
          // Each target gets a draw of its own, even one that is dead or unwanted. Moving the
          // other checks forward would change how many numbers are drawn, and so the results that
          // follow.
          const bool isChosen = IsLucky() && IsWanted(each.m_target);
          if (isChosen && !ActorEntityHelper::IsDied(each.m_target)) AddBuff(each.m_target);
        });
        break;
      case Receiver::SKILL_BUFF_OBJECT_CASTER_OWNER:
        // With a rate of 0.5 and a caster in the wrong state, this case uses up a number while the
        // next one uses none, as && stops at the first false.
        if (IsLucky() && IsWanted(Caster())) AddBuff(Caster());
        break;
      case Receiver::SKILL_BUFF_OBJECT_CASTER_AND_OWNER:
        if (IsWanted(Caster()) && IsLucky()) AddBuff(Caster());
        break;
    }
  }
  void OnKillTarget(ActorRef) override {
    const bool isChosen = IsWanted(Caster()) && IsLucky();
    // The receiver is checked after the draw, so a kill can advance the random sequence even for
    // an element that gives nothing here.
    if (isChosen && m_elemData.m_objectType == Receiver::SKILL_BUFF_OBJECT_CASTER) AddBuff(Caster());
  }
  // Ignores m_objectType: whatever receiver the element names, the caster gets the buff.
  // OnHitScene and OnTranslateFinish come here too.
  void OnSelfTrigger() override {
    if (IsWanted(Caster()) && IsLucky()) AddBuff(Caster());
  }
  void OnHitScene(const HitWallTriggerData&) override { OnSelfTrigger(); }
  void OnTranslateFinish() override { OnSelfTrigger(); }

 private:
  bool IsLucky() const { return CheckRandom(m_elemData, Context()); }

  // Also checks the type of monster, if the element names one.
  bool IsWanted(ActorRef target) const {
    if (!IsInWantedState(m_elemData, target)) return false;
    // A monster type of 0 sets no condition, and a target that isn't a monster passes whatever the
    // type. A monster without a config fails below.
    if (m_elemData.m_monsterType == 0 || !ActorEntityHelper::IsMonsterActor(target)) return true;
    const MonsterCfg* monster = Context().cfg->Monster.GetMonsterCfg(target->ActorConfigId());
    return monster && static_cast<int32_t>(MonsterType(monster->Type)) == m_elemData.m_monsterType;
  }

  void AddBuff(ActorRef target) const {
    // Elements with m_canRepeatAddStack pass 0, as SkillBuffHandle does; others pass the count
    // kept in m_ownPlayData.
    const int32_t stacks = m_elemData.m_canRepeatAddStack ? 0 : m_ownPlayData->m_stackCount;
    Context().damageHelper->AddBuff(target, Caster(), BuffIdOf(m_elemData, *m_skill), m_skillId,
                                    m_elemData.m_subSkillID, stacks, m_elemData.m_casterBuffFuncId);
  }
};

}  // namespace

SkillElementHandlePtr MakeHandle(const SkillElemBuff& elemData) {
  return std::make_unique<SkillBuffHandle>(elemData);
}
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemBuff& elemData) {
  return std::make_unique<SkillRepeatBuffHandle>(elemData);
}

}  // namespace BattleCore
