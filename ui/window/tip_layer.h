// Where a tip lies: never below the window in which the player has asked for it, whatever type that one has.
//
//   UIWindowType GetWindowType() override { return AboveOthers(*this); }
//
// The tip answers GetModalType itself.
#pragma once

#include "ui/window/ui_window.h"

UIWindowType AboveOthers(const UIWindow& tip, UIWindowType lowest = UIWindowType::WindowNormal);

// For what goes away by itself, called in its OnUpdate: rewards that open a moment later would cover it, and
// nobody would see it. Its type is AboveOthers, or the highest.
void StayAbove(UIWindow& tip);
