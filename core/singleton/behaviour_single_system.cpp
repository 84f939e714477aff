#include "core/singleton/behaviour_single_system.h"

#include "core/singleton/game_parts.h"

void BaseBehaviourSingleton::RegSingleton(BaseBehaviourSingleton& inst) {
  BehaviourSingleSystem::Instance().RegSingleton(inst);
}

void BehaviourSingleSystem::OnUpdate() {
  StartNew();
  // A singleton that is made during these updates isn't updated before its Start.
  size_t count = m_listUpdate.size();
  for (size_t i = 0; i < count; ++i) m_listUpdate[i]->Update();
}

void BehaviourSingleSystem::OnLateUpdate() {
  for (BaseBehaviourSingleton* inst : m_listLateUpdate) inst->LateUpdate();
}

void BehaviourSingleSystem::StartNew() {
  // Start may make further singletons, which start in the same pass. If one throws, those before it must not start
  // again in the next frame: so all that have had their turn leave the list in any case.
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
