// An element of a skill that waits for events: a hit, a kill, lost hit points. It is made with the first cast of
// the skill, and works until its actor is dead and the actor's last bullet is gone. Elements that run by the time
// of a cast are in skill_element_handle.h. ARCHITECTURE.md tells how to add a kind of element.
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

// A shot has hit the ground or a wall, or has reached the end of its way. Valid only during the call.
struct HitWallTriggerData {
  int32_t shootId = 0;
  int32_t wallLayer = 0;
  TSVector hitPos;
  TSVector hitNormal;
  TSVector hitInDir;
  Bullet* m_hitBullet = nullptr;  // may be null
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
  uint32_t ElemDataGid() const { return m_elemDataGid; }  // number of the element's record
  uint32_t SkillId() const { return m_skillId; }
  // Describes a fault in the record; empty when there is none.
  virtual std::string CheckElementConfig() const { return {}; }
  // Whether enough time has passed since the last shot that the element has answered, and for how many targets it
  // may act now. This call counts as the answer.
  bool CheckShootTriggleTime(int32_t& triggleCount);

  // The events. A kind of element overrides those for which it waits. SkillRepeatMgr calls them when the
  // conditions of the trigger hold. The actor may be gone by then.
  virtual void OnShootTarget(const SkillTriggleShootData& /*shoot*/, int32_t /*triggleCount*/) {}
  virtual void OnKillTarget(ActorRef /*target*/) {}
  virtual void OnKilled() {}  // the actor was killed
  virtual void OnTranslateStart() {}
  virtual void OnTranslateFinish() {}
  virtual void OnHitScene(const HitWallTriggerData& /*hit*/) {}
  virtual void OnSelfTrigger() {}
  virtual void OnPlaySkill(SkillPlayData& /*cast*/) {}  // the actor plays another skill
  virtual void TriggerBulletSelfEvent(Bullet& /*bullet*/, uint8_t /*triggerId*/) {}
  virtual void OnHitted() {}
  virtual void OnSkillDurationChange(FP /*duration*/) {}
  virtual void TriggerHpChange() {}
  virtual void TriggerBulletCreate() {}

  int32_t HpTriggleCount = 0;       // answers to lost hit points so far
  int32_t m_counterTriggerCnt = 0;  // shots since the last answer

 protected:
  template <class Elem>
  explicit SkillElementRepeatHandle(const Elem& elemData)
      : m_triggerType(elemData.m_triggerType),
        m_trigger(elemData.m_triggleRepeat),
        m_elemDataGid(elemData.m_gid) {}

  virtual void OnInit() {}
  virtual void OnDestroy() {}  // has to remove all timers and listeners

  BattleContext& Context() const;
  // An element may end itself by what it does: check this before you begin a timer.
  bool IsDestroyed() const { return m_isDestroyed; }
  ActorRef Caster() const;
  // The running cast of the element's skill; null when there is none.
  SkillPlayData* CurrentCast() const;
  // 0 for skills that ignore attributes.
  FP GetAttrUpdateVal(FP value) const { return m_skill->NotAffectByAttr == 1 ? FP::Zero : value; }
  // An error if the element's own hits, which have this shoot id, would trigger it again and again.
  std::string CheckShootId(int32_t producedShootId, bool hitsScene = false) const;
  // Whether this target counts: misses, deaths and plain hits do so only if the trigger says so.
  bool CanTriggerTarget(const SkillShootTargetData& target) const;
  // Calls `answer` for the first `triggleCount` targets of the shot. That may end the shot itself.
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
  FP m_shootTriggleTime = -FP::MaxValue;  // when the last shot was answered
};

// The base of all kinds of elements that wait. `elemData` stays until the battle ends.
template <class Elem>
class SkillTemplateRepeatHandle : public SkillElementRepeatHandle {
 public:
  explicit SkillTemplateRepeatHandle(const Elem& elemData)
      : SkillElementRepeatHandle(elemData), m_elemData(elemData) {}

 protected:
  const Elem& m_elemData;
};

// Each kind has such a function, in the file of its class.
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
