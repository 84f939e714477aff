// A long text about how something works.
#pragma once

#include "ui/popup/popup_ui.h"
#include "ui/window/ui_window.h"

struct CommonRuleUI : Bound<CommonRuleUI, CommonRuleUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void InitContent(const std::string& title, const std::string& content);  // without a title: "rules"
};
