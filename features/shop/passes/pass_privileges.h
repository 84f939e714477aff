// What the columns of a pass bring beside rewards, and whether the player has bought them. It stands above the
// page of a pass:
//
//   CreateWidget<PassPrivileges>(m_itemPrivileges)->ShowPass(kPass, kBuyStar, kBuySuper);
#pragma once

#include <string>

#include "features/shop/passes/passes_ui.h"
#include "ui/window/ui_window_widget.h"

namespace ResDef {
enum class ActivityType : int32_t;
}

struct PassPrivilege : Bound<PassPrivilege, PassPrivilegeView, UIWindowWidget> {
  using UIWindowBase::Show;
  void Show(const std::string& privilege, bool isBought, int32_t howToGetText);
};

struct PassPrivileges : Bound<PassPrivileges, PassPrivilegesView, UIWindowWidget> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void ShowPass(ResDef::ActivityType activity, int32_t howToGetStarText, int32_t howToGetSuperText);

 private:
  void OnChange(ResDef::ActivityType activity);
  void Refresh();

  ResDef::ActivityType m_activity{};
  int32_t m_howToGetStar = 0, m_howToGetSuper = 0;
  Handle<PassPrivilege> m_star, m_super;
};
