// What the shop of an activity sells, as a tile: for a currency, for an item, or for nothing. The player is asked
// before he pays.
//
//   ShowGoods(*m_tiles[i], ActivityType::ACTIVITY_TYPE_XIANJUN_ACT, *goods[i]);
#pragma once

#include "ui/gift/gift_tile.h"

namespace net {
struct CSActivityShopCfgEntry;
}

void ShowGoods(GiftTile& tile, ResDef::ActivityType activity, const net::CSActivityShopCfgEntry& goods);
