/*
 * Switches components on and off and calls them in each phase of the frame. UpdateRunning compares
 * the wanted state with m_running and calls the hooks for a change; at the first start it also
 * enters the component in the clock's lists, which Each then walks.
 */
#include "engine/scene/component.h"

#include <algorithm>

#include "base/console.h"
#include "base/dict.h"
#include "engine/scene/component_clock.h"
#include "engine/scene/node.h"

void Component::SetEnabled(bool on) {
  m_enabled = on;
  UpdateRunning();
}

void Component::UpdateRunning() {
  bool running = m_enabled && m_node->Active();
  if (running == m_running) return;
  // Set before the hooks run, so that a hook which calls SetEnabled is compared with the new
  // state.
  m_running = running;
  if (!running) {
    Guarded(m_type->Name, [&] { OnDisable(); });
    return;
  }
  if (!m_awake) {
    m_awake = true;
    ComponentClock::Add(this);
    Guarded(m_type->Name, [&] { Awake(); });
  }
  // Awake may have switched the component off again.
  if (m_running) Guarded(m_type->Name, [&] { OnEnable(); });
}

// A running component gets OnDisable before OnDestroy; one that never woke gets neither.
void Component::OnDestroyed() {
  if (m_running) {
    m_running = false;
    Guarded(m_type->Name, [&] { OnDisable(); });
  }
  if (m_awake) Guarded(m_type->Name, [&] { OnDestroy(); });
  if (m_node) std::erase(m_node->m_components, this);
}

namespace {
Dict<std::string_view, const ComponentType*>& Types() {
  static auto* types = new Dict<std::string_view, const ComponentType*>;
  return *types;
}
}  // namespace

void RegisterComponent(std::string_view name, const ComponentType& type) { Types()[name] = &type; }

const ComponentType* FindComponentType(std::string_view name) { return Types().Get(name); }

std::vector<Handle<Component>> ComponentClock::s_components[4];

void ComponentClock::Add(Component* component) {
  for (int phase = 0; phase < 4; ++phase) {
    // Bit n stands for phase n: with Phases 5, bits 0 and 2 are set, so Start and LateUpdate are
    // called.
    if (component->m_type->Phases >> phase & 1) s_components[phase].push_back(component);
  }
}

template <class F>
void ComponentClock::Each(int phase, F call) {
  std::vector<Handle<Component>>& components = s_components[phase];
  // Components that wake during the pass are appended behind this count and wait for the next
  // pass. The list may move as it grows, hence the index.
  size_t count = components.size();
  bool gone = false;
  for (size_t i = 0; i < count; ++i) {
    Component* component = components[i].Get();
    gone |= !component;
    if (component && component->m_running) Guarded(component->m_type->Name, [&] { call(*component); });
  }
  if (gone) std::erase(components, nullptr);
}

void ComponentClock::Start() {
  Each(0, [](Component& component) {
    if (component.m_started) return;
    component.m_started = true;
    component.Start();
  });
  // A component that wasn't running stays in the list, so its Start comes in a later pass.
  std::erase_if(s_components[0], [](Handle<Component> each) { return !each || each->m_started; });
}

void ComponentClock::Update() {
  Each(1, [](Component& component) { component.Update(); });
}

void ComponentClock::LateUpdate() {
  Each(2, [](Component& component) { component.LateUpdate(); });
}

void ComponentClock::FixedUpdate() {
  Each(3, [](Component& component) { component.FixedUpdate(); });
}
