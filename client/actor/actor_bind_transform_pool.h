// Lets an actor sit on another one: in each frame its seat is moved to the place of the carrier.
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/node.h"

struct ActorBindTransformAgent {
  Handle<Node> m_tranActorBind;   // the seat, a child of the actor that is carried
  Handle<Node> m_transHorseBind;  // the place on the carrier
  void SetBindTransform(Handle<Node> tranActorBind, Handle<Node> transHorseBind) {
    m_tranActorBind = tranActorBind;
    m_transHorseBind = transHorseBind;
  }
  bool IsValid() const { return m_tranActorBind && m_transHorseBind; }
};

class ActorBindTransformPool {
 public:
  static ActorBindTransformAgent& CreateBindTransform();
  static void DestroyBindTranform(ActorBindTransformAgent& free);  // `free` is null afterwards
  static int32_t BindCount() { return static_cast<int32_t>(m_listTransform.size()); }
  static void LateLoop();

 private:
  static inline std::vector<std::unique_ptr<ActorBindTransformAgent>> m_listTransform;
};
