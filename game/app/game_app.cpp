/*
 * Brings the logic systems up and passes the engine's phases on to them. Init prepares resources
 * before the first system is made; AddLogicSys then keeps those whose OnInit succeeds in
 * m_listLogicMgr, and Run walks that list for each phase, so the order of adding is the order of
 * running.
 */
#include "game/app/game_app.h"

#include <algorithm>

#include "core/log/vq_logger.h"
#include "core/resources/vq_resources.h"
#include "core/service/vq_platform.h"

void GameApp::Init(std::span<const GameParts<ILogicSys>::Entry> systems) {
  VqResources::InitCacheConfig();
  VqResources::SetGoPoolEnable(true);
  VqResources::SetPoolFullLog(false);
  // Players keep the quiet log until they switch on the full one.
  if (VqPlatform::IsEditorPlatform()) VqLogger::UpdateLogLevel();
  for (const auto& entry : systems) AddLogicSys(entry.Instance(), entry.Name);
}

bool GameApp::AddLogicSys(ILogicSys& logicSys, std::string_view name) {
  // Compares addresses, so one object can't get into the list twice and be called twice a phase.
  if (std::find(m_listLogicMgr.begin(), m_listLogicMgr.end(), &logicSys) != m_listLogicMgr.end()) {
    VqLogger::Fatal("Repeat add logic system: {0}", name);
    return false;
  }
  if (!logicSys.OnInit()) {
    VqLogger::EditorFatal("{0} Init failed", name);
    return false;
  }
  m_listLogicMgr.push_back(&logicSys);
  return true;
}

template <auto Phase, class... A>
void GameApp::Run(A... arguments) {
  // The count is taken once: a system added during a phase first takes part in the next one.
  // Indices stay good when push_back moves the list, where iterators would not.
  size_t count = m_listLogicMgr.size();
  for (size_t i = 0; i < count; ++i) (m_listLogicMgr[i]->*Phase)(arguments...);
}

void GameApp::Start() { Run<&ILogicSys::OnStart>(); }
void GameApp::Update() { Run<&ILogicSys::OnUpdate>(); }
void GameApp::LateUpdate() { Run<&ILogicSys::OnLateUpdate>(); }
void GameApp::FixedUpdate() { Run<&ILogicSys::OnFixedUpdate>(); }
void GameApp::RoleLogout() { Run<&ILogicSys::OnRoleLogout>(); }
void GameApp::Destroy() { Run<&ILogicSys::OnDestroy>(); }
void GameApp::OnApplicationPause(bool pause) { Run<&ILogicSys::OnApplicationPause>(pause); }
