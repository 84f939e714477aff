// A long list of cards, several in each row. Their number in a row is that of the columns.
//
//   ShowGrid(*m_list, plants, 4, &PlantItemGroup::GetItem, [this](PlantCardItem& card, const Ref<PlantData>&
//   plant) {
//     card.RefreshData(plant);
//   });
#pragma once

#include "ui/window/ui_loop_list.h"

// `cardOf(row, i)`: the row's card at that place. Cards behind the last entry are hidden.
template <class Row, class L, class C, class F>
void ShowGrid(UILoopListViewWidget<Row>& list, L entries, size_t columns, C cardOf, F fill) {
  List<size_t> firsts;
  for (size_t i = 0; i < entries.size(); i += columns) firsts.push_back(i);
  list.ShowAll(std::move(firsts), [entries = std::move(entries), columns, cardOf, fill](Row& row, size_t first) {
    for (size_t i = 0; i < columns; ++i) {
      auto card = std::invoke(cardOf, row, static_cast<int32_t>(i));
      bool isThere = first + i < entries.size();
      card->Show(isThere);
      if (isThere) std::invoke(fill, *card, entries[first + i]);
    }
  });
}
