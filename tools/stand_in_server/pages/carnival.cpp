// The carnival of a player's first seven days, from the one on which it opens for him. Each day has goals, which
// count what he does, and gifts.
#include "proto/carnival.h"
#include "proto/daily_sign.h"
#include "proto/plant.h"
#include "proto/result.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/steps.h"

namespace stand_in {
namespace {
constexpr uint32_t kCarnival = 21, kCarnivalDays = 7;
constexpr DiamondBox kCarnivalBoxes[] = {{20, 50}, {60, 100}, {120, 200}, {200, 500}};  // for points

enum class CarnivalDeed { None, Comes, Signs, RaisesPlants };
struct Goal {
  const char* Text;
  CarnivalDeed What;
  uint32_t Needed;
  uint32_t Way;
};
constexpr Goal kGoals[] = {{"登录游戏", CarnivalDeed::Comes, 0, 0},
                           {"完成每日签到", CarnivalDeed::Signs, 1, 0},
                           {"提升植物等级", CarnivalDeed::RaisesPlants, 3, 50}};
struct CarnivalGift {
  const char* Text;
  int32_t Before, Price, Limit;
  uint32_t IsGoodValue;
};
constexpr CarnivalGift kCarnivalGifts[] = {{"狂欢见面礼", 0, 0, 1, 0}, {"狂欢特惠包", 60, 30, 2, 1}};
constexpr uint32_t kGoalPoints = 10, kGiftPoints = 5;

constexpr uint32_t GoalsOf(uint32_t day) { return 10 * day + 1; }
constexpr uint32_t GiftsOf(uint32_t day) { return 10 * day + 2; }
constexpr uint32_t GiftId(uint32_t day, uint32_t sub) { return 100 * day + sub; }

struct CarnivalProgress {
  uint32_t FirstDay = 0, LastDay = 0;
  std::map<std::pair<uint32_t, CarnivalDeed>, uint32_t> Deeds{};  // by day
  std::set<std::pair<uint32_t, uint32_t>> Claimed{};              // tasks with their goals
  std::map<uint32_t, uint32_t> Gifts{};
  std::set<uint32_t> Boxes{};
  uint32_t Points = 0;
};

void FillGoal(net::CSBootyAwardList& rewards, uint32_t day, uint32_t sub) {
  AddReward(rewards, kItem, sub == 1 ? 3001 : 3002, 5 * day);
  AddReward(rewards, kDiamonds, 0, 10 * sub);
}
void FillGift(net::CSBootyAwardList& rewards, uint32_t day, uint32_t sub) {
  AddReward(rewards, kItem, 3003, sub);
  AddReward(rewards, kItem, 3001, 10 * day);
}

class Carnival {
 public:
  explicit Carnival(GameServer& server) : m_server(server) {}

  void Enter() {
    constexpr uint32_t kFunction = 603;
    if (Mine().FirstDay == 0 || !m_server.HasOpened(kFunction)) Mine().FirstDay = Day();
    if (std::exchange(Mine().LastDay, Day()) != Day() && !m_server.IsFirstDay()) Count(CarnivalDeed::Comes, 1);
    if (IsOver()) SendLeft();
    TellConfig();
    TellState();
  }
  // A deed counts for each day that has begun.
  void Count(CarnivalDeed deed, uint32_t times) {
    if (IsOver()) return;
    for (uint32_t day = 1; day <= Today(); ++day) Mine().Deeds[{day, deed}] += times;
  }
  void Does(CarnivalDeed deed, uint32_t times = 1) {
    Count(deed, times);
    TellState();
  }

  void Claim(uint32_t task, uint32_t sub, net::CSBootyAwardList& rewards) {
    const uint32_t day = task / 10;
    Require(task == GoalsOf(day) && day <= kCarnivalDays && sub >= 1 && sub <= std::size(kGoals),
            "there is no such goal");
    RefuseUnless(!IsOver(), kIsOver);
    RefuseUnless(day <= Today() && IsComplete(day, kGoals[sub - 1]), kNothingDue);
    RefuseUnless(Mine().Claimed.insert({task, sub}).second, kTakenAlready);
    FillGoal(rewards, day, sub);
    Give(rewards, kGoalPoints);
  }
  void Buy(uint32_t task, uint32_t sub, net::CSBootyAwardList& rewards) {
    const uint32_t day = task / 10;
    Require(task == GiftsOf(day) && day <= kCarnivalDays && sub >= 1 && sub <= std::size(kCarnivalGifts),
            "there is no such gift");
    RefuseUnless(!IsOver(), kIsOver);
    const CarnivalGift& gift = kCarnivalGifts[sub - 1];
    uint32_t& bought = Mine().Gifts[GiftId(day, sub)];
    RefuseUnless(day <= Today() && !IsForTomorrow(day, gift), kNothingDue);
    RefuseUnless(bought < static_cast<uint32_t>(gift.Limit), kPackSoldOut);
    Pay(m_server, {.MoneyType = kDiamonds, .Money = static_cast<uint32_t>(gift.Price)});
    ++bought;
    FillGift(rewards, day, sub);
    Give(rewards, kGiftPoints);
  }
  void TakeBox(uint32_t points, net::CSBootyAwardList& rewards) {
    RefuseUnless(!IsOver(), kIsOver);
    ClaimStep(kCarnivalBoxes, points, Mine().Points, Mine().Boxes, rewards);
    Give(rewards, 0);
  }

 private:
  CarnivalProgress& Mine() { return m_players[m_server.Asking()]; }
  uint32_t Day() const { return m_server.Today(); }
  bool IsOver() { return Day() >= Mine().FirstDay + kCarnivalDays; }
  uint32_t Today() { return std::min(Day() - Mine().FirstDay + 1, kCarnivalDays); }
  bool IsForTomorrow(uint32_t day, const CarnivalGift& gift) const {
    return day == 1 && gift.Price == 0 && m_server.IsFirstDay();
  }
  bool IsComplete(uint32_t day, const Goal& goal) {
    return Mine().Deeds[{day, goal.What}] >= std::max(goal.Needed, 1u);
  }
  // What he has reached in time and not claimed comes by mail, with the boxes that its points open.
  void SendLeft() {
    CarnivalProgress& mine = Mine();
    net::CSBootyAwardList left;
    for (uint32_t day = 1; day <= kCarnivalDays; ++day) {
      for (uint32_t sub = 1; sub <= std::size(kGoals); ++sub) {
        if (!IsComplete(day, kGoals[sub - 1]) || !mine.Claimed.insert({GoalsOf(day), sub}).second) continue;
        net::CSBootyAwardList rewards;
        FillGoal(rewards, day, sub);
        AddUpRewards(left, rewards);
        mine.Points += kGoalPoints;
      }
    }
    TakeReached(kCarnivalBoxes, mine.Points, mine.Boxes, left);
    MailLeft(m_server, "七日嘉年华", left);
  }
  void Give(const net::CSBootyAwardList& rewards, uint32_t points) {
    Mine().Points += points;
    GiveRewards(m_server, rewards);
    TellState();
  }

  void TellConfig() {
    stand_in::Tell<net::CSNotifyCarnivalTaskCfg>(m_server, [](auto& told) {
      for (uint32_t day = 1; day <= kCarnivalDays; ++day) {
        for (bool isGift : {false, true}) {
          net::CSCarnivalTaskCfgEntry& task = *told.CfgList[static_cast<size_t>(told.CfgCnt++)];
          task.TaskID = static_cast<int32_t>(isGift ? GiftsOf(day) : GoalsOf(day));
          task.TaskTitle = isGift ? "特惠礼包" : "每日目标";
          task.Days = static_cast<int32_t>(day);
          task.Type = isGift ? 2 : 1;
        }
      }
    });
    stand_in::Tell<net::CSNotifyCarnivalSubTaskCfg>(m_server, [this](auto& told) {
      for (uint32_t day = 1; day <= kCarnivalDays; ++day) {
        for (uint32_t sub = 1; sub <= std::size(kGoals); ++sub) FillGoalConfig(Next(told), day, sub);
        for (uint32_t sub = 1; sub <= std::size(kCarnivalGifts); ++sub) {
          if (!IsForTomorrow(day, kCarnivalGifts[sub - 1])) FillGiftConfig(Next(told), day, sub);
        }
      }
      // A newcomer finds enough to claim: his first day counts from the next one on.
      if (m_server.AskingPlayer().IsNewcomer) told.CfgList[0]->TaskDesc = "次日登录";
    });
    stand_in::Tell<net::CSNotifyCarnivalTaskCntAwardCfg>(m_server, [](auto& told) {
      for (auto [points, diamonds] : kCarnivalBoxes) {
        net::CSCarnivalTaskCntAwardEntry& box = *told.CfgList[static_cast<size_t>(told.CfgCnt++)];
        box.ID = told.CfgCnt;
        box.NeedPoint = static_cast<int32_t>(points);
        AddReward(*box.BootyList, kDiamonds, 0, diamonds);
      }
    });
  }
  static net::CSCarnivalSubTaskCfgEntry& Next(net::CSNotifyCarnivalSubTaskCfg& told) {
    return *told.CfgList[static_cast<size_t>(told.CfgCnt++)];
  }
  static void FillGoalConfig(net::CSCarnivalSubTaskCfgEntry& entry, uint32_t day, uint32_t sub) {
    const Goal& goal = kGoals[sub - 1];
    entry.TaskID = GoalsOf(day);
    entry.TaskSubID = sub;
    entry.TaskDesc = goal.Text;
    entry.MaxProgress = goal.Needed;
    entry.JumpWin = goal.Way;
    entry.TaskPoint = kGoalPoints;
    FillGoal(*entry.TaskBootyList, day, sub);
  }
  static void FillGiftConfig(net::CSCarnivalSubTaskCfgEntry& entry, uint32_t day, uint32_t sub) {
    const CarnivalGift& gift = kCarnivalGifts[sub - 1];
    entry.TaskID = GiftsOf(day);
    entry.TaskSubID = sub;
    entry.TaskDesc = gift.Text;
    entry.TaskPoint = kGiftPoints;
    entry.OriPrice = gift.Before;
    entry.SalePrice = gift.Price;
    entry.LimitCnt = gift.Limit;
    entry.MoneyType = kDiamonds;
    entry.GiftID = GiftId(day, sub);
    entry.ValueTag = gift.IsGoodValue;
    FillGift(*entry.GiftBootyList, day, sub);
  }

  void TellState() {
    stand_in::Tell<net::CSNotifyCarnivalTaskData>(m_server, [this](auto& told) {
      CarnivalProgress& mine = Mine();
      told.FullList = 1;
      told.TaskProgressCnt = static_cast<int32_t>(mine.Points);
      told.ActDayIdx = Today();
      told.ActEndTime = m_server.Midnight(kCarnivalDays - (Day() - mine.FirstDay));
      told.ActOpenTime = told.ActEndTime - kCarnivalDays * kDay;
      for (uint32_t day = 1; day <= kCarnivalDays; ++day) {
        for (uint32_t sub = 1; sub <= std::size(kGoals); ++sub) {
          const Goal& goal = kGoals[sub - 1];
          net::CSCarnivalTaskDataEntry& entry = *told.TaskList[static_cast<size_t>(told.TaskCnt++)];
          entry.TaskID = GoalsOf(day);
          entry.TaskSubID = sub;
          entry.Progress = static_cast<int32_t>(mine.Deeds[{day, goal.What}]);
          entry.ProgressMax = static_cast<int32_t>(goal.Needed);
          entry.CompleteTime = IsComplete(day, goal) ? m_server.Now() : 0;
          entry.HaveDrawn = mine.Claimed.contains({entry.TaskID, sub});
        }
      }
      for (uint32_t points : mine.Boxes) {
        net::CSCarnivalTaskCntEntry& box = *told.AwardRecord[told.AwardCnt++];
        box.NeedPoint = points;
        box.CompleteTime = m_server.Now();
        box.HaveDrawn = 1;
      }
      for (uint32_t day = 1; day <= kCarnivalDays; ++day) {
        for (uint32_t sub = 1; sub <= std::size(kCarnivalGifts); ++sub) {
          const uint32_t count = mine.Gifts[GiftId(day, sub)];
          if (count == 0) continue;
          net::CSCarnivalGiftAwardEntry& entry = *told.GiftRecord[static_cast<size_t>(told.GiftCnt++)];
          entry.GiftID = GiftId(day, sub);
          entry.BuyCnt = count;
        }
      }
    });
  }

  GameServer& m_server;
  std::map<uint32_t, CarnivalProgress> m_players;  // by account
};
}  // namespace

void Page_carnival(GameServer& server) {
  auto carnival = std::make_shared<Carnival>(server);
  server.OpenActivity(kCarnival);  // each player has days of his own
  server.EachDay([=] { carnival->Enter(); });
  server.After(net::CSDailySignActSignReq::kCommand, [=] { carnival->Does(CarnivalDeed::Signs); });
  server.After(net::CSPlantUpLevelReq::kCommand, [=](const Packet& request) {
    carnival->Does(CarnivalDeed::RaisesPlants, Unpacked<net::CSPlantUpLevelReq>(request)->UpCnt);
  });

  Answer<net::CSDrawnCarnivalTaskAwardReq, net::CSDrawnCarnivalTaskAwardRes>(
      server, [=](const auto& asked, auto& reply) {
        carnival->Claim(asked.TaskID, asked.TaskSubID, *reply.BootyAwardList);
      });
  Answer<net::CSBuyCarnivalGiftReq, net::CSBuyCarnivalGiftRes>(server, [=](const auto& asked, auto& reply) {
    carnival->Buy(asked.TaskID, asked.TaskSubID, *reply.BootyList);
  });
  Answer<net::CSDrawnCarnivalTaskCntAwardReq, net::CSDrawnCarnivalTaskCntAwardRes>(
      server, [=](const auto& asked, auto& reply) {
        carnival->TakeBox(static_cast<uint32_t>(asked.TaskCnt), *reply.BootyList);
      });
}

}  // namespace stand_in
