/*
 * Turns the cost of a step into a list of prices and checks that list against what the player
 * owns.
 */
#include "ui/growth/growth_price.h"

#include "game/player/actor_helper.h"
#include "game/player/features.h"

List<Price> Prices(uint32_t item, int64_t items, uint32_t currency, int64_t money) {
  List<Price> prices;
  if (item != 0) prices.push_back({.Item = item, .Needed = items, .InFull = true});
  if (currency != 0) {
    prices.push_back({.Currency = static_cast<ResDef::CurrencyType>(currency), .Needed = money, .InFull = true});
  }
  return prices;
}

// Two passes make the order: the first lets money through unchecked, the second items. Both stop
// at the first price that falls short, so one shortage is reported at a time.
bool CanPay(const List<Price>& prices) {
  const auto canPay = [](const Price& price) {
    const auto needed = static_cast<uint32_t>(price.Needed);
    if (price.Item == 0) return ActorHelper::CheckCurrencyEnough(price.Currency, needed, true);
    if (!price.Counted) return ActorHelper::CheckItemEnough(price.Item, needed, true);
    if (!price.IsEnough()) Features().ShowItemSources(price.Item, static_cast<int32_t>(*price.Counted), {});
    return price.IsEnough();
  };
  return std::ranges::all_of(prices, [&](const Price& price) { return price.Item == 0 || canPay(price); }) &&
         std::ranges::all_of(prices, [&](const Price& price) { return price.Item != 0 || canPay(price); });
}
