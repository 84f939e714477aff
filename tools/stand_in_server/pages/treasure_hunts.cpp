// Three floors of bricks. Each hides a prize that the player has chosen, with which he gets all that is left
// there; but on the last one he digs on, as it hides the final prize, too. The line "brick 1" lets the next brick
// hide the first cell's prize, which is that of the floor ("brick 2": the final one).
#include <algorithm>
#include <numeric>

#include "proto/grotto.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/counted_tasks.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"
#include "tools/stand_in_server/rankings.h"
#include "tools/stand_in_server/runs.h"
#include "tools/stand_in_server/steps.h"

namespace stand_in {
namespace {
constexpr uint32_t kTreasureHunt = 167, kTaskActivity = 169;
constexpr uint32_t kShovel = 3822, kDiamondsInstead = 30, kWayToChapters = 1;
constexpr uint32_t kFloorPool = 1, kFinalPool = 2, kFinalPrize = 3;
constexpr uint32_t kAcrossServers = 180;  // the activity in which all servers compete

constexpr uint32_t kBricks[] = {16, 25, 36};  // of each floor
constexpr uint32_t kLastFloor = std::size(kBricks);
constexpr uint32_t kFloorCell = 1, kFinalCell = 2;  // of the chosen prizes: the final one is on the last floor
constexpr uint32_t kWithoutPrizes = 5;              // the first bricks of each floor hide no great ones

// A cell without a number stands for a prize of the pools: money has the number of its item here. The game adds up
// the odds of each item, so all of them bring as many, and none is a prize of the pools.
constexpr Reward kUsualRewards[] = {{kItem, 3001, 2},   {kGold, 1002, 120}, {kItem, 3002, 2},    {kItem, 3009, 1},
                                    {kGold, 1002, 120}, {kItem, 3004, 1},   {kDiamonds, 1003, 3}};
struct PoolPrize {
  uint32_t Pool, FromFloor, Most;
  Reward Holds;
};
constexpr PoolPrize kPoolPrizes[] = {
    {kFloorPool, 1, 1, {kItem, 3908, 2}},  {kFloorPool, 1, 2, {kItem, 3003, 10}},
    {kFloorPool, 1, 2, {kItem, 3801, 10}}, {kFloorPool, 2, 1, {kItem, 3802, 12}},
    {kFinalPool, 1, 1, {kItem, 3907, 1}},  {kFinalPool, 1, 1, {kItem, 3909, 1}},
    {kFinalPool, 1, 1, {kItem, 3910, 1}},
};
constexpr DiamondBox kHuntBoxes[] = {{3, 20}, {10, 40}, {25, 80}, {40, 200}};
// Whoever finds the prizes at once still digs often enough for all boxes.
static_assert(std::end(kHuntBoxes)[-1].Needed <=
              (kLastFloor - 1) * (kWithoutPrizes + 1) + kBricks[kLastFloor - 1]);

std::vector<const PoolPrize*> PrizesInPool(uint32_t pool) {
  std::vector<const PoolPrize*> all;
  for (const PoolPrize& prize : kPoolPrizes) {
    if (prize.Pool == pool) all.push_back(&prize);
  }
  return all;
}

struct HuntProgress {
  uint32_t Floor = 1, Draws = 0;
  uint32_t FloorPrize = 0, FinalPrize = 0;              // the chosen prizes; 0: not yet
  std::vector<std::pair<uint32_t, uint32_t>> Broken{};  // bricks, and which cell's prize they hid
  std::map<uint32_t, uint32_t> Won{};                   // how often each prize of the floors was won
  std::set<uint32_t> Boxes{};
};

class Hunt {
 public:
  explicit Hunt(GameServer& server)
      : m_server(server), m_players(server, kTreasureHunt, {"寻宝", &Hunt::TakeLeft, [this] { Tell(); }}) {}

  void Enter() {
    stand_in::Tell<net::CSNotifyGrottoActConfig>(m_server, [this](auto& told) {
      told.ActivityType = kTreasureHunt;
      told.MaxFloor = kLastFloor;
      told.CostItemID = kShovel;
      told.RankID =
          static_cast<uint32_t>(m_server.IsOpen(kAcrossServers) ? RANKID_CROSS_GROTTO_ACT : RANKID_GROTTO_ACT);
      for (uint32_t floor = 1; floor <= kLastFloor; ++floor) FillFloor(told, floor);
      for (uint32_t pool : {kFloorPool, kFinalPool}) FillPool(told, pool);
      for (const DiamondBox& box : kHuntBoxes) {
        net::CSGrottoActCumuCfgEntry& entry = *told.CumuCfgList[told.CumuCfgCnt++];
        entry.CumuCnt = box.Needed;
        entry.BoxIcon = "box_10" + std::to_string(told.CumuCfgCnt) + "_1";
        AddReward(*entry.BootyAwardList, kDiamonds, 0, box.Diamonds);
      }
    });
    Tell();
  }

  void Choose(const net::CSGrottoActSelectPoolReq& asked) {
    const auto prizes = PrizesInPool(asked.IsFinal ? kFinalPool : kFloorPool);
    Require(asked.SortID >= 1 && asked.SortID <= prizes.size(), "there is no such prize to choose");
    const PoolPrize& prize = *prizes[asked.SortID - 1];
    RefuseUnless(Mine().Floor >= prize.FromFloor, kTooLow);
    RefuseUnless(asked.IsFinal || (!IsFound(kFloorCell) && Mine().Won[asked.SortID] < prize.Most), kTakenAlready);
    (asked.IsFinal ? Mine().FinalPrize : Mine().FloorPrize) = asked.SortID;
    Tell();
  }

  void Dig(uint32_t brick, net::CSGrottoActLotteryRes& reply) {
    // Nobody digs before he has chosen his prizes: this was meant for the hunt before.
    const bool hasChosen = Mine().FloorPrize != 0 && Mine().FinalPrize != 0;
    RefuseUnless(m_server.IsOpen(kTreasureHunt) && hasChosen, kIsOver);
    Require(brick >= 1 && brick <= Bricks() && !IsBroken(brick), "there is no such brick");
    PayWithDiamonds(m_server, kShovel, 1, kDiamondsInstead);
    const uint32_t cell = Hidden();
    ++Mine().Draws;
    reply.GridID = brick;
    reply.RewardType = IsPoolPrize(cell) ? 2 : 1;
    Break(brick, cell, *reply.BootyAwardList);
    if (cell == kFloorCell && Mine().Floor != kLastFloor) GiveTheRest(*reply.BootyAwardList);
    GiveRewards(m_server, *reply.BootyAwardList);
    Tell();
  }
  void GoOn() {
    RefuseUnless(IsFound(kFloorCell) && Mine().Floor != kLastFloor, kNothingDue);
    ++Mine().Floor;
    Mine().Broken.clear();
    Mine().FloorPrize = 0;
    Tell();
  }
  void TakeBox(uint32_t draws, net::CSBootyAwardList& rewards) {
    ClaimStep(kHuntBoxes, draws, Mine().Draws, Mine().Boxes, rewards);
    GiveRewards(m_server, rewards);
    Tell();
  }
  void HideNext(uint32_t cell) { m_next = cell; }

 private:
  HuntProgress& Mine() { return m_players.Mine(); }
  static void TakeLeft(HuntProgress& last, net::CSBootyAwardList& left) {
    TakeReached(kHuntBoxes, last.Draws, last.Boxes, left);
  }
  uint32_t Bricks() { return kBricks[Mine().Floor - 1]; }
  // The score in the rankings. What falls apart with a floor's prize counts, too: who opens all bricks is the
  // first, however soon he has found it.
  uint32_t Opened() {
    return std::accumulate(kBricks, kBricks + Mine().Floor - 1, static_cast<uint32_t>(Mine().Broken.size()));
  }
  bool IsBroken(uint32_t brick) {
    return std::ranges::count(Mine().Broken, brick, &std::pair<uint32_t, uint32_t>::first) != 0;
  }
  bool IsFound(uint32_t cell) {
    return std::ranges::count(Mine().Broken, cell, &std::pair<uint32_t, uint32_t>::second) != 0;
  }
  static bool IsFinalPrize(uint32_t cell, uint32_t floor) { return cell == kFinalCell && floor == kLastFloor; }
  bool IsPoolPrize(uint32_t cell) { return cell == kFloorCell || IsFinalPrize(cell, Mine().Floor); }
  std::vector<uint32_t> HiddenCells() {
    std::vector<uint32_t> cells(Bricks());
    std::iota(cells.begin(), cells.end(), 1u);
    std::erase_if(cells, [this](uint32_t cell) { return IsFound(cell); });
    return cells;
  }
  // The prize that the next brick hides: the great ones are not among the first.
  uint32_t Hidden() {
    auto cells = HiddenCells();
    if (const uint32_t next = std::exchange(m_next, 0); std::ranges::count(cells, next) != 0) return next;
    if (Mine().Broken.size() < kWithoutPrizes)
      std::erase_if(cells, [this](uint32_t cell) { return IsPoolPrize(cell); });
    return cells[Random(static_cast<uint32_t>(cells.size()))];
  }
  void Break(uint32_t brick, uint32_t cell, net::CSBootyAwardList& rewards) {
    Mine().Broken.emplace_back(brick, cell);
    if (!IsPoolPrize(cell)) return AddReward(rewards, UsualAt(cell));
    const bool isFinal = cell == kFinalCell;
    const uint32_t chosen = isFinal ? Mine().FinalPrize : Mine().FloorPrize;
    AddReward(rewards, PrizesInPool(isFinal ? kFinalPool : kFloorPool)[chosen - 1]->Holds);
    if (!isFinal) ++Mine().Won[chosen];
  }
  void GiveTheRest(net::CSBootyAwardList& rewards) {
    for (uint32_t brick = 1; brick <= Bricks(); ++brick) {
      if (!IsBroken(brick)) Break(brick, HiddenCells().front(), rewards);
    }
  }

  static const Reward& UsualAt(uint32_t cell) { return kUsualRewards[cell % std::size(kUsualRewards)]; }
  static void FillFloor(net::CSNotifyGrottoActConfig& told, uint32_t floor) {
    for (uint32_t cell = 1; cell <= kBricks[floor - 1]; ++cell) {
      net::CSGrottoActBaseCfgEntry& entry = *told.BaseCfgList[told.BaseCfgCnt++];
      entry.Floor = floor;
      entry.SortID = cell;
      entry.GridPattern = 1 + cell * 7 % 4;
      entry.ShowRate = 1 / static_cast<float>(kBricks[floor - 1]);
      if (cell == kFloorCell) {
        entry.PoolID = kFloorPool;
        entry.PrizeType = 2;
      } else if (IsFinalPrize(cell, floor)) {
        entry.PoolID = kFinalPool;
        entry.PrizeType = kFinalPrize;
      } else {
        AddReward(*entry.BootyAwardList, UsualAt(cell));
      }
    }
  }
  static void FillPool(net::CSNotifyGrottoActConfig& told, uint32_t pool) {
    uint32_t number = 0;
    for (const PoolPrize* prize : PrizesInPool(pool)) {
      net::CSGrottoActPoolCfgEntry& entry = *told.PoolCfgList[told.PoolCfgCnt++];
      entry.PoolID = pool;
      entry.SortID = ++number;
      entry.UnlockFloor = prize->FromFloor;
      entry.CanAwardCnt = prize->Most;
      AddReward(*entry.BootyAwardList, prize->Holds);
    }
  }
  void Tell() {
    for (RankId ranking : {RANKID_GROTTO_ACT, RANKID_CROSS_GROTTO_ACT})
      m_server.AskingPlayer().Of<Ranked>().Scores[ranking] = Opened();
    stand_in::Tell<net::CSNotifyGrottoActData>(m_server, [this](auto& told) {
      const HuntProgress& mine = Mine();
      told.ActivityType = kTreasureHunt;
      told.CurrFloor = mine.Floor;
      told.CumuLotteryCnt = mine.Draws;
      told.CostItemCnt = 1;
      told.CostDiamondCnt = kDiamondsInstead;
      told.FloorSelectPool->PoolID = kFloorPool;
      told.FloorSelectPool->SortID = mine.FloorPrize;
      told.FinalSelectPool->PoolID = kFinalPool;
      told.FinalSelectPool->SortID = mine.FinalPrize;
      for (const auto& [brick, cell] : mine.Broken) {
        net::CSGrottoActMapDataEntry& entry = *told.MapDataList[told.MapDataCnt++];
        entry.GridID = brick;
        entry.SortID = cell;
      }
      for (const auto& [prize, count] : mine.Won) {
        net::CSGrottoActPoolAwardEntry& entry = *told.PoolAwardList[told.PoolAwardCnt++];
        entry.PoolID = kFloorPool;
        entry.SortID = prize;
        entry.AwardCnt = count;
      }
      for (uint32_t box : mine.Boxes) told.CumuDataList[told.CumuDataCnt++] = box;
    });
  }

  GameServer& m_server;
  uint32_t m_next = 0;  // the next prize; 0: chance decides
  OfRun<HuntProgress> m_players;
};
}  // namespace

void Page_treasure_hunts(GameServer& server) {
  auto hunt = std::make_shared<Hunt>(server);
  server.EachRun(kTreasureHunt, [hunt] { hunt->Enter(); });
  const CountedTasks::Kind kind{.Name = "寻宝任务",
                                .Activity = kTaskActivity,
                                .Reward = kShovel,
                                .Way = kWayToChapters,
                                .Rows = {{"完成1波战斗", 1, 2}, {"完成3波战斗", 3, 3}, {"完成10波战斗", 10, 5}}};
  const auto tasks = std::make_shared<CountedTasks>(server, kind);
  server.Of<Deeds>().AfterWaves.push_back([=](int32_t waves) { tasks->Count(static_cast<uint32_t>(waves)); });
  Answer<net::CSGrottoActSelectPoolReq, net::CSGrottoActSelectPoolRes>(
      server, [hunt](const auto& asked, auto&) { hunt->Choose(asked); });
  Answer<net::CSGrottoActLotteryReq, net::CSGrottoActLotteryRes>(
      server, [hunt](const auto& asked, auto& reply) { hunt->Dig(asked.GridID, reply); });
  Answer<net::CSGrottoActNextReq, net::CSGrottoActNextRes>(server, [hunt](const auto&, auto&) { hunt->GoOn(); });
  Answer<net::CSGrottoActCumuReq, net::CSGrottoActCumuRes>(
      server, [hunt](const auto& asked, auto& reply) { hunt->TakeBox(asked.CumuCnt, *reply.BootyAwardList); });
  server.Gm("brick", [hunt](const GmWords& words) { hunt->HideNext(NumberIn(words, 0, 0)); });
}

}  // namespace stand_in
