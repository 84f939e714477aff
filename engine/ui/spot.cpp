#include "engine/ui/spot.h"

#include <algorithm>

Area Spot::Bounds(const Area& area) const {
  Pose pose = OnScreen();
  Vec2 first = pose.Point(area.Min);
  Area bounds{first, first};
  for (Vec2 corner :
       {pose.Point(area.Max), pose.Point({area.Min.x, area.Max.y}), pose.Point({area.Max.x, area.Min.y})}) {
    bounds.Min = {std::min(bounds.Min.x, corner.x), std::min(bounds.Min.y, corner.y)};
    bounds.Max = {std::max(bounds.Max.x, corner.x), std::max(bounds.Max.y, corner.y)};
  }
  return bounds;
}

bool Spot::IsMaskedOut() const {
  constexpr float kOverhang = 100;
  return Clip != kEverywhere && Bounds(Box().Grown(kOverhang)).Cut(Clip).Empty();
}

uint64_t SortWord(const Spot& spot, int32_t layer, int32_t order, uint32_t placeInTree) {
  // The word's parts, from the highest bits down: camera 6, layer 6, order 16, nearness 12, place in the tree 24.
  auto part = [](float value, int bits) {
    return static_cast<uint64_t>(std::clamp(value, 0.0f, static_cast<float>((1 << bits) - 1)));
  };
  // All nodes of a canvas are equally near. The nearness of others counts in steps of an eighth of a unit.
  float nearness = spot.InCanvas ? 0 : 2048 - spot.Seen->Distance(spot.World.origin) * 8;
  uint64_t word = spot.Seen->Rank & 63;
  word = word << 6 | (static_cast<uint32_t>(layer) & 63);
  word = word << 16 | part(static_cast<float>(order) + 32768, 16);
  word = word << 12 | part(nearness, 12);
  return word << 24 | (placeInTree & 0xFFFFFF);
}

uint64_t OwnSortWord(const Spot& spot, int32_t layer, int32_t order, uint32_t placeInTree) {
  // In a canvas the own order is added to the canvas's; within a sorting group only its own parts are compared.
  bool isInWindow = spot.InCanvas && spot.Group == 0;
  return isInWindow ? SortWord(spot, spot.SortingLayer, spot.Order + order, placeInTree)
                    : SortWord(spot, layer, order, placeInTree);
}
