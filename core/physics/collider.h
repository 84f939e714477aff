// A solid shape at the place of its node: a box, a ball, or flat ground without end.
#pragma once

#include "base/delegate.h"
#include "engine/scene/component_type.h"
#include "engine/scene/node.h"

class Collider : public Component {
 public:
  enum class Shape : uint8_t { Box, Ball, Ground };

  Shape Form = Shape::Box;
  Vec3 Size{1, 1, 1};      // of a ball: x is its diameter
  bool IsTrigger = false;  // tells who is in it, and stops nobody

  // The place in it that is nearest to the point; the point itself when it lies inside.
  Vec3 Nearest(Vec3 point) const;
  bool Touches(const Collider& other) const;

  // Those that are active in the scene.
  static const std::vector<Collider*>& All();

 private:
  void OnEnable() override;
  void OnDisable() override;
};

// On the node of a trigger: who comes into it, stays in it, and leaves it. Who is destroyed in it doesn't leave.
class PhysicsTriggerBehaviour : public Component {
 public:
  Event<Collider&> m_triggerEnter;
  Event<Collider&> m_triggerStay;
  Event<Collider&> m_triggerExit;

  void FixedUpdate() override;

 private:
  std::vector<Handle<Collider>> m_inside;
};
