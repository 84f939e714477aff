// A price: the picture of what is paid with, and how much, coloured by whether the player has enough.
//
//   m_cost->Show({.Currency = CurrencyType::CURRENCY_GOLD, .Needed = 300});
//
// A tap opens the tip of what is paid with. What the player gets meanwhile is counted at once.
#pragma once

#include "config/rows/player_level.h"
#include "config/rows/reward.h"
#include "ui/item/item_ui.h"
#include "ui/item/price.h"
#include "ui/window/ui_event_item.h"

struct CostItem : Bound<CostItem, CostItemView, UIEventItem<CostItem>> {
  using CurrencyType = ResDef::CurrencyType;
  using UIWindowBase::Show;
  void RegisterEvent() override;
  void OnCreate() override;

  void Show(const Price& price);  // nothing changes for an unknown item
  // For windows with a button, a picture and a text of their own.
  static void Show(Handle<Button> click, Handle<Image> imageCost, Handle<Text> textNum, const Price& price);
  void SetActiveClick(bool isActive) { m_isActiveClick = isActive; }

  // As Show, by the kind of the price.
  void RefreshNeedNumData(CurrencyType moneyType, uint32_t needNum) {
    Show({.Currency = moneyType, .Needed = needNum, .Words = std::to_string(needNum)});
  }
  void RefreshData(CurrencyType moneyType, uint32_t needNum, Color enough, Color missing, bool isShowOwnCnt,
                   Color rest = kNoColor) {
    Show({.Currency = moneyType,
          .Needed = needNum,
          .Alone = !isShowOwnCnt,
          .Enough = enough,
          .Missing = missing,
          .Rest = rest});
  }
  void RefreshItemData(uint32_t itemId, uint32_t needNum, Color enough, Color missing, bool isShowOwnCnt,
                       Color rest = kNoColor) {
    Show({.Item = itemId,
          .Needed = needNum,
          .Alone = !isShowOwnCnt,
          .Enough = enough,
          .Missing = missing,
          .Rest = rest});
  }
  void RefreshDataTypeOne(CurrencyType moneyType, uint32_t needNum, Color enough, Color missing,
                          bool isShowOwnCnt) {
    RefreshData(moneyType, needNum, enough, missing, isShowOwnCnt);
  }
  void RefreshItemDataTypeOne(uint32_t itemId, uint32_t needNum, Color enough, Color missing, bool isShowOwnCnt) {
    RefreshItemData(itemId, needNum, enough, missing, isShowOwnCnt);
  }

 private:
  void Refresh();
  void OnClickCostBtn();

  Price m_price;
  bool m_isActiveClick = true;
};
