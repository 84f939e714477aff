// Two buttons on the tips of items, for developers and testers only: they grant one or a hundred of what is shown.
// Until they are told what that is, they are hidden.
//
//   m_itemGrant = GmGrant                                in the layout
//   m_grant->Grants(*ask.Info);
#pragma once

#include "ui/item/booty_base_show_data.h"
#include "ui/item/item_ui.h"
#include "ui/window/ui_window_widget.h"

struct GmGrant : Bound<GmGrant, GmGrantView, UIWindowWidget> {
  // The item, or the currency that it is.
  void Grants(const BootyBaseShowData& shown);
  void Grants(std::string_view command, int32_t id);  // "addplant", 101
  void OnVisible() override { Show(CanGrant()); }
  void OnClickGmAddOneBtn();
  void OnClickGmAddBtn();

 private:
  bool CanGrant() const;
  void Grant(int32_t count, const std::string& comfort) const;

  std::string m_command;
  int32_t m_id = 0;  // 0: nothing to grant
};
