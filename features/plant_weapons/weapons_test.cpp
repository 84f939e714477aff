/*
 * Tests the windows and gains of plant weapons against small tables and a scripted server. The
 * suite fills the tables once; each test then starts with a new player and reports the weapon's
 * state through Tell, as the server would. The tests read the computed gains, the nodes of open
 * windows or the last request sent. The expected numbers follow from the tables in SetUpTestSuite,
 * so a change there moves them.
 */
#include "config/rows/attribute.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "config/rows/plant_weapon.h"
#include "config/tables/test_tables.h"
#include "features/plant_weapons/weapon_windows.h"
#include "game/event/IPlantExcWeapon.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/plant_weapons/plant_exc_weapon_net_mgr.h"
#include "proto/guide.h"
#include "proto/nature_call.h"
#include "ui/window/test_ui.h"

void InGame_plant_weapons();

namespace {
constexpr int32_t kRose = 101;

struct WeaponsTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::PlantConfig>("PlantID\tPlantType\tName\n101\t1\tRose\n");
    // The limits matter to the tests: this weapon ends at level 2, although the table of levels
    // goes on to 3.
    tables.Add<ResDef::PlantExclusiveConfig>(
        "ID\tPlantID\tQuality\tStarLimit\tLevelLimit\tPlantAttr\n9\t101\t4\t1\t2\t1,1,10\n");
    tables.Add<ResDef::PlantExclusiveStarConfig>("ID\tStar\tRoleAttr\n9\t0\t\n9\t1\t1,1,5\n");
    tables.Add<ResDef::PlantExclusiveLevelConfig>("Level\tPlantAttr\n1\t1,1,1\n2\t1,1,3\n3\t1,1,9\n");
    tables.Add<ResDef::PlantExclusiveCollectLevel>("Level\tNeedLevel\n1\t2\n2\t9\n");
    tables.Add<ResDef::PlantExclusiveCollectStar>("Star\tNeedStar\n1\t2\n");
    tables.Add<ResDef::StarQualityConfig>("StarLevel\tStarQuality\n0\t1\n1\t1\n");
    tables.Add<ResDef::AttrDataConfig>("AttrID\tAttrShowName\n1\tAttack\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\n9\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/plant_weapons");
    // A static initialiser runs once for the whole program, so the controllers register their
    // messages a single time however many tests there are.
    static const bool done = [] {
      InGame_plant_weapons();
      for (auto& [name, entry] : GameParts<IUiController>::All()) entry.Instance().RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    PlantExcWeaponNetMgr::Instance().Init();
  }
  // Sends the complete state of one weapon, not a change. The first call in a test plays the part
  // of the login, later ones are news.
  void Tell(int32_t level, int32_t star) {
    auto notify = MakeRef<net::CSNotifyPlantExclusiveData>();
    notify->ExclusiveCnt = 1;
    notify->ExclusiveList[0]->PlantID = kRose;
    notify->ExclusiveList[0]->ExclusiveLev = level;
    notify->ExclusiveList[0]->ExclusiveStar = star;
    Server.Receive(notify);
  }
  // Puts the rows into one line, so that a test compares name, value and next value at once. The
  // part after the arrow is left out when there is no next value.
  static std::string Gains(PlantExcWeaponFosterType way) {
    std::string text;
    for (const AttrRowData& row :
         WeaponGains(*CurPlayer()->PlantExcWeaponDataMgr->GetPlantExcWeaponEntry(kRose), way))
      text += row.Name + " " + row.Value + (row.Next.empty() ? "" : " > " + row.Next) + "; ";
    return text;
  }
  static Node* Find(std::string_view window, std::string_view name) {
    return Mgr().GetUIWindowByType(window)->m_go->FindBelow(name);
  }
  ScriptedConnection Server;
};

TEST_F(WeaponsTest, GrowByWhatTheNextLevelAdds) {
  Tell(0, 0);
  // Level 1 gives the weapon's own 10 and the 1 of its level row, so 11; level 2 gives 10 and 3,
  // so 13. At level 0 nothing counts yet.
  EXPECT_EQ(Gains(EXC_WEAPON_UP_LV), "RoseAttack 0 > 11; ");
  Tell(1, 0);
  EXPECT_EQ(Gains(EXC_WEAPON_UP_LV), "RoseAttack 11 > 13; ");
  Tell(2, 0);
  // Row 3 of the levels would give 19, but the limit of 2 leaves no next value.
  EXPECT_EQ(Gains(EXC_WEAPON_UP_LV), "RoseAttack 13; ") << "that is its limit";
}

TEST_F(WeaponsTest, FiveLevelsAreOneRequest) {
  Tell(1, 0);
  Mgr().ShowFullWindowAsync<PlantExcWeaponFosterUI>(
      [](Handle<PlantExcWeaponFosterUI> window) { window->InitUI(kRose); });
  Run(0.2f);
  Pointer::Tap(*Find("PlantExcWeaponFosterUI", "m_btnUp5"));
  ASSERT_TRUE(Server.Last<net::CSPlantExclusiveUpLevReq>());
  // One level is left below the limit, yet the request still asks for five.
  EXPECT_EQ(Server.Last<net::CSPlantExclusiveUpLevReq>()->UpCnt, 5u);
  Tell(2, 0);
  Run(0.1f);
  // The open window has to follow the notice by itself: at the limit the upgrade part gives way to
  // the text.
  EXPECT_FALSE(Find("PlantExcWeaponFosterUI", "m_goUpgrade")->Active());
  EXPECT_TRUE(Find("PlantExcWeaponFosterUI", "m_textHighest")->Active());
}

TEST_F(WeaponsTest, NewsAreCelebratedButNotAtLogin) {
  Tell(1, 0);
  EXPECT_FALSE(Mgr().GetWindow<PlantExcWeaponUnlockUI>());
  Tell(2, 0);
  // Differs from the last step in the level alone; the next notice raises the star, and that opens
  // the window.
  EXPECT_FALSE(Mgr().GetWindow<PlantExcWeaponUnlockUI>()) << "levels are no news";
  Tell(2, 1);
  ASSERT_TRUE(Mgr().GetWindow<PlantExcWeaponUnlockUI>());
  EXPECT_TRUE(Find("PlantExcWeaponUnlockUI", "m_goStars")->Active());
}

TEST_F(WeaponsTest, StepsOfTheCollectionWaitForTheirSum) {
  Tell(2, 0);
  Mgr().ShowWindowAsync<PlantExcCollectMainUI>();
  Run(0.2f);
  Node* steps = Find("PlantExcCollectMainUI", "Content");
  // Children follow the steps of the table, so index 0 is the step that needs a sum of 2 and index
  // 1 the one that needs 9. The single weapon at level 2 reaches just the first.
  auto canTake = [&](size_t step) { return steps->Children()[step]->FindBelow("m_btnTake")->Active(); };
  EXPECT_TRUE(canTake(0));
  EXPECT_FALSE(canTake(1));
  Pointer::Tap(*steps->Children()[0]->FindBelow("m_btnTake"));
  EXPECT_TRUE(Server.Last<net::CSPlantExclusiveTotalLevelReq>());
}
}  // namespace
