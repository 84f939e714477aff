/*
 * Starts the game's systems and hands the engine's callbacks on to GameApp. Init or
 * InitInSkillEditorMode has to come first, since they give GameApp its systems; only Init goes on
 * to show the login. The callbacks for each frame begin with GameTime::StartFrame, so that the
 * systems behind them see the time of this call.
 */
#include "program/game_logic.h"

#include "client/login/login_sys.h"
#include "core/log/vq_logger.h"
#include "core/log/zunda_log_handler.h"
#include "core/package/qex_platform.h"
#include "core/time/game_runtime.h"
#include "core/time/game_time.h"
#include "engine/platform/platform.h"
#include "game/app/game_app.h"
#include "game/data/data_center_sys.h"
#include "game/event/ILoginUI.h"
#include "game/event/game_event.h"
#include "program/base_lib_mgr.h"
#include "program/game_lists.h"
#include "ui/window/ui_sys.h"

namespace {
// Players get warnings and what must not happen.
void InitLog() {
  // A mask of single levels and not a threshold: a level that isn't named here stays off, even if
  // it lies between the two.
  constexpr uint32_t kLevel =
      static_cast<uint32_t>(VqLogLevel::WARNING) | static_cast<uint32_t>(VqLogLevel::FATAL);
  VqLogger::SetEditorMode(QexPlatform::IsEditorPlatform());
  VqLogger::SetLevel(kLevel);
  BLogger::SetLevel(kLevel);
  VqLogger::SetLogHandler(new ZundaLogHandler);
}

void StartSystems(bool isSkillEditor) {
  BaseLibMgr::InitLib();
  QexPlatform::Init();
  GameTime::StartFrame();
  static bool isInited = false;
  // A second start ends here, with only the steps above repeated. The mode of the first call
  // therefore stays, whatever `isSkillEditor` says later.
  if (std::exchange(isInited, true)) return;
  GameRuntime::SetIsSkillEditor(isSkillEditor);
  InitLog();
  // Has to be set before GameApp::Init, which is given DataCenterSys among the systems.
  DataCenterSys::Modules = GameModules();
  UISys::Controllers = GameControllers();
  GameApp::Instance().Init(GameSystems());
  SkripApp::Instance();
}
}  // namespace

void GameLogicMain::InitInSkillEditorMode() { StartSystems(true); }

void GameLogicMain::Init() {
  StartSystems(false);
  LoginSys::Instance();
  GameEvent::Get<ILoginUI>().ShowMainLogin();
}

void GameLogicMain::Start() {
  GameTime::StartFrame();
  GameApp::Instance().Start();
}
void GameLogicMain::Update() {
  GameTime::StartFrame();
  GameApp::Instance().Update();
}
void GameLogicMain::LateUpdate() {
  GameTime::StartFrame();
  GameApp::Instance().LateUpdate();
}
void GameLogicMain::FixedUpdate() {
  GameTime::StartFrame();
  GameApp::Instance().FixedUpdate();
}
void GameLogicMain::Destroy() {
  GameTime::StartFrame();
  GameApp::Instance().Destroy();
}

void SkripApp::Awake() {
  Platform::OnPause.Add(
      Delegate<void(bool)>::Fn(this, [](bool pause) { GameApp::Instance().OnApplicationPause(pause); }));
}
