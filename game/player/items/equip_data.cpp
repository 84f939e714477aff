/*
 * Keeps one player's bag, worn pieces and gem pages in step with the server's messages and answers
 * questions about them. Bag entries live in a map by GID, and Link and Unlink keep three further
 * maps by item id in step with it, so that goods, gems and runes can be found without walking the
 * bag. Worn pieces lie apart in an array by slot whose first place stands for no slot, which is
 * why the loops over it start at 1. Changes to the bag or to what is worn reset
 * m_placeFightsLevel. Gem pages mark gems through the map by item id, so a gem has to be in the
 * bag before the inlay data arrives.
 */
#include "game/player/items/equip_data.h"

#include <tuple>

#include "base/number.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "core/log/vq_logger.h"
#include "game/event/IEquipUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/player/attributes/actor_attr_data_mgr.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/items/item_info.h"
#include "game/player/items/new_item_save_data_mgr.h"
#include "game/player/player_exp_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "proto/item.h"

using net::ItemType;
using Item = EquipData::Item;
using Items = EquipData::Items;

// Gives each slot a blank item that is later cleared and refilled but not replaced here, so the
// loops over the slots can use an entry without a null check.
EquipData::EquipData() {
  for (Item& worn : m_equipList) {
    worn = MakeRef<ItemInfo>();
    worn->ClearData();
  }
}
EquipData::~EquipData() = default;

// --- the bag

void EquipData::UpdateBagItemData(const net::CSBagData& bag) {
  m_placeFightsLevel.reset();
  for (const auto& entry : Entries(bag.ItemData, bag.ItemCnt)) {
    Item item = m_dictGidItemMaps.Get(entry->ItemGID);
    // A count of 0 means that the item is gone. An unknown GID is skipped, because Remove goes on
    // to use the item it finds.
    if (entry->StackCnt == 0) {
      if (item) Remove(entry->ItemGID);
      continue;
    }
    // Stands after the removal, so an item can go even if its id has no row. With a count above 0,
    // such an entry is reported and leaves the bag as it was.
    if (!ItemConfigDataMgr::GetItemConfig(entry->ItemID)) {
      VqLogger::EditorFatal("找不到ID为{0}的道具配置", entry->ItemID);
      continue;
    }
    // Has to be read before UpdateData overwrites the same object. Growth from 5 to 8 marks the
    // item as new, a fall from 8 to 5 doesn't, and an item that wasn't there counts from 0.
    uint32_t before = item ? item->m_num : 0;
    // An item may turn into another one and keep its number in the bag.
    bool isOther = !item || item->ItemID() != entry->ItemID;
    // Unlink looks the item up by its present id and type, so it must run before UpdateData
    // changes them; Link follows once the new ones are in place.
    if (item && isOther) Unlink(item);
    if (!item) item = m_dictGidItemMaps[entry->ItemGID] = MakeRef<ItemInfo>();
    item->UpdateData(*entry);
    if (item->m_itemType == ItemType::ITEM_GEM) item->IsLock = entry->Detail->GemDetail->IsLock == 1;
    if (isOther) Link(item);
    if (bag.IsOld == 0 && item->m_num > before) DealNewItemList(item, true);
  }
}

// Only removes; adding and changing is left to UpdateBagItemData. If the bag holds GIDs 1, 2 and 3
// and the message names 1 and 3, then 2 goes. An empty message empties the bag.
void EquipData::DropItemsMissingIn(const net::CSBagData& bag) {
  m_placeFightsLevel.reset();
  Dict<uint32_t, bool> named;
  for (const auto& entry : Entries(bag.ItemData, bag.ItemCnt)) named[entry->ItemGID] = true;
  // Walks a list made beforehand, since Remove erases from the map that the list was made of.
  for (const Item& item : GetAllBagItemDatas()) {
    if (!named.Contains(item->m_itemGID)) Remove(item->m_itemGID);
  }
}

// Goods keep a list of all their stacks, because counting adds these up, while a gem or rune has
// one entry for each id. Other types are found through the map by GID alone.
void EquipData::Link(const Item& item) {
  uint32_t id = item->ItemID();
  if (item->m_itemType == ItemType::ITEM_GOODS) m_dictCfgIDItemMaps[id].push_back(item);
  if (item->m_itemType == ItemType::ITEM_GEM) m_gemDictMaps.Add(id, item);
  if (item->m_itemType == ItemType::ITEM_FU_WEN) m_fuWenDict.Add(id, item);
}
void EquipData::Unlink(const Item& item) {
  uint32_t id = item->ItemID();
  for (Dict<uint32_t, Item>* firsts : {&m_gemDictMaps, &m_fuWenDict}) {
    // Only the stack that stands for its id needs a successor. If gem 7 lies in GIDs 11 and 12 and
    // the map holds 11, unlinking 11 puts 12 in its place, while unlinking 12 changes nothing
    // here.
    if (firsts->Get(id) != item) continue;
    firsts->Remove(id);
    for (const auto& [gid, other] : m_dictGidItemMaps) {
      // The item itself must be left out: when it turns into another one it is still in the map by
      // GID.
      if (other != item && other->ItemID() == id) firsts->Add(id, other);
    }
  }
  Items* stacks = item->m_itemType == ItemType::ITEM_GOODS ? m_dictCfgIDItemMaps.Find(id) : nullptr;
  if (!stacks) return;
  stacks->Remove(item);
  // An emptied list is dropped, so each id left in the map has at least one stack.
  if (stacks->empty()) m_dictCfgIDItemMaps.Remove(id);
}
// The GID must be in the bag, which both callers make sure of. The local reference keeps the item
// alive once the map has let go of it, as the two calls that follow still need it.
void EquipData::Remove(uint32_t gid) {
  Item item = m_dictGidItemMaps.Get(gid);
  m_dictGidItemMaps.Remove(gid);
  DealNewItemList(item, false);
  Unlink(item);
}

// A GID that is found among the worn pieces leaves the marks alone, both when adding and when
// removing. The result therefore depends on whether the worn pieces were updated before the bag.
void EquipData::DealNewItemList(const Item& item, bool isAdd) const {
  if (GetItemInfoByGid(item->m_itemGID)) return;
  NewItemSaveDataMgr& marks = NewItemSaveDataMgr::Instance();
  isAdd ? marks.AddTemp(item->m_itemGID) : marks.RemoveTemp(item->m_itemGID);
}

// --- items and counts

Item EquipData::GetItemInfoByGid(uint32_t gid) const {
  for (size_t pos = 1; pos < m_equipList.size(); ++pos) {
    if (m_equipList[pos]->m_itemGID == gid) return m_equipList[pos];
  }
  return nullptr;
}
Item EquipData::GetItemDataByGID(uint32_t gid, bool checkEquip) const {
  Item item = m_dictGidItemMaps.Get(gid);
  return item || !checkEquip ? item : GetItemInfoByGid(gid);
}
// The reference points into the map, or to a shared empty list for an unknown id. Don't hold it
// across a bag update, which can drop the list.
const Items& EquipData::GetBagItemByItemID(uint32_t itemId) const {
  static const Items kNone;
  const Items* stacks = m_dictCfgIDItemMaps.Find(itemId);
  return stacks ? *stacks : kNone;
}
// Whatever has no equipment row counts as goods, unknown ids included.
ItemType EquipData::GetItemTypeByItemId(uint32_t itemId) {
  return ItemTables().GetEquipCfg(itemId) ? ItemType::ITEM_EQUIP : ItemType::ITEM_GOODS;
}
int32_t EquipData::GetItemCountByItemId(uint32_t itemId) const {
  uint32_t count = 0;
  // Adds up what the stacks hold, not the stacks: 99, 99 and 5 give 203.
  for (const Item& stack : GetBagItemByItemID(itemId)) count += stack->ItemNum();
  return static_cast<int32_t>(count);
}
int32_t EquipData::GetEquipNumNotContainEquiped(uint32_t itemId) const {
  int32_t count = 0;
  // Each bag entry with this id counts as one, whatever its stack holds.
  for (const auto& [gid, item] : m_dictGidItemMaps) count += item->ItemID() == itemId;
  return count;
}
int32_t EquipData::GetEquipNum(uint32_t itemId) const {
  int32_t count = GetEquipNumNotContainEquiped(itemId);
  for (size_t pos = 1; pos < m_equipList.size(); ++pos) count += m_equipList[pos]->ItemID() == itemId;
  return count;
}
int32_t EquipData::GetItemNum(uint32_t itemId) const {
  return GetItemTypeByItemId(itemId) == ItemType::ITEM_EQUIP ? GetEquipNum(itemId) : GetItemCountByItemId(itemId);
}
// Asks whether the additional entries would go past the limit, so exactly 1023 still fits: with
// 1000 in the bag, 23 more are fine and 24 are not. The sum is made in 64 bits so that a huge
// count can't wrap round.
bool EquipData::CheckBagIsFull(uint32_t moreCnt) const {
  constexpr int64_t kMost = 1023;
  return int64_t{moreCnt} + GetAllBagItemCnt() > kMost;
}
uint32_t EquipData::GetDailyDecomposeQiHun() {
  // Without a player, level 0 is looked up; if there is no row for the level, the answer is 0.
  uint32_t level = CurPlayer() ? CurPlayer()->Level() : 0;
  Ptr<const ResDef::PlayerExpConfig> row = PlayerExpConfigMgr::Instance().GetPlayerExpConfigSafely(level);
  return row ? static_cast<uint32_t>(row->DailyMaxHunQi) : 0;
}

// --- lists

Items EquipData::GetAllBagItemDatas() const {
  Items all;
  for (const auto& [gid, item] : m_dictGidItemMaps) all.push_back(item);
  return all;
}
Items EquipData::GetItemListByType(ItemType type) const {
  Items found;
  for (const auto& [gid, item] : m_dictGidItemMaps) {
    if (item->m_itemType == type) found.push_back(item);
  }
  return found;
}
Items EquipData::GetAllEquipDatas() const {
  Items all = GetItemListByType(ItemType::ITEM_EQUIP);
  for (size_t pos = 1; pos < m_equipList.size(); ++pos) {
    if (m_equipList[pos]->m_itemGID != 0) all.push_back(m_equipList[pos]);
  }
  return all;
}
Items EquipData::GetEquippedData() const {
  Items worn;
  for (size_t pos = 1; pos < m_equipList.size(); ++pos) {
    // Goes by the slot written in the item, whereas GetEquippedCount goes by its GID.
    if (m_equipList[pos]->m_equipPos != EquipPosDefine::EquipNone) worn.push_back(m_equipList[pos]);
  }
  return worn;
}
// Unlike GetItemListByTabType, this neither sorts nor adds currencies, and its Stone tab gives
// goods of kind 2 instead of gems.
Items EquipData::GetItemListByTapType(EquipPageTabType tab) const {
  switch (tab) {
    case EquipPageTabType::Material:
    case EquipPageTabType::Stone: return GetGoodDatasByTapType(tab);
    case EquipPageTabType::Equip: return GetItemListByType(ItemType::ITEM_EQUIP);
    default: return GetAllBagItemDatas();
  }
}
Items EquipData::GetGoodDatasByTapType(EquipPageTabType tab) const {
  uint8_t kind = tab == EquipPageTabType::Material ? 1 : 2;
  Items found = GetItemListByType(ItemType::ITEM_GOODS);
  // The list is this method's own, so erasing from it leaves the bag alone. Goods without a row
  // are dropped too.
  std::erase_if(found, [&](const Item& item) {
    Ptr<const ResDef::GoodsConfig> goods = item->m_configData->GoodsConfig();
    return !goods || goods->ItemType != kind;
  });
  return found;
}

// Replaces what was in the list. The slot matters to the Stone tab alone, and materials stay in
// the order in which they were gathered.
void EquipData::GetItemListByTabType(EquipPageTabType tab, Items& list, EquipPosDefine pos) const {
  switch (tab) {
    case EquipPageTabType::Material: return GetItemListByType(ItemType::ITEM_GOODS, list, {});
    case EquipPageTabType::Equip: GetItemListByType(ItemType::ITEM_EQUIP, list, {}); return EquipCompareTo(list);
    case EquipPageTabType::Stone: GetItemListByType(ItemType::ITEM_GEM, list, pos); return GemCompareTo(list);
    default: list = GetAllBagItemDatas();
  }
}

namespace {
void AddCurrencies(Items& list) {
  if (!CurPlayer()) return;
  for (Ptr<const ResDef::CurrencyTypeConfig> row : ItemTables().DicCurrencyTypeCfgs()) {
    uint32_t amount = CurPlayer()->GetMoney(static_cast<ResDef::CurrencyType>(row->CurrencyType));
    if (row->IsShowInBag == 0 || amount == 0) continue;
    // These items are made anew on each call and don't enter the bag, so they can't be looked up
    // by GID afterwards.
    list.push_back(MakeRef<ItemInfo>());
    list.back()->UpdateData(static_cast<ResDef::BootyItemType>(row->BootyType), row->ItemId, amount, {});
  }
}
}  // namespace

// Stones are goods that lie among the gems.
void EquipData::GetItemListByType(ItemType type, Items& list, EquipPosDefine pos) const {
  list.clear();
  if (type == ItemType::ITEM_GOODS) AddCurrencies(list);
  for (const auto& [gid, item] : m_dictGidItemMaps) {
    bool isStone = ItemInfo::IsGem(item);
    bool fits = item->m_itemType == type;
    if (type == ItemType::ITEM_GOODS) fits = fits && !isStone;
    if (type == ItemType::ITEM_GEM) {
      bool isOfSlot = pos == EquipPosDefine::EquipNone || item->GemBindType() == ToInt(pos);
      // A gem must belong to the slot asked for, while a stone passes for any slot. For slot 2,
      // gems bound to 2 and all stones are listed and a gem bound to 3 is not; EquipNone lets all
      // gems in. Entries with nothing left are dropped in each case.
      fits = ((fits && isOfSlot) || (!fits && isStone)) && item->ItemNum() != 0;
    }
    if (fits) list.push_back(item);
  }
}

// Negated values sort downwards: the highest PinJie comes first, then the lowest slot, the highest
// quality and the earliest creation time. A piece of PinJie 5 in slot 3 thus stands before one of
// PinJie 4 in slot 1.
void EquipData::EquipCompareTo(Items& list) {
  auto key = [](const Item& item) {
    return std::tuple(-item->EquipPinJie(), ToInt(item->EquipPos()), -item->m_equipQuality, item->m_createTime);
  };
  std::stable_sort(list.begin(), list.end(), [&](auto& a, auto& b) { return key(a) < key(b); });
}
void EquipData::GemCompareTo(Items& list) {
  // What is no gem, such as a stone, goes last.
  auto key = [](const Item& item) {
    Ptr<const ResDef::GemBaseConfig> gem = item->GetGemBaseConfig();
    // The leading 0 or 1 parts gems from the rest. Gems go by falling quality, rising part and
    // falling id; the others all have equal keys, so the stable sort keeps their order.
    return gem ? std::tuple(0, -gem->Quality, gem->BindPart, -gem->ItemID) : std::tuple(1, 0, 0, 0);
  };
  std::stable_sort(list.begin(), list.end(), [&](auto& a, auto& b) { return key(a) < key(b); });
}

// --- what is worn

void EquipData::UpdateEquipData(const Ref<net::CSEquipData>& equip, bool needNotify) {
  m_placeFightsLevel.reset();
  // The message holds the whole outfit, so a slot that it doesn't name has to end up blank. The
  // objects stay the same, and a reference taken earlier shows the new contents.
  for (size_t pos = 1; pos < m_equipList.size(); ++pos) m_equipList[pos]->ClearData();
  for (const auto& entry : Entries(equip->EquipList, equip->EquipCnt)) {
    Ptr<const ResDef::EquipConfig> row = ItemTables().GetEquipCfg(entry->ItemID);
    // The row's type serves as the array index, hence the check of both ends. An entry without a
    // row or with a type outside the slots is left out; of two for one slot the later wins.
    if (row && row->Type > 0 && row->Type < ToInt(EquipPosDefine::EquipMAX)) {
      m_equipList[static_cast<size_t>(row->Type)]->UpdateData(*entry);
    }
  }
  if (needNotify) {
    m_isUnLockGameMainUIEquip = equip->IsOpen != 0;
    if (m_isUnLockGameMainUIEquip) GameEvent::Get<IEquipUI>().UnLockGameMainUIBtn(GameMainButton::BtnEquip);
  }
  m_dailyQiHunNum = equip->DailyQiHunNum;
  EquipNetMgr::Instance().EquipItemAllRedReq();
}

// Positions 0 to 6 give an item, where 0 is the blank one; -1 or 7 gives null.
Item EquipData::GetEquippedEquipDataByPos(int32_t pos) const {
  return pos >= 0 && pos < static_cast<int32_t>(m_equipList.size()) ? m_equipList[static_cast<size_t>(pos)]
                                                                    : nullptr;
}
bool EquipData::CheckHasSameEquipEquippedByPos(EquipPosDefine pos) const {
  const Items worn = GetEquippedData();
  return std::any_of(worn.begin(), worn.end(), [&](auto& item) { return item->m_equipPos == pos; });
}
int32_t EquipData::GetEquippedCount() const {
  return static_cast<int32_t>(
      std::count_if(m_equipList.begin() + 1, m_equipList.end(), [](auto& worn) { return worn->m_itemGID != 0; }));
}
// Counts all worn pieces of the suit, the given one too if it is worn. A suit id of 0 means no
// suit, and blank slots have no row and so don't count.
int32_t EquipData::GetEquippedSuitNum(const Item& info) const {
  int32_t suit = info && info->EquipCfg() ? info->EquipCfg()->SuitID : 0;
  if (suit == 0) return 0;
  return static_cast<int32_t>(std::count_if(m_equipList.begin() + 1, m_equipList.end(), [&](auto& worn) {
    return worn->EquipCfg() && worn->EquipCfg()->SuitID == suit;
  }));
}
// Blank slots take part as well, with the star level they have after clearing. On a tie the lowest
// slot wins.
Item EquipData::GetMinStarLvInfo() const {
  return *std::min_element(m_equipList.begin() + 1, m_equipList.end(),
                           [](auto& a, auto& b) { return a->m_equipStarLv < b->m_equipStarLv; });
}

namespace {
// One less than the size of m_equipList, whose first place is for none; the two have to change
// together.
constexpr int32_t kEquipSlots = 6;
// The second argument is both the upper limit and the answer for an empty list.
template <class F>
int32_t Least(const Items& worn, int32_t most, F&& valueOf) {
  for (const Item& item : worn) most = std::min(most, static_cast<int32_t>(valueOf(*item)));
  return most;
}
}  // namespace

// With fewer than six pieces the answer is 0. Otherwise qualities 5, 4, 6, 5, 5 and 7 give 4, and
// the result can't go above 8.
int32_t EquipData::GetEquippedMinQuality() const {
  constexpr int32_t kMost = 8;
  return GetEquippedCount() < kEquipSlots
             ? 0
             : Least(GetEquippedData(), kMost, [](auto& item) { return item.m_equipQuality; });
}
int32_t EquipData::GetEquippedMinPinJie() const {
  return GetEquippedCount() < kEquipSlots ? 0
                                          : Least(GetEquippedData(), std::numeric_limits<int32_t>::max(),
                                                  [](auto& item) { return item.EquipPinJie(); });
}
uint32_t EquipData::GetEquipMinStarLv() const {
  const Items worn = GetEquippedData();
  // Without this check, an empty list would give the largest int32_t.
  if (worn.empty()) return 0;
  return static_cast<uint32_t>(
      Least(worn, std::numeric_limits<int32_t>::max(), [](auto& item) { return item.m_equipStarLv; }));
}

// --- gems

void EquipData::UpdateEquipGemInlayData(const Ref<net::CSEquipData>& equip) {
  m_gemPageDatas.Clear();
  // All marks are taken off before the pages put them on again, so a gem that was taken out
  // doesn't keep its old place.
  for (auto& [id, gem] : m_gemDictMaps) gem->UpdateGemData(nullptr);
  // Must be set before the loop, which compares each page with it.
  m_curSelectPage = equip->UsingPageID;
  for (const auto& page : Entries(equip->GemPageData, equip->GemPageCnt)) {
    m_gemPageDatas[page->GemPageID] = page;
    for (const auto& gems : Entries(page->GemPageEquipData, page->GemPageEquipCnt)) {
      for (const auto& entry : Entries(gems->GemList, gems->GemCnt)) {
        // The pages name gems by item id, so the mark goes to the one stack kept for that id. A
        // gem that isn't in the bag gets no mark, but its page is stored all the same.
        Item gem = m_gemDictMaps.Get(entry->GemData->ItemID);
        if (!gem) continue;
        gem->UpdateGemData(entry);
        gem->IsEquipGem = true;
        // A gem counts as inlaid on whichever page it sits, but its order is taken from the page
        // in use. With page 2 in use, a gem on page 1 leaves the order untouched.
        if (page->GemPageID == m_curSelectPage) gem->CurPageGemEquipOrder = entry->OrderID;
      }
    }
  }
  // Comes after the loops, so that the attributes and the listeners find pages and marks complete.
  ActorAttrDataMgr::Instance().UpdateGemAttr();
  GameEvent::Get<IEquipUI>().NotifyEquipGemInlayData();
}

Dict<int32_t, Ref<net::CSItemData>> EquipData::GetEquipGemByEquip(int32_t pageId, int32_t pos) const {
  Dict<int32_t, Ref<net::CSItemData>> found;
  Ref<net::CSGemPageData> page = GetGemPageData(pageId);
  // An unknown page ends the loop at once and gives an empty result. Otherwise the first entry for
  // the position is used, keyed by order, so numbers may be missing between the keys.
  for (int32_t i = 0; page && i < page->GemPageEquipCnt; ++i) {
    const net::CSEquipGemData& gems = *page->GemPageEquipData[i];
    if (gems.Type != pos) continue;
    for (const auto& entry : Entries(gems.GemList, gems.GemCnt)) found[entry->OrderID] = entry->GemData;
    break;
  }
  return found;
}
// A hole counts if it has a stone type and its level is reached: with holes that open at 10, 20
// and 30, level 25 gives 2. Comparing in 64 bits keeps signed and unsigned levels from being mixed
// up.
int32_t EquipData::GetStoneUnLockCnt(Ptr<const ResDef::EquipConfig> equip, uint32_t level) {
  if (!equip) return 0;
  const auto& holes = equip->OpenHoleList;
  return static_cast<int32_t>(std::count_if(holes.begin(), holes.end(), [&](auto& hole) {
    return hole.StoneType != 0 && hole.OpenLevel <= static_cast<int64_t>(level);
  }));
}
