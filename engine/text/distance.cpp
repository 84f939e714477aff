#include "engine/text/distance.h"

#include <algorithm>
#include <cmath>

namespace {
constexpr float kFar = 1e10f;
}

const std::vector<uint8_t>& DistanceMaker::Make(const uint8_t* shade, int width, int height, int pitch, int frame,
                                                float reach) {
  int fullWidth = width + 2 * frame;
  int fullHeight = height + 2 * frame;
  size_t count = size_t(fullWidth) * fullHeight;
  m_outside.assign(count, kFar);
  m_inside.assign(count, 0);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      float covered = shade[y * pitch + x] / 255.0f;
      if (covered == 0) continue;
      // A pixel on the edge tells by its shade how far the edge is from the middle of the pixel.
      size_t i = size_t(y + frame) * fullWidth + x + frame;
      float out = std::max(0.0f, 0.5f - covered);
      float in = std::max(0.0f, covered - 0.5f);
      m_outside[i] = covered == 1 ? 0 : out * out;
      m_inside[i] = covered == 1 ? kFar : in * in;
    }
  }
  Spread(m_outside, fullWidth, fullHeight);
  Spread(m_inside, fullWidth, fullHeight);

  m_result.resize(count);
  for (size_t i = 0; i < count; ++i) {
    float distance = std::sqrt(m_inside[i]) - std::sqrt(m_outside[i]);
    m_result[i] = static_cast<uint8_t>(std::clamp(128 + distance * 127 / reach, 0.0f, 255.0f));
  }
  return m_result;
}

void DistanceMaker::Spread(std::vector<float>& grid, int width, int height) {
  size_t longest = std::max(width, height);
  m_line.resize(longest);
  m_lowest.resize(longest);
  m_border.resize(longest + 1);
  for (int x = 0; x < width; ++x) SpreadLine(&grid[x], height, width);
  for (int y = 0; y < height; ++y) SpreadLine(&grid[size_t(y) * width], width, 1);
}

// The lower hull of the parabolas that stand on each value gives all distances of a line in one pass.
void DistanceMaker::SpreadLine(float* grid, int count, int step) {
  int top = 0;
  m_lowest[0] = 0;
  m_border[0] = -kFar;
  m_border[1] = kFar;
  for (int i = 0; i < count; ++i) m_line[i] = grid[i * step];
  for (int i = 1; i < count; ++i) {
    float meet;
    do {
      int j = m_lowest[top];
      meet = (m_line[i] - m_line[j] + static_cast<float>(i * i - j * j)) / static_cast<float>(2 * (i - j));
    } while (meet <= m_border[top] && --top >= 0);
    ++top;
    m_lowest[top] = i;
    m_border[top] = meet;
    m_border[top + 1] = kFar;
  }
  for (int i = 0, k = 0; i < count; ++i) {
    while (m_border[k + 1] < static_cast<float>(i)) ++k;
    int j = m_lowest[k];
    grid[i * step] = m_line[j] + static_cast<float>((i - j) * (i - j));
  }
}
