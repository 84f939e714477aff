// Sign-ins: every day, in cycles of seven, on a player's first days, and on those of a festival ("openact 5 7"), a
// celebration or a co-branded event. A player who didn't begin as a newcomer has missed two days of his cycle, and
// has signed on two others.
#include "proto/daily_sign.h"
#include "proto/limited_gift.h"
#include "proto/login_activity.h"
#include "proto/login_award.h"
#include "proto/result.h"
#include "proto/turntable.h"
#include "tools/stand_in_server/adverts.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/payments.h"
#include "tools/stand_in_server/runs.h"

namespace stand_in {
namespace {
constexpr uint32_t kDailySignIn = 10, kCycleSignIn = 115, kFestivalSignIn = 5;  // activities
constexpr uint32_t kNewPlayers = 56, kCelebration = 153, kCobrand = 192;
constexpr uint32_t kWithGreatDays[] = {kNewPlayers, kCelebration, kCobrand};  // the co-branded event brings more
constexpr uint32_t kRose = 111, kCastle = 3365;
constexpr int32_t kDailyDays = 28, kCycleDays = 7, kMostDays = 7;
constexpr int32_t kDaysBefore = 2;
constexpr int32_t kSignInTotals[] = {3, 7, 14, 28};
constexpr uint32_t kPrivilege = 2601, kLateSign = 20;  // goods; diamonds
constexpr uint32_t kPrivilegeDays = 30;
enum State : uint8_t { kDone = 1, kCan, kCannot, kCanAgain = 5, kDoneAgain };  // of days and boxes

struct SignedDays {
  uint32_t FirstDay = 0, CyclesSince = 0;
  int32_t Signed = 0;  // days of the month
  uint32_t LastDay = 0, LastAgain = 0;
  int32_t CycleNow = 0;
  std::set<int32_t> Totals{}, Cycle{};
  uint32_t PrivilegeEnd = 0;
};

void FillDaily(net::CSBootyAwardList& rewards, int32_t day) {
  switch (day % 7) {
    case 0: return AddReward(rewards, kItem, 3003, 3);
    case 3: return AddReward(rewards, kDiamonds, 0, 50);
    case 5: return AddReward(rewards, kItem, 3002, 10);
    default: return AddReward(rewards, kItem, 3001, static_cast<uint32_t>(5 + day));
  }
}
void FillTotal(net::CSBootyAwardList& rewards, int32_t days) {
  AddUpReward(rewards, kDiamonds, 0, static_cast<uint32_t>(20 * days));
  AddUpReward(rewards, kItem, 3003, static_cast<uint32_t>(days / 3));
}
void FillCycle(net::CSBootyAwardList& rewards, int32_t day, bool isHigh) {
  if (isHigh) return AddReward(rewards, kDiamonds, 0, static_cast<uint32_t>(50 + 10 * day));
  if (day == kCycleDays) return AddReward(rewards, kItem, 3908, 1);
  AddReward(rewards, kItem, 3002, static_cast<uint32_t>(10 + 5 * day));  // worth what signing late costs
}
void FillFestival(net::CSBootyAwardList& rewards, int32_t day) {
  AddReward(rewards, kGold, 0, static_cast<uint32_t>(200 * day));
  AddReward(rewards, kItem, 3003, static_cast<uint32_t>(day));
}
void FillUsualDay(net::CSBootyAwardList& rewards, int32_t day) {
  AddReward(rewards, day % 2 == 0 ? kDiamonds : kItem, day % 2 == 0 ? 0 : 3003, day * 10u);
}
void FillGreatDay(uint32_t activity, net::CSBootyAwardList& rewards) {
  AddReward(rewards, kItem, 3908, 3);
  activity == kNewPlayers    ? AddReward(rewards, kWholePlant, kRose, 20)
  : activity == kCelebration ? AddReward(rewards, kItem, kCastle, 1)
                             : AddReward(rewards, kItem, 3004, 10);
  AddReward(rewards, kDiamonds, 0, 500);
}

class SignIns {
 public:
  explicit SignIns(GameServer& server) : m_server(server) {
    for (uint32_t activity : {kNewPlayers, kCelebration, kCobrand, kFestivalSignIn})
      m_days.try_emplace(activity, server, activity);
  }

  void Enter() {
    constexpr uint32_t kFunction = 609;
    SignedDays& mine = Mine();
    if (mine.FirstDay == 0) {
      mine.FirstDay = mine.CyclesSince = Day();
      if (!m_server.AskingPlayer().IsNewcomer) mine.Signed = kDaysBefore;
    }
    if (!m_server.HasOpened(kFunction)) mine.CyclesSince = Day();  // nobody misses days that he can't sign
    BeginAnew();
    TellCycleConfig();
    TellDaily();
    TellCycle();
    EnterFestival();
    for (uint32_t activity : kWithGreatDays) EnterEvent(activity);
  }
  void EnterFestival() {
    TellFestivalConfig();
    TellFestival();
  }
  void EnterEvent(uint32_t activity) {
    TellEventConfig(activity);
    TellEvent(activity);
  }

  void SignDaily(int32_t day, net::CSBootyAwardList& rewards) {
    SignedDays& mine = Mine();
    RefuseUnless(mine.LastDay != Day() && day == mine.Signed + 1, kTakenAlready);
    mine.LastDay = Day();
    ++mine.Signed;
    FillDaily(rewards, day);
    GiveRewards(m_server, rewards);
    TellDaily();
  }
  void SignDailyAgain(net::CSBootyAwardList& rewards) {
    if (Mine().LastDay != Day() || Mine().LastAgain == Day()) return;
    Mine().LastAgain = Day();
    FillDaily(rewards, Mine().Signed);
    TellDaily();
  }
  void TakeTotal(int32_t days, net::CSBootyAwardList& rewards) {
    Require(std::ranges::count(kSignInTotals, days) == 1, "there is no such box");
    RefuseUnless(days <= Mine().Signed, kNothingDue);
    RefuseUnless(Mine().Totals.insert(days).second, kTakenAlready);
    FillTotal(rewards, days);
    GiveRewards(m_server, rewards);
    TellDaily();
  }

  void SignCycle(int32_t day, net::CSBootyAwardList& rewards) {
    Require(day >= 1 && day <= kCycleDays, "there is no such day");
    RefuseUnless(day <= CycleDay(), kNothingDue);
    RefuseUnless(!Mine().Cycle.contains(day), kTakenAlready);
    // Yesterday was free when he tapped, if he did that just before midnight.
    const bool wasFree = day == CycleDay() - 1 && m_server.Now() == m_server.Midnight(0);
    if (day < CycleDay() && !wasFree) Pay(m_server, {.MoneyType = kDiamonds, .Money = kLateSign});
    Mine().Cycle.insert(day);
    FillCycle(rewards, day, false);
    if (HasPrivilege()) FillCycle(rewards, day, true);
    GiveRewards(m_server, rewards);
    TellCycle();
  }
  // The rewards that the player has missed on signed days come with the privilege.
  void SellPrivilege() {
    net::CSBootyAwardList missed;
    if (!HasPrivilege()) {
      for (int32_t day : Mine().Cycle) FillCycle(missed, day, true);
    }
    if (missed.AwardItemCnt > 0) GiveAndShow(m_server, missed);
    Mine().PrivilegeEnd = std::max(m_server.Now(), Mine().PrivilegeEnd) + kPrivilegeDays * kDay;
    TellCycle();
  }
  void EndPrivilege() {
    if (Mine().PrivilegeEnd == 0 || HasPrivilege()) return;
    Mine().PrivilegeEnd = 0;
    TellCycle();
  }

  void SignFestival(int32_t day, net::CSBootyAwardList& rewards) {
    Sign(kFestivalSignIn, day);
    FillFestival(rewards, day);
    GiveRewards(m_server, rewards);
    TellFestival();
  }
  void SignEvent(uint32_t activity, int32_t day, net::CSBootyAwardList& rewards) {
    Require(std::ranges::count(kWithGreatDays, activity) == 1, "these days are claimed all at once");
    Sign(activity, day);
    FillEvent(activity, rewards, day);
    GiveRewards(m_server, rewards);
    TellEvent(activity);
  }

 private:
  SignedDays& Mine() { return m_players[m_server.Asking()]; }
  uint32_t Day() const { return m_server.Today(); }
  int32_t Today() { return static_cast<int32_t>(Day() - Mine().FirstDay) + 1; }

  // Which day of a sign-in it is. A new player's days begin when he comes, the others with their event, and last
  // as long.
  int32_t TodayIn(uint32_t activity) {
    return activity == kNewPlayers ? Today() : static_cast<int32_t>(m_server.TodayIn(activity));
  }
  int32_t DaysOf(uint32_t activity) const {
    return activity == kNewPlayers ? kMostDays : RewardedDays(m_server, activity, kMostDays);
  }
  void FillEvent(uint32_t activity, net::CSBootyAwardList& rewards, int32_t day) const {
    constexpr uint32_t kNianBeast = 161, kCracker = 3825, kLuckyFlower = 3840;
    if (day >= DaysOf(activity)) return FillGreatDay(activity, rewards);
    FillUsualDay(rewards, day);
    if (activity != kCelebration) return;
    AddReward(rewards, kItem, kLuckyFlower, 1);  // for the celebration's wheel
    if (m_server.IsOpen(kNianBeast)) AddReward(rewards, kItem, kCracker, 5);
  }
  void Sign(uint32_t activity, int32_t day) {
    Require(day >= 1 && day <= DaysOf(activity), "there is no such day");
    RefuseUnless(activity == kNewPlayers || m_server.IsOpen(activity), kIsOver);
    RefuseUnless(day <= TodayIn(activity), kNothingDue);
    RefuseUnless(m_days.at(activity).Mine().insert(day).second, kTakenAlready);
  }

  // The days of all cycles before today's. The first cycle may have begun before the player came.
  int32_t DaysOfCycles() {
    const int32_t before = m_server.AskingPlayer().IsNewcomer ? 0 : kDaysBefore;
    return static_cast<int32_t>(Day() - Mine().CyclesSince) + before;
  }
  int32_t CycleDay() { return DaysOfCycles() % kCycleDays + 1; }
  void BeginAnew() {
    SignedDays& mine = Mine();
    const int32_t cycle = DaysOfCycles() / kCycleDays;
    if (std::exchange(mine.CycleNow, cycle) != cycle) mine.Cycle.clear();
    if (mine.Signed < kDailyDays || mine.LastDay == Day()) return;
    net::CSBootyAwardList left;
    for (int32_t days : kSignInTotals) {
      if (!mine.Totals.contains(days)) FillTotal(left, days);
    }
    MailLeft(m_server, "每日签到", left);
    mine.Signed = 0;
    mine.Totals.clear();
  }
  bool HasPrivilege() { return Mine().PrivilegeEnd > m_server.Now(); }

  uint8_t DailyState(int32_t day) {
    const SignedDays& mine = Mine();
    const bool isToday = mine.LastDay == Day();
    if (day < mine.Signed || (day == mine.Signed && !isToday)) return kDone;
    if (day == mine.Signed) return mine.LastAgain == Day() ? kDoneAgain : kCanAgain;
    return day == mine.Signed + 1 && !isToday ? kCan : kCannot;
  }
  void TellDaily() {
    stand_in::Tell<net::CSGetDailySignActDataRes>(m_server, [this](auto& told) {
      told.ActivityID = kDailySignIn;
      told.SignDay = Mine().Signed;
      told.RefreshTime = static_cast<int32_t>(m_server.Midnight());
      for (int32_t day = 1; day <= kDailyDays; ++day) {
        net::CSSignActAwardDataEntry& entry = *told.SignAwardBootyList[static_cast<size_t>(told.SignCnt++)];
        entry.Day = static_cast<int16_t>(day);
        entry.State = DailyState(day);
        FillDaily(*entry.BootyAwardList, day);
      }
      for (int32_t days : kSignInTotals) {
        auto& entry = *told.TotalSignAwardBootyList[static_cast<size_t>(told.TotalSignAwardCnt++)];
        entry.Day = static_cast<int16_t>(days);
        entry.State = Mine().Totals.contains(days) ? kDone : days <= Mine().Signed ? kCan : kCannot;
        FillTotal(*entry.BootyAwardList, days);
      }
    });
  }

  void TellCycleConfig() {
    stand_in::Tell<net::CSNotifyCycleLoginActCfg>(m_server, [](auto& told) {
      told.GoodsID = kPrivilege;
      told.TeQuanList[told.TeQuanCnt++]->Text = std::to_string(kPrivilegeDays) + "天内每天多领一份高级奖励";
      told.TeQuanList[told.TeQuanCnt++]->Text = "立即补发已签到的高级奖励";
      for (int32_t day = 1; day <= kCycleDays; ++day) {
        net::CSCycleLoginActCfgEntry& entry = *told.CfgList[told.CfgCnt++];
        entry.LoginDay = day;
        entry.ReSignMoneyType = kDiamonds;
        entry.ReSignMoneyNum = kLateSign;
        for (bool isHigh : {false, true}) {
          net::CSCycleLoginActBootyDangwei& tier = *entry.DangweiList[entry.DangweiCnt++];
          tier.DangweiID = isHigh ? 2 : 1;
          FillCycle(*tier.BootyAwardList, day, isHigh);
        }
      }
    });
  }
  void TellCycle() {
    enum : uint8_t { kAhead, kCanSign, kSigned, kMissed };
    stand_in::Tell<net::CSNotifyCycleLoginActData>(m_server, [this](auto& told) {
      told.IsPay = HasPrivilege();
      told.EndTime = Mine().PrivilegeEnd;
      for (int32_t day = 1; day <= kCycleDays; ++day) {
        net::CSCycleLoginActEntry& entry = *told.DaysList[static_cast<size_t>(told.DaysCnt++)];
        entry.Days = static_cast<uint32_t>(day);
        entry.SignState = Mine().Cycle.contains(day) ? kSigned
                          : day < CycleDay()         ? kMissed
                          : day == CycleDay()        ? kCanSign
                                                     : kAhead;
      }
    });
  }

  void TellFestivalConfig() {
    stand_in::Tell<net::CSNotifyFestivalSignActCfg>(m_server, [this](auto& told) {
      for (int32_t day = 1; day <= DaysOf(kFestivalSignIn); ++day) {
        net::CSFestivalSignActCfgEntry& entry = *told.ConfigList[static_cast<size_t>(told.ConfigCnt++)];
        entry.Days = static_cast<uint32_t>(day);
        entry.Title = "节日第" + std::to_string(day) + "天";
        FillFestival(*entry.BootyAwardList, day);
      }
    });
  }
  void TellFestival() {
    stand_in::Tell<net::CSNotifyFestivalSignActData>(m_server, [this](auto& told) {
      const std::set<int32_t>& mine = m_days.at(kFestivalSignIn).Mine();
      for (int32_t day = 1; day <= DaysOf(kFestivalSignIn); ++day) {
        net::CSFestivalSignActGiftEntry& entry =
            *told.FestivalSignActGiftList[static_cast<size_t>(told.GiftCnt++)];
        entry.Days = static_cast<uint32_t>(day);
        entry.State = mine.contains(day) ? kDone : day <= TodayIn(kFestivalSignIn) ? kCan : kCannot;
      }
    });
  }

  void TellEventConfig(uint32_t activity) {
    stand_in::Tell<net::CSNotifyLoginActCfg>(m_server, [=, this](auto& told) {
      told.ActivityType = activity;
      for (int32_t day = 1; day <= DaysOf(activity); ++day) {
        net::CSLoginActCfgEntry& entry = *told.LoginActList[static_cast<size_t>(told.LoginActCnt++)];
        entry.ActivityType = activity;
        entry.LoginDay = day;
        FillEvent(activity, *entry.LoginBootyList, day);
      }
    });
  }
  void TellEvent(uint32_t activity) {
    constexpr uint8_t kNone = 0, kCanTake = 2, kTaken = 3;
    stand_in::Tell<net::CSNotifyLoginActData>(m_server, [=, this](auto& told) {
      told.ActivityType = activity;
      const std::set<int32_t>& mine = m_days.at(activity).Mine();
      for (int32_t day = 1; day <= DaysOf(activity); ++day) {
        net::CSLoginActEntry& entry = *told.LoginActList[told.LoginActCnt++];
        entry.LoginDay = day;
        entry.LoginStatus = mine.contains(day) ? kTaken : day <= TodayIn(activity) ? kCanTake : kNone;
      }
    });
  }

  GameServer& m_server;
  std::map<uint32_t, SignedDays> m_players;             // by account
  std::map<uint32_t, OfRun<std::set<int32_t>>> m_days;  // the signed days, by activity
};

// Rewards for logins that the server grants by itself; the line "loginreward" grants one. A new player's first
// login leads into his first battle: he gets its reward when he comes again.
void GrantsLogins(GameServer& server) {
  struct FirstLogin {
    bool IsPaid = false;
  };
  const auto fill = [](net::CSBootyAwardList& rewards) { AddReward(rewards, kDiamonds, 0, 20); };
  const auto grant = [&server, fill] {
    Tell<net::CSLoginAwardRes>(server, [&](auto& told) {
      fill(*told.BootyAwardList);
      GiveRewards(server, *told.BootyAwardList);
    });
  };
  server.OnEnter([&server, fill, grant] {
    Tell<net::CSLoginAwardCfg>(server, [&](auto& told) {
      told.CfgNum = 1;
      told.CfgList[0]->Day = 1;
      fill(*told.CfgList[0]->BootyAwardList);
    });
    Tell<net::CSLoginAwardData>(server, [](auto& told) {
      told.Num = 1;
      told.DataList[0]->Day = 1;
    });
    GameServer::Role& player = server.AskingPlayer();
    const bool isDue = player.IsLearning && player.IsFinGuide;
    if (isDue && !std::exchange(player.Of<FirstLogin>().IsPaid, true)) grant();
  });
  server.Gm("loginreward", [grant](const GmWords&) { grant(); });
}
}  // namespace

void Page_sign_in(GameServer& server) {
  constexpr int32_t kAgainAdvert = 27, kPrice = 30;
  auto days = std::make_shared<SignIns>(server);
  for (uint32_t activity : {kDailySignIn, kCycleSignIn}) server.OpenActivity(activity);
  server.EachDay([=] { days->Enter(); });
  server.OnSecond([=] { days->EndPrivilege(); });
  server.OnRun(kFestivalSignIn, [=] { days->EnterFestival(); });
  for (uint32_t activity : kWithGreatDays) server.OnRun(activity, [=] { days->EnterEvent(activity); });
  server.Of<AdvertGifts>().Give[kAgainAdvert] = [=](auto&, auto& rewards) { days->SignDailyAgain(rewards); };
  Sell(server, kPrivilege, {.Price = kPrice, .Name = "签到特权", .OnSold = [=] { days->SellPrivilege(); }});
  GrantsLogins(server);

  Answer<net::CSDailySignActSignReq, net::CSDailySignActSignRes>(server, [=](const auto& asked, auto& reply) {
    reply.SignDay = asked.SignDay;
    days->SignDaily(asked.SignDay, *reply.BootyAwardList);
  });
  Answer<net::CSSignTotalLoginAwardReq, net::CSSignTotalLoginAwardRes>(
      server, [=](const auto& asked, auto& reply) {
        reply.Day = asked.Day;
        days->TakeTotal(asked.Day, *reply.BootyAwardList);
      });
  Answer<net::CSCycleLoginSignReq, net::CSCycleLoginSignRes>(
      server, [=](const auto& asked, auto& reply) { days->SignCycle(asked.Days, *reply.BootyAwardList); });
  Answer<net::CSFestivalSignActSignReq, net::CSFestivalSignActSignRes>(
      server, [=](const auto& asked, auto& reply) {
        reply.SignDay = asked.SignDay;
        days->SignFestival(asked.SignDay, *reply.BootyAwardList);
      });
  Answer<net::CSLoginActSignReq, net::CSLoginActSignRes>(server, [=](const auto& asked, auto& reply) {
    days->SignEvent(asked.ActivityType, asked.LoginDay, *reply.BootyAwardList);
  });
}

}  // namespace stand_in
