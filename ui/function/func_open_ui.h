// A function of the game has opened: its icon is shown, and then flies to the button that leads there.
#pragma once

#include "config/rows/function.h"
#include "ui/function/function_ui.h"
#include "ui/window/tip_layer.h"
#include "ui/window/ui_sys.h"

struct FuncOpenUI : Bound<FuncOpenUI, FuncOpenUIView, UIWindow> {
  // It closes by itself: below rewards nobody would see it.
  UIWindowType GetWindowType() override { return AboveOthers(*this, UIWindowType::WindowTop); }
  ModalType GetModalType() override { return ModalType::NormalType; }
  void OnCreate() override;
  void OnUpdate() override { StayAbove(*this); }
  void OnDestroy() override;

  void InitUI(ResDef::FuncType type);
  void OnClickBkgBtn() { BeginFly(); }

 private:
  void BeginFly();

  Ptr<const ResDef::FuncOpenConfig> m_cfgCache;
  Handle<GameTimer> m_onceGameTimer;
  bool m_flying = false;
};

class FuncOpenUIController : public IUiController {
 public:
  void RegUIMessage() override;

 private:
  void ShowFuncOpenUI(ResDef::FuncType type);
};

void InGame_function();
