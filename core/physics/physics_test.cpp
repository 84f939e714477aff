/*
 * Checks casts and triggers against distances that can be worked out by hand. The tests put bodies
 * into the scene and remove them again, because the list of active colliders is shared: a body
 * left behind would stand in the way of the next case. Bodies lie on layer 1 here, which the mask
 * 2 selects.
 */
#include <gtest/gtest.h>

#include "core/physics/vq_physics.h"

namespace {
using Shape = Collider::Shape;

Collider& Put(Shape form, Vec3 place, Vec3 size = {1, 1, 1}, int32_t layer = 1) {
  Node* node = new Node("body");
  node->SetPosition(place);
  node->Layer = layer;
  auto& body = node->Add<Collider>();
  body.Form = form;
  body.Size = size;
  node->EnterScene();
  return body;
}
void Remove(Collider& body) { Destroy(body.GetNode()); }

TEST(VqPhysics, RaysAndBallsStopAtTheFirstBody) {
  // The box and the ball are 2 wide, so they end 1 from the origin. A ball of radius 0.5 at height
  // 1.3 is 0.3 above the box's edge, and meets it 0.4 before the side, at -1.4, after 3.6. The
  // corner of the turned box lies at -1.4142, which leaves 3.5858. Two balls of radius 1 touch
  // when their centres are 2 apart: at height 1.2 that is at -1.6, after 3.4.
  const struct {
    const char* name;
    Shape form;
    float turn;  // turn of a box around the vertical axis
    Vec3 from, direction;
    float radius, distance;  // below 0: the ball passes the shape
  } cases[] = {
      {"a box", Shape::Box, 0, {-5, 0, 0}, {2, 0, 0}, 0, 4},
      {"a ball meets it earlier", Shape::Box, 0, {-5, 0, 0}, {1, 0, 0}, 0.5f, 3.5f},
      {"its edge is round for balls", Shape::Box, 0, {-5, 1.3f, 0}, {1, 0, 0}, 0.5f, 3.6f},
      {"beside it", Shape::Box, 0, {-5, 1.1f, 0}, {1, 0, 0}, 0, -1},
      {"away from it", Shape::Box, 0, {-5, 0, 0}, {-1, 0, 0}, 0, -1},
      {"from inside", Shape::Box, 0, {0, 0, 0}, {1, 0, 0}, 0, -1},
      {"a turned box", Shape::Box, 45, {-5, 0, 0}, {1, 0, 0}, 0, 3.5858f},
      {"a ball", Shape::Ball, 0, {-5, 0.6f, 0}, {1, 0, 0}, 0, 4.2f},
      {"balls that touch at their sides", Shape::Ball, 0, {-5, 1.2f, 0}, {1, 0, 0}, 1, 3.4f},
      {"ground, slantwise", Shape::Ground, 0, {-5, 3, 0}, {4, -3, 0}, 0, 5},
      {"too far away", Shape::Ball, 0, {-50, 0, 0}, {1, 0, 0}, 0, -1},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.name);
    Collider& body = Put(each.form, {}, {2, 2, 2});
    body.GetNode()->Rotation = Quat::FromEuler({0, each.turn, 0});
    RaycastHit hit;
    const bool isHit = VqPhysics::SphereCast(each.from, each.radius, each.direction, hit, 20, 1 << 1);
    EXPECT_EQ(isHit, each.distance >= 0);
    EXPECT_NEAR(isHit ? hit.distance : -1, each.distance, 1e-3);
    EXPECT_FALSE(VqPhysics::SphereCast(each.from, each.radius, each.direction, hit, 20, 1 << 2))
        << "another layer";
    Remove(body);
  }
}

TEST(VqPhysics, TheNearestBodyCountsAndTriggersMayBeLeftOut) {
  // The farther body is put first, so the order of the list can't give the right answer by chance.
  Collider& far = Put(Shape::Ball, {9, 0, 0});
  Collider& near = Put(Shape::Box, {5, 0, 0});
  near.IsTrigger = true;
  RaycastHit hit;
  EXPECT_TRUE(VqPhysics::Linecast({}, {20, 0, 0}, hit, 2));
  EXPECT_EQ(hit.collider, &near);
  EXPECT_NEAR(hit.normal.x, -1, 1e-4);
  EXPECT_TRUE(VqPhysics::Raycast({}, {1, 0, 0}, hit, 20, 2, QueryTriggerInteraction::Ignore));
  EXPECT_EQ(hit.collider, &far);
  // The box begins at 4.5, so a line that ends at 4 doesn't reach it.
  EXPECT_FALSE(VqPhysics::LinecastCheck({}, {4, 0, 0}, 2));

  float way = -1;
  // Neither the height 99 nor the slope counts. The ball overlaps the box at 4.5 from the start,
  // so the ray has to find it, after 0.5; less the radius 0.8, that is raised to 0.
  EXPECT_TRUE(VqPhysics::SphereOrLineCastForActor({4, 99, 0}, 0.8f, {1, 7, 0}, way, 3, 2));
  EXPECT_EQ(way, 0) << "he touches it already";
  EXPECT_TRUE(VqPhysics::SphereOrLineCast({4, 0, 0}, 0.8f, {1, 0, 0}, hit, 3, 2));
  Remove(far);
  Remove(near);
}

TEST(VqPhysics, GroundIsFoundAtAnyHeight) {
  for (float height : {-9990.0f, 0.0f, 7.5f, 9990.0f}) {
    Collider& ground = Put(Shape::Ground, {0, height, 0});
    Vec3 place;
    EXPECT_TRUE(VqPhysics::CastPositionOntoGround({3, 500, 4}, place, 2));
    EXPECT_NEAR(place.y, height, 1e-2);
    EXPECT_EQ(Vec3(place.x, 0, place.z), Vec3(3, 0, 4));
    // From height 5 the ray goes down to -5. It finds the ground at 0, begins inside that at 7.5
    // and 9990, and doesn't get to -9990.
    EXPECT_EQ(VqPhysics::CastPositionOntoGround({3, 500, 4}, place, 2, 5), height == 0);
    Remove(ground);
  }
}

TEST(PhysicsTriggerBehaviour, TellsWhoComesStaysAndLeaves) {
  Collider& door = Put(Shape::Box, {}, {2, 2, 2});
  Collider& hero = Put(Shape::Ball, {5, 0, 0});
  auto& trigger = door.GetNode()->Add<PhysicsTriggerBehaviour>();
  std::string heard;
  const auto hear = [&](const char* what) {
    return Delegate<void(Collider&)>::Fn(&door, [&heard, &hero, what](Collider& who) {
      if (&who == &hero) heard += what;
    });
  };
  trigger.m_triggerEnter.Add(hear("enters "));
  trigger.m_triggerStay.Add(hear("stays "));
  trigger.m_triggerExit.Add(hear("leaves "));
  // The door ends at 1 and the hero's radius is 0.5, so he is inside at 1.4 and 0, and outside at
  // 1.6.
  for (float x : {5.0f, 1.4f, 0.0f, 1.6f, 5.0f}) {
    hero.GetNode()->SetPosition({x, 0, 0});
    trigger.FixedUpdate();
  }
  EXPECT_EQ(heard, "enters stays leaves ");
  hero.GetNode()->SetPosition({});
  trigger.FixedUpdate();
  // He is destroyed while inside, so the next step must not tell that he leaves.
  Remove(hero);
  trigger.FixedUpdate();
  EXPECT_EQ(heard, "enters stays leaves enters ");
  Remove(door);
}
}  // namespace
