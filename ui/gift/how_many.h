// Asks the player how many of something he wants, and what they cost together. Whoever asks says what happens
// then:
//
//   AskHowMany({.ItemId = offer->ItemID, .PayId = offer->CurrencyType, .Price = offer->CurrencyNum, .Limit = left,
//               .OnBuy = Delegate<void(int32_t)>::Of<&DailyGoodsPage::Buy>(this)});
#pragma once

#include <cstdint>
#include <string>

#include "base/delegate.h"
#include "game/text/text_config_mgr.h"

struct HowMany {
  enum Pay { Nothing, Currency, Item } With = Currency;
  uint32_t ItemId = 0, ItemCount = 1;       // what is bought, and how much of it each time
  uint32_t PayId = 0, Price = 0;            // which currency or item, and what one costs
  uint32_t Limit = 0;                       // 0: there is nothing left to buy
  TextId Title{}, CountTitle{}, Confirm{};  // none: what suits a purchase, or an exchange when nothing is paid
  std::string Text{};                       // in place of an item
  bool Closes = true;                       // with the purchase
  bool ShowsQuality = false;                // by the colour of its name, as exchanges always do
  Delegate<void(int32_t)> OnBuy{};
  Delegate<void()> OnClose{};  // however it closes
};

// What ShopBuyGoodsUI, the window that asks, gets to know.
struct AsksHowMany {
  virtual ~AsksHowMany() = default;
  virtual void Ask(const HowMany& what) = 0;
};

void AskHowMany(const HowMany& what);
