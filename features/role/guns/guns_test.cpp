#include "config/rows/attribute.h"
#include "config/rows/build.h"
#include "config/rows/goods.h"
#include "config/rows/gun.h"
#include "config/tables/test_tables.h"
#include "features/role/guns/gun_windows.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/guns/gun_net_mgr.h"
#include "game/player/items/test_items.h"
#include "proto/guide.h"
#include "proto/gun.h"
#include "ui/window/test_ui.h"

void InGame_guns();

namespace {
struct GunWindows : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::GunLevelConfig>(
        "Level\tIsTuPo\tUnlockSkill\tConsume\tImpactData\n"
        "1\t0\t0\t9,1\t1,1,10\n2\t1\t0\t9,1\t1,1,20\n3\t0\t7\t9,1\t1,1,30\n4\t0\t0\t\t1,1,40\n");
    tables.Add<ResDef::GunSkillConfig>(
        "SkillID\tSkillLevel\tBuildID\tCostItemID\tCostItemCnt\n7\t1\t70\t9\t1\n7\t2\t71\n");
    tables.Add<ResDef::BuildConfig>("BuildID\tDesc\tDescVal\n70\tHits {0} times\t3\n71\tHits {0} times\t4\n");
    tables.Add<ResDef::AttrDataConfig>("AttrID\tAttrShowName\n1\tAttack\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\n9\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/role/guns", "features/role/skins"}) Layouts::AddFolder(folder);
    static const bool done = [] { return InGame_guns(), true; }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    GunNetMgr::Instance().Init();
    FuncOpenMgr::Instance().Init();
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = 267;
    Server.Receive(opened);
  }
  void Tell(uint32_t level, uint8_t skillLevel = 0) {
    auto gun = MakeRef<net::CSNotifyGunData>();
    gun->Level = level;
    gun->SkillCnt = skillLevel != 0 ? 1 : 0;
    gun->SkillList[0]->SkillID = 7;
    gun->SkillList[0]->SkillLv = skillLevel;
    Server.Receive(gun);
    Run(0.1f);
  }
  void Own(uint32_t count) {
    OwnItem(9, count);
    Run(0.1f);
  }
  void OpenMastery() {
    Mgr().ShowFullWindowAsync<WeaponUI>(
        [](Handle<WeaponUI> window) { window->SwitchPage(static_cast<int32_t>(WeaponPageType::Mastery)); });
    Run(0.1f);
  }
  static Node* Find(std::string_view window, std::string_view name) {
    return Mgr().GetUIWindowByType(window)->m_go->FindBelow(name);
  }
  static Node* OnPage(std::string_view path) { return Find("WeaponUI", "WeaponMasteryPage")->Find(path); }
  static bool Sees(std::string_view path) { return OnPage(path)->Active(); }
  ScriptedConnection Server;
};

TEST_F(GunWindows, OnlyBreakthroughsAreCelebrated) {
  Tell(1);
  OpenMastery();
  EXPECT_TRUE(Sees("m_btnUpLv"));
  Tell(2);
  EXPECT_FALSE(Sees("m_btnUpLv"));
  EXPECT_TRUE(Sees("m_btnBreak"));
  EXPECT_FALSE(Mgr().GetWindow<WeaponMasteryBreakSuccUI>());
  Tell(3, 1);
  EXPECT_TRUE(Mgr().GetWindow<WeaponMasteryBreakSuccUI>());
  EXPECT_TRUE(Sees("m_btnUpLv"));
  Tell(4, 1);
  EXPECT_FALSE(Sees("m_btnUpLv"));
  EXPECT_TRUE(Sees("m_textHighest"));
}

TEST_F(GunWindows, NothingIsAskedForWithoutTheItems) {
  Tell(1);
  OpenMastery();
  Pointer::Tap(*OnPage("m_btnUpLv"));
  EXPECT_FALSE(Server.Last<net::CSGunUpLevelReq>());
  EXPECT_FALSE(Sees("m_btnUpLv/m_tfRedPoint"));
  Own(1);
  EXPECT_TRUE(Sees("m_btnUpLv/m_tfRedPoint"));
  Pointer::Tap(*OnPage("m_btnUpLv"));
  EXPECT_TRUE(Server.Last<net::CSGunUpLevelReq>());
}

TEST_F(GunWindows, ASkillRisesToItsLastLevel) {
  Tell(3, 1);
  Own(5);
  Mgr().ShowWindowAsync<WeaponMasteryUpSkillUI>([](Handle<WeaponMasteryUpSkillUI> window) { window->Init(7, 1); });
  Run(0.3f);
  Node* up = Find("WeaponMasteryUpSkillUI", "m_btnUp");
  Pointer::Tap(*up);
  ASSERT_TRUE(Server.Last<net::CSGunSkillUpLevelReq>());
  Server.Reply(MakeRef<net::CSGunSkillUpLevelRes>());
  const size_t asked = Server.Sent.size();
  Tell(3, 2);
  EXPECT_EQ(Find("WeaponMasteryUpSkillUI", "m_textCurDesc")->Get<Text>()->GetText(), "Hits 4 times");
  EXPECT_FALSE(Find("WeaponMasteryUpSkillUI", "m_goCost")->Active());
  Pointer::Tap(*up);
  EXPECT_EQ(Server.Sent.size(), asked);
}
}  // namespace
