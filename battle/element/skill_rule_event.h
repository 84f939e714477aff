// What a rule event does once its time has come: it picks targets or places and tells the caster's waiting
// elements of them, as if a shot had been there. Elements in a cast and waiting ones share it.
#pragma once

#include <optional>

#include "battle/frame/timer.h"
#include "battle/shot/skill_triggle_shoot_data.h"

namespace BattleCore {

class SkillPlayData;
class SkillRepeatMgr;
struct SkillElemRuleEvent;

// From a pool. An element lets go of it at its end, but targets and places that follow each other still come.
class SkillRuleEventHandleComm : public FMemPoolObject {
 public:
  void Init(ActorEntity& caster, uint32_t skillId, const SkillElemRuleEvent& elemData);
  void LetGo();

  // False when nothing came of it. `cdTime` is the new cool-down of a skill that selects enemies again and again.
  bool Trigger(SkillPlayData* cast, FP cdTime, TSVector centerPos);
  bool Trigger(SkillPlayData* cast, FP cdTime = 0) { return Trigger(cast, cdTime, GetcenterPos(nullptr, {})); }
  // Where it searches, after a shot or a kill.
  TSVector GetcenterPos(const SkillTriggleShootData* shoot, ActorRef killTarget) const;

  // Handed on with the next shots.
  void SettrigleRuleEventPos(TSVector pos) { m_selectShootData.m_trigleRuleEventPos = pos; }
  // Chosen only when nobody else is there.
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
  int32_t m_busy = 0;  // calls that are running

  FP m_lastTriggerTime;
  int32_t m_counterTriggerCnt = 0;
  OrderedList<ActorEntity*> m_listIgnoreList;
  SkillTriggleShootData m_selectShootData;
  // Targets that follow each other.
  FTimer m_triggerShootEvent;
  OrderedList<ActorEntity*> m_listTarget;
  int32_t m_triggerShootId = 0;
  // Places that follow each other.
  FTimer m_fireSeqTimer;
  int32_t m_groundCount = 0;
  TSVector m_groundCenter;
};

}  // namespace BattleCore
