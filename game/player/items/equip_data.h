// One player's bag, what he wears, and the gems in it, as the server last told. Another player whom he looks at
// brings an object of his own.
//
//   CurPlayer()->EquipData->GetItemCountByItemId(itemId)
//
// Items that are handed out are those of the bag, not copies. None means that there is no such item.
#pragma once

#include <array>
#include <optional>
#include <string>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"

namespace ResDef {
enum class EquipPosDefine : int32_t;
struct EquipConfig;
struct GemBaseConfig;
}  // namespace ResDef
namespace net {
enum class ComposeFuWenType : int32_t;
enum class ItemType : int32_t;
struct CSBagData;
struct CSEquipData;
struct CSGemPageData;
struct CSItemData;
}  // namespace net
struct ItemInfo;

// The tabs of the bag.
enum class EquipPageTabType : int32_t { Material, Equip, Stone, Max };

struct EquipData : RefCounted {
  using EquipPosDefine = ResDef::EquipPosDefine;
  using Item = Ref<ItemInfo>;
  using Items = List<Item>;

  EquipData();
  ~EquipData() override;

  // --- What the server tells
  // Changes alone: what isn't named stays.
  void UpdateBagItemData(const net::CSBagData& bag);
  // After a lost connection: what was used up meanwhile is in no change, so all that this whole bag doesn't name
  // goes.
  void DropItemsMissingIn(const net::CSBagData& bag);
  void UpdateEquipData(const Ref<net::CSEquipData>& equip, bool needNotify);
  void UpdateEquipGemInlayData(const Ref<net::CSEquipData>& equip);

  // --- Items and their counts
  Item GetItemDataByGID(uint32_t gid, bool checkEquip) const;  // with `checkEquip` also what is worn
  Item GetItemInfoByGid(uint32_t gid) const;                   // what is worn
  const Items& GetBagItemByItemID(uint32_t itemId) const;      // the stacks of goods; empty when there are none
  static net::ItemType GetItemTypeByItemId(uint32_t itemId);   // goods or equipment
  int32_t GetItemCountByItemId(uint32_t itemId) const;         // goods
  int32_t GetEquipNum(uint32_t itemId) const;
  int32_t GetEquipNumNotContainEquiped(uint32_t itemId) const;
  int32_t GetItemNum(uint32_t itemId) const;  // either
  int32_t GetAllBagItemCnt() const { return m_dictGidItemMaps.Count(); }
  bool CheckBagIsFull(uint32_t moreCnt) const;
  uint32_t GetDailyQiHunNum() const { return m_dailyQiHunNum; }
  static uint32_t GetDailyDecomposeQiHun();  // the most that breaking down gives on one day

  // --- Lists, in the order in which things came
  Items GetAllBagItemDatas() const;
  Items GetItemListByType(net::ItemType type) const;
  Items GetAllEquipDatas() const;  // in the bag and worn
  Items GetEquippedData() const;
  // What a tab of the bag shows, sorted. Currencies stand there as items; gems may be for one slot alone.
  void GetItemListByTabType(EquipPageTabType tab, Items& list, EquipPosDefine pos = {}) const;
  void GetItemListByType(net::ItemType type, Items& list, EquipPosDefine pos) const;
  Items GetItemListByTapType(EquipPageTabType tab) const;
  Items GetGoodDatasByTapType(EquipPageTabType tab) const;
  static void EquipCompareTo(Items& list);
  static void GemCompareTo(Items& list);

  // --- What is worn. A place without equipment has an item without number and row.
  Item GetEquippedEquipDataByPos(int32_t pos) const;  // none for no place
  Item GetEquippedEquipDataByPos(EquipPosDefine pos) const {
    return GetEquippedEquipDataByPos(static_cast<int32_t>(pos));
  }
  bool CheckHasSameEquipEquippedByPos(EquipPosDefine pos) const;
  int32_t GetEquippedCount() const;
  int32_t GetEquippedSuitNum(const Item& info) const;
  Item GetMinStarLvInfo() const;
  int32_t GetEquippedMinQuality() const;  // 0 unless all places are filled
  int32_t GetEquippedMinPinJie() const;   // the same
  uint32_t GetEquipMinStarLv() const;     // of the places that are filled
  // `level` 0: the item's own.
  float GetFightByGoodsInfo(const Item& info, uint32_t level) const;

  // --- Gems. Each page has five for each piece of equipment; one page is in use.
  int32_t CurSelectPage() const { return m_curSelectPage; }
  Item GetEquipGemDataByItemId(uint32_t itemId) const { return m_gemDictMaps.Get(itemId); }
  Item GetGemInfo(uint32_t itemId) const { return GetEquipGemDataByItemId(itemId); }
  Ref<net::CSGemPageData> GetGemPageData(int32_t pageId) const { return m_gemPageDatas.Get(pageId); }
  // By their order; empty when there are none.
  Dict<int32_t, Ref<net::CSItemData>> GetEquipGemByEquip(int32_t pageId, int32_t pos) const;
  void GetAllEquipGemAttr(int32_t pageId, List<std::string>& attrs, List<std::string>& buffs) const;
  static int32_t GetStoneUnLockCnt(Ptr<const ResDef::EquipConfig> equip, uint32_t level);

  // --- Runes
  const Dict<uint32_t, Item>& GetFuWenItems() const { return m_fuWenDict; }  // by item id, one of each
  Item GetFuWenItem(uint32_t itemId) const { return m_fuWenDict.Get(itemId); }
  Items GetAllFuWenList() const { return GetTargetMagicFuWenItems(0); }
  Items GetTargetMagicFuWenItems(uint32_t magicType) const;  // 0: of all elements
  bool CheckFuWenCanComposeByType(net::ComposeFuWenType type) const;
  bool CheckFuWenCanCompose() const;
  bool CheckFuWenRedPoint() const;  // whether anything can be done with runes

  // --- Checks, for red points. None of them tells the player anything.
  bool CheckCanLevelUpByData(const Item& info) const;
  bool CheckCanLv() const;
  bool CheckCanAwakenByData(const Item& info) const;
  bool CheckCanAwaken() const;
  bool CheckCanUpQualityByData(const Item& info) const;
  bool CheckCanUpQuality() const;
  bool CheckCanChangeEquippingEquip(const Item& info) const;
  bool CheckCanChangeEquip() const;
  bool CheckMaterialRed() const;
  bool CheckGemCanCompose() const;
  bool CheckNewGemCanWear(const Item& gem) const;  // asking takes the mark of a new gem away
  bool CheckGemCanChange(const Item& gem) const;
  bool CheckGemCantWear(const Item& gem) const;
  bool CheckGemCanXq() const;
  bool EquipHaveGemCanUpLevel(const Item& worn) const;
  bool CheckSettedGemCanUpLevel() const;
  bool EquipHaveGemCanSetting(const Item& worn) const;
  bool CheckEquipHaveGemCanSetting() const;

  // The bag's tabs that the player has looked at.
  void ClickTab(EquipPageTabType tab) { m_clickedTabType[static_cast<size_t>(tab)] = true; }
  bool IsClickedTab(EquipPageTabType tab) const { return m_clickedTabType[static_cast<size_t>(tab)]; }

  bool m_isUnLockGameMainUIEquip = false;  // the equipment function is open

 private:
  // How strong the best pieces of a place are. What the player can't wear yet doesn't count.
  struct PlaceFight {
    float Worn = 0, InBag = 0;
  };
  const PlaceFight& FightOf(EquipPosDefine pos) const;
  void AddFight(const Item& item, bool isWorn) const;
  bool AnyWorn(bool (EquipData::*check)(const Item&) const) const;
  Ptr<const ResDef::GemBaseConfig> InlaidOfSameType(const Item& gem) const;
  template <class F>
  static bool AnyStone(F&& isIt);

  // By item id.
  void Link(const Item& item);
  void Unlink(const Item& item);
  void Remove(uint32_t gid);
  void DealNewItemList(const Item& item, bool isAdd) const;

  std::array<Item, 7> m_equipList;  // by slot; the first is for none
  Dict<uint32_t, Item> m_dictGidItemMaps;
  Dict<uint32_t, Items> m_dictCfgIDItemMaps;  // goods
  Dict<uint32_t, Item> m_gemDictMaps;         // the first stack of each gem and of each rune
  Dict<uint32_t, Item> m_fuWenDict;
  Dict<int32_t, Ref<net::CSGemPageData>> m_gemPageDatas;
  int32_t m_curSelectPage = 1;
  uint32_t m_dailyQiHunNum = 0;
  std::array<bool, 4> m_clickedTabType{};
  // Kept until the bag, what is worn, or the player's level changes.
  mutable std::array<PlaceFight, 7> m_placeFights;
  mutable std::optional<uint32_t> m_placeFightsLevel;
};
