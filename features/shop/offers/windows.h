// The windows of offers that others ask for by event.
#pragma once

#include "features/shop/offers/offers_ui.h"
#include "game/welfare/target_gifts.h"
#include "ui/item/reward_item.h"
#include "ui/window/browse.h"
#include "ui/window/ui_window.h"

struct FirstChargeItem;
struct SwitchTabItem;

struct FirstChargeUI : Bound<FirstChargeUI, FirstChargeUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  bool PopsIn() override { return false; }
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnDestroy() override;
  void Init(uint32_t tier);  // closes the window when there is nothing more to get

 private:
  void Refresh();
  void RefreshTabs();
  uint32_t WithDaysLeft(uint32_t wanted) const;  // the wanted tier, or another one with rewards left; 0: none
  void ShowTier(uint32_t tier);
  void OnTab(Handle<SwitchTabItem> tab);

  uint32_t m_tier = 1;
  Handle<FirstChargeItem> m_item;
  std::vector<Handle<SwitchTabItem>> m_tabs;  // in the order of the tiers
};

struct GiftPoint : Bound<GiftPoint, GiftPointView, UIWindowWidget> {};

struct TargetGiftUI : Bound<TargetGiftUI, TargetGiftUIView, UIWindow> {
  using Gift = TargetGifts::Gift;

  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void RegisterEvent() override;
  void OnDestroy() override;
  // Gift 0: the newest one. With `isAuto` the waiting gifts are shown one after another, and no others.
  void Init(uint32_t giftId, bool isAuto);
  void OnClickEmptyCloseBtn() { TryClose(); }
  void OnClickBuyBtn();
  void OnClickLeftBtn() { Step(true); }
  void OnClickRightBtn() { Step(false); }

 private:
  void ShowGift(const Gift& gift);
  void ShowPrice();
  void ShowTimeLeft();
  void ShowPlace();
  void Step(bool back);
  void TryClose();
  void OnGiftsChange();

  bool m_isAuto = false;
  Gift m_gift;  // none before the first gift
  ::Browse<Gift> m_gifts;
  std::vector<Handle<RewardItem>> m_rewards;
  std::vector<Handle<GiftPoint>> m_points;
};
// The gifts that are offered after a lost battle.
struct TargetFailureGiftUI : TargetGiftUI {
  void OnCreate() override;
};

// A way to charge for less, which an activity offers.
struct SaveDiscountsItem : Bound<SaveDiscountsItem, SaveDiscountsItemView, UIWindowWidget> {};
struct SaveDiscountsUI : Bound<SaveDiscountsUI, SaveDiscountsUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  void OnAsked(const std::vector<int32_t>& numbers) override;
  void OnDestroy() override;
  void OnClickJumpBtn();

 private:
  std::string m_address;
  std::vector<Handle<SaveDiscountsItem>> m_docs;
};

// Help that the server offers. Its window opens by name only: nothing in the game asks for it.
struct HelpBoxHeroItem : Bound<HelpBoxHeroItem, HelpBoxHeroItemView, UIWindowWidget> {};
struct HelpBoxUI : Bound<HelpBoxUI, HelpBoxUIView, UIWindow> {
  void OnCreate() override;
  void OnDestroy() override;
  void OnClickWatchBtn();
  void OnClickBuyBtn();
  void OnClickCloseBtn();  // asks whether the player really wants none of it

 private:
  std::vector<Handle<RewardItem>> m_gifts;
  std::vector<Handle<HelpBoxHeroItem>> m_heroes;
};
