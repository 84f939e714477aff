// The page of the festival's pass, which celebrations and co-branded events show, too: its level, the rewards of
// all levels, and what is sold. Each is a class with a layout that copies this one's (widget CobrandZhanLingPage :
// FestivalPassPage):
//
//   struct CobrandZhanLingPage : FestivalPassPage {
//     CobrandZhanLingPage() : FestivalPassPage({.Activity = ActivityType::ACTIVITY_TYPE_CO_BRAND_ZHANLING}) {}
//   };
//
// The windows that sell open for IHolidayActUI.ShowFestivalZlBuyUI and ShowFestivalZlBuyLvUI.
#pragma once

#include "features/shop/passes/passes_ui.h"
#include "ui/item/reward_item.h"
#include "ui/look/animation_helper.h"
#include "ui/tabs/child_page_base.h"
#include "ui/window/ui_loop_list.h"

namespace ResDef {
enum class ActivityType : int32_t;
}
namespace net {
struct CSFestivalZLLevelCfgEnrty;
enum class FestivalZhanLingLevelAwardType : int32_t;
}  // namespace net

// A level: what it gives to everybody, and to players who have bought the pass.
struct FestivalPassRow : Bound<FestivalPassRow, FestivalPassRowView, UILoopItemWidget<FestivalPassRow>> {
  using UIWindowBase::Show;
  using AwardType = net::FestivalZhanLingLevelAwardType;
  Delegate<void(AwardType type)> OnClaim;  // set it before Show
  void Show(const net::CSFestivalZLLevelCfgEnrty& level, bool hasMovingFrames);

 private:
  RewardLook LookOf(int32_t level, AwardType type, bool hasMovingFrames) const;
  void BindState(const std::vector<Handle<RewardItem>>& rewards, int32_t level, AwardType type);

  std::vector<Handle<RewardItem>> m_free, m_extra;
};

struct FestivalPassStyle {
  ResDef::ActivityType Activity{};  // the page counts down to the end of this one
  bool ClaimsAll = true;            // a tap on one reward claims all that are due
  int32_t ProgressText = 20760010;
  int32_t BuyText = 21002064;
  bool MovingFrames = true;  // around purple and better rewards
};

struct FestivalPassPage : Bound<FestivalPassPage, FestivalPassPageView, ChildPageBase> {
  explicit FestivalPassPage(FestivalPassStyle style) : m_style(style) {}
  void BindMemberProperty() override {
    m_rows = CreateWidget<UILoopListViewWidget<FestivalPassRow>>(m_scrollRect->GetNode());
  }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickGetAllBtn();
  void OnClickBuyBtn();
  void OnClickBuyLvBtn();

 protected:
  virtual int32_t FirstSeen() const;                     // the place of the level at which the list begins
  virtual void ShowTime();                               // called once, when the page is made
  virtual void Dress(FestivalPassRow& /*row*/) const {}  // called after the row was filled
  virtual void Refresh();

 private:
  void ShowRow(FestivalPassRow& row, const Ref<net::CSFestivalZLLevelCfgEnrty>& level);

  const FestivalPassStyle m_style;
  Handle<UILoopListViewWidget<FestivalPassRow>> m_rows;
  AnimationHelper m_comesIn;
};
