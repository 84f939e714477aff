// What brings points for the peak draw: the gifts of its activity, which the page "welfare" offers. The page of
// the draw makes sure that they suffice for all of its boxes.
#pragma once

#include <cstdint>

namespace stand_in {

struct PointGift {
  uint32_t Points, Most;  // Most: how often it can be had
};
constexpr PointGift kPointGifts[] = {{20, 1}, {10, 2}, {50, 10}, {100, 2}, {300, 1}};

}  // namespace stand_in
