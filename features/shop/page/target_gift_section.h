// The section of the shop with the gifts that the player can buy for some time, because he has reached a goal. It
// shows one of them.
#pragma once

#include "features/shop/page/shop_page.h"
#include "ui/item/reward_item.h"

namespace net {
struct CSTargetGiftEntry;
}

struct ShopTargetGiftDot : Bound<ShopTargetGiftDot, ShopTargetGiftDotView, UIWindowWidget> {};

struct ShopTargetGifts : Bound<ShopTargetGifts, ShopTargetGiftsView, UIWindowWidget> {
  using Gift = Ref<net::CSTargetGiftEntry>;

  // False when none of the gifts can be shown.
  bool SetGifts(List<Gift> gifts);
  void OnClickLeftBtn() { Turn(-1); }
  void OnClickRightBtn() { Turn(1); }
  void OnClickRuleBtn();
  void OnClickBuyBtn();
  void Refresh();

 private:
  bool IsValid(int32_t index) const;
  bool HasValid(int32_t first, int32_t end) const;
  int32_t Choose() const;  // -1: none
  void Turn(int32_t by);
  void ShowGift(const net::CSTargetGiftEntry& gift);

  List<Gift> m_gifts;
  int32_t m_index = -1;  // the shown gift; it stays when the list changes
  std::vector<Handle<RewardItem>> m_rewards;
  std::vector<Handle<ShopTargetGiftDot>> m_dots;
};

struct ShopGroupTargetGiftUI : ShopGroupCommonUI {
  void RegisterEvent() override;
  void OnCreate() override;
  void UpdateUI() override;

 private:
  void OnPrices();

  Handle<ShopTargetGifts> m_gifts;
};
