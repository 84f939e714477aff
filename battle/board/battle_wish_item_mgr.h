// Stand-in: the wish pool.
#pragma once

namespace BattleCore {

class BattlePlayer;

class BattleWishItemMgr {
 public:
  explicit BattleWishItemMgr(BattlePlayer&) {}
  void Init() {}
  bool GenWishItem() { return true; }
};

}  // namespace BattleCore
