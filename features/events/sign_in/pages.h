// The pages of the sign-in window: one reward for each day, and cycles of seven days with a privilege.
#pragma once

#include "features/events/sign_in/sign_in_ui.h"
#include "ui/claim/box_bar.h"
#include "ui/claim/claim_row.h"
#include "ui/look/animation_helper.h"
#include "ui/tabs/child_page_base.h"

namespace net {
struct CSCycleLoginActCfgEntry;
struct CSSignActAwardDataEntry;
}  // namespace net

struct EveryDayLoginPage : Bound<EveryDayLoginPage, EveryDayLoginPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;
  void OnClickSignInBtn();
  void OnClickAgainBtn();

 private:
  void Refresh();
  void ShowDay(ClaimRow& card, const net::CSSignActAwardDataEntry& day);
  void LetDaysComeIn();
  void ShowBoxes();
  void ClaimBox(int32_t place);

  Handle<BoxBar> m_boxes;
  std::vector<Handle<ClaimRow>> m_days;
  AnimationHelper m_comesIn;
};

struct SevenDayPrivilegeItem : Bound<SevenDayPrivilegeItem, SevenDayPrivilegeItemView, UIWindowWidget> {
  void ShowBenefit(const std::string& text);
};

struct SevenDayLoginItem : Bound<SevenDayLoginItem, SevenDayLoginItemView, UIWindowWidget> {
  void BindMemberProperty() override;
  void ShowDay(const Ref<net::CSCycleLoginActCfgEntry>& day);
  bool CanSign() const;
  void OnClickSignBtn();
  void OnClickBuySignBtn();

 private:
  Ref<net::CSCycleLoginActCfgEntry> m_day;
  Handle<RewardItem> m_normal, m_high;
};

struct SevenDayLoginPage : Bound<SevenDayLoginPage, SevenDayLoginPageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickBuyBtn();

 private:
  void Refresh();
  void ShowPrivilege();
  void ShowPrice();

  std::vector<Handle<SevenDayPrivilegeItem>> m_benefits;
  std::vector<Handle<SevenDayLoginItem>> m_days;
  double m_lastPrivilegeEnd = 0;
  AnimationHelper m_comesIn;
};
