#include "engine/ui/control.h"

#include "engine/ui/graphic.h"
#include "engine/ui/stage.h"

void Control::Draw(const Spot& spot) {
  m_allowed = spot.Interactable;
  UpdateState();
  if (!spot.TakesTaps) return;
  Stage::Begin(spot);
  Stage::AddTapArea(*this, spot.Box());
}

void Control::SetPressed(bool pressed) {
  m_pressed = pressed;
  UpdateState();
}

void Control::UpdateState() {
  ControlState state = !IsInteractable() ? ControlState::Disabled
                       : m_pressed       ? ControlState::Pressed
                                         : ControlState::Normal;
  if (state == m_state) return;
  m_state = state;
  OnStateChange(state);
}

void Control::OnStateChange(ControlState state) {
  Graphic* picture = Shades ? GetNode()->Get<Graphic>() : nullptr;
  if (!picture) return;
  constexpr Color kTints[] = {{255, 255, 255, 255}, {200, 200, 200, 255}, {200, 200, 200, 128}};
  picture->Colors.Tint = kTints[static_cast<int>(state)];
}
