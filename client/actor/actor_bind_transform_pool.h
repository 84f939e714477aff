// Who sits on somebody else: each frame his seat comes to the carrier's.
#pragma once

#include <memory>
#include <vector>

#include "engine/scene/node.h"

struct ActorBindTransformAgent {
  Handle<Node> m_tranActorBind;   // the seat, a child of who is carried
  Handle<Node> m_transHorseBind;  // the carrier's
  void SetBindTransform(Handle<Node> tranActorBind, Handle<Node> transHorseBind) {
    m_tranActorBind = tranActorBind;
    m_transHorseBind = transHorseBind;
  }
  bool IsValid() const { return m_tranActorBind && m_transHorseBind; }
};

class ActorBindTransformPool {
 public:
  static ActorBindTransformAgent& CreateBindTransform();
  static void DestroyBindTranform(ActorBindTransformAgent& free);  // which is gone then
  static int32_t BindCount() { return static_cast<int32_t>(m_listTransform.size()); }
  static void LateLoop();

 private:
  static inline std::vector<std::unique_ptr<ActorBindTransformAgent>> m_listTransform;
};
