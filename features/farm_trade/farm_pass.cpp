/*
 * Shows the farm pass: a page with the pass itself and two privileges, star and super. Refresh
 * reads the pass from TiLiZhanLingDataMgr and tells each privilege whether it is owned. The look
 * of a privilege follows from that one answer.
 */
#include "config/rows/activity.h"
#include "config/rows/home_farm.h"
#include "features/farm_trade/farm_trade_windows.h"
#include "features/passes/pass_page.h"
#include "game/event/IWelfareUI.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/popup/common_activity_rule_ui.h"
#include "ui/style/ui_common_cfg.h"

using enum ZhanLingType;

namespace {
constexpr auto kPass = ResDef::ActivityType::ACTIVITY_TYPE_HOME_FARM_ZHANGLING;

// Adds no behaviour to PassPage, just the settings of this pass.
struct HomePassPage : PassPage {
  HomePassPage()
      : PassPage({.Activity = kPass,
                  .TimeText = 21001354,
                  .OwnedText = 21001265,
                  .SellsHere = false,
                  .UnlockText = 21108035}) {}
};
}  // namespace

// Ownership picks the pictures, the hint and its colour together. The hint howToGetText appears
// while the privilege is not owned.
void HomePassPrivilege::Show(const std::string& privilege, bool isBought, int32_t howToGetText) {
  constexpr int32_t kIsActive = 21108036;
  UISpriteHelper::SetSprite(m_imgBack, isBought ? "zyzl_img_tq_1" : "zyzl_img_tq_2");
  UISpriteHelper::SetSprite(m_imgStar, isBought ? "zyzl_star_1" : "zyzl_star_2");
  m_textPrivilege->SetText(privilege);
  m_textHint->SetText(G::R(isBought ? kIsActive : howToGetText));
  m_textHint->Tint = UICommonCfg::ParseColor(isBought ? "24661F" : "6F5F7C");
}

void HomeZhanLingMainUI::BindMemberProperty() {
  m_star = CreateWidget<HomePassPrivilege>(m_itemStar);
  m_super = CreateWidget<HomePassPrivilege>(m_itemSuper);
  // No handle is kept, since this window does not call the page again.
  CreateWidget<HomePassPage>(m_itemPage);
}
void HomeZhanLingMainUI::RegisterEvent() {
  AddUIEvent<&HomeZhanLingMainUI::OnPass>(IWelfareUI_Event::UpdateTiLiZhanLingData);
}
void HomeZhanLingMainUI::Refresh() {
  constexpr int32_t kBuyStar = 21108037, kBuySuper = 21108038;
  const auto pass = TiLiZhanLingDataMgr::Instance().GetZhanLingData(kPass);
  // Until the pass data is there, both privileges stay as they are.
  if (!pass) return;
  // Each type is asked for separately, so owning one does not light up the other here.
  m_star->Show(FarmPrivilegeOf(ZHANLING_TYPE_STAR), pass->Owns(ZHANLING_TYPE_STAR), kBuyStar);
  m_super->Show(FarmPrivilegeOf(ZHANLING_TYPE_SUPER), pass->Owns(ZHANLING_TYPE_SUPER), kBuySuper);
}
void HomeZhanLingMainUI::OnClickRuleBtn() {
  constexpr int32_t kRules = 21009005;
  ShowRules(kRules);
}
