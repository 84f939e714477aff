// What the next level or star costs: an item, money, or both.
#pragma once

#include "ui/plant_item/plant_cells.h"

// Without what is 0.
List<Price> Prices(uint32_t item, int64_t items, uint32_t currency, int64_t money);

void ShowPrices(UIWindowBase& owner, std::vector<Handle<PlantUpLvCostItem>>& cells, Handle<Node> row,
                Item<PlantUpLvCostItemView> cell, const List<Price>& prices);
// If not, a window tells where to get what is missing: items first, before he is offered money.
bool CanPay(const List<Price>& prices);
