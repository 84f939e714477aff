#include "tools/stand_in_server/bag.h"

#include <algorithm>

#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/rows/reward.h"
#include "config/rows/shop.h"
#include "config/tables/res_dictionary.h"
#include "game/tables/booty_config_mgr.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/ladder_price_cfg_mgr.h"
#include "proto/item_use.h"
#include "proto/role_data.h"
#include "tools/stand_in_server/after_battle.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/gear.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
using net::ItemType;

struct Thing {
  uint32_t Id, Count;
};
constexpr Thing kThingsOfNewcomer[] = {{3001, 20}, {2101, 20}, {2102, 4}, {2103, 4}, {2104, 20}};
constexpr Thing kFirstThings[] = {
    {3001, 500}, {3002, 200}, {3003, 5},  {3005, 3},  {3006, 60}, {3007, 1}, {3008, 1}, {3009, 5},
    {3013, 2},   {2101, 24},  {2102, 6},  {2103, 30}, {2104, 40}, {5201, 2}, {5211, 1}, {3101, 2},
    {3102, 1},   {3401, 30},  {3402, 12}, {3015, 60}, {5101, 2},  {5102, 1}, {4101, 1}, {4102, 1},
    {3221, 40},  {3222, 1},   {3223, 3},  {3801, 5},  {6111, 4},  {6121, 2}, {6131, 1}};
struct Piece {
  uint32_t Id, Level;
  int32_t Quality;
};
constexpr Piece kFirstGear[] = {{4101, 5, 3}, {4102, 3, 2}, {4103, 6, 4}};

ItemType KindOf(uint32_t itemId) {
  if (ItemTables().GetGoodsConfig(itemId)) return ItemType::ITEM_GOODS;
  if (ItemTables().GetEquipCfg(itemId)) return ItemType::ITEM_EQUIP;
  if (ItemTables().GetGemBaseConfig(static_cast<int32_t>(itemId))) return ItemType::ITEM_GEM;
  return FuWenTables().GetFuWenBaseCfg(itemId) ? ItemType::ITEM_FU_WEN : ItemType::ITEM_ALL;
}

constexpr uint32_t kLastOfBase = 4;  // the first currencies come with the role itself

// The record that tells the client of a stack that has left the bag.
Ref<net::CSItemData> Gone(uint32_t gid) {
  auto item = MakeRef<net::CSItemData>();
  item->ItemGID = gid;
  item->ItemType = static_cast<uint8_t>(ItemType::ITEM_GOODS);
  item->Detail->GoodsDetail = MakeRef<net::CSGoodsDetail>();
  return item;
}

int32_t LockOf(const std::vector<Bag::Item>& items, uint32_t gem) {
  for (const Bag::Item& item : items) {
    if (item->ItemID == gem) return item->Detail->GemDetail->IsLock;
  }
  return 0;
}

void FillPages(net::CSEquipData& data, const std::map<std::array<uint32_t, 3>, uint32_t>& gems,
               const std::vector<Bag::Item>& items) {
  constexpr int32_t kPages = 3, kPlaces = 6;
  data.GemPageCnt = kPages;
  for (int32_t page = 0; page < kPages; ++page) {
    data.GemPageData[page]->GemPageID = page + 1;
    data.GemPageData[page]->GemPageEquipCnt = kPlaces;
    for (int32_t place = 0; place < kPlaces; ++place)
      data.GemPageData[page]->GemPageEquipData[place]->Type = place + 1;
  }
  for (auto [at, id] : gems) {
    net::CSEquipGemData& place = *data.GemPageData[at[0] - 1]->GemPageEquipData[at[1] - 1];
    net::CSEquipInlayGemEntry& entry = *place.GemList[place.GemCnt++];
    entry.OrderID = static_cast<int32_t>(at[2]);
    entry.GemData->ItemID = id;
    entry.GemData->StackCnt = 1;
    entry.GemData->ItemType = static_cast<uint8_t>(ItemType::ITEM_GEM);
    entry.GemData->Detail->GemDetail = MakeRef<net::CSGemDetail>();
    entry.GemData->Detail->GemDetail->IsLock = LockOf(items, id);
  }
}
}  // namespace

// --- the bag

Bag& Bag::Of(GameServer& server) {
  std::shared_ptr<Bag>& bag = server.AskingPlayer().Of<std::shared_ptr<Bag>>();
  if (!bag) bag = std::make_shared<Bag>(server);
  return *bag;
}

Bag::Bag(GameServer& server) : m_server(server) {
  const bool isNewcomer = server.AskingPlayer().IsNewcomer;
  for (auto [id, count] : isNewcomer ? std::span<const Thing>(kThingsOfNewcomer) : kFirstThings) {
    if (KindOf(id) != ItemType::ITEM_ALL) Add(id, count);
  }
  if (isNewcomer) return;
  for (auto [id, level, quality] : kFirstGear) {
    Ptr<const ResDef::EquipConfig> row = ItemTables().GetEquipCfg(id);
    if (!row) continue;
    Item item = Add(id, 1);
    MakeGear(*item, quality);
    item->Detail->EquipDetail->Level = level;
    std::erase(m_items, item);
    m_worn[static_cast<size_t>(row->Type)] = item;
  }
}

uint32_t Bag::Count(uint32_t itemId) const {
  uint32_t count = 0;
  for (const Item& item : m_items) count += item->ItemID == itemId ? item->StackCnt : 0;
  return count;
}

Bag::Item Bag::Add(uint32_t itemId, uint32_t count) {
  auto same =
      std::find_if(m_items.begin(), m_items.end(), [&](const Item& item) { return item->ItemID == itemId; });
  if (KindOf(itemId) != ItemType::ITEM_EQUIP && same != m_items.end()) {
    (*same)->StackCnt += count;
    Changed(*same);
    return *same;
  }
  return AddStack(itemId, count);
}

Bag::Item Bag::AddStack(uint32_t itemId, uint32_t count) {
  ItemType kind = KindOf(itemId);
  Require(kind != ItemType::ITEM_ALL, "there is no such item");
  auto item = MakeRef<net::CSItemData>();
  item->ItemGID = ++m_lastGid;
  item->ItemID = itemId;
  item->StackCnt = kind == ItemType::ITEM_EQUIP ? 1 : count;
  item->ItemType = static_cast<uint8_t>(kind);
  item->CreateTime = m_server.Now();
  if (kind == ItemType::ITEM_GOODS) item->Detail->GoodsDetail = MakeRef<net::CSGoodsDetail>();
  if (kind == ItemType::ITEM_GEM) item->Detail->GemDetail = MakeRef<net::CSGemDetail>();
  if (kind == ItemType::ITEM_FU_WEN) item->Detail->FuWenDetail = MakeRef<net::CSFuWenDetail>();
  if (kind == ItemType::ITEM_EQUIP) MakeGear(*item, 1);
  m_items.push_back(item);
  Changed(item);
  return item;
}

void Bag::Take(uint32_t itemId, uint32_t count) {
  Require(Count(itemId) >= count, "the player hasn't got that much");
  while (count > 0) {
    Item item = *std::find_if(m_items.begin(), m_items.end(), [&](auto& each) { return each->ItemID == itemId; });
    uint32_t part = std::min(count, item->StackCnt);
    item->StackCnt -= part;
    count -= part;
    item->StackCnt == 0 ? Remove(item) : Changed(item);
  }
}

Bag::Item Bag::Find(uint32_t gid) const {
  auto isIt = [&](const Item& item) { return item && item->ItemGID == gid; };
  auto item = std::find_if(m_items.begin(), m_items.end(), isIt);
  if (item != m_items.end()) return *item;
  auto worn = std::find_if(m_worn.begin(), m_worn.end(), isIt);
  return worn != m_worn.end() ? *worn : nullptr;
}
bool Bag::IsWorn(const Item& item) const { return std::find(m_worn.begin(), m_worn.end(), item) != m_worn.end(); }

void Bag::TellWorn() {
  m_server.TellRolePart(RolePart::Equip);
  m_server.TellRolePart(RolePart::MoreAttributes);
}
void Bag::Changed(const Item& item) {
  if (IsWorn(item)) return TellWorn();
  m_changes[item->ItemGID] = item->ItemID;
  m_server.TellRolePart(RolePart::Bag);
}

void Bag::Remove(Item item) {
  std::erase(m_items, item);
  Changed(item);
}

void Bag::Wear(Item item) {
  Item& place = m_worn[static_cast<size_t>(ItemTables().GetEquipCfg(item->ItemID)->Type)];
  Remove(item);
  Item before = std::exchange(place, item);
  TellWorn();
  if (!before) return;
  for (uint32_t stone : PassOn(*before, *item)) Add(stone, 1);
  m_items.push_back(before);
  Changed(before);
}

std::string Bag::Things(bool isWhole) {
  const bool isOld = std::exchange(m_isRestOld, false) || isWhole;
  std::vector<Item> left;  // the message has no room for them
  std::string packed = Packed<net::CSBagData>([&](auto& data) {
    data.IsAll = isWhole;
    data.IsOld = isOld;
    auto add = [&](const Item& item) {
      if (data.ItemCnt == data.ItemData.Max()) return left.push_back(item);
      data.ItemData.Set(static_cast<size_t>(data.ItemCnt++), item);
    };
    if (isWhole) return std::for_each(m_items.begin(), m_items.end(), add), void();
    for (const auto& change : m_changes) {
      auto item =
          std::find_if(m_items.begin(), m_items.end(), [&](auto& each) { return each->ItemGID == change.first; });
      add(item != m_items.end() ? *item : Gone(change.first));
    }
  });
  std::set<uint32_t> changed;
  for (auto [gid, id] : std::exchange(m_changes, {})) changed.insert(id);
  for (const auto& hear : m_server.Of<Deeds>().AfterItems) {
    if (!isWhole) hear(changed);
  }
  const auto tellMore = [this, left, isOld] {
    for (const Item& item : left) m_changes[item->ItemGID] = item->ItemID;
    m_isRestOld = isOld;
    m_server.TellRolePart(RolePart::Bag);
  };
  if (!left.empty()) m_server.Later(0, tellMore);
  return packed;
}

uint32_t Bag::Strength() const {
  std::map<int32_t, float> worth;
  for (const Item& item : m_worn) {
    if (item) AddWorth(*item, worth);
  }
  return StrengthOf(worth);
}

std::string Bag::Gear() {
  return Packed<net::CSEquipData>([&](auto& data) {
    data.IsOpen = 1;
    data.DailyQiHunNum = OreOfToday();
    data.UsingPageID = GemPage;
    for (const Item& item : m_worn) {
      if (item) data.EquipList.Set(static_cast<size_t>(data.EquipCnt++), item);
    }
    data.FightVal = Strength();
    FillPages(data, Gems, m_items);
  });
}

uint32_t& Bag::OreOfToday() {
  uint32_t today = m_server.Today();
  if (std::exchange(m_oreDay, today) != today) m_oreOfToday = 0;
  return m_oreOfToday;
}

uint32_t& Bag::Gained(uint32_t currencyType) {
  const uint32_t now = m_server.Now();
  const uint32_t since = currencyType == kScoreOfTeamPass ? GameServer::WeekOf(now) : GameServer::DayOf(now);
  Gain& gain = m_gained[currencyType];
  if (std::exchange(gain.Since, since) != since) gain.Count = 0;
  return gain.Count;
}

// --- giving and taking

Ptr<const ResDef::PlayerExpConfig> LevelRow(uint32_t level) {
  static ResDictionary<uint32_t, ResDef::PlayerExpConfig> levels{&ResDef::PlayerExpConfig::Level};
  return levels.TryGetValue(level, kSilent);
}

uint32_t ItemsOf(GameServer& server, uint32_t itemId) { return Bag::Of(server).Count(itemId); }
void GiveItems(GameServer& server, uint32_t itemId, int32_t count) {
  if (count > 0) Bag::Of(server).Add(itemId, static_cast<uint32_t>(count));
  if (count < 0) Bag::Of(server).Take(itemId, static_cast<uint32_t>(-count));
}

uint32_t MoneyOf(GameServer& server, uint32_t currencyType) {
  const auto& money = server.AskingPlayer().Money;
  auto found = money.find(currencyType);
  return found == money.end() ? 0 : found->second;
}
void GiveMoney(GameServer& server, uint32_t currencyType, int32_t count) {
  int64_t left = int64_t{MoneyOf(server, currencyType)} + count;
  Require(left >= 0, "the player hasn't got that much");
  server.AskingPlayer().Money[currencyType] = static_cast<uint32_t>(left);
  if (count > 0) Bag::Of(server).Gained(currencyType) += static_cast<uint32_t>(count);
  currencyType <= kLastOfBase ? server.TellRole() : TellMoney(server);
  if (currencyType == kExperience) GrowUp(server);
}

void AddReward(net::CSBootyAwardList& list, uint32_t type, uint32_t id, uint32_t count) {
  if (count == 0) return;
  net::CSBootyAwardItem& reward = *list.AwardItem[static_cast<size_t>(list.AwardItemCnt++)];
  reward.AwardItemType = static_cast<int32_t>(type);
  reward.AwardItemID = static_cast<int32_t>(id);
  reward.AwardItemCnt = static_cast<int32_t>(count);
}

// Adds a piece of gear whose quality the tables fix. False: the row brings something else.
static bool AddFixedGear(net::CSBootyAwardList& list, const ResDef::BootyConfig& row) {
  using enum ResDef::BootyItemType;
  if (row.ItemType != static_cast<int32_t>(BOOTY_ITEM_TYPE_FIX_ATTR_EQUIP)) return false;
  const auto fixed = Known(ItemTables().GetEquipBootyCfg(static_cast<uint32_t>(row.ItemID)), "no such gear");
  AddReward(list, static_cast<uint32_t>(BOOTY_ITEM_TYPE_EQUIP), static_cast<uint32_t>(fixed->EquipID), 1);
  net::CSBootyAwardItem& added = *list.AwardItem[static_cast<size_t>(list.AwardItemCnt - 1)];
  added.AwardItemParam[0] = added.AwardItemRunParam[0] = static_cast<int32_t>(fixed->EquipQuality);
  added.AwardItemRunParam[1] = static_cast<int32_t>(fixed->EquipPrefix);
  return true;
}

void AddRewards(net::CSBootyAwardList& list, const std::vector<Reward>& rewards) {
  for (const Reward& reward : rewards) AddReward(list, reward);
}
void AddRewards(net::CSBootyAwardList& list, uint32_t bootyId) {
  for (auto row : BootyConfigMgr::Instance().GetBootyConfigByBootyID(bootyId)) {
    if (AddFixedGear(list, *row)) continue;
    AddReward(list, static_cast<uint32_t>(row->ItemType), static_cast<uint32_t>(row->ItemID),
              static_cast<uint32_t>(row->ItemCnt));
  }
}

void AddUpReward(net::CSBootyAwardList& list, uint32_t type, uint32_t id, uint32_t count) {
  for (int32_t i = 0; i < list.AwardItemCnt; ++i) {
    net::CSBootyAwardItem& reward = *list.AwardItem[static_cast<size_t>(i)];
    if (reward.AwardItemType != static_cast<int32_t>(type) || reward.AwardItemID != static_cast<int32_t>(id))
      continue;
    reward.AwardItemCnt += static_cast<int32_t>(count);
    return;
  }
  AddReward(list, type, id, count);
}
void AddUpRewards(net::CSBootyAwardList& list, uint32_t bootyId) {
  for (auto row : BootyConfigMgr::Instance().GetBootyConfigByBootyID(bootyId)) {
    if (AddFixedGear(list, *row)) continue;
    AddUpReward(list, static_cast<uint32_t>(row->ItemType), static_cast<uint32_t>(row->ItemID),
                static_cast<uint32_t>(row->ItemCnt));
  }
}
void AddUpRewards(net::CSBootyAwardList& list, const net::CSBootyAwardList& more) {
  for (int32_t i = 0; i < more.AwardItemCnt; ++i) {
    const net::CSBootyAwardItem& reward = *more.AwardItem[static_cast<size_t>(i)];
    AddUpReward(list, static_cast<uint32_t>(reward.AwardItemType), static_cast<uint32_t>(reward.AwardItemID),
                static_cast<uint32_t>(reward.AwardItemCnt));
  }
}

void GiveRewards(GameServer& server, const net::CSBootyAwardList& rewards) {
  const auto& others = server.Of<OtherRewards>().Give;
  for (int32_t i = 0; i < rewards.AwardItemCnt; ++i) {
    const net::CSBootyAwardItem& reward = *rewards.AwardItem[static_cast<size_t>(i)];
    auto id = static_cast<uint32_t>(reward.AwardItemID);
    auto currency = ItemTables().GetCurrencyTypeCfgByBootyItemType(reward.AwardItemType);
    if (auto giver = others.find(static_cast<uint32_t>(reward.AwardItemType)); giver != others.end()) {
      giver->second(id, static_cast<uint32_t>(reward.AwardItemCnt));
    } else if (currency) {
      GiveMoney(server, currency->CurrencyType, reward.AwardItemCnt);
    } else if (KindOf(id) == ItemType::ITEM_EQUIP && reward.AwardItemRunParam[0] != 0) {
      MakeGear(*Bag::Of(server).Add(id, 1), reward.AwardItemRunParam[0], reward.AwardItemRunParam[1]);
    } else if (KindOf(id) != ItemType::ITEM_ALL) {
      GiveItems(server, id, reward.AwardItemCnt);
    }
  }
}

void GiveAndShow(GameServer& server, const net::CSBootyAwardList& rewards) {
  GiveRewards(server, rewards);
  Tell<net::CSBootyNotifyRes>(server, [&](auto& notify) { rewards.CopyTo(notify.BootyList); });
}

bool MailLeft(GameServer& server, const std::string& of, const net::CSBootyAwardList& left) {
  if (left.AwardItemCnt == 0) return false;
  server.SendMail(of + "：剩余奖励", left);
  return true;
}

void Pay(GameServer& server, const Cost& cost) {
  RefuseUnless(MoneyOf(server, cost.MoneyType) >= cost.Money, kNoMoney);
  RefuseUnless(ItemsOf(server, cost.Item) >= cost.Items, kNoItems);
  if (cost.Money != 0) GiveMoney(server, cost.MoneyType, -static_cast<int32_t>(cost.Money));
  if (cost.Items != 0) GiveItems(server, cost.Item, -static_cast<int32_t>(cost.Items));
  for (const auto& hear : server.Of<Deeds>().AfterSpending) hear(cost.MoneyType, cost.Money);
}
void PayWithDiamonds(GameServer& server, uint32_t item, uint32_t count, uint32_t diamondsEach) {
  const uint32_t owned = std::min(ItemsOf(server, item), count);
  Pay(server, {.MoneyType = kDiamonds, .Money = diamondsEach * (count - owned), .Item = item, .Items = owned});
}
Cost LadderPrice(int32_t ladder, int32_t time) {
  const auto price = Known(LadderPriceCfgMgr::Instance().GetLadderPriceCfg(ladder, time), "it has no price");
  return {static_cast<uint32_t>(price->CurrencyType), static_cast<uint32_t>(price->CurrencyNum)};
}

void TellMoney(GameServer& server) {
  Tell<net::CSNotifyCurrencyData>(server, [&](auto& notify) {
    for (auto [type, value] : server.AskingPlayer().Money) {
      if (type <= kLastOfBase) continue;
      net::CSCurrencyDataEntry& entry = *notify.CurrencyList[notify.CurrencyCnt++];
      entry.CurrencyType = type;
      entry.CurrencyValue = value;
      entry.AddValue = Bag::Of(server).Gained(type);
    }
  });
}
}  // namespace stand_in
