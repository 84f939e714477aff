// What is seen of one who fights: a node that follows its entity, with a model and with components that show what
// happens to it. It goes with its entity; a handle to it then reads as none.
#pragma once

#include <map>

#include "battle/actor/actor_ref.h"
#include "battle/actor/actor_types.h"
#include "battle/display/placing.h"
#include "battle/entity/visual_factory.h"
#include "battle/level/level_logic_type.h"
#include "client/actor/actor_model.h"

class EntityTransformBinder;

class GameActor final : public Component, public BattleCore::IEntityVisual {
 public:
  using EventId = BattleCore::EntityVisualEvent;
  using Heard = Event<const BattleCore::VisualParam&>;

  // Below `parent`, in the entity's place.
  static GameActor& Create(BattleCore::ActorEntity& entity, Node& parent);

  BattleCore::ActorEntity& Entity() const { return *m_entity; }
  BattleCore::ActorEntityType ActorType() const { return m_type; }
  uint32_t ActorID() const;
  bool IsSelf() const { return m_isSelf; }  // of the player here

  // For components and whoever else shows something of the actor:
  //   actor.On(EntityVisualEvent::ACTOR_DIE).Add<&HitView::OnDie>(this);
  Heard& On(EventId event) { return m_events[event]; }
  void OnEntityEvent(EventId event, const BattleCore::VisualParam& param) override;

  ActorModel& Model() const { return *m_model; }
  Node& DisplayRoot() const { return *m_displayRoot; }
  // Points of the battle, and those of the model. Null for none.
  Node* Point(BattleCore::DummyPoint point) const;
  Vec3 PointPosition(BattleCore::DummyPoint point) const;  // its own place without the point

  // Where the heroes of team mates stand, above their places.
  static float TeamPlayerModelOffsetY(BattleCore::BattleLevelLogicType type);

  // Seen beside its own place, it covers others, and is covered, as if it stood there.
  void SetAside(Vec3 offset);
  void SetLift(float height);  // above the board
  // What is seen of it stays there, below `keeper`, and no longer changes.
  void LeaveDisplay(Node& keeper);

 private:
  void MakeDisplay();
  void Follow();
  void MakePoints();
  bool IsDisplayFlipY() const;
  void RefreshVisible();
  void PlaceDisplayRoot();
  void Sort();

  BattleCore::ActorEntity* m_entity = nullptr;
  BattleCore::ActorEntityType m_type = BattleCore::ActorEntityType::eActorNone;
  bool m_isSelf = false;
  bool m_hasLeftMap = false;
  float m_home = 0;  // of the display root, along z
  float m_lift = 0;
  Vec3 m_aside;
  std::map<EventId, Heard> m_events;  // listeners may add others while one is told
  Handle<EntityTransformBinder> m_binder;
  Handle<Node> m_displayRoot;
  Handle<ActorModel> m_model;
};

// Shows one side of an actor. It hears the actor's events from Awake on.
class ActorCmpt : public Component {
 protected:
  GameActor& Actor() const { return *GetNode()->Get<GameActor>(); }
  BattleCore::ActorEntity& Entity() const { return Actor().Entity(); }
};
