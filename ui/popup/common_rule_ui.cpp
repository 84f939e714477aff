#include "ui/popup/common_rule_ui.h"

#include "game/text/text_config_mgr.h"
#include "ui/style/ui_common_cfg.h"

void CommonRuleUI::BindMemberProperty() { UICommonCfg::SetAreaTypeFit(m_textTitle, true, true); }

void CommonRuleUI::InitContent(const std::string& title, const std::string& content) {
  m_textTitle->SetText(title.empty() ? G::R(20010150) : title);
  m_textContent->SetText(content);
}
