#include "ui/confirm/tip_net_disconn.h"

#include "core/service/upcalls.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/game_client.h"
#include "game/player/features.h"
#include "ui/window/ui_sys.h"

// A loading window that waits for the server would lie above the question.
void Tip_NetDisconn::OnCreate() {
  if (UISys::Mgr().GetUIWindowByType("LoadingUI")) GameEvent::Get<ICommUI>().OnLoadFinish();
  if (Features().IsInBattle()) Features().PauseBattle(BattleHold::LostConnection, true);
}
void Tip_NetDisconn::OnDestroy() { Features().PauseBattle(BattleHold::LostConnection, false); }

// The loading window has a message of its own.
void Tip_NetDisconn::OnUpdate() { m_goContanier->SetActive(!UISys::Mgr().GetUIWindowByType("LoadingUI")); }

// The client reconnects although this window is gone by then.
void Tip_NetDisconn::OnClickReconnectBtn() {
  ClientConnectWatcher::CheckClientVersion(Delegate<void()>::Of<&GameClient::Reconnect>(&GameClient::Instance()),
                                           true);
  Close();
}

void Tip_NetDisconn::OnClickReloginBtn() {
  Close();
  Upcall<ILoginUpcalls>().OnPlatformLogout();
}
