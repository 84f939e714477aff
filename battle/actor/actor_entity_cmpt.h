// An ability of an actor: it moves, bears buffs, casts skills. An actor's components run in the order in which
// they were added. Their memory stays until the battle ends, like that of the actor.
#pragma once

#include "battle/num/fp.h"

namespace BattleCore {

class ActorEntity;
class BattleContext;

class ActorEntityCmpt {
 public:
  explicit ActorEntityCmpt(ActorEntity& actor) : m_actor(actor) {}
  virtual ~ActorEntityCmpt() = default;
  ActorEntityCmpt(const ActorEntityCmpt&) = delete;
  ActorEntityCmpt& operator=(const ActorEntityCmpt&) = delete;

  ActorEntity& OwnActor() const { return m_actor; }
  BattleContext& Context() const;

 protected:
  friend class ActorEntity;
  virtual void Awake() {}          // when it is added
  virtual void Start() {}          // before its first FixedUpdate
  virtual void FixedUpdate(FP) {}  // in each frame, with its length
  virtual void OnDestroy() {}      // once, while the actor still exists for others
  virtual void OnVisualReady() {}  // the view was made, or there is none

  ActorEntity& m_actor;

 private:
  bool m_callStart = false;
  bool m_calledOnDestroy = false;
};

}  // namespace BattleCore
