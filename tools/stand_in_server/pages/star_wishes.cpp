// Wishing on stars: a pool with a big prize that the player chooses. Each wish gives one of the other prizes, and
// starlight; enough wishes give the big one.
#include "proto/result.h"
#include "proto/wishing_well.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"
#include "tools/stand_in_server/runs.h"
#include "tools/stand_in_server/winners.h"

namespace stand_in {
namespace {
constexpr uint32_t kStarWishes = 12;
constexpr uint32_t kWishTicket = 3811;
constexpr int32_t kWishPrice = 40, kFreeWishAgain = 24 * 3600;
constexpr uint32_t kNeeded = 30, kPlantPieces = 20;
constexpr uint32_t kFirstSmall = 3811, kSmall = 11;                        // rewards of the tables
constexpr uint32_t kFirstBig = 3831, kBigPlants[] = {109, 110, 111, 112};  // and the rewards with the plants

struct Wishes {
  uint32_t Count = 0, Value = 0, LastFree = 0;
  uint32_t Big = 0;     // the chosen reward; 0: none
  bool WasFree = true;  // whether a wish was free when the player was told last
};

class Stars {
 public:
  explicit Stars(GameServer& server) : m_server(server), m_wishes(server, kStarWishes) {}

  void Enter() {
    stand_in::Tell<net::CSNotifyWishingWellConfig>(m_server, [](auto& pool) {
      pool.ActivityType = kStarWishes;
      pool.Name = "星空许愿";
      pool.CostItemID = pool.TenCostItemID = static_cast<int32_t>(kWishTicket);
      pool.CostItemCnt = 1;
      pool.TenCostItemCnt = 10;
      pool.CostMoneyType = pool.TenCostMoneyType = kDiamonds;
      pool.CostMoneyCnt = kWishPrice;
      pool.TenCostMoneyCnt = kWishPrice * 10;
      pool.FreeRefreshInterval = kFreeWishAgain;
      pool.Replenish = 1;
      pool.CellNum = kSmall + 1;
      pool.OnceHaveItemID = kStarlight;
      pool.OnceHaveItemCnt = 1;
      pool.Text = "选择你最想要的植物，许愿值达到要求时必得";
    });
    stand_in::Tell<net::CSNotifyWishingWellBigConfig>(m_server, [](auto& prizes) {
      prizes.ActivityType = kStarWishes;
      for (uint32_t plant : kBigPlants) {
        net::CSWishingWellBigCfgEntry& prize = *prizes.BigPrizeList[static_cast<size_t>(prizes.BigPrizeCnt)];
        prize.BigPrizeID = prize.BootyID = kFirstBig + static_cast<uint32_t>(prizes.BigPrizeCnt++);
        prize.PlantID = plant;
        prize.NeedWishingValue = kNeeded;
      }
    });
    TellOdds();
    m_winners.Tell();
    TellWishes();
  }

  // Tells the player when a free wish is due.
  void Look() {
    if (IsFree() && !Mine().WasFree) TellWishes();
  }

  void Choose(uint32_t booty) {
    Require(booty >= kFirstBig && booty < kFirstBig + std::size(kBigPlants), "this can't be wished for");
    Mine().Big = booty;
    TellWishes();
  }
  void Wish(uint32_t count, net::CSBootyAwardList& rewards) {
    Require(count == 1 || count == 10, "one or ten");
    Wishes& mine = Mine();
    if (count == 1 && IsFree()) {
      mine.LastFree = m_server.Now();
    } else {
      PayWithDiamonds(m_server, kWishTicket, count, kWishPrice);
    }
    mine.Count += count;
    for (uint32_t i = 0; i < count; ++i) {
      AddRewards(rewards, kFirstSmall + Random(kSmall));
      if (++mine.Value < kNeeded || mine.Big == 0) continue;
      mine.Value -= kNeeded;
      const uint32_t plant = kBigPlants[mine.Big - kFirstBig];
      AddReward(rewards, kWholePlant, plant, kPlantPieces);
      m_winners.Add(plant);
    }
    AddReward(rewards, kItem, kStarlight, count);
    GiveRewards(m_server, rewards);
    TellWishes();
  }

 private:
  Wishes& Mine() { return m_wishes.Mine(); }
  bool IsFree() { return m_server.Now() - Mine().LastFree >= kFreeWishAgain; }

  void TellOdds() {
    stand_in::Tell<net::CSNotifyWishingWellProbability>(m_server, [](auto& odds) {
      odds.ActivityType = kStarWishes;
      for (uint32_t i = 0; i < kSmall; ++i) {
        net::CSWishingWellProbabilityEntry& entry =
            *odds.ProbabilityList[static_cast<size_t>(odds.ProbabilityCount++)];
        entry.BootyID = kFirstSmall + i;
        entry.Probability = 1.0f / kSmall;
        AddRewards(*entry.BootyList, entry.BootyID);
      }
    });
  }
  void TellWishes() {
    stand_in::Tell<net::CSNotifyWishingWellData>(m_server, [this](auto& told) {
      Wishes& mine = Mine();
      told.ActivityType = kStarWishes;
      told.BuyCnt = mine.Count;
      told.WishingValue = mine.Value;
      told.IsFree = mine.WasFree = IsFree();
      told.LastFreeTime = mine.LastFree;
      const auto add = [&](uint32_t booty, bool isBig) {
        net::CSWishingWellPoolBootyEntry& cell = *told.BootyList[static_cast<size_t>(told.BootyCnt++)];
        cell.BootyID = booty;
        cell.IsBigPrize = isBig;
      };
      for (uint32_t i = 0; i < kSmall; ++i) add(kFirstSmall + i, false);
      if (mine.Big != 0) add(mine.Big, true);
    });
  }

  GameServer& m_server;
  OfRun<Wishes> m_wishes;
  Winners m_winners{m_server,
                    kStarWishes,
                    "星空许愿",
                    {{"小雨", kBigPlants[2]}, {"Moss", kBigPlants[0]}, {"阿木", kBigPlants[3]}}};
};
}  // namespace

void Page_star_wishes(GameServer& server) {
  auto stars = std::make_shared<Stars>(server);
  server.EachRun(kStarWishes, [=] { stars->Enter(); });
  server.OnSecond([=] { stars->Look(); });
  Answer<net::CSWishingWellChooseBigPrizeReq, net::CSWishingWellChooseBigPrizeRes>(
      server, [=](const auto& asked, auto&) { stars->Choose(asked.BootyID); });
  Answer<net::CSWishingWellReq, net::CSWishingWellRes>(server, [=, &server](const auto& asked, auto& reply) {
    RefuseUnless(server.IsOpen(kStarWishes), kIsOver);
    stars->Wish(asked.BuyCnt, *reply.BootyList);
  });
}

}  // namespace stand_in
