// The events of an actor, by name. Components, buff behaviours and bullets listen to them; views have events of
// their own (entity.h).
//   actor.Event.ActorHpChg.Send(percent, isDecrease);
#pragma once

#include "battle/actor/actor_event.h"
#include "battle/actor/actor_ref.h"
#include "battle/num/big_number.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

class BattleContext;
class BufferItem;
struct DamageInfo;
struct MoveCmptParam;
struct SkillImpactData;
struct SkillImpactSource;
enum class ActorStateEvent : int32_t;
enum class ActorStateID : int32_t;
enum class SkillCDStatus : int32_t;

struct UseActiveSkillEventParam {
  bool isZhaoShi = false;
  bool haveDest = false;
  TSVector destPos = {};
};

class ActorEntityEventDispatcher {
 public:
  explicit ActorEntityEventDispatcher(BattleContext& context) : m_context(context) {}

  // Removes the owner's listeners of all events.
  void RemoveAllListenerByOwner(const void* owner) {
    for (ActorEventBase* event = m_events; event; event = event->m_next) event->RemoveAllListenerByOwner(owner);
  }

 private:
  friend class ActorEventBase;
  BattleContext& m_context;
  ActorEventBase* m_events = nullptr;

 public:
// Declares an event of this name, with the types of its values.
#define EVENT(name, ...) \
  ActorEvent<__VA_ARGS__> name { *this, #name }

  // Orders to the actor.
  EVENT(CtrlMoveToPos, MoveCmptParam&);
  EVENT(ActorCtrlMove, bool);               // start or stop
  EVENT(ActorCtrlMoveDir, bool, uint32_t);  // the player steers: on or off, hundredths of a degree
  EVENT(ActorStateEvent, BattleCore::ActorStateEvent);

  // Its state.
  EVENT(ActorStateChanged, ActorStateID, ActorStateID);  // the old state, the new state
  EVENT(ActorBuffStateChange, int32_t, bool);            // the buff state; whether it was set or cleared
  EVENT(ActorMoveSpeedChanged);
  EVENT(ActorCanMoveChanged);
  EVENT(ActorHpChg, FP, bool);  // share of hit points that is left; whether they fell
  EVENT(ActorShiledChanged, BigNumber, BigNumber);
  EVENT(ActorNoDeathCountChange, int32_t, int32_t);
  EVENT(ActorInvincibleDeathChanged, int32_t, int32_t);
  EVENT(ActorExpLevelChg, int32_t, int32_t);

  // Hits. SkillImpacted is told to the target, then SkillImpact to the caster.
  EVENT(SkillImpacted, ActorRef, DamageInfo&, const SkillImpactData&, const SkillImpactSource&);  // by the caster
  EVENT(SkillImpact, ActorRef, DamageInfo&, const SkillImpactData&, const SkillImpactSource&);    // on the target
  EVENT(ProcessDamage, ActorRef, DamageInfo&, const SkillImpactData&, const SkillImpactSource&);  // by the caster
  EVENT(SkillImpactedMiss, ActorRef);                                                             // by the caster
  EVENT(KillEntity, ActorRef, uint32_t, int32_t);  // to the killer: victim, skill, shoot id

  // Buffs, by their ids.
  EVENT(ActorBuffAdd, BufferItem&);
  EVENT(ActorBuffRmv, int32_t);
  EVENT(BuffImpactInvsible, bool);  // whether the actor can't be seen; nothing sends it
  EVENT(SendRemoveBuff, int32_t);
  EVENT(SendBuffStackNumChange, int32_t, int32_t);

  // Skills, by their ids.
  EVENT(UseActiveSkill, uint32_t, const UseActiveSkillEventParam&);
  EVENT(ActorSkillPlay, uint32_t);
  EVENT(ActorSkillDurationChange, uint32_t, FP);
  EVENT(ActorSkillCDStatusChange, uint32_t, SkillCDStatus, SkillCDStatus);
#undef EVENT
};

}  // namespace BattleCore
