#include "client/walk/walker.h"
#include "game/player/current_player.h"
#include "game/shop/charge.h"
#include "game/shop/shop_data_mgr.h"

// The player buys diamonds: the order, the payment and the server's word follow by themselves on a computer.
bool Walk_payment(Walker& player) {
  constexpr uint32_t kDiamonds = 1;
  auto owned = [] { return CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_DIAMOND); };
  ShopDataMgr& shop = ShopData();
  if (!player.Until([&] { return shop.CheckGoodsData(); }) || !shop.IsFirstBuy(kDiamonds)) return false;
  const uint32_t before = owned();
  player.Say("A handful of diamonds costs {0}.", Charge::PriceOf(kDiamonds));
  Charge::Buy(kDiamonds);
  Charge::Buy(kDiamonds);
  if (!player.Until([&] { return owned() == before + 120 && !shop.IsFirstBuy(kDiamonds); })) return false;
  player.Say("They are paid once and arrive, the first time twice as many.");
  return true;
}
