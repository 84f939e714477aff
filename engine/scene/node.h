// A thing in the scene with a place: it has a name, an active flag, children in order, and components. Loaded
// assets and templates are nodes too, but lie in no scene, so nothing of them runs; Clone makes things of them. A
// node owns its children and components, and Destroy(node) destroys them, too.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/object.h"
#include "engine/scene/component_type.h"
#include "engine/scene/rect.h"
#include "engine/scene/vectors.h"

class Node final : public Object {
 public:
  explicit Node(std::string_view name = {}, Node* parent = nullptr);

  std::string Name;
  int32_t Layer = 0;  // decides which cameras see it; 0: those that see its parent
  Vec3 Scale{1, 1, 1};
  Quat Rotation;

  // In the parent's space. For a node with a rectangle: its pivot, as seen from the parent's pivot.
  Vec3 Position() const;
  // Position, for callers that know the parent's size and pivot already.
  Vec3 PositionIn(Vec2 parentSize, Vec2 parentPivot) const {
    return m_rect ? Vec3(m_rect->PositionIn(parentSize, parentPivot), m_position.z) : m_position;
  }
  void SetPosition(Vec3 position);
  Vec3 WorldPosition() const { return World().origin; }
  void SetWorldPosition(Vec3 position);
  Placement World() const;
  Quat WorldRotation() const;

  // Only nodes of a user interface have a rectangle. AddRect keeps an existing one.
  Rect* GetRect() const { return m_rect.get(); }
  Rect& AddRect();
  // The size of the rectangle; zero for a node without one.
  Vec2 Size() const;
  // Bottom left, top left, top right, bottom right.
  void WorldCorners(Vec3 (&corners)[4]) const;

  bool ActiveSelf() const { return m_activeSelf; }
  bool Active() const { return m_active; }  // whether it and all nodes above it are, in a scene
  void SetActive(bool on);

  Node* Parent() const { return m_parent; }
  // `parent` null: it becomes a top node of the scene. With `keepWorld` it stays where it is in the world, else
  // its place in the parent's space stays. Raises when the parent is the node itself or lies below it.
  void SetParent(Node* parent, bool keepWorld = true, int32_t index = -1);
  const std::vector<Node*>& Children() const { return m_children; }
  int32_t Index() const;
  void SetIndex(int32_t index);  // beyond the last: it becomes the last

  // The node at "a/b/c" below this one, inactive ones included. Of equal names the first; null when there is none.
  Node* Find(std::string_view path) const;
  // Finds a node by its name anywhere below this one: looks at each child before what lies below it.
  Node* FindBelow(std::string_view name) const;
  // The path from the top node: "MailUI/m_btnBack".
  std::string Path() const;

  const std::vector<Component*>& Components() const { return m_components; }
  template <class C>
  C& Add() {
    return static_cast<C&>(Add(TypeOf<C>()));
  }
  Component& Add(const ComponentType& type);
  // The first component that is a C, or null.
  template <class C>
  C* Get() const {
    for (Component* component : m_components) {
      if (C* found = dynamic_cast<C*>(component)) return found;
    }
    return nullptr;
  }
  template <class C>
  C& GetOrAdd() {
    C* found = Get<C>();
    return found ? *found : Add<C>();
  }
  // The C of this node, or of the nearest node above that has one.
  template <class C>
  C* GetUpwards() const {
    const Node* node = this;
    while (node && !node->Get<C>()) node = node->m_parent;
    return node ? node->Get<C>() : nullptr;
  }
  // The Cs of this node and of all nodes below it, in tree order.
  template <class C>
  std::vector<C*> GetAll(bool inactiveToo = true) const {
    std::vector<C*> all;
    Visit([&](Node& node) {
      if (!inactiveToo && !node.m_activeSelf) return false;
      for (Component* component : node.m_components) {
        if (C* found = dynamic_cast<C*>(component)) all.push_back(found);
      }
      return true;
    });
    return all;
  }
  // Calls `visit` for this node and all below it, parents first. If it answers false, nodes below are left out.
  void Visit(const std::function<bool(Node&)>& visit) const;

  // A copy with everything below it. Handles that point inside point into the copy; listeners are not copied.
  // Without a parent the copy is a template again: in no scene.
  Node* Clone(Node* parent) const;

  // Puts a node without a parent into the scene. Persistent ones survive the loading of another scene.
  void EnterScene(bool persistent = false);

 private:
  friend class Component;
  friend class Scene;

  void OnDestroyed() override;
  void Attach(Node* parent, int32_t index);
  void Detach();
  void UpdateActive();
  Node* CloneTree(Node* parent, NodeMap& map) const;
  void CopyComponents(const Node& from, const NodeMap& map);

  std::unique_ptr<Rect> m_rect;
  std::vector<Component*> m_components;
  std::vector<Node*> m_children;
  Node* m_parent = nullptr;
  Vec3 m_position;
  bool m_activeSelf = true;
  bool m_active = false;
  bool m_inScene = false;  // of top nodes only
  bool m_persistent = false;
};

// Reads a component from a layout text, which names the node that has it.
template <class C>
requires std::is_base_of_v<Component, C>
void ReadField(std::string_view text, const NodeNames& names, Handle<C>& value) {
  Handle<Node> node;
  ReadField(text, names, node);
  value = node->template Get<C>();
  if (!value) throw GameError(std::string(text) + " has no " + std::string(TypeName<C>()));
}
