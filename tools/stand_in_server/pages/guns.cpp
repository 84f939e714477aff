// How well players master their guns: levels and skills at the prices of the tables.
#include "config/rows/gun.h"
#include "game/tables/gun_config_mgr.h"
#include "proto/gun.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battle_skills.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
// Keeps a gun level and skill levels for each account, raises them at the prices of the tables,
// and turns them into attributes and battle skills. Requests and the line "gunlevel" change the
// state, and each change ends in Tell, which sends level and skills anew. Strengthen and Equip
// only read it, when attributes are added up or a fighter is prepared.
struct Gun {
  int32_t Level = 1;
  std::map<int32_t, int32_t> Skills;  // levels
};

class Guns {
 public:
  explicit Guns(GameServer& server) : m_server(server) {}

  void Tell() {
    stand_in::Tell<net::CSNotifyGunData>(m_server, [&](auto& notify) {
      notify.Level = static_cast<uint32_t>(Mine().Level);
      for (auto [id, level] : Mine().Skills) {
        net::CSGunSkillEntry& skill = *notify.SkillList[notify.SkillCnt++];
        skill.SkillID = id;
        skill.SkillLv = static_cast<uint8_t>(level);
      }
    });
  }
  // Also adds the skills that come up to this level.
  void SetLevel(int32_t level) {
    // The check comes before the first change, so an unknown level leaves the gun as it was.
    Require(GunTables().GetGunLevelConfig(level) != nullptr, "there is no such level");
    Mine().Level = level;
    for (auto row : GunTables().GetSortGunLevelLearnSkillCfgList()) {
      // emplace leaves a skill alone that is already there, so its raised level survives. A lower
      // gun level takes no skill away.
      if (row->Level <= level) Mine().Skills.emplace(row->UnlockSkill, 1);
    }
    Tell();
  }

  // The price stands in the row of the present level: going from 1 to 2 costs what row 1 says, and
  // row 2 need only exist. All costs are checked before the first is taken, so a lack of the
  // second item doesn't cost the first. ItemID 0 marks an unused cost.
  void Raise() {
    auto row = GunTables().GetGunLevelConfig(Mine().Level);
    RefuseUnless(GunTables().GetGunLevelConfig(Mine().Level + 1) != nullptr, kHighest);
    for (const auto& cost : row->Consume) {
      RefuseUnless(cost.ItemID == 0 || ItemsOf(m_server, cost.ItemID) >= cost.ItemCnt, kNoItems);
    }
    for (const auto& cost : row->Consume) {
      if (cost.ItemID != 0) GiveItems(m_server, cost.ItemID, -static_cast<int32_t>(cost.ItemCnt));
    }
    SetLevel(Mine().Level + 1);
  }
  void RaiseSkill(int32_t id) {
    // A reference into the map: the ++ below changes the stored level itself, and must come after
    // Pay.
    int32_t& level = Known(Mine().Skills, id, "he hasn't got that skill");
    auto row = GunTables().GetGunSkillConfig(id, level);
    RefuseUnless(GunTables().GetGunSkillConfig(id, level + 1) != nullptr, kHighest);
    Pay(m_server, {.Item = row->CostItemID, .Items = row->CostItemCnt});
    ++level;
    Tell();
  }
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    for (auto [id, level] : Mine().Skills) {
      if (auto row = GunTables().GetGunSkillConfig(id, level)) Learn(fighter, row->BuildID);
    }
  }
  void Strengthen(GameServer::Attributes& all) {
    if (auto row = GunTables().GetGunLevelConfig(Mine().Level)) AddImpacts(row->ImpactData, all);
  }

 private:
  // The first access creates the entry, with level 1 and no skills.
  Gun& Mine() { return m_guns[m_server.Asking()]; }

  GameServer& m_server;
  std::map<uint32_t, Gun> m_guns;  // by account
};
}  // namespace

void Page_guns(GameServer& server) {
  // The handlers share ownership, so the state lives as long as one of them does.
  auto guns = std::make_shared<Guns>(server);
  server.OnEnter([=] { guns->Tell(); });
  server.AddAttributes([=](auto& all) { guns->Strengthen(all); });
  AddToBattle(server, [=](auto& fighter) { guns->Equip(fighter); });
  Answer<net::CSGunUpLevelReq, net::CSGunUpLevelRes>(server, [=](const auto&, auto&) { guns->Raise(); });
  Answer<net::CSGunSkillUpLevelReq, net::CSGunSkillUpLevelRes>(
      server, [=](const auto& asked, auto&) { guns->RaiseSkill(asked.SkillID); });
  server.Gm("gunlevel", [=](const GmWords& words) { guns->SetLevel(static_cast<int32_t>(NumberIn(words, 0))); });
}

}  // namespace stand_in
