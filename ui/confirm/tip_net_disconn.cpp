#include "ui/confirm/tip_net_disconn.h"

#include "core/service/upcalls.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ILoginUI.h"
#include "game/net/game_client.h"
#include "game/player/features.h"
#include "ui/window/ui_sys.h"

static void ShowLoading(bool isShown) {
  if (UIWindow* loading = UISys::Mgr().GetUIWindowByType("LoadingUI")) loading->Show(isShown);
}

void Tip_NetDisconn::RegisterEvent() {
  AddUIEvent<&Tip_NetDisconn::Close>(ICommLogicEvent_Event::OnRoleResumed);
  AddUIEvent<&Tip_NetDisconn::Close>(ICommLogicEvent_Event::OnRoleReconnected);
  AddUIEvent<&Tip_NetDisconn::Close>(ILoginUI_Event::OnAccountLoginOK);  // of a newcomer, who has no role yet
  AddUIEvent<&Tip_NetDisconn::Close>(ILoginUI_Event::OnAuthLogout);
}

// What loads may wait for the server, and would cover the question for ever.
void Tip_NetDisconn::OnCreate() {
  ShowLoading(false);
  if (Features().IsRunningBattle()) Features().PauseBattle(BattleHold::LostConnection, true);
}
void Tip_NetDisconn::OnUpdate() { ShowLoading(false); }
void Tip_NetDisconn::OnDestroy() {
  ShowLoading(true);
  Features().PauseBattle(BattleHold::LostConnection, false);
}

// The window stays until this version may play: without a network another question comes above it, and the battle
// goes on waiting. If it is gone by then, the line is back by itself, or the player has logged out: that ends it.
void Tip_NetDisconn::OnClickReconnectBtn() {
  const auto reconnect = [this] {
    Close();
    GameClient::Instance().Reconnect();
  };
  ClientConnectWatcher::CheckClientVersion(Delegate<void()>::Fn(this, reconnect), true);
}

void Tip_NetDisconn::OnClickReloginBtn() {
  Close();
  Upcall<ILoginUpcalls>().OnPlatformLogout();
}
