#include "engine/ui/camera.h"

#include <algorithm>

#include "engine/ui/screen.h"

namespace {
// The cameras that are running, in the order in which they draw.
std::vector<Camera*>& Cameras() {
  static std::vector<Camera*> cameras;
  return cameras;
}

CameraView ViewFrom(Vec3 origin, float halfHeight) {
  CameraView view;
  view.Origin = origin;
  view.Middle = Screen::Size() * 0.5f;
  view.PixelsPerUnit = view.Middle.y / std::max(halfHeight, 0.001f);
  return view;
}
}  // namespace

CameraView Camera::View() const {
  CameraView view = ViewFrom(GetNode()->WorldPosition(), HalfHeight);
  Quat turn = GetNode()->WorldRotation();
  view.Right = turn * view.Right;
  view.Up = turn * view.Up;
  view.Forward = turn * view.Forward;
  return view;
}

CameraView Camera::Seeing(int32_t layer) {
  // Looks at all cameras each time: their depths may change, and there are only a few.
  const Camera* found = nullptr;
  uint32_t rank = 0;
  for (const Camera* camera : Cameras()) {
    if (!(camera->Layers >> layer & 1)) continue;
    if (!found || camera->Depth >= found->Depth) found = camera;
  }
  if (!found) return ViewFrom({}, kDesignHalfHeight);
  for (const Camera* camera : Cameras()) rank += camera->Depth < found->Depth;
  CameraView view = found->View();
  view.Rank = rank;
  return view;
}

void Camera::OnEnable() { Cameras().push_back(this); }
void Camera::OnDisable() { std::erase(Cameras(), this); }

Vec2 ScreenToLocal(const Node& node, Vec2 screen) {
  CameraView view = Camera::Seeing(node.Layer);
  Placement world = node.World();
  // Follows the camera's view from the point on the screen until it meets the node's own plane.
  Vec3 from = view.ToWorld(screen);
  Vec3 normal = Cross(world.x, world.y);
  float slope = Dot(view.Forward, normal);
  if (slope != 0) from = from + view.Forward * (Dot(world.origin - from, normal) / slope);
  return world.Inverse(from).XY();
}

Vec2 LocalToScreen(const Node& node, Vec2 local) {
  return Camera::Seeing(node.Layer).ToScreen(node.World().Point(local));
}
Vec2 MiddleOnScreen(const Node& node) {
  const Vec2 pivot = node.GetRect() ? node.GetRect()->Pivot : Vec2{0.5f, 0.5f};
  return LocalToScreen(node, node.Size() * (Vec2{0.5f, 0.5f} - pivot));
}
