// The wish pool: for chips, or sometimes for nothing, a player gets one of his own plants at a level that luck
// decides. Wishes get more expensive, and a plant of the highest level may bring what it makes a hybrid with.
#pragma once

#include "battle/config/player.h"
#include "battle/config/res_dictionary.h"

namespace BattleCore {

class BattlePlayer;

class BattleWishItemMgr {
 public:
  explicit BattleWishItemMgr(BattlePlayer& owner);

  bool IsOpenWishPool() const { return m_isOpenWishPool; }
  int32_t WishRequireChip() const;
  bool IsChipEnoughToWish() const;
  bool CanFreeWish() const { return HasCardWish() || HasPerkWish(); }

  bool GenWishItem();
  // A perk makes the merge levels of this number likelier.
  void AddSameSlotRatio(int32_t num, FP addRatio) { m_dicSameSlotAddRatio[num] += addRatio; }

 private:
  void InitItems();
  bool HasCardWish() const;
  bool HasPerkWish() const;
  struct Wish {
    int32_t itemID = 0;
    int32_t mergeLv = 0;
    int32_t sameSlotNum = 0;
  };
  Wish WishGuarantee() const;
  int32_t GetGuranteePlantId(int32_t plantID) const;
  Wish WishItem() const;
  uint32_t GetMergeLvConfigWeight(const WishMergeLvWeightConfig& row) const;
  void WishReturnChip();

  struct WishItemInfo {
    int32_t ItemID = 0;  // also the plant
    uint32_t Weight = 0;
  };

  BattlePlayer& m_owner;
  int32_t m_libID = 0;
  bool m_isOpenWishPool = false;
  OrderedList<WishItemInfo> m_initWishItemList;
  FlatMap<int32_t, FP> m_dicSameSlotAddRatio;
  int32_t m_initPrice = 0;
  int32_t m_addPriceStep = 0;
  int32_t m_buyStep = 0;  // after so many wishes the price rises
  int32_t m_maxPrice = 0;
};

}  // namespace BattleCore
