// What a node can do. Most game objects are plain classes bound to nodes; components are for what belongs to the
// scene itself: pictures, texts, buttons, layouts, cameras, small scripts on effects.
#pragma once

#include <string_view>

#include "base/object.h"

class Node;
struct ComponentType;

class Component : public Object {
 public:
  Node* GetNode() const { return m_node; }
  const ComponentType& Type() const { return *m_type; }
  bool Enabled() const { return m_enabled; }
  void SetEnabled(bool on);
  // Whether the component is enabled and its node is active in the scene.
  bool IsRunning() const { return m_running; }

  // Awake runs once, when the node first becomes active in the scene; OnEnable and OnDisable with every change of
  // IsRunning; Start once before the first Update. The frame calls only functions that a class overrides.
  virtual void Awake() {}
  virtual void OnEnable() {}
  virtual void Start() {}
  virtual void Update() {}
  virtual void LateUpdate() {}
  virtual void FixedUpdate() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}

 private:
  friend class Node;
  friend class ComponentClock;

  void OnDestroyed() final;
  void UpdateRunning();

  Node* m_node = nullptr;
  const ComponentType* m_type = nullptr;
  bool m_enabled = true;
  bool m_awake = false;
  bool m_started = false;
  bool m_running = false;
};
