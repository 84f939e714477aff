// Rewards for all that players charge while an activity is open: the line "openact 187 7" opens the usual one. The
// line "charge 30" counts here, too.
#include "proto/cumulative.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/runs.h"
#include "tools/stand_in_server/steps.h"

namespace stand_in {
namespace {
constexpr uint32_t kLadders[] = {187, 194};

struct LadderStep {
  int32_t Needed;
  uint32_t Diamonds, Item, Items;
};
constexpr LadderStep kLadderSteps[] = {{6, 60, 3001, 10},   {30, 200, 3002, 20},  {68, 400, 3003, 10},
                                       {128, 800, 3908, 2}, {328, 1800, 3801, 5}, {648, 3500, 3802, 10}};

class Ladder {
 public:
  explicit Ladder(GameServer& server, uint32_t activity)
      : m_server(server),
        m_activity(activity),
        m_players(server, activity, {"累计充值", &Ladder::TakeLeft, [this] { Tell(); }}) {}

  void Enter() {
    stand_in::Tell<net::CSNotifyNewCumuKJCfg>(m_server, [this](auto& told) {
      told.ActivityType = m_activity;
      for (const LadderStep& step : kLadderSteps) {
        net::CSCumuKJActEntry& entry = *told.CfgList[static_cast<size_t>(told.CfgCnt++)];
        entry.CumuMoneyNum = step.Needed;
        Fill(*entry.BootyAwardList, step);
      }
    });
    Tell();
  }
  void Paid(int32_t price) {
    if (!m_server.IsOpen(m_activity)) return;
    m_players.Mine().Charged += price;
    Tell();
  }
  void Claim(int32_t amount) {
    net::CSBootyAwardList rewards;
    ClaimStep(kLadderSteps, amount, m_players.Mine().Charged, m_players.Mine().Claimed, rewards, &Ladder::Fill);
    GiveAndShow(m_server, rewards);  // its reply has none
    Tell();
  }

 private:
  struct Player {
    int32_t Charged = 0;
    std::set<int32_t> Claimed{};
  };
  static void TakeLeft(Player& last, net::CSBootyAwardList& left) {
    TakeReached(kLadderSteps, last.Charged, last.Claimed, left, &Ladder::Fill);
  }
  static void Fill(net::CSBootyAwardList& rewards, const LadderStep& step) {
    AddReward(rewards, kDiamonds, 0, step.Diamonds);
    AddReward(rewards, kItem, step.Item, step.Items);
  }
  void Tell() {
    stand_in::Tell<net::CSNotifyNewCumuKJData>(m_server, [this](auto& told) {
      told.ActivityType = m_activity;
      told.CumuMoneyNum = m_players.Mine().Charged;
      for (int32_t amount : m_players.Mine().Claimed)
        told.RecordList[static_cast<size_t>(told.RecordCnt++)]->CumuMoney = amount;
    });
  }

  GameServer& m_server;
  uint32_t m_activity;
  OfRun<Player> m_players;
};
}  // namespace

void Page_charge_ladder(GameServer& server) {
  std::map<uint32_t, std::shared_ptr<Ladder>> ladders;  // by activity
  for (uint32_t activity : kLadders) {
    const auto ladder = ladders[activity] = std::make_shared<Ladder>(server, activity);
    server.EachRun(activity, [ladder] { ladder->Enter(); });
    server.Of<Deeds>().AfterPayment.push_back([ladder](int32_t price) { ladder->Paid(price); });
  }
  Answer<net::CSGetNewCumuKJAwardReq, net::CSGetNewCumuKJAwardRes>(
      server, [ladders](const auto& asked, auto& reply) {
        reply.ActivityType = asked.ActivityType;
        Known(ladders, asked.ActivityType, "there are no such rewards")->Claim(asked.CumuMoney);
      });
}

}  // namespace stand_in
