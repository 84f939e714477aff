// Offers the player one more attempt, or sweep, for its price:
//
//   BuyAttempts(boss.GetAttempts(), {.UsedUp = 21009064, .LeftToday = 21009058, .Question = 21009059},
//               Delegate<void()>::Of<&BossWindow::Buy>(this));
#pragma once

#include <cstdint>

#include "base/delegate.h"

struct Attempts;
namespace ResDef {
enum class ActivityType : int32_t;
enum class CurrencyType : int32_t;
}  // namespace ResDef

struct BuyAttemptsTexts {
  int32_t UsedUp = 0;       // a tip: nobody sells any more today
  int32_t NoPrice = 0;      // a tip without a price; 0: nothing happens
  int32_t LeftToday = 0;    // how many can still be bought {0}, of how many {1}
  int32_t Question = 0;     // the picture of the currency {0}, the price {1}
  bool AsksAnyway = false;  // the question comes even when nothing is for sale: after a yes the player reads so
  ResDef::ActivityType Activity{};  // nobody pays after its end; 0: it has none
  // Asked in place of the usual check whether the player can pay, which offers him what he lacks.
  bool (*CanPay)(ResDef::CurrencyType currency, uint32_t cost) = nullptr;
};

// `buy`: the player agrees, and can pay. What the attempt is for, such as a sweep, may follow at once.
void BuyAttempts(const Attempts& attempts, const BuyAttemptsTexts& texts, Delegate<void()> buy);
