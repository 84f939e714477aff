// What costs money: a few packs of diamonds and gifts. The order service and the payment service of the channel
// know the same orders; on a computer the game pays by itself.
#include "tools/stand_in_server/payments.h"

#include "proto/recharge.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/runs.h"

namespace stand_in {
namespace {
constexpr uint8_t kDiamondPack = 1;                      // each pack has a picture of its number
constexpr uint32_t kCoupon = 3014, kCouponsCount = 120;  // an item, and the activity while it pays
constexpr uint32_t kNoSuchGoods = 20030005, kHasIt = 20010161;

// Serves both the price list and Deliver, so what a player receives is the same BootyList that he
// was shown. Diamonds go in first and the goods' own Rewards are appended, so goods with both hold
// both.
void Fill(net::CSGoodsInfoEntry& entry, uint32_t id, const MoneyGoods& goods) {
  entry.GoodsID = id;
  entry.SortID = static_cast<int32_t>(id);
  entry.Name = goods.Name;
  entry.Icon = goods.Type == kDiamondPack ? "diamonds_" + std::to_string(id) : "diamond";
  entry.GoodType = goods.Type;
  entry.Price = entry.Coupon = goods.Price;
  entry.DiscountRate = goods.Discount;
  entry.Param1 = entry.Param2 = static_cast<int32_t>(goods.Diamonds);  // and as many more the first time
  // AtLeast replaces only Param1; Param2 keeps the number of diamonds.
  if (goods.AtLeast > 0) entry.Param1 = goods.AtLeast;
  if (goods.Diamonds > 0) AddReward(*entry.BootyList, kDiamonds, 0, goods.Diamonds);
  if (goods.Rewards) goods.Rewards(*entry.BootyList);
}

// The present run of the activities that sell it.
uint32_t RunNow(GameServer& server, uint32_t id) {
  // The id must be known: at throws for any other, so callers ask WhyNotSold first.
  return RunOfAny(server, server.Of<ForMoney>().All.at(id).Activities);
}
bool IsSoldOut(GameServer& server, uint32_t id, uint32_t run) {
  const MoneyGoods& goods = server.Of<ForMoney>().All.at(id);
  // Goods without an IsSoldOut function can be bought any number of times.
  return goods.IsSoldOut && goods.IsSoldOut(run);
}

// 0, or why nobody can buy it now.
uint32_t WhyNotSold(GameServer& server, uint32_t id) {
  const auto& all = server.Of<ForMoney>().All;
  const auto goods = all.find(id);
  if (goods == all.end()) return kNoSuchGoods;
  const auto& activities = goods->second.Activities;
  // Goods with no activities are on sale at all times; the others only while at least one of
  // theirs is open.
  return activities.empty() || IsAnyOpen(server, activities) ? 0 : kIsOver;
}

// Refuses also what the player who is asking can't have once more.
void RefuseUnlessSold(GameServer& server, uint32_t id) {
  const uint32_t why = WhyNotSold(server, id);
  // This check comes first because RunNow and IsSoldOut look the goods up with at, which throws
  // for an unknown id.
  RefuseUnless(why == 0, why);
  RefuseUnless(!IsSoldOut(server, id, RunNow(server, id)), kHasIt);
}

struct Order {
  uint32_t Buyer;
  uint32_t Goods;
  uint32_t Run;  // the run of the activities that sell the goods
  bool IsPaid = false;
};

// Takes an order through two steps: Open notes it, and Pay marks it as paid and lets DeliverPaid
// hand it over and forget it. Purchases with coupons skip the orders and go straight to Deliver,
// so both ways share the same counts and the same messages.
class Payments {
 public:
  explicit Payments(GameServer& server) : m_server(server) {}

  std::string Open(const GameServer::WebQuery& asked) {
    const GmWords numbers = {asked.at("uin"), asked.at("goodid")};
    const uint32_t goods = NumberIn(numbers, 1);
    // Only WhyNotSold is asked here, not IsSoldOut. A second order for goods that can be had once
    // is therefore accepted, and DeliverPaid settles it with PayBack.
    if (const uint32_t why = WhyNotSold(m_server, goods)) return R"({"ret":)" + std::to_string(why) + "}";
    const std::string id = std::to_string(++m_lastOrder);
    // The run is fixed when the order is made. Goods ordered on one day and paid on the next still
    // count for the first day, both in IsSoldOut and in OnSoldFor.
    m_orders[id] = {NumberIn(numbers, 0), goods, RunNow(m_server, goods)};
    return R"({"ret":0,"OrderID":")" + id + R"(","goodid":)" + std::to_string(goods) + "}";
  }
  // Delivers each order once. A player who isn't there gets it when he comes back.
  std::string Pay(const GameServer::WebQuery& paid) {
    // Delivered orders have been erased, so a repeated notice of the same payment ends here, too,
    // and brings nothing.
    const auto found = m_orders.find(paid.at("app_order_id"));
    if (found == m_orders.end()) return "unknown order";
    Order& order = found->second;
    // The amounts are compared as text: for a price of 6, "6" fits, but "6.0" and "06" do not.
    if (paid.at("amount") != std::to_string(m_server.Of<ForMoney>().All.at(order.Goods).Price))
      return "another price";
    order.IsPaid = true;
    // IsPaid has to be set before this, since DeliverPaid picks only paid orders. The reference to
    // the order must not be used afterwards, because DeliverPaid erases it from the map.
    m_server.ServeAs(order.Buyer, [this] { DeliverPaid(); });
    return "ok";
  }
  void DeliverPaid() {
    // The due orders are copied out and erased before anything is given, so a later call finds
    // none of them again.
    std::vector<Order> due;
    std::erase_if(m_orders, [&](const auto& each) {
      const Order& order = each.second;
      const bool isDue = order.IsPaid && order.Buyer == m_server.Asking();
      if (isDue) due.push_back(order);
      return isDue;
    });
    for (const Order& order : due) {
      // Asked anew for each order, after the one before has been handed over. When two paid orders
      // for the same single gift are due together, the first is delivered and the second is paid
      // back.
      const bool hasItAlready = IsSoldOut(m_server, order.Goods, order.Run);
      hasItAlready ? PayBack(order.Goods) : Deliver(order.Goods, order.Run);
    }
  }
  // Who has paid twice for what he can have once gets diamonds for his money.
  void PayBack(uint32_t id) {
    constexpr int32_t kDiamondsForMoney = 10;
    const MoneyGoods& goods = m_server.Of<ForMoney>().All.at(id);
    stand_in::Tell<net::CSNotifyKJSucc>(m_server, [=](auto& told) { told.Result->Ret = kHasIt; });
    net::CSBootyAwardList diamonds;
    AddReward(diamonds, kDiamonds, 0, static_cast<uint32_t>(goods.Price * kDiamondsForMoney));
    m_server.SendMail(goods.Name + "：重复付款补偿", diamonds);
  }
  // Goods that were ordered in time come, however late they are paid.
  void Deliver(uint32_t id, uint32_t run) {
    const MoneyGoods& goods = m_server.Of<ForMoney>().All.at(id);
    // The old count is compared, so this is true once for each account and goods. The first pack
    // of 60 diamonds brings 60 and 60 more, and each later one brings 60.
    const bool isFirst = m_bought[m_server.Asking()][id]++ == 0;
    const uint32_t extra = isFirst ? goods.Diamonds : 0;
    m_spent[m_server.Asking()] += goods.Price;
    net::CSGoodsInfoEntry entry;
    Fill(entry, id, goods);
    // The game itself shows how diamonds fly into the purse.
    const bool isShown = goods.Rewards && !goods.IsTold;
    isShown ? GiveAndShow(m_server, *entry.BootyList) : GiveRewards(m_server, *entry.BootyList);
    // The extra diamonds are not in BootyList, so they are given apart from it and told in a field
    // of their own.
    GiveMoney(m_server, kDiamonds, static_cast<int32_t>(extra));
    stand_in::Tell<net::CSNotifyKJSucc>(m_server, [&](auto& told) {
      told.GoodID = id;
      told.AddDiamond = static_cast<int32_t>(goods.Diamonds);
      told.AddExtraDiamond = static_cast<int32_t>(extra);
      told.Money = goods.Price;
      told.GoodName = goods.Name;
      told.OrderNo = m_lastOrder;
    });
    // Has to follow the changes to m_bought and m_spent, or the player would be told the old
    // numbers.
    TellBought();
    if (goods.OnSold) goods.OnSold();
    // Gets the run of the order, which may be over by now. IsSoldOut was asked about the same run.
    if (goods.OnSoldFor) goods.OnSoldFor(run);
    for (const auto& hear : m_server.Of<Deeds>().AfterPayment) hear(goods.Price);
  }
  void TellBought() {
    stand_in::Tell<net::CSKJDataRes>(m_server, [&](auto& told) {
      told.Rmb = m_spent[m_server.Asking()];
      // For a player who has bought nothing, the lookup makes an empty entry, and he is told a sum
      // of 0 and no goods.
      for (auto [goods, times] : m_bought[m_server.Asking()]) {
        net::CSKJDataEntry& entry = *told.KJData[static_cast<size_t>(told.DataNum++)];
        entry.GoodID = static_cast<int32_t>(goods);
        entry.GoodType = m_server.Of<ForMoney>().All.at(goods).Type;
        entry.BuyNum = times;
      }
    });
  }

 private:
  GameServer& m_server;
  std::map<std::string, Order> m_orders;                     // by number
  std::map<uint32_t, std::map<uint32_t, int32_t>> m_bought;  // how often each was bought, by account and goods
  // The sum of the prices by account, with purchases by coupon included.
  std::map<uint32_t, int32_t> m_spent;
  uint32_t m_lastOrder = 0;
};
void AddUsualGoods(GameServer& server) {
  constexpr struct {
    uint32_t Id;
    int32_t Price;
    uint32_t Diamonds;
    const char* Name;
  } kPacks[] = {
      {1, 6, 60, "一把钻石"}, {2, 30, 300, "一袋钻石"}, {3, 68, 680, "一箱钻石"}, {4, 128, 1280, "一车钻石"}};
  for (const auto& pack : kPacks) {
    Sell(server, pack.Id,
         {.Price = pack.Price, .Name = pack.Name, .Type = kDiamondPack, .Diamonds = pack.Diamonds});
  }
  const auto gift = [](uint32_t diamonds) {
    // The number is captured by value, since the goods keep this function after gift has returned.
    return [diamonds](net::CSBootyAwardList& rewards) {
      AddReward(rewards, kDiamonds, 0, diamonds);
      AddReward(rewards, kItem, 3003, 5);
    };
  };
  Sell(server, 11, {.Price = 6, .Name = "园丁礼包", .Rewards = gift(60)});
  Sell(server, 12, {.Price = 30, .Name = "丰收礼包", .Rewards = gift(300)});
}
}  // namespace

void Page_payments(GameServer& server) {
  auto payments = std::make_shared<Payments>(server);
  AddUsualGoods(server);
  server.OpenActivity(kCouponsCount);
  server.OnEnter([=, &server] {
    constexpr double kUntilHeSeesIt = 2;
    payments->TellBought();
    // Catches up on orders that were paid while the player was away.
    server.Later(kUntilHeSeesIt, [=] { payments->DeliverPaid(); });
  });
  Answer<net::CSQueryGoodsInfoReq, net::CSQueryGoodsInfoRes>(server, [&](const auto& asked, auto& reply) {
    reply.GoodsID = asked.GoodsID;
    // 0 asks for all goods. An unknown id gets an empty list, not a refusal.
    reply.IsAll = asked.GoodsID == 0;
    for (const auto& [id, goods] : server.Of<ForMoney>().All) {
      if (reply.IsAll || id == asked.GoodsID) Fill(*reply.GoodsList[reply.GoodsCount++], id, goods);
    }
  });
  Answer<net::CSKJCheckReq, net::CSKJCheckRes>(server, [&](const auto& asked, auto& reply) {
    reply.GoodId = asked.GoodId;
    RefuseUnlessSold(server, asked.GoodId);
  });
  Answer<net::CSUseCouponBuyGoodsReq, net::CSUseCouponBuyGoodsRes>(
      server, [=, &server](const auto& asked, auto& reply) {
        Require(server.Of<ForMoney>().All.contains(asked.GoodsID), "there are no such goods");
        RefuseUnlessSold(server, asked.GoodsID);
        const int32_t price = reply.CostCoupon = server.Of<ForMoney>().All.at(asked.GoodsID).Price;
        // One coupon for each unit of the price. Paying stands between the checks and the
        // delivery, so that a refused purchase costs no coupons.
        Pay(server, {.Item = kCoupon, .Items = static_cast<uint32_t>(price)});
        payments->Deliver(asked.GoodsID, RunNow(server, asked.GoodsID));
      });
  server.AnswerWeb("https://pay.example/order", [=](const auto& asked) { return payments->Open(asked); });
  server.AnswerWeb("https://pay.example/notify", [=](const auto& paid) { return payments->Pay(paid); });
}

}  // namespace stand_in
