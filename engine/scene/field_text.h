// How the fields of a component are read from layout texts, and how references in a clone find its own nodes.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "base/object.h"
#include "engine/scene/vectors.h"

class Node;

// Which node or component of a template became which copy, while the template is cloned.
class NodeMap {
 public:
  void Add(const Object* from, Object* to) { m_copies[from] = to; }

  template <class V>
  void Redirect(V&) const {}
  template <class T>
  requires std::is_base_of_v<Object, T>
  void Redirect(Handle<T>& handle) const {
    auto found = m_copies.find(static_cast<const Object*>(handle.Get()));
    if (found != m_copies.end()) handle = static_cast<T*>(found->second);
  }
  template <class T>
  void Redirect(std::vector<Handle<T>>& handles) const {
    for (Handle<T>& handle : handles) Redirect(handle);
  }

 private:
  std::unordered_map<const Object*, Object*> m_copies;
};

// Finds the nodes that a layout text names.
class NodeNames {
 public:
  virtual ~NodeNames() = default;
  virtual Node* Find(std::string_view name) const = 0;
};

// All of these raise a GameError that says what was expected when the text doesn't fit the type.
void ReadField(std::string_view text, const NodeNames& names, bool& value);
void ReadField(std::string_view text, const NodeNames& names, int32_t& value);
void ReadField(std::string_view text, const NodeNames& names, float& value);
void ReadField(std::string_view text, const NodeNames& names, std::string& value);
void ReadField(std::string_view text, const NodeNames& names, Vec2& value);   // 1,2
void ReadField(std::string_view text, const NodeNames& names, Vec3& value);   // 1,2,3
void ReadField(std::string_view text, const NodeNames& names, Color& value);  // d04020 or d0402080
void ReadField(std::string_view text, const NodeNames& names, Handle<Node>& value);
void ReadField(std::string_view text, const NodeNames& names, std::vector<Handle<Node>>& value);  // a,b,c

// For enumerations: a function `EnumNames(E)` beside the type answers their names in order, for values from 0 on.
template <class E>
requires std::is_enum_v<E>
void ReadField(std::string_view text, const NodeNames&, E& value) {
  int32_t index = 0;
  std::string expected;
  for (std::string_view name : EnumNames(E())) {
    if (name == text) {
      value = static_cast<E>(index);
      return;
    }
    expected.append(" ").append(name);
    ++index;
  }
  throw GameError("\"" + std::string(text) + "\" is none of" + expected);
}
