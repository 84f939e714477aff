// The weapons that plants have of their own: woken, raised, and what all of them together give.
#include "config/rows/plant_weapon.h"
#include "game/tables/plant_exc_config_mgr.h"
#include "proto/battle_player.h"
#include "proto/nature_call.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
// Take refuses with this code while the weapons together fall short of the next step.
constexpr uint32_t kNotReached = 21210146;

// Level 0 means that the weapon sleeps: then it gives nothing in battle or to the player, and
// neither Raise nor AddStar accepts it.
struct Weapon {
  int32_t Level = 0, Star = 0;
};
struct Armoury {
  std::map<uint32_t, Weapon> Weapons;  // by plant
  int32_t TakenLevels = 0;             // what the steps of the collection that he has taken needed
  int32_t TakenStars = 0;
};

// Level rows and star rows are different types that share these four field names, hence the
// template. The currency and the item of a row are charged in one call.
template <class Row>
void PayFor(GameServer& server, const Row& row) {
  Pay(server, {static_cast<uint32_t>(row.ConsumeCurrencyID), static_cast<uint32_t>(row.ConsumeCurrencyCnt),
               static_cast<uint32_t>(row.ConsumeItemID), static_cast<uint32_t>(row.ConsumeItemCnt)});
}

// One object serves all players. Each method finds its armoury through Mine(), by the account that
// is asking now, so call them only while the server handles a player. The methods that change
// something don't tell the player; their callers in Page_weapons do.
class Armouries {
 public:
  explicit Armouries(GameServer& server) : m_server(server) {}

  void Tell() {
    stand_in::Tell<net::CSNotifyPlantExclusiveData>(m_server, [&](auto& notify) {
      notify.ActiveTotalLv = Mine().TakenLevels;
      notify.ActiveTotalStar = Mine().TakenStars;
      for (auto [plant, weapon] : Mine().Weapons) {
        // ExclusiveCnt is the next free place and, once the loop is over, the number of entries.
        net::CSPlantExclusiveEntry& entry = *notify.ExclusiveList[static_cast<size_t>(notify.ExclusiveCnt++)];
        entry.PlantID = plant;
        entry.ExclusiveLev = weapon.Level;
        entry.ExclusiveStar = weapon.Star;
        // Level 3 with 2 stars makes 50 + 60 + 120 = 230. The test for level 0 keeps a sleeping
        // weapon from showing the base of 50.
        entry.ExclusiveFight = weapon.Level == 0 ? 0 : 50 + 20 * weapon.Level + 60 * weapon.Star;
      }
    });
  }

  // Brings the weapons of the plants that fight into a battle, and what all weapons give to others.
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    auto give = [&](const auto& row) { GiveToPlants(fighter, {row->ExtraAttrTarget}, row->ExtraAttr); };
    for (auto [plant, weapon] : Mine().Weapons) {
      // Each weapon that is awake gives the bonus of its level, even if its own plant stays out of
      // the battle. The level and stars further down are written only for plants that fight.
      auto level = weapon.Level != 0 ? PlantExcTables().GetPlantExcWeaponUpLevelConfig(weapon.Level) : nullptr;
      if (level) give(level);
    }
    for (auto step : PlantExcTables().GetPlantExclusiveCollectLevelList()) {
      // Only the step taken last matches, so its bonus stands in place of those of earlier steps
      // and isn't added to them.
      if (step->NeedLevel == Mine().TakenLevels) give(step);
    }
    for (uint32_t i = 0; i < fighter.PlantData->PlantCnt; ++i) {
      net::CSBattlePlantEntry& plant = *fighter.PlantData->PlantList[i];
      // find() and not [], which would add a sleeping weapon for a plant that has none.
      const auto weapon = Mine().Weapons.find(plant.PlantId);
      if (weapon == Mine().Weapons.end() || weapon->second.Level == 0) continue;
      plant.ExclusiveData->Lv = static_cast<uint32_t>(weapon->second.Level);
      plant.ExclusiveData->StarLv = static_cast<uint32_t>(weapon->second.Star);
    }
  }

  void Wake(uint32_t plant) {
    // Of comes before the row is read, so the row is asked for only when the plant is among the
    // player's weapons.
    Weapon& weapon = Of(plant);
    auto row = PlantExcTables().GetPlantExcWeaponBaseConfig(static_cast<int32_t>(plant));
    Require(weapon.Level == 0, "it's awake");
    Pay(m_server,
        {.Item = static_cast<uint32_t>(row->ActiveItemID), .Items = static_cast<uint32_t>(row->ActiveItemCnt)});
    // Set after the payment: if Pay throws, the weapon still sleeps.
    weapon.Level = 1;
  }
  // Raises a weapon as far as the player can pay.
  void Raise(uint32_t plant, uint32_t levels) {
    Weapon& weapon = Of(plant);
    auto row = PlantExcTables().GetPlantExcWeaponBaseConfig(static_cast<int32_t>(plant));
    Require(weapon.Level > 0, "it sleeps");
    Repeat(static_cast<int32_t>(levels), [&] {
      // The row of the present level holds the price of the next one: a weapon at level 4 pays row
      // 4 and becomes 5. It is read anew in each round because the level has changed. Payment
      // comes before the increase, so a round that throws leaves the levels already paid for.
      auto cost = PlantExcTables().GetPlantExcWeaponUpLevelConfig(weapon.Level);
      RefuseUnless(cost && weapon.Level < row->LevelLimit, kHighest);
      PayFor(m_server, *cost);
      ++weapon.Level;
    });
  }
  void AddStar(uint32_t plant) {
    Weapon& weapon = Of(plant);
    auto row = PlantExcTables().GetPlantExcWeaponBaseConfig(static_cast<int32_t>(plant));
    // As with levels, the row of the present number of stars holds the price of the next star; a
    // weapon without stars pays the row for 0. Strengthen reads the same row for what the stars
    // give.
    auto cost = PlantExcTables().GetPlantExcStarCfgByPlantId(plant, weapon.Star);
    Require(weapon.Level > 0, "it sleeps");
    RefuseUnless(cost && weapon.Star < row->StarLimit, kHighest);
    PayFor(m_server, *cost);
    ++weapon.Star;
  }

  void TakeLevels() {
    Take(PlantExcTables().GetPlantExclusiveCollectLevelList(), &ResDef::PlantExclusiveCollectLevel::NeedLevel,
         &Weapon::Level, Mine().TakenLevels);
  }
  void TakeStars() {
    Take(PlantExcTables().GetPlantExclusiveCollectStarList(), &ResDef::PlantExclusiveCollectStar::NeedStar,
         &Weapon::Star, Mine().TakenStars);
  }
  // What weapons give to the player himself.
  void Strengthen(GameServer::Attributes& all) {
    // A weapon that is awake adds up to three parts: its base row, the row of its level and the
    // row of its stars. The last two are skipped if the tables have no such row.
    for (auto [plant, weapon] : Mine().Weapons) {
      if (weapon.Level == 0) continue;
      AddImpacts(PlantExcTables().GetPlantExcWeaponBaseConfig(static_cast<int32_t>(plant))->RoleAttr, all);
      if (auto level = PlantExcTables().GetPlantExcWeaponUpLevelConfig(weapon.Level))
        AddImpacts(level->RoleAttr, all);
      if (auto star = PlantExcTables().GetPlantExcStarCfgByPlantId(plant, weapon.Star))
        AddImpacts(star->RoleAttr, all);
    }
    for (auto step : PlantExcTables().GetPlantExclusiveCollectLevelList()) {
      if (step->NeedLevel == Mine().TakenLevels) AddImpacts(step->RoleAttr, all);
    }
    for (auto step : PlantExcTables().GetPlantExclusiveCollectStarList()) {
      if (step->NeedStar == Mine().TakenStars) AddImpacts(step->RoleAttr, all);
    }
  }

 private:
  // Every player has all weapons; most of them sleep.
  Armoury& Mine() {
    // The first question of an account creates its armoury. Plants 101 to 299 are tried, and those
    // with a weapon in the tables get an entry at level 0. References into the maps stay valid
    // when other accounts are added, since std::map doesn't move its elements.
    Armoury& mine = m_armouries[m_server.Asking()];
    if (mine.Weapons.empty()) {
      for (uint32_t plant = 101; plant < 300; ++plant) {
        if (PlantExcTables().GetExcIdByPlantId(plant) != 0) mine.Weapons[plant];
      }
    }
    return mine;
  }
  Weapon& Of(uint32_t plant) { return Known(Mine().Weapons, plant, "that plant has no weapon"); }
  template <class Row>
  void Take(const RowList<Row>& steps, int32_t Row::*need, int32_t Weapon::*what, int32_t& taken) {
    int32_t total = 0;
    for (auto& [plant, weapon] : Mine().Weapons) total += weapon.*what;
    for (Ptr<const Row> step : steps) {
      if ((*step).*need <= taken) continue;
      RefuseUnless((*step).*need <= total, kNotReached);
      taken = (*step).*need;
      return;
    }
    throw Refused(kHighest);
  }

  GameServer& m_server;
  std::map<uint32_t, Armoury> m_armouries;  // by account
};
}  // namespace

void Page_weapons(GameServer& server) {
  // The handlers below hold copies of this pointer, which keep the armouries alive after this
  // function returns.
  auto all = std::make_shared<Armouries>(server);
  server.OnEnter([=] { all->Tell(); });
  AddToBattle(server, [=](auto& fighter) { all->Equip(fighter); });
  Answer<net::CSPlantExclusiveActiveReq, net::CSPlantExclusiveActiveRes>(
      server, [=](const auto& asked, auto& reply) {
        reply.ExclusiveID = static_cast<int32_t>(PlantExcTables().GetExcIdByPlantId(asked.PlantID));
        all->Wake(asked.PlantID);
        // Tell sends the whole list anew and comes after the change, so the game sees the new
        // state. If Wake throws, it isn't reached.
        all->Tell();
      });
  Answer<net::CSPlantExclusiveUpLevReq, net::CSPlantExclusiveUpLevRes>(server, [=](const auto& asked, auto&) {
    all->Raise(asked.PlantID, asked.UpCnt);
    all->Tell();
  });
  Answer<net::CSPlantExclusiveUpStarReq, net::CSPlantExclusiveUpStarRes>(
      server, [=](const auto& asked, auto& reply) {
        reply.ExclusiveID = static_cast<int32_t>(PlantExcTables().GetExcIdByPlantId(asked.PlantID));
        all->AddStar(asked.PlantID);
        all->Tell();
      });
  Answer<net::CSPlantExclusiveTotalLevelReq, net::CSPlantExclusiveTotalLevelRes>(server, [=](const auto&, auto&) {
    all->TakeLevels();
    all->Tell();
  });
  Answer<net::CSPlantExclusiveTotalStarReq, net::CSPlantExclusiveTotalStarRes>(server, [=](const auto&, auto&) {
    all->TakeStars();
    all->Tell();
  });
  server.AddAttributes([=](auto& attributes) { all->Strengthen(attributes); });
}

}  // namespace stand_in
