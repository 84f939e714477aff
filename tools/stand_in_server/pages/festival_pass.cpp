// The pass that festivals, celebrations and co-branded events share. Each of them begins it anew; what the player
// has reached and not claimed comes by mail when it ends. The line "passexp 500" brings it experience.
#include <algorithm>

#include "proto/festival_pass.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/festival_pass.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/payments.h"
#include "tools/stand_in_server/runs.h"

namespace stand_in {
namespace {
constexpr uint32_t kPassGoods = 2641;
constexpr uint32_t kLastLevel = 21001140;
constexpr uint32_t kPassOfFestival = 136, kTasksOfFestival = 137, kPassOfCobrand = 193;  // activities
const std::vector<uint32_t> kPassActivities = {kPassOfFestival, kPassOfCobrand};
constexpr uint32_t kFunction = 641;  // lets a player see festivals; the other events open with them

constexpr int32_t kFestivalLevels = 30, kExpOfAUnit = 50, kUnitPrice = 20;
int32_t ExpOf(int32_t level) { return level == kFestivalLevels ? 0 : 100 + 50 * (level / 5); }
void FillLevel(net::CSBootyAwardList& free, net::CSBootyAwardList& extra, int32_t level) {
  const auto count = static_cast<uint32_t>(level);
  constexpr uint32_t kFree[] = {3001, 3002, 3003};
  AddReward(free, kItem, level % 5 == 0 ? 3802 : kFree[level % 3], level % 5 == 0 ? 1 : 2 + count / 3);
  AddReward(extra, kDiamonds, 0, 20 + 2 * count);
  AddReward(extra, kItem, level % 5 == 0 ? 3802 : kFree[(level + 1) % 3], level % 5 == 0 ? 3 : 5 + count / 2);
  if (level == kFestivalLevels) AddReward(extra, kItem, 3908, 5);
}

struct FestivalPassRecord {
  int32_t Level = 0, Exp = 0;           // 0: the player hasn't been there while it was open
  std::map<uint32_t, int32_t> Waves{};  // that have raised it, by day
  uint32_t BoughtAt = 0;
  std::set<int32_t> Free{}, Extra{};  // levels that are claimed
};

class FestivalPass {
 public:
  explicit FestivalPass(GameServer& server)
      : m_server(server),
        m_records(server, kPassActivities, {"节日战令", &TakeLeft, [this] { TellState(); }, kFunction}) {}

  void Enter() {
    TellLevels();
    TellState();
  }

  // Also after the end, for tasks that were done before.
  void Raise(int32_t exp) {
    FestivalPassRecord& mine = Mine();
    if (mine.Level == 0) return;
    mine.Exp += exp;
    while (ExpOf(mine.Level) != 0 && mine.Exp >= ExpOf(mine.Level)) mine.Exp -= ExpOf(mine.Level++);
    TellState();
  }
  // A festival has tasks. In other events the first waves of each day bring as much.
  void FinishWaves(int32_t waves) {
    constexpr int32_t kWavesOfADay = 3, kExpOfWave = 700;
    if (m_server.IsOpen(kTasksOfFestival) || !m_records.IsOpen()) return;
    int32_t& today = Mine().Waves[m_server.Today()];
    const int32_t before = std::exchange(today, std::min(today + waves, kWavesOfADay));
    if (today > before) Raise((today - before) * kExpOfWave);
  }
  bool IsBought(uint32_t run) { return m_records.Mine(run).BoughtAt != 0; }
  void Sell(uint32_t run) {
    uint32_t& boughtAt = m_records.Mine(run).BoughtAt;
    if (boughtAt == 0) boughtAt = m_server.Now();
    TellState();
    m_records.SendLeft();
  }
  void Claim(const net::CSFestivalZhanLingGetAwardReq& asked, net::CSBootyAwardList& rewards) {
    TakeDue(Mine(), rewards, [&](int32_t level, bool isExtra) {
      return asked.IsGetAll != 0 || (asked.Level == level && asked.AwardTpye == (isExtra ? 2 : 1));
    });
    RefuseUnless(rewards.AwardItemCnt > 0, kNothingDue);
    GiveRewards(m_server, rewards);
    TellState();
  }
  void BuyLevels(int32_t target) {
    FestivalPassRecord& mine = Mine();
    RefuseUnless(m_records.IsOpen(), kIsOver);
    Require(target > mine.Level, "he has that level");
    RefuseUnless(target <= kFestivalLevels, kLastLevel);
    int32_t price = 0;
    for (int32_t level = mine.Level; level < target; ++level) price += ExpOf(level) / kExpOfAUnit * kUnitPrice;
    Pay(m_server, {.MoneyType = kDiamonds, .Money = static_cast<uint32_t>(price)});
    mine.Level = target;
    TellState();
  }

 private:
  FestivalPassRecord& Mine() {
    FestivalPassRecord& mine = m_records.Mine();
    if (mine.Level == 0 && m_records.IsOpen()) mine.Level = 1;
    return mine;
  }
  static void TakeLeft(FestivalPassRecord& last, net::CSBootyAwardList& left) {
    TakeDue(last, left, [](int32_t, bool) { return true; });
  }
  // Adds the rewards of all levels that the player has reached and not claimed yet.
  template <class IsAsked>
  static void TakeDue(FestivalPassRecord& record, net::CSBootyAwardList& rewards, IsAsked isAsked) {
    for (int32_t level = 1; level <= record.Level; ++level) {
      net::CSBootyAwardList free, extra;
      FillLevel(free, extra, level);
      if (isAsked(level, false) && record.Free.insert(level).second) AddUpRewards(rewards, free);
      if (record.BoughtAt != 0 && isAsked(level, true) && record.Extra.insert(level).second)
        AddUpRewards(rewards, extra);
    }
  }

  void TellLevels() {
    stand_in::Tell<net::CSFestivalZLLevelConfig>(m_server, [](auto& told) {
      told.CurrencyType = kDiamonds;
      told.CurrencyNum = kUnitPrice;
      told.AddExp = kExpOfAUnit;
      told.GoodID = kPassGoods;
      told.CostPerformance = 600;
      for (int32_t level = 1; level <= kFestivalLevels; ++level) {
        net::CSFestivalZLLevelCfgEnrty& entry = *told.CfgList[static_cast<size_t>(told.CfgCnt++)];
        entry.Level = level;
        entry.NeedExp = ExpOf(level);
        FillLevel(*entry.FreeBootyList, *entry.ExtraBootyList, level);
      }
    });
  }
  void TellState() {
    stand_in::Tell<net::CSFestivalZhanLingData>(m_server, [this](auto& told) {
      const FestivalPassRecord& mine = Mine();
      told.Level = std::max(mine.Level, 1);
      told.Exp = static_cast<uint32_t>(mine.Exp);
      told.BuyZhanlingTime = mine.BoughtAt;
      auto& claims = *told.FestivalZhanLingAwardData;
      for (int32_t level = 1; level <= mine.Level; ++level) {
        net::CSFestivalZhanLingAwardEntry& entry = *claims.AwardList[static_cast<size_t>(claims.AwardCnt++)];
        entry.Level = level;
        entry.IsGetFreeAward = mine.Free.contains(level);
        entry.IsGetExtraAward = mine.Extra.contains(level);
      }
    });
  }

  GameServer& m_server;
  OfRun<FestivalPassRecord> m_records;
};
}  // namespace

void RaiseFestivalPass(GameServer& server, int32_t experience) {
  server.Of<std::shared_ptr<FestivalPass>>()->Raise(experience);
}

void Page_festival_pass(GameServer& server) {
  auto pass = server.Of<std::shared_ptr<FestivalPass>>() = std::make_shared<FestivalPass>(server);
  Sell(server, kPassGoods,
       {.Price = 68,
        .Name = "节日战令",
        .Type = 14,
        .Activities = kPassActivities,
        .OnSoldFor = [=](uint32_t run) { pass->Sell(run); },
        .IsSoldOut = [=](uint32_t run) { return pass->IsBought(run); }});
  server.EachDay([=] { pass->Enter(); });
  for (uint32_t activity : kPassActivities) server.OnRun(activity, [=] { pass->Enter(); });
  Answer<net::CSFestivalZhanLingGetAwardReq, net::CSFestivalZhanLingGetAwardRes>(
      server, [=](const auto& asked, auto& reply) { pass->Claim(asked, *reply.BootyList); });
  Answer<net::CSFestivalZhanLingBuyLevelReq, net::CSFestivalZhanLingBuyLevelRes>(
      server, [=](const auto& asked, auto&) { pass->BuyLevels(asked.TargetLevel); });
  server.Of<Deeds>().AfterWaves.push_back([=](int32_t waves) { pass->FinishWaves(waves); });
  server.Gm("passexp", [=](const GmWords& words) { pass->Raise(static_cast<int32_t>(NumberIn(words, 0, 100))); });
}

}  // namespace stand_in
