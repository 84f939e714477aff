// Spells: learnt and raised with pages of their books, and laid into two slots.
#include "config/rows/skill_caster.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "proto/spell.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battle_skills.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/owned.h"

namespace stand_in {
namespace {
class Spells {
 public:
  explicit Spells(GameServer& server) : m_server(server) {}

  void Tell() {
    stand_in::Tell<net::CSNotifyXianFaData>(m_server, [&](auto& told) {
      for (auto [spell, level] : Mine().Levels) {
        told.XianFaList[told.XianFaCnt]->XianFaID = spell;
        told.XianFaList[told.XianFaCnt++]->XianFaLevel = static_cast<uint32_t>(level);
      }
      for (auto [slot, spell] : Mine().Slots) {
        told.XianFaSlotList[told.XianFaSlotCnt]->SlotID = slot;
        told.XianFaSlotList[told.XianFaSlotCnt++]->XianFaID = spell;
      }
    });
  }
  void Learn(uint32_t spell) {
    auto row = AoShuTables().GetAoShuBaseConfig(static_cast<int32_t>(spell));
    Require(row && !Mine().Levels.contains(spell), "this can't be learnt");
    PayPages(row->ActiveItemID, row->ActiveItemNum);
    Mine().Levels[spell] = 1;
  }
  void Raise(uint32_t spell) {
    int32_t& level = Known(Mine().Levels, spell, "the player hasn't got this spell");
    const auto id = static_cast<int32_t>(spell);
    auto row = AoShuTables().GetAoShuLevelUpCfg(id, level);
    RefuseUnless(row && AoShuTables().GetNextLevelCfg(id, level), kHighest);
    PayPages(row->CostItemID, row->CostItemNum);
    ++level;
  }
  // Lays a spell into a slot. It lies in one slot at most; 0 takes out the one that is there.
  void Lay(uint32_t spell, uint8_t slot) {
    Require(Mine().Slots.contains(slot) && (spell == 0 || Mine().Levels.contains(spell)), "no such slot or spell");
    for (auto& [at, what] : Mine().Slots) what = spell != 0 && what == spell ? 0 : what;
    Mine().Slots[slot] = spell;
  }
  // Brings the spells that lie in the slots into a battle.
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    for (auto [slot, spell] : Mine().Slots) {
      if (spell != 0) BringSpell(fighter, static_cast<int32_t>(spell), Mine().Levels[spell]);
    }
  }
  void Strengthen(GameServer::Attributes& all) {
    for (auto [spell, level] : Mine().Levels) {
      auto row = AoShuTables().GetAoShuLevelUpCfg(static_cast<int32_t>(spell), level);
      if (row) AddImpacts(row->ImpactData, all);
    }
  }

 private:
  OwnSpells& Mine() { return m_server.AskingPlayer().Of<OwnSpells>(); }
  void PayPages(int32_t item, int32_t count) {
    Pay(m_server, {.Item = static_cast<uint32_t>(item), .Items = static_cast<uint32_t>(count)});
  }

  GameServer& m_server;
};
}  // namespace

void Page_spells(GameServer& server) {
  auto spells = std::make_shared<Spells>(server);
  server.OnEnter([=] { spells->Tell(); });
  server.AddAttributes([=](auto& all) { spells->Strengthen(all); });
  AddToBattle(server, [=](auto& fighter) { spells->Equip(fighter); });
  Answer<net::CSStudyXianFaReq, net::CSStudyXianFaRes>(server, [=](const auto& asked, auto&) {
    spells->Learn(asked.XianFaID);
    spells->Tell();
  });
  Answer<net::CSUpXianFaLvReq, net::CSUpXianFaLvRes>(server, [=](const auto& asked, auto&) {
    spells->Raise(asked.XianFaID);
    spells->Tell();
  });
  Answer<net::CSInstallXianFaReq, net::CSInstallXianFaRes>(server, [=](const auto& asked, auto&) {
    spells->Lay(asked.XianFaID, asked.SlotID);
    spells->Tell();
  });
  Answer<net::CSUninstallXianFaReq, net::CSUninstallXianFaRes>(server, [=](const auto& asked, auto&) {
    spells->Lay(0, asked.SlotID);
    spells->Tell();
  });
}

}  // namespace stand_in
