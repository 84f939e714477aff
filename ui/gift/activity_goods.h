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

// For tiles among the goods of a shop: beside the rewards, each of which has its own, a tap opens the tip of the
// first one.
void OpenFirstOnTap(GiftTile& tile, const Ref<net::CSBootyAwardList>& rewards);
