// Hatching: three plants are offered, and each hatch gives pieces of one of them. When all have hatched, when the
// player gives them up and after a while, others are offered. Each is as likely as the others, but for those that
// luck promises.
#include <algorithm>
#include <array>

#include "config/rows/nature_call.h"
#include "config/rows/plant.h"
#include "game/tables/nature_call_cfg_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/item.h"
#include "proto/nature_call.h"
#include "tools/stand_in_server/adverts.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/odds.h"

namespace stand_in {
namespace {
constexpr uint32_t kLasts = 50 * 60;
constexpr int32_t kOthersForAdvert = 39;

struct Nest {
  net::CSNotifyNatureCallData Told;
  uint32_t Offers = 0;                    // how many offers there have been
  std::array<int32_t, 3> Order{0, 1, 2};  // in which the offered plants hatch
};

class Hatching {
 public:
  explicit Hatching(GameServer& server) : m_server(server) {}

  void Enter() {
    Nest& nest = Mine();
    if (nest.Offers == 0) nest.Told.Round = 1;
    if (nest.Offers == 0 || IsOver()) Offer();
    stand_in::Tell<net::CSNotifyNatureCallChanceConfig>(m_server, [](auto& notify) {
      const auto plants = Plants();
      for (const auto& row : plants) {
        net::CSNatureCallChanceEntry& entry = *notify.PlantList[static_cast<size_t>(notify.PlantCnt++)];
        entry.PlantID = static_cast<uint32_t>(row->PlantID);
        entry.Chance = 1 / static_cast<float>(plants.size());
      }
    });
    Tell();
  }
  // Offers other plants when the present ones have waited too long.
  void Update() {
    if (IsOver()) OfferOthers();
  }
  void NewDay() {
    for (auto& [uin, nest] : m_nests) nest.Told.TodayRefreshCnt = nest.Told.TodayAutoHatchCnt = 0;
  }

  void Hatch(const net::CSNatureCallReq& asked, net::CSNatureCallRes& reply) {
    net::CSNotifyNatureCallData& mine = Mine().Told;
    const auto times = static_cast<uint32_t>(mine.DrawTimes) + 1;
    auto cost = Known(NatureCallTables().GetNatureCallCostConfig(asked.Rate, times), "there is no such price");
    Pay(m_server,
        {.Item = static_cast<uint32_t>(cost->CostItemID), .Items = static_cast<uint32_t>(cost->CostItemCnt)});
    if (mine.TotalDrawTimes++ == 0) mine.NextRefreshTime = m_server.Now() + kLasts;
    mine.TodayAutoHatchCnt += asked.IsAuto;
    const int32_t at = Mine().Order[static_cast<size_t>(mine.DrawTimes)];
    net::CSNatureCallDataEntry& hatched = *mine.ShowPlantList[static_cast<size_t>(at)];
    reply.Index = at;
    reply.PlantID = hatched.PlantID;
    AddReward(*reply.BootyList, kWholePlant, static_cast<uint32_t>(hatched.PlantID),
              static_cast<uint32_t>(hatched.ChipCnt) * asked.Rate);
    GiveRewards(m_server, *reply.BootyList);
    hatched.IsDraw = 1;
    mine.Rate = asked.Rate;
    AddLuck(mine);
    if (++mine.DrawTimes == mine.ShowPlantCnt) Offer();
    Tell();
  }
  void Refresh() {
    net::CSNotifyNatureCallData& mine = Mine().Told;
    const int32_t ladder = NatureCallTables().GetParam(NatureCallParam::RefreshPrice);
    Pay(m_server, LadderPrice(ladder, mine.TodayRefreshCnt + 1));
    ++mine.TodayRefreshCnt;
    OfferOthers();
  }
  void OfferOthers() {
    Offer();
    Tell();
  }

 private:
  static RowList<ResDef::PlantConfig> Plants() {
    RowList<ResDef::PlantConfig> plants;
    for (const auto& row : PlantTables().GetAllPlantCfgList()) {
      const bool isHis = IsNormal(*row) && row->NotNeedPick == 0;
      if (isHis && row->Quality >= 3 && row->Quality <= 5) plants.push_back(row);
    }
    return plants;
  }
  Nest& Mine() { return m_nests[m_server.Asking()]; }
  // The time of an offer runs from the player's first hatch on.
  bool IsOver() { return Mine().Told.TotalDrawTimes > 0 && Mine().Told.NextRefreshTime <= m_server.Now(); }

  void Offer() {
    Nest& nest = Mine();
    auto plants = Plants();
    if (plants.size() < nest.Order.size()) return;  // without the game's tables
    std::ranges::shuffle(plants, Luck());
    std::ranges::shuffle(nest.Order, Luck());
    nest.Told.DrawTimes = 0;
    nest.Told.IsNew = 1;
    nest.Told.Rate = std::max<uint32_t>(nest.Told.Rate, 1);
    nest.Told.NextRefreshTime = m_server.Now() + kLasts;
    nest.Told.ShowPlantCnt = 3;
    KeepPromises(nest.Told, plants);
    for (size_t i = 0; i < nest.Order.size(); ++i) {
      net::CSNatureCallDataEntry& plant = *nest.Told.ShowPlantList[static_cast<size_t>(nest.Order[i])];
      plant.PlantID = plants[i]->PlantID;
      plant.ChipCnt = 12 - 2 * static_cast<int32_t>(plants[i]->Quality);
      plant.IsDraw = 0;
    }
    ++nest.Offers;
  }
  // Moves what luck promises for the next hatches to their places, also when it would have hatched before.
  static void KeepPromises(const net::CSNotifyNatureCallData& mine, RowList<ResDef::PlantConfig>& plants) {
    for (int32_t i = 0; i < mine.ShowPlantCnt; ++i) {
      const uint32_t promised = PromisedAt(mine, mine.LuckyValue + 1 + i);
      const auto found =
          std::ranges::find_if(plants, [promised](const auto& row) { return row->Quality == promised; });
      if (found != plants.end()) std::iter_swap(plants.begin() + i, found);
    }
  }
  // The quality of the plant that comes with this luck; 0: any.
  static uint32_t PromisedAt(const net::CSNotifyNatureCallData& mine, int32_t luck) {
    for (const auto& row :
         NatureCallTables().GetNatureCallLuckyRoundCfgShowList(static_cast<uint32_t>(mine.Round))) {
      if (static_cast<int32_t>(row->LuckyValue) == luck) return row->Quality;
    }
    return 0;
  }
  // The last threshold of luck ends a round, and the next one begins.
  static void AddLuck(net::CSNotifyNatureCallData& mine) {
    const auto rows = NatureCallTables().GetNatureCallLuckyRoundCfgShowList(static_cast<uint32_t>(mine.Round));
    if (++mine.LuckyValue < static_cast<int32_t>(rows.back()->LuckyValue)) return;
    mine.LuckyValue = 0;
    mine.Round = 3 - mine.Round;
  }
  void Tell() {
    m_server.Tell(net::CSNotifyNatureCallData::kCommand, Packed(Mine().Told));
    Mine().Told.IsNew = 0;
  }

  GameServer& m_server;
  std::map<uint32_t, Nest> m_nests;  // by account
};
}  // namespace

void Page_nature_call(GameServer& server) {
  auto hatching = std::make_shared<Hatching>(server);
  server.EachDay([=] { hatching->Enter(); });
  server.OnNewDay([=] { hatching->NewDay(); });
  server.OnSecond([=] { hatching->Update(); });
  server.Of<AdvertGifts>().Give[kOthersForAdvert] = [=](auto&, auto&) { hatching->OfferOthers(); };
  Answer<net::CSNatureCallReq, net::CSNatureCallRes>(
      server, [=](const auto& asked, auto& reply) { hatching->Hatch(asked, reply); });
  Answer<net::CSNatureCallRefreshReq, net::CSNatureCallRefreshRes>(
      server, [=](const auto&, auto&) { hatching->Refresh(); });
  Answer<net::CSNatureCallGiveUpReq, net::CSNatureCallGiveUpRes>(
      server, [=](const auto&, auto&) { hatching->OfferOthers(); });
}

}  // namespace stand_in
