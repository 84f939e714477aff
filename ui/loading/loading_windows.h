// The window that covers the screen while the game loads. It runs the load itself, a moment after it was drawn,
// and closes a moment after it hears that all is there.
#pragma once

#include "core/time/game_timer.h"
#include "ui/loading/loading_ui.h"
#include "ui/window/ui_window.h"

struct LoadingUI : Bound<LoadingUI, LoadingUIView, UIWindow> {
  void Init(Delegate<void()> action);  // none: something loads already, and only wants to be covered
  void FinishLoad();
  void SetProgress(int32_t curValue, int32_t maxValue);

  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  bool IsFixedUI() override { return true; }
  bool IsCanClear() override { return false; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void StartDoLoad();

  Delegate<void()> m_loadAction;
  Handle<GameTimer> m_loadTimer;
  Handle<GameTimer> m_closeTimer;
};
