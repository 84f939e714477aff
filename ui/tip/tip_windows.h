// Windows that only have something to say.
#pragma once

#include <deque>

#include "core/service/upcalls.h"
#include "ui/tip/tip_ui.h"
#include "ui/window/ui_window.h"

// Short texts above everything, one after another. UIManager::ShowTipMsg brings them here; the window closes
// itself when it has shown them all.
struct TipUI : Bound<TipUI, TipUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::NoneType; }
  void OnCreate() override;
  void OnUpdate() override;

  // A text that waits already isn't shown twice. How a try has gone takes the place of how the one before it has:
  // the player would take that for the answer to his last tap.
  void ShowNewTip(const std::string& tip, TipSign sign);

 private:
  enum class TipUIStatus { Init, Show, Cool };
  struct Tip {
    std::string Text;
    TipSign Sign = TipSign::Refused;
  };
  void SetStatus(TipUIStatus status);
  void RefreshTip();
  void Show(const Tip& tip);

  TipUIStatus m_status = TipUIStatus::Init;
  double m_statusTime = 0;            // when the present status began
  TipSign m_sign = TipSign::Refused;  // of the text that is shown
  std::deque<Tip> m_waitTip;
};

// A small text with a title; a tap beside it closes it.
struct SmallTipUI : Bound<SmallTipUI, SmallTipUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentHaveClose; }
  void Init(const std::string& title, const std::string& content);
};

// For developers: an error that was logged.
struct LogUI : Bound<LogUI, LogUIView, UIWindow> {
  UIWindowType GetWindowType() override { return UIWindowType::WindowMaxTop; }
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void Init(const std::string& text);
};

// Registers these windows, and lets the window manager show tips and logged errors.
void InGame_tip();
