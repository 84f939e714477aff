#include "config/rows/activity.h"
#include "config/rows/effect.h"
#include "features/farm/trade/farm_trade_windows.h"
#include "features/shop/passes/pass_page.h"
#include "features/shop/passes/pass_privileges.h"
#include "game/farm/farm_activity.h"
#include "ui/popup/common_activity_rule_ui.h"

namespace {
struct HomePassPage : PassPage {
  HomePassPage()
      : PassPage({.Activity = kFarmPass,
                  .TimeText = 21001354,
                  .OwnedText = 21001265,
                  .SellsHere = false,
                  .UnlockText = 21108035,
                  .Leads = PassListLeads::MovesOn,
                  .LastRows = 5,
                  .Rows = ResDef::AnimationHelperType::TeamZhanLingMainUI,
                  .Reached = {"8D4723"_rgb, "8D4723"_rgb},
                  .Ahead = {"426000"_rgb, "426000"_rgb}}) {}
};
}  // namespace

void HomeZhanLingMainUI::BindMemberProperty() {
  constexpr int32_t kBuyStar = 21108037, kBuySuper = 21108038;
  CreateWidget<PassPrivileges>(m_itemPrivileges)->ShowPass(kFarmPass, kBuyStar, kBuySuper);
  CreateWidget<HomePassPage>(m_itemPage);
}
void HomeZhanLingMainUI::OnClickRuleBtn() {
  constexpr int32_t kRules = 21009005;
  ShowRules(kRules);
}
