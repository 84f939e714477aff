// The celebration above the clouds: days, tasks in two stages, arrows and gifts. The line "clouds 1" begins it,
// "clouds 1 5" on its third day; "ring 5" lets the next arrow hit the middle.
#include <algorithm>
#include <map>
#include <optional>
#include <set>

#include "proto/celebration.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/events.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"
#include "tools/stand_in_server/payments.h"
#include "tools/stand_in_server/runs.h"
#include "tools/stand_in_server/steps.h"

namespace stand_in {
namespace {
// Runs an event of seven days in which players sign in, finish tasks, shoot arrows for points and
// buy gifts. Requests come through ServeClaims to one shared Celebration, whose methods check,
// take the price, record the claim, give the prize and then tell the client the changed part.
// Signing, shooting and buying also pass through Count, which moves the tasks on. Progress belongs
// to a run of the event, and TakeLeft collects what a player had earned but not claimed. The
// tables below are addressed by position: days, tasks, rings and gifts count from 1, their rows
// from 0.
constexpr uint32_t kActivity = 107, kArrow = 3826;
constexpr uint32_t kCelebrationDays = 7, kLatePrice = 20;

// Day 1 is row 0; the size is tied to kCelebrationDays, which Sign uses as the upper limit before
// it indexes.
constexpr Reward kOfDay[kCelebrationDays] = {{kItem, kArrow, 2}, {kDiamonds, 0, 30}, {kItem, kArrow, 3},
                                             {kItem, 3908, 1},   {kItem, kArrow, 5}, {kDiamonds, 0, 100},
                                             {kItem, 3907, 1}};

enum CelebrationDeed { kLogin, kSign, kShoot, kBuy, kDeeds };
// Indexed by CelebrationDeed, so the order must follow the enum; kDeeds is only the count.
constexpr uint32_t kWayTo[kDeeds] = {163, 163, 166, 165};  // the pages of the celebration
struct CelebrationTask {
  uint32_t Stage;
  CelebrationDeed Counts;
  uint32_t Needed, Arrows;
  const char* Text;
};
// A task's id is its row plus one, and players' claims are stored by that id, so moving a row
// changes what a claim means. Keep the first stage in front: TakeLeft relies on it.
constexpr CelebrationTask kCelebrationTasks[] = {{1, kLogin, 1, 2, "登录游戏"}, {1, kSign, 1, 2, "签到1天"},
                                                 {1, kShoot, 3, 3, "射箭3次"},  {2, kShoot, 10, 5, "射箭10次"},
                                                 {2, kSign, 4, 5, "签到4天"},   {2, kBuy, 2, 5, "获得2份礼包"}};
constexpr int32_t kTasksForAll = 3;
constexpr Reward kFinalReward = {kItem, 3907, 1};  // for so many tasks

constexpr DiamondBox kScoreBoxes[] = {{10, 10}, {30, 20}, {60, 40}, {120, 80}, {210, 120}, {300, 200}};
struct Ring {
  float Rate;  // in percent
  Reward Prize;
};
// From the outermost ring to the middle; the rates add up to 100 (30 + 25 + 20 + 15 + 10).
constexpr Ring kRings[] = {{30, {kGold, 0, 100}},
                           {25, {kItem, 3001, 3}},
                           {20, {kItem, 3002, 3}},
                           {15, {kItem, 3003, 1}},
                           {10, {kDiamonds, 0, 20}}};

// The rank of a gift is its row plus one. Goods is set for gifts sold for money and links them to
// the payment; those for diamonds have 0 there.
struct CelebrationGift {
  const char* Name;
  uint32_t Price, Limit, Method, Goods;
  Reward Holds;
  uint32_t For = 0;  // it comes once this function is open; 0: at once
};
constexpr uint32_t kByDiamonds = 2, kByMoney = 1, kPets = 212;
constexpr CelebrationGift kCelebrationGifts[] = {{"每日福利", 0, 1, kByDiamonds, 0, {kItem, kArrow, 2}},
                                                 {"一束羽箭", 60, 5, kByDiamonds, 0, {kItem, kArrow, 5}},
                                                 {"射手礼包", 6, 2, kByMoney, 2801, {kItem, kArrow, 10}},
                                                 {"云端礼包", 30, 1, kByMoney, 2802, {kItem, 3907, 1}, kPets},
                                                 {"园丁的口袋", 30, 3, kByDiamonds, 0, {kItem, 3001, 20}},
                                                 {"一车金币", 40, 3, kByDiamonds, 0, {kGold, 0, 2000}}};

struct CelebrationProgress {
  uint32_t Told = 0;  // the last day of which the player was told
  std::set<uint32_t> Signed{};
  // Only the first count, kLogin, starts at 1, the rest at 0: whoever has progress at all has
  // logged in.
  uint32_t Deeds[kDeeds] = {1};
  std::set<uint32_t> Tasks{};  // claimed
  bool HasFinal = false;
  uint32_t Score = 0;
  std::set<uint32_t> Boxes{};
  // Times bought, by rank.
  std::map<uint32_t, uint32_t> Gifts{};
};

class Celebration {
 public:
  explicit Celebration(GameServer& server)
      : m_server(server), m_players(server, kActivity, {"云上庆典", &Celebration::TakeLeft, [this] {
                                                          TellTasks();
                                                          TellArrows();
                                                        }}) {}

  void Enter() {
    TellRules();
    TellDays();
    TellTasks();
    TellArrows();
    OfferGifts();
  }
  uint32_t Today() { return m_server.TodayIn(kActivity); }
  // Each player hears of a new day once.
  void Look() {
    // TellDays notes the day in Told, so the following seconds stay quiet until the day changes.
    if (Mine().Told != Today()) TellDays();
  }

  // Today is free, an earlier day costs kLatePrice, a later one is refused: on day 3, day 1 costs
  // 20 diamonds, day 3 nothing, and day 4 isn't due. Payment follows all the checks, and the day
  // is marked only after it.
  void Sign(uint32_t day, net::CSBootyAwardList& rewards) {
    Require(day >= 1 && day <= kCelebrationDays, "there is no such day");
    RefuseUnless(m_server.IsOpen(kActivity), kIsOver);
    RefuseUnless(day <= Today(), kNothingDue);
    RefuseUnless(!Mine().Signed.contains(day), kTakenAlready);
    if (day < Today()) Pay(m_server, {.MoneyType = kDiamonds, .Money = kLatePrice});
    Mine().Signed.insert(day);
    Give(rewards, kOfDay[day - 1]);
    TellDays();
    Count(kSign);
  }
  void ClaimTask(uint32_t id, net::CSBootyAwardList& rewards) {
    Require(id >= 1 && id <= std::size(kCelebrationTasks), "there is no such task");
    const CelebrationTask& task = kCelebrationTasks[id - 1];
    RefuseUnless(IsFinished(Mine(), task), kNothingDue);
    // insert both tests and records the claim. It must follow IsFinished, or a task asked for too
    // early would be marked as claimed.
    RefuseUnless(Mine().Tasks.insert(id).second, kTakenAlready);
    Give(rewards, {kItem, kArrow, task.Arrows});
    TellTasks();
  }
  void ClaimFinal(net::CSBootyAwardList& rewards) {
    RefuseUnless(HasWonFinal(Mine()), kNothingDue);
    // exchange sets the mark and returns the old one, so a second claim is refused; the check
    // above must come first for the same reason as in ClaimTask.
    RefuseUnless(!std::exchange(Mine().HasFinal, true), kTakenAlready);
    Give(rewards, kFinalReward);
    TellTasks();
  }
  uint32_t Shoot(net::CSBootyAwardList& rewards) {
    Pay(m_server, {.Item = kArrow, .Items = 1});
    // A ring set by HitNext is used once and cleared; otherwise chance draws a row, and the 1
    // added makes it a ring from 1 to 5.
    const uint32_t ring =
        m_next ? *std::exchange(m_next, {}) : 1 + static_cast<uint32_t>(DrawByOdds(kRings, &Ring::Rate));
    constexpr uint32_t kOutermost = 6;  // as the game shows it: the middle counts ten
    // Ring 1 scores 6 + 1 - 1 = 6, ring 5 scores 10.
    Mine().Score += kOutermost + ring - 1;
    Give(rewards, kRings[ring - 1].Prize);
    TellArrows();
    Count(kShoot);
    return ring;
  }
  void TakeBox(uint32_t score, net::CSBootyAwardList& rewards) {
    ClaimStep(kScoreBoxes, score, Mine().Score, Mine().Boxes, rewards);
    GiveRewards(m_server, rewards);
    TellArrows();
  }
  // Checks without selling; BuyGift and the request that precedes a payment share it. Looking up
  // the count creates an entry of 0 for a gift not bought yet.
  const CelebrationGift& MayBuy(uint32_t rank) {
    Require(rank >= 1 && rank <= std::size(kCelebrationGifts), "there is no such gift");
    RefuseUnless(m_server.IsOpen(kActivity), kIsOver);
    const CelebrationGift& gift = kCelebrationGifts[rank - 1];
    RefuseUnless(IsOffered(gift), kTooLow);
    RefuseUnless(Mine().Gifts[rank] < gift.Limit, kTakenAlready);
    return gift;
  }
  void BuyGift(uint32_t rank, net::CSBootyAwardList& rewards) {
    const CelebrationGift& gift = MayBuy(rank);
    // Gifts for money are counted through the payment's OnSold instead, so they must not pass
    // here.
    Require(gift.Method == kByDiamonds, "it costs money");
    Pay(m_server, {.MoneyType = kDiamonds, .Money = gift.Price});
    Give(rewards, gift.Holds);
    Sold(rank);
  }
  // The rank isn't checked here: callers must pass one from the table.
  bool IsSoldOut(uint32_t rank) { return Mine().Gifts[rank] >= kCelebrationGifts[rank - 1].Limit; }
  // Both ways of buying end here, after diamonds or after a payment, so the limit and the task of
  // buying count them alike.
  void Sold(uint32_t rank) {
    ++Mine().Gifts[rank];
    TellGifts();
    Count(kBuy);
  }
  // One value for the whole server, not one per player: whoever shoots next uses it up.
  void HitNext(uint32_t ring) { m_next = ring; }
  void OfferGifts();

 private:
  CelebrationProgress& Mine() { return m_players.Mine(); }
  // Works on the progress handed in, not on Mine(), and only fills the list. Claims are marked
  // here too, so that nothing is added twice.
  static void TakeLeft(CelebrationProgress& last, net::CSBootyAwardList& left) {
    // To log in isn't worth a letter.
    if (last.Deeds[kSign] + last.Deeds[kShoot] + last.Deeds[kBuy] == 0) return;
    TakeReached(kScoreBoxes, last.Score, last.Boxes, left);
    for (uint32_t id = 1; id <= std::size(kCelebrationTasks); ++id) {
      const CelebrationTask& task = kCelebrationTasks[id - 1];
      // A claim made in this loop can open the second stage for the tasks after it. With 10 shots
      // and tasks 1 and 2 claimed, task 3 is added, which completes stage 1, and task 4 then
      // counts as finished in the same pass.
      if (IsFinished(last, task) && last.Tasks.insert(id).second) AddUpReward(left, kItem, kArrow, task.Arrows);
    }
    if (HasWonFinal(last) && !std::exchange(last.HasFinal, true)) AddReward(left, kFinalReward);
  }
  bool IsOffered(const CelebrationGift& gift) const { return gift.For == 0 || m_server.HasOpened(gift.For); }
  // Hands on the whole list, not just this prize, so call it once for each reply: a second call
  // would pass the first prize on again.
  void Give(net::CSBootyAwardList& rewards, const Reward& prize) {
    AddReward(rewards, prize);
    GiveRewards(m_server, rewards);
  }
  void Count(CelebrationDeed deed) {
    ++Mine().Deeds[deed];
    TellTasks();
  }
  // The stage of the tasks: the second one begins when all of the first is claimed.
  static uint32_t StageOf(const CelebrationProgress& player) {
    const auto claimed =
        std::ranges::count_if(player.Tasks, [](uint32_t id) { return kCelebrationTasks[id - 1].Stage == 1; });
    return claimed == std::ranges::count(kCelebrationTasks, 1u, &CelebrationTask::Stage) ? 2 : 1;
  }
  // Deeds are counted from the start of the run, whatever the stage: ten shots made during stage 1
  // finish "射箭10次" as soon as stage 2 opens.
  static bool IsFinished(const CelebrationProgress& player, const CelebrationTask& task) {
    return task.Stage <= StageOf(player) && player.Deeds[task.Counts] >= task.Needed;
  }
  // Counts finished tasks, claimed or not, so the three of stage 1 are enough even while stage 2
  // is closed.
  static bool HasWonFinal(const CelebrationProgress& player) {
    return std::ranges::count_if(kCelebrationTasks, [&](const CelebrationTask& task) {
             return IsFinished(player, task);
           }) >= kTasksForAll;
  }
  // Sends a message of progress with the times of the run filled in first. The caller must name T,
  // which can't be deduced from a lambda.
  template <class T>
  void TellState(std::function<void(T&)> fill) {
    stand_in::Tell<T>(m_server, [&](T& told) {
      const GameServer::Run run = m_server.RunOf(kActivity);
      // The times are unsigned: min keeps the start from wrapping round below zero and gives 0
      // instead.
      told.ActOpenTime = run.Since - std::min(run.Since, kBehind);
      told.ActEndTime = run.End;
      fill(told);
    });
  }

  void TellRules();
  void TellDays() {
    constexpr uint32_t kDaily = 1;  // the gift that is there each day
    // exchange returns the day told before, so this holds once a day. Dropping the count of gift 1
    // makes it available again: bought on day 2, it can be had anew on day 3. Other gifts keep
    // their counts for the run.
    if (std::exchange(Mine().Told, Today()) != Today() && Mine().Gifts.erase(kDaily) != 0) TellGifts();
    TellState<net::CSNotifyXianJieActSignData>([this](auto& told) {
      told.Day = Today();
      for (uint32_t day : Mine().Signed) {
        // The count goes up only in the second line, so that both fields land in the same entry.
        told.DataList[told.DataCnt]->Days = day;
        told.DataList[told.DataCnt++]->HaveDrawn = 1;
      }
    });
  }
  void TellTasks() {
    TellState<net::CSNotifyXianJieActTaskData>([this](auto& told) {
      told.Stage = StageOf(Mine());
      told.IsAwardFinTask = Mine().HasFinal;
      for (const CelebrationTask& task : kCelebrationTasks) {
        net::CSXianJieActTaskDataEntry& entry = *told.DataList[told.DataCnt++];
        // DataCnt has already been raised, so the first entry gets 1, the id that ClaimTask
        // expects.
        entry.TaskID = told.DataCnt;
        entry.Stage = task.Stage;
        // Capped at what is needed: after 12 shots the task of 3 shows 3, that of 10 shows 10.
        entry.Progress = static_cast<int32_t>(std::min(Mine().Deeds[task.Counts], task.Needed));
        entry.HaveDrawn = Mine().Tasks.contains(entry.TaskID);
      }
    });
  }
  void TellArrows() {
    TellState<net::CSNotifyXianJieActArcheryData>([this](auto& told) {
      told.Score = Mine().Score;
      for (uint32_t box : Mine().Boxes) {
        told.DataList[told.DataCnt]->ScoreCnt = box;
        told.DataList[told.DataCnt++]->HaveDrawn = 1;
      }
    });
  }
  void TellGifts() {
    TellState<net::CSNotifyXianJieActGiftData>([this](auto& told) {
      for (auto [rank, times] : Mine().Gifts) {
        told.DataList[told.DataCnt]->GiftRank = rank;
        told.DataList[told.DataCnt++]->BuyCnt = times;
      }
    });
  }

  GameServer& m_server;
  std::optional<uint32_t> m_next;  // the ring that the next arrow hits; nothing: chance decides
  OfRun<CelebrationProgress> m_players;
};

// Sends the fixed tables for days, tasks and arrows. The gifts are told apart, in OfferGifts,
// because that list depends on what the player has opened.
void Celebration::TellRules() {
  stand_in::Tell<net::CSNotifyXianJieActSignCfg>(m_server, [](auto& told) {
    told.ReSignMoneyType = kDiamonds;
    told.ReSignMoneyCount = kLatePrice;
    for (const Reward& prize : kOfDay) {
      net::CSXianJieActSignCfgEntry& day = *told.ConfigList[told.ConfigCnt++];
      day.Days = told.ConfigCnt;
      day.BootyAwardCnt = 1;
      AddReward(*day.BootyAwardList[0], prize);
    }
  });
  stand_in::Tell<net::CSNotifyXianJieActTaskCfg>(m_server, [](auto& told) {
    told.FinTaskCnt = kTasksForAll;
    AddReward(*told.FinTaskBootyAwardList, kFinalReward);
    for (const CelebrationTask& task : kCelebrationTasks) {
      net::CSXianJieActTaskCfgEntry& entry = *told.CfgList[told.CfgCnt++];
      entry.TaskID = told.CfgCnt;
      entry.Stage = task.Stage;
      entry.TaskDesc = task.Text;
      entry.MaxProgress = task.Needed;
      entry.JumpID = kWayTo[task.Counts];
      AddReward(*entry.BootyAwardList, kItem, kArrow, task.Arrows);
    }
  });
  stand_in::Tell<net::CSNotifyXianJieActArcheryCfg>(m_server, [](auto& told) {
    told.ArcheryType = kArrow;
    told.ArcheryCount = 1;
    for (const Ring& each : kRings) {
      net::CSXianJieActArcheryCfgEntry& ring = *told.CfgList[told.CfgCnt++];
      // The number of the ring, 1 to 5, as Shoot returns it, not the 6 to 10 points it adds.
      ring.Score = told.CfgCnt;
      ring.GaiLv = RateText(each.Rate);
    }
    for (const DiamondBox& box : kScoreBoxes) {
      net::CSXianJieActScoreRewardCfgEntry& entry = *told.RewardCfgList[told.RewardCfgCnt++];
      entry.ScoreCnt = box.Needed;
      entry.BoxIcon = "arrow_box";
      AddReward(*entry.BootyAwardList, kDiamonds, 0, box.Diamonds);
    }
  });
}

// Gifts not yet offered are left out, but the others keep their rank from the table: without kPets
// the list holds 1, 2, 3, 5 and 6. A rank is therefore no index into the list sent.
void Celebration::OfferGifts() {
  stand_in::Tell<net::CSNotifyXianJieActGiftCfg>(m_server, [this](auto& told) {
    for (uint32_t rank = 1; rank <= std::size(kCelebrationGifts); ++rank) {
      const CelebrationGift& gift = kCelebrationGifts[rank - 1];
      if (!IsOffered(gift)) continue;
      net::CSXianJieActGiftCfgEntry& entry = *told.CfgList[told.CfgCnt++];
      entry.GiftRank = rank;
      entry.GiftName = gift.Name;
      entry.GiftID = gift.Goods;
      entry.SalePrice = gift.Price;
      entry.LimitCnt = gift.Limit;
      entry.MoneyType = kDiamonds;
      entry.PPPmentMethod = gift.Method;
      AddReward(*entry.BootyAwardList, gift.Holds);
    }
  });
  TellGifts();
}

// Each handler passes on the reply's own reward list, so the client sees what was given.
void ServeClaims(GameServer& server, const std::shared_ptr<Celebration>& all) {
  Answer<net::CSXianJieActSignAwardReq, net::CSXianJieActSignAwardRes>(
      server, [all](const auto& asked, auto& reply) { all->Sign(asked.SignDay, *reply.BootyAwardList); });
  Answer<net::CSXianJieActTaskAwardReq, net::CSXianJieActTaskAwardRes>(
      server, [all](const auto& asked, auto& reply) { all->ClaimTask(asked.TaskID, *reply.BootyAwardList); });
  Answer<net::CSXianJieActAwardFinTaskReq, net::CSXianJieActAwardFinTaskRes>(
      server, [all](const auto&, auto& reply) { all->ClaimFinal(*reply.BootyAwardList); });
  Answer<net::CSXianJieActArcheryReq, net::CSXianJieActArcheryRes>(
      server, [all](const auto&, auto& reply) { reply.Score = all->Shoot(*reply.BootyAwardList); });
  Answer<net::CSXianJieActArcheryAwardReq, net::CSXianJieActArcheryAwardRes>(
      server, [all](const auto& asked, auto& reply) { all->TakeBox(asked.ScoreCnt, *reply.BootyAwardList); });
  Answer<net::CSXianJieActGiftAwardReq, net::CSXianJieActGiftAwardRes>(
      server, [all](const auto& asked, auto& reply) { all->BuyGift(asked.GiftRank, *reply.BootyAwardList); });
  // Nothing is taken or counted yet; the reply only names the goods to pay for.
  Answer<net::CSXianJieActGiftAwardPreReq, net::CSXianJieActGiftAwardPreRes>(
      server, [all](const auto& asked, auto& reply) { reply.GiftID = all->MayBuy(asked.GiftRank).Goods; });
}
}  // namespace

void Page_immortal_celebration(GameServer& server) {
  auto all = std::make_shared<Celebration>(server);
  server.EachRun(kActivity, [all] { all->Enter(); });
  server.OnSecond([all] { all->Look(); });
  // A higher level may open the function a gift waits for, so the offer is sent again.
  server.OnLevel([&server, all] {
    if (server.IsOpen(kActivity)) all->OfferGifts();
  });
  ServeClaims(server, all);
  for (uint32_t rank = 1; rank <= std::size(kCelebrationGifts); ++rank) {
    // Refers to the constant table, not to a loop variable, so the Rewards lambda may keep the
    // reference after the loop ends. The rank does change with the loop and is captured by value.
    const CelebrationGift& gift = kCelebrationGifts[rank - 1];
    if (gift.Method != kByMoney) continue;
    Sell(server, gift.Goods,
         {.Price = static_cast<int32_t>(gift.Price),
          .Name = gift.Name,
          .Rewards = [&gift](auto& rewards) { AddReward(rewards, gift.Holds); },
          .OnSold = [all, rank] { all->Sold(rank); },
          .Activities = {kActivity},
          .IsSoldOut = [all, rank](uint32_t) { return all->IsSoldOut(rank); }});
  }
  // A player who comes late finds the days before.
  server.Gm("clouds", [&server](const GmWords& words) {
    // The days left also set how far the run has advanced: "clouds 1 5" leaves 5 and puts 7 - 5 =
    // 2 behind, which makes it the third day. min keeps the unsigned difference at 0 when more
    // than 7 days are asked for.
    const uint32_t days = NumberIn(words, 0) != 0 ? NumberIn(words, 1, kCelebrationDays) : 0;
    HoldEvent(server, std::span(&kActivity, 1), days, kCelebrationDays - std::min(days, kCelebrationDays));
  });
  server.Gm("ring", [all](const GmWords& words) {
    const uint32_t ring = NumberIn(words, 0, std::size(kRings));
    // Shoot uses the ring as an index without a check of its own, so a wrong number must stop
    // here.
    Require(ring >= 1 && ring <= std::size(kRings), "there are five rings");
    all->HitNext(ring);
  });
}

}  // namespace stand_in
