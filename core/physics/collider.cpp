/*
 * Works out which place in a shape is nearest to a point, and builds the test for contact on it.
 * Colliders enter a shared list when enabled and leave it when disabled. At each fixed step the
 * trigger goes through that list and compares who is inside now with who was before.
 */
#include "core/physics/collider.h"

#include <algorithm>

static std::vector<Collider*>& Active() {
  // Never freed, so colliders that go away while the program exits can still leave the list.
  static auto* active = new std::vector<Collider*>;
  return *active;
}

const std::vector<Collider*>& Collider::All() { return Active(); }
void Collider::OnEnable() { Active().push_back(this); }
void Collider::OnDisable() { std::erase(Active(), this); }

Vec3 Collider::Nearest(Vec3 point) const {
  const Placement world = GetNode()->World();
  const Vec3 way = point - world.origin;
  switch (Form) {
    case Shape::Ball: {
      const float radius = Size.x * world.x.Length() / 2;
      return way.Length() <= radius ? point : world.origin + Normalized(way) * radius;
    }
    // The ground fills the whole space below its height, whatever its rotation.
    case Shape::Ground: return {point.x, std::min(point.y, world.origin.y), point.z};
    case Shape::Box: break;
  }
  Vec3 nearest = world.origin;
  const auto add = [&](Vec3 side, float size) {
    const float half = side.Length() * size / 2;
    const Vec3 along = Normalized(side);
    // Along each axis the offset is cut to half the size: for a box 2 wide, -5 becomes -1.
    nearest = nearest + along * std::clamp(Dot(way, along), -half, half);
  };
  add(world.x, Size.x);
  add(world.y, Size.y);
  add(world.z, Size.z);
  return nearest;
}

// Finds where both are nearest to each other: goes to the nearest place of the one, from there to that of the
// other, and so on.
bool Collider::Touches(const Collider& other) const {
  constexpr int32_t kSteps = 32;
  constexpr float kContact = 1e-3f;
  Vec3 here = GetNode()->WorldPosition();
  for (int32_t i = 0; i < kSteps; ++i) {
    const Vec3 there = other.Nearest(here);
    here = Nearest(there);
    // A ball of radius 0.5 at 1.4 reaches to 0.9, inside a box that ends at 1, so the gap is 0. At
    // 1.6 a gap of 0.1 remains in every round.
    if ((there - here).Length() < kContact) return true;
  }
  return false;
}

void PhysicsTriggerBehaviour::FixedUpdate() {
  const Collider* own = GetNode()->Get<Collider>();
  if (!own) return;
  std::vector<Handle<Collider>> inside;
  for (Collider* each : Collider::All()) {
    if (each != own && own->Touches(*each)) inside.push_back(each);
  }
  // Stored before the events, which are raised from local copies. A handler may destroy a
  // collider; its handle is then empty and is skipped.
  const std::vector<Handle<Collider>> before = std::exchange(m_inside, inside);
  const auto isIn = [](const auto& list, const auto& each) { return std::ranges::find(list, each) != list.end(); };
  for (const Handle<Collider>& each : inside) {
    if (each) isIn(before, each) ? m_triggerStay(*each) : m_triggerEnter(*each);
  }
  for (const Handle<Collider>& each : before) {
    if (each && !isIn(inside, each)) m_triggerExit(*each);
  }
}
