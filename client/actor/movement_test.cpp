/*
 * Checks that a bound rider follows the saddle of a moving horse, and how much speed a wall leaves
 * a hero, depending on distance and direction.
 */
#include <gtest/gtest.h>

#include "client/actor/actor_bind_transform_pool.h"
#include "client/actor/input_move_ctrl_agent.h"
#include "core/physics/vq_physics.h"

namespace {
TEST(ActorBindTransformPool, ARiderStaysInHisSaddle) {
  Node rider("rider"), horse("horse");
  Node* seat = new Node("seat", &rider);
  Node* saddle = new Node("saddle", &horse);
  seat->SetPosition({0, 1, 0});
  saddle->SetPosition({0, 2, 0});
  ActorBindTransformAgent& agent = ActorBindTransformPool::CreateBindTransform();
  // The pool already holds an agent here that has no pair of nodes, and the loop has to cope with
  // it.
  ActorBindTransformPool::LateLoop();  // nobody sits there yet
  agent.SetBindTransform(seat, saddle);
  for (float x : {3.0f, 7.0f}) {
    horse.SetPosition({x, 0, 0});
    ActorBindTransformPool::LateLoop();
    // The saddle is at height 2 and the seat 1 above the rider's origin, so the rider belongs at
    // height 2 - 1 = 1.
    EXPECT_EQ(rider.WorldPosition(), Vec3(x, 1, 0));
  }
  ActorBindTransformPool::DestroyBindTranform(agent);
  EXPECT_EQ(ActorBindTransformPool::BindCount(), 0);
}

TEST(InputMoveCtrlAgent, WhoMeetsAWallSlantwiseSlidesAlongIt) {
  Node* node = new Node("wall");
  node->SetPosition({1, 0, 0});
  auto& wall = node->Add<Collider>();
  // The wall's near face is at x = 0.5. From 0 the ray of 0.2 falls short of it; from 0.4 it hits.
  wall.Size = {1, 9, 99};
  node->EnterScene();
  const struct {
    Vec3 from;
    Vec2 direction;
    bool isFree;
    float speed;
  } cases[] = {{{0, 0, 0}, {1, 0}, true, 1},  // the wall is still far away
               {{0.4f, 0, 0}, {-1, 0}, true, 1},
               {{0.4f, 0, 0}, {1, 0}, false, 1},
               {{0.4f, 0, 0}, {3, 3}, true, 0.707f},
               {{0.4f, 0, 0}, {0, 0}, true, 1}};
  for (const auto& each : cases) {
    // Starts at 0, so the expected 1 also shows that the speed is written when the way is blocked.
    float speed = 0;
    EXPECT_EQ(InputMoveCtrlAgent::CheckColliderWall(each.from, each.direction, 1, speed), each.isFree);
    EXPECT_NEAR(speed, each.speed, 1e-3) << each.direction.x << "," << each.direction.y;
  }
  Destroy(node);
}
}  // namespace
