/*
 * Turns pointer events into a pressed state and into OnClick, which fires only while the control
 * is interactable.
 */
#pragma once

#include "engine/ui/control.h"

class Button : public Control, public PressHandler, public ClickHandler {
 public:
  Event<> OnClick;

  void OnPointerDown(const PointerEvent&) override { SetPressed(true); }
  void OnPointerUp(const PointerEvent&) override { SetPressed(false); }
  void OnPointerClick(const PointerEvent&) override {
    if (IsInteractable()) OnClick();
  }
};
