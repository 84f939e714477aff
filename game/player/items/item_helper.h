// Small jobs on items and lists of rewards.
#pragma once

#include "base/ref.h"

namespace net {
struct CSBootyAwardList;
}
struct ItemInfo;

struct ItemHelper {
  using Awards = Ref<net::CSBootyAwardList>;

  // New lists, in which equal rewards are one. None counts as empty.
  static Awards MergeTwoBootyList(const Awards& a, const Awards& b);
  static Awards MergeBootyList(const Awards& list) { return MergeTwoBootyList(list, nullptr); }

  // One more reward. Nothing without a count, or when the list is full.
  static void Add(net::CSBootyAwardList& list, int32_t type, int32_t id, int32_t count);

  // How often it can be used. `multiNum`: the pieces that one use takes; 0: it isn't used that way.
  static uint32_t GetItemCanUseCount(const Ref<ItemInfo>& goodsInfo, uint32_t& multiNum);
};
