// How the battle remembers an actor: a target, a caster, a killer, an owner. A destroyed actor counts as none, and
// equals none; its memory stays until the battle ends, for the few rules that still read what it was.
#pragma once

namespace BattleCore {

class ActorEntity;

class ActorRef {
 public:
  ActorRef() = default;
  ActorRef(ActorEntity* actor) : m_actor(actor) {}
  ActorRef(ActorEntity& actor) : m_actor(&actor) {}

  // Whoever asks these includes actor_entity.h.
  inline bool Present() const;
  inline explicit operator bool() const;
  // Null when there is none, or when it was destroyed.
  inline ActorEntity* Get() const;
  // Raises a GameError on none.
  inline ActorEntity* operator->() const;
  inline ActorEntity& operator*() const;
  // The same actor, or none on both sides.
  inline bool operator==(ActorRef other) const;

  // The destroyed actor too. Only for rules that say so.
  ActorEntity* Remains() const { return m_actor; }

 private:
  ActorEntity* m_actor = nullptr;
};

}  // namespace BattleCore
