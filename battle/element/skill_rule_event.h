// What a rule event does when it is triggered: it chooses targets or places, and triggers the caster's waiting
// elements for them, as if a shot had hit there. Used by the elements of a cast and by those that wait.
#pragma once

#include <optional>

#include "battle/frame/timer.h"
#include "battle/shot/skill_triggle_shoot_data.h"

namespace BattleCore {

class SkillPlayData;
class SkillRepeatMgr;
struct SkillElemRuleEvent;

// Comes from a pool. When its element ends, it still triggers the rest of a sequence before it goes back.
class SkillRuleEventHandleComm : public FMemPoolObject {
 public:
  void Init(ActorEntity& caster, uint32_t skillId, const SkillElemRuleEvent& elemData);
  void LetGo();

  // False when nothing was triggered. `cdTime`: the new cool-down of a skill that selects enemies again and again.
  bool Trigger(SkillPlayData* cast, FP cdTime, TSVector centerPos);
  bool Trigger(SkillPlayData* cast, FP cdTime = 0) { return Trigger(cast, cdTime, GetcenterPos(nullptr, {})); }
  // The place around which it searches after a shot or a kill.
  TSVector GetcenterPos(const SkillTriggleShootData* shoot, ActorRef killTarget) const;

  // The place is handed on with the next shots.
  void SettrigleRuleEventPos(TSVector pos) { m_selectShootData.m_trigleRuleEventPos = pos; }
  // This actor is chosen only when there is no other one.
  void SettrigleRuleEventIgnoreActor(ActorEntity& actor);

 private:
  struct Busy;

  BattleContext& Context() const;
  SkillRepeatMgr& RepeatMgr() const;
  void TriggerHitLockTarget(const SkillPlayData* cast);
  void TriggerHitGroundEvent(const SkillPlayData* cast);
  std::optional<TSVector> GroundCenter(const SkillPlayData* cast) const;
  void HitGround();
  void HitGroundInSequence();
  bool TriggerSelectEnemy(TSVector centerPos);
  void SearchTarget(TSVector centerPos, OrderedList<ActorEntity*>& result);
  void Search(TSVector centerPos, int32_t count, bool ignoreDis, OrderedList<ActorEntity*>& result);
  void TriggerShootEvent();
  void TriggerSelfEvent();

  ActorRef m_caster;
  uint32_t m_skillId = 0;
  const SkillElemRuleEvent* m_elemData = nullptr;
  bool m_isLetGo = false;
  int32_t m_busy = 0;  // how many of its functions are running

  FP m_lastTriggerTime;
  int32_t m_counterTriggerCnt = 0;
  OrderedList<ActorEntity*> m_listIgnoreList;
  SkillTriggleShootData m_selectShootData;
  // A sequence of targets:
  FTimer m_triggerShootEvent;
  OrderedList<ActorEntity*> m_listTarget;
  int32_t m_triggerShootId = 0;
  // A sequence of places:
  FTimer m_fireSeqTimer;
  int32_t m_groundCount = 0;
  TSVector m_groundCenter;
};

}  // namespace BattleCore
