// Cameras show the world without perspective. Each layer of nodes is shown by one camera: of those that may show
// the layer, the one that is drawn last.
#pragma once

#include "engine/scene/component_type.h"
#include "engine/scene/node.h"

// What a camera sees, worked out once, to turn many points into places on the screen.
struct CameraView {
  Vec3 Origin;
  Vec3 Right{1, 0, 0};
  Vec3 Up{0, 1, 0};
  Vec3 Forward{0, 0, 1};
  Vec2 Middle;  // the middle of the screen, in pixels
  float PixelsPerUnit = 100;
  uint32_t Rank = 0;  // the camera's place in the order of drawing; 0 is drawn first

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
  // In a window of the design's size 100 units of the user interface are one unit of the world.
  static constexpr float kDesignHalfHeight = 6.67f;

  float HalfHeight = kDesignHalfHeight;  // of what the camera shows, in units of the world
  int32_t Depth = 0;                     // higher ones are drawn later
  int32_t Layers = -1;                   // the layers that it shows, a bit for each

  CameraView View() const;
  Vec2 WorldToScreen(Vec3 position) const { return View().ToScreen(position); }
  Vec3 ScreenToWorld(Vec2 position, float distance = 0) const { return View().ToWorld(position, distance); }

  // What is seen of the layer now. Without a camera for it: the design's size around the middle of the world.
  static CameraView Seeing(int32_t layer);

 private:
  void OnEnable() override;
  void OnDisable() override;
};

// Turn a point of the screen into the node's own space, which begins at its pivot, and back.
Vec2 ScreenToLocal(const Node& node, Vec2 screen);
Vec2 LocalToScreen(const Node& node, Vec2 local);
Vec2 MiddleOnScreen(const Node& node);
