// Exchanges: players turn things that they have gathered into others, each so often.
#include "proto/floating_cups.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/runs.h"

namespace stand_in {
namespace {
constexpr uint32_t kExchange = 201;
constexpr uint32_t kStamp = 3912;  // from daily gifts

struct ItemExchange {
  const char* Name;
  uint32_t Item, Items;  // what one exchange takes
  uint32_t MoneyType, Money;
  uint32_t Limit;
  uint32_t Reward, Rewards;
};
constexpr ItemExchange kItemExchanges[] = {{"春日召唤", kStamp, 2, kGold, 10, 3, 3003, 1},
                                           {"春日宝箱", kStamp, 10, kDiamonds, 50, 2, 3908, 1},
                                           {"植物营养", kStamp, 1, 0, 0, 20, 3001, 5},
                                           {"装备材料", kStamp, 1, 0, 0, 20, 3002, 5}};

class Exchanges {
 public:
  explicit Exchanges(GameServer& server) : m_server(server), m_made(server, kExchange) {}

  void Enter() {
    stand_in::Tell<net::CSNotifyItemExchangeCfg>(m_server, [](auto& told) {
      told.ActivityType = kExchange;
      for (const ItemExchange& exchange : kItemExchanges) {
        net::CSItemExchangeCfgEntry& row = *told.ConfigList[static_cast<size_t>(told.ConfigCnt++)];
        row.DangWei = static_cast<uint32_t>(told.ConfigCnt);
        row.Name = exchange.Name;
        row.ExchangeCnt = exchange.Limit;
        AddReward(*row.BootyAwardList, kItem, exchange.Reward, exchange.Rewards);
        const auto add = [&](uint32_t type, uint32_t id, uint32_t count) {
          if (count == 0) return;
          net::CSItemExchangeConsumeEntry& cost = *row.ConsumeList[static_cast<size_t>(row.ConsumeCnt++)];
          cost.Type = type;
          cost.ID = id;
          cost.Cnt = count;
        };
        add(1, exchange.Item, exchange.Items);
        add(2, exchange.MoneyType, exchange.Money);
      }
    });
    TellState();
  }

  void Make(uint32_t tier, uint32_t times, net::CSBootyAwardList& rewards) {
    Require(tier >= 1 && tier <= std::size(kItemExchanges) && times > 0, "there is no such exchange");
    const ItemExchange& exchange = kItemExchanges[tier - 1];
    uint32_t& made = m_made.Mine()[tier];
    RefuseUnless(times <= exchange.Limit - made, kUsedUp);
    Pay(m_server, {.MoneyType = exchange.MoneyType,
                   .Money = exchange.Money * times,
                   .Item = exchange.Item,
                   .Items = exchange.Items * times});
    made += times;
    AddReward(rewards, kItem, exchange.Reward, exchange.Rewards * times);
    GiveRewards(m_server, rewards);
    TellState();
  }

 private:
  void TellState() {
    stand_in::Tell<net::CSNotifyItemExchangeData>(m_server, [this](auto& told) {
      told.ActivityType = kExchange;
      for (auto [tier, count] : m_made.Mine()) {
        told.GiftList[static_cast<size_t>(told.GiftCnt)]->DangWei = tier;
        told.GiftList[static_cast<size_t>(told.GiftCnt++)]->ExchangeCnt = count;
      }
    });
  }

  GameServer& m_server;
  OfRun<std::map<uint32_t, uint32_t>> m_made;  // by tier
};
}  // namespace

void Page_exchange(GameServer& server) {
  auto exchanges = std::make_shared<Exchanges>(server);
  server.EachRun(kExchange, [=] { exchanges->Enter(); });
  Answer<net::CSItemExchangeReq, net::CSItemExchangeRes>(server, [=, &server](const auto& asked, auto& reply) {
    Require(asked.ActivityType == kExchange, "nothing is exchanged there");
    RefuseUnless(server.IsOpen(kExchange), kIsOver);
    exchanges->Make(asked.DangWei, asked.ExchangeCnt, *reply.BootyAwardList);
  });
}

}  // namespace stand_in
