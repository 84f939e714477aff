/*
 * Brings the game's systems up once and then passes the engine's calls on to them.
 * GameLogicMain::Init starts the systems and opens the login, or a dialog that ends the game if
 * the package can't log in. Starting them also creates SkripApp, whose Start, Update and other
 * callbacks come back to GameLogicMain, which forwards them to GameApp.
 */
#include "program/shell/game_logic.h"

#include "client/login/login_sys.h"
#include "core/log/vq_logger.h"
#include "core/log/zunda_log_handler.h"
#include "core/package/qex_platform.h"
#include "core/settings/settings.h"
#include "core/time/game_runtime.h"
#include "core/time/game_time.h"
#include "engine/platform/platform.h"
#include "game/app/game_app.h"
#include "game/data/data_center_sys.h"
#include "game/data/platform_config_mgr.h"
#include "game/event/ICommUI.h"
#include "game/event/ILoginUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/text/text_config_mgr.h"
#include "game/update/startup_text.h"
#include "net/report/web_gl_log_report.h"
#include "program/shell/base_lib_mgr.h"
#include "program/shell/game_lists.h"
#include "ui/window/ui_sys.h"

namespace {
// Also sends fatal lines to analytics in web builds.
struct GameLogHandler : ZundaLogHandler {
  void Log(const VqLogEvent& event) override {
    // The report is an addition: a fatal line still goes on to the usual log below.
    if (event.Level == VqLogLevel::FATAL && VqPlatform::IsWebGLMode()) {
      VqWebGLLogReport::ReportFatalLog("", event.Message);
    }
    ZundaLogHandler::Log(event);
  }
};

// In the players' log are only warnings and fatal lines.
void InitLog() {
  // The levels are bits, so they are joined with |; a single one would shut out the other.
  constexpr uint32_t kLevel =
      static_cast<uint32_t>(VqLogLevel::WARNING) | static_cast<uint32_t>(VqLogLevel::FATAL);
  VqLogger::SetEditorMode(QexPlatform::IsEditorPlatform());
  VqLogger::SetLevel(kLevel);
  // BaseLibMgr::InitLib sets BLogger to ALL on its first call, so InitLog has to run after it.
  BLogger::SetLevel(kLevel);
  VqLogger::SetLogHandler(new GameLogHandler);
}

// The first three calls are made each time, the rest once in the program's life. So
// `isSkillEditor` counts only in the first call.
void StartSystems(bool isSkillEditor) {
  BaseLibMgr::InitLib();
  QexPlatform::Init();
  GameTime::StartFrame();
  static bool isInited = false;
  if (std::exchange(isInited, true)) return;
  GameRuntime::SetIsSkillEditor(isSkillEditor);
  InitLog();
  // Modules and controllers are set before GameApp gets the systems, since DataCenterSys and UISys
  // are among these.
  DataCenterSys::Modules = GameModules();
  UISys::Controllers = GameControllers();
  GameApp::Instance().Init(GameSystems());
  // Created last, because its callbacks lead to GameApp, which needs its systems by then.
  SkripApp::Instance();
}

// Without the addresses of the package's channel no button of the login could work, so the player is told.
std::string ProblemOfPackage() {
  // An empty result means that the login can open; any other text is shown to the player.
  if (!Settings::Has("text_cipher_key")) return "请用 --settings 指定设置文件，或安装带有服务器地址的版本";
  try {
    return PlatformConfigMgr::Instance().AuthUrl().empty() ? "Config.bytes" : "";
  } catch (const GameError& error) {
    return error.what();
  }
}

void TellAndQuit(const std::string& problem) {
  // On a computer PcPlatform answers this with DestroyStartupGo, so the start-up doesn't stay in
  // front of the dialog.
  VqPlatform::OnGameAppLoaded();
  auto dialog = MakeRef<CommonButtonTipUIParam>(
      StartupTextConfigMgr::GetText(StartupTextDefine::ID_STARTUP_ENTER_GAME_FAILED, problem),
      G::R(texts::kNotice), G::R(texts::kOk), Delegate<void()>::Plain<&QexPlatform::QuitGame>());
  // The dialog isn't meant to go away by itself or by a close button: no login lies behind it, and
  // its button quits.
  dialog->HaveCloseBtn = dialog->AutoClose[0] = false;
  GameEvent::Get<ICommUI>().ShowCommonButtonTipUI(dialog);
}
}  // namespace

void GameLogicMain::InitInSkillEditorMode() { StartSystems(true); }

void GameLogicMain::Init() {
  StartSystems(false);
  // Only creates the login system, before ShowMainLogin is sent below.
  LoginSys::Instance();
  const std::string problem = ProblemOfPackage();
  problem.empty() ? GameEvent::Get<ILoginUI>().ShowMainLogin() : TellAndQuit(problem);
}

// Here and in the methods below, GameTime::StartFrame comes before GameApp, so that the systems
// run after the time is brought up to date.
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
  // Client::ReadInput raises OnPause only when the state changes, so GameApp isn't told again in
  // each frame.
  Platform::OnPause.Add(
      Delegate<void(bool)>::Fn(this, [](bool pause) { GameApp::Instance().OnApplicationPause(pause); }));
}
