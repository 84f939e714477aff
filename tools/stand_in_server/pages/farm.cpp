// The player's farm: lands, crops, decorations, tasks, the statue, the dog and the workshop, by the tables.
#include <algorithm>

#include "config/rows/farm.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "game/tables/home_config_mgr.h"
#include "proto/farm_own.h"
#include "proto/shop.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/farm.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
using ResDef::HomeConstantType;
uint32_t Unsigned(int32_t value) { return static_cast<uint32_t>(value); }

std::vector<int32_t> Ids(const auto& list, int32_t count) {
  std::vector<int32_t> ids;
  for (int32_t i = 0; i < count; ++i) ids.push_back(list[static_cast<size_t>(i)]);
  return ids;
}

FarmLand& LandOf(Farm& farm, int32_t id) { return Known(farm.Lands, id, "this land is locked"); }

// --- Lands

void Sow(GameServer& server, const net::CSFarmSeedReq& asked) {
  Farm& farm = Farm::Of(server);
  FarmLand sown;
  sown.Sow(asked.SeedID, server.Now());
  const std::vector<int32_t> lands = Ids(asked.LandList, asked.LandCnt);
  for (int32_t id : lands) {
    const FarmLand& land = LandOf(farm, id);
    RefuseUnless(land.Crop == 0 && land.RisesUntil <= server.Now(), kNotNow);
  }
  uint32_t item = 0;
  for (const auto& seed : HomeTables().GetSeedList()) {
    if (seed->ID == asked.SeedID) item = Unsigned(seed->ItemID);
  }
  Pay(server, {.Item = item, .Items = Unsigned(asked.LandCnt)});
  for (int32_t id : lands) farm.Lands.at(id).Sow(asked.SeedID, server.Now(), farm.TimeSaved(id));
  farm.Count(FarmDeed::Sow, asked.LandCnt);
  farm.TellLands(lands);
  farm.TellOwn();
}

void Harvest(GameServer& server, const net::CSFarmHarvestReq& asked, net::CSFarmHarvestRes& reply) {
  Farm& farm = Farm::Of(server);
  FarmRewards rewards;
  const std::vector<int32_t> lands = Ids(asked.LandIDList, asked.LandCnt);
  for (int32_t id : lands) RefuseUnless(LandOf(farm, id).IsRipe(), kNotNow);
  for (int32_t id : lands) {
    auto& entry = *reply.LandIDList[static_cast<size_t>(reply.LandCnt++)];
    entry.LandID = id;
    entry.CropID = farm.Lands.at(id).Crop;
    entry.LandLevel = farm.Lands.at(id).Level;
    farm.Harvest(farm.Lands.at(id), id, rewards);
  }
  Give(server, rewards, *reply.BootyList);
  farm.Count(FarmDeed::Harvest, asked.LandCnt);
  farm.TellLands(lands);
  farm.TellSteals();
  farm.TellOwn();
}

void Manure(GameServer& server, const net::CSFarmManureReq& asked) {
  constexpr uint32_t kNoMoreToday = 21006063, kNothingToDo = 21006066;
  Farm& farm = Farm::Of(server);
  const auto manure = Known(HomeTables().GetFarmManureConfig(asked.MansureID), "there is no such manure");
  int32_t count = 0;
  std::vector<int32_t> lands;
  for (int32_t i = 0; i < asked.LandCnt; ++i) {
    const auto& entry = *asked.LandList[static_cast<size_t>(i)];
    const FarmLand& land = LandOf(farm, entry.LandID);
    Require(entry.UseCnt > 0, "no manure");
    const bool isTooMuch =
        land.Manured + entry.UseCnt > FarmLimit(HomeConstantType::FARM_PARAM_TYPE_CROP_MANURE_CNT);
    RefuseUnless(land.IsGrowing() && !isTooMuch, kNothingToDo);
    count += entry.UseCnt;
    lands.push_back(entry.LandID);
  }
  RefuseUnless(farm.ManureOfToday[manure->ManureID] + count <= manure->DayUseCntLimit, kNoMoreToday);
  Pay(server, {.Item = Unsigned(manure->ItemID), .Items = Unsigned(count)});
  for (int32_t i = 0; i < asked.LandCnt; ++i) {
    const auto& entry = *asked.LandList[static_cast<size_t>(i)];
    FarmLand& land = farm.Lands.at(entry.LandID);
    land.Manured += entry.UseCnt;
    land.Hurry(Unsigned(manure->ReduceTime) * static_cast<uint32_t>(entry.UseCnt), server.Now());
  }
  farm.ManureOfToday[manure->ManureID] += count;
  farm.Count(FarmDeed::Manure, count);
  farm.TellLands(lands);
  farm.TellOwn();
}

void Unlock(GameServer& server, int32_t id) {
  Farm& farm = Farm::Of(server);
  const auto row = Known(HomeTables().GetHomeFarmLandConfigById(id), "there is no such land");
  Require(!farm.Lands.contains(id) && farm.Lands.contains(id - 1), "lands are opened one after another");
  RefuseUnless(farm.Level() >= row->UnlockFarmLv && server.AskingPlayer().Level >= row->UnlockLevel, kTooLow);
  const Cost cost{.MoneyType = Unsigned(row->CostCurrencyType), .Money = Unsigned(row->CostCurrencyNum)};
  Pay(server, cost);
  farm.Lands[id];
  farm.TellLands({id});
}

void RaiseLand(GameServer& server, int32_t id) {
  Farm& farm = Farm::Of(server);
  FarmLand& land = LandOf(farm, id);
  const auto row = HomeTables().GetFarmLandLvCfgByLevel(id, land.Level);
  RefuseUnless(row && HomeTables().GetFarmLandLvCfgByLevel(id, land.Level + 1), kHighest);
  // The game counts only those that lie bare.
  const auto rising = std::count_if(farm.Lands.begin(), farm.Lands.end(), [&](const auto& each) {
    return each.second.Crop == 0 && each.second.RisesUntil > server.Now();
  });
  RefuseUnless(rising < FarmLimit(HomeConstantType::FAME_PARAM_TYPE_LAND_LEVEL_UP_MAX_CNT), kNotNow);
  RefuseUnless(land.RisesUntil <= server.Now(), kNotNow);
  RefuseUnless(farm.Level() >= row->NeedFarmLevel, kTooLow);
  Pay(server, {.MoneyType = kFarmCoins,
               .Money = Unsigned(row->CostMoneyCnt),
               .Item = Unsigned(row->CostItemID),
               .Items = Unsigned(row->CostItemCnt)});
  ++land.Level;
  land.RisesUntil = server.Now() + row->CostTime;
  farm.TellLands({id});
}

void AnswerLands(GameServer& server) {
  Answer<net::CSFarmSeedReq, net::CSFarmSeedRes>(server, [&](const auto& asked, auto&) { Sow(server, asked); });
  Answer<net::CSFarmHarvestReq, net::CSFarmHarvestRes>(
      server, [&](const auto& asked, auto& reply) { Harvest(server, asked, reply); });
  Answer<net::CSFarmManureReq, net::CSFarmManureRes>(server,
                                                     [&](const auto& asked, auto&) { Manure(server, asked); });
  Answer<net::CSFarmLandUnlockReq, net::CSFarmLandUnlockRes>(
      server, [&](const auto& asked, auto&) { Unlock(server, asked.LandID); });
  Answer<net::CSFarmLandLevelUpReq, net::CSFarmLandLevelUpRes>(
      server, [&](const auto& asked, auto&) { RaiseLand(server, asked.LandID); });
  server.Hear(net::CSFarmDataReq::kCommand, [&](const Packet&) { Farm::Of(server).PassTime(); });
}

// --- What the farm gives: the gift, tasks, visitors, prosperity

void GiveBooty(GameServer& server, int32_t bootyId, net::CSBootyAwardList& list) {
  FarmRewards rewards;
  AddBooty(rewards, bootyId);
  Give(server, rewards, list);
}

void TakeTask(GameServer& server, int32_t id, net::CSBootyAwardList& list) {
  Farm& farm = Farm::Of(server);
  for (const auto& task : HomeTables().GetTaskConfigList()) {
    if (task->TaskID != id) continue;
    RefuseUnless(farm.Tasks[task->Behavior.Type] >= task->MaxProgress, kNothingDue);
    RefuseUnless(std::ranges::count(farm.TakenTasks, id) == 0, kTakenAlready);
    farm.TakenTasks.push_back(id);
    GiveBooty(server, task->BootyID, list);
    return farm.TellOwn();
  }
  throw GameError("there is no such task");
}

void TakeProgress(GameServer& server, net::CSBootyAwardList& list) {
  Farm& farm = Farm::Of(server);
  RefuseUnless(!farm.IsProgressTaken, kTakenAlready);
  const auto needed = static_cast<size_t>(FarmLimit(HomeConstantType::FARM_PARAM_TYPE_TASK_PROGRESS_CNT));
  RefuseUnless(farm.TakenTasks.size() >= needed, kNothingDue);
  farm.IsProgressTaken = true;
  GiveBooty(server, FarmLimit(HomeConstantType::FARM_PARAM_TYPE_TASK_PROGRESS_BOOTYID), list);
  farm.TellOwn();
}

void AnswerVisitor(GameServer& server, const net::CSFarmRandEventReq& asked, net::CSBootyAwardList& list) {
  Farm& farm = Farm::Of(server);
  const auto event = Known(HomeTables().GetHomeRandEventConfig(asked.EventID), "there is no such visitor");
  Require(asked.SelectID >= 1 && asked.SelectID <= 3, "there is no such answer");
  RefuseUnless(std::erase(farm.Visitors, asked.EventID) != 0, kNothingDue);
  ++farm.VisitorsOfToday;
  GiveBooty(server, event->SelectBootyID[static_cast<size_t>(asked.SelectID - 1)], list);
  farm.TellOwn();
}

void RaiseProsperity(GameServer& server) {
  Farm& farm = Farm::Of(server);
  RefuseUnless(farm.ActiveProsperity < HomeTables().GetLevelByProsperousVal(farm.Prosperity()), kTooLow);
  ++farm.ActiveProsperity;
  farm.TellOwn();
}

void AnswerGains(GameServer& server) {
  Answer<net::CSFarmGetInitGiftReq, net::CSFarmGetInitGiftRes>(server, [&](const auto&, auto& reply) {
    Farm& farm = Farm::Of(server);
    RefuseUnless(!std::exchange(farm.IsGiftTaken, true), kTakenAlready);
    GiveBooty(server, FarmLimit(HomeConstantType::FARM_PARAM_TYPE_ONCE_AWARD_ID), *reply.BootyList);
    farm.TellOwn();
  });
  Answer<net::CSFarmTaskAwardReq, net::CSFarmTaskAwardRes>(
      server, [&](const auto& asked, auto& reply) { TakeTask(server, asked.TaskID, *reply.BootyList); });
  Answer<net::CSFarmTaskProgressReq, net::CSFarmTaskProgressRes>(
      server, [&](const auto&, auto& reply) { TakeProgress(server, *reply.BootyList); });
  Answer<net::CSFarmRandEventReq, net::CSFarmRandEventRes>(
      server, [&](const auto& asked, auto& reply) { AnswerVisitor(server, asked, *reply.BootyList); });
  Answer<net::CSFarmProsperousLevelReq, net::CSFarmProsperousLevelRes>(
      server, [&](const auto&, auto&) { RaiseProsperity(server); });
}

// --- Decorations, statue and dog

void Decorate(GameServer& server, const net::CSFarmSelectDecorationReq& asked) {
  Farm& farm = Farm::Of(server);
  const std::vector<int32_t> shown = Ids(asked.DecorationList, asked.DecorationNum);
  for (int32_t id : shown) {
    Require(HomeTables().GetDecorationConfig(id) != nullptr, "there is no such decoration");
    RefuseUnless(std::ranges::count(farm.Owned, id) != 0, kNoItems);
  }
  farm.Shown = shown;
  farm.TellDecorations();
}

void RaiseStatue(GameServer& server) {
  Farm& farm = Farm::Of(server);
  const auto row = Known(HomeTables().GetHomeGodStatueUpLevelCfg(farm.Statue), "the statue has no level");
  RefuseUnless(farm.Statue < HomeTables().GetHomeGodStatueMaxLevel(), kHighest);
  const Cost cost{.MoneyType = Unsigned(row->CostCurrencyType),
                  .Money = Unsigned(row->CostCurrencyCnt),
                  .Item = Unsigned(row->CostItemID),
                  .Items = Unsigned(row->CostItemNum)};
  Pay(server, cost);
  ++farm.Statue;
  farm.TellOwn();
}

void RaiseDog(GameServer& server) {
  Farm& farm = Farm::Of(server);
  const auto row = Known(HomeTables().GetDogLevelCfg(farm.DogLevel), "the dog has no level");
  RefuseUnless(row->NeedMoneyCnt != 0, kHighest);
  const Cost cost{row->NeedMoneyType, row->NeedMoneyCnt, row->NeedItemID, row->NeedItemCnt};
  Pay(server, cost);
  ++farm.DogLevel;
  farm.TellDog();
  farm.TellOwn();
}

void UseItem(GameServer& server, uint32_t id) {
  Farm& farm = Farm::Of(server);
  constexpr uint32_t kIsFull = 21009026;
  const auto row = Known(HomeTables().GetStealItemConfig(id), "this is of no use here");
  const int32_t most = HomeTables().GetDogCfg(1)->BaseTiLi;
  RefuseUnless(farm.DogStrength < most || row->IsCanUseAfterFull != 0, kIsFull);
  Pay(server, {.Item = id, .Items = 1});
  farm.DogStrength = std::min(farm.DogStrength + row->RecoveryTiLi, most);
  // A second one goes on where the first ends.
  if (row->ValidCnt != 0) {
    farm.Items[static_cast<int32_t>(id)].second += Unsigned(row->ValidCnt);
  } else if (row->ValidTime != 0) {
    uint32_t& until = farm.Items[static_cast<int32_t>(id)].first;
    until = std::max(until, server.Now()) + Unsigned(row->ValidTime);
  }
  farm.TellDog();
}

void AnswerThings(GameServer& server) {
  Answer<net::CSFarmSelectDecorationReq, net::CSFarmSelectDecorationRes>(
      server, [&](const auto& asked, auto&) { Decorate(server, asked); });
  Answer<net::CSFarmGodStatueLevelReq, net::CSFarmGodStatueLevelRes>(
      server, [&](const auto&, auto&) { RaiseStatue(server); });
  Answer<net::CSFarmAlterLevelUpReq, net::CSFarmAlterLevelUpRes>(server,
                                                                 [&](const auto&, auto&) { RaiseDog(server); });
  Answer<net::CSFarmUseStealItemReq, net::CSFarmUseStealItemRes>(
      server, [&](const auto& asked, auto&) { UseItem(server, asked.ItemID); });
  server.After(net::CSBuyShopItemReq::kCommand, [&] { Farm::Of(server).TakeDecorationsFromBag(); });
}

// --- The workshop

void Process(GameServer& server, const net::CSFarmSeedProcessReq& asked, net::CSBootyAwardList& list) {
  Farm& farm = Farm::Of(server);
  const auto rule = Known(HomeTables().GetSeedProcessingCfg(), "there is no workshop");
  RefuseUnless(farm.Level() >= FarmLimit(HomeConstantType::FAME_PARAM_TYPE_FACTORY_OPEN_FARM_LEVEL), kTooLow);
  int32_t points = farm.Points;
  std::map<uint32_t, uint32_t> seeds;
  for (int32_t i = 0; i < asked.SeedNum; ++i) {
    const auto& entry = *asked.SeedList[static_cast<size_t>(i)];
    for (const auto& seed : HomeTables().GetSeedList()) {
      if (seed->ID != entry.SeedID) continue;
      points += seed->ProcessingGoal * entry.Count;
      seeds[Unsigned(seed->ItemID)] += Unsigned(entry.Count);
    }
  }
  for (auto [item, count] : seeds) RefuseUnless(ItemsOf(server, item) >= count, kNoItems);
  const int32_t missing = std::max(rule->CostGoal - points, 0);
  const auto price = Unsigned(rule->ProcessingCostCoin + missing * rule->CoinExchangeNum);
  Pay(server, {.MoneyType = kFarmCoins, .Money = price});
  for (auto [item, count] : seeds) GiveItems(server, item, -static_cast<int32_t>(count));
  farm.Points = points + missing - rule->CostGoal;

  // The results come one after another, so that every player sees all of them.
  const RowList<ResDef::FarmProcessWeightConfig> all = HomeTables().GetFarmProcessWeightCfgList();
  const auto& made = all[++farm.SeedsMade % all.Count()];
  AddReward(list, kItem, Unsigned(made->ItemID), 2);
  GiveRewards(server, list);
  farm.TellWorkshop();
}

void ClaimSeed(GameServer& server, int32_t id, net::CSBootyAwardList& list) {
  Farm& farm = Farm::Of(server);
  RefuseUnless(std::ranges::count(farm.Seeds, id) != 0, kNothingDue);
  RefuseUnless(std::ranges::count(farm.Handbook, id) == 0, kTakenAlready);
  for (const auto& row : HomeTables().GetFarmProcessWeightCfgList()) {
    if (HomeTables().GetSeedConfgiByItemID(row->ItemID)->ID == id) GiveBooty(server, row->BootyID, list);
  }
  farm.Handbook.push_back(id);
  farm.TellWorkshop();
}

void AnswerWorkshop(GameServer& server) {
  Answer<net::CSFarmSeedProcessReq, net::CSFarmSeedProcessRes>(
      server, [&](const auto& asked, auto& reply) { Process(server, asked, *reply.BootyList); });
  Answer<net::CSFarmSeedTuJianActiveReq, net::CSFarmSeedTuJianActiveRes>(
      server, [&](const auto& asked, auto& reply) { ClaimSeed(server, asked.SeedID, *reply.BootyList); });
}

void AddLines(GameServer& server) {
  server.Gm("ripen", [&](const GmWords&) {
    Farm& farm = Farm::Of(server);
    for (auto& [id, land] : farm.Lands) land.RipeAt = land.IsGrowing() ? server.Now() : 0;
    farm.PassTime();
  });
  // "visitor 2": the visitor with this number comes
  server.Gm("visitor", [&](const GmWords& words) {
    const auto id = static_cast<int32_t>(NumberIn(words, 0));
    Known(HomeTables().GetHomeRandEventConfig(id), "there is no such visitor");
    std::erase(Farm::Of(server).Visitors, id);
    Farm::Of(server).Visitors.push_back(id);
    Farm::Of(server).TellOwn();
  });
  // The line "farmlevel 3" gives the experience that the farm lacks for that level.
  server.Gm("farmlevel", [&](const GmWords& words) {
    int32_t needed = 0;
    for (int32_t level = 1; level < static_cast<int32_t>(NumberIn(words, 0)); ++level) {
      needed += Known(HomeTables().GetHomeLevelConfig(level), "there is no such level")->NeedExp;
    }
    GiveMoney(server, kFarmExp, std::max(needed - static_cast<int32_t>(MoneyOf(server, kFarmExp)), 0));
    Farm::Of(server).TellOwn();
  });
  server.Gm("hungry", [&](const GmWords&) {
    Farm::Of(server).DogStrength = 5;
    Farm::Of(server).DogRestedAt = server.Now();
    Farm::Of(server).TellDog();
  });
}

// Visits everything on the farm that strengthens its owner and his plants.
template <class F>
void EachGain(GameServer& server, F use) {
  const auto& farm = server.AskingPlayer().Of<std::shared_ptr<Farm>>();
  if (!farm) return;
  const auto gain = [&use](const auto& row) {
    if (row) use(*row);
  };
  gain(HomeTables().GetProsperousLevelCfg(farm->ActiveProsperity));
  gain(HomeTables().GetHomeGodStatueUpLevelCfg(farm->Statue));
  gain(HomeTables().GetDogLevelCfg(farm->DogLevel));
  for (int32_t id : farm->Owned) gain(HomeTables().GetDecorationConfig(id));
}
}  // namespace

void Page_farm(GameServer& server) {
  server.OnEnter([&] {
    if (HasFarms()) Farm::Of(server).Enter();
  });
  server.EachDay([&] {
    if (!HasFarms()) return;
    Farm::Of(server).TellLands({});  // with how often friends have helped today
    Farm::Of(server).TellOwn();      // with what the player may do a few times a day
  });
  server.OnSecond([&] {
    if (HasFarms()) Farm::Of(server).PassTime();
  });
  server.AddAttributes(
      [&](auto& all) { EachGain(server, [&all](const auto& row) { AddImpacts(row.ImpactData, all); }); });
  AddToBattle(server, [&](auto& fighter) {
    EachGain(server, [&fighter](const auto& row) { GiveToPlants(fighter, {row.ExtraAttrTarget}, row.ExtraAttr); });
  });
  AnswerLands(server);
  AnswerGains(server);
  AnswerThings(server);
  AnswerWorkshop(server);
  AddLines(server);
}

}  // namespace stand_in
