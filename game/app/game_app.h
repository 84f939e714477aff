// The game layer as a list of logic systems, which go through every phase of the frame in one fixed order. What a
// system throws ends the phase for those behind it; the engine's loop reports it.
#pragma once

#include <array>
#include <span>
#include <vector>

#include "core/singleton/logic_sys.h"

class GameApp : public Singleton<GameApp> {
 public:
  // One of the program's systems, made when it is its turn.
  struct SystemEntry {
    std::string_view Name;
    ILogicSys& (*Instance)();
  };
  template <class... T>
  static constexpr auto ListOf() {
    return std::array<SystemEntry, sizeof...(T)>{
        SystemEntry{TypeName<T>(), []() -> ILogicSys& { return T::Instance(); }}...};
  }

  // Each system can rely on those before it while it starts.
  void Init(std::span<const SystemEntry> systems);
  // False when it is not ready: then it gets no further call.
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
