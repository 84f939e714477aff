/*
 * Turns the wait events into calls on the two waiting windows. Events that begin a wait open the
 * window and pass their data in a callback; those that end one only look for an open window and do
 * nothing without it. InGame_waiting registers the windows and adds the controller.
 */
#include "ui/waiting/waitting_ui_controller.h"

#include "game/event/ICommUI.h"
#include "ui/waiting/waiting_windows.h"
#include "ui/window/window_classes.h"

// The listeners are bound to this object, so it has to live as long as such events are sent.
void WaittingUIController::RegUIMessage() {
  using Self = WaittingUIController;
  GameEvent::AddListener<&Self::ShowWaitUI>(ICommUI_Event::ShowWaitUI, this);
  GameEvent::AddListener<&Self::ShowWaitUITip>(ICommUI_Event::ShowWaitUITip, this);
  GameEvent::AddListener<&Self::FinWaitUI>(ICommUI_Event::FinWaitUI, this);
  GameEvent::AddListener<&Self::ShowAsyncWaitUI>(ICommUI_Event::ShowAsyncWaitUI, this);
  GameEvent::AddListener<&Self::ShowAsyncWaitUITip>(ICommUI_Event::ShowAsyncWaitUITip, this);
  GameEvent::AddListener<&Self::RemoveAsyncWaitRecord>(ICommUI_Event::RemoveAsyncWaitRecord, this);
}

void WaittingUIController::ShowWaitUITip(uint32_t echoSeq, const std::string& tip, Delegate<void()> onWaiting) {
  UISys::Mgr().ShowNoTweenWindow<WaitingUI>(
      [&](Handle<WaitingUI> window) { window->ShowWaitUI(echoSeq, tip, onWaiting); });
}

void WaittingUIController::FinWaitUI(uint32_t echoSeq) {
  Handle<WaitingUI> window = UISys::Mgr().GetWindow<WaitingUI>();
  // An answer to a wait that has been replaced gets false here and leaves the window open.
  if (window && window->FinWaitUI(echoSeq)) window->Close();
}

void WaittingUIController::ShowAsyncWaitUITip(const std::string& className, const std::string& tip) {
  UISys::Mgr().ShowWindowAsync<AsyncWaitingUI>(
      [&](Handle<AsyncWaitingUI> window) { window->RecordAsyncUI(className, tip); });
}

void WaittingUIController::RemoveAsyncWaitRecord(const std::string& className) {
  Handle<AsyncWaitingUI> window = UISys::Mgr().GetWindow<AsyncWaitingUI>();
  // The window closes itself when its last name is removed, so there is no Close here.
  if (window) window->RemoveRecordName(className);
}

void InGame_waiting() {
  RegisterWindows<WaitingUI, AsyncWaitingUI>();
  AddController<WaittingUIController>();
}
