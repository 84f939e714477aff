#include <gtest/gtest.h>

#include "base/console.h"
#include "base/format.h"
#include "config/rows/attribute.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/rows/player_level.h"
#include "config/rows/talent.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "core/time/game_time.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/tables/talent_config_mgr.h"
#include "game/talents/awakening.h"
#include "game/talents/talent_mgr.h"
#include "proto/guide.h"
#include "proto/role.h"
#include "proto/talent.h"

void InGame_game_talents();

namespace {
using ResDef::FuncType;
constexpr uint32_t kGold = 2;

struct Talents : testing::Test, IUiUpcalls {
  static void SetUpTestSuite() {
    static TestTables tables;
    std::string normal =
        "TalentID\tLevelLimt\tCostCurrencyType\tCostCurrencyNum\tAttrList.DataType\tAttrList.Value\n";
    for (int32_t id = 1; id <= 7; ++id)
      normal += Format("{0}\t{1}\t2\t10\t{2}\t5\n", id, (id - 1) / 3 + 1, id % 2 + 1);
    tables.Add<ResDef::NormalTalentConfig>(normal);
    tables.Add<ResDef::SpecialTalentConfig>(
        "SPTalentID\tLevelLimt\tCostCurrencyType\tCostCurrencyNum\tAttrList.DataType\tAttrList.AddType\tAttrList."
        "Value\n"
        "1\t10\t2\t10\t1\t1\t3\n2\t20\t2\t10\t2\t0\t3\n");
    tables.Add<ResDef::AwakeConfig>(
        "FuncID\tLevel\tCostCurrencyID\tCostCurrencyCnt\n272\t0\t2\t50\n272\t1\t0\t0\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    SetCurPlayer(MakeRef<PlayerData>());
    InGame_game_talents();
    Mgr.Init();
    FuncOpenMgr::Instance().Init();
    auto open = MakeRef<net::CSGuideFuncOpenedRes>();
    open->FuncOpenedCnt = 2;
    open->FuncOpenedList[0] = 218;
    open->FuncOpenedList[1] = 272;
    Server.Receive(open);
    GameEvent::AddListener<&Talents::OnAny>(IActorLogicEvent_Event::UpdateTalentData, this);
    GameEvent::AddListener<&Talents::OnNormal>(IActorLogicEvent_Event::UpdateNormalTalentData, this);
    GameEvent::AddListener<&Talents::OnSpecial>(IActorLogicEvent_Event::UpdateSpecialTalentData, this);
  }
  void TearDown() override { BaseClsTemplate<IUiUpcalls>::RegistImp(nullptr); }
  void ShowTipMsg(const std::string&, TipSign) override { Heard += "tip "; }
  void PlaySound(int32_t) override { Heard += "sound "; }
  void OnAny() { Heard += "any "; }
  void OnNormal(uint32_t group) { Heard += Format("group{0} ", group); }
  void OnSpecial(uint32_t id) { Heard += Format("special{0} ", id); }
  std::string Tell(int32_t normal, int32_t special, uint32_t awake = 0) {
    auto talents = MakeRef<net::CSNotifyTalentData>();
    talents->NormalTalentID = normal;
    talents->SpecialTalentID = special;
    talents->AwakeLevel = awake;
    Server.Receive(talents);
    return std::exchange(Heard, "");
  }
  static void SetLevel(uint16_t level) {
    net::CSRoleBaseData base;
    base.Level = level;
    base.Gold = CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_GOLD);
    CurPlayer()->UpdateRoleBaseData(base, true);
  }

  ScriptedConnection Server;
  TalentMgr& Mgr = TalentMgr::Instance();
  std::string Heard;
};

TEST_F(Talents, TheServerTellsWhatIsNew) {
  EXPECT_EQ(Tell(3, 0), "any group1 ");
  EXPECT_EQ(Tell(4, 0), "any group2 ");
  EXPECT_EQ(Tell(4, 0), "any ");
  EXPECT_EQ(Tell(4, 1), "any special1 ");
  EXPECT_TRUE(Mgr.isUnLockedNormalTalent(4) && !Mgr.isUnLockedNormalTalent(5));
  EXPECT_TRUE(Mgr.isCanUnLockedNormalTalent(5) && !Mgr.isCanUnLockedNormalTalent(6));
  Mgr.OnRoleLogout();
  EXPECT_EQ(Mgr.NormalTalentID(), 0u);
}

TEST_F(Talents, WhatGoesWrongIsToldOnce) {
  Mgr.RequestActiveNormalTalent(1);
  GameTime::unscaledTime += 100;
  for (int32_t i = 0; i < 30; ++i) GameClient::Instance().OnUpdate();
  EXPECT_EQ(std::exchange(Heard, ""), "tip ") << "no answer";
  for (int32_t result : {3, 0}) {
    Mgr.RequestActiveSepeialTalent(1);
    auto reply = MakeRef<net::CSActiviteSpecialTalentRes>();
    reply->Result->Ret = result;
    Server.Reply(reply);
  }
  EXPECT_EQ(Heard, "tip sound ") << "refused, then active";
}

TEST_F(Talents, TheNextOneIsDueWhenLevelAndGoldAreThere) {
  Tell(3, 0);
  struct {
    uint16_t Level;
    uint32_t Gold;
    bool IsDue;
  } cases[] = {{1, 10, false}, {2, 9, false}, {2, 10, true}};
  for (const auto& each : cases) {
    CurPlayer()->UpdatePlayerCurrencyData(kGold, each.Gold);
    SetLevel(each.Level);
    EXPECT_EQ(Mgr.CheckTalentRedNote(), each.IsDue) << each.Level << " " << each.Gold;
  }
  Tell(7, 2);  // there are no more
  EXPECT_FALSE(Mgr.CheckTalentRedNote());
}

TEST_F(Talents, SumsAreForEachAttributeAndWay) {
  Tell(3, 2);  // attributes 2, 1, 2 and 1 in another way, 2
  std::string sums;
  for (const auto& sum : Mgr.GetActiveAttrs())
    sums += Format("{0}/{1}:{2} ", sum.DataType, sum.AddType, sum.Value);
  EXPECT_EQ(sums, "2/0:13 1/0:5 1/1:3 ");
  Tell(-1, -1);  // more than there are
  EXPECT_EQ(Mgr.GetActiveAttrs().Count(), 3);
}

TEST_F(Talents, LevelsWithoutASpecialOneLookBack) {
  TalentConfigMgr tables;
  EXPECT_EQ(tables.GetPreTalentConfigByLevel(25)->SPTalentID, 2u);
  EXPECT_EQ(tables.GetPreTalentConfigByLevel(19)->SPTalentID, 1u);
  EXPECT_FALSE(tables.GetPreTalentConfigByLevel(9));
  EXPECT_EQ(tables.GetTalentCount(), 2);
}

TEST_F(Talents, AwakeningEndsWithItsRows) {
  EXPECT_EQ(OpenAwakenings().size(), 1u);
  EXPECT_FALSE(AwakeRed(FuncType::FUNC_TYPE_TALENT_AWAKE));
  CurPlayer()->UpdatePlayerCurrencyData(kGold, 50);
  EXPECT_TRUE(AwakeRed(FuncType::FUNC_TYPE_TALENT_AWAKE));
  EXPECT_FALSE(AwakeRed(FuncType::FUNC_TYPE_POTENCY_AWAKE));
  Tell(0, 0, 1);
  EXPECT_FALSE(AwakeRed(FuncType::FUNC_TYPE_TALENT_AWAKE));
}
}  // namespace
