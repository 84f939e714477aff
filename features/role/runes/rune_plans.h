// What is done with many runes at once: which of them fill the slots of a page best, and which are composed.
// Nothing here changes anything.
#pragma once

#include "base/list.h"
#include "base/ref.h"
#include "game/player/runes/fu_wen_net_mgr.h"

struct ItemInfo;

struct RuneSlot {
  int32_t SlotID = 0;
  uint8_t FuWenType = 0;
  bool IsLocked = false;
  uint32_t FuWenID = 0;  // 0: it is empty
};
// Of the runes in the slots of a page and of those of its element in the bag, the best ones are set. What stands
// where it may stay needs no move.
List<FuWenNetMgr::Inlay> PlanInlays(const List<RuneSlot>& slots, const List<Ref<ItemInfo>>& bag);

// Of each element and quality whole sets of `need`; what is left over comes from the smallest stacks. At most
// `most` in all, the lowest qualities first: the limit may cut a group.
List<RunePortion> PickForCompose(const List<RunePortion>& runes, int32_t need, int32_t most);
// The runes that the picked ones become. A group that was cut may yield none.
List<RunePortion> ComposedOf(const List<RunePortion>& picked, int32_t need);
