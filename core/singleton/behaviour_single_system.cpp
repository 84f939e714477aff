#include "core/singleton/behaviour_single_system.h"

#include "core/singleton/game_parts.h"

void BaseBehaviourSingleton::RegSingleton(BaseBehaviourSingleton& inst) {
  BehaviourSingleSystem::Instance().RegSingleton(inst);
}

void BehaviourSingleSystem::OnUpdate() {
  StartNew();
  // One that comes in the meantime waits for its Start.
  size_t count = m_listUpdate.size();
  for (size_t i = 0; i < count; ++i) m_listUpdate[i]->Update();
}

void BehaviourSingleSystem::OnLateUpdate() {
  for (BaseBehaviourSingleton* inst : m_listLateUpdate) inst->LateUpdate();
}

void BehaviourSingleSystem::StartNew() {
  // A Start may make further singletons, which start in the same pass. When one throws, those before it must not
  // start again with the next frame, so what has had its turn leaves the list in any case.
  size_t done = 0;
  struct Leave {
    std::vector<BaseBehaviourSingleton*>& list;
    size_t& done;
    ~Leave() { list.erase(list.begin(), list.begin() + static_cast<ptrdiff_t>(done)); }
  } leave{m_listStart, done};
  while (done < m_listStart.size()) {
    BaseBehaviourSingleton* inst = m_listStart[done++];
    inst->Start();
    m_listUpdate.push_back(inst);
    if (inst->IsHaveLateUpdate()) m_listLateUpdate.push_back(inst);
  }
}

void InGame_singleton() { AddSystem<BehaviourSingleSystem>(); }
