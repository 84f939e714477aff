/*
 * Copies nodes, sets layers, draws random numbers and passes settings on to the logger and the
 * frame loop. All random helpers end in one shared generator, and the circle helpers build on
 * RandomRangeFloat.
 */
#include "core/util/vq_zunda_util.h"

#include <cmath>
#include <numbers>
#include <random>

#include "core/log/b_logger.h"
#include "core/package/mini_game_lib.h"
#include "engine/frame/frame.h"

namespace {
// Seeded at the first draw. There is no lock, so draws must not run on several threads at once.
std::minstd_rand& Draws() {
  static std::minstd_rand draws{std::random_device()()};
  return draws;
}
}  // namespace

Handle<Node> VqZundaUtil::Instantiate(Handle<Node> node) {
  if (!node) return nullptr;
  Node* copy = node->Clone(nullptr);
  copy->EnterScene();
  return copy;
}

void VqZundaUtil::SetLayer(Node& node, int32_t layer, int32_t ignorLayer) {
  node.Visit([&](Node& each) {
    // 0 switches the exception off, so nodes on layer 0 can't be spared.
    if (ignorLayer == 0 || each.Layer != ignorLayer) each.Layer = layer;
    return true;
  });
}

int32_t VqZundaUtil::RandomRangeInt(int32_t min, int32_t max) {
  // The distribution includes both ends, hence max - 1: 1 and 4 give 1, 2 or 3. An empty range
  // gives min, which also keeps max - 1 from overflowing.
  return max <= min ? min : std::uniform_int_distribution<int32_t>(min, max - 1)(Draws());
}

float VqZundaUtil::RandomRangeFloat(float min, float max) {
  return max <= min ? min : std::uniform_real_distribution<float>(min, max)(Draws());
}

Vec2 VqZundaUtil::RandomOnCircle(float radius) {
  const float angle = RandomRangeFloat(0, 2 * std::numbers::pi_v<float>);
  return {std::cos(angle) * radius, std::sin(angle) * radius};
}
// The root makes all places in the circle equally likely.
Vec2 VqZundaUtil::RandomInsideCircle(float radius) {
  // A draw of 0.25 gives half the radius, and the circle within that holds just a quarter of the
  // area.
  return RandomOnCircle(radius * std::sqrt(RandomRangeFloat(0, 1)));
}

void VqZundaUtil::SetBLogLevel(uint32_t level) { BLogger::SetLevel(level); }
// For these games the wanted rate is ignored.
void VqZundaUtil::SetFrameRate(int32_t rate) { Frame::SetTargetRate(MiniGameLib::IsHWGame() ? 60 : rate); }
int32_t VqZundaUtil::GetFrameRate() { return Frame::TargetRate(); }
