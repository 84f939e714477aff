// What the scene knows of a component's class: how to make one, which phases it has, which data it carries.
// A component names its data once; reading it from a layout text and cloning both use that list:
//
//   class Slider : public Component {
//    public:
//     static void Fields(auto&& visit) {
//       visit(Field{"value", &Slider::Value}, Field{"handle", &Slider::Knob});
//     }
//     float Value = 0;
//     Handle<Node> Knob;   // a clone's handle points into the clone
//     Event<float> OnChange;  // not a field: clones start without listeners
//   };
#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/field_text.h"

template <class C, class V>
struct Field {
  std::string_view Name;
  V C::*Member;
};
template <class C, class V>
Field(std::string_view, V C::*) -> Field<C, V>;  // clang 14 can't deduce the types without this

struct ComponentType {
  enum Phase : uint8_t { kStart = 1, kUpdate = 2, kLateUpdate = 4, kFixedUpdate = 8 };

  std::string_view Name;
  uint8_t Phases = 0;
  uint8_t Role = 0;  // C::kRole: marks by which a room finds its own components without a cast
  Component* (*Make)() = nullptr;
  bool (*Is)(const Component& component) = nullptr;  // whether it is of this class or one that derives from it
  void (*Copy)(const Component& from, Component& to, const NodeMap& map) = nullptr;
  std::vector<std::string_view> Fields;
  // Sets a field from a layout text. False when there is no such field; raises when the text doesn't fit its type.
  bool (*Set)(Component& component, std::string_view field, std::string_view text,
              const NodeNames& names) = nullptr;
  // C::SetOther, for classes that take any key, such as the names of clips. Null for all others.
  void (*SetOther)(Component& component, std::string_view key, std::string_view text) = nullptr;
};

namespace component_type {
struct Nobody {
  void operator()(auto...) const {}
};

template <class C, class F>
void EachField(F&& visit) {
  if constexpr (requires { C::Fields(Nobody()); }) C::Fields([&](auto... field) { (visit(field), ...); });
}

template <class C>
constexpr bool kTakesOther = requires {
  &C::SetOther;
};

template <class Called>
constexpr bool Overrides(Called called, void (Component::*)()) {
  return !std::is_same_v<Called, void (Component::*)()> && called != nullptr;
}

template <class C>
ComponentType Describe() {
  ComponentType type;
  type.Name = TypeName<C>();
  if (Overrides(&C::Start, &Component::Start)) type.Phases |= ComponentType::kStart;
  if (Overrides(&C::Update, &Component::Update)) type.Phases |= ComponentType::kUpdate;
  if (Overrides(&C::LateUpdate, &Component::LateUpdate)) type.Phases |= ComponentType::kLateUpdate;
  if (Overrides(&C::FixedUpdate, &Component::FixedUpdate)) type.Phases |= ComponentType::kFixedUpdate;
  if constexpr (requires { C::kRole; }) type.Role = C::kRole;
  type.Make = []() -> Component* { return new C; };
  type.Is = [](const Component& component) { return dynamic_cast<const C*>(&component) != nullptr; };
  type.Copy = [](const Component& from, Component& to, const NodeMap& map) {
    EachField<C>([&](auto field) {
      auto& target = static_cast<C&>(to).*field.Member;
      target = static_cast<const C&>(from).*field.Member;
      map.Redirect(target);
    });
    if constexpr (kTakesOther<C>) static_cast<C&>(to).CopyOther(static_cast<const C&>(from));
  };
  EachField<C>([&](auto field) { type.Fields.push_back(field.Name); });
  type.Set = [](Component& component, std::string_view name, std::string_view text, const NodeNames& names) {
    bool found = false;
    EachField<C>([&](auto field) {
      if (field.Name != name) return;
      found = true;
      ReadField(text, names, static_cast<C&>(component).*field.Member);
    });
    return found;
  };
  if constexpr (kTakesOther<C>) {
    type.SetOther = [](Component& component, std::string_view key, std::string_view text) {
      static_cast<C&>(component).SetOther(key, text);
    };
  }
  return type;
}
}  // namespace component_type

template <class C>
const ComponentType& TypeOf() {
  static const ComponentType type = component_type::Describe<C>();
  return type;
}

// Makes the class known to layout texts. Each room has a plain function that registers its components, which the
// program calls: static registration would be dropped from static libraries. Registered under the name of its base
// class, a class takes that one's place in all layouts.
void RegisterComponent(std::string_view name, const ComponentType& type);
template <class C>
void RegisterComponent() {
  RegisterComponent(TypeName<C>(), TypeOf<C>());
}
// Null when no class is registered under this name.
const ComponentType* FindComponentType(std::string_view name);
