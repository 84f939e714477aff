// A row of a window in which something grows: an attribute, what it is worth, and what it will be.
//
//   row->Show({.Icon = info->iconName, .Name = info->attrName, .Value = info->strVal, .Next = "58"});
#pragma once

#include "ui/attr/attr_ui.h"
#include "ui/window/ui_loop_list.h"
#include "ui/window/ui_window.h"

struct AttrRowData {
  std::string Icon{}, Name{}, Value{};
  std::string Next{};                  // empty: no arrow
  std::string Title{}, Description{};  // with a description the row has a button that shows both
};

struct AttrRow : Bound<AttrRow, AttrRowView, UILoopItemWidget<AttrRow>> {
  using UIWindowBase::Show;
  void Show(const AttrRowData& data);  // hidden without a value
  void OnClickInfoBtn();

 private:
  std::string m_title;
  std::string m_description;
};

struct AttrDescTipsUI : Bound<AttrDescTipsUI, AttrDescTipsUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::TransparentType; }
  void Init(std::string_view title, std::string_view content);
  void PlaceBeside(const Node& row);  // below the row, but always on the screen
};
