// Engravings: raised with stones, and with slots for plants of their element.
#include <algorithm>

#include "config/rows/element.h"
#include "config/rows/plant.h"
#include "game/tables/ke_yin_config_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/battle_player.h"
#include "proto/realm.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr int32_t kElements = 5;

struct EngravingSlot {
  int32_t Plant = 0;
  uint32_t Left = 0;  // when the last plant was taken out
};
struct Engraving {
  int32_t Level = 1;
  std::vector<EngravingSlot> Slots;
};

class Engravings {
 public:
  explicit Engravings(GameServer& server) : m_server(server) {}

  void Tell() {
    stand_in::Tell<net::CSNotifyElementEngraveData>(m_server, [&](auto& told) {
      for (int32_t id = 1; id <= kElements; ++id) {
        if (!KeYinTables().GetElementEngraveCfgByEngraveID(id)) continue;
        net::CSElementEngraveEntry& entry = *told.List[static_cast<size_t>(told.Count++)];
        entry.EngraveID = id;
        entry.Level = Mine(id).Level;
        for (const EngravingSlot& slot : Mine(id).Slots) {
          net::CSElementEngraveBattleEntry& told_slot = *entry.BattleList[static_cast<size_t>(entry.BattleCnt++)];
          told_slot.SlotID = entry.BattleCnt;
          told_slot.PlantID = slot.Plant;
          told_slot.DownTime = static_cast<int32_t>(slot.Left);
        }
      }
    });
  }

  // Brings the engravings that hold plants into a battle.
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    net::CSBattleElementEngraveData& all = *fighter.ElementEngraveData;
    auto isTaken = [](const EngravingSlot& slot) { return slot.Plant != 0; };
    for (int32_t id = 1; id <= kElements; ++id) {
      if (!KeYinTables().GetElementEngraveCfgByEngraveID(id) || std::ranges::none_of(Mine(id).Slots, isTaken))
        continue;
      net::CSBattleElementEngraveEntry& entry = *all.List[static_cast<size_t>(all.Count++)];
      entry.EngraveID = id;
      entry.Level = Mine(id).Level;
      for (const EngravingSlot& slot : Mine(id).Slots) {
        if (isTaken(slot)) entry.BattleList[static_cast<size_t>(entry.BattleCnt++)]->PlantID = slot.Plant;
      }
    }
  }

  void Raise(int32_t id) {
    Engraving& mine = Mine(id);
    RefuseUnless(KeYinTables().GetNextLevelElementEngraveLevelCfg(id, mine.Level) != nullptr, kHighest);
    auto row = KeYinTables().GetElementEngraveLevelCfgByEngraveID(id, mine.Level);
    for (const auto& cost : row->ConstItemList) {
      RefuseUnless(ItemsOf(m_server, cost.ItemID) >= cost.ItemCnt, kNoItems);
    }
    for (const auto& cost : row->ConstItemList) Pay(m_server, {.Item = cost.ItemID, .Items = cost.ItemCnt});
    ++mine.Level;
  }

  // Each plant can lie in one slot, and only plants of the engraving's element.
  void Place(int32_t id, int32_t slotId, int32_t plant) {
    auto row = Known(PlantTables().GetPlantConfig(plant), "there is no such plant");
    Require(row->MagicType == KeYinTables().GetElementEngraveCfgByEngraveID(id)->MagicType,
            "it is of another element");
    const auto& slots = Mine(id).Slots;
    Require(std::ranges::none_of(slots, [=](const EngravingSlot& slot) { return slot.Plant == plant; }),
            "it is there");
    EngravingSlot& slot = SlotOf(id, slotId);
    Require(slot.Plant == 0 && m_server.HasCome(FreeAt(slot)), "the slot isn't free");
    slot.Plant = plant;
  }
  void TakeOut(int32_t id, int32_t slotId, int32_t plant) {
    EngravingSlot& slot = SlotOf(id, slotId);
    Require(plant != 0 && slot.Plant == plant, "it isn't there");
    slot = {0, m_server.Now()};
  }
  void EndWaiting(int32_t id, int32_t slotId) {
    EngravingSlot& slot = SlotOf(id, slotId);
    const auto unit = static_cast<uint32_t>(std::max(KeYinTables().SecondsPerUnit(), 1));
    const auto currency = static_cast<uint32_t>(KeYinTables().CoolDownCurrency());
    Pay(m_server, {currency, SecondsLeft(slot) / unit});
    slot.Left = 0;
  }
  // What engravings give to the player himself.
  void Strengthen(GameServer::Attributes& all) {
    for (int32_t id = 1; id <= kElements; ++id) {
      if (!KeYinTables().GetElementEngraveCfgByEngraveID(id)) continue;
      auto level = KeYinTables().GetElementEngraveLevelCfgByEngraveID(id, Mine(id).Level);
      if (level) AddImpacts(level->RoleAttrList, all);
    }
  }

 private:
  // The player's engraving, with as many slots as its level has.
  Engraving& Mine(int32_t id) {
    Require(KeYinTables().GetElementEngraveCfgByEngraveID(id) != nullptr, "there is no such engraving");
    Engraving& mine = m_all[m_server.Asking()][id];
    if (auto row = KeYinTables().GetElementEngraveLevelCfgByEngraveID(id, mine.Level))
      mine.Slots.resize(static_cast<size_t>(row->BattleMax));
    return mine;
  }
  EngravingSlot& SlotOf(int32_t id, int32_t slot) {
    auto& slots = Mine(id).Slots;
    Require(slot > 0 && static_cast<size_t>(slot) <= slots.size(), "there is no such slot");
    return slots[static_cast<size_t>(slot - 1)];
  }
  static uint32_t FreeAt(const EngravingSlot& slot) {
    return slot.Left + static_cast<uint32_t>(KeYinTables().SlotCoolDown());
  }
  uint32_t SecondsLeft(const EngravingSlot& slot) const {
    return FreeAt(slot) - std::min(FreeAt(slot), m_server.Now());
  }

  GameServer& m_server;
  std::map<uint32_t, std::map<int32_t, Engraving>> m_all;  // by account
};
}  // namespace

void Page_engraving(GameServer& server) {
  auto engravings = std::make_shared<Engravings>(server);
  server.OnEnter([=] { engravings->Tell(); });
  AddToBattle(server, [=](auto& fighter) { engravings->Equip(fighter); });
  Answer<net::CSElementEngraveUpLevelReq, net::CSElementEngraveUpLevelRes>(server, [=](const auto& asked, auto&) {
    engravings->Raise(asked.EngraveID);
    engravings->Tell();
  });
  Answer<net::CSElementEngraveBattleReq, net::CSElementEngraveBattleRes>(
      server, [=](const auto& asked, auto& reply) {
        reply.Operate = asked.Operate;
        if (asked.Operate == 1) {
          engravings->Place(asked.EngraveID, asked.SlotID, asked.PlantID);
        } else {
          engravings->TakeOut(asked.EngraveID, asked.SlotID, asked.PlantID);
        }
        engravings->Tell();
      });
  Answer<net::CSElementEngraveRefreshCDReq, net::CSElementEngraveRefreshCDRes>(
      server, [=](const auto& asked, auto&) {
        engravings->EndWaiting(asked.EngraveID, asked.SlotID);
        engravings->Tell();
      });
  server.AddAttributes([=](auto& all) { engravings->Strengthen(all); });
}
}  // namespace stand_in
