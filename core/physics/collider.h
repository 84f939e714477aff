// A solid shape at the place of its node: a box, a ball, or flat ground without end.
#pragma once

#include "base/delegate.h"
#include "engine/scene/component_type.h"
#include "engine/scene/node.h"

class Collider : public Component {
 public:
  enum class Shape : uint8_t { Box, Ball, Ground };

  Shape Form = Shape::Box;
  Vec3 Size{1, 1, 1};      // x is the diameter of a ball
  bool IsTrigger = false;  // notices who is inside, and stops nobody

  // The place in the shape that is nearest to the point; the point itself if it lies inside.
  Vec3 Nearest(Vec3 point) const;
  bool Touches(const Collider& other) const;

  // All colliders that are active in the scene.
  static const std::vector<Collider*>& All();

 private:
  void OnEnable() override;
  void OnDisable() override;
};

// For the node of a trigger: raises events when colliders come in, stay and leave; none for one destroyed inside.
class PhysicsTriggerBehaviour : public Component {
 public:
  Event<Collider&> m_triggerEnter;
  Event<Collider&> m_triggerStay;
  Event<Collider&> m_triggerExit;

  void FixedUpdate() override;

 private:
  std::vector<Handle<Collider>> m_inside;
};
