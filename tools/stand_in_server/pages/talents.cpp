// Talents, one after the other and all at once, and their awakening.
#include "config/rows/attribute.h"
#include "config/rows/talent.h"
#include "game/tables/awake_cfg_mgr.h"
#include "game/tables/talent_config_mgr.h"
#include "proto/talent.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/battle_skills.h"
#include "tools/stand_in_server/battles.h"
#include "tools/stand_in_server/bonuses.h"
#include "tools/stand_in_server/messages.h"

namespace stand_in {
namespace {
constexpr uint32_t kAwakening = 272;  // the function

struct Path {
  uint32_t Normal = 0, Special = 0, Awake = 0;
};

class Talents {
 public:
  explicit Talents(GameServer& server) : m_server(server) {}

  void Tell() {
    stand_in::Tell<net::CSNotifyTalentData>(m_server, [&](auto& told) {
      told.NormalTalentID = static_cast<int32_t>(Mine().Normal);
      told.SpecialTalentID = static_cast<int32_t>(Mine().Special);
      told.AwakeLevel = Mine().Awake;
    });
  }
  void Activate(uint32_t id) { Take(Mine().Normal, id, TalentTables().GetCommonTalentConfigByID(id)); }
  void ActivateSpecial(uint32_t id) { Take(Mine().Special, id, TalentTables().GetSpecialTalentConfigByID(id)); }
  // Activates talents as far as the player can pay. Refuses when not even one can be.
  void ActivateAll() {
    const auto normal = [this] { Activate(Mine().Normal + 1); };
    const auto special = [this] { ActivateSpecial(Mine().Special + 1); };
    const uint32_t before = Mine().Normal + Mine().Special;
    while (IsGranted(normal)) {
    }
    while (IsGranted(special)) {
    }
    if (Mine().Normal + Mine().Special != before) return;
    TalentTables().GetCommonTalentConfigByID(Mine().Normal + 1) ? normal() : special();  // why not
  }
  void Awake() {
    AwakeCfgMgr& tables = AwakeCfgMgr::Instance();
    const auto row = tables.GetAwakeConfig(kAwakening, Mine().Awake);
    RefuseUnless(row && tables.GetAwakeConfig(kAwakening, Mine().Awake + 1), kHighest);
    Pay(m_server, {row->CostCurrencyID, row->CostCurrencyCnt, row->CostItemID, row->CostItemCnt});
    ++Mine().Awake;
  }
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    for (uint32_t id = 1; id <= Mine().Special; ++id) {
      if (auto row = TalentTables().GetSpecialTalentConfigByID(id)) Learn(fighter, row->AssociateSkillID);
    }
    if (auto awake = AwakeCfgMgr::Instance().GetAwakeConfig(kAwakening, Mine().Awake)) {
      AddToSums(*fighter.GlobalAttrData, Bonus(awake->AddAttrPre));
    }
  }
  void Strengthen(GameServer::Attributes& all) {
    TalentConfigMgr& tables = TalentTables();
    auto add = [&](const auto& row) {
      if (row) AddImpacts(std::span(&row->AttrList, 1), all);
    };
    for (uint32_t id = 1; id <= Mine().Normal; ++id) add(tables.GetCommonTalentConfigByID(id));
    for (uint32_t id = 1; id <= Mine().Special; ++id) add(tables.GetSpecialTalentConfigByID(id));
    auto awake = AwakeCfgMgr::Instance().GetAwakeConfig(kAwakening, Mine().Awake);
    if (awake) AddImpacts(awake->AttrList, all);
  }

 private:
  // A newcomer begins at the first talent.
  Path& Mine() {
    const Path first = m_server.AskingPlayer().IsNewcomer ? Path{} : Path{.Normal = 4, .Awake = 1};
    return m_paths.try_emplace(m_server.Asking(), first).first->second;
  }

  template <class Row>
  void Take(uint32_t& last, uint32_t id, Row row) {
    Require(id == last + 1, "this talent isn't the next one");
    RefuseUnless(row != nullptr, kHighest);
    RefuseUnless(m_server.AskingPlayer().Level >= row->LevelLimt, kTooLow);
    const Cost cost{static_cast<uint32_t>(row->CostCurrencyType), static_cast<uint32_t>(row->CostCurrencyNum),
                    static_cast<uint32_t>(row->CostItemID), static_cast<uint32_t>(row->CostItemCount)};
    Pay(m_server, cost);
    last = id;
  }

  GameServer& m_server;
  std::map<uint32_t, Path> m_paths;  // by account
};
}  // namespace

void Page_talents(GameServer& server) {
  auto talents = std::make_shared<Talents>(server);
  server.OnEnter([=] { talents->Tell(); });
  server.AddAttributes([=](auto& all) { talents->Strengthen(all); });
  AddToBattle(server, [=](auto& fighter) { talents->Equip(fighter); });
  Answer<net::CSActiviteNormalTalentReq, net::CSActiviteNormalTalentRes>(server, [=](const auto& asked, auto&) {
    talents->Activate(static_cast<uint32_t>(asked.TalentID));
    talents->Tell();
  });
  Answer<net::CSActiviteSpecialTalentReq, net::CSActiviteSpecialTalentRes>(server, [=](const auto& asked, auto&) {
    talents->ActivateSpecial(static_cast<uint32_t>(asked.TalentID));
    talents->Tell();
  });
  Answer<net::CSOneKeyActiviteAllTalentReq, net::CSOneKeyActiviteAllTalentRes>(server, [=](const auto&, auto&) {
    talents->ActivateAll();
    talents->Tell();
  });
  Answer<net::CSTalentAwakeReq, net::CSTalentAwakeRes>(server, [=](const auto&, auto&) {
    talents->Awake();
    talents->Tell();
  });
}

}  // namespace stand_in
