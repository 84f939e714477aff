// The windows that cover the screen while the game loads. They run the load themselves, a moment after they were
// drawn, and close a moment after they hear that all is there.
#pragma once

#include "ui/loading/loading_ui.h"
#include "ui/window/ui_window.h"

template <class Self, class View>
struct LoadingCover : Bound<Self, View, UIWindow> {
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

// Tells something to read meanwhile.
struct LoadingUI : LoadingCover<LoadingUI, LoadingUIView> {
  void RegisterEvent() override;
  void OnCreate() override;
  void SetTips(const std::string& tips) { m_textTips->SetText(tips); }
};

// Has a figure to look at.
struct GameLoadingUI : LoadingCover<GameLoadingUI, GameLoadingUIView> {};
