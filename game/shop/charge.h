// What money buys. A page shows the price and sells; what was bought comes with the server's next notices:
//
//   m_textPrice->SetText(Charge::PriceOf(goodsId));
//   Charge::Buy(goodsId);
//
// Nothing counts as bought before the server says so: a payment that the player leaves ends without a word.
#pragma once

#include <cstdint>
#include <string>

struct Charge {
  static std::string PriceOf(uint32_t goodsId);  // for rich texts; empty while the goods aren't known
  static void Buy(uint32_t goodsId);             // with a coupon, if the player has one
};
