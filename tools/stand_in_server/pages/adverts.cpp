// Adverts. On a computer there are none: the line "watchad 2" counts as one that was watched to its end. The first
// three kinds give something themselves, all others are for features, which grant what they promise.
#include "tools/stand_in_server/adverts.h"

#include "proto/advert.h"
#include "proto/result.h"
#include "proto/social_task.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/days.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/payments.h"

namespace stand_in {
namespace {
constexpr uint32_t kWatchAdverts = 3, kCard = 105;  // activities
constexpr uint32_t kCardGoods = 2613;
constexpr int32_t kLastType = 59;
constexpr int32_t kADay = 5, kSkipsADay = 2, kPause = 30;
constexpr int32_t kLockedPlant = 33, kNewPlants = 35;  // in battles
constexpr int32_t kForStamina = 3;
constexpr int32_t kShopsGold = 250 + 60;  // the shop's first offer of gold, and what the shop promises beside it
constexpr uint32_t kAdvertTicket = 3005;
constexpr uint32_t kNoAdvertsLeft = 20360009;

// Battles count these two themselves, and offer them whatever was watched before.
int32_t MostADay(int32_t type) { return type == kLockedPlant || type == kNewPlants ? 999 : kADay; }

// What an advert of the first three kinds gives of its currency.
int32_t GainOf(int32_t type) { return type == 1 || type == kForStamina ? 20 : type == 2 ? kShopsGold : 0; }
void FillAdvertRewards(net::CSBootyAwardList& list, int32_t type) {
  constexpr uint32_t kStaminaReward = 5;
  switch (type) {
    case 1: return AddReward(list, kDiamonds, 0, GainOf(type));
    case 2: return AddReward(list, kGold, 0, GainOf(type));
    case kForStamina: return AddReward(list, kStaminaReward, 0, GainOf(type));
    default: return;
  }
}

struct Watcher {
  bool HasCard = false;
  Ref<net::CSNotifyWatchAd> Last{};
  std::map<int32_t, std::vector<int32_t>> Saved{};  // what the player has said of the next advert, by type
};

class Adverts {
 public:
  explicit Adverts(GameServer& server) : m_server(server) {}

  void Enter() {
    constexpr int32_t kAtOnce = 10;
    for (int32_t first = 1; first <= kLastType; first += kAtOnce) {
      stand_in::Tell<net::CSNotifyAdConfigData>(m_server, [&](auto& told) {
        told.IsAll = first == 1;
        for (int32_t type = first; type < first + kAtOnce && type <= kLastType; ++type) {
          FillConfig(*told.AdTypeConfigDataList[told.AdTypeCount++], type);
        }
      });
    }
    stand_in::Tell<net::CSNotifyAdTeQuanConfig>(m_server, [](auto& told) {
      told.ActivityType = kCard;
      told.ShopID = kCardGoods;
      FillCard(*told.BootyAwardList);
    });
    TellCard();
  }
  // All types are told: without its count, even one that was never watched can't be skipped.
  void TellCounts() {
    stand_in::Tell<net::CSNotifyAdData>(m_server, [this](auto& told) {
      for (int32_t type = 1; type <= kLastType; ++type) {
        const auto [watched, skipped] = m_today.Mine()[type];
        net::CSAdTypeDataEntry& entry = *told.AdTypeDataList[told.AdTypeCount++];
        entry.AdType = type;
        entry.WatchNum = watched;
        entry.TeQuanNum = skipped;
      }
    });
  }

  // Gives the reward of an advert.
  void Finish(int32_t type, bool isSkipped) {
    RefuseUnless(IsLeft(type), kNoAdvertsLeft);
    auto& [watched, skipped] = m_today.Mine()[type];
    ++watched;
    skipped += isSkipped;
    TellCounts();
    Mine().Last = MakeRef<net::CSNotifyWatchAd>();
    Mine().Last->AdType = type;
    Mine().Last->GID = ++m_lastReward;
    FillAdvertRewards(*Mine().Last->BootyList, type);
    if (auto give = m_server.Of<AdvertGifts>().Give.find(type); give != m_server.Of<AdvertGifts>().Give.end()) {
      give->second(Mine().Saved[type], *Mine().Last->BootyList);
    }
    GiveRewards(m_server, *Mine().Last->BootyList);
    TellReward();
  }
  // A skip takes a ticket, or one of those that the card gives: nobody else may say that he has watched.
  void Skip(const net::CSFinWatchAdReq& asked) {
    RefuseUnless(IsLeft(asked.AdType), kNoAdvertsLeft);
    if (asked.IsUseTicket) {
      Require(asked.AdType == kForStamina, "no ticket is good for this one");
      Pay(m_server, {.Item = kAdvertTicket, .Items = 1});
    } else {
      Require(Mine().HasCard && m_today.Mine()[asked.AdType].second < kSkipsADay, "this one has to be watched");
    }
    Finish(asked.AdType, !asked.IsUseTicket);
  }
  void TellReward() {
    if (Mine().Last) m_server.Tell(net::CSNotifyWatchAd::kCommand, Packed(*Mine().Last));
  }
  void Save(const net::CSAdSaveParamReq& asked) {
    std::vector<int32_t>& saved = Mine().Saved[asked.AdType];
    saved.clear();
    for (int32_t i = 0; i < asked.ParamCnt; ++i) saved.push_back(asked.Param[static_cast<size_t>(i)]);
  }
  static void FillCard(net::CSBootyAwardList& rewards) {
    AddReward(rewards, kDiamonds, 0, 300);
    AddReward(rewards, kItem, kAdvertTicket, 5);
  }
  bool HasCard() { return Mine().HasCard; }
  void BuyCard() {
    if (std::exchange(Mine().HasCard, true)) return;
    net::CSBootyAwardList rewards;
    FillCard(rewards);
    GiveAndShow(m_server, rewards);
    TellCard();
  }

 private:
  Watcher& Mine() { return m_watchers[m_server.Asking()]; }
  bool IsLeft(int32_t type) {
    Require(type > 0 && type <= kLastType, "there are no such adverts");
    return m_today.Mine()[type].first < MostADay(type);
  }

  static void FillConfig(net::CSAdConfigDataEntry& config, int32_t type) {
    config.AdType = type;
    config.MaxWatchNum = MostADay(type);
    config.TeQuanNum = kSkipsADay;
    config.WatchInterval = type <= kForStamina ? kPause : 0;
    config.BootyParam[1] = GainOf(type);
    config.FreeAdItemId = type == kForStamina ? kAdvertTicket : 0;
    config.ShowAdParam[0] = R"({"Extra":")" + std::to_string(type) + R"("})";
  }
  void TellCard() {
    stand_in::Tell<net::CSNotifyAdTeQuanData>(m_server, [&](auto& told) { told.IsGetAward = Mine().HasCard; });
  }

  GameServer& m_server;
  std::map<uint32_t, Watcher> m_watchers;                                    // by account
  OfDay<std::map<int32_t, std::pair<int32_t, uint32_t>>> m_today{m_server};  // watched and skipped, by type
  uint32_t m_lastReward = 0;
};
}  // namespace

void Page_adverts(GameServer& server) {
  auto adverts = std::make_shared<Adverts>(server);
  server.OpenActivity(kWatchAdverts);
  server.OnEnter([=] { adverts->Enter(); });
  server.EachDay([=] { adverts->TellCounts(); });
  Answer<net::CSFinWatchAdReq, net::CSFinWatchAdRes>(server, [=](const auto& asked, auto& reply) {
    reply.AdType = asked.AdType;
    adverts->Skip(asked);
  });
  Answer<net::CSAdSaveParamReq, net::CSAdSaveParamRes>(server,
                                                       [=](const auto& asked, auto&) { adverts->Save(asked); });
  Answer<net::CSGetLastWatchAdReq, net::CSGetLastWatchAdRes>(server,
                                                             [=](const auto&, auto&) { adverts->TellReward(); });
  server.Gm("watchad",
            [=](const GmWords& words) { adverts->Finish(static_cast<int32_t>(NumberIn(words, 0)), false); });
  server.OpenActivity(kCard);
  Sell(server, kCardGoods,
       {.Price = 98,
        .Name = "免广告卡",
        .OnSold = [=] { adverts->BuyCard(); },
        .IsSoldOut = [=](uint32_t) { return adverts->HasCard(); }});
  server.Gm("adcard", [=](const GmWords&) { adverts->BuyCard(); });
}

}  // namespace stand_in
