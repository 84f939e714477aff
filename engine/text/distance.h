// Turns the shade of a drawn letter into distances from its edge: then one small picture of the letter serves for
// every size and outline.
#pragma once

#include <cstdint>
#include <vector>

class DistanceMaker {
 public:
  // `shade`: 0 to 255, rows from the top. The result has `frame` more pixels on each side. In it 128 is the edge,
  // more is inside the letter, and 0 and 255 mean `reach` pixels away.
  const std::vector<uint8_t>& Make(const uint8_t* shade, int width, int height, int pitch, int frame, float reach);

 private:
  void Spread(std::vector<float>& grid, int width, int height);
  void SpreadLine(float* grid, int count, int step);

  std::vector<float> m_outside, m_inside;  // squared distances
  std::vector<float> m_line, m_border;
  std::vector<int> m_lowest;
  std::vector<uint8_t> m_result;
};
