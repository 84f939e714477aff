// A stored reference to an actor: a target, caster, killer or owner. Once the actor is destroyed, it reads as
// null. The actor's memory stays until the battle ends, for the few rules that still read it.
#pragma once

namespace BattleCore {

class ActorEntity;

class ActorRef {
 public:
  ActorRef() = default;
  ActorRef(ActorEntity* actor) : m_actor(actor) {}
  ActorRef(ActorEntity& actor) : m_actor(&actor) {}

  // To call these, include actor_entity.h.
  inline bool Present() const;
  inline explicit operator bool() const;
  // Null when no actor is set, or when it was destroyed.
  inline ActorEntity* Get() const;
  // Raises a GameError on null.
  inline ActorEntity* operator->() const;
  inline ActorEntity& operator*() const;
  // Whether both mean the same actor, or both read as null.
  inline bool operator==(ActorRef other) const;

  // The actor even if it was destroyed. Only for rules that say so.
  ActorEntity* Remains() const { return m_actor; }

 private:
  ActorEntity* m_actor = nullptr;
};

}  // namespace BattleCore
