// What the back key does, and how the program ends.
#include "client/login/login_sys.h"
#include "core/package/qex_platform.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/vq_web_view.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/event/not_enough_confirm_param.h"
#include "game/net/game_client.h"
#include "game/net/proto_util.h"
#include "game/player/features.h"
#include "game/text/text_config_mgr.h"
#include "ui/window/ui_sys.h"
#include "ui/window/way_out.h"

namespace {
constexpr std::string_view kMainScreen = "GameMainUI";

// Whether the back key goes to the windows below: banners, short messages and the hand of a guide take no taps,
// and skills that are offered beside a battle lie below its panels. The list of invitations, which opens from the
// edge, is left by it.
bool IsLookedThrough(UIWindow& window) {
  return window.ClassName() != kMainScreen && window.GetModalType() == ModalType::NoneType && !HasWayOut(window);
}
}  // namespace

void LoginSys::BackBtnOnClick() {
  if (CheckCloseCurTopUIWindow()) return;
  if (!QexPlatform::IsSDKVersion()) return OnExit(true);
  VqQexLib::ExitGame();
}

bool LoginSys::CheckCloseCurTopUIWindow() {
  std::vector<Handle<UIWindow>> windows = UISys::Mgr().GetSortWindowList();
  while (!windows.empty() && IsLookedThrough(*windows.back())) windows.pop_back();
  if (windows.empty()) return false;
  const Handle<UIWindow> top = windows.back();
  if (top->ClassName() == kMainScreen) return Features().ReturnToMainLevelPage();
  if (top->IsNew()) return true;  // the second of two quick presses was meant for what had been there
  if (top->IsFixedUI()) return false;
  VqWebView::CloseWebView();
  return LeaveByKey(*top);
}

void LoginSys::OnExit(bool showGameExit) {
  if (!showGameExit) return DoQuit();
  auto param = MakeRef<NotEnoughConfirmParam>();
  param->m_title = G::R(texts::kNotice);
  param->m_content = G::R(20020022);
  param->BtnText = G::R(texts::kOk);
  param->m_confirmCallback = Delegate<void()>::Of<&LoginSys::DoQuit>(this);
  if (Features().IsRunningBattle()) {
    Features().PauseBattle(BattleHold::ExitQuestion, true);
    param->m_cancelCallback =
        Delegate<void()>::Fn(this, [] { Features().PauseBattle(BattleHold::ExitQuestion, false); });
  }
  GameEvent::Get<ICommUI>().ShowNotEnoughConfirmUI(param);
}

// Tells the server before the program ends, but doesn't wait long for its answer.
void LoginSys::DoQuit() {
  GameClient& client = GameClient::Instance();
  auto leave = [](CSMsgResult, Ref<net::CSPkg>) {
    GameClient::Instance().Shutdown();
    QexPlatform::QuitGame();
  };
  bool isAsked =
      client.IsEntered() && client.SendCSMsg(ProtoUtil::BuildCSMsg(2007), 2008, CSMsgDelegate::Fn(this, leave));
  if (!isAsked) QexPlatform::QuitGame();
}
