#include "engine/ui/slider.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/arrange.h"

void Slider::Awake() {
  if (!Fill) Fill = GetNode()->Find("Fill");
  if (!Knob) Knob = GetNode()->Find("Knob");
}

float Slider::Value() const { return std::clamp(m_value, Min, std::max(Min, Max)); }

void Slider::SetValue(float value) {
  float before = Value();
  m_value = Whole ? std::round(value) : value;
  m_value = Value();
  if (m_value != before) OnChange(m_value);
}

float Slider::Part() const { return Max > Min ? (Value() - Min) / (Max - Min) : 0; }

void Slider::PlaceChildren(Vec2) {
  int axis = Vertical ? 1 : 0;
  if (Fill && Fill->GetRect()) {
    Along(Fill->GetRect()->AnchorMin, axis) = 0;
    Along(Fill->GetRect()->AnchorMax, axis) = Part();
  }
  if (Knob && Knob->GetRect()) {
    Along(Knob->GetRect()->AnchorMin, axis) = Part();
    Along(Knob->GetRect()->AnchorMax, axis) = Part();
  }
}

void Slider::OnPointerDown(const PointerEvent& event) {
  SetPressed(true);
  Follow(event);
}

void Slider::Follow(const PointerEvent& event) {
  if (!Knob || !IsInteractable()) return;
  int axis = Vertical ? 1 : 0;
  float length = Along(GetNode()->Size(), axis);
  float pivot = GetNode()->GetRect() ? Along(GetNode()->GetRect()->Pivot, axis) : 0;
  if (length > 0) SetValue(Min + (Along(event.In(*GetNode()), axis) / length + pivot) * (Max - Min));
}
