// Cameras show the world without perspective. Each layer of nodes is seen by one of them: of those that may see
// it, the one drawn last.
#pragma once

#include "engine/scene/component_type.h"
#include "engine/scene/node.h"

// Where a camera looks from, ready to turn many points into places on the screen.
struct CameraView {
  Vec3 Origin;
  Vec3 Right{1, 0, 0};
  Vec3 Up{0, 1, 0};
  Vec3 Forward{0, 0, 1};
  Vec2 Middle;  // of the screen
  float PixelsPerUnit = 100;
  uint32_t Rank = 0;  // 0 is drawn first

  Vec2 Direction(Vec3 v) const { return {Dot(v, Right) * PixelsPerUnit, Dot(v, Up) * PixelsPerUnit}; }
  Vec2 ToScreen(Vec3 world) const { return Direction(world - Origin) + Middle; }
  Vec3 ToWorld(Vec2 screen, float distance = 0) const {
    Vec2 v = (screen - Middle) * (1 / PixelsPerUnit);
    return Origin + Right * v.x + Up * v.y + Forward * distance;
  }
  float Distance(Vec3 world) const { return Dot(world - Origin, Forward); }
};

class Camera : public Component {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"size", &Camera::HalfHeight}, Field{"depth", &Camera::Depth}, Field{"layers", &Camera::Layers});
  }
  // At the design's size 100 units of the user interface are one unit of the world.
  static constexpr float kDesignHalfHeight = 6.67f;

  float HalfHeight = kDesignHalfHeight;  // in units of the world
  int32_t Depth = 0;                     // higher ones are drawn later
  int32_t Layers = -1;                   // one bit a layer

  CameraView View() const;
  Vec2 WorldToScreen(Vec3 position) const { return View().ToScreen(position); }
  Vec3 ScreenToWorld(Vec2 position, float distance = 0) const { return View().ToWorld(position, distance); }

  // What sees the layer now; without a camera the design's own view from the world's middle.
  static CameraView Seeing(int32_t layer);

 private:
  void OnEnable() override;
  void OnDisable() override;
};

// A point of the screen in the node's own space, seen from its pivot.
Vec2 ScreenToLocal(const Node& node, Vec2 screen);
Vec2 LocalToScreen(const Node& node, Vec2 local);
