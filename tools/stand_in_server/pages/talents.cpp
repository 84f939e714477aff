// Talents, one after the other and all at once, and their awakening.
#include "config/rows/attribute.h"
#include "config/rows/talent.h"
#include "game/tables/awake_cfg_mgr.h"
#include "game/tables/talent_config_mgr.h"
#include "proto/result.h"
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
  uint32_t Normal = 4, Special = 0, Awake = 1;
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
  uint32_t Activate(uint32_t id) {
    return Take(Mine().Normal, id, TalentConfigMgr::Instance().GetCommonTalentConfigByID(id));
  }
  uint32_t ActivateSpecial(uint32_t id) {
    return Take(Mine().Special, id, TalentConfigMgr::Instance().GetSpecialTalentConfigByID(id));
  }
  // Activates talents as far as the player can pay. When not even one can be: the text that says why.
  uint32_t ActivateAll() {
    TalentConfigMgr& tables = TalentConfigMgr::Instance();
    const Path before = Mine();
    uint32_t why = 0, special = 0;
    while (why == 0 && tables.GetCommonTalentConfigByID(Mine().Normal + 1)) why = Activate(Mine().Normal + 1);
    while (special == 0 && tables.GetSpecialTalentConfigByID(Mine().Special + 1)) {
      special = ActivateSpecial(Mine().Special + 1);
    }
    if (Mine().Normal != before.Normal || Mine().Special != before.Special) return 0;
    return why != 0 ? why : special != 0 ? special : kHighest;
  }
  uint32_t Awake() {
    AwakeCfgMgr& tables = AwakeCfgMgr::Instance();
    const auto row = tables.GetAwakeConfig(kAwakening, Mine().Awake);
    if (!row || !tables.GetAwakeConfig(kAwakening, Mine().Awake + 1)) return kHighest;
    if (uint32_t why =
            Pay(m_server, {row->CostCurrencyID, row->CostCurrencyCnt, row->CostItemID, row->CostItemCnt}))
      return why;
    ++Mine().Awake;
    return 0;
  }
  void Equip(net::CSBattlePlayerBaseData& fighter) {
    for (uint32_t id = 1; id <= Mine().Special; ++id) {
      if (auto row = TalentConfigMgr::Instance().GetSpecialTalentConfigByID(id))
        Learn(fighter, row->AssociateSkillID);
    }
    if (auto awake = AwakeCfgMgr::Instance().GetAwakeConfig(kAwakening, Mine().Awake)) {
      AddToSums(*fighter.GlobalAttrData, Bonus(awake->AddAttrPre));
    }
  }
  void Strengthen(GameServer::Attributes& all) {
    TalentConfigMgr& tables = TalentConfigMgr::Instance();
    auto add = [&](const auto& row) {
      if (row) AddImpacts(std::span(&row->AttrList, 1), all);
    };
    for (uint32_t id = 1; id <= Mine().Normal; ++id) add(tables.GetCommonTalentConfigByID(id));
    for (uint32_t id = 1; id <= Mine().Special; ++id) add(tables.GetSpecialTalentConfigByID(id));
    auto awake = AwakeCfgMgr::Instance().GetAwakeConfig(kAwakening, Mine().Awake);
    if (awake) AddImpacts(awake->AttrList, all);
  }

 private:
  Path& Mine() { return m_paths[m_server.Asking()]; }

  template <class Row>
  uint32_t Take(uint32_t& last, uint32_t id, Row row) {
    Require(row && id == last + 1, "this talent isn't the next one");
    if (m_server.AskingPlayer().Level < row->LevelLimt) return kTooLow;
    const Cost cost{static_cast<uint32_t>(row->CostCurrencyType), static_cast<uint32_t>(row->CostCurrencyNum),
                    static_cast<uint32_t>(row->CostItemID), static_cast<uint32_t>(row->CostItemCount)};
    if (uint32_t why = Pay(m_server, cost)) return why;
    last = id;
    return 0;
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
  auto done = [=](auto& reply, uint32_t why) {
    reply.Result->Ret = static_cast<int32_t>(why);
    if (why == 0) talents->Tell();
  };
  Answer<net::CSActiviteNormalTalentReq, net::CSActiviteNormalTalentRes>(
      server, [=](const auto& asked, auto& reply) {
        done(reply, talents->Activate(static_cast<uint32_t>(asked.TalentID)));
      });
  Answer<net::CSActiviteSpecialTalentReq, net::CSActiviteSpecialTalentRes>(
      server, [=](const auto& asked, auto& reply) {
        done(reply, talents->ActivateSpecial(static_cast<uint32_t>(asked.TalentID)));
      });
  Answer<net::CSOneKeyActiviteAllTalentReq, net::CSOneKeyActiviteAllTalentRes>(
      server, [=](const auto&, auto& reply) { done(reply, talents->ActivateAll()); });
  Answer<net::CSTalentAwakeReq, net::CSTalentAwakeRes>(
      server, [=](const auto&, auto& reply) { done(reply, talents->Awake()); });
}

}  // namespace stand_in
