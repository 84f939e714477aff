/*
 * Gives each text a row of its own through the owner's ShowAll.
 */
#include "ui/attr/text_row.h"

void ShowTexts(UIWindowBase& owner, std::vector<Handle<TextRow>>& rows, Handle<Node> place, Item<TextRowView> row,
               const std::vector<std::string>& texts) {
  place->SetActive(!texts.empty());
  owner.ShowAll(rows, texts, place, row, [&](auto& item, auto& text) { item.m_textDesc->SetText(text); });
}
