// All actors of the battle that is seen.
#pragma once

#include <vector>

#include "base/dict.h"
#include "client/actor/actor_bind_transform_pool.h"
#include "client/actor/game_actor.h"
#include "core/singleton/logic_sys.h"

class ActorManager : public BaseLogicSys<ActorManager> {
 public:
  bool OnInit() override;
  void OnLateUpdate() override { ActorBindTransformPool::LateLoop(); }
  // For the battles to come.
  void Register(BattleCore::EntityVisualFactory& factory);

  // Those who show more of an actor add their components to it.
  static inline Event<GameActor&> OnActorCreate;

  // None when there is no such actor.
  Handle<GameActor> GetActorByID(uint32_t actorID) const { return m_dictAllActor.Get(actorID); }
  Handle<GameActor> GetActorByEntity(BattleCore::ActorRef entity) const;
  Handle<GameActor> GetPlayerActorByPlayerId(uint64_t playerId) const;
  std::vector<GameActor*> GetAllActorByType(BattleCore::ActorEntityType type) const;
  // Of any owner with 0.
  std::vector<GameActor*> GetActorsByCfgIdWithType(BattleCore::ActorEntityType type, uint32_t configId,
                                                   uint64_t playerId = 0) const;

  // While the player drags over a boss with its crowd: they fade, and nothing new covers the board.
  void SetMonstersFaded(bool isFaded);
  // Before a stage is left for the next one: heroes, plants and pets stay in sight until their own plants stand
  // there.
  void MakeFakeDisplay();
  bool HasFakeDisplay() const { return m_fakeRoot.Get() != nullptr; }
  void FreeAllFakeDisplay();

 private:
  BattleCore::IEntityVisual* Create(BattleCore::EntityTypeDefine type, BattleCore::Entity& entity);
  void Free(BattleCore::EntityTypeDefine type, BattleCore::IEntityVisual* visual);

  Handle<Node> m_root, m_fakeRoot;
  Dict<uint32_t, Handle<GameActor>> m_dictAllActor;
};
