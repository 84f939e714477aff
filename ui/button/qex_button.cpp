#include "ui/button/qex_button.h"

#include <algorithm>

#include "engine/frame/clock.h"

void QexButton::OnPointerDown(const PointerEvent&) {
  if (!IsInteractable()) return;
  SetPressed(true);
  m_cd = startPoint;
  m_isDown = m_enableCombo;
  m_interval = std::max(m_interval, 0.01f);
  longPressTriggered = false;
  if (!HasLongPress()) return;
  timePressStarted = Clock::UnscaledTime();
  isPointerDown = true;
  onLongPressStart();
}

void QexButton::Update() {
  if (isPointerDown && !longPressTriggered && Clock::UnscaledTime() - timePressStarted > durationThreshold) {
    longPressTriggered = true;
    onLongPress();
  }
  if (!m_isDown) return;
  m_cd -= Clock::Delta();
  // The click may stop the repeating or hide the button.
  while (m_cd < 0 && m_isDown && IsRunning()) {
    m_cd += m_interval;
    onClick();
  }
}

void QexButton::OnPointerUp(const PointerEvent&) {
  SetPressed(false);
  m_isDown = false;
  isPointerDown = false;
  if (HasLongPress()) onLongPressCancel();
}

void QexButton::OnPointerExit(const PointerEvent&) {
  isPointerDown = false;
  if (HasLongPress()) onLongPressCancel();
}

void QexButton::OnPointerClick(const PointerEvent&) {
  if (IsInteractable() && !longPressTriggered) onClick();
}

void QexButton::OnDisable() {
  SetPressed(false);
  m_isDown = false;
  isPointerDown = false;
}
