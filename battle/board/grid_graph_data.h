// The cells that an item covers, or an area around it: a small grid, written as digits. The first digit is the
// width; then the cells follow row by row. 0 is an empty cell, as are all cells that the text doesn't reach.
// "3110010" covers (0,0), (1,0) and (1,1).
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/frame/reporter.h"

namespace BattleCore {

struct GridGraphData {
  GridGraphData() = default;
  // A text that is no shape is reported. The cells before the fault count.
  explicit GridGraphData(const std::string& text, Reporter* reporter = nullptr);

  int32_t GridCnt = 0;  // covered cells
  int32_t W = 0;
  int32_t H = 0;
  std::string strData;  // doesn't change when the shape is turned
  // For an area: which of its cells lies on the item, counted row by row.
  int32_t ExtraStartIndex = 0;

  // The digit of a cell; 0 outside of the grid.
  int32_t Data(int32_t x, int32_t y) const;
  bool CheckIsFill(int32_t x, int32_t y) const { return Data(x, y) > 0; }
  // Turns the shape by a quarter.
  void TryRotateGridGraph();

 private:
  void Parse(const std::string& text);

  std::vector<int8_t> m_cells;  // row by row
};

}  // namespace BattleCore
