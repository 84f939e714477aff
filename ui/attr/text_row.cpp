#include "ui/attr/text_row.h"

void ShowTexts(UIWindowBase& owner, std::vector<Handle<TextRow>>& rows, Handle<Node> place, Item<TextRowView> row,
               const std::vector<std::string>& texts) {
  place->SetActive(!texts.empty());
  owner.AdjustIconNum(rows, static_cast<int32_t>(texts.size()), place, row);
  for (size_t i = 0; i < rows.size(); ++i) rows[i]->m_textDesc->SetText(texts[i]);
}
