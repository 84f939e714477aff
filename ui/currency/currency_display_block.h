// The bar with what the player owns, at the top of the main screen and of many windows:
//
//   m_topCurrencyBar = CreateWidgetByType<CurrencyDisplayBlock>(m_rectTop);
//   m_topCurrencyBar->SetShowType(CurrencyType::CURRENCY_GOLD, CurrencyType::CURRENCY_DIAMOND);
//
// Taps lead to where more can be had. Gold and diamonds that come in fly to their counter, in the newest bar.
#pragma once

#include <span>

#include "base/dict.h"
#include "ui/currency/currency_display_block_item.h"

namespace ResDef {
enum class BootyItemType : int32_t;
}

class CurrencyDisplayBlock : public Bound<CurrencyDisplayBlock, CurrencyDisplayBlockView, UIWindowWidget> {
 public:
  using CurrencyType = ResDef::CurrencyType;

  void BindMemberProperty() override;
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;

  // Shows only these currencies; the counters of items stay as they are.
  void SetShowType(CurrencyType type1, CurrencyType type2 = {}, CurrencyType type3 = {});
  void SetShowType(uint32_t mask);  // a bit for each currency: 12 is gold and diamonds
  // Shows only these items.
  void SetShowItemType(std::span<const int32_t> itemList);
  // Shows one more currency.
  void AddGoodsType(CurrencyType type);
  // Taps on the counter of that currency do nothing.
  void BlockClickCB(CurrencyType type, bool block);
  void SetCurDisplayBlockActive(bool isActive) { m_go->SetActive(isActive); }
  void PlayAppearAnim();  // slides in from above
  // Where gold or diamonds are counted now. None when no bar shows them, and for other rewards.
  static Handle<Node> CounterOfReward(ResDef::BootyItemType type);

 private:
  struct Counter {
    Handle<CurrencyDisplayBlockItem> Item;
    bool IsBlocked = false;
  };
  template <class T>
  Handle<T> AddCounter(CurrencyType type, std::string_view path);
  Counter& CounterOf(CurrencyType type);

  void ShowThree(CurrencyType type1, CurrencyType type2, CurrencyType type3) { SetShowType(type1, type2, type3); }
  void RefreshStamina();
  void RefreshCurrency(CurrencyType type);
  void RefreshItems();
  void OnGoldChange(uint32_t oldVal, uint32_t newVal) { OnGain(CurrencyType(2), oldVal, newVal); }
  void OnDiamondChange(uint32_t oldVal, uint32_t newVal);
  void RefreshDiamond() { RefreshCurrency(CurrencyType(3)); }
  void OnOtherChange(CurrencyType type, uint32_t) { RefreshCurrency(type); }

  void OnGain(CurrencyType type, uint32_t oldVal, uint32_t newVal);
  void OnPlayEffect(CurrencyType type, uint32_t addNum);
  void FlyTo(Vec3 target, uint32_t flies, uint32_t arrives);

  void ClickCB(CurrencyType type);
  void ClickItemCB(int32_t itemId);

  Dict<CurrencyType, Counter> m_dicCurrency;
  Dict<int32_t, Handle<CurrencyDisplayBlockItem>> m_dictItem;
  Handle<GameTimer> m_delayTimer;
  static inline std::vector<Handle<CurrencyDisplayBlock>> s_bars;  // the newest last
};
