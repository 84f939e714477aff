/*
 * Makes the timed elements of one cast and leads each through its states. CreateSkillElemHandle
 * goes through a table of kinds, and the function in each row wraps the matching records of the
 * cast's display data in handles and gives them to the cast. Init ties a handle to its cast and
 * has to come before the other calls. Start and Stop then move the status from INIT through RUN to
 * STOP, never back, so OnStart and OnStop run at most once.
 */
#include "battle/element/skill_element_handle.h"

#include "battle/actor/actor_entity.h"
#include "battle/display/skill_disp.h"
#include "battle/frame/battle_context.h"
#include "battle/skill/skill_play_data.h"

namespace BattleCore {

BattleContext& SkillElementHandle::Context() const { return CasterActor.Remains()->Context(); }

void SkillElementHandle::Init(SkillPlayData& cast) {
  // Has to come before the next line, because Context() is reached through CasterActor. OnInit
  // comes last, so an override finds all these fields set.
  CasterActor = cast.m_casterActor;
  m_handleGID = Context().AllocNextHandleGID();
  m_playData = &cast;
  m_skillId = cast.m_skillId;
  OnInit();
}

void SkillElementHandle::Start() {
  if (m_status != SkillElementStatus::ELEM_STATUS_INIT) return;
  // Set before OnStart, so that IsRunning() is true in it and an element that ends its own cast
  // there still gets its OnStop.
  m_status = SkillElementStatus::ELEM_STATUS_RUN;
  OnStart();
}

void SkillElementHandle::Stop() {
  // The status changes before OnStop, so a nested Stop does nothing. A handle stopped while still
  // in INIT skips OnStop, and a later Start is refused.
  if (std::exchange(m_status, SkillElementStatus::ELEM_STATUS_STOP) == SkillElementStatus::ELEM_STATUS_RUN)
    OnStop();
}

void SkillElementHandle::Destroy() {
  if (m_status == SkillElementStatus::ELEM_STATUS_RUN) Stop();
  OnDestroy();
}

namespace {

struct ElementKind {
  const char* name;
  void (*add)(SkillPlayData& cast, const char* name);
};

// `kElements` is a pointer to one of the lists in SkillDispData. The type of its records picks the
// MakeHandle overload, so one template serves lists of different types.
template <auto kElements>
void Add(SkillPlayData& cast, const char* name) {
  for (const auto& elemData : cast.m_dispData->*kElements) {
    if (elemData.m_triggerType != SkillElemTriggerType::TriggerTypeRange) continue;
    cast.AddElementHandle(MakeHandle(elemData), name);
  }
}

// Only active skills animate the body of their caster. The last animation that is more than a preparation decides
// how long the caster is busy.
void AddAnimations(SkillPlayData& cast, const char* name) {
  if (cast.m_skillType != SkillType::ACTIVE_SKILL) return;
  for (const SkillElemAnimation& elemData : cast.m_dispData->m_allElemAnimation) {
    if (elemData.m_triggerType != SkillElemTriggerType::TriggerTypeRange) continue;
    SkillElementHandle* handle = cast.AddElementHandle(MakeHandle(elemData), name);
    // With the records walk, strike, prepare, where only the last has m_prepareAnim, m_animHandle
    // ends as strike. A null handle leaves the earlier choice in place.
    if (handle && !elemData.m_prepareAnim) cast.m_animHandle = handle;
  }
}

// The order of these rows is part of every battle's result.
constexpr ElementKind kElementKinds[] = {
    {"SkillAnimationHandle", AddAnimations},
    {"SkillRuleEventHandle", Add<&SkillDispData::m_allRuleEvent>},
    {"SkillShootPointHandle", Add<&SkillDispData::m_allElemShootPoint>},
    {"SkillBulletHandle", Add<&SkillDispData::m_allElemBullet>},
    {"SkillTranslateHandle", Add<&SkillDispData::m_allElemTranslate>},
    {"SkillBuffHandle", Add<&SkillDispData::m_allElemBuff>},
    {"SkillRotateHandle", Add<&SkillDispData::m_allElemRotate>},
    {"SkillSummonNpcHandle", Add<&SkillDispData::m_allElemSummonNpc>},
    {"SkillSummonDropItemHandle", Add<&SkillDispData::m_allElemSummonDropItem>},
    {"SkillLightChainHandle", Add<&SkillDispData::m_allElemLightChain>},
    {"SkillEffectHandle", Add<&SkillDispData::m_allElemEffect>},
    {"SkillLineEffectHandle", Add<&SkillDispData::m_allElemLineEffect>},
    {"SkillSoundHandle", Add<&SkillDispData::m_allElemSound>},
    {"SkillHideObjHandle", Add<&SkillDispData::m_AllElemHideObj>},
    {"SkillClearHandle", Add<&SkillDispData::m_allElemClear>},
    {"SkillFindTargetHandle", Add<&SkillDispData::m_AllElemTargetFinds>},
    {"SkillFocusLaserHandle", Add<&SkillDispData::m_AllElemFocusLaser>},
    {"SkillBrocastHandle", Add<&SkillDispData::m_allElemBrocast>},
};

}  // namespace

void CreateSkillElemHandle(SkillPlayData& cast) {
  for (const ElementKind& kind : kElementKinds) kind.add(cast, kind.name);
}

}  // namespace BattleCore
