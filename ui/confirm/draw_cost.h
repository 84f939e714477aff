// A draw costs items. Diamonds take the place of those that are missing, once the player agrees:
//
//   PayForDraw({.Item = ticket, .Count = 10, .DiamondsEach = 30}, Delegate<void()>::Fn(this, [this] { Draw(10);
//   }));
//
// The request itself names only the draw: the server takes both.
#pragma once

#include <string>

#include "base/delegate.h"

struct DrawCost {
  uint32_t Item = 0;
  int32_t Count = 0;
  uint32_t DiamondsEach = 0;  // for each item that is missing; 0: it can't be replaced
  std::string SkipTag{};      // under which name the player may choose not to be asked again
};

void PayForDraw(const DrawCost& cost, Delegate<void()> draw);
