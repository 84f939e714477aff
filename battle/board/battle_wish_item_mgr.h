// The wish pool: for chips, or sometimes for free, a player gets one of his own plants, at a random level. Wishes
// get more expensive. A plant of the highest level may bring the one with which it makes a hybrid.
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
  // Called by a perk: makes merge levels with this number likelier.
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
    int32_t ItemID = 0;  // also the id of the plant
    uint32_t Weight = 0;
  };

  BattlePlayer& m_owner;
  int32_t m_libID = 0;
  bool m_isOpenWishPool = false;
  OrderedList<WishItemInfo> m_initWishItemList;
  FlatMap<int32_t, FP> m_dicSameSlotAddRatio;
  int32_t m_initPrice = 0;
  int32_t m_addPriceStep = 0;
  int32_t m_buyStep = 0;  // the price rises after so many wishes
  int32_t m_maxPrice = 0;
};

}  // namespace BattleCore
