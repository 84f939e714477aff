/*
 * Shows what the star and the super column of one pass bring beside rewards, each as active or
 * with a hint how to get it. ShowPass keeps the activity and both hint texts, and Refresh draws
 * from them. Each change of that pass leads through OnChange to Refresh again, so a purchase turns
 * the hint without a new call of ShowPass.
 */
#include "features/shop/passes/pass_privileges.h"

#include "config/rows/activity.h"
#include "features/shop/passes/pass_page.h"
#include "game/event/IWelfareUI.h"
#include "game/passes/ti_li_zhan_ling_data_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"

using enum ZhanLingType;

void PassPrivilege::Show(const std::string& privilege, bool isBought, int32_t howToGetText) {
  constexpr int32_t kIsActive = 21108036;
  UISpriteHelper::SetSprite(m_imgBack, isBought ? "zyzl_img_tq_1" : "zyzl_img_tq_2");
  UISpriteHelper::SetSprite(m_imgStar, isBought ? "zyzl_star_1" : "zyzl_star_2");
  m_textPrivilege->SetText(privilege);
  m_textHint->SetText(G::R(isBought ? kIsActive : howToGetText));
  m_textHint->Tint = isBought ? House::Enough : House::Done;
}

void PassPrivileges::BindMemberProperty() {
  m_star = CreateWidget<PassPrivilege>(m_itemStar);
  m_super = CreateWidget<PassPrivilege>(m_itemSuper);
}
void PassPrivileges::RegisterEvent() {
  AddUIEvent<&PassPrivileges::OnChange>(IWelfareUI_Event::UpdateTiLiZhanLingData);
}
void PassPrivileges::ShowPass(ResDef::ActivityType activity, int32_t howToGetStarText, int32_t howToGetSuperText) {
  m_activity = activity;
  m_howToGetStar = howToGetStarText;
  m_howToGetSuper = howToGetSuperText;
  Refresh();
}
void PassPrivileges::OnChange(ResDef::ActivityType activity) {
  if (activity == m_activity) Refresh();
}
// Fetches the pass anew each time, so nothing here holds old data. PassPrivilegeOf reads
// ZhanLingData() without a check, hence the return before it; both cells then stay as they were.
void PassPrivileges::Refresh() {
  const auto pass = TiLiZhanLingDataMgr::Instance().GetZhanLingData(m_activity);
  if (!pass || !pass->ZhanLingData()) return;
  m_star->Show(PassPrivilegeOf(*pass, ZHANLING_TYPE_STAR), pass->Owns(ZHANLING_TYPE_STAR), m_howToGetStar);
  m_super->Show(PassPrivilegeOf(*pass, ZHANLING_TYPE_SUPER), pass->Owns(ZHANLING_TYPE_SUPER), m_howToGetSuper);
}
