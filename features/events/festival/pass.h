// What is sold of the festival's pass: its second column, and levels. IHolidayActUI.ShowFestivalZlBuyUI and
// ShowFestivalZlBuyLvUI open them.
#pragma once

#include "features/events/festival/festival_ui.h"
#include "game/festival/festival_pass.h"
#include "ui/item/reward_item.h"
#include "ui/window/ui_window.h"

// Only handles to these two are held here, so their names are enough.
class CountPicker;
struct CostItem;

// Lists rewards for both windows below. The using line keeps the base's Show callable, which the
// new overload would otherwise hide.
struct FestivalPassTotal : Bound<FestivalPassTotal, FestivalPassTotalView, UIWindowWidget> {
  using UIWindowBase::Show;
  void Show(const FestivalPass::Rewards& rewards);

 private:
  // Handed to ShowAll again at each Show, so the widgets stay known between two lists.
  std::vector<Handle<RewardItem>> m_rewards;
};

struct HolidayFestivalZlBuyUI : Bound<HolidayFestivalZlBuyUI, HolidayFestivalZlBuyUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnCreate() override;
  void OnClickBuyBtn();

 private:
  void ShowPrice();
  void OnPass();
};

struct HolidayFestivalZlBuyLvUI : Bound<HolidayFestivalZlBuyLvUI, HolidayFestivalZlBuyLvUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  // OfferLevels uses m_picker, so BindMemberProperty has to come first.
  void OnCreate() override { OfferLevels(); }
  void OnClickBuyBtn();

 private:
  void OfferLevels();
  void ShowLevels(int32_t count);
  // The price from m_now up to the given level; 0 without a level config.
  uint32_t PriceTo(int32_t level) const;

  Handle<FestivalPassTotal> m_total;
  Handle<CostItem> m_cost;
  Handle<CountPicker> m_picker;
  int32_t m_now = 1;  // the player's level, from which on he buys
};
