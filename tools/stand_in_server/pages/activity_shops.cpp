// The shops of activities: each has a few goods, which cost items or a currency, and each can be bought so often.
#include "proto/chain_gift.h"
#include "proto/result.h"
#include "proto/shop.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/runs.h"
#include "tools/stand_in_server/wheel.h"

namespace stand_in {
namespace {
constexpr int32_t kStarShop = 158, kSquareShop = 126, kFestivalShop = 152, kFashionShop = 188, kCobrandShop = 200;
constexpr int32_t kShops[] = {kStarShop, kSquareShop, kFestivalShop, kFashionShop, kCobrandShop};
constexpr uint32_t kStones = 15;  // a currency

struct ActivityGoods {
  int32_t Activity;
  uint32_t Id, Item, Count;
  uint32_t Cost, Price;  // the item to pay with, and how many
  uint32_t Most;
  bool IsForMoney = false;  // then Cost is a currency
};
constexpr ActivityGoods kActivityGoods[] = {
    {kStarShop, 1, 3811, 1, kStarlight, 5, 5},        {kStarShop, 2, 3801, 1, kStarlight, 3, 10},
    {kStarShop, 3, 3908, 1, kStarlight, 12, 3},       {kStarShop, 4, 3003, 2, kStarlight, 6, 10},
    {kStarShop, 5, 3001, 10, kStarlight, 2, 20},      {kStarShop, 6, 3002, 10, kStarlight, 2, 20},
    {kSquareShop, 1, 3821, 2, kStones, 0, 1, true},  // free turns of its wheel
    {kSquareShop, 2, 3909, 1, kStones, 60, 1, true},  {kSquareShop, 3, 3908, 1, kStones, 15, 5, true},
    {kSquareShop, 4, 3802, 1, kStones, 4, 10, true},  {kSquareShop, 5, 3003, 2, kStones, 6, 10, true},
    {kSquareShop, 6, 3004, 1, kStones, 4, 10, true},  {kSquareShop, 7, 3001, 5, kStones, 1, 20, true},
    {kFestivalShop, 1, 3001, 5, kBadge, 0, 1},  // free
    {kFestivalShop, 2, 3909, 1, kBadge, 60, 1},       {kFestivalShop, 3, 3802, 1, kBadge, 4, 10},
    {kFestivalShop, 4, 3003, 2, kBadge, 6, 10},       {kFestivalShop, 5, 3002, 5, kBadge, 1, 20},
    {kFashionShop, 1, 3001, 5, kBadge, 0, 1},  // free
    {kFashionShop, 2, 3101, 1, kBadge, 12, 3},        {kFashionShop, 3, 3802, 1, kBadge, 4, 10},
    {kFashionShop, 4, 3003, 2, kBadge, 6, 10},        {kFashionShop, 5, 3002, 5, kBadge, 1, 20},
    {kCobrandShop, 1, 3001, 5, kGold, 0, 1, true},  // free
    {kCobrandShop, 2, 3907, 1, kGold, 6000, 1, true}, {kCobrandShop, 3, 3802, 1, kGold, 200, 10, true},
    {kCobrandShop, 4, 3003, 2, kGold, 400, 10, true}, {kCobrandShop, 5, 3002, 5, kGold, 75, 20, true},
};

class ActivityShops {
 public:
  explicit ActivityShops(GameServer& server) : m_server(server) {
    for (int32_t activity : kShops) m_bought.try_emplace(activity, server, static_cast<uint32_t>(activity));
  }

  void Enter(int32_t activity) {
    stand_in::Tell<net::CSNotifyActivityShopCfg>(m_server, [activity](auto& told) {
      told.ActivityType = activity;
      for (const ActivityGoods& goods : kActivityGoods) {
        if (goods.Activity == activity) FillEntry(*told.ShopCfgList[told.ShopCfgCnt++], goods);
      }
    });
    TellBought(activity);
  }
  void Buy(const net::CSActivityShopBuyReq& asked, net::CSBootyAwardList& rewards) {
    const auto goods = std::find_if(
        std::begin(kActivityGoods), std::end(kActivityGoods),
        [&](const ActivityGoods& each) { return each.Activity == asked.ActivityType && each.Id == asked.GoodID; });
    Require(goods != std::end(kActivityGoods) && asked.BuyCnt > 0, "there are no such goods");
    RefuseUnless(m_server.IsOpen(static_cast<uint32_t>(goods->Activity)), kIsOver);
    uint32_t& bought = m_bought.at(goods->Activity).Mine()[goods->Id];
    RefuseUnless(asked.BuyCnt <= goods->Most - bought, kSoldOut);
    const uint32_t price = goods->Price * asked.BuyCnt;
    const Cost cost = goods->IsForMoney ? Cost{.MoneyType = goods->Cost, .Money = price}
                                        : Cost{.Item = goods->Cost, .Items = price};
    Pay(m_server, cost);
    bought += asked.BuyCnt;
    AddReward(rewards, kItem, goods->Item, goods->Count * asked.BuyCnt);
    GiveRewards(m_server, rewards);
    TellBought(goods->Activity);
  }

 private:
  static void FillEntry(net::CSActivityShopCfgEntry& entry, const ActivityGoods& goods) {
    entry.GoodID = entry.SortNum = goods.Id;
    entry.BuyCntMax = goods.Most;
    entry.CostType = goods.IsForMoney ? 1 : 2;
    (goods.IsForMoney ? entry.CostMoneyType : entry.CostItemID) = goods.Cost;
    (goods.IsForMoney ? entry.CostMoneyCnt : entry.CostItemNum) = goods.Price;
    AddReward(*entry.BootyAwardList, kItem, goods.Item, goods.Count);
  }
  void TellBought(int32_t activity) {
    stand_in::Tell<net::CSNotifyActivityShopData>(m_server, [&](auto& told) {
      told.ActivityType = activity;
      for (const auto& [goods, count] : m_bought.at(activity).Mine()) {
        net::CSActivityShopEntry& entry = *told.ShopDataList[told.ShopDataCnt++];
        entry.GoodID = goods;
        entry.BuyCnt = count;
      }
    });
    if (activity == kSquareShop) TellFree(activity, kSquareGoods);
    if (activity == kFestivalShop) TellFree(activity, kFestivalLuck);
    if (activity == kFashionShop) TellFree(activity, kFashionLuck);
  }
  // The game asks a shop of that kind whether the wheel's own shop has something for nothing.
  void TellFree(int32_t activity, uint32_t shop) {
    stand_in::Tell<net::CSGetShopItemRes>(m_server, [&](auto& told) {
      told.ShopType = static_cast<uint8_t>(shop);
      told.ShopItemCount = 1;
      told.ShopItemList[0]->IsBuy = m_bought.at(activity).Mine()[1] > 0;
    });
  }

  GameServer& m_server;
  std::map<int32_t, OfRun<std::map<uint32_t, uint32_t>>> m_bought;  // by activity and goods
};
}  // namespace

void Page_activity_shops(GameServer& server) {
  auto shops = std::make_shared<ActivityShops>(server);
  for (int32_t activity : kShops) server.EachRun(static_cast<uint32_t>(activity), [=] { shops->Enter(activity); });
  Answer<net::CSActivityShopBuyReq, net::CSActivityShopBuyRes>(
      server, [=](const auto& asked, auto& reply) { shops->Buy(asked, *reply.BootyAwardList); });
}

}  // namespace stand_in
