// What the next level or star costs: an item, money, or both.
#pragma once

#include "ui/plant_item/plant_cells.h"

// The prices of a step, without those that are 0.
List<Price> Prices(uint32_t item, int64_t items, uint32_t currency, int64_t money);
// Whether he can pay all. If not, a window tells where to get what is missing: items first, then money.
bool CanPay(const List<Price>& prices);
