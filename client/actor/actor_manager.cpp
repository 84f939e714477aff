#include "client/actor/actor_manager.h"

#include "battle/actor/actor_entity.h"
#include "core/singleton/game_parts.h"
#include "engine/scene/layer_names.h"

using namespace BattleCore;

void ActorManager::Register(EntityVisualFactory& factory) {
  using enum EntityTypeDefine;
  for (EntityTypeDefine type : {EntityMonster, EntityPlayer, EntityPlant, EntityAoShu, EntityPet}) {
    factory.RegVisualFactory(type, EntityVisualFactory::Alloc::Of<&ActorManager::Create>(this),
                             EntityVisualFactory::Free::Of<&ActorManager::Free>(this));
  }
}

IEntityVisual* ActorManager::Create(EntityTypeDefine, Entity& entity) {
  if (!m_root) {
    Node* root = new Node("HeroActorRoot");
    root->Layer = LayerByName("Effect");
    root->EnterScene(true);
    m_root = root;
  }
  GameActor& actor = GameActor::Create(static_cast<ActorEntity&>(entity), *m_root);
  m_dictAllActor[actor.ActorID()] = &actor;
  OnActorCreate(actor);
  return &actor;
}

void ActorManager::Free(EntityTypeDefine, IEntityVisual* visual) {
  GameActor* actor = static_cast<GameActor*>(visual);
  m_dictAllActor.Remove(actor->ActorID());
  Destroy(actor->GetNode());
}

Handle<GameActor> ActorManager::GetActorByEntity(ActorRef entity) const {
  return entity ? GetActorByID(entity->ActorID) : nullptr;
}

Handle<GameActor> ActorManager::GetPlayerActorByPlayerId(uint64_t playerId) const {
  for (GameActor* actor : GetAllActorByType(ActorEntityType::eGamePlayer)) {
    if (actor->Entity().OwnActorID == playerId) return actor;
  }
  return nullptr;
}

std::vector<GameActor*> ActorManager::GetAllActorByType(ActorEntityType type) const {
  std::vector<GameActor*> found;
  for (const auto& [id, actor] : m_dictAllActor) {
    if (actor && actor->ActorType() == type) found.push_back(actor.Get());
  }
  return found;
}

std::vector<GameActor*> ActorManager::GetActorsByCfgIdWithType(ActorEntityType type, uint32_t configId,
                                                               uint64_t playerId) const {
  std::vector<GameActor*> found = GetAllActorByType(type);
  std::erase_if(found, [&](const GameActor* actor) {
    const ActorEntity& entity = actor->Entity();
    return entity.ActorConfigId() != configId || (playerId != 0 && entity.OwnActorID != playerId);
  });
  return found;
}

void InGame_battle_actor() { AddSystem<ActorManager>(); }
