/*
 * Passes the question to its window; without one, nobody is asked.
 */
#include "ui/gift/how_many.h"

#include "ui/window/open_window.h"

void AskHowMany(const HowMany& what) {
  if (auto* asks = OpenWindowWith<AsksHowMany>("ShopBuyGoodsUI")) asks->Ask(what);
}
