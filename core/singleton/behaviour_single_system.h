// Updates all behaviour singletons. It is the application's first system, so they run before everything else.
#pragma once

#include <vector>

#include "core/singleton/behaviour_singleton.h"
#include "core/singleton/logic_sys.h"

class BehaviourSingleSystem : public BaseLogicSys<BehaviourSingleSystem> {
 public:
  void RegSingleton(BaseBehaviourSingleton& inst) { m_listStart.push_back(&inst); }
  void OnUpdate() override;
  void OnLateUpdate() override;

 private:
  void StartNew();

  std::vector<BaseBehaviourSingleton*> m_listStart;
  std::vector<BaseBehaviourSingleton*> m_listUpdate;
  std::vector<BaseBehaviourSingleton*> m_listLateUpdate;
};
