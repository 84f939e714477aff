// Rows that hold from their level on until the next one begins.
#pragma once

#include <algorithm>

#include "config/tables/row_list.h"

// The row of each level from 1 to `level`: the last of those that have begun; none where none has.
template <class T>
RowList<T> RowsOfLevels(const RowList<T>& rows, int32_t level) {
  constexpr int32_t kMost = 10'000;  // a level beyond is no level
  RowList<T> found;
  found.resize(static_cast<size_t>(std::clamp(level, 0, kMost)));
  size_t begun = rows.size();
  for (size_t i = found.size(); i > 0; --i) {
    while (begun > 0 && static_cast<size_t>(rows[begun - 1]->Level) > i) --begun;
    if (begun == 0) break;
    found[i - 1] = rows[begun - 1];
  }
  return found;
}
