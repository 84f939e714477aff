// The tree that gives back more diamonds than were paid for. "ratio 25" decides the next ratio: 2.5 times as much.
#include "proto/chat.h"
#include "proto/result.h"
#include "proto/spring_nien.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"
#include "tools/stand_in_server/payments.h"
#include "tools/stand_in_server/runs.h"

namespace stand_in {
namespace {
constexpr uint32_t kTree = 163;

struct TreeTier {
  int32_t Goods, Price, Diamonds;
  int32_t Limit, Most;  // how often it can be bought, and the highest ratio in tenths
  float X, Y;
};
constexpr TreeTier kTreeTiers[] = {{2621, 6, 60, 3, 20, -150, 60},
                                   {2622, 30, 300, 2, 25, 0, 130},
                                   {2623, 68, 680, 2, 30, 150, 60},
                                   {2624, 128, 1280, 1, 30, 0, -30}};
struct TreeRatio {
  int32_t Tenths;
  float Rate;  // in percent
};
std::array<TreeRatio, 3> RatiosOf(const TreeTier& tier) {
  constexpr int32_t kLeast = 10;
  return {{{kLeast, 60}, {(kLeast + tier.Most) / 2, 30}, {tier.Most, 10}}};
}

class MoneyTree {
 public:
  explicit MoneyTree(GameServer& server) : m_server(server), m_bought(server, kTree) {}

  void Enter() {
    stand_in::Tell<net::CSNotifyGetMoneyTreeConfig>(m_server, [](auto& told) {
      for (const TreeTier& tier : kTreeTiers) {
        net::CSNotifyGetMoneyTreeCfgEntry& entry = *told.CfgList[static_cast<size_t>(told.CfgCnt++)];
        entry.DangWei = static_cast<uint32_t>(told.CfgCnt);
        entry.GoodID = tier.Goods;
        entry.BuyCnt = tier.Limit;
        const auto ratios = RatiosOf(tier);
        entry.Radio[0] = static_cast<float>(ratios.front().Tenths) / 10;
        entry.Radio[1] = static_cast<float>(ratios.back().Tenths) / 10;
        entry.PosX = tier.X;
        entry.PosY = tier.Y;
        for (const TreeRatio& ratio : ratios) {
          net::CSRateEntry& odds = *entry.RadioList[static_cast<size_t>(entry.RadioCnt++)];
          odds.Radio = static_cast<float>(ratio.Tenths) / 10;
          odds.ShowRate = RateText(ratio.Rate);
        }
      }
    });
    TellBought();
    TellWinners();
  }
  bool IsSoldOut(uint32_t tier) { return m_bought.Mine()[tier] >= kTreeTiers[tier - 1].Limit; }
  void Sell(uint32_t tier) {
    const TreeTier& sold = kTreeTiers[tier - 1];
    const auto ratios = RatiosOf(sold);
    const int32_t drawn = ratios[DrawByOdds(ratios, &TreeRatio::Rate)].Tenths;
    const int32_t asked = std::exchange(m_next, 0);
    const int32_t ratio = asked != 0 ? std::clamp(asked, ratios.front().Tenths, sold.Most) : drawn;
    GiveMoney(m_server, kDiamonds, sold.Diamonds * ratio / 10);
    ++m_bought.Mine()[tier];
    TellBought();
    // He reads it once his ratio has rolled.
    constexpr double kUntilSeen = 3;
    m_server.Later(kUntilSeen, [=, this] {
      m_winners.push_back({m_server.AskingPlayer().Name, std::to_string(sold.Price) + "元礼包",
                           std::to_string(ratio / 10) + "." + std::to_string(ratio % 10)});
      TellWinners();
    });
  }
  void Decide(uint32_t tenths) { m_next = static_cast<int32_t>(tenths); }

 private:
  // Tells how often each tier was bought: the game keeps what it isn't told.
  void TellBought() {
    stand_in::Tell<net::CSNotifyGetMoneyTreeData>(m_server, [this](auto& told) {
      for (uint32_t tier = 1; tier <= std::size(kTreeTiers); ++tier) {
        told.List[static_cast<size_t>(told.Cnt)]->DangWei = tier;
        told.List[static_cast<size_t>(told.Cnt++)]->BuyCnt = m_bought.Mine()[tier];
      }
    });
  }
  void TellWinners() {
    stand_in::Tell<net::CSNotifySvrAwardHistoryData>(m_server, [this](auto& told) {
      constexpr size_t kShown = 50;
      told.Type = kTree;
      for (size_t i = m_winners.size() > kShown ? m_winners.size() - kShown : 0; i < m_winners.size(); ++i) {
        net::ProtoResult& words = *told.AwardHistoryList[static_cast<size_t>(told.AwardHistoryCnt++)]->FormatMsg;
        for (const std::string& word : m_winners[i]) words.Params[static_cast<size_t>(words.ParamCnt++)] = word;
      }
    });
  }

  GameServer& m_server;
  OfRun<std::map<uint32_t, int32_t>> m_bought;  // by tier
  std::vector<std::array<std::string, 3>> m_winners{
      {"Ada", "30元礼包", "2.5"}, {"向日葵农场主", "6元礼包", "1.5"}, {"Grace", "68元礼包", "3.0"}};
  int32_t m_next = 0;  // the next ratio in tenths; 0: chance decides
};
}  // namespace

void Page_money_tree(GameServer& server) {
  auto tree = std::make_shared<MoneyTree>(server);
  server.EachRun(kTree, [=] { tree->Enter(); });
  for (uint32_t tier = 1; tier <= std::size(kTreeTiers); ++tier) {
    const TreeTier& sold = kTreeTiers[tier - 1];
    Sell(server, static_cast<uint32_t>(sold.Goods),
         {.Price = sold.Price,
          .Name = "摇钱树礼包",
          .AtLeast = sold.Diamonds,
          .OnSold = [=] { tree->Sell(tier); },
          .Activities = {kTree},
          .IsSoldOut = [=](uint32_t) { return tree->IsSoldOut(tier); }});
  }
  server.Gm("ratio", [=](const GmWords& words) { tree->Decide(NumberIn(words, 0)); });
}

}  // namespace stand_in
