// One element of a skill that waits for events: a hit, a kill, a lost hit point. It is made with the first cast of
// the skill and answers for as long as its actor lives, and until the last bullet of that actor has gone. Elements
// that run by the clock of a cast are in skill_element_handle.h. ARCHITECTURE.md tells how to add a kind.
#pragma once

#include <memory>
#include <string>

#include "battle/actor/actor_ref.h"
#include "battle/config/skill.h"
#include "battle/display/trigger.h"
#include "battle/num/ts_vector.h"
#include "battle/shot/skill_triggle_shoot_data.h"

namespace BattleCore {

class BattleContext;
class Bullet;
class SkillPlayData;
class SkillRepeatMgr;
class SkillRepeatPlayData;
struct SkillElemAnimation;
struct SkillElemBrocast;
struct SkillElemBuff;
struct SkillElemBullet;
struct SkillElemClear;
struct SkillElemEffect;
struct SkillElemFocusLaser;
struct SkillElemHideObj;
struct SkillElemKnockOff;
struct SkillElemLightChain;
struct SkillElemRuleEvent;
struct SkillElemSeckill;
struct SkillElemShootPoint;
struct SkillElemSound;
struct SkillElemSummonDropItem;
struct SkillElemSummonNpc;
struct SkillElemTranslate;

// A shot has met the ground, a wall or the end of its way. Good for the one call that tells it.
struct HitWallTriggerData {
  int32_t shootId = 0;
  int32_t wallLayer = 0;
  TSVector hitPos;
  TSVector hitNormal;
  TSVector hitInDir;
  Bullet* m_hitBullet = nullptr;  // may be none
};

class SkillElementRepeatHandle {
 public:
  virtual ~SkillElementRepeatHandle() = default;
  SkillElementRepeatHandle(const SkillElementRepeatHandle&) = delete;
  SkillElementRepeatHandle& operator=(const SkillElementRepeatHandle&) = delete;

  void Init(SkillRepeatPlayData& playData, const SkillBaseConfg& skill);
  void Destroy();

  SkillElemTriggerType TriggerType() const { return m_triggerType; }
  const SkillRepeatTriggleParam& Trigger() const { return m_trigger; }
  uint32_t ElemDataGid() const { return m_elemDataGid; }  // of the record
  uint32_t SkillId() const { return m_skillId; }
  // What is wrong with the record. Empty when nothing is.
  virtual std::string CheckElementConfig() const { return {}; }
  // Whether enough time has passed since the last shot it answered, and for how many targets it may. The time of
  // an answer counts from here.
  bool CheckShootTriggleTime(int32_t& triggleCount);

  // The events. A kind answers those that it overrides. They are told by the manager, which has looked at the
  // conditions of the trigger; the actor himself may be gone by then.
  virtual void OnShootTarget(const SkillTriggleShootData& /*shoot*/, int32_t /*triggleCount*/) {}
  virtual void OnKillTarget(ActorRef /*target*/) {}
  virtual void OnKilled() {}  // the actor himself
  virtual void OnTranslateStart() {}
  virtual void OnTranslateFinish() {}
  virtual void OnHitScene(const HitWallTriggerData& /*hit*/) {}
  virtual void OnSelfTrigger() {}
  virtual void OnPlaySkill(SkillPlayData& /*cast*/) {}  // another skill of the actor
  virtual void TriggerBulletSelfEvent(Bullet& /*bullet*/, uint8_t /*triggerId*/) {}
  virtual void OnHitted() {}
  virtual void OnSkillDurationChange(FP /*duration*/) {}
  virtual void TriggerHpChange() {}
  virtual void TriggerBulletCreate() {}

  int32_t HpTriggleCount = 0;       // answers to lost hit points
  int32_t m_counterTriggerCnt = 0;  // shots since the last answer

 protected:
  template <class Elem>
  explicit SkillElementRepeatHandle(const Elem& elemData)
      : m_triggerType(elemData.m_triggerType),
        m_trigger(elemData.m_triggleRepeat),
        m_elemDataGid(elemData.m_gid) {}

  virtual void OnInit() {}
  virtual void OnDestroy() {}  // takes back every timer and listener

  BattleContext& Context() const;
  // What an element does may end it: ask before you begin a timer.
  bool IsDestroyed() const { return m_isDestroyed; }
  ActorRef Caster() const;
  // Of the skill, while one runs.
  SkillPlayData* CurrentCast() const;
  // Some skills don't care about attributes.
  FP GetAttrUpdateVal(FP value) const { return m_skill->NotAffectByAttr == 1 ? FP::Zero : value; }
  // The error of an element whose own hits, told with this shoot id, would set it off again and again.
  std::string CheckShootId(int32_t producedShootId, bool hitsScene = false) const;
  // Misses, deaths and plain hits count only when the trigger says so.
  bool CanTriggerTarget(const SkillShootTargetData& target) const;
  // The first targets of the shot, as many as may be answered. The answer may end the shot itself.
  template <class F>
  static void ForEachTarget(const SkillTriggleShootData& shoot, int32_t triggleCount, F&& answer) {
    for (int32_t i = 0; i < triggleCount && i < shoot.m_listTarget.Count(); ++i) {
      answer(SkillShootTargetData(shoot.m_listTarget[i]));
    }
  }

  uint32_t m_handleGID = 0;
  uint32_t m_skillId = 0;
  const SkillBaseConfg* m_skill = nullptr;
  SkillRepeatPlayData* m_ownPlayData = nullptr;
  SkillRepeatMgr* m_repeatMgr = nullptr;

 private:
  SkillElemTriggerType m_triggerType;
  const SkillRepeatTriggleParam& m_trigger;
  uint32_t m_elemDataGid;
  bool m_isDestroyed = false;
  FP m_shootTriggleTime = -FP::MaxValue;  // of the last answer to a shot
};

// Base of each kind. The record stays as long as the battle.
template <class Elem>
class SkillTemplateRepeatHandle : public SkillElementRepeatHandle {
 public:
  explicit SkillTemplateRepeatHandle(const Elem& elemData)
      : SkillElementRepeatHandle(elemData), m_elemData(elemData) {}

 protected:
  const Elem& m_elemData;
};

// One for each kind, beside its class.
using SkillElementRepeatHandlePtr = std::unique_ptr<SkillElementRepeatHandle>;
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemRuleEvent& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemShootPoint& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemAnimation& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemBullet& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemTranslate& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemBuff& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemSound& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemEffect& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemSummonNpc& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemSummonDropItem& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemLightChain& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemClear& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemHideObj& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemKnockOff& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemBrocast& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemSeckill& elemData);
SkillElementRepeatHandlePtr MakeRepeatHandle(const SkillElemFocusLaser& elemData);

}  // namespace BattleCore
