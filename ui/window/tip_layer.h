// Where a tip lies: never below the window in which the player has asked for it, whatever type that one has.
//
//   UIWindowType GetWindowType() override { return AboveOthers(*this); }
//
// The tip answers GetModalType itself.
#pragma once

#include "ui/window/ui_window.h"

UIWindowType AboveOthers(const UIWindow& tip, UIWindowType lowest = UIWindowType::WindowNormal);
