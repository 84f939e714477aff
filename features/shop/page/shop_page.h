// The shop's tab of the main screen: sections one below the other. Jumps lead to one of them.
#pragma once

#include "features/shop/page/shop_offers.h"
#include "features/shop/page/shop_ui.h"
#include "ui/main_button/main_buttons.h"

// The sections in their order on the page.
enum class ShopSubPageType : int32_t { None, LevelGift, Box, DiamondShop, GoldShop, GoodsShop };

// A section of the page. It is hidden while it has nothing to sell.
struct ShopGroupCommonUI : Bound<ShopGroupCommonUI, ShopSectionView, UIWindowWidget> {
  virtual void UpdateUI() = 0;

 protected:
  void ShowOffers(const ShopOffers& offers);

 private:
  ShopTiles m_tiles;
};

struct ShopGroupDiamondUI : ShopGroupCommonUI {
  void RegisterEvent() override;
  void OnCreate() override;
  void UpdateUI() override { ShowOffers(DiamondOffers(true)); }
};
struct ShopGroupGoldUI : ShopGroupCommonUI {
  void RegisterEvent() override;
  void OnCreate() override;
  void UpdateUI() override { ShowOffers(GoldOffers()); }
};
struct ShopGroupGoodsUI : ShopGroupCommonUI {
  void RegisterEvent() override;
  void OnCreate() override;
  void UpdateUI() override;
};

struct ShopPage : Bound<ShopPage, ShopPageView, MainPage> {
  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnVisible() override;
  void ShowPart(int32_t part) override;

 private:
  void OnJumpSubShop(ShopSubPageType section) { ShowPart(static_cast<int32_t>(section)); }

  Dict<ShopSubPageType, Handle<ShopGroupCommonUI>> m_dictShowGroupUi;
};
