#include "client/actor/actor_manager.h"

#include "battle/actor/actor_entity.h"
#include "client/effect/effect_sys.h"
#include "core/singleton/game_parts.h"
#include "engine/scene/layer_names.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/game_event.h"
#include "game/text/param_config_mgr.h"

using BattleCore::ActorEntity;
using BattleCore::ActorEntityType;
using BattleCore::EntityTypeDefine;
using BattleCore::EntityVisualFactory;
using BattleCore::IEntityVisual;

namespace {
Handle<Node> MakeRoot(std::string_view name) {
  Node* root = new Node(std::string(name));
  root->Layer = LayerByName("Effect");
  root->EnterScene(true);
  return root;
}

Color Faded() {
  const float part = ParamConfigMgr::Instance().GetFloatParam(ResDef::FuncIdDef::BattleDragMonsterAlphaVal);
  const auto value = static_cast<uint8_t>(255 * part);
  return {value, value, value, value};
}
}  // namespace

bool ActorManager::OnInit() {
  GameEvent::AddListener<&ActorManager::FreeAllFakeDisplay>(IBattleLogicEvent_Event::OnLevelInitPlantFin, this);
  return true;
}

void ActorManager::Register(EntityVisualFactory& factory) {
  using enum EntityTypeDefine;
  for (EntityTypeDefine type : {EntityMonster, EntityPlayer, EntityPlant, EntityAoShu, EntityPet}) {
    factory.RegVisualFactory(type, EntityVisualFactory::Alloc::Of<&ActorManager::Create>(this),
                             EntityVisualFactory::Free::Of<&ActorManager::Free>(this));
  }
}

IEntityVisual* ActorManager::Create(EntityTypeDefine, BattleCore::Entity& entity) {
  if (!m_root) m_root = MakeRoot("HeroActorRoot");
  GameActor& actor = GameActor::Create(static_cast<ActorEntity&>(entity), *m_root);
  m_dictAllActor[actor.ActorID()] = &actor;
  OnActorCreate(actor);
  if (actor.ActorType() == ActorEntityType::eMonster && EffectSys::Instance().IsDraggingBlock) {
    actor.Model().SetShade(Faded());
  }
  return &actor;
}

void ActorManager::Free(EntityTypeDefine, IEntityVisual* visual) {
  GameActor* actor = static_cast<GameActor*>(visual);
  m_dictAllActor.Remove(actor->ActorID());
  Destroy(actor->GetNode());
}

Handle<GameActor> ActorManager::GetActorByEntity(BattleCore::ActorRef entity) const {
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

void ActorManager::SetMonstersFaded(bool isFaded) {
  EffectSys::Instance().IsDraggingBlock = isFaded;
  for (GameActor* monster : GetAllActorByType(ActorEntityType::eMonster)) {
    monster->Model().SetShade(isFaded ? Faded() : Color());
  }
}

void ActorManager::MakeFakeDisplay() {
  FreeAllFakeDisplay();
  m_fakeRoot = MakeRoot("FakeDestroyMgrRoot");
  for (ActorEntityType type : {ActorEntityType::eGamePlayer, ActorEntityType::ePlant, ActorEntityType::ePet}) {
    for (GameActor* actor : GetAllActorByType(type)) actor->LeaveDisplay(*m_fakeRoot);
  }
}

void ActorManager::FreeAllFakeDisplay() { Destroy(std::exchange(m_fakeRoot, nullptr).Get()); }

void InGame_battle_actor() { AddSystem<ActorManager>(); }
