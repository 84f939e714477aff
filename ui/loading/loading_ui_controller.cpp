#include "ui/loading/loading_ui_controller.h"

#include "game/event/ICommUI.h"
#include "ui/loading/loading_windows.h"
#include "ui/window/window_classes.h"

void LoadingUIController::RegUIMessage() {
  using Self = LoadingUIController;
  GameEvent::AddListener<&Self::ShowLoadingUI>(ICommUI_Event::ShowLoadingUI, this);
  GameEvent::AddListener<&Self::CloseLoadingUI>(ICommUI_Event::CloseLoadingUI, this);
  GameEvent::AddListener<&Self::OnLoadFinish>(ICommUI_Event::OnLoadFinish, this);
}

void LoadingUIController::ShowLoadingUI(Delegate<void()> onLoaded) {
  UISys::Mgr().ShowNoTweenWindow<LoadingUI>([&](Handle<LoadingUI> window) { window->Init(onLoaded); });
}

void LoadingUIController::CloseLoadingUI() { UISys::Mgr().CloseWindow<LoadingUI>(); }

void LoadingUIController::OnLoadFinish() {
  UISys::Mgr().ShowNoTweenWindow<LoadingUI>([](Handle<LoadingUI> window) { window->FinishLoad(); });
}

void InGame_loading() {
  RegisterWindows<LoadingUI>();
  AddController<LoadingUIController>();
}
