// A window about one thing of a list, with arrows to the one before and the one after.
//
//   m_plants.Begin(all, [&](auto& plant) { return plant->PlantID == id; });
//   m_btnBefore->SetActive(m_plants.HasBefore());
//   if (m_plants.Step(false)) Show(m_plants.Current());
#pragma once

#include "base/list.h"

template <class T>
struct Browse {
  // When `isIt` finds nothing in the list, the chosen place stays.
  template <class F>
  void Begin(List<T> all, const F& isIt) {
    All = std::move(all);
    auto found = std::find_if(All.begin(), All.end(), isIt);
    if (found != All.end()) Place = static_cast<int32_t>(found - All.begin());
  }
  bool HasBefore() const { return !All.empty() && Place > 0; }
  bool HasAfter() const { return Place < All.Count() - 1; }

  // From the first one back to the last, and on from there to the first. False when there is nothing to show.
  bool Step(bool back) {
    if (All.empty()) return false;
    Place += back ? -1 : 1;
    if (Place < 0) Place = All.Count() - 1;
    if (Place >= All.Count()) Place = 0;
    return true;
  }
  const T& Current() const { return All[static_cast<size_t>(Place)]; }

  List<T> All;
  int32_t Place = 0;
};
