// What the player owns in tests.
#pragma once

#include "game/player/current_player.h"
#include "proto/item.h"

// From now on he has so many of the item.
inline void OwnItem(uint32_t item, uint32_t count) {
  const auto bag = MakeRef<net::CSBagData>();
  bag->ItemCnt = 1;
  bag->ItemData[0]->ItemGID = bag->ItemData[0]->ItemID = item;
  bag->ItemData[0]->ItemType = 1;
  bag->ItemData[0]->StackCnt = count;
  CurPlayer()->UpdateBagItemData(*bag);
}
