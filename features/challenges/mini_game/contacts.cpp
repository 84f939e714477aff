#include "features/challenges/mini_game/contacts.h"

#include <algorithm>

namespace MiniGame_10 {

static bool DoTouch(const Contacts::Shape& shape, const Contacts::Box& box) {
  const float x = std::max(std::abs(shape.Middle.x - box.Middle.x) - box.Half.x, 0.0f);
  const float y = std::max(std::abs(shape.Middle.y - box.Middle.y) - box.Half.y, 0.0f);
  return x * x + y * y < shape.Radius * shape.Radius;
}

const std::vector<Contacts::Touch>& Contacts::Begun() {
  m_begun.clear();
  m_now.clear();
  for (size_t i = 0; i < Shapes.size(); ++i) {
    for (size_t j = 0; j < Boxes.size(); ++j) {
      if (!DoTouch(Shapes[i], Boxes[j])) continue;
      const uint64_t pair = static_cast<uint64_t>(Shapes[i].Id) << 32 | static_cast<uint32_t>(Boxes[j].Id);
      m_now.push_back(pair);
      if (!std::ranges::binary_search(m_before, pair)) m_begun.push_back({i, j});
    }
  }
  std::ranges::sort(m_now);
  m_before.swap(m_now);
  return m_begun;
}

}  // namespace MiniGame_10
