// The buttons that bring other goods into a shop: for an advert or for a price.
#pragma once

#include "features/shop/page/shop_ui.h"
#include "ui/window/ui_window_widget.h"

struct RefreshShop : Bound<RefreshShop, RefreshShopView, UIWindowWidget> {
  // `adType` 0: adverts don't help here.
  void Init(int32_t shopType, uint32_t adType);
  void RegisterEvent() override;
  void OnClickAdvertBtn();
  void OnClickPayBtn();

 private:
  void Refresh();
  void Pay();
  // Calls `refresh`, but asks the player first if something free would be lost.
  void AfterQuestion(const std::string& price, const std::string& icon, Delegate<void()> refresh);

  int32_t m_shopType = 0;
  uint32_t m_adType = 0;
};
