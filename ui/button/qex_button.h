// A button that can be held: it tells of long presses and can repeat its click, for the plus and minus of amounts.
#pragma once

#include "engine/ui/control.h"

class QexButton : public Control, public PressHandler, public ClickHandler {
 public:
  static void Fields(auto&& visit) {
    Control::Fields(visit);
    visit(Field{"holdTime", &QexButton::durationThreshold}, Field{"repeats", &QexButton::m_enableCombo},
          Field{"repeatsAfter", &QexButton::startPoint}, Field{"interval", &QexButton::m_interval});
  }

  float durationThreshold = 0;  // seconds that make a press a long one; 0 or less: no press is
  bool m_enableCombo = false;
  float startPoint = 0.5f;  // seconds until the first repeated click, then from one to the next
  float m_interval = 0.1f;

  Event<> onClick;
  Event<> onLongPressStart;   // pressed; whether it gets long is open
  Event<> onLongPress;        // held long enough
  Event<> onLongPressCancel;  // let go, or the finger has left

  // No more clicks until the next press.
  void BreakClick() { m_isDown = false; }

  void Update() override;
  void OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override;
  void OnPointerExit(const PointerEvent&) override;
  void OnPointerClick(const PointerEvent&) override;

 protected:
  void OnDisable() override;

 private:
  bool HasLongPress() const { return durationThreshold > 0; }

  bool isPointerDown = false;
  bool longPressTriggered = false;
  double timePressStarted = 0;
  bool m_isDown = false;  // repeating
  float m_cd = 0;         // until the next repeated click
};
