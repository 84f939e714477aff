// Rewards for all that players charge while an activity is open: the line "openact 187 7" opens the usual one. The
// line "charge 30" counts here, too.
#include <algorithm>

#include "proto/cumulative.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr uint32_t kLadders[] = {187, 194};

struct LadderStep {
  int32_t Amount;
  uint32_t Diamonds, Item, Items;
};
constexpr LadderStep kLadderSteps[] = {{6, 60, 3001, 10},   {30, 200, 3002, 20},  {68, 400, 3003, 10},
                                       {128, 800, 3908, 2}, {328, 1800, 3801, 5}, {648, 3500, 3802, 10}};

class Ladder {
 public:
  explicit Ladder(GameServer& server) : m_server(server) {}

  void Enter() {
    for (uint32_t activity : kLadders) {
      stand_in::Tell<net::CSNotifyNewCumuKJCfg>(m_server, [=](auto& told) {
        told.ActivityType = activity;
        for (const LadderStep& step : kLadderSteps) {
          net::CSCumuKJActEntry& entry = *told.CfgList[static_cast<size_t>(told.CfgCnt++)];
          entry.CumuMoneyNum = step.Amount;
          Fill(*entry.BootyAwardList, step);
        }
      });
      Tell(activity);
    }
  }
  void Paid(int32_t price) {
    Mine().Charged += price;
    for (uint32_t activity : kLadders) Tell(activity);
  }
  uint32_t Claim(uint32_t activity, int32_t amount) {
    const auto step = std::ranges::find(kLadderSteps, amount, &LadderStep::Amount);
    Require(std::ranges::count(kLadders, activity) == 1 && step != std::end(kLadderSteps),
            "there is no such step");
    if (Mine().Charged < amount) return kNothingDue;
    if (!Mine().Claimed[activity].insert(amount).second) return kTakenAlready;
    net::CSBootyAwardList rewards;
    Fill(rewards, *step);
    GiveRewards(m_server, rewards);
    Tell(activity);
    return 0;
  }

 private:
  struct Player {
    int32_t Charged = 0;
    std::map<uint32_t, std::set<int32_t>> Claimed{};  // by activity
  };
  Player& Mine() { return m_players[m_server.Asking()]; }
  static void Fill(net::CSBootyAwardList& rewards, const LadderStep& step) {
    AddReward(rewards, kDiamonds, 0, step.Diamonds);
    AddReward(rewards, kItem, step.Item, step.Items);
  }
  void Tell(uint32_t activity) {
    stand_in::Tell<net::CSNotifyNewCumuKJData>(m_server, [=, this](auto& told) {
      told.ActivityType = activity;
      told.CumuMoneyNum = Mine().Charged;
      for (int32_t amount : Mine().Claimed[activity])
        told.RecordList[static_cast<size_t>(told.RecordCnt++)]->CumuMoney = amount;
    });
  }

  GameServer& m_server;
  std::map<uint32_t, Player> m_players;  // by account
};
}  // namespace

void Page_charge_ladder(GameServer& server) {
  auto ladder = std::make_shared<Ladder>(server);
  server.OnEnter([ladder] { ladder->Enter(); });
  server.AfterPayment.push_back([ladder](int32_t price) { ladder->Paid(price); });
  Answer<net::CSGetNewCumuKJAwardReq, net::CSGetNewCumuKJAwardRes>(
      server, [ladder](const auto& asked, auto& reply) {
        reply.ActivityType = asked.ActivityType;
        reply.Result->Ret = static_cast<int32_t>(ladder->Claim(asked.ActivityType, asked.CumuMoney));
      });
}

}  // namespace stand_in
