/*
 * Connects the loading events of ICommUI to two windows, LoadingUI and GameLoadingUI. The same
 * three templates serve both, and each event is bound to the instantiation for its window, so the
 * two are shown, finished and closed separately. InGame_loading registers the windows and the
 * controller.
 */
#include "ui/loading/loading_ui_controller.h"

#include "game/event/ICommUI.h"
#include "ui/loading/loading_windows.h"
#include "ui/window/window_classes.h"

void LoadingUIController::RegUIMessage() {
  using Self = LoadingUIController;
  using Comm = ICommUI_Event;
  GameEvent::AddListener<&Self::Show<LoadingUI>>(Comm::ShowLoadingUI, this);
  GameEvent::AddListener<&Self::Close<LoadingUI>>(Comm::CloseLoadingUI, this);
  GameEvent::AddListener<&Self::Finish<LoadingUI>>(Comm::OnLoadFinish, this);
  GameEvent::AddListener<&Self::Show<GameLoadingUI>>(Comm::ShowGameLoadingUI, this);
  GameEvent::AddListener<&Self::Close<GameLoadingUI>>(Comm::CloseGameLoadingUI, this);
  GameEvent::AddListener<&Self::Finish<GameLoadingUI>>(Comm::OnGameLoadFinish, this);
}

template <class T>
void LoadingUIController::Show(Delegate<void()> onLoaded) {
  UISys::Mgr().ShowNoTweenWindow<T>([&](Handle<T> window) { window->Init(onLoaded); });
}

template <class T>
void LoadingUIController::Close() {
  UISys::Mgr().CloseWindow<T>();
}

// Unlike Close, this leaves the closing to the window, which waits a moment first and ignores the
// call while a load of its own hasn't begun.
template <class T>
void LoadingUIController::Finish() {
  UISys::Mgr().ShowNoTweenWindow<T>([](Handle<T> window) { window->FinishLoad(); });
}

void InGame_loading() {
  RegisterWindows<LoadingUI, GameLoadingUI>();
  AddController<LoadingUIController>();
}
