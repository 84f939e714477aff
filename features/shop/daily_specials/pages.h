// The pages of the window of specials.
#pragma once

#include "features/shop/daily_specials/daily_specials_ui.h"
#include "ui/claim/coming_rows.h"
#include "ui/gift/gift_tile.h"
#include "ui/tabs/switch_page_mgr.h"

class BoxBar;
namespace ResDef {
enum class ActivityType : int32_t;
}

enum class DailySpecialsActType : int32_t {
  NONE,
  DailyTeHui,
  NewGift,
  DayGift,
  WeekGift,
  MonGift,
  TotalRecharge,
  ConsumeGift,
  LianXuGift
};

// How the rewards for spending, and those for days with a charge, come in.
constexpr auto kSpecialsComeIn = static_cast<ResDef::AnimationHelperType>(18);

// Small packs, new every day, and all of them at once.
struct DailyTeHuiPage : Bound<DailyTeHuiPage, DailyTeHuiPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickBuyAllBtn();

 private:
  void Refresh();
  void ShowBuyAll();
  Handle<GiftList> m_packs;
};

// One page for four tabs: packs for new players, of a day, a week and a month.
struct DailyGiftPage : Bound<DailyGiftPage, DailyGiftPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t oldTab, int32_t newTab) override;

 private:
  void Refresh();
  void ShowTimeLeft();
  ResDef::ActivityType m_activity{};
  Handle<GiftList> m_gifts;
};

// Rewards for all that the player has charged.
struct TotalRechargePage : Bound<TotalRechargePage, TotalRechargePageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void Refresh();
  Handle<ClaimList> m_rewards;
};

// Rewards for all that the player has spent.
struct ConsumeGiftPage : Bound<ConsumeGiftPage, ConsumeGiftPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;

 private:
  void Refresh();
  ComingRows m_comeIn{kSpecialsComeIn};
  Handle<ClaimList> m_rewards;
};

// Rewards for days with a charge: a page for each amount.
struct DailyLianXuChargePage : Bound<DailyLianXuChargePage, DailyLianXuChargePageView, ChildPageBase> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickRuleBtn();

 private:
  void RefreshRed();
  Ref<SwitchPageMgr> m_tiers;
};
struct DailyLianXuChargeChildPage
    : Bound<DailyLianXuChargeChildPage, DailyLianXuChargeChildPageView, ChildPageBase> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnPageShowed(int32_t oldTier, int32_t newTier) override;

 private:
  void Refresh();
  void ShowMilestones();
  void ClaimMilestone(int32_t place);
  int32_t m_tier = 0;
  List<int32_t> m_milestones;  // days
  Handle<BoxBar> m_boxes;
  ComingRows m_comeIn{kSpecialsComeIn};
  Handle<ClaimList> m_days;
};
