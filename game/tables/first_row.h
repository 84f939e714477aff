#pragma once

#include "config/tables/row_list.h"

// The first row that fits, or none.
template <class T, class F>
Ptr<const T> FirstRow(const RowList<T>& rows, F&& fits) {
  for (Ptr<const T> row : rows) {
    if (fits(*row)) return row;
  }
  return nullptr;
}
