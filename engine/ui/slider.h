// A value that is shown as a bar. If it has a knob, players can change the value.
#pragma once

#include "engine/ui/control.h"

class Slider : public Control, public PressHandler, public DragHandler {
 public:
  static constexpr uint8_t kRole = Control::kRole | kArranges;
  static void Fields(auto&& visit) {
    Control::Fields(visit);
    visit(Field{"value", &Slider::m_value}, Field{"min", &Slider::Min}, Field{"max", &Slider::Max},
          Field{"whole", &Slider::Whole}, Field{"vertical", &Slider::Vertical}, Field{"fill", &Slider::Fill},
          Field{"knob", &Slider::Knob});
  }
  float Min = 0;
  float Max = 1;
  bool Whole = false;  // only whole numbers
  bool Vertical = false;
  Handle<Node> Fill;  // reaches from the low end to the value; by default the child "Fill"
  Handle<Node> Knob;  // stands at the value; by default the child "Knob"
  Event<float> OnChange;

  float Value() const;  // within Min and Max
  void SetValue(float value);
  // Where the value lies between Min and Max: 0 to 1.
  float Part() const;

  void PlaceChildren(Vec2 size) override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent&) override { SetPressed(false); }
  bool TakesDrags() const override { return static_cast<bool>(Knob); }
  bool DragsAtOnce() const override { return true; }
  void OnBeginDrag(const PointerEvent&) override {}
  void OnDrag(const PointerEvent& event) override { Follow(event); }
  void OnEndDrag(const PointerEvent&) override {}

 protected:
  void Awake() override;

 private:
  void Follow(const PointerEvent& event);
  float m_value = 0;
};
