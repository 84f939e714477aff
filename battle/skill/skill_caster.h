// Casts the skills of an actor: decides whether it may now, at whom, and what runs meanwhile. An active skill
// keeps its caster busy until its front phase is over; any number of other skills run beside it.
#pragma once

#include <memory>
#include <optional>

#include "battle/actor/actor_entity_cmpt.h"
#include "battle/shot/skill_repeat_mgr.h"
#include "battle/skill/skill_auto_caster_helper.h"
#include "battle/skill/skill_cd_ctrl.h"
#include "battle/skill/skill_gcd_mgr.h"
#include "battle/skill/skill_play_data.h"
#include "battle/skill/sub_skill_mgr.h"

namespace BattleCore {

struct SkillImpactData;
struct SkillImpactSource;
enum class ActorStateID : int32_t;

class SkillCaster : public ActorEntityCmpt {
 public:
  explicit SkillCaster(ActorEntity& actor);
  ~SkillCaster() override;

  struct Options {
    bool forceCaster = false;  // wait for the end of the present cast
    bool checkCd = true;
    bool isZhaoShi = false;  // a shot of the weapon
  };
  // True when the skill began, or runs already and counts once more. Without a target the skill looks for one.
  bool PlaySkill(uint32_t skillId, ActorRef target, Options options);
  bool PlaySkill(uint32_t skillId, ActorRef target = {}) { return PlaySkill(skillId, target, Options()); }
  // Casts an active skill without mana and without a cool-down.
  void PlaySkillToDestPosition(uint32_t skillId, TSVector destPosition);
  void StopSkill();  // the present cast
  void StopAllSkill();

  uint32_t CurrSkillId() const { return m_currPlayData ? m_currPlayData->m_skillId : 0; }
  SkillPlayData* GeSkillPlayDataBySkillId(uint32_t skillId) const;
  // Where the player aims by hand: this place goes before all targets that the hero finds.
  std::optional<TSVector> ShootPoint;
  bool TryGetShootPoint(TSVector& targetPos) const;
  // The target that the skill found last.
  ActorRef GetLockActorEntity(uint32_t skillId) const { return m_lockActorEntities.Get(skillId); }
  bool AttachSkillHasTarget() const { return m_attachSkillHasTarget; }
  // The skill's elements, with those of all its sub-skills. They stay until the battle ends.
  const SkillDispData& GetSkillDispData(uint32_t skillDispID) const;

  SubSkillMgr SubSkills;
  void AddAutoCasterHelper();
  SkillAutoCasterHelper* AutoCaster() const { return m_skillAutoCasterHelper.get(); }  // null until added
  SkillRepeatMgr& RepeatMgr() { return m_repeatSkillMgr; }
  SkillGCDMgr& GCD() { return m_gcdMgr; }
  // Called when a target died of the skill.
  void OnKillTarget(uint32_t skillId, int32_t shootId, ActorRef target, int32_t magicType, int32_t buffId);

  // Cool-downs. A skill has one from its first cast on; without one, nothing happens and all answers are 0.
  bool IsSkillInCD(uint32_t skillId) const;
  FP GetSkillCD(uint32_t skillId) const;
  FP GetSkillCDPercent(uint32_t skillId) const;  // left, 0 to 1
  FP GetSkillDurationTime(uint32_t skillId) const;
  SkillCDCtrl* GetSkillCdCtrl(uint32_t skillId) const { return m_skillCdCtrls.Get(skillId); }
  void SwitchSkillCDStatus(uint32_t skillId, SkillCDStatus status);
  void ResetCD(uint32_t skillId);
  // Shortens cool-downs. Does nothing to skills that can't be shortened.
  void ReduceCDTime(uint32_t skillId, FP reduceTime);
  void ReduceCDPercentTime(uint32_t skillId, FP percent);
  void ReduceAllCDTime(FP reduceTime);
  void ReduceAllCDPercentTime(FP percent);

 protected:
  void Awake() override;
  void FixedUpdate(FP deltaTime) override;
  void OnDestroy() override;
  void OnVisualReady() override;

 private:
  struct WaitingSkill {
    uint32_t skillId = 0;
    bool isZhaoShi = false;
  };

  void OnActorStateChange(ActorStateID oldState, ActorStateID newState);
  void OnSkillImpacted(ActorRef caster, DamageInfo& damage, const SkillImpactData& impact,
                       const SkillImpactSource& source);
  void OnSkillDurationChange(uint32_t skillId, FP duration);
  void OnHpChange(FP hpPercent, bool isDecrease);

  bool PlayAttachSkill(const SkillBaseConfg& skill, ActorRef target);
  bool PlayActiveSkill(const SkillBaseConfg& skill, ActorRef target, Options options);
  ActorRef SearchTargetByRuleHandle(const SkillBaseConfg& skill);
  SkillPlayData* AllocPlayData(const SkillBaseConfg& skill);
  const SkillElemAnimation* MainAnimation(const SkillBaseConfg& skill, const SkillDispData& dispData) const;
  bool EnterSkillState();
  void DoPlaySkill(SkillPlayData& cast, ActorRef target, bool isZhaoShi);
  void BeginActiveSkill(SkillPlayData& cast, bool isZhaoShi);
  void SetCurrPlayData(SkillPlayData* cast);

  void AutoShoot();
  void CheckRunningSkill();
  void UpdateAimRotate(SkillPlayData& cast);
  void CheckWaitRunSkill();
  void ForceStopSkill(SkillPlayData& cast);

  void DoTriggleEvent(SkillPlayData& cast, SkillTriggleEvent event);
  bool RunHandles(SkillPlayData& cast, SkillTriggleEvent event);
  bool CheckTriggleEvent(const SkillPlayData& cast, const SkillTriggleParam& trigger, SkillTriggleEvent event,
                         FP runTime) const;

  void CostMpAndAddCD(const SkillBaseConfg& skill);
  FP PlayingTime(const SkillBaseConfg& skill) const;
  void UpdateSkillCD(const SkillBaseConfg& skill, SkillCDCtrl& cdCtrl, bool isFirst);
  void CheckSkillCDStatus();
  bool CanShortenCD(uint32_t skillId) const;

  OrderedList<SkillPlayData*> m_listRunPlay;
  SkillPlayData* m_currPlayData = nullptr;  // keeps the actor busy
  WaitingSkill m_waitNextSkill;             // begins when the present cast lets the actor go
  std::unique_ptr<SkillAutoCasterHelper> m_skillAutoCasterHelper;
  SkillRepeatMgr m_repeatSkillMgr;
  SkillGCDMgr m_gcdMgr;
  FlatMap<uint32_t, SkillCDCtrl*> m_skillCdCtrls;
  OrderedList<SkillCDCtrl*> m_listAllCdCtrls;
  FlatMap<uint32_t, ActorRef> m_lockActorEntities;
  bool m_attachSkillHasTarget = false;
};

}  // namespace BattleCore
