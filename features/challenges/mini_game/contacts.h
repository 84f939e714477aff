// Boxes and the round shapes that hit them. What matters is the moment in which two begin to touch.
//
//   contacts.Boxes.push_back({monster->InstanceId(), at, half});
//   for (const Contacts::Touch& touch : contacts.Begun()) ...
#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/vectors.h"

namespace MiniGame_10 {

class Contacts {
 public:
  struct Box {
    int32_t Id;
    Vec2 Middle, Half;
  };
  struct Shape {
    int32_t Id;
    Vec2 Middle;
    float Radius;
  };
  struct Touch {
    size_t Shape, Box;  // their places in the lists
  };
  // Where the boxes and shapes are now; filled anew for each step.
  std::vector<Box> Boxes;
  std::vector<Shape> Shapes;

  // The pairs that touch now and didn't in the step before.
  const std::vector<Touch>& Begun();

 private:
  std::vector<uint64_t> m_before, m_now;  // pairs of ids, sorted
  std::vector<Touch> m_begun;
};

}  // namespace MiniGame_10
