// What costs money: a few packs of diamonds and gifts. The order service and the payment service of the channel
// know the same orders; on a computer the game pays by itself.
#include "proto/recharge.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr uint32_t kDiamonds = 3;  // reward and currency
constexpr uint32_t kCoupon = 3014;
constexpr uint32_t kNoSuchGoods = 20030005;

struct Goods {
  uint32_t Id;
  uint8_t Type;  // 1 diamonds, 6 gifts
  int32_t Price;
  uint32_t Diamonds;
  const char* Name;
};
constexpr Goods kGoods[] = {{1, 1, 6, 60, "一把钻石"},   {2, 1, 30, 300, "一袋钻石"},
                            {3, 1, 68, 680, "一箱钻石"}, {4, 1, 128, 1280, "一车钻石"},
                            {11, 6, 6, 60, "园丁礼包"},  {12, 6, 30, 300, "丰收礼包"}};

const Goods* Find(uint32_t id) {
  auto found =
      std::find_if(std::begin(kGoods), std::end(kGoods), [&](const Goods& each) { return each.Id == id; });
  return found == std::end(kGoods) ? nullptr : found;
}

void Fill(net::CSGoodsInfoEntry& entry, const Goods& goods) {
  entry.GoodsID = goods.Id;
  entry.SortID = static_cast<int32_t>(goods.Id);
  entry.Name = goods.Name;
  entry.Icon = "diamond";
  entry.GoodType = goods.Type;
  entry.Price = entry.Coupon = goods.Price;
  entry.Param1 = entry.Param2 = static_cast<int32_t>(goods.Diamonds);  // and as many more the first time
  AddReward(*entry.BootyList, kDiamonds, 0, goods.Diamonds);
  if (goods.Type == 6) AddReward(*entry.BootyList, 1, 3003, 5);
}

struct Order {
  uint32_t Buyer;
  uint32_t Goods;
};

class Payments {
 public:
  explicit Payments(GameServer& server) : m_server(server) {}

  std::string Open(const GameServer::WebQuery& asked) {
    const GmWords numbers = {asked.at("uin"), asked.at("goodid")};
    const uint32_t goods = NumberIn(numbers, 1);
    if (!Find(goods)) return R"({"ret":1})";
    const std::string id = std::to_string(++m_lastOrder);
    m_orders[id] = {NumberIn(numbers, 0), goods};
    return R"({"ret":0,"OrderID":")" + id + R"(","goodid":)" + std::to_string(goods) + "}";
  }
  // Each order once. Whoever isn't there gets it when the service tells of it again.
  std::string Pay(const GameServer::WebQuery& paid) {
    auto order = m_orders.find(paid.at("app_order_id"));
    if (order == m_orders.end()) return "unknown order";
    const Goods& goods = *Find(order->second.Goods);
    if (paid.at("amount") != std::to_string(goods.Price)) return "another price";
    if (!m_server.ServeAs(order->second.Buyer, [&] { Deliver(goods); })) return "later";
    m_orders.erase(order);
    return "ok";
  }
  void Deliver(const Goods& goods) {
    const bool isFirst = m_bought[m_server.Asking()][goods.Id]++ == 0;
    const uint32_t extra = isFirst && goods.Type == 1 ? goods.Diamonds : 0;
    m_spent[m_server.Asking()] += goods.Price;
    net::CSGoodsInfoEntry entry;
    Fill(entry, goods);
    GiveRewards(m_server, *entry.BootyList);
    GiveMoney(m_server, kDiamonds, static_cast<int32_t>(extra));
    stand_in::Tell<net::CSNotifyKJSucc>(m_server, [&](auto& told) {
      told.GoodID = goods.Id;
      told.AddDiamond = static_cast<int32_t>(goods.Diamonds);
      told.AddExtraDiamond = static_cast<int32_t>(extra);
      told.Money = goods.Price;
      told.GoodName = goods.Name;
      told.OrderNo = m_lastOrder;
    });
    TellBought();
  }
  void TellBought() {
    stand_in::Tell<net::CSKJDataRes>(m_server, [&](auto& told) {
      told.Rmb = m_spent[m_server.Asking()];
      for (auto [goods, times] : m_bought[m_server.Asking()]) {
        net::CSKJDataEntry& entry = *told.KJData[static_cast<size_t>(told.DataNum++)];
        entry.GoodID = static_cast<int32_t>(goods);
        entry.GoodType = Find(goods)->Type;
        entry.BuyNum = times;
      }
    });
  }

 private:
  GameServer& m_server;
  std::map<std::string, Order> m_orders;                     // by number
  std::map<uint32_t, std::map<uint32_t, int32_t>> m_bought;  // how often, by account and goods
  std::map<uint32_t, int32_t> m_spent;
  uint32_t m_lastOrder = 0;
};
}  // namespace

void Page_payments(GameServer& server) {
  auto payments = std::make_shared<Payments>(server);
  server.OnEnter([=] { payments->TellBought(); });
  Answer<net::CSQueryGoodsInfoReq, net::CSQueryGoodsInfoRes>(server, [](const auto& asked, auto& reply) {
    reply.GoodsID = asked.GoodsID;
    reply.IsAll = asked.GoodsID == 0;
    for (const Goods& goods : kGoods) {
      if (reply.IsAll || goods.Id == asked.GoodsID) Fill(*reply.GoodsList[reply.GoodsCount++], goods);
    }
  });
  Answer<net::CSKJCheckReq, net::CSKJCheckRes>(server, [](const auto& asked, auto& reply) {
    reply.GoodId = asked.GoodId;
    reply.Result->Ret = Find(asked.GoodId) ? 0 : static_cast<int32_t>(kNoSuchGoods);
  });
  Answer<net::CSUseCouponBuyGoodsReq, net::CSUseCouponBuyGoodsRes>(
      server, [=, &server](const auto& asked, auto& reply) {
        const Goods* goods = Find(asked.GoodsID);
        Require(goods, "there are no such goods");
        reply.CostCoupon = goods->Price;
        reply.Result->Ret =
            static_cast<int32_t>(Pay(server, {.Item = kCoupon, .Items = static_cast<uint32_t>(goods->Price)}));
        if (reply.Result->Ret == 0) payments->Deliver(*goods);
      });
  server.AnswerWeb("https://pay.example/order", [=](const auto& asked) { return payments->Open(asked); });
  server.AnswerWeb("https://pay.example/notify", [=](const auto& paid) { return payments->Pay(paid); });
}

}  // namespace stand_in
