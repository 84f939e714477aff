// Plants: how they grow and what that costs by the tables, which plants fight where, and what the handbook knows
// of them. Their pieces lie in the bag.
#include <algorithm>
#include <array>

#include "config/rows/divine_beast.h"
#include "config/rows/handbook.h"
#include "config/rows/plant.h"
#include "config/rows/plant_growth.h"
#include "game/tables/plant_config_mgr.h"
#include "game/tables/sheng_wu_config_mgr.h"
#include "game/tables/tu_jian_config_mgr.h"
#include "proto/battle_check.h"
#include "proto/battle_run.h"
#include "proto/handbook.h"
#include "proto/hero.h"
#include "proto/plant.h"
#include "proto/role.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/other_players.h"
#include "tools/stand_in_server/owned.h"
#include "tools/stand_in_server/rankings.h"

namespace stand_in {
namespace {
constexpr uint8_t kNormalPlant = 1, kHybridPlant = 2, kBeast = 3;
constexpr size_t kPlantSlots = 8;
// Why a request fails: texts that the player reads.
constexpr uint32_t kTooFew = 21001077;

const ResDef::PlantConfig& PlantRow(int32_t id) {
  auto row = PlantTables().GetPlantConfig(id);
  Require(row != nullptr, "there is no such plant");
  return *row;
}

struct Garden {
  uint8_t LastPlan = 1;                 // with a whole team that the player has saved last
  std::vector<int32_t> InStep;          // plans that are to have the same plants
  std::map<int32_t, bool> Handbook[4];  // by TuJianType: found plants, and whether their reward is claimed
};

class Gardens {
 public:
  explicit Gardens(GameServer& server) : m_server(server) {}

  // The strength of the plants that fight in chapters.
  uint32_t Strength() {
    uint32_t strength = 0;
    for (int32_t id : Owned().LineUps[1]) strength += Owned().StrengthOf(id);
    return strength;
  }

  // Brings what the player's plants give to others into a battle.
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    const auto give = [&](int32_t id, const auto& row) {
      const ResDef::PlantConfig& own = PlantRow(id);
      GiveToPlants(fighter, {row->ExtraAttrTarget, own.MagicType, own.GridCnt}, row->ExtraAttr);
    };
    for (const auto& [id, plant] : Owned().Plants) {
      for (auto unlocked : PlantTables().GetAllUnlockAttrByLevel(id, plant.Level)) give(id, unlocked);
      if (plant.Star < 1) continue;
      for (auto star : PlantTables().GetAllPlantUpStarConfig(id, plant.Star)) give(id, star);
    }
    for (auto [id, level] : Owned().Hybrids) {
      if (auto row = PlantTables().GetHybridUpLevelConfigByPlantId(id, level)) give(id, row);
    }
  }

  void Enter() {
    TellPlants(true);
    TellPlans();
    TellHandbook(true);
  }

  // --- growing

  void Raise(int32_t id, int32_t count) {
    const auto hybrid = Owned().Hybrids.find(id);
    hybrid != Owned().Hybrids.end() ? RaiseHybrid(id, hybrid->second) : RaiseNormal(id, count);
    AddHybrids();
    TellPlants();
    TellPlans();  // the strength of the plans has grown
  }

  void AddStar(int32_t id) {
    Fighters::Grown& plant = Own(id);
    auto row = PlantTables().GetPlantUpStarConfig(id, plant.Star);
    RefuseUnless(row && PlantTables().GetPlantUpStarConfig(id, plant.Star + 1), kHighest);
    RefuseUnless(plant.Level >= static_cast<int32_t>(row->MaxLevel), kTooLow);
    RefuseUnless(Chips(id) >= static_cast<uint32_t>(row->LvStarChipNum), kNoItems);
    PayAll(row->LvUpNeedItem);
    GiveItems(m_server, ChipOf(id), -row->LvStarChipNum);
    ++plant.Star;
    TellPlants();
    TellPlans();
  }

  // Gives a plant to the player, with its pieces.
  void Give(int32_t id, uint32_t chips) {
    const uint32_t piece = ChipOf(id);  // raises when there is no such plant: then nothing of it may be kept
    if (piece != 0) GiveItems(m_server, piece, static_cast<int32_t>(chips));
    Add(id, Owned());
    TellPlants();
    TellHandbook(false);
  }

  // Tells the plants again when the player has more or fewer pieces of them.
  void SeeItems(const std::set<uint32_t>& items) {
    const auto isPiece = [&](const auto& plant) { return items.contains(ChipOf(plant.first)); };
    if (std::ranges::any_of(Owned().Plants, isPiece)) TellPlants();
  }

  // Raises all plants that the player has, whatever it would cost; hybrids go as far as their parents let them.
  void RaiseAll(int32_t level) {
    for (auto& [id, plant] : Owned().Plants) plant.Level = std::max(plant.Level, level);
    AddHybrids();
    for (auto& hybrid : Owned().Hybrids) {
      while (IsGranted([&] { RefuseUnlessRaisable(hybrid.first, hybrid.second); })) ++hybrid.second;
    }
    TellPlants();
    TellPlans();
  }

  // --- who fights

  void SetPlan(uint8_t plan, std::vector<int32_t> plants) {
    Require(plan >= 1 && plan <= kPlans, "there is no such plan");
    const auto isThere = [&](int32_t id) { return Owned().Plants.contains(id); };
    Require(std::ranges::all_of(plants, isThere), "he hasn't got all of them");
    std::vector<int32_t> sorted = plants;
    std::sort(sorted.begin(), sorted.end());
    Require(std::adjacent_find(sorted.begin(), sorted.end()) == sorted.end(), "one of them is there twice");
    Require(plants.size() <= OpenSlots(), "there are not so many slots");
    // Each floor of a tower has its own number of places, and some stars are for who leaves an element at home.
    const bool isForTower = ElementOfTower(plan) != 0, isForStars = plan == kStarsPlan;
    const size_t least = isForTower ? 0 : isForStars ? 1 : std::min(Owned().Plants.size(), OpenSlots());
    RefuseUnless(plants.size() >= least, kTooFew);
    Owned().LineUps[plan] = plants;
    if (!isForTower && !isForStars) Mine().LastPlan = plan;
    const std::vector<int32_t>& inStep = Mine().InStep;
    if (std::find(inStep.begin(), inStep.end(), plan) != inStep.end()) {
      for (int32_t other : inStep) Owned().LineUps[static_cast<uint8_t>(other)] = plants;
    }
    TellPlans(plan);
  }
  void FillPlan(uint8_t plan) {
    constexpr uint32_t kHasNone = 20742007;  // of a tower's element: other plans take all plants
    const uint32_t element = ElementOfTower(plan);
    std::vector<int32_t> best;
    for (const auto& [id, plant] : Owned().Plants) {
      if (element == 0 || PlantRow(id).MagicType == element) best.push_back(id);
    }
    RefuseUnless(!best.empty(), kHasNone);
    const std::vector<int32_t> now = ChosenFor(Owned().LineUps, plan);  // they stay where others are no better
    std::ranges::stable_sort(best, std::greater(), [&](int32_t id) {
      return std::pair(Owned().StrengthOf(id), std::ranges::count(now, id));
    });
    best.resize(std::min(best.size(), OpenSlots()));
    SetPlan(plan, best);
  }
  // Keeps the same plants in these plans. 0: those of the whole team that was saved last.
  void KeepInStep(uint8_t plan, std::vector<int32_t> plans) {
    if (plan == 0) plan = Mine().LastPlan;
    auto isPlan = [](int32_t each) { return each >= 1 && each <= kPlans; };
    Require(isPlan(plan) && std::all_of(plans.begin(), plans.end(), isPlan), "there is no such plan");
    Mine().InStep = plans;
    const std::vector<int32_t> plants = ChosenFor(Owned().LineUps, plan);
    for (int32_t each : plans) Owned().LineUps[static_cast<uint8_t>(each)] = plants;
    TellPlans(plan);
    stand_in::Tell<net::CSNotifySyncFightPlanData>(m_server, [&](auto& notify) {
      for (int32_t each : plans) notify.SyncFightPlanList[static_cast<size_t>(notify.SyncFightPlanNum++)] = each;
    });
  }

  // Tells all plans. The client then shows the last one that it was told.
  void TellPlans(uint8_t last = 1) {
    stand_in::Tell<net::CSNotifyFightPlanData>(m_server, [&](auto& notify) {
      notify.UnlockSlotCnt = static_cast<int32_t>(OpenSlots());
      auto add = [&](uint8_t plan) {
        net::CSFightPlanEntry& entry = *notify.FightPlanList[notify.FightPlanNum++];
        entry.Plan = plan;
        for (int32_t id : ChosenFor(Owned().LineUps, plan)) {
          entry.PlantList[entry.PlantCnt++]->PlantID = id;
          entry.FightVal += Owned().StrengthOf(id);
        }
      };
      for (uint8_t plan = 1; plan <= kPlans; ++plan) {
        if (plan != last) add(plan);
      }
      add(last);
    });
  }

  // --- the handbook

  // Enters what the player's plants have become in a battle, whichever place he had there.
  void SeeMerged(const net::CSBattleRunCheckData& end) {
    const auto players = static_cast<size_t>(end.PlayerCount);
    size_t place = 0;
    while (place < players && end.PlayerRunData[place]->RoleID != m_server.AskingRole()) ++place;
    if (place == players) return;
    const net::CSBattlePlayerRunData& own = *end.PlayerRunData[place];
    std::map<int32_t, bool>& found = Mine().Handbook[kNormalPlant];
    const size_t before = found.size();
    for (int32_t i = 0; i < own.MergeRecordDataCnt; ++i) {
      const net::CSBattleMergeRecordData& merged = *own.MergeRecordDataList[static_cast<size_t>(i)];
      for (auto row : TuJianTables().GetPlantTJCfgsByPlantID(merged.ItemId)) {
        if (row->MergeLv <= merged.MaxMergeLv) found.try_emplace(row->ID);
      }
    }
    if (found.size() != before) TellHandbook(false);
  }
  void Claim(int32_t type, int32_t id, net::CSBootyAwardList& rewards) {
    Require(type >= kNormalPlant && type <= kBeast, "there is nothing to claim for it");
    if (type == kBeast && m_server.AskingPlayer().Of<OwnBeasts>().All.contains(id))
      Mine().Handbook[kBeast].try_emplace(id);
    auto entry = Mine().Handbook[type].find(id);
    RefuseUnless(entry != Mine().Handbook[type].end() && !entry->second, kNothingDue);
    entry->second = true;
    auto plant = type == kNormalPlant ? TuJianTables().GetCfgByTuJianID(id) : nullptr;
    auto hybrid = type == kHybridPlant ? TuJianTables().GetHybridPlantTuJianCfg(id) : nullptr;
    auto beast = type == kBeast ? ShengWuTables().GetShengWuTuJianConfig(id) : nullptr;
    int32_t booty = plant ? plant->BootyID : hybrid ? hybrid->BootyID : beast ? beast->ShengActiveID : 0;
    AddRewards(rewards, static_cast<uint32_t>(booty));
    GiveRewards(m_server, rewards);
    TellHandbook(false);
  }

 private:
  static uint32_t ChipOf(int32_t id) { return static_cast<uint32_t>(PlantRow(id).PlantChipId); }
  uint32_t Chips(int32_t id) const { return ItemsOf(m_server, ChipOf(id)); }
  Garden& Mine() { return m_gardens[m_server.Asking()]; }
  Fighters& Owned() {
    Fighters& own = m_server.AskingPlayer().Of<Fighters>();
    if (own.Plants.empty()) Begin(own);
    return own;
  }
  Fighters::Grown& Own(int32_t id) { return Known(Owned().Plants, id, "he hasn't got that plant"); }

  void Begin(Fighters& own) {
    constexpr std::array<Fighters::Grown, 4> kFirst = {{{5, 1}, {4, 0}, {3, 0}, {1, 0}}};
    for (auto row : PlantTables().GetAllPlantCfgList()) {
      const size_t next = own.Plants.size();
      if (row->IsDefaultActive == 0 || next >= kFirst.size()) continue;
      Add(row->PlantID, own);
      if (!m_server.AskingPlayer().IsNewcomer) own.Plants[row->PlantID] = kFirst[next];
      own.LineUps[1].push_back(row->PlantID);
    }
  }

  // Raises a plant as far as its stars, its pieces and the player's items allow.
  void RaiseNormal(int32_t id, int32_t count) {
    Fighters::Grown& plant = Own(id);
    auto star = PlantTables().GetPlantUpStarConfig(id, plant.Star);
    Require(star != nullptr, "it has no levels");
    Repeat(count, [&] {
      RefuseUnless(plant.Level < static_cast<int32_t>(star->MaxLevel), kHighest);
      auto chips = static_cast<uint32_t>(PlantTables().GetUpLvCostLvUpChipNum(plant.Level, 1));
      auto items = static_cast<uint32_t>(PlantTables().GetUpLvCostLvUpBlueprintNum(plant.Level, 1));
      RefuseUnless(Chips(id) >= chips, kNoItems);
      Pay(m_server, {.Item = static_cast<uint32_t>(PlantRow(id).PlantItemId), .Items = items});
      GiveItems(m_server, ChipOf(id), -static_cast<int32_t>(chips));
      ++plant.Level;
    });
  }
  // Refuses a hybrid that has all levels, or whose parents are too low for the next one.
  void RefuseUnlessRaisable(int32_t id, int32_t level) {
    auto row = PlantTables().GetHybridUpLevelConfigByPlantId(id, level);
    RefuseUnless(row && level < PlantTables().GetHybridPlantMaxLv(id), kHighest);
    for (int32_t parent : PlantRow(id).FormulaPlantID) {
      RefuseUnless(Own(parent).Level >= row->NormalPlantNeedLevel, kTooLow);
    }
  }
  void RaiseHybrid(int32_t id, int32_t& level) {
    RefuseUnlessRaisable(id, level);
    PayAll(PlantTables().GetHybridUpLevelConfigByPlantId(id, level)->LvUpNeedItem);
    ++level;
  }
  template <class Costs>
  void PayAll(const Costs& costs) {
    for (const auto& cost : costs) {
      const uint32_t owned = ItemsOf(m_server, static_cast<uint32_t>(cost.CostItemId));
      RefuseUnless(owned >= static_cast<uint32_t>(cost.CostItemCnt), kNoItems);
    }
    for (const auto& cost : costs) GiveItems(m_server, static_cast<uint32_t>(cost.CostItemId), -cost.CostItemCnt);
  }

  // Hybrids come by themselves, once both parents have the level that unlocks them.
  void AddHybrids() {
    bool isNew = false;
    for (auto row : PlantTables().GetAllPlantCfgList()) {
      if (!IsHybrid(*row) || Owned().Hybrids.contains(row->PlantID)) continue;
      bool canBreed = std::all_of(row->FormulaPlantID.begin(), row->FormulaPlantID.end(), [&](int32_t parent) {
        int32_t needed = PlantTables().GetUnlockHybridPlantLv(parent, row->PlantID);
        auto plant = Owned().Plants.find(parent);
        return needed > 0 && plant != Owned().Plants.end() && plant->second.Level >= needed;
      });
      if (!canBreed) continue;
      Add(row->PlantID, Owned());
      isNew = true;
    }
    if (isNew) TellHandbook(false);
  }

  // The handbook shows the plant, too: normal ones at their first two merge levels, before any battle.
  void Add(int32_t id, Fighters& own) {
    constexpr int32_t kSeen = 2;
    if (IsHybrid(PlantRow(id))) {
      own.Hybrids.try_emplace(id, 1);
      Mine().Handbook[kHybridPlant].try_emplace(id);
      return;
    }
    own.Plants.try_emplace(id);
    for (auto row : TuJianTables().GetPlantTJCfgsByPlantID(id)) {
      if (row->MergeLv <= kSeen) Mine().Handbook[kNormalPlant].try_emplace(row->ID);
    }
  }

  size_t OpenSlots() {
    constexpr int32_t kByLevel = 2;
    size_t open = 0;
    for (size_t slot = 1; slot <= kPlantSlots; ++slot) {
      auto row = PlantTables().GetPlantSlotCfg(static_cast<int32_t>(slot));
      bool isClosed = row && row->UnlockType == kByLevel && row->UnlockParam > m_server.AskingPlayer().Level;
      if (!row || isClosed) break;
      ++open;
    }
    return open;
  }

  // A plant that grows strengthens others, too: its hybrids, and those to which it gives. So all are named.
  void TellPlants(bool isAll = false) {
    m_server.AskingPlayer().Of<Ranked>().Scores[RANKID_SVR_OPEN_PLANT_COLLECT] =
        Owned().Plants.size() + Owned().Hybrids.size();
    stand_in::Tell<net::CSNotifyPlayerPlantData>(m_server, [&](auto& notify) {
      notify.IsAll = isAll;
      const auto add = [&](int32_t id) -> auto& {
        net::CSPlantEntry& entry = *notify.PlantList[notify.PlantCnt++];
        entry.PlantID = id;
        entry.PlantType = static_cast<uint8_t>(PlantRow(id).PlantType);
        entry.FightVal = Owned().StrengthOf(id);
        return *entry.Detail;
      };
      for (const auto& [id, plant] : Owned().Plants) {
        auto detail = add(id).NormalPlantDetail = MakeRef<net::CSNormalPlantDetail>();
        detail->Level = plant.Level;
        detail->StarLv = plant.Star;
        detail->ChipNum = Chips(id);
      }
      for (auto [id, level] : Owned().Hybrids) {
        auto detail = add(id).HybridPlantDetail = MakeRef<net::CSHybridPlantDetail>();
        detail->Level = level;
      }
    });
  }

  void TellHandbook(bool isAll) {
    stand_in::Tell<net::CSNotifyTuJianData>(m_server, [&](auto& notify) {
      notify.IsAll = isAll;
      for (uint8_t type : {kNormalPlant, kHybridPlant, kBeast}) {
        for (auto [id, isClaimed] : Mine().Handbook[type]) {
          net::CSTuJianEntry& entry = *notify.TuJianList[notify.TuJianCnt++];
          entry.ID = id;
          entry.Type = type;
          entry.CompleteTime = static_cast<int32_t>(m_server.Now());
          entry.Recv = isClaimed;
        }
      }
    });
  }

  GameServer& m_server;
  std::map<uint32_t, Garden> m_gardens;  // by account
};

template <class List, class Count>
std::vector<int32_t> Listed(const List& list, Count count) {
  std::vector<int32_t> all;
  for (size_t i = 0; i < static_cast<size_t>(count); ++i) all.push_back(static_cast<int32_t>(list[i]));
  return all;
}
}  // namespace

void Page_plants(GameServer& server) {
  auto gardens = std::make_shared<Gardens>(server);
  server.OnEnter([=] { gardens->Enter(); });
  server.OnLevel([=] { gardens->TellPlans(); });  // it opens slots
  server.Of<Deeds>().AfterItems.push_back([=](const std::set<uint32_t>& items) { gardens->SeeItems(items); });
  server.AddStrength([=] { return gardens->Strength(); });
  AddToBattle(server, [=](auto& fighter) { gardens->Equip(fighter); });
  Answer<net::CSPlantUpLevelReq, net::CSPlantUpLevelRes>(
      server, [=](const auto& asked, auto&) { gardens->Raise(asked.PlantID, asked.UpCnt); });
  Answer<net::CSPlantUpStarLevelReq, net::CSPlantUpStarLevelRes>(
      server, [=](const auto& asked, auto&) { gardens->AddStar(asked.PlantID); });
  Answer<net::CSFightPlanEnterReq, net::CSFightPlanEnterRes>(server, [=](const auto& asked, auto&) {
    gardens->SetPlan(asked.Plan, Listed(asked.PlantList, asked.PlantCnt));
  });
  Answer<net::CSPlantOneKeyFightPlanEnterReq, net::CSPlantOneKeyFightPlanEnterRes>(
      server, [=](const auto& asked, auto&) { gardens->FillPlan(asked.Plan); });
  Answer<net::CSPlantSyncFightPlanReq, net::CSPlantSyncFightPlanRes>(server, [=](const auto& asked, auto&) {
    gardens->KeepInStep(asked.Plan, Listed(asked.SyncFightPlanList, asked.SyncFightPlanNum));
  });
  server.Of<Deeds>().AfterStage.push_back([=](const auto& end) { gardens->SeeMerged(end); });
  Answer<net::CSRecvTuJianReq, net::CSRecvTuJianRes>(
      server, [=](const auto& asked, auto& reply) { gardens->Claim(asked.Type, asked.ID, *reply.BootyList); });
  server.Of<OtherRewards>().Give[kWholePlant] = [=](uint32_t id, uint32_t chips) {
    gardens->Give(static_cast<int32_t>(id), chips);
  };
  server.Gm("plantlevel", [=](const GmWords& words) {  // all plants but hybrids have this level at least
    gardens->RaiseAll(static_cast<int32_t>(NumberIn(words, 0)));
  });
  server.Gm("addplant", [=](const GmWords& words) {  // a plant, with so many of its pieces
    gardens->Give(static_cast<int32_t>(NumberIn(words, 0)), NumberIn(words, 1));
  });
}

}  // namespace stand_in
