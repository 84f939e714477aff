// Owns all actors of a battle: makes them, updates them in each frame, and removes the dead. An actor's memory
// stays until the battle ends (actor_ref.h).
#pragma once

#include "battle/actor/actor_entity.h"
#include "battle/core/battle_system.h"
#include "battle/num/multi_list.h"

namespace BattleCore {

class ActorPhysics;
class AISearchTargetHelper;
class FindTargetHelper;

class ActorEntityMgr : public BattleSystem {
 public:
  explicit ActorEntityMgr(Battle& battle);
  ~ActorEntityMgr() override;

  // With `actorID` 0 it gets the next free id. Null when the kind is unknown, or the actor can't be made.
  ActorEntity* CreateActorEntity(ActorEntityCreateData createData, uint32_t actorID = 0);
  // False when the actor is destroyed already.
  bool DestroyActor(ActorEntity& actor);

  void FixedUpdate() override;
  void FlushVisualEvent() override;
  void OnDestroy() override;

  // Listeners are called in the order in which they were added. The killer may be null.
  Event<ActorEntity&> OnActorCreate;
  Event<ActorEntity&> OnActorDestroy;
  Event<ActorEntity&> OnActorDieAction;
  Event<ActorRef, ActorEntity&> OnActorKillAction;

  void OnActorDied(ActorEntity& actor);
  void OnActorRelive(ActorEntity& actor);
  void OnActorKill(ActorRef killer, ActorEntity& victim) { OnActorKillAction(killer, victim); }

  // The actual lists, in the order of creation. Dead actors are in them until they are removed.
  const OrderedList<ActorEntity*>& GetAllActors() const { return m_listActor; }
  const OrderedList<ActorEntity*>& GetAllActorsBySide(ActorEntitySide side) const;
  const OrderedList<ActorEntity*>& GetAllEnemyActors(ActorEntitySide side) const;
  void GetAllActorsBySide(const ActorEntitySideFilter& filter, FMultiList<ActorEntity*>& listResult) const;
  bool IsMoreSameSideActorAhead(ActorRef centerActor) const;

  ActorPhysics& Physics() const { return *m_actorPhysics; }
  FindTargetHelper& FindTarget() const { return *m_findTargetHelper; }
  AISearchTargetHelper& AISearchTarget() const { return *m_aiSearchTargetHelper; }

 private:
  uint32_t AllocActorId(uint32_t wantedId);
  void CheckDiedActor();

  std::vector<std::unique_ptr<ActorEntity>> m_memory;  // also destroyed ones
  FlatMap<uint32_t, ActorEntity*> m_actorDic;
  OrderedList<ActorEntity*> m_listActor;
  OrderedList<ActorEntity*> m_listSide[static_cast<int>(ActorEntitySide::SideCnt)];
  OrderedList<ActorEntity*> m_listDiedActor;
  uint32_t m_nextActorId = 1;
  std::unique_ptr<ActorPhysics> m_actorPhysics;
  std::unique_ptr<FindTargetHelper> m_findTargetHelper;
  std::unique_ptr<AISearchTargetHelper> m_aiSearchTargetHelper;
};

}  // namespace BattleCore
