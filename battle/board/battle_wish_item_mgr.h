// Stand-in: the wish pool.
#pragma once

namespace BattleCore {

class BattlePlayer;

class BattleWishItemMgr {
 public:
  explicit BattleWishItemMgr(BattlePlayer&) {}
  void Init() {}
  void GenWishItem() {}
};

}  // namespace BattleCore
