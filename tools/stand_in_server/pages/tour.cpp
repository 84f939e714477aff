// The idle tour: its finds grow by the hour until somebody takes them. The line "tour 9" sends it off nine hours
// ago.
#include <algorithm>

#include "config/rows/chapter.h"
#include "config/rows/goods.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/tour.h"
#include "tools/stand_in_server/adverts.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/chapters.h"
#include "tools/stand_in_server/days.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/privileges.h"

namespace stand_in {
namespace {
constexpr uint32_t kHour = 3600, kQuickHours = 2;
constexpr uint32_t kDiamondsAnHour = 10;  // not for quick tours: diamonds buy the stamina that these cost
constexpr uint32_t kTooTiredForTour = 21001288;
constexpr int32_t kTourAdvert = 14;
constexpr uint32_t kTours = 214;  // a function

uint32_t TourParam(FuncIdDef param) {
  return static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(param));
}

struct Tour {
  uint32_t Start = 0;
  uint32_t ToldAt = 0;
};

class Tours {
 public:
  explicit Tours(GameServer& server) : m_server(server) {}

  void Enter() {
    if (Mine().Start == 0) Mine().Start = m_server.Now();
    Tell();
  }
  // Nobody hears of his tour before its function is open to him: the game would greet him with what it has found.
  void Tell() {
    if (!m_server.HasOpened(kTours)) return;
    Mine().ToldAt = m_server.Now();
    stand_in::Tell<net::CSNotifyTourData>(m_server, [&](auto& told) {
      told.StartTime = Mine().Start;
      told.QuiTourCnt = m_quick.Mine();
      FillFound(*told.HangTourBooty);
    });
  }
  void TellAgain() {
    constexpr uint32_t kEach = 60;
    const auto mine = m_tours.find(m_server.Asking());
    if (mine != m_tours.end() && m_server.Now() >= mine->second.ToldAt + kEach) Tell();
  }
  void Begin(uint32_t hoursAgo) {
    Mine().Start = m_server.Now() - hoursAgo * kHour;
    Tell();
  }
  void Take(net::CSBootyAwardList& rewards) {
    FillFound(rewards);
    RefuseUnless(rewards.AwardItemCnt != 0, kNothingDue);
    GiveRewards(m_server, rewards);
    Begin(0);
    TellOthers();
  }
  void Quick(int32_t choice, net::CSBootyAwardList& rewards) {
    const auto param = static_cast<FuncIdDef>(choice);
    const bool isUnlimited = PrivilegeOf(m_server, kQuickTours) != 0;
    Require(param >= FuncIdDef::TourRatioFirst && param <= FuncIdDef::TourRatioThird, "there is no such multiple");
    Require(param == FuncIdDef::TourRatioFirst || isUnlimited, "only one tour at a time without the privilege");
    const uint32_t tours = TourParam(param);
    RefuseUnless(isUnlimited || m_quick.Mine() + tours <= TourParam(FuncIdDef::QuickTourDailyLimitCnt),
                 kNoneToday);
    const uint32_t cost = static_cast<uint32_t>(ChapterOf().TourCostStma) * tours;
    RefuseUnless(MoneyOf(m_server, kStamina) >= cost, kTooTiredForTour);
    GiveMoney(m_server, kStamina, -static_cast<int32_t>(cost));
    m_quick.Mine() += tours;
    Fill(rewards, tours * kQuickHours * kHour);
    GiveRewards(m_server, rewards);
    Tell();
    TellOthers();
  }
  void FillQuick(net::CSBootyAwardList& rewards) {
    Fill(rewards, kQuickHours * kHour);
    TellOthers();
  }

 private:
  void TellOthers() {
    for (const auto& hear : m_server.Of<Deeds>().AfterTour) hear();
  }
  Tour& Mine() { return m_tours[m_server.Asking()]; }
  const ResDef::ChapterConfig& ChapterOf() const {
    const int32_t furthest = m_server.AskingPlayer().Of<ChapterProgress>().Chapter;
    return *Known(LevelTables().GetChapterCfg(std::max(furthest, 1)), "there is no such chapter");
  }
  void FillFound(net::CSBootyAwardList& list) {
    const uint32_t longest = TourParam(FuncIdDef::TourMaxTime) * (100 + PrivilegeOf(m_server, kLongerTours)) / 100;
    const uint32_t seconds = std::min(m_server.Now() - Mine().Start, longest);
    Fill(list, seconds);
    AddReward(list, kDiamonds, 0, kDiamondsAnHour * seconds / kHour);
  }
  // Adds the currencies that the chapter tells by the hour.
  void Fill(net::CSBootyAwardList& list, uint32_t seconds) const {
    if (seconds == 0) return;
    for (const ResDef::ChapterHangDropCurrency& drop : ChapterOf().HangDropCurrency) {
      const auto currency = ItemTables().GetCurrencyTypeCfgByItemId(drop.Type);
      if (!currency) continue;
      const uint32_t found = static_cast<uint32_t>(drop.Num) * seconds / kHour;
      AddReward(list, static_cast<uint32_t>(currency->BootyType), 0, found);
    }
  }

  GameServer& m_server;
  std::map<uint32_t, Tour> m_tours;  // by account
  OfDay<uint32_t> m_quick{m_server};
};
}  // namespace

void Page_tour(GameServer& server) {
  auto tours = std::make_shared<Tours>(server);
  server.EachDay([=] { tours->Enter(); });
  server.OnLevel([=] { tours->TellAgain(); });
  server.After(kHeartbeat, [=] { tours->TellAgain(); });
  Answer<net::CSDrawHangTourBootyReq, net::CSDrawHangTourBootyRes>(
      server, [=](const auto&, auto& reply) { tours->Take(*reply.BootyList); });
  Answer<net::CSDrawQuickTourBootyReq, net::CSDrawQuickTourBootyRes>(
      server, [=](const auto& asked, auto& reply) { tours->Quick(asked.DangWei, *reply.BootyList); });
  server.Of<AdvertGifts>().Give[kTourAdvert] = [=](const auto&, auto& rewards) { tours->FillQuick(rewards); };
  server.Gm("tour", [=](const GmWords& words) { tours->Begin(NumberIn(words, 0, 0)); });
}

}  // namespace stand_in
