// A draw costs items. Diamonds take the place of those that are missing, once the player agrees:
//
//   PayForDraw({.Item = ticket, .Count = 10, .DiamondsEach = 30}, Delegate<void()>::Fn(this, [this] { Draw(10);
//   }));
//
// The request itself names only the draw: the server takes both.
#pragma once

#include <string>

#include "base/delegate.h"

namespace ResDef {
enum class ActivityType : int32_t;
enum class CurrencyType : int32_t;
}  // namespace ResDef

struct DrawCost {
  uint32_t Item = 0;
  int32_t Count = 0;
  uint32_t DiamondsEach = 0;        // for each item that is missing; 0: it can't be replaced
  std::string SkipTag{};            // under which name the player may choose not to be asked again
  ResDef::ActivityType Activity{};  // nobody pays diamonds after its end; 0: it has none
};

void PayForDraw(const DrawCost& cost, Delegate<void()> draw);

// The question whether the player pays. Once he agrees, and has enough of the currency, `draw` is called.
struct PayQuestion {
  std::string Title{}, Content{}, SkipTag{};
  ResDef::CurrencyType Currency{};
  uint32_t Price = 0;
  bool IsPriceHidden = false;  // nothing else shows it: who doesn't want to be asked again has agreed to no more
  Delegate<void()> OnNo{};     // he doesn't want to pay, or can't
  // Nobody is asked, or pays, after the end of what he pays for: an activity, or else whatever tells him so.
  ResDef::ActivityType Activity{};
  Delegate<bool()> TellIfOver{};
};
void AskToPay(const PayQuestion& question, Delegate<void()> draw);
// The usual question: one draw or ten, for which the player lacks so many of an item, and what they cost together.
PayQuestion QuestionForMissing(uint32_t item, int32_t missing, ResDef::CurrencyType currency, uint32_t price,
                               bool isTenDraw);
