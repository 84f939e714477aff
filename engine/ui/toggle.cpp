#include "engine/ui/toggle.h"

#include <algorithm>

void ToggleGroup::TurnOthersOff(const Toggle& on) {
  // Copied, because listeners may add and destroy toggles.
  std::vector<Handle<Toggle>> toggles = m_toggles;
  for (Handle<Toggle> toggle : toggles) {
    if (toggle && toggle.Get() != &on && toggle->Group().Get() == this) toggle->SetIsOn(false);
  }
}

void Toggle::SetIsOn(bool on) {
  if (on == m_isOn) return;
  SetIsOnSilently(on);
  if (on && m_group) m_group->TurnOthersOff(*this);
  OnChange(on);
}

void Toggle::SetIsOnSilently(bool on) {
  m_isOn = on;
  ShowMark();
}

void Toggle::SetGroup(Handle<ToggleGroup> group) {
  m_group = group;
  if (!group) return;
  std::erase_if(group->m_toggles, [&](Handle<Toggle> each) { return !each || each.Get() == this; });
  group->m_toggles.push_back(this);
}

void Toggle::OnEnable() {
  SetGroup(m_group);
  ShowMark();
}

void Toggle::ShowMark() {
  if (Mark) Mark->SetActive(m_isOn);
}

void Toggle::OnPointerClick(const PointerEvent&) {
  if (!IsInteractable() || (m_isOn && m_group && !m_group->AllowNone)) return;
  SetIsOn(!m_isOn);
}
