// The detail tips of items. An icon opens the one that suits its item (BootyHelper); who wants a certain one names
// it:
//
//   ShowItemTip("EquipTipsUI", {.Goods = worn});
//
// The windows belong to the features: they implement ShowsItem and are registered by name
// (ui/window/window_classes.h). Until a feature has its own, ItemTipsUI opens.
#pragma once

#include <cstdint>
#include <string_view>

#include "base/ref.h"

namespace net {
struct CSItemData;
}
struct BootyBaseShowData;
struct ItemInfo;
struct OtherPlayerData;

struct ItemTipAsk {
  Ref<BootyBaseShowData> Info{};  // what is shown; left out, it comes from the item
  Ref<ItemInfo> Goods{};          // an item that a player has. Gear that is only shown has one without a number
  int32_t YOffset = 0;            // above the middle of the screen
  bool IsFromBag = false;
  bool IsCurrency = false;
  Ref<OtherPlayerData> Owner{};  // whose it is; none: the player's own
  uint32_t Skin = 0;             // which one is meant: several may come from one item
};

struct ShowsItem {
  virtual ~ShowsItem() = default;
  virtual void ShowItem(const ItemTipAsk& ask) = 0;  // with Info, always
};

void ShowItemTip(std::string_view window, const ItemTipAsk& ask);
// A skin as the player has it, or would.
void ShowSkinTip(uint32_t skin);
// By what it is, as the server tells of it. There is nothing to be done with it.
void ShowItemOfOthers(const net::CSItemData& item);
