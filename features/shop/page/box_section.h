// The section of the shop with boxes from which the player draws, and the window with their odds.
#pragma once

#include "features/shop/page/shop_page.h"
#include "ui/window/ui_window.h"

struct ShopBoxNormalItem : Bound<ShopBoxNormalItem, ShopBoxNormalItemView, UIWindowWidget> {
  void RegisterEvent() override;
  void UpdateUi(int32_t boxId);
  void OnClickADBtn();
  void OnClickDrawOneBtn() { Draw(false); }
  void OnClickDrawTenBtn() { Draw(true); }
  void OnClickCostItemBtn();
  void OnClickRuleBtn();

 private:
  // Events don't say which box they concern, so the tile fills itself again for the number it was
  // last given.
  void Refresh() { UpdateUi(m_boxId); }
  void Draw(bool isTen);

  // 0 until the first UpdateUi, which has to come before any tap: each button looks its box up by
  // this number.
  int32_t m_boxId = 0;
};

struct ShopGroupBoxUI : ShopGroupCommonUI {
  void RegisterEvent() override;
  void OnCreate() override;
  void UpdateUI() override;

 private:
  // In the order of the box numbers, as UpdateUI sorts them.
  std::vector<Handle<ShopBoxNormalItem>> m_boxes;
};

struct ShopBoxGaiLuiItem : Bound<ShopBoxGaiLuiItem, ShopBoxGaiLuiItemView, UIWindowWidget> {
  void Refresh(std::string_view quality, std::string_view name, std::string_view odds);
};
struct ShopBoxGaiLuiUI : Bound<ShopBoxGaiLuiUI, ShopBoxGaiLuiUIView, UIWindow> {
  ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  // Takes the ResourceID of a box, not its BoxID. An unknown one leaves the rows as they are.
  void Refresh(int32_t resourceId);

 private:
  std::vector<Handle<ShopBoxGaiLuiItem>> m_rows;
};
