// Transformations: woken, raised and given stars at the prices of the tables; what their collections bring.
#include <algorithm>

#include "config/rows/plant_display.h"
#include "config/rows/transformation.h"
#include "game/tables/bian_shen_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/transformation.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battle_skills.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
struct Transformation {
  uint32_t Level = 1;
  uint32_t Star = 1;
};
struct Den {
  std::map<uint32_t, Transformation> Owned{{1, {3, 2}}};
  std::set<std::pair<uint32_t, int32_t>> Taken;  // claimed steps of collections
};

class Dens {
 public:
  explicit Dens(GameServer& server) : m_server(server) {}

  void Enter() {
    TellOwned();
    TellTaken();
  }

  void Wake(uint32_t type) {
    auto row = BianShenTables().GetBianShenBaseConfig(type);
    Require(row && !Mine().Owned.contains(type), "there is no such transformation, or he has it");
    Pay(m_server, {.Item = row->ActivateItemID, .Items = row->ActivateItemCnt});
    Mine().Owned[type];
    TellOwned();
  }
  void Raise(uint32_t type) {
    Transformation& mine = Own(type);
    auto row = BianShenTables().GetBianShenLevelConfig(mine.Level, type);
    RefuseUnless(row && BianShenTables().GetBianShenLevelConfig(mine.Level + 1, type), kHighest);
    Pay(m_server, {row->NeedMoneyType, row->NeedMoneyCnt, row->NeedItemID, row->NeedItemCnt});
    ++mine.Level;
    TellOwned();
  }
  void AddStar(uint32_t type, uint32_t item) {
    Transformation& mine = Own(type);
    auto row = BianShenTables().GetBianShenUpStarLvConfig(type, mine.Star);
    RefuseUnless(row && BianShenTables().GetBianShenUpStarLvConfig(type, mine.Star + 1), kHighest);
    RefuseUnless(mine.Level >= row->MinBianShenLv, kTooLow);
    auto price = std::find_if(row->UpStarCostList.begin(), row->UpStarCostList.end(),
                              [&](const auto& each) { return each.ItemID == item; });
    Require(item != 0 && price != row->UpStarCostList.end(), "it isn't paid with that");
    Pay(m_server, {.Item = item, .Items = price->ItemCnt});
    ++mine.Star;
    TellOwned();
  }
  void Take(uint32_t collection, int32_t step, net::CSBootyAwardList& rewards) {
    auto steps = BianShenTables().GetBianShenCollectConfigList(collection);
    auto row = std::find_if(steps.begin(), steps.end(), [&](const auto& each) { return each->SortID == step; });
    Require(row != steps.end(), "there is no such step");
    RefuseUnless(!Mine().Taken.contains({collection, step}), kTakenAlready);
    RefuseUnless(StarsOf(collection) >= (*row)->NeedStarNum, kNothingDue);
    Mine().Taken.insert({collection, step});
    AddRewards(rewards, (*row)->BootyID);
    GiveRewards(m_server, rewards);
    TellTaken();
  }
  // All transformations that the player has teach him something. The build of a star has the number of its buff.
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    for (const auto& [type, mine] : Mine().Owned) {
      for (const auto& skill : BianShenTables().GetSkillConfigList(type)) {
        if (mine.Level >= skill->NeedBianShenLv) Learn(fighter, skill->BuildID);
      }
      if (auto star = BianShenTables().GetBianShenUpStarLvConfig(type, mine.Star)) Learn(fighter, star->BuffID);
    }
  }
  void Strengthen(GameServer::Attributes& all) {
    for (const auto& [type, mine] : Mine().Owned) {
      if (auto level = BianShenTables().GetBianShenLevelConfig(mine.Level, type)) AddImpacts(level->AttrList, all);
      if (auto star = BianShenTables().GetBianShenUpStarLvConfig(type, mine.Star)) AddImpacts(star->AttrList, all);
    }
  }

 private:
  Den& Mine() { return m_dens[m_server.Asking()]; }
  Transformation& Own(uint32_t type) { return Known(Mine().Owned, type, "he hasn't got that transformation"); }
  uint32_t StarsOf(uint32_t collection) {
    uint32_t stars = 0;
    for (const auto& [type, mine] : Mine().Owned) {
      auto row = BianShenTables().GetBianShenUpStarLvConfig(type, mine.Star);
      if (row && row->CollectType == collection) stars += row->StarNum;
    }
    return stars;
  }

  void TellOwned() {
    stand_in::Tell<net::CSNotifyBianShenData>(m_server, [&](auto& notify) {
      notify.IsTotal = 1;
      for (const auto& [type, mine] : Mine().Owned) {
        net::CSBianShenEntry& entry = *notify.BianShenList[static_cast<size_t>(notify.BianShenCount++)];
        entry.BianShenType = type;
        entry.IsWear = 1;
        entry.Level = mine.Level;
        entry.StarLevel = mine.Star;
        entry.SmeltLevel = 1;
        entry.BianShenFightVal = 100 * mine.Level + 200 * mine.Star;
      }
    });
    // Whatever the battle, all of them help: they stand in each line-up.
    stand_in::Tell<net::CSNotifyBianShenFightData>(m_server, [&](auto& told) {
      for (const auto& plan : PlantTables().GetPlantFightPlanConfigList()) {
        auto& lineUp = *told.BianShenWearSchemeList[told.BianShenWearSchemeCnt++];
        lineUp.BianShenWearSchemeID = plan->FightPlanID;
        for (const auto& [type, mine] : Mine().Owned)
          lineUp.WearSchemeSlotList[lineUp.WearSchemeSlotCnt++]->BianShenType = type;
      }
    });
  }
  void TellTaken() {
    stand_in::Tell<net::CSNotifyBianShenCollectData>(m_server, [&](auto& notify) {
      for (auto [collection, step] : Mine().Taken) {
        notify.CollectAwardList[notify.CollectAwardCnt]->CollectType = collection;
        notify.CollectAwardList[notify.CollectAwardCnt++]->SortID = step;
      }
    });
  }

  GameServer& m_server;
  std::map<uint32_t, Den> m_dens;  // by account
};
}  // namespace

void Page_transformations(GameServer& server) {
  auto dens = std::make_shared<Dens>(server);
  server.OnEnter([=] { dens->Enter(); });
  server.AddAttributes([=](auto& all) { dens->Strengthen(all); });
  AddToBattle(server, [=](auto& fighter) { dens->Equip(fighter); });
  Answer<net::CSActivateBianShenReq, net::CSActivateBianShenRes>(
      server, [=](const auto& asked, auto&) { dens->Wake(static_cast<uint32_t>(asked.BianShenType)); });
  Answer<net::CSBianShenUpLvReq, net::CSBianShenUpLvRes>(
      server, [=](const auto& asked, auto&) { dens->Raise(static_cast<uint32_t>(asked.BianShenType)); });
  Answer<net::CSBianShenUpStarLvReq, net::CSBianShenUpStarLvRes>(server, [=](const auto& asked, auto&) {
    dens->AddStar(static_cast<uint32_t>(asked.BianShenType), asked.UseItemID);
  });
  Answer<net::CSBianShenCollectAwardReq, net::CSBianShenCollectAwardRes>(
      server,
      [=](const auto& asked, auto& reply) { dens->Take(asked.CollectType, asked.SortID, *reply.BootyAwardList); });
}

}  // namespace stand_in
