// The shops of activities: each has a few goods, for items or a currency, and each so often.
#include "proto/chain_gift.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr uint32_t kSoldOut = 21001245;
constexpr int32_t kStars = 158;  // an activity
constexpr uint32_t kStarlight = 3812;

struct Goods {
  int32_t Activity;
  uint32_t Id, Item, Count;
  uint32_t Cost, Price;  // an item, and how many
  uint32_t Most;
};
constexpr Goods kGoods[] = {
    {kStars, 1, 3811, 1, kStarlight, 5, 5},   {kStars, 2, 3801, 1, kStarlight, 8, 10},
    {kStars, 3, 3908, 1, kStarlight, 12, 3},  {kStars, 4, 3003, 2, kStarlight, 6, 10},
    {kStars, 5, 3001, 10, kStarlight, 2, 20}, {kStars, 6, 3002, 10, kStarlight, 2, 20},
};

class ActivityShops {
 public:
  explicit ActivityShops(GameServer& server) : m_server(server) {}

  void Enter() {
    stand_in::Tell<net::CSNotifyActivityShopCfg>(m_server, [](auto& told) {
      told.ActivityType = kStars;
      for (const Goods& goods : kGoods) {
        net::CSActivityShopCfgEntry& entry = *told.ShopCfgList[told.ShopCfgCnt++];
        entry.GoodID = entry.SortNum = goods.Id;
        entry.BuyCntMax = goods.Most;
        entry.CostType = 2;
        entry.CostItemID = goods.Cost;
        entry.CostItemNum = goods.Price;
        AddReward(*entry.BootyAwardList, 1, goods.Item, goods.Count);
      }
    });
    TellBought(kStars);
  }
  uint32_t Buy(const net::CSActivityShopBuyReq& asked, net::CSBootyAwardList& rewards) {
    const auto goods = std::find_if(std::begin(kGoods), std::end(kGoods), [&](const Goods& each) {
      return each.Activity == asked.ActivityType && each.Id == asked.GoodID;
    });
    Require(goods != std::end(kGoods) && asked.BuyCnt > 0, "there are no such goods");
    uint32_t& bought = m_bought[m_server.Asking()][{goods->Activity, goods->Id}];
    if (asked.BuyCnt > goods->Most - bought) return kSoldOut;
    if (uint32_t why = Pay(m_server, {.Item = goods->Cost, .Items = goods->Price * asked.BuyCnt})) return why;
    bought += asked.BuyCnt;
    AddReward(rewards, 1, goods->Item, goods->Count * asked.BuyCnt);
    GiveRewards(m_server, rewards);
    TellBought(goods->Activity);
    return 0;
  }

 private:
  void TellBought(int32_t activity) {
    stand_in::Tell<net::CSNotifyActivityShopData>(m_server, [&](auto& told) {
      told.ActivityType = activity;
      for (const auto& [goods, count] : m_bought[m_server.Asking()]) {
        if (goods.first != activity) continue;
        net::CSActivityShopEntry& entry = *told.ShopDataList[told.ShopDataCnt++];
        entry.GoodID = goods.second;
        entry.BuyCnt = count;
      }
    });
  }

  GameServer& m_server;
  std::map<uint32_t, std::map<std::pair<int32_t, uint32_t>, uint32_t>> m_bought;  // by account; activity and goods
};
}  // namespace

void Page_activity_shops(GameServer& server) {
  constexpr uint32_t kSomeDays = 7;
  auto shops = std::make_shared<ActivityShops>(server);
  server.OpenActivity(kStars, kSomeDays);
  server.OnEnter([=] { shops->Enter(); });
  Answer<net::CSActivityShopBuyReq, net::CSActivityShopBuyRes>(server, [=](const auto& asked, auto& reply) {
    reply.Result->Ret = static_cast<int32_t>(shops->Buy(asked, *reply.BootyAwardList));
  });
}

}  // namespace stand_in
