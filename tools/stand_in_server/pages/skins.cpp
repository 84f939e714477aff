// Skins of players, weapons and plants with their stars, skills and bonds: what each player owns, pays for and
// wears.
#include <algorithm>
#include <array>

#include "base/number.h"
#include "config/rows/fashion.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/item_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/fashion.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battle_skills.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/deeds.h"
#include "tools/stand_in_server/farm.h"
#include "tools/stand_in_server/gear.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/owned.h"

namespace stand_in {
namespace {
using Skin = OwnSkins::Skin;
constexpr int32_t kCloth = ToInt(ResDef::FashionType::ClothFashionType),
                  kGun = ToInt(ResDef::FashionType::GunFashionType),
                  kHybrid = ToInt(ResDef::FashionType::BridPlantFashionType);
constexpr uint32_t kPlantCloth = 3105;
constexpr uint32_t kSkinPlans = 2, kSkinSlots = 3, kSkinPlaces = 3;
constexpr uint32_t kNoRoom = 21950001, kOtherElement = 21950002;

FashionConfigMgr& Skins() { return FashionTables(); }

using SkinSlot = std::array<uint32_t, kSkinPlaces>;  // skins by place, 0: free
struct Plans {
  std::map<int32_t, uint32_t> InUse{{kCloth, 1}, {kGun, 1}};         // by type
  std::map<std::tuple<int32_t, uint32_t, int32_t>, SkinSlot> Slots;  // by type, plan and slot
  std::map<uint32_t, uint8_t> Bonds;                                 // their levels
};

// The common clothes, weapon and background, which every player wears who has chosen nothing.
std::array<uint32_t, 3> CommonSkins() {
  auto skin = [](FuncIdDef id) { return static_cast<uint32_t>(ParamConfigMgr::Instance().GetIntParam(id)); };
  return {skin(FuncIdDef::DefaultClothFashionID), skin(FuncIdDef::DefaultGunFashionID),
          skin(FuncIdDef::DefaultBgFashionID)};
}
bool IsCommon(uint32_t id) {
  auto common = CommonSkins();
  return std::find(common.begin(), common.end(), id) != common.end();
}

class Wardrobe {
 public:
  explicit Wardrobe(GameServer& server) : m_server(server) {}

  void FillSkins(net::CSFashionData& data) {
    KeepClothes();
    auto add = [&](uint32_t id, uint8_t star, bool isWorn) {
      net::CSFashionEntry& entry = *data.FashionList[static_cast<size_t>(data.FashionCount++)];
      entry.FashionID = static_cast<int32_t>(id);
      entry.StarLevel = star;
      entry.IsWear = isWorn;
    };
    for (uint32_t id : CommonSkins()) {
      if (auto row = Skins().GetFashionConfig(id)) add(id, 1, !WearsAny(row->FashionType));
    }
    for (const auto& [id, skin] : Owned()) add(id, skin.Star, skin.IsWorn);
    for (auto [type, inUse] : Mine().InUse) {
      net::CSFashionSkillUsingPlanEntry& used =
          *data.SkillPlanUsingList[static_cast<size_t>(data.SkillPlanUsingCnt++)];
      used.FashionType = type;
      used.PlanID = inUse;
      for (uint32_t plan = 1; plan <= kSkinPlans; ++plan) {
        FillPlan(*data.SkillPlanList[static_cast<size_t>(data.SkillPlanCnt++)], type, plan);
      }
    }
  }

  void Activate(uint32_t id) {
    auto row = Skins().GetFashionConfig(id);
    Require(row && !IsCommon(id) && !Owned().contains(id), "there is no such skin, or he has it");
    if (row->FashionType == kHybrid) {
      auto parents = Skins().GetBridPlantFashionConfigByFashionID(static_cast<int32_t>(id));
      RefuseUnless(parents && Owns(parents->MainPlantFashionID) && Owns(parents->VicePlantFashionID),
                   kNotUnlocked);
    } else {
      Pay(m_server, {.Item = row->ActiveItemID, .Items = row->ActiveItemCnt});
    }
    Owned()[id];
    m_server.TellRolePart(RolePart::Skins);
    if (row->FarmDecorationID != 0 && HasFarms()) {
      Farm::Of(m_server).Own(row->FarmDecorationID);
      Farm::Of(m_server).TellOwn();
    }
  }
  // No window asks for skins of plants: the cloth that a player gets becomes one after the other, and then their
  // stars. His plants wear them at once, and a letter tells him.
  void SewForPlants() {
    const auto& all = Skins().GetFashionConfigsByType(ResDef::FashionType::PlantFashionType);
    for (const auto& row : all) {
      if (Owned().contains(row->FashionID) || !IsGranted([&] { Activate(row->FashionID); })) continue;
      PutOn(row->FashionID);
      m_server.SendMail(row->Name + "：植物换上了新皮肤", {});
    }
    for (const auto& row : all) {
      if (Owned().contains(row->FashionID) && IsGranted([&] { AddStar(row->FashionID); }))
        m_server.SendMail(row->Name + "：植物皮肤升星了", {});
    }
    m_server.Later(0, [this] { SewForHybrids(); });  // the game celebrates first that he can have theirs
  }
  // Adds a star. There are two ways to pay: the second one if the player lacks the first item.
  void AddStar(uint32_t id) {
    Skin& skin = Own(id);
    auto row = Skins().GetFashionUpStarConfig(id, skin.Star);
    RefuseUnless(row && Skins().GetFashionUpStarConfig(id, skin.Star + 1u), kHighest);
    const auto price = std::ranges::find_if(row->Consume, [this](const ResDef::ConsumeItemEntry& each) {
      return each.ItemCnt > 0 && ItemsOf(m_server, each.ItemID) >= each.ItemCnt;
    });
    RefuseUnless(price != std::end(row->Consume), kNoItems);
    Pay(m_server, {.Item = price->ItemID, .Items = price->ItemCnt});
    ++skin.Star;
    m_server.TellRolePart(RolePart::Skins);
  }
  void PutOn(uint32_t id) {
    auto row = Skins().GetFashionConfig(id);
    Require(row != nullptr, "there is no such skin");
    for (auto& [other, skin] : Owned()) {  // a plant's skin leaves those of other plants on
      auto its = Skins().GetFashionConfig(other);
      if (its->FashionType == row->FashionType && its->FashionPlantID == row->FashionPlantID) skin.IsWorn = false;
    }
    if (!IsCommon(id)) Own(id).IsWorn = true;
    TellWorn();
  }
  // Takes a skin off. Below the common ones there is nothing: they stay.
  void TakeOff(uint32_t id) {
    if (IsCommon(id)) return;
    Own(id).IsWorn = false;
    TellWorn();
  }
  // Lets a tester wear a skin; he also gets it.
  void Wear(uint32_t id) {
    if (!IsCommon(id) && Skins().GetFashionConfig(id)) Owned()[id];
    PutOn(id);
  }

  // --- the skins' skills

  void PutSkill(const net::CSEquipFashionBuildReq& asked) {
    auto id = static_cast<uint32_t>(asked.FashionID);
    auto row = Skins().GetFashionUpStarConfig(id, Own(id).Star);
    Require(row && row->BuildID != 0, "it has no skill");
    for (int32_t slot = 1; slot <= static_cast<int32_t>(kSkinSlots); ++slot) {
      SkinSlot& other = SlotOf(asked.FashionType, asked.PlanID, slot);
      Require(std::find(other.begin(), other.end(), id) == other.end(), "it is in the plan already");
    }
    SkinSlot& slot = SlotOf(asked.FashionType, asked.PlanID, asked.SlotID);
    auto open =
        Skins().GetSubSlotCfgListBySlotID(asked.SlotID, static_cast<ResDef::FashionType>(asked.FashionType));
    for (uint32_t there : slot) RefuseUnless(there == 0 || Element(there) == Element(id), kOtherElement);
    for (const auto& place : open) {
      if (place->UnlockParam > m_server.AskingPlayer().Level) continue;
      uint32_t& there = slot.at(static_cast<size_t>(place->SlotSubID) - 1);
      if (there != 0) continue;
      there = id;
      return m_server.TellRolePart(RolePart::Skins);
    }
    throw Refused(kNoRoom);
  }
  void TakeSkill(const net::CSEquipFashionReBuildReq& asked) {
    SkinSlot& slot = SlotOf(asked.FashionType, asked.PlanID, asked.SlotID);
    auto place = std::find(slot.begin(), slot.end(), static_cast<uint32_t>(asked.FashionID));
    Require(place != slot.end() && *place != 0, "it isn't there");
    *place = 0;
    m_server.TellRolePart(RolePart::Skins);
  }
  void UsePlan(int32_t type, uint32_t plan) {
    Require(Mine().InUse.contains(type) && plan >= 1 && plan <= kSkinPlans, "there is no such plan");
    Mine().InUse[type] = plan;
    m_server.TellRolePart(RolePart::Skins);
  }

  // --- bonds

  void RaiseBond(uint32_t id) {
    uint8_t& level = Mine().Bonds[id];
    auto row = ItemTables().GetFashionYuanfenConfig(id, level + 1u);
    RefuseUnless(row != nullptr, kHighest);
    uint32_t stars = 0;
    for (const ResDef::FashionYuanfenDemandInfo& need : row->UpNeedDemand) {
      if (need.FashionID == 0) continue;
      auto skin = Owned().find(need.FashionID);
      RefuseUnless(skin != Owned().end() && skin->second.Star >= need.FashionLevel, 21007042);
      stars += skin->second.Star;
    }
    RefuseUnless(stars >= row->MaxStarNum, 21007043);
    auto price = static_cast<uint32_t>(std::max(row->UpLvNeedCurrencyNum, 0));
    if (price > 0) Pay(m_server, {.MoneyType = row->UpLvNeedCurrencyId, .Money = price});
    ++level;
    TellBonds();
  }

  // Brings the weapon in the player's hands into a battle, and what his skins give to his plants.
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    Arm(fighter);
    LearnFromSlots(fighter);
    for (const auto& [id, skin] : Owned()) {
      auto row = Skins().GetFashionConfig(id);
      if (row->FashionType != kCloth && row->FashionType != kGun) continue;
      Give(fighter, Skins().GetFashionUpStarConfig(id, skin.Star), row->MagicType);
    }
    for (auto [id, level] : Mine().Bonds) {
      auto row = ItemTables().GetFashionYuanfenConfig(id, level);
      if (row) Give(fighter, row, row->MagicType);
    }
  }
  // All skins that the player owns count, worn or not.
  void Strengthen(GameServer::Attributes& all) {
    for (const auto& [id, skin] : Owned()) {
      if (auto row = Skins().GetFashionUpStarConfig(id, skin.Star)) AddImpacts(row->ImpactData, all);
    }
    AddBonds(all);
  }
  void AddBonds(GameServer::Attributes& all) {
    for (auto [id, level] : Mine().Bonds) {
      if (auto row = ItemTables().GetFashionYuanfenConfig(id, level)) AddImpacts(row->ImpactData, all);
    }
  }
  void TellBonds() {
    stand_in::Tell<net::CSFashionYuanfenData>(m_server, [&](auto& bonds) {
      for (auto [id, level] : Mine().Bonds) {
        if (level == 0) continue;
        net::CSFashionYuanfenEntry& entry = *bonds.YuanfenList[static_cast<size_t>(bonds.YuanfenCount++)];
        entry.YuanfenID = static_cast<int32_t>(id);
        entry.Level = level;
      }
      GameServer::Attributes given;
      AddBonds(given);
      bonds.FightVal = StrengthOf(given);
    });
  }

 private:
  // The farmer changes with the player. A look that he has chosen for him stays until then.
  void TellWorn() {
    const auto look = [this] {
      return Skins().GetFashionConfig(m_server.AskingPlayer().Clothes)->FarmDecorationID;
    };
    const int32_t before = look();
    KeepClothes();
    m_server.TellRolePart(RolePart::Skins);
    if (look() != before && HasFarms()) Farm::Of(m_server).Show(look());
  }
  void SewForHybrids() {
    for (const auto& row : Skins().GetFashionConfigsByType(ResDef::FashionType::BridPlantFashionType)) {
      const uint32_t id = row->FashionID;
      if (!Owned().contains(id) && IsGranted([&] { Activate(id); })) PutOn(id);
    }
  }
  Plans& Mine() { return m_plans[m_server.Asking()]; }
  std::map<uint32_t, Skin>& Owned() { return m_server.AskingPlayer().Of<OwnSkins>().All; }
  bool Owns(int32_t skin) { return Owned().contains(static_cast<uint32_t>(skin)); }
  Skin& Own(uint32_t id) { return Known(Owned(), id, "he hasn't got that skin"); }
  template <class Row>
  static void Give(net::CSBattlePlayerBaseData& fighter, const Row& row, uint32_t element) {
    if (row) GiveToPlants(fighter, {row->ExtraAttrTarget, element}, row->ExtraAttr);
  }
  // The stars of all weapons that the player owns count, but of the weapons' skills only those of the one in his
  // hands.
  void Arm(net::CSBattlePlayerBaseData& fighter) {
    net::CSBattleGunData& guns = *fighter.GunData;
    for (const auto& [id, skin] : Owned()) {
      if (Skins().GetFashionConfig(id)->FashionType != kGun) continue;
      if (skin.IsWorn) {
        guns.GunFashionID = id;
        if (auto row = Skins().GetFashionUpStarConfig(id, skin.Star)) Learn(fighter, row->ExcBuildID);
      }
      net::CSBattleFashionEntry& entry = *guns.FashionList[guns.FashionCnt++];
      entry.FashionID = id;
      entry.StarLevel = skin.Star;
    }
  }
  void LearnFromSlots(net::CSBattlePlayerBaseData& fighter) {
    for (auto [type, plan] : Mine().InUse) {
      for (int32_t slot = 1; slot <= static_cast<int32_t>(kSkinSlots); ++slot) {
        for (uint32_t id : SlotOf(type, plan, slot)) {
          auto row = id != 0 ? Skins().GetFashionUpStarConfig(id, Own(id).Star) : nullptr;
          if (row) Learn(fighter, row->BuildID);
        }
      }
    }
  }
  // Keeps the worn clothes where battles and other players' windows look for them.
  void KeepClothes() {
    GameServer::Role& role = m_server.AskingPlayer();
    role.Clothes = CommonSkins()[0];
    role.Weapon = CommonSkins()[1];
    role.Of<OwnSkins>().OfPlants.clear();
    for (const auto& [id, skin] : Owned()) {
      auto row = Skins().GetFashionConfig(id);
      if (!skin.IsWorn || !row) continue;
      if (row->FashionType == kCloth) role.Clothes = id;
      if (row->FashionType == kGun) role.Weapon = id;
      const auto plant = static_cast<int32_t>(row->FashionPlantID);
      if (plant != 0) role.Of<OwnSkins>().OfPlants[plant] = static_cast<int32_t>(id);
    }
  }
  static uint32_t Element(uint32_t skin) { return Skins().GetFashionConfig(skin)->MagicType; }
  bool WearsAny(int32_t type) {
    return std::any_of(Owned().begin(), Owned().end(), [&](const auto& skin) {
      return skin.second.IsWorn && Skins().GetFashionConfig(skin.first)->FashionType == type;
    });
  }
  SkinSlot& SlotOf(int32_t type, uint32_t plan, int32_t slot) {
    Require(Mine().InUse.contains(type) && plan >= 1 && plan <= kSkinPlans && slot >= 1 &&
                slot <= static_cast<int32_t>(kSkinSlots),
            "there is no such slot");
    return Mine().Slots[{type, plan, slot}];
  }
  void FillPlan(net::CSFashionSkillPlanEntry& entry, int32_t type, uint32_t plan) {
    entry.FashionType = type;
    entry.PlanID = plan;
    for (int32_t id = 1; id <= static_cast<int32_t>(kSkinSlots); ++id) {
      net::CSFashionSlotTypeEntry& slot = *entry.SlotTypeList[static_cast<size_t>(entry.SlotTypeCnt++)];
      slot.SlotID = id;
      for (uint32_t skin : SlotOf(type, plan, id)) {
        slot.SlotList[static_cast<size_t>(slot.SlotCnt++)]->FashionID = static_cast<int32_t>(skin);
      }
    }
  }

  GameServer& m_server;
  std::map<uint32_t, Plans> m_plans;  // by account
};

void AnswerSkins(GameServer& server, const std::shared_ptr<Wardrobe>& skins) {
  using namespace net;
  Answer<CSActiveFashionReq, CSActiveFashionRes>(server, [=](const auto& asked, auto& reply) {
    reply.FashionID = asked.FashionID;
    skins->Activate(static_cast<uint32_t>(asked.FashionID));
  });
  Answer<CSUpFashionStarReq, CSUpFashionStarRes>(server, [=](const auto& asked, auto& reply) {
    reply.FashionID = asked.FashionID;
    skins->AddStar(static_cast<uint32_t>(asked.FashionID));
  });
  Answer<CSWearFashionReq, CSWearFashionRes>(server, [=](const auto& asked, auto& reply) {
    reply.FashionID = asked.FashionID;
    skins->PutOn(static_cast<uint32_t>(asked.FashionID));
  });
  Answer<CSUnWearFashionReq, CSUnWearFashionRes>(server, [=](const auto& asked, auto& reply) {
    reply.FashionID = asked.FashionID;
    skins->TakeOff(static_cast<uint32_t>(asked.FashionID));
  });
  Answer<CSUpFashionYuanfenLevelReq, CSUpFashionYuanfenLevelRes>(
      server, [=](const auto& asked, auto&) { skins->RaiseBond(asked.YuanfenID); });
  Answer<CSEquipFashionBuildReq, CSEquipFashionBuildRes>(
      server, [=](const auto& asked, auto&) { skins->PutSkill(asked); });
  Answer<CSEquipFashionReBuildReq, CSEquipFashionReBuildRes>(
      server, [=](const auto& asked, auto&) { skins->TakeSkill(asked); });
  Answer<CSChangeFashionSkillPlanReq, CSChangeFashionSkillPlanRes>(server, [=](const auto& asked, auto& reply) {
    skins->UsePlan(asked.FashionType, asked.PlanID);
    reply.FashionType = asked.FashionType;
    reply.PlanID = asked.PlanID;
  });
}
}  // namespace

void Page_skins(GameServer& server) {
  auto skins = std::make_shared<Wardrobe>(server);
  server.AddRolePart(RolePart::Skins, [=](bool) {
    return Packed<net::CSFashionData>([&](auto& data) { skins->FillSkins(data); });
  });
  server.OnEnter([=] { skins->TellBonds(); });
  server.AddAttributes([=](auto& all) { skins->Strengthen(all); });
  AddToBattle(server, [=](auto& fighter) { skins->Equip(fighter); });
  server.Of<Deeds>().AfterItems.push_back([=, &server](const std::set<uint32_t>& items) {
    if (items.contains(kPlantCloth)) server.Later(0, [=] { skins->SewForPlants(); });
  });
  AnswerSkins(server, skins);
  server.Gm("wear", [=](const GmWords& words) { skins->Wear(NumberIn(words, 0)); });
}

}  // namespace stand_in
