/*
 * Plays the server for the gun classes: small tables are set up once, each test starts with a new
 * player, and Tell() sends gun messages through the scripted connection. They take the real way
 * through GunNetMgr's handler into GunData() and on to the event listeners, which write down in
 * Heard what they were told, in order. GunData() is shared by the tests, so a test can't count on
 * it being empty unless it has called OnRoleLogout().
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "base/format.h"
#include "config/rows/goods.h"
#include "config/rows/gun.h"
#include "config/tables/test_tables.h"
#include "game/event/IGunUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/guns/gun_data_mgr.h"
#include "game/player/guns/gun_net_mgr.h"
#include "game/player/items/test_items.h"
#include "game/tables/gun_config_mgr.h"
#include "proto/gun.h"

namespace {
struct GunsTest : testing::Test {
  static void SetUpTestSuite() {
    static TestTables tables;
    // Level 3 stands first on purpose: code that relied on the order of the rows would find skill
    // 72 before 71. Level 4 has no costs, so only the absence of a level 5 can stop it.
    tables.Add<ResDef::GunLevelConfig>(
        "Level\tIsTuPo\tUnlockSkill\tConsume\n"
        "3\t1\t72\t0,0 501,2\n1\t0\t71\t501,1\n2\t0\t0\t501,1 502,1\n4\t0\t0\t\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\n501\n502\n503\n");
    // Skill 72 has a single row and so is at its highest level from the start, while 71 can rise
    // twice, at a price of one and then two of item 503.
    tables.Add<ResDef::GunSkillConfig>(
        "SkillID\tSkillLevel\tCostItemID\tCostItemCnt\n71\t1\t503\t1\n71\t2\t503\t2\n71\t3\t503\t3\n72\t1\t503\t1"
        "\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    SetCurPlayer(MakeRef<PlayerData>());
    GunNetMgr::Instance().Init();
    GameEvent::AddListener<&GunsTest::OnGun>(IGunUI_Event::UpdateGunData, this);
    GameEvent::AddListener<&GunsTest::OnRaised>(IGunUI_Event::OnUpGunLevelSucc, this);
  }
  void OnGun() { Heard += Format("gun {0}; ", Gun().GetGunLv()); }
  void OnRaised() { Heard += "raised; "; }

  static GunDataMgr& Gun() { return GunData(); }
  void Tell(uint32_t level, std::vector<std::pair<int32_t, uint8_t>> skills = {}) {
    auto notify = MakeRef<net::CSNotifyGunData>();
    notify->Level = level;
    for (auto [id, skillLevel] : skills) {
      // SkillCnt is both the next free index and, after the loop, the number of skills told.
      net::CSGunSkillEntry& entry = *notify->SkillList[notify->SkillCnt++];
      entry.SkillID = id;
      entry.SkillLv = skillLevel;
    }
    Server.Receive(notify);
  }

  ScriptedConnection Server;
  std::string Heard;
};

TEST_F(GunsTest, LevelsLeadToBreakthroughsAndSkills) {
  GunConfigMgr& tables = GunTables();
  EXPECT_EQ(tables.GetCurOrNextBreakLevelConfig(1)->Level, 3);
  // A breakthrough level answers with itself; past the last one, and below zero, there is no
  // answer.
  EXPECT_EQ(tables.GetCurOrNextBreakLevelConfig(3)->Level, 3);
  EXPECT_FALSE(tables.GetCurOrNextBreakLevelConfig(4));
  EXPECT_FALSE(tables.GetCurOrNextBreakLevelConfig(-1));
  RowList<ResDef::GunLevelConfig> skills = tables.GetSortGunLevelLearnSkillCfgList();
  // Levels 2 and 4 unlock nothing and are left out; the rest is sorted by level, so level 1 with
  // skill 71 leads.
  ASSERT_EQ(skills.Count(), 2);
  EXPECT_EQ(skills[0]->UnlockSkill, 71);
  EXPECT_EQ(tables.GetGunMaxSkillLevel(71), 3);
  EXPECT_EQ(tables.GetGunMaxSkillLevel(99), 0);
}

TEST_F(GunsTest, ItRisesWhenAllOfItsItemsAreThere) {
  // Two of 501 pay for level 1 (one of 501) and for level 3 (two of 501), but not for level 2,
  // which also wants a 502.
  OwnItem(501, 2);
  EXPECT_FALSE(Gun().CanUpGunLevel(false)) << "the server hasn't told it yet";
  Tell(1);
  EXPECT_TRUE(Gun().CanUpGunLevel(false));
  Tell(2);
  EXPECT_FALSE(Gun().CanUpGunLevel(false)) << "the second item is missing";
  Tell(3);
  EXPECT_TRUE(Gun().CanUpGunLevel(false)) << "an empty place costs nothing";
  Tell(4);
  EXPECT_FALSE(Gun().CanUpGunLevel(false)) << "the highest level";
  Gun().OnRoleLogout();
  EXPECT_EQ(Gun().GetGunLv(), 1);
}

TEST_F(GunsTest, OnlySkillsThatHeHasCanRise) {
  OwnItem(503, 2);
  // The gun is at its highest level here, so the red point can come from the skills alone.
  Tell(4, {{72, 1}, {99, 1}});
  // This 1 is the answer for a skill that wasn't told, and such a skill can't rise, although its
  // row and the items are there.
  EXPECT_EQ(Gun().GetGunSkillLv(71), 1);
  EXPECT_FALSE(Gun().CanSkillUp(71));
  EXPECT_FALSE(Gun().CheckWeaponMasteryRed()) << "one is at its highest level, the other one unknown";
  // At level 2 skill 71 costs two of 503, exactly what the player owns, and row 3 exists.
  Tell(4, {{72, 1}, {71, 2}});
  EXPECT_TRUE(Gun().CanSkillUp(71));
  EXPECT_TRUE(Gun().CheckWeaponMasteryRed());
}

TEST_F(GunsTest, ARefusedRequestRaisesNothing) {
  GunNetMgr::Instance().GunUpLevelReq();
  ASSERT_TRUE(Server.Last<net::CSGunUpLevelReq>());
  auto refused = MakeRef<net::CSGunUpLevelRes>();
  // With this result the reply doesn't reach OnUpLevel, so no event is heard.
  refused->Result->Ret = 5;
  Server.Reply(refused);
  EXPECT_EQ(Heard, "");
  GunNetMgr::Instance().GunUpLevelReq();
  Server.Reply(MakeRef<net::CSGunUpLevelRes>());
  Tell(2);
  // The reply alone gives "raised"; the level changes with the message after it.
  EXPECT_EQ(Heard, "raised; gun 2; ");
  GunNetMgr::Instance().GunSkillUpLevelReq(71);
  EXPECT_EQ(Server.Last<net::CSGunSkillUpLevelReq>()->SkillID, 71);
}
}  // namespace
