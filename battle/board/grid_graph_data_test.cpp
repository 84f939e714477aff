/*
 * Checks how shapes are read, reported and turned, by drawing each grid as text. A table of inputs
 * runs through the constructor with a reporter that notes the place of each exception report, and
 * a shape is then turned four times.
 */
#include "battle/board/grid_graph_data.h"

#include <gtest/gtest.h>

namespace BattleCore {
namespace {

// Keeps the place and drops the message, so the cases don't depend on the wording of errors.
struct Faults : Reporter {
  std::string text;
  void Report(ReportLevel, const std::string&) override {}
  void ReportException(const std::string& place, const std::string&) override { text += place; }
};

// Ends each row with a slash, so that width and height show even in an empty grid: "01" has no
// columns but one row, which gives "/".
std::string Picture(const GridGraphData& shape) {
  std::string rows;
  for (int32_t y = 0; y < shape.H; ++y) {
    for (int32_t x = 0; x < shape.W; ++x) rows += shape.CheckIsFill(x, y) ? '#' : '.';
    rows += '/';
  }
  return rows;
}

TEST(Shapes, AreReadFromDigitsAndTurn) {
  struct Case {
    const char *text, *picture;
    int32_t cells;
    const char* fault = "";
  };
  // In "2a1" the width is read before the fault, so two empty cells remain. In "a1" the width
  // itself fails and the grid stays without rows.
  for (const Case& each : std::initializer_list<Case>{
           {"11", "#/", 1},
           {"3110010", "##./.#./", 3},
           {"2111", "##/#./", 3},
           {"01", "/", 0},
           {"", "", 0, "stringData error: "},
           {"1", "", 0, "stringData error: "},
           {"2a1", "../", 0, "GridGraphData error E:"},
           {"a1", "", 0, "GridGraphData error E:"},
       }) {
    SCOPED_TRACE(each.text);
    Faults faults;
    const GridGraphData shape(each.text, &faults);
    EXPECT_EQ(Picture(shape), each.picture);
    EXPECT_EQ(shape.GridCnt, each.cells);
    EXPECT_EQ(faults.text, each.fault);
    EXPECT_FALSE(shape.CheckIsFill(-1, 0) || shape.CheckIsFill(0, -1) || shape.CheckIsFill(shape.W, 0));
  }
  GridGraphData shape("3110010");
  shape.TryRotateGridGraph();
  EXPECT_EQ(Picture(shape), "../##/#./");
  // Three more quarters after the first make a full turn, which must restore the shape.
  for (int32_t i = 0; i < 3; ++i) shape.TryRotateGridGraph();
  EXPECT_EQ(Picture(shape), "##./.#./");
}

}  // namespace
}  // namespace BattleCore
