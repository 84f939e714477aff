// A long list of cards, several in each row. The row's layout holds one card, of which it shows copies:
//
//   struct PetCardGroup : GridRow<PetCardGroup, PetCardItem, &PetCardGroupView::m_itemPet> {};
//   ShowGrid(*m_list, pets, 4, [](PetCardItem& card, const Ref<PetData>& pet) { card.Init(pet); });
#pragma once

#include "ui/window/ui_loop_list.h"

template <class View, class Field>
View ViewWith(Field View::*);

template <class Self, class Card, auto Template>
struct GridRow : Bound<Self, decltype(ViewWith(Template)), UILoopItemWidget<Self>> {
  virtual void InitRowItemCount(int32_t count) {
    this->AdjustIconNum(m_cards, count, (this->*Template)->Parent(), this->*Template);
  }
  const std::vector<Handle<Card>>& GetItemList() const { return m_cards; }

 private:
  std::vector<Handle<Card>> m_cards;
};

// Its cards are squares, as large as the row allows.
template <class Self, class Card, auto Template>
struct SquaresRow : GridRow<Self, Card, Template> {
  void InitRowItemCount(int32_t count) override {
    if (!this->GetItemList().empty()) return;
    GridRow<Self, Card, Template>::InitRowItemCount(count);
    Node& line = *this->m_hlayCells->GetNode();
    float side =
        (line.Size().x - static_cast<float>(count - 1) * this->m_hlayCells->Gap) / static_cast<float>(count);
    for (const Handle<Card>& card : this->GetItemList()) card->m_go->GetRect()->SizeDelta = {side, side};
    this->m_go->GetRect()->SizeDelta.y += side - line.GetRect()->SizeDelta.y;
    line.GetRect()->SizeDelta.y = side;
  }
};

// Cards behind the last entry are hidden.
template <class Row, class L, class F>
void ShowGrid(UILoopListViewWidget<Row>& list, L entries, size_t columns, F fill) {
  List<size_t> firsts;
  for (size_t i = 0; i < entries.size(); i += columns) firsts.push_back(i);
  list.ShowAll(std::move(firsts), [entries = std::move(entries), columns, fill](Row& row, size_t first) {
    row.InitRowItemCount(static_cast<int32_t>(columns));
    for (size_t i = 0; i < columns; ++i) {
      const auto& card = row.GetItemList()[i];
      bool isThere = first + i < entries.size();
      card->Show(isThere);
      if (isThere) std::invoke(fill, *card, entries[first + i]);
    }
  });
}
