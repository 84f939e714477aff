// The shops: lists of goods that are bought for currencies, and refreshed each day or for a price; gold, stamina,
// and items that are bought where they are missing.
#include "config/rows/shop.h"
#include "config/rows/farm.h"
#include "config/rows/function.h"
#include "config/rows/param.h"
#include "game/tables/home_config_mgr.h"
#include "game/tables/shop_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/result.h"
#include "proto/role_data.h"
#include "proto/shop.h"
#include "tools/stand_in_server/adverts.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/days.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/farm.h"
#include "tools/stand_in_server/messages.h"

using ResDef::FuncType;

namespace stand_in {
namespace {
constexpr uint32_t kNoRefresh = 21001248, kTooOften = 21001234;

constexpr int32_t kStaminaPrices[] = {40, 80, 120, 160, 200};

// Goods for things that the player hasn't got yet wait until their function is open.
using enum FuncType;
constexpr FuncType kForAll{},
    kForGuns = FUNC_TYPE_GUN, kForGems = FUNC_TYPE_GEM, kForClothes = FUNC_TYPE_FASHION, kForPets = FUNC_TYPE_PET,
    kForTalents = FUNC_TYPE_CHARACTER_TALENT, kForAwakening = FUNC_TYPE_EQUIP_UP_STAR,
    kForPlantWeapons = FUNC_TYPE_PLANT_EXCLUSIVE, kForRunes = FUNC_TYPE_FU_WEN, kForSpells = FUNC_TYPE_AO_SHU,
    kForBeasts = FUNC_TYPE_SHENGWU, kForTransformations = FUNC_TYPE_BIANSHEN,
    kForNewPlants = FUNC_TYPE_DRAW_UP_BOX;

struct ShopGoods {
  uint32_t Id, Shop;  // ShopType
  uint32_t Item, Count;
  uint32_t Money, Price;  // 0: free
  int32_t Limit;
  int32_t Discount = 0;  // in tenths of the price
  FuncType For = kForAll;
  uint32_t Deal = 0;   // 1: the goods come when the shop is refreshed, and go with the next time
  int32_t Advert = 0;  // AdType: they are only for who watches such an advert, which is worth the price
};
constexpr ShopGoods kShopGoods[] = {
    {101, 1, 3001, 5, kGold, 0, 1},
    {102, 1, 3010, 1, kDiamonds, 14, 1, 7},
    {103, 1, 2107, 20, kDiamonds, 60, 2},
    {119, 1, 3001, 20, kGold, 300, 200},
    {108, 1, 2101, 10, kGold, 80, 10},
    {133, 1, 2102, 10, kGold, 80, 10},
    {134, 1, 2103, 10, kGold, 80, 10},
    {135, 1, 2104, 10, kGold, 120, 10},
    {136, 1, 2105, 10, kGold, 120, 10},
    {137, 1, 2106, 10, kGold, 120, 10},
    {104, 1, 3002, 10, kGold, 150, 3},
    {105, 1, 3003, 3, kDiamonds, 30, 1, 5},
    {106, 1, 3009, 1, kGold, 150, 1},
    {107, 1, 3908, 1, kDiamonds, 120, 1},
    {109, 1, 3004, 1, kDiamonds, 18, 1, 9, kForNewPlants},
    {139, 1, 3006, 5, kGold, 200, 1, 0, kForPets, 0, 6},
    {110, 1, 3006, 10, kGold, 400, 2, 0, kForPets},
    {111, 1, 3221, 10, kGold, 200, 3, 0, kForGuns},
    {112, 1, 3211, 5, kGold, 350, 3, 0, kForPlantWeapons},
    {113, 1, 3554, 5, kGold, 250, 3, 0, kForTransformations},
    {114, 1, 3601, 5, kGold, 220, 3, 0, kForBeasts},
    {115, 1, 3611, 5, kGold, 180, 2, 0, kForBeasts},
    {116, 1, 3012, 1, kDiamonds, 20, 2},
    {138, 1, 3016, 1, kDiamonds, 25, 2},
    {117, 1, 3101, 1, kDiamonds, 80, 1, 0, kForClothes},
    {118, 1, 3102, 1, kDiamonds, 85, 1, 0, kForGuns},
    {121, 1, 3001, 20, kGold, 300, 10, 0, kForAll, 1},
    {122, 1, 3015, 10, kGold, 300, 2, 0, kForTalents, 1},
    {123, 1, 2108, 20, kDiamonds, 60, 2, 0, kForAll, 1},
    {124, 1, 3003, 5, kDiamonds, 50, 1, 5, kForAll, 1},
    {125, 1, 3401, 10, kGold, 250, 3, 0, kForSpells, 1},
    {126, 1, 3041, 20, kGold, 300, 2, 0, kForRunes, 1},
    {127, 1, 2104, 10, kGold, 120, 5, 0, kForAll, 1},
    {128, 1, 3013, 3, kGold, 400, 2, 0, kForAwakening, 1},
    {129, 1, 3012, 2, kDiamonds, 36, 1, 9, kForAll, 1},
    {130, 1, 5201, 1, kGold, 200, 3, 0, kForGems, 1},
    {131, 1, 3908, 1, kDiamonds, 110, 1, 0, kForAll, 1},
    {132, 1, 3801, 1, kDiamonds, 18, 1, 9, kForBeasts, 1},
    {401, 4, 3001, 10, 9, 20, 10},
    {402, 4, 3003, 1, 9, 50, 3},
    {403, 4, 3002, 10, 9, 30, 10},
    {404, 4, 3908, 1, 9, 120, 5},
    {801, 8, 3002, 10, 12, 30, 5},
    {802, 8, 2111, 5, 12, 60, 2},
    {1001, 10, 3301, 5, 20, 0, 1},
    {1002, 10, 3302, 3, 20, 30, 5},
    {1003, 10, 3303, 3, 20, 40, 5},
    {1004, 10, 3306, 2, 20, 80, 3},
    {1005, 10, 3321, 3, 20, 30, 5},
    {1006, 10, 3335, 2, 20, 20, 10},
    {1007, 10, 3331, 1, 20, 60, 3},
    {1008, 10, 3332, 1, 3, 20, 3},
    {1009, 10, 3304, 3, 20, 35, 5},
    {1010, 10, 3305, 3, 20, 45, 5},
    {1011, 10, 3307, 1, 20, 20, 3},
    {1012, 10, 3308, 1, 20, 30, 2},
    {1013, 10, 3322, 2, 20, 45, 5},
    {1014, 10, 3323, 2, 20, 70, 3},
    {1015, 10, 3333, 1, 20, 55, 3},
    {1016, 10, 3334, 1, 20, 65, 3},
    {1017, 10, 3336, 2, 20, 25, 10},
    {1018, 10, 3351, 5, 20, 100, 3},
    {1019, 10, 3302, 3, 20, 30, 1, 0, kForAll, 0, 58},
    {1101, 11, 3362, 1, 20, 1500, 1},
    {1102, 11, 3364, 1, 20, 600, 1},
    {1103, 11, 3367, 1, 20, 800, 1},
    {1104, 11, 3369, 1, 20, 600, 1},
    {1105, 11, 3371, 1, 20, 400, 1},
    {1106, 11, 3373, 1, 20, 300, 1},
    {1107, 11, 3374, 1, 20, 300, 1},
    {1201, 12, 3004, 1, 18, 40, 2},
    {1202, 12, 3001, 10, 18, 20, 20},
    {1203, 12, 3003, 1, 18, 30, 5},
    {1204, 12, 3908, 1, 18, 120, 10},
    {1301, 13, 3908, 1, 23, 100, 3},
    {1302, 13, 3001, 10, 23, 20, 10},
    {1303, 13, 3003, 1, 23, 30, 5},
    {1401, 14, 3001, 10, 22, 30, 5},
    {1402, 14, 3004, 1, 22, 40, 2, 0, kForNewPlants},
    {1403, 14, 3908, 1, 22, 120, 1},
    {1404, 14, 3003, 1, 22, 40, 3},
    {1501, 15, 3009, 1, 24, 40, 5},
    {1502, 15, 3001, 5, 24, 0, 1},
    {1511, 15, 3003, 1, 24, 50, 3, 0, kForAll, 1},
    {1512, 15, 3002, 20, 24, 30, 5, 0, kForAll, 1},
};
// Items that a window sells for diamonds when they are missing.
struct OnTheSpot {
  uint32_t Item, Limit;
  int32_t Price;
};
constexpr uint32_t kForBreakthroughs = 3701, kForHatching = 3803;
constexpr OnTheSpot kOnTheSpot[] = {
    {3001, 50, 2}, {3002, 50, 2}, {3003, 10, 20}, {kForBreakthroughs, 20, 10}, {kForHatching, 50, 10}};
constexpr uint32_t kRefreshes = 3;  // a day
constexpr uint32_t kRefreshPrice = 20;

// Limits of goods begin anew each day in the first two shops, in others each week. But nobody needs a decoration
// twice.
constexpr uint32_t kDailyGoods = 1, kSeeds = 10, kDecorations = 11, kEndless = 15;
bool IsDaily(uint32_t shop) { return shop == kDailyGoods || shop == kSeeds; }

struct Shelf {
  uint32_t Deal = 0;                  // ShopGoods::Deal of the goods that lie there
  std::map<uint32_t, int32_t> Goods;  // how often the player has bought each, by number
};
using Shelves = std::map<uint32_t, Shelf>;  // by shop
struct BoughtToday {
  std::map<uint32_t, uint32_t> Spot;       // by item
  std::map<int32_t, uint32_t> Gold;        // by row
  std::map<uint32_t, uint32_t> Refreshes;  // by shop
};

class Shops {
 public:
  explicit Shops(GameServer& server) : m_server(server), m_week(GameServer::WeekOf(server.Now())) {}

  void Fill(uint32_t shop, net::CSGetShopItemRes& list) {
    list.ShopType = static_cast<uint8_t>(shop);
    list.RefreshTime = IsDaily(shop) ? m_server.Midnight() : m_server.Monday();
    for (const ShopGoods& goods : kShopGoods) {
      if (goods.Shop != shop || !IsOffered(goods)) continue;
      net::CSOneShopItemData& item = *list.ShopItemList[static_cast<size_t>(list.ShopItemCount++)];
      item.ShopID = goods.Id;
      item.BootyID = item.SortID = static_cast<int32_t>(goods.Id);
      item.BootyItem->AwardItemType = kItem;
      item.BootyItem->AwardItemID = static_cast<int32_t>(goods.Item);
      item.BootyItem->AwardItemCnt = static_cast<int32_t>(goods.Count);
      item.CurrencyType = static_cast<int32_t>(goods.Money);
      item.CurrencyNum = static_cast<int32_t>(goods.Price);
      item.Discount = goods.Discount;
      item.limitCnt = goods.Limit;
      item.BuyCount = ShelfOf(shop).Goods[goods.Id];
      item.IsBuy = item.BuyCount >= goods.Limit;
      item.IsAd = goods.Advert != 0;
      if (auto lock = LockOf(goods))
        list.NotBuyShopItemList.Set(static_cast<size_t>(list.NotBuyShopItemCount++), lock);
    }
  }
  void Tell(uint32_t shop) {
    stand_in::Tell<net::CSGetShopItemRes>(m_server, [&](auto& list) { Fill(shop, list); });
  }
  void TellGoods() {
    std::set<uint32_t> all;
    for (const ShopGoods& goods : kShopGoods) all.insert(goods.Shop);
    for (uint32_t shop : all) Tell(shop);
  }
  void TellRefreshes(uint32_t shop) {
    stand_in::Tell<net::CSShopRefreshItemNumNotify>(m_server, [&](auto& told) {
      told.ShopType = static_cast<uint8_t>(shop);
      told.Count = kRefreshes - m_today.Mine().Refreshes[shop];
      told.NextMoneyType = kDiamonds;
      told.NextMoney = kRefreshPrice;
    });
  }

  void Buy(const net::CSBuyShopItemReq& asked, net::CSBootyAwardList& rewards) {
    const auto id = static_cast<uint32_t>(asked.ShopID);
    const ShopGoods& goods = Known(kShopGoods, id, &ShopGoods::Id, "there are no such goods");
    Require(asked.BuyNum > 0, "nothing is bought");
    Require(goods.Advert == 0, "these are for an advert");
    RefuseUnless(IsOffered(goods), kSoldOut);
    RefuseUnless(!LockOf(goods), kTooLow);
    int32_t& bought = ShelfOf(goods.Shop).Goods[goods.Id];
    RefuseUnless(bought + asked.BuyNum <= goods.Limit, kSoldOut);
    const auto times = static_cast<uint32_t>(asked.BuyNum);
    Pay(m_server, {.MoneyType = goods.Money, .Money = goods.Price * times});
    bought += asked.BuyNum;
    AddReward(rewards, kItem, goods.Item, goods.Count * times);
    GiveRewards(m_server, rewards);
    Tell(goods.Shop);
  }
  void GiveForAdvert(const ShopGoods& goods, net::CSBootyAwardList& rewards) {
    int32_t& taken = ShelfOf(goods.Shop).Goods[goods.Id];
    if (!IsOffered(goods) || LockOf(goods) || taken >= goods.Limit) return;
    ++taken;
    AddReward(rewards, kItem, goods.Item, goods.Count);
    Tell(goods.Shop);
  }
  void Refresh(uint32_t shop) {
    RefuseUnless(m_today.Mine().Refreshes[shop] < kRefreshes, kNoRefresh);
    Pay(m_server, {.MoneyType = kDiamonds, .Money = kRefreshPrice});
    ++m_today.Mine().Refreshes[shop];
    PutOthers(shop);
    TellRefreshes(shop);
  }
  void PutOthers(uint32_t shop) {
    Shelf& shelf = ShelfOf(shop);
    shelf = {.Deal = 1 - shelf.Deal, .Goods = {}};
    Tell(shop);
  }

  void TellGold() {
    stand_in::Tell<net::CSNotifyGoldShopData>(m_server, [&](auto& told) {
      for (const auto& row : ShopConfigMgr::Instance().GetShopCfg()) {
        net::CsGoldShopItemData& item = *told.ShopItemList[static_cast<size_t>(told.ShopItemCount++)];
        item.GoldID = static_cast<uint32_t>(row->GoldID);
        item.BuyCount = item.DailyBuyCount = static_cast<uint16_t>(m_today.Mine().Gold[row->GoldID]);
      }
    });
  }
  void BuyGold(int32_t id, net::CSBootyAwardList& rewards) {
    const auto row = Known(ShopConfigMgr::Instance().GetShopConfig(id), "there is no such gold");
    const bool isCheaper = m_today.Mine().Gold[id] == 0 && row->FirstBuyCurrencyNum != 0;
    const int32_t price = isCheaper ? row->FirstBuyCurrencyNum : row->CurrencyNum;
    const Cost cost{static_cast<uint32_t>(row->CurrencyType), static_cast<uint32_t>(price)};
    Pay(m_server, cost);
    ++m_today.Mine().Gold[id];
    AddReward(rewards, kGold, 0, static_cast<uint32_t>(row->ShopCurrencyNum));
    GiveRewards(m_server, rewards);
    TellGold();
  }

  void TellOnTheSpot() {
    stand_in::Tell<net::CSQuickBuyConfigNotify>(m_server, [&](auto& told) {
      for (const OnTheSpot& each : kOnTheSpot) {
        net::CSQuickBuyConfigEntry& entry = *told.ConfigList[told.CfgNum++];
        entry.ItemID = each.Item;
        entry.limitCnt = each.Limit;
        entry.CurrencyType = kDiamonds;
        entry.CurrencyNum = each.Price;
      }
    });
    TellBoughtOnTheSpot();
  }
  void TellBoughtOnTheSpot() {
    stand_in::Tell<net::CSQuickBuyData>(m_server, [&](auto& told) {
      for (auto [item, count] : m_today.Mine().Spot) {
        told.BuyedItemList[told.Num]->ItemID = item;
        told.BuyedItemList[told.Num++]->BuyedCnt = count;
      }
    });
  }
  void BuyOnTheSpot(const net::CSQuickBuyReq& asked, net::CSBootyAwardList& rewards) {
    const OnTheSpot& offer = Known(kOnTheSpot, asked.ItemID, &OnTheSpot::Item, "this isn't sold on the spot");
    Require(asked.Cnt > 0, "nothing is bought");
    uint32_t& bought = m_today.Mine().Spot[asked.ItemID];
    RefuseUnless(bought + asked.Cnt <= offer.Limit, kSoldOut);
    const Cost cost{kDiamonds, static_cast<uint32_t>(offer.Price) * asked.Cnt};
    Pay(m_server, cost);
    bought += asked.Cnt;
    AddReward(rewards, kItem, asked.ItemID, asked.Cnt);
    GiveRewards(m_server, rewards);
    TellBoughtOnTheSpot();
  }

  // Stamina is cheaper than in the table, until the sale is over.
  void TellStaminaPrices() {
    stand_in::Tell<net::CSNotifyLadderPriceConfig>(m_server, [](auto& told) {
      for (const int32_t price : kStaminaPrices) {
        net::CSLadderPriceCfgEntry& entry = *told.List[told.Cnt++];
        entry.PriceID = ParamConfigMgr::Instance().GetIntParam(FuncIdDef::BuyStmaLadderPrice);
        entry.Num = static_cast<int32_t>(told.Cnt);
        entry.CurrencyType = kDiamonds;
        entry.CurrencyNum = price;
      }
    });
  }
  // Each purchase of stamina on a day costs more.
  void BuyStamina() {
    const auto param = [](FuncIdDef id) { return ParamConfigMgr::Instance().GetIntParam(id); };
    uint32_t& bought = m_server.AskingPlayer().StaminaBought;
    RefuseUnless(static_cast<int32_t>(bought) < param(FuncIdDef::DailyBuyStmaNum), kTooOften);
    const int32_t price = kStaminaPrices[std::min<size_t>(bought, std::size(kStaminaPrices) - 1)];
    const Cost cost{kDiamonds, static_cast<uint32_t>(price)};
    Pay(m_server, cost);
    ++bought;
    GiveMoney(m_server, kStamina, param(FuncIdDef::BuyStmaNum));
    m_server.TellRole();
  }

  void NewDay() {
    const uint32_t week = GameServer::WeekOf(m_server.Now());
    const bool isNewWeek = std::exchange(m_week, week) != week;
    for (auto& [uin, shelves] : m_shelves) {
      std::erase_if(shelves, [=](const auto& each) {
        return IsDaily(each.first) || (isNewWeek && each.first != kDecorations);
      });
    }
  }

 private:
  Shelf& ShelfOf(uint32_t shop) { return m_shelves[m_server.Asking()][shop]; }
  // What the player still lacks, as long as he couldn't use these goods or sow these seeds. None: he can buy them.
  Ref<net::CSOneShopNotBuyItemData> LockOf(const ShopGoods& goods) {
    auto lock = MakeRef<net::CSOneShopNotBuyItemData>();
    lock->ShopID = goods.Id;
    if (goods.For != kForAll)
      lock->RequiredLevel = static_cast<int32_t>(m_server.Functions().at(static_cast<uint32_t>(goods.For)));
    for (const auto& seed : HomeTables().GetSeedList()) {
      if (seed->ItemID != static_cast<int32_t>(goods.Item)) continue;
      using enum ResDef::FarmSeedUnlockType;
      const auto needed = static_cast<ResDef::FarmSeedUnlockType>(seed->FarmSeedUnlockType);
      if (needed == CROP_UNLOCK_TYPE_LEVEL) lock->RequiredLevel = seed->UnlockParam[0];
      if (needed == CROP_UNLOCK_TYPE_HOME_LV) lock->RequiredFarmLevel = seed->UnlockParam[0];
    }
    const bool isOpen = lock->RequiredLevel <= m_server.AskingPlayer().Level &&
                        (lock->RequiredFarmLevel == 0 || lock->RequiredFarmLevel <= Farm::Of(m_server).Level());
    return isOpen ? nullptr : lock;
  }
  bool IsOffered(const ShopGoods& goods) { return goods.Deal == ShelfOf(goods.Shop).Deal; }

  GameServer& m_server;
  uint32_t m_week;
  std::map<uint32_t, Shelves> m_shelves;  // by account
  OfDay<BoughtToday> m_today{m_server};
};
}  // namespace

void Page_shop(GameServer& server) {
  auto shops = std::make_shared<Shops>(server);
  server.EachDay([=] {
    shops->TellGoods();
    shops->TellGold();
    shops->TellOnTheSpot();
    shops->TellStaminaPrices();
    for (uint32_t shop : {kDailyGoods, kEndless}) shops->TellRefreshes(shop);
  });
  server.OnLevel([=] { shops->TellGoods(); });  // it unlocks some
  server.Of<Deeds>().AfterFarmLevel.push_back([=] { shops->Tell(kSeeds); });
  server.OnNewDay([=] { shops->NewDay(); });
  for (const auto& [advert, shop] : {std::pair(7, kDailyGoods), std::pair(59, kEndless)}) {
    server.Of<AdvertGifts>().Give[advert] = [=, shop = shop](auto&, auto&) { shops->PutOthers(shop); };
  }
  for (const ShopGoods& goods : kShopGoods) {
    if (goods.Advert == 0) continue;
    server.Of<AdvertGifts>().Give[goods.Advert] = [=, &goods](auto&, auto& rewards) {
      shops->GiveForAdvert(goods, rewards);
    };
  }
  Answer<net::CSGetShopItemReq, net::CSGetShopItemRes>(
      server, [=](const auto& asked, auto& reply) { shops->Fill(asked.ShopType, reply); });
  Answer<net::CSBuyShopItemReq, net::CSBuyShopItemRes>(
      server, [=](const auto& asked, auto& reply) { shops->Buy(asked, *reply.BootyList); });
  Answer<net::CSShopRefreshItemReq, net::CSShopRefreshItemRes>(
      server, [=](const auto& asked, auto&) { shops->Refresh(asked.ShopType); });
  Answer<net::CSBuyGoldReq, net::CSBuyGoldRes>(
      server, [=](const auto& asked, auto& reply) { shops->BuyGold(asked.GoldID, *reply.BootyList); });
  Answer<net::CSBuyStmaReq, net::CSBuyStmaRes>(server, [=](const auto&, auto&) { shops->BuyStamina(); });
  Answer<net::CSQuickBuyReq, net::CSQuickBuyRes>(
      server, [=](const auto& asked, auto& reply) { shops->BuyOnTheSpot(asked, *reply.BootyList); });
  // Gives as much gold for each diamond as the smallest pack has.
  Answer<net::CSQuickBuyGoldReq, net::CSQuickBuyGoldRes>(server, [&](const auto& asked, auto& reply) {
    const auto& pack = *ShopConfigMgr::Instance().GetShopCfg()[0];
    Require(asked.Diamond > 0, "nothing is paid");
    Pay(server, {.MoneyType = kDiamonds, .Money = static_cast<uint32_t>(asked.Diamond)});
    reply.Gold = asked.Diamond * pack.ShopCurrencyNum / pack.CurrencyNum;
    GiveMoney(server, kGold, reply.Gold);
  });
}

}  // namespace stand_in
