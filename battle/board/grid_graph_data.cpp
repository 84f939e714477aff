/*
 * Turns a string of digits into a grid of cells and answers questions about single cells. The
 * constructor rejects texts that are too short and keeps the rest in strData, then Parse fills the
 * cells and counts the covered ones. A bad digit ends Parse with an exception, which the
 * constructor catches, so callers get a partly filled grid and, if they gave a reporter, a report.
 */
#include "battle/board/grid_graph_data.h"

#include "base/error.h"
#include "base/format.h"

namespace BattleCore {
namespace {

int32_t DigitOf(char letter) {
  if (letter < '0' || letter > '9') throw GameError(Format("'{0}' is no digit", std::string(1, letter)));
  return letter - '0';
}

}  // namespace

GridGraphData::GridGraphData(const std::string& text, Reporter* reporter) {
  if (text.size() < 2) {
    if (reporter) reporter->ReportException("stringData error: ", text);
    return;
  }
  strData = text;
  try {
    Parse(text);
  } catch (const GameError& error) {
    if (!reporter) return;
    reporter->ReportException("GridGraphData error E:", "stringData : " + text + " ex.Message:" + error.what());
  }
}

void GridGraphData::Parse(const std::string& text) {
  W = DigitOf(text[0]);
  // Rounds up, so a last row that is cut short still counts: "2111" has three cells at width 2,
  // and (4 - 2) / 2 + 1 gives 2 rows.
  H = W == 0 ? 1 : (static_cast<int32_t>(text.size()) - 2) / W + 1;
  m_cells.resize(W * H);
  for (size_t i = 0; i < m_cells.size() && i + 1 < text.size(); ++i) {
    m_cells[i] = DigitOf(text[i + 1]);
    GridCnt += m_cells[i] > 0;
  }
}

int32_t GridGraphData::Data(int32_t x, int32_t y) const {
  return x < 0 || x >= W || y < 0 || y >= H ? 0 : m_cells[y * W + x];
}

void GridGraphData::TryRotateGridGraph() {
  std::vector<int8_t> turned(m_cells.size());
  for (int32_t x = 0; x < W; ++x) {
    // Column x becomes row W - 1 - x, and H is the new row length. In a grid 3 wide and 2 high,
    // (0,0) moves to (0,2).
    for (int32_t y = 0; y < H; ++y) turned[(W - 1 - x) * H + y] = m_cells[y * W + x];
  }
  m_cells = std::move(turned);
  std::swap(W, H);
}

}  // namespace BattleCore
