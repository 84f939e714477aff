// An upright rectangle on the screen or in a picture. y goes up.
#pragma once

#include <algorithm>

#include "engine/scene/vectors.h"

struct Area {
  Vec2 Min;
  Vec2 Max;

  Vec2 Size() const { return Max - Min; }
  Vec2 Center() const { return (Min + Max) * 0.5f; }
  bool Empty() const { return Max.x <= Min.x || Max.y <= Min.y; }
  bool Contains(Vec2 p) const { return p.x >= Min.x && p.x < Max.x && p.y >= Min.y && p.y < Max.y; }
  Area Cut(const Area& other) const {
    return {{std::max(Min.x, other.Min.x), std::max(Min.y, other.Min.y)},
            {std::min(Max.x, other.Max.x), std::min(Max.y, other.Max.y)}};
  }
  Area Grown(float by) const { return {Min - Vec2{by, by}, Max + Vec2{by, by}}; }
  friend bool operator==(const Area&, const Area&) = default;
};
