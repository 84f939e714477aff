// Draws the items that a player's board is offered next: first groups, then an item of each. Groups that haven't
// come for a while get likelier, and some are sure to come in the end; this goes on through a whole chapter. Each
// weight that is asked for and each draw is part of the battle's result.
#pragma once

#include "battle/config/board.h"
#include "battle/config/res_dictionary.h"
#include "battle/num/flat_map.h"
#include "battle/num/fp.h"
#include "battle/num/ordered_list.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

class BattleRandomItemMgr {
 public:
  explicit BattleRandomItemMgr(BattlePlayer& owner) : m_owner(owner) {}
  void Init();

  using Items = OrderedList<BattleItemRandomLibCfg>;
  // Null when the library has no groups. The list is valid until the next call. `randomNum`: how many groups are
  // drawn; below 1: the usual number. With `isExtraRandInNum` items that perks add replace all others.
  const Items* RandomItem(bool isAD, int32_t randomNum, bool isExtraRandInNum);
  const Items* RandomItem(int32_t libID, int32_t randomNum, bool isExtraRandInNum);

  // Perks change these: the number of groups, how likely an item is, and how likely it comes as an extra item.
  void AddRandomCnt(int32_t addCnt) { m_randomNum += addCnt; }
  void AddRandomItemWidgetRatio(int32_t itemID, FP addRatio) { m_dicItemWidgetRatio[itemID] += addRatio; }
  void AddRandomExtraItemWidgetRatio(int32_t itemID, FP addRatio);

  const OrderedList<GroupRandomCntData>& GroupRandomCntDatas() const { return m_listGroupRandomCntData; }
  const OrderedList<LimitNumItemCntData>& LimitNumItemCntDatas() const { return m_listLimitNumItemRandomData; }

 private:
  using Groups = OrderedList<const BattleGroupLibCfg*>;
  using GroupItems = OrderedList<const BattleItemRandomLibCfg*>;

  void InitGroupInfo(const RowList<BattleGroupLibCfg>& all, Groups& eligible);
  const GroupItems& InitGroupItemList(int32_t groupID);
  bool CheckGoodsInvalid(const BattleItemRandomLibCfg& row) const;
  void TakeCertainGroups(Groups& eligible, int32_t randomNum);
  void TakeAdditionalGroup(const Groups& eligible);
  void DrawGroups(const Groups& from, int32_t count);
  void RandomItemByGroupList();
  bool RandomExtraItemByGroupList();

  uint32_t GetGroupWeight(const BattleGroupLibCfg& group) const;
  bool IsPutBackGroup(const BattleGroupLibCfg& group);
  uint32_t GetItemWeight(const BattleItemRandomLibCfg& row) const;
  GroupRandomCntData KnownCounts(int32_t groupID) const;
  GroupRandomCntData& GroupCounter(int32_t groupID);
  int32_t GetLimitNumItemCnt(const BattleItemRandomLibCfg& row) const;
  void AddLimitNumItemCnt(const BattleItemRandomLibCfg& row);

  struct ItemWidgetRatio {
    int32_t ItemID;
    FP Ratio;
  };

  BattlePlayer& m_owner;
  int32_t m_normalLibID = 0;
  int32_t m_adLibID = 0;
  int32_t m_randomNum = 3;
  OrderedList<LimitNumItemCntData> m_listLimitNumItemRandomData;
  OrderedList<GroupRandomCntData> m_listGroupRandomCntData;
  FlatMap<int32_t, GroupItems> m_dicInitItemCfgs;    // what this player can get from a group
  FlatMap<int32_t, GroupItems> m_dicRandomItemCfgs;  // what the player can get now
  FlatMap<int32_t, int32_t> m_dicTmpGroupPutNum;     // how often a group was drawn in this refresh
  Groups m_tmpGroupResult;
  Items m_tmpItemResult;
  FlatMap<int32_t, FP> m_dicItemWidgetRatio;
  OrderedList<ItemWidgetRatio> m_listExtraItemWidgetRatio;
};

}  // namespace BattleCore
