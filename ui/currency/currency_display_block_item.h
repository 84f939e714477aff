// One counter of the currency bar: a currency or an item.
#pragma once

#include "ui/currency/currency_ui.h"
#include "ui/window/ui_window_widget.h"

namespace ResDef {
enum class CurrencyType : int32_t;
}

class CurrencyDisplayBlockItem
    : public Bound<CurrencyDisplayBlockItem, CurrencyDisplayBlockItemView, UIWindowWidget> {
 public:
  using CurrencyType = ResDef::CurrencyType;
  using ClickCurrency = Delegate<void(CurrencyType)>;

  // A currency, or an item when the type is 0.
  void InitUI(CurrencyType type, int32_t itemID, bool canClickItem);
  // On the counter, and on its icon unless that has its own.
  void SetCallBack(ClickCurrency cb, ClickCurrency iconCb = {});
  void SetItemCallBack(Delegate<void(int32_t)> cb) { m_clickItemCB = std::move(cb); }

  void SetVal(std::string_view text) { m_textVal->SetText(text); }
  virtual void SetVal(uint32_t val, uint32_t maxVal);
  void SetTimeVal(std::string_view text) { m_textTime->SetText(text); }
  void SetIcon(std::string_view iconName);
  void SetCanBuy(bool canBuy) { m_imgCanBuy->SetActive(canBuy); }
  void ShowRedNode(bool isShown) { m_tfRedNode->SetActive(isShown); }
  void RefreshGoods();  // how many of the item the player has
  CurrencyType Type() const { return m_type; }

 private:
  void OnItemClick();
  void OnIconClick();

  CurrencyType m_type{};
  int32_t m_itemID = 0;
  ClickCurrency m_clickCB;
  ClickCurrency m_clickIcon;
  Delegate<void(int32_t)> m_clickItemCB;
};

// Stamina: with a bar, and the time until the next point.
class CurrencyDisplayBlockItemSTMA : public CurrencyDisplayBlockItem {
 public:
  using CurrencyDisplayBlockItem::SetVal;
  void SetVal(uint32_t val, uint32_t maxVal) override;
  void SetRecoverTime(uint32_t recoverTime);  // server seconds

 private:
  void UpdateTime();

  uint32_t m_recoverTime = 0;
  Handle<GameTimer> m_gameTimer;
};
