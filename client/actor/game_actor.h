// What players see of an actor in the battle: a node that follows the actor's entity, with a model, and with
// components that show what happens to it. It is destroyed with its entity; handles to it then read as null.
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

  // Makes the actor below `parent`, at the place of its entity.
  static GameActor& Create(BattleCore::ActorEntity& entity, Node& parent);

  BattleCore::ActorEntity& Entity() const { return *m_entity; }
  BattleCore::ActorEntityType ActorType() const { return m_type; }
  uint32_t ActorID() const;
  bool IsSelf() const { return m_isSelf; }  // whether it belongs to the player of this device

  // Tells of an event of the actor, for components and others that show something of it:
  //   actor.On(EntityVisualEvent::ACTOR_DIE).Add<&HitView::OnDie>(this);
  Heard& On(EventId event) { return m_events[event]; }
  void OnEntityEvent(EventId event, const BattleCore::VisualParam& param) override;

  ActorModel& Model() const { return *m_model; }
  Node& DisplayRoot() const { return *m_displayRoot; }
  // The node at a point of the body, by the battle's names or by those of the model. Null when it has none.
  Node* Point(BattleCore::DummyPoint point) const;
  Vec3 PointPosition(BattleCore::DummyPoint point) const;  // without the point: the actor's place

  // How far heroes of team mates are drawn above their places in the battle.
  static float TeamPlayerModelOffsetY(BattleCore::BattleLevelLogicType type);

  // Draws the actor beside its place. It covers others, and is covered by them, as if it stood there.
  void SetAside(Vec3 offset);
  void SetLift(float height);  // draws it so high above the board
  // Leaves a picture of the actor below `keeper`, which doesn't change any more.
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
  float m_home = 0;  // place of the display root along z
  float m_lift = 0;
  Vec3 m_aside;
  std::map<EventId, Heard> m_events;  // a std::map, for listeners may add events while one is told
  Handle<EntityTransformBinder> m_binder;
  Handle<Node> m_displayRoot;
  Handle<ActorModel> m_model;
};

// The base of components that show something of an actor. From Awake on they can listen to its events.
class ActorCmpt : public Component {
 protected:
  GameActor& Actor() const { return *GetNode()->Get<GameActor>(); }
  BattleCore::ActorEntity& Entity() const { return Actor().Entity(); }
};
