// Graphics that stand in the world and not in a canvas: pictures, lines and trails, each with an order of its own.
#pragma once

#include <span>

#include "engine/draw/shapes.h"
#include "engine/ui/graphic.h"
#include "engine/ui/picture_name.h"

class Sprite : public Drawable {
 public:
  static void Fields(auto&& visit) {
    Drawable::Fields(visit);
    visit(Field{"img", &Sprite::Shows}, Field{"flipX", &Sprite::FlipX}, Field{"flipY", &Sprite::FlipY},
          Field{"extent", &Sprite::Extent});
  }
  PictureName Shows;
  bool FlipX = false;
  bool FlipY = false;
  Vec2 Extent;  // in units of the world; 0,0: the size of the picture, 100 of whose units are one

  void SetSprite(std::string_view name) { Shows = PictureName(name); }
  void Draw(const Spot& spot) override;
};

// A line through points: in the node's own space, or (IsInWorld) in the world, where it stays when the node moves.
class Line : public Drawable {
 public:
  static void Fields(auto&& visit) {
    Drawable::Fields(visit);
    visit(Field{"width", &Line::Width});
  }
  float Width = 0.1f;
  std::vector<Vec3> Points;
  bool IsInWorld = false;

  void Draw(const Spot& spot) override;
  // Leads all lines of an effect through these places of the world.
  static void Connect(const Node& effect, std::span<const Vec3> places);

 protected:
  void DrawThrough(const Spot& spot, std::span<const Vec3> points, bool isInWorld) const;
};

// A line along the way that the node has moved, which fades after a while.
class Trail : public Drawable {
 public:
  static void Fields(auto&& visit) {
    Drawable::Fields(visit);
    visit(Field{"width", &Trail::Width}, Field{"seconds", &Trail::Seconds});
  }
  float Width = 0.1f;
  float Seconds = 0.5f;  // until a point is gone

  void Clear() { m_points.clear(); }
  void LateUpdate() override;
  void Draw(const Spot& spot) override;

 protected:
  void OnEnable() override { Clear(); }

 private:
  struct Point {
    Vec3 At;
    double Time;
  };
  std::vector<Point> m_points;  // in the world, the oldest first
};
