// Calls Start, Update and the like of all running components, in the order in which they woke up.
#pragma once

#include <vector>

#include "engine/scene/component.h"

class ComponentClock {
 public:
  static void Start();
  static void Update();
  static void LateUpdate();
  static void FixedUpdate();

 private:
  friend class Component;
  static void Add(Component* component);
  template <class F>
  static void Each(int phase, F call);

  static std::vector<Handle<Component>> s_components[4];  // for each phase the components that override it
};
