// What the next level or star costs: an item, money, or both.
#pragma once

#include "ui/plant_item/plant_cells.h"

struct GrowthPrice {
  uint32_t Item = 0, Items = 0;  // 0: no item
  uint32_t Currency = 0, Money = 0;
};

void ShowPrice(UIWindowBase& owner, std::vector<Handle<PlantUpLvCostItem>>& cells, Handle<Node> row,
               Item<PlantUpLvCostItemView> cell, const GrowthPrice& price);
// If not, a window tells where to get what is missing.
bool CanPay(const GrowthPrice& price);
