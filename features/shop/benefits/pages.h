// The pages of the window with privileges.
#pragma once

#include "features/shop/benefits/benefits_ui.h"
#include "ui/claim/box_bar.h"
#include "ui/claim/claim_row.h"
#include "ui/tabs/child_page_base.h"

namespace net {
// The fixed underlying type makes this declaration complete, so the card type can be passed by
// value and kept as a member without the header that lists its values.
enum class MonthlyCardType : int32_t;
// A declaration is enough, since this header takes the entry only by reference.
struct CSMonthCardCfgEntry;
}  // namespace net

struct PrivilegeRow : Bound<PrivilegeRow, PrivilegeRowView, UIWindowWidget> {
  void ShowPrivilege(int32_t number, const std::string& text);
};

struct MonthlyCardItemWidget : Bound<MonthlyCardItemWidget, MonthlyCardItemWidgetView, UIWindowWidget> {
  void BindMemberProperty() override;
  void ShowCard(net::MonthlyCardType type);
  void OnClickBuyBtn();
  // A renewal runs the same code as a first purchase, so a change to OnClickBuyBtn changes both
  // buttons.
  void OnClickRenewBtn() { OnClickBuyBtn(); }
  void OnClickClaimBtn();

 private:
  void ShowPrivileges(const net::CSMonthCardCfgEntry& card);
  void ShowButtons(const net::CSMonthCardCfgEntry& card, bool isActive);

  // Value-initialised to zero, so it holds a definite value even before a card is shown.
  net::MonthlyCardType m_type{};
  Handle<RewardItem> m_atOnce;
  std::vector<Handle<RewardItem>> m_daily;
  std::vector<Handle<PrivilegeRow>> m_privileges;
};

struct MonthlyCardPage : Bound<MonthlyCardPage, MonthlyCardPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override { Refresh(); }

 private:
  void Refresh();
  void ShowMarks();

  Handle<MonthlyCardItemWidget> m_normal, m_luxury;
  Handle<BoxStrip> m_marks;
};

struct AdCardPage : Bound<AdCardPage, AdCardPageView, ChildPageBase> {
  // The node of m_itemCard gets its widget here, at binding, and m_card keeps the handle.
  void BindMemberProperty() override { m_card = CreateWidget<RewardItem>(m_itemCard); }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickBuyBtn();
  void OnClickRuleBtn();

 private:
  void Refresh();

  Handle<RewardItem> m_card;
  std::vector<Handle<RewardItem>> m_awards;
};

struct WXLaXinPage : Bound<WXLaXinPage, WXLaXinPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void Refresh();
  void ShowBoxes();

  Handle<BoxBar> m_boxes;
  Handle<ClaimList> m_tasks;
};
