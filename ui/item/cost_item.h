// A price: the picture of what is paid with, and how much, coloured by whether the player has enough.
//
//   m_cost->RefreshData(CurrencyType::CURRENCY_GOLD, 300, "#9ed35f", "#ff5a5d", true, "#ffffff");
//
// A tap opens the tip of what is paid with. What the player gets meanwhile is counted at once.
#pragma once

#include <functional>

#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/rows/reward.h"
#include "game/player/items/item_config_data.h"
#include "ui/item/booty_base_show_data.h"
#include "ui/item/item_ui.h"
#include "ui/window/ui_event_item.h"

// A price that knows what it is paid with: team battles have a list of them.
struct IBattleStartCostParam : RefCounted {
  virtual uint32_t ItemID() const = 0;
  virtual ::BootyItemType BootyItemType() const = 0;
  virtual int32_t CostNum() const = 0;
  virtual int64_t GetOwnNum() const = 0;
  virtual std::string GetIconName() const = 0;
  // Whether somebody pays it who is the captain, or isn't.
  virtual bool CheckConditionIsSame(bool /*check*/) const { return true; }
  bool IsEnough() const { return GetOwnNum() >= CostNum(); }
  void OnClickAction() const;
};

struct ItemBattleStartCostParam : IBattleStartCostParam {
  ItemBattleStartCostParam(uint32_t itemID, int32_t costNum, bool checkCondition);
  uint32_t ItemID() const override { return m_itemID; }
  ::BootyItemType BootyItemType() const override { return ::BootyItemType::BOOTY_ITEM_TYPE_GOODS; }
  int32_t CostNum() const override { return m_costNum; }
  int64_t GetOwnNum() const override;
  std::string GetIconName() const override { return m_configData ? m_configData->IconName() : ""; }
  bool CheckConditionIsSame(bool check) const override { return check == m_ownCheckCondition; }

 private:
  uint32_t m_itemID;
  int32_t m_costNum;
  bool m_ownCheckCondition;
  Ptr<const ItemConfigData> m_configData;
};

struct CurrencyBattleStartCostParam : IBattleStartCostParam {
  CurrencyBattleStartCostParam(ResDef::CurrencyType currencyType, int32_t costNum);
  uint32_t ItemID() const override;
  ::BootyItemType BootyItemType() const override;
  int32_t CostNum() const override { return m_costNum; }
  int64_t GetOwnNum() const override;
  std::string GetIconName() const override;

 private:
  ResDef::CurrencyType m_currencyType;
  int32_t m_costNum;
  Ptr<const ResDef::CurrencyTypeConfig> m_currencyTypeCfg;
};

struct CostItem : Bound<CostItem, CostItemView, UIEventItem<CostItem>> {
  using CurrencyType = ResDef::CurrencyType;
  void RegisterEvent() override;
  void OnCreate() override;

  // The amount alone.
  void RefreshNeedNumData(CurrencyType moneyType, uint32_t needNum);
  // `isShowOwnCnt`: what the player has before what he needs, which has the default colour or none.
  void RefreshData(CurrencyType moneyType, uint32_t needNum, std::string_view enoughColor,
                   std::string_view nEnoughColor, bool isShowOwnCnt, std::string_view defaultColor);
  void RefreshDataTypeOne(CurrencyType moneyType, uint32_t needNum, std::string_view enoughColor,
                          std::string_view nEnoughColor, bool isShowOwnCnt);
  void RefreshData(uint32_t itemId, uint32_t needNum, bool setNativeSize);
  // Nothing changes for an unknown item.
  void RefreshItemData(uint32_t itemId, uint32_t needNum, std::string_view enoughColor,
                       std::string_view nEnoughColor, bool isShowOwnCnt, std::string_view defaultColor);
  void RefreshItemDataTypeOne(uint32_t itemId, uint32_t needNum, std::string_view enoughColor,
                              std::string_view nEnoughColor, bool isShowOwnCnt);
  // Later taps are for this price, whatever is shown.
  void RefreshData(Ref<IBattleStartCostParam> startCostParam, std::string_view enoughColor,
                   std::string_view nEnoughColor, bool isShowOwnCnt);
  void SetActiveClick(bool isActive) { m_isActiveClick = isActive; }

  // For windows with a button, a picture and a text of their own.
  static void RefreshData(Handle<Button> click, Handle<Image> imageCost, Handle<Text> textNum,
                          CurrencyType moneyType, uint32_t needNum, std::string_view enoughColor,
                          std::string_view nEnoughColor, bool isShowOwnCnt);
  static void RefreshData(Handle<Button> click, Handle<Image> imageCost, Handle<Text> textNum, uint32_t itemId,
                          uint32_t needNum, bool setNativeSize);

 private:
  void SetCurrency(CurrencyType moneyType);
  void SetItem(uint32_t itemId);
  void Follow(std::function<void()> show);
  void ShowAgain() {
    if (m_show) m_show();
  }
  void OnClickCostBtn();

  std::function<void()> m_show;  // none: the price has nothing to do with what the player has
  ::BootyItemType m_curBootyItemType{};
  int64_t m_haveNum = 0;  // currencies go up to 4 billion
  uint32_t m_curItemId = 0;
  bool m_isActiveClick = true;
  Ref<IBattleStartCostParam> m_costParam;
};
