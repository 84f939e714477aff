// The cells that an item covers, or an area around it: a small grid, written as a text of digits. The first one is
// the width, then the cells follow row by row; 0 is empty. A cell that the text doesn't reach is empty too.
//   "3110010" covers (0,0), (1,0) and (1,1)
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/frame/reporter.h"

namespace BattleCore {

struct GridGraphData {
  GridGraphData() = default;
  // A text that is no shape is reported; the cells up to the fault count.
  explicit GridGraphData(const std::string& text, Reporter* reporter = nullptr);

  int32_t GridCnt = 0;  // covered cells
  int32_t W = 0;
  int32_t H = 0;
  std::string strData;  // stays as it is when the shape turns
  // Of an area: which of its cells lies on the item it belongs to, counted row by row.
  int32_t ExtraStartIndex = 0;

  // The digit of a cell; 0 outside.
  int32_t Data(int32_t x, int32_t y) const;
  bool CheckIsFill(int32_t x, int32_t y) const { return Data(x, y) > 0; }
  // A quarter turn.
  void TryRotateGridGraph();

 private:
  void Parse(const std::string& text);

  std::vector<int8_t> m_cells;  // row by row
};

}  // namespace BattleCore
