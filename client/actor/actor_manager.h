// All actors of the battle that the player sees.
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
  // Takes effect for battles that begin after it.
  void Register(BattleCore::EntityVisualFactory& factory);

  // Raised for a new actor. Rooms that show more of actors add their components here.
  static inline Event<GameActor&> OnActorCreate;

  // Null when there is no such actor.
  Handle<GameActor> GetActorByID(uint32_t actorID) const { return m_dictAllActor.Get(actorID); }
  Handle<GameActor> GetActorByEntity(BattleCore::ActorRef entity) const;
  Handle<GameActor> GetPlayerActorByPlayerId(uint64_t playerId) const;
  std::vector<GameActor*> GetAllActorByType(BattleCore::ActorEntityType type) const;
  // With the `playerId` 0 actors of all players.
  std::vector<GameActor*> GetActorsByCfgIdWithType(BattleCore::ActorEntityType type, uint32_t configId,
                                                   uint64_t playerId = 0) const;

  // While the player drags over a boss with its crowd, monsters are paler, so that the board can be seen.
  void SetMonstersFaded(bool isFaded);
  // Call it before a stage is left for the next one: pictures of heroes, plants and pets stay until the actors of
  // the next stage are there.
  void MakeFakeDisplay();
  bool HasFakeDisplay() const { return m_fakeRoot.Get() != nullptr; }
  void FreeAllFakeDisplay();

 private:
  BattleCore::IEntityVisual* Create(BattleCore::EntityTypeDefine type, BattleCore::Entity& entity);
  void Free(BattleCore::EntityTypeDefine type, BattleCore::IEntityVisual* visual);

  Handle<Node> m_root, m_fakeRoot;
  Dict<uint32_t, Handle<GameActor>> m_dictAllActor;
};
