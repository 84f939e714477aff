// The base of what players press, such as buttons: takes the taps on its node, and can be switched off.
#pragma once

#include "engine/ui/pointer_event.h"
#include "engine/ui/ui_part.h"

enum class ControlState : uint8_t { Normal, Pressed, Disabled };

class Control : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kDraws;
  static void Fields(auto&& visit) {
    visit(Field{"interactable", &Control::Interactable}, Field{"shades", &Control::Shades});
  }

  bool Interactable = true;
  bool Shades = true;  // the node's picture gets darker while pressed, and paler while disabled

  // Whether players can press it: it is Interactable, and no canvas group above forbids it.
  bool IsInteractable() const { return Interactable && m_allowed; }
  ControlState State() const { return m_state; }

  void Draw(const Spot& spot) override;

 protected:
  void SetPressed(bool pressed);
  // Called with every change of State.
  virtual void OnStateChange(ControlState state);

 private:
  void UpdateState();

  bool m_allowed = true;
  bool m_pressed = false;
  ControlState m_state = ControlState::Normal;
};
