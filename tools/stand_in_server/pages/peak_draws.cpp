// Six floors of prizes, which are drawn by their odds. On each of them one prize leads up; on the highest there is
// only the big one, after which the player begins below again. The line "peak 3" lets the next draw win the third
// prize of the player's floor.
#include <algorithm>

#include "base/format.h"
#include "proto/peak_draw.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"
#include "tools/stand_in_server/peak_points.h"
#include "tools/stand_in_server/runs.h"
#include "tools/stand_in_server/steps.h"
#include "tools/stand_in_server/winners.h"

namespace stand_in {
namespace {
constexpr uint32_t kPeakDraws = 89;
constexpr uint32_t kPeakPoints = 11, kOnce = 10, kTenTimes = 100;
// The number that NumberOf gives to the only slot of the highest floor: 6 * 100 + 1.
constexpr uint32_t kTop = 6, kTopPrize = 601;

struct PeakPrize {
  uint32_t Floor, Type, Id, Count;
  float Rate;  // in percent
  bool LeadsUp = false;
  constexpr Reward Holds() const { return {Type, Id, Count}; }
};
// Rows must stay sorted by floor, because Next searches them by halves and NumberOf counts from
// the first row of a floor. The place within a floor is also part of the prize's number. The rates
// of each floor add up to 100, and each floor below the highest has one row that leads up.
constexpr PeakPrize kPeakPrizes[] = {
    {1, kItem, 3001, 3, 22},       {1, kGold, 0, 100, 20},   {1, kItem, 3002, 3, 20},
    {1, kItem, 3003, 1, 18, true}, {1, kDiamonds, 0, 5, 10}, {1, kItem, 3009, 1, 10},
    {2, kItem, 3001, 5, 22},       {2, kGold, 0, 200, 22},   {2, kItem, 3004, 1, 16, true},
    {2, kItem, 3002, 5, 20},       {2, kDiamonds, 0, 8, 20}, {3, kItem, 3002, 8, 25},
    {3, kItem, 3801, 1, 14, true}, {3, kGold, 0, 400, 25},   {3, kItem, 3001, 8, 20},
    {3, kDiamonds, 0, 12, 16},     {4, kGold, 0, 800, 30},   {4, kItem, 3003, 4, 30},
    {4, kItem, 3811, 1, 12, true}, {4, kItem, 3004, 3, 28},  {5, kItem, 3003, 8, 40},
    {5, kItem, 3802, 1, 10, true}, {5, kGold, 0, 1500, 50},  {kTop, kItem, 3909, 1, 100},
};
// One of them stands on the highest floor.
constexpr Reward kBigPrizes[] = {{kItem, 3909, 1}, {kItem, 3907, 1}, {kItem, 3908, 3}, {kItem, 3910, 1}};
// Draws needed, then diamonds. The last box must need the most, since the check below reads only
// that one.
constexpr DiamondBox kPeakBoxes[] = {{5, 20}, {10, 30}, {30, 80}, {50, 150}, {100, 300}};

constexpr uint32_t PointsOfAllGifts() {
  uint32_t points = 0;
  for (const PointGift& gift : kPointGifts) points += gift.Points * gift.Most;
  return points;
}
// The gifts must yield enough points for the last box: 100 draws at 10 points are 1000. Ten draws
// at once are no cheaper, so kOnce holds for both ways to draw.
static_assert(std::end(kPeakBoxes)[-1].Needed <= PointsOfAllGifts() / kOnce);

// Each floor numbers its own: 101, 102 ...
uint32_t NumberOf(const PeakPrize& slot) {
  const PeakPrize* first = std::ranges::find(kPeakPrizes, slot.Floor, &PeakPrize::Floor);
  return slot.Floor * 100 + 1 + static_cast<uint32_t>(&slot - first);
}

struct PeakProgress {
  uint32_t Floor = 1, LastFree = 0, Draws = 0;
  uint32_t BigPrize = 1;  // the first is 1
  bool WasFree = true;    // whether a draw was free when the player was told last
  std::set<uint32_t> Boxes{};
};

// Keeps each player's floor, draws and boxes for the run of the activity. A draw takes its prize
// from the floor that the one before led to, and whatever changes the progress ends with Tell, so
// the client follows.
class PeakDraws {
 public:
  explicit PeakDraws(GameServer& server)
      : m_server(server), m_players(server, kPeakDraws, {"登顶抽奖", &PeakDraws::TakeLeft, [this] { Tell(); }}) {}

  void Enter() {
    stand_in::Tell<net::CSNotifyPeakActCfg>(m_server, [](auto& told) {
      told.CostType = kPeakPoints;
      told.OneCostCnt = kOnce;
      told.TenCostCnt = kTenTimes;
      told.FreeResetTime = kDay;
      for (const PeakPrize& slot : kPeakPrizes) FillSlot(*told.CfgList[told.CfgCnt++], slot);
    });
    stand_in::Tell<net::CSNotifyPeakActRoundsCfg>(m_server, [](auto& told) {
      for (const DiamondBox& box : kPeakBoxes) {
        net::CSPeakSuperAwardCfgEntry& entry = *told.CfgList[static_cast<size_t>(told.CfgCnt++)];
        entry.Rounds = static_cast<int32_t>(box.Needed);
        // CfgCnt has already grown here, so the five boxes get the endings 101, 101, 102, 103 and
        // 104.
        entry.ICON = "box_10" + std::to_string(std::max(told.CfgCnt - 1, 1));  // the last box is a royal one
        AddReward(*entry.BootyAwardList, kDiamonds, 0, box.Diamonds);
      }
    });
    m_winners.Tell();
    Tell();
  }
  // Tells the player when a free draw is due.
  void Look() {
    // Runs every second but speaks once: Tell stores the new state in WasFree, which keeps this
    // quiet until a free draw has been used and is due again.
    if (IsFree() && !Mine().WasFree) Tell();
  }

  void Draw(uint32_t draws, net::CSPeakActDrawRes& reply) {
    Require(draws == 1 || draws == 10, "one or ten");
    RefuseUnless(m_server.IsOpen(kPeakDraws), kIsOver);
    // Only a single draw can be free. Ten cost the full price even when a free one is due, and
    // that one stays due. The next free draw comes kDay after this one, not at midnight.
    if (draws == 1 && IsFree()) {
      Mine().LastFree = m_server.Now();
    } else {
      Pay(m_server, {.MoneyType = kPeakPoints, .Money = draws == 1 ? kOnce : kTenTimes});
    }
    // The light runs on the floor where the player began. It stops on the prize that led him away, else on the
    // first one.
    bool hasLeft = false;
    for (uint32_t i = 0; i < draws; ++i) {
      // A reference into the progress: the assignment at the end of the loop moves the player, and
      // the next draw already happens on the new floor.
      uint32_t& floor = Mine().Floor;
      const PeakPrize& won = Next(floor);
      FillPrize(*reply.BootyAwardList, won);
      const bool leadsAway = won.LeadsUp || floor == kTop;
      // From floor 1, a first draw of 102 sets 102, and a later 104, which leads up, replaces it.
      // After that hasLeft is true and prizes of other floors change nothing. From the highest
      // floor the first draw leads away at once, so 601 stays.
      if (i == 0 || (leadsAway && !hasLeft)) reply.AwardNO = static_cast<int32_t>(NumberOf(won));
      hasLeft |= leadsAway;
      // Must come before the floor changes, or the win on the highest floor would go unnoticed.
      if (floor == kTop) m_winners.Add(kTopPrize);
      if (leadsAway) floor = floor == kTop ? 1 : floor + 1;
    }
    GiveRewards(m_server, *reply.BootyAwardList);
    Tell();
  }
  void TakeBox(uint32_t draws, net::CSBootyAwardList& rewards) {
    // Here draws names the box by the number of draws it needs; the player's own count is
    // Mine().Draws.
    ClaimStep(kPeakBoxes, draws, Mine().Draws, Mine().Boxes, rewards);
    GiveRewards(m_server, rewards);
    Tell();
  }
  void Choose(const net::CSPeakActSetOptionalBootyReq& asked) {
    // FillPrize uses BigPrize - 1 as an index without a further check, so only 1 to 4 may be
    // stored.
    Require(asked.AwardNO == kTopPrize && asked.BootyID >= 1 && asked.BootyID <= std::size(kBigPrizes),
            "there is no such prize to choose");
    Mine().BigPrize = asked.BootyID;
    Tell();
  }
  // There is one such wish for the whole server: whoever draws next uses it up.
  void WinNext(uint32_t place) { m_next = place; }

 private:
  PeakProgress& Mine() { return m_players.Mine(); }
  static void TakeLeft(PeakProgress& last, net::CSBootyAwardList& left) {
    TakeReached(kPeakBoxes, last.Draws, last.Boxes, left);
  }
  bool IsFree() { return m_server.Now() >= Mine().LastFree + kDay; }
  const PeakPrize& Next(uint32_t floor) {
    const std::span prizes(std::ranges::lower_bound(kPeakPrizes, floor, {}, &PeakPrize::Floor),
                           std::ranges::upper_bound(kPeakPrizes, floor, {}, &PeakPrize::Floor));
    ++Mine().Draws;
    // The wish counts from 1 and is cleared as it is read, so it holds for one draw, the first of
    // ten included.
    const size_t place = m_next != 0 ? std::exchange(m_next, 0) - 1 : DrawByOdds(prizes, &PeakPrize::Rate);
    // Keeps a wish beyond the floor's prizes within them: on floor 1 with its six prizes, 8
    // becomes 7 % 6 = 1, the second prize. On the highest floor every wish ends at its only prize.
    return prizes[place % prizes.size()];
  }
  void FillPrize(net::CSBootyAwardList& rewards, const PeakPrize& slot) {
    const Reward prize = slot.Floor == kTop ? kBigPrizes[Mine().BigPrize - 1] : slot.Holds();
    AddReward(rewards, prize);
  }
  static void FillSlot(net::CSPeakRewardCfgEntry& entry, const PeakPrize& slot) {
    entry.DangWei = slot.Floor;
    entry.AwardNO = NumberOf(slot);
    entry.IsEnterNext = slot.LeadsUp;
    entry.ShowRate = Format("第{0}层 {1}", slot.Floor, RateText(slot.Rate));
    entry.IsOptional = slot.Floor == kTop;
    const auto add = [&](const Reward& prize) {
      auto& choice = *entry.OptionalBootyCfgList[static_cast<size_t>(entry.OptionalBootyCfgCnt++)];
      // Read after the count has grown, so the choices are numbered from 1, as Choose expects
      // them.
      choice.BootyID = static_cast<uint32_t>(entry.OptionalBootyCfgCnt);
      AddReward(*choice.BootyAwardList, prize);
    };
    if (!entry.IsOptional) return add(slot.Holds());
    for (const Reward& prize : kBigPrizes) add(prize);
  }
  void Tell() {
    // Comes before the message, which reads WasFree to tell either 0 or the time of the next free
    // draw.
    Mine().WasFree = IsFree();
    stand_in::Tell<net::CSNotifyPeakActData>(m_server, [&](auto& told) {
      const PeakProgress& mine = Mine();
      told.FreeResetTime = mine.WasFree ? 0 : mine.LastFree + kDay;
      told.LastFreeTime = mine.LastFree;
      told.FloorCnt = mine.Floor;
      told.Rounds = static_cast<int32_t>(mine.Draws);
      for (uint32_t box : mine.Boxes)
        told.RoundAwardList[static_cast<size_t>(told.RoundAwardCnt++)] = static_cast<int32_t>(box);
      told.OptionalBootyCnt = 1;
      told.OptionalBootyList[0]->AwardNO = kTopPrize;
      told.OptionalBootyList[0]->BootyID = mine.BigPrize;
    });
  }

  GameServer& m_server;
  uint32_t m_next = 0;  // the next prize; 0: chance decides
  OfRun<PeakProgress> m_players;
  Winners m_winners{m_server, kPeakDraws, "登顶抽奖", {{"小雨", kTopPrize}, {"Moss", kTopPrize}}};
};
}  // namespace

void Page_peak_draws(GameServer& server) {
  auto draws = std::make_shared<PeakDraws>(server);
  server.EachRun(kPeakDraws, [draws] { draws->Enter(); });
  server.OnSecond([draws] { draws->Look(); });
  Answer<net::CSPeakActDrawReq, net::CSPeakActDrawRes>(
      server, [draws](const auto& asked, auto& reply) { draws->Draw(asked.DrawCnt, reply); });
  Answer<net::CSPeakActRoundsReq, net::CSPeakActRoundsRes>(server, [draws](const auto& asked, auto& reply) {
    draws->TakeBox(static_cast<uint32_t>(asked.Rounds), *reply.BootyAwardList);
  });
  Answer<net::CSPeakActSetOptionalBootyReq, net::CSPeakActSetOptionalBootyRes>(
      server, [draws](const auto& asked, auto&) { draws->Choose(asked); });
  server.Gm("peak", [draws](const GmWords& words) { draws->WinNext(NumberIn(words, 0, 0)); });
}

}  // namespace stand_in
