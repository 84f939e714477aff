// Pets: woken, raised and reset at the prices of the tables, and their places in battles.
#include "config/rows/pet.h"
#include "game/tables/pet_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/pet.h"
#include "proto/role.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/days.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr uint32_t kPetSlots = 2;

using Pet = Fighters::Grown;

Ptr<const ResDef::PetUpStarConfig> StarRow(uint32_t pet, int32_t star) {
  // Null when the pet has no such star, which callers use to find the highest one.
  return PetTables().GetPetUpStarCfg(pet, static_cast<uint32_t>(star));
}
// A template because the prices of levels and of stars lie in rows of different types with the
// same field names.
template <class Row>
Cost PriceOf(const Row& row) {
  return {row.CurrencyType, row.CurrencyCnt, row.ItemID, row.ItemCnt};
}

class Kennels {
 public:
  explicit Kennels(GameServer& server) : m_server(server) {}

  // Brings what the player's pets give to each other into a battle.
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    constexpr uint8_t kOfElement = 1;
    for (const auto& [id, pet] : Mine().Pets) {
      const uint32_t element = PetTables().GetPetBaseCfg(id)->MagicType;
      auto give = [&](const auto& row) {
        // The element is passed on only when the row is meant for an element; for other targets it
        // is 0.
        AddToGroup(*fighter.PetExtraGlobalAttrData, row->ExtraAttrTarget,
                   row->ExtraAttrTarget == kOfElement ? element : 0, row->ExtraAttr);
      };
      for (auto level : PetTables().GetPetLvUpExtraAttrConfig(id, pet.Level)) give(level);
      if (pet.Star == 0) continue;
      for (auto star : PetTables().GetAllPetUpStarConfig(id, static_cast<uint32_t>(pet.Star))) give(star);
    }
  }

  // What the stars of the pets give to the player himself.
  void Strengthen(GameServer::Attributes& all) {
    for (const auto& [id, pet] : Mine().Pets) {
      // Takes only the row of the present star, while Equip goes through a list of star rows.
      if (auto star = StarRow(id, pet.Star)) AddImpacts(star->RoleImpactData, all);
    }
  }

  void Enter() {
    TellPets();
    TellPlans();
  }

  void Show(net::CSShowPetData& shown) {
    for (const auto& [id, pet] : Mine().Pets) {
      net::CSShowPetEntry& entry = *shown.PetList[shown.PetCnt++];
      entry.PetID = id;
      entry.Lv = static_cast<uint32_t>(pet.Level);
      entry.StarLv = static_cast<uint32_t>(pet.Star);
    }
  }

  void Wake(uint32_t id) {
    auto row = PetTables().GetPetBaseCfg(id);
    Require(row && !Mine().Pets.contains(id), "there is no such pet, or he has it");
    Pay(m_server, {.Item = row->ActiveItemID, .Items = row->ActiveItemCnt});
    // The lookup creates the pet. It follows the payment, so that a refused one leaves no pet
    // behind.
    Mine().Pets[id];
    TellPets();
  }
  void Raise(uint32_t id) {
    Pet& pet = Own(id);
    auto star = StarRow(id, pet.Star);
    auto price = PetTables().GetPetLvUpCostCfg(pet.Level);
    // The present star limits the level, so a pet that is refused here may go on after AddStar.
    // The price is that of the step up from the present level, so it is read before the level
    // grows.
    RefuseUnless(star && price && pet.Level < star->LvLimit, kHighest);
    Pay(m_server, PriceOf(price->CostItem));
    ++pet.Level;
    TellPets();
  }
  void AddStar(uint32_t id) {
    Pet& pet = Own(id);
    auto star = StarRow(id, pet.Star);
    // The price stands in the row of the present star, so that row alone doesn't show whether
    // there is a next one.
    RefuseUnless(star && StarRow(id, pet.Star + 1), kHighest);
    Pay(m_server, PriceOf(*star));
    ++pet.Star;
    TellPets();
  }

  // Resets a pet: a part of what its levels have cost comes back. The first resets of a day are free.
  void Reset(uint32_t id, net::CSBootyAwardList& back) {
    Pet& pet = Own(id);
    Require(pet.Level > 1, "there is nothing to give back");
    int32_t& done = m_resets.Mine();
    // done counts the earlier resets of the day. With two free ones, the third finds done at 2 and
    // pays step 3 of the ladder: the free resets count as steps, too.
    if (done >= Param(FuncIdDef::PetResetFreeCnt))
      Pay(m_server, LadderPrice(Param(FuncIdDef::PetResetPriceID), done + 1));
    ++done;
    float share = ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::PetResetReturnRadio);
    std::map<std::pair<uint32_t, uint32_t>, uint32_t> spent;  // by kind of reward and item
    // The row of a level holds the price of leaving it, as Raise pays it. A pet of level 4 has
    // therefore paid rows 1, 2 and 3, and its present level has cost nothing yet.
    for (int32_t level = 1; level < pet.Level; ++level) {
      auto row = PetTables().GetPetLvUpCostCfg(level);
      if (!row) continue;
      spent[{kItem, row->CostItem.ItemID}] += row->CostItem.ItemCnt;
      spent[{row->CostItem.CurrencyType, 0}] += row->CostItem.CurrencyCnt;
    }
    for (auto [what, count] : spent) {
      // The share is taken from the whole sum and cut down to a whole number once. With a share of
      // 0.5, three levels at 3 pieces give 4 back, not three times 1.
      AddReward(back, what.first, what.second, static_cast<uint32_t>(share * static_cast<float>(count)));
    }
    // The stars stay, and nothing of their price comes back.
    pet.Level = 1;
    GiveRewards(m_server, back);
    TellPets();
  }

  void SetPlan(const net::CSPetBattleReq& asked) {
    Require(asked.Plan >= 1 && asked.Plan <= kPlans && asked.PetCnt <= kPetSlots, "there is no such plan");
    // The plan is built aside and stored at the end, so a request that fails halfway leaves the
    // old one as it was. A request without pets empties the plan.
    std::map<uint8_t, uint32_t> plan;
    for (uint32_t i = 0; i < asked.PetCnt; ++i) {
      const net::CSPetBattleEntry& entry = *asked.PetList[i];
      // Called only for its check that the player has this pet.
      Own(entry.PetID);
      // emplace fails for a slot that is already taken, so no slot can be named twice.
      Require(entry.SlotID >= 1 && entry.SlotID <= kPetSlots && plan.emplace(entry.SlotID, entry.PetID).second,
              "there is no such slot");
    }
    Mine().PetsInSlots[asked.Plan] = plan;
    TellPlans();
  }

 private:
  static int32_t Param(FuncIdDef id) { return ParamConfigMgr::Instance().GetIntParam(id); }
  Fighters& Mine() { return m_server.AskingPlayer().Of<Fighters>(); }
  Pet& Own(uint32_t id) { return Known(Mine().Pets, id, "he hasn't got that pet"); }

  void TellPets() {
    stand_in::Tell<net::CSNotifyPetData>(m_server, [&](auto& notify) {
      notify.PetResetCnt = m_resets.Mine();
      for (auto [id, pet] : Mine().Pets) {
        net::CSPetEntry& entry = *notify.PetList[notify.PetCnt++];
        entry.PetID = id;
        entry.Level = static_cast<uint32_t>(pet.Level);
        entry.Star = static_cast<uint32_t>(pet.Star);
        const auto row = PetTables().GetPetBaseCfg(id);  // it tells the strength before a pet wakes
        // Each level above the first adds 20 and each star 60: level 5 with 2 stars is 80 + 120 =
        // 200 above the value of the table. Levels must start at 1, since the subtraction is
        // unsigned.
        entry.FightVal =
            static_cast<uint32_t>(row ? row->InitFightVal : 0) + 20 * (entry.Level - 1) + 60 * entry.Star;
      }
    });
  }
  void TellPlans() {
    stand_in::Tell<net::CSNotifyPetBattleData>(m_server, [&](auto& notify) {
      for (uint8_t plan = 1; plan <= kPlans; ++plan) {
        net::CSPetPlanEntry& entry = *notify.PlanList[notify.PlanCnt++];
        entry.Plan = plan;
        for (auto [slot, pet] : ChosenFor(Mine().PetsInSlots, plan)) {
          entry.PetList[entry.PetCnt]->SlotID = slot;
          entry.PetList[entry.PetCnt++]->PetID = pet;
        }
      }
    });
  }

  GameServer& m_server;
  OfDay<int32_t> m_resets{m_server};
};
}  // namespace

void Page_pets(GameServer& server) {
  auto kennels = std::make_shared<Kennels>(server);
  // The pets are told again each day, as their message also carries the number of resets done that
  // day.
  server.EachDay([=] { kennels->Enter(); });
  server.AddAttributes([=](auto& all) { kennels->Strengthen(all); });
  AddToBattle(server, [=](auto& fighter) { kennels->Equip(fighter); });
  // Assigned, not added to a list: a second page that set it would replace this one.
  server.ShowPets = [=](auto& shown) { kennels->Show(shown); };
  Answer<net::CSPetActiveReq, net::CSPetActiveRes>(server, [=](const auto& asked, auto& reply) {
    reply.PetID = asked.PetID;
    kennels->Wake(asked.PetID);
  });
  Answer<net::CSPetUpLevelReq, net::CSPetUpLevelRes>(server, [=](const auto& asked, auto& reply) {
    reply.PetID = asked.PetID;
    kennels->Raise(asked.PetID);
  });
  Answer<net::CSPetUpStarReq, net::CSPetUpStarRes>(server, [=](const auto& asked, auto& reply) {
    reply.PetID = asked.PetID;
    kennels->AddStar(asked.PetID);
  });
  Answer<net::CSPetResetReq, net::CSPetResetRes>(
      server, [=](const auto& asked, auto& reply) { kennels->Reset(asked.PetID, *reply.BootyList); });
  Answer<net::CSPetBattleReq, net::CSPetBattleRes>(server,
                                                   [=](const auto& asked, auto&) { kennels->SetPlan(asked); });
}

}  // namespace stand_in
