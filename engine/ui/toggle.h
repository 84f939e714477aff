// A switch, alone or as one of many.
#pragma once

#include "engine/ui/control.h"

class Toggle;

// Of the toggles that belong to a group, at most one is on.
class ToggleGroup : public Component {
 public:
  static void Fields(auto&& visit) { visit(Field{"allowNone", &ToggleGroup::AllowNone}); }
  bool AllowNone = false;  // a tap on the toggle that is on switches it off

  void TurnOthersOff(const Toggle& on);

 private:
  friend class Toggle;
  std::vector<Handle<Toggle>> m_toggles;
};

class Toggle : public Control, public ClickHandler {
 public:
  static void Fields(auto&& visit) {
    Control::Fields(visit);
    visit(Field{"value", &Toggle::m_isOn}, Field{"mark", &Toggle::Mark}, Field{"group", &Toggle::m_group});
  }
  Handle<Node> Mark;  // shown while the toggle is on
  Event<bool> OnChange;

  bool IsOn() const { return m_isOn; }
  // Raises OnChange if the value is another one.
  void SetIsOn(bool on);
  void SetIsOnSilently(bool on);
  Handle<ToggleGroup> Group() const { return m_group; }
  void SetGroup(Handle<ToggleGroup> group);

  void OnPointerClick(const PointerEvent& event) override;

 protected:
  void OnEnable() override;

 private:
  void ShowMark();

  bool m_isOn = false;
  Handle<ToggleGroup> m_group;
};
