// Windows that only have something to say.
#pragma once

#include "ui/tip/tip_ui.h"
#include "ui/window/ui_window.h"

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

// Names them, and lets the window manager show what was logged.
void RegisterTipWindows();
