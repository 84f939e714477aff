/*
 * Builds what is seen of a battle actor and keeps it in step with the entity. Create makes the
 * display with its points and model, binds the node to the entity, sorts it, loads the figure and
 * then adds the components of its kind. Events of the entity arrive in OnEntityEvent, which
 * updates the actor and then tells the listeners. The actor's node keeps the place from the
 * battle, while home, lift and aside move just the display root below it, so they don't disturb
 * the binder.
 */
#include "client/actor/game_actor.h"

#include <cmath>
#include <span>

#include "battle/actor/actor_entity.h"
#include "battle/display/avatar_define.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "client/actor/actor_kinds.h"
#include "client/actor/entity_transform_binder.h"
#include "client/battle/place/battle_core_util.h"
#include "engine/ui/canvas.h"
#include "engine/ui/sorting_layer.h"
#include "game/event/IBattleLogicEvent.h"
#include "game/event/game_event.h"
#include "game/player/actor_helper.h"
#include "game/text/param_config_mgr.h"

using BattleCore::ActorEntityType;
using BattleCore::AvatarDefine;
using BattleCore::BattleLevelLogicType;
using BattleCore::DummyPoint;
using enum BattleCore::EntityVisualEvent;

namespace {

// A glide lasts longer than one battle step, so the next Sync usually comes before the node
// arrives and the walk doesn't stutter. With 30 steps a second it takes 1.5 / 30 = 0.05 seconds.
constexpr float kSmoothFrames = 1.5f;
constexpr int32_t kOrderOfPlayers = 49;
constexpr float kOrdersInDepth = 100;
const Vec3 kFlatOnTheBoard{90, 0, 0};

}  // namespace

GameActor& GameActor::Create(BattleCore::ActorEntity& entity, Node& parent) {
  Node* root = new Node(entity.name(), &parent);
  GameActor& actor = root->Add<GameActor>();
  // These three fields come first because MakeDisplay, Follow and Sort read them: the type decides
  // on points, turning and sorting, and m_isSelf on the flip.
  actor.m_entity = &entity;
  actor.m_type = entity.ActorType();
  actor.m_isSelf = ActorHelper::IsSelfRoleId(entity.OwnActorID);
  actor.MakeDisplay();
  actor.Follow();
  actor.Sort();
  const ActorLook look = LookOf(entity);
  if (look.Model != 0) actor.m_model->RefreshModelInfo(look.Model, look.Weapon);
  // This comes last, so that the components find the points, the model and the binder in place.
  AddKindCmpts(actor);
  return actor;
}

// Runs again in LeaveDisplay and then replaces m_displayRoot and m_model. The new model has no
// figure until RefreshModelInfo is called on it.
void GameActor::MakeDisplay() {
  m_displayRoot = new Node("DisplayRoot", GetNode());
  MakePoints();
  Node* modelRoot = new Node("ActorModelRoot", m_displayRoot.Get());
  modelRoot->Rotation = Quat::FromEuler(kFlatOnTheBoard);
  m_model = &modelRoot->Add<ActorModel>();
  m_model->IsDisplayFlipY = IsDisplayFlipY();
}

// The old root goes to the keeper with its points and model. The handles then lead to a fresh
// display, so later calls on the actor don't reach the picture.
void GameActor::LeaveDisplay(Node& keeper) {
  m_displayRoot->SetParent(&keeper);
  MakeDisplay();
}

uint32_t GameActor::ActorID() const { return m_entity->ActorID; }

void GameActor::Follow() {
  m_binder = &GetNode()->Add<EntityTransformBinder>();
  const bool isMonster = m_type == ActorEntityType::eMonster;
  m_binder->Bind(*m_entity, m_entity->Context().deltaTime.AsFloat() * kSmoothFrames,
                 isMonster ? EntityTransformBinder::Turn::AsItWalks : EntityTransformBinder::Turn::Never);
}

// On the board up is along z. Actors of a player on the other side of the board are mirrored there: for the battle
// their heads are where players see their feet.
void GameActor::MakePoints() {
  // What can be hit of large monsters is much higher than their figures, on which flashes and flames belong.
  const BattleCore::ActorConfigData& body = m_entity->ConfigData;
  // With a capsule of 3 and a show scale of 1.2 the height is 1.2, which puts the breast at 0.6.
  const float height = std::min(body.RuntimeCapusHeight, body.ModelShowScale).AsFloat();
  const struct {
    DummyPoint point;
    float height;
  } kPoints[] = {{DummyPoint::DM_ACTOR_S_ROOT, 0},
                 {DummyPoint::DM_ACTOR_S_BREAST, height / 2},
                 {DummyPoint::DM_ACTOR_S_HEAD, height},
                 // Only heroes have the points from here on.
                 {DummyPoint::DM_CORE_S_ROOT, 0},
                 {DummyPoint::DM_ULTRAWEAPON1_S_ROOT, 0},
                 {DummyPoint::DM_ULTRAWEAPON2_S_ROOT, 0}};
  const bool isHero = m_type == ActorEntityType::eGamePlayer;
  // The order of the table matters: whoever isn't a hero gets its first three rows, so a point for
  // all actors has to stand before the core.
  for (const auto& [point, above] : std::span(kPoints).first(isHero ? 6 : 3)) {
    Node* node = new Node(AvatarDefine::GetDummyPointName(static_cast<int32_t>(point)), m_displayRoot.Get());
    node->SetPosition({0, 0, above});
  }
  if (!IsDisplayFlipY()) return;
  // For a monster of height 1.2 the root moves to -1.2, which brings its head point to the actor's
  // own place.
  m_home = isHero ? TeamPlayerModelOffsetY(m_entity->Context().logic->LogicType()) : -height;
  PlaceDisplayRoot();
}

bool GameActor::IsDisplayFlipY() const { return !m_isSelf && m_entity->Context().logic->IsNeedCheckFlipY(); }

float GameActor::TeamPlayerModelOffsetY(BattleLevelLogicType type) {
  using Id = ResDef::FuncIdDef;
  const bool isHell = type == BattleLevelLogicType::TeamHellType;
  return ParamConfigMgr::Instance().GetFloatParam(isHell ? Id::TeamHellPlayerModelOffsetY
                                                         : Id::TeamPlayerModelOffsetY);
}

// Searches by name at each call instead of keeping nodes, so it also finds those of a display root
// made later.
Node* GameActor::Point(DummyPoint point) const {
  const std::string name = AvatarDefine::GetDummyPointName(static_cast<int32_t>(point));
  return name.empty() ? nullptr : m_displayRoot->FindBelow(name);
}

Vec3 GameActor::PointPosition(DummyPoint point) const {
  const Node* node = Point(point);
  return (node ? node : GetNode())->WorldPosition();
}

void GameActor::OnEntityEvent(EventId event, const BattleCore::VisualParam& param) {
  if (event == BASE_TRANSFROM_CHANGE && !m_entity->IsDied()) {
    m_binder->Sync();
    // Only the order of monsters depends on their place; the other types have a fixed one.
    if (m_type == ActorEntityType::eMonster) Sort();
  } else if (event == BASE_TRANSFROM_INIT_POS) {
    m_binder->SyncInit();
  } else if (event == ACTOR_LEAVE_MAP) {
    m_hasLeftMap = true;
    RefreshVisible();
  } else if (event == ACTOR_DIE && m_type == ActorEntityType::eMonster) {
    // A monster that dies in the middle of a glide stays where it was drawn.
    m_binder->Stop();
  } else if (event == ACTOR_DIE && m_type == ActorEntityType::ePet) {
    GameEvent::Get<IBattleLogicEvent>().OnActorDieTrigger(ActorID());
  }
  // Listeners come after the actor's own reaction, so they see it already hidden or stopped. Using
  // find keeps events without listeners from adding entries to the map.
  const auto heard = m_events.find(event);
  if (heard != m_events.end()) heard->second(param);
}

void GameActor::PlaceDisplayRoot() {
  // Home and lift go through the node's transform and so follow its rotation and scale; m_aside is
  // added in world space.
  m_displayRoot->SetWorldPosition(GetNode()->World().Point({0, 0, m_home + m_lift}) + m_aside);
}

void GameActor::SetAside(Vec3 offset) {
  m_aside = offset;
  PlaceDisplayRoot();
  Sort();
}

void GameActor::SetLift(float height) {
  m_lift = height;
  PlaceDisplayRoot();
}

void GameActor::RefreshVisible() { m_displayRoot->SetActive(!m_hasLeftMap); }

// Monsters that stand lower on the screen cover those behind them.
void GameActor::Sort() {
  SortingGroup& group = GetNode()->GetOrAdd<SortingGroup>();
  switch (m_type) {
    case ActorEntityType::eMonster: {
      const float depth = BattleCoreUtil::ToPlace(m_entity->Position()).z + m_aside.z;
      group.SortingLayer = SortingLayerOf("DefaultActor");
      // A smaller z gives a higher order. At depth 1.25 the actor with ID 7 gets -1257, at depth
      // -0.5 it gets 493. Subtracting the ID gives monsters at the same depth different orders, so
      // they don't flicker.
      group.SortingOrder =
          10 * static_cast<int32_t>(std::floor(-depth * kOrdersInDepth)) - static_cast<int32_t>(ActorID());
      break;
    }
    case ActorEntityType::eGamePlayer:
      group.SortingLayer = SortingLayerOf("PlayActor");
      group.SortingOrder = kOrderOfPlayers;
      break;
    default: group.SortingLayer = SortingLayerOf("DefaultActorBottom"); group.SortingOrder = kOrderOfPlayers;
  }
}
