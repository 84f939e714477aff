// The game layer as a list of logic systems, which go through every phase of the frame in one fixed order. What a
// system throws ends the phase for those behind it; the engine's loop reports it.
#pragma once

#include <span>
#include <vector>

#include "core/singleton/game_parts.h"

class GameApp : public Singleton<GameApp> {
 public:
  // Each system is made when it is its turn, and can rely on those before it while it starts.
  void Init(std::span<const GameParts<ILogicSys>::Entry> systems);
  // False when the system isn't ready: then it gets no further call.
  bool AddLogicSys(ILogicSys& logicSys, std::string_view name);

  void Start();
  void Update();
  void LateUpdate();
  void FixedUpdate();
  void RoleLogout();
  void Destroy();
  void OnApplicationPause(bool pause);

  size_t SystemCount() const { return m_listLogicMgr.size(); }

 private:
  template <auto Phase, class... A>
  void Run(A... arguments);

  std::vector<ILogicSys*> m_listLogicMgr;
};
