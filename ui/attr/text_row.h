// Texts below rows of attributes: what skills do.
//
//   ShowTexts(*this, m_skills, m_tfSkills, m_itemSkill, texts);
#pragma once

#include "ui/attr/text_row_ui.h"
#include "ui/window/ui_window_widget.h"

struct TextRow : Bound<TextRow, TextRowView, UIWindowWidget> {};

// Without any texts the place is hidden.
void ShowTexts(UIWindowBase& owner, std::vector<Handle<TextRow>>& rows, Handle<Node> place, Item<TextRowView> row,
               const std::vector<std::string>& texts);
