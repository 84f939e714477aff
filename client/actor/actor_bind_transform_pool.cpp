/*
 * Owns the seat bindings and applies them all in one pass.
 */
#include "client/actor/actor_bind_transform_pool.h"

#include "core/util/vq_transform.h"

ActorBindTransformAgent& ActorBindTransformPool::CreateBindTransform() {
  // Each agent has its own heap block, so the reference survives when the vector grows.
  return *m_listTransform.emplace_back(std::make_unique<ActorBindTransformAgent>());
}

void ActorBindTransformPool::DestroyBindTranform(ActorBindTransformAgent& free) {
  std::erase_if(m_listTransform, [&free](const auto& agent) { return agent.get() == &free; });
}

void ActorBindTransformPool::LateLoop() {
  for (const auto& agent : m_listTransform) {
    VqTransform::BindTransform(agent->m_tranActorBind, agent->m_transHorseBind);
  }
}
