// One ability of an actor: it moves, bears buffs, casts skills. An actor's components run in the order in which
// they were added, and live as long as the actor's memory: until the battle ends.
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
  virtual void Awake() {}          // on being added
  virtual void Start() {}          // before its first frame
  virtual void FixedUpdate(FP) {}  // each frame, with its length
  virtual void OnDestroy() {}      // once, while the actor still counts as present
  virtual void OnVisualReady() {}  // the view exists, or there will be none

  ActorEntity& m_actor;

 private:
  bool m_callStart = false;
  bool m_calledOnDestroy = false;
};

}  // namespace BattleCore
