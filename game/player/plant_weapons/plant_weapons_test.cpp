/*
 * Tests the weapon data against small tables: announcements, the order of the list, red points,
 * collection steps and attributes, and the star lookups of the config tables. Notices are built by
 * Tell and handed straight to UpdateData, so the net manager takes no part. The fixture also
 * listens for the unlock event and writes down the star it finds at that moment. Each test starts
 * with a fresh player and so with no weapons.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "base/format.h"
#include "config/rows/function.h"
#include "config/rows/plant.h"
#include "config/rows/plant_weapon.h"
#include "config/tables/test_tables.h"
#include "game/event/IPlantExcWeapon.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/attributes/actor_attributes.h"
#include "game/player/current_player.h"
#include "game/player/plant_weapons/plant_exc_weapon_data_mgr.h"
#include "game/tables/plant_exc_config_mgr.h"
#include "proto/guide.h"
#include "proto/nature_call.h"

namespace {
struct PlantWeaponsTest : testing::Test {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::PlantConfig>("PlantID\tPlantType\n101\t1\n102\t1\n103\t1\n");
    // Weapon 9002 has the best quality but is hidden, so the list test can tell apart being left
    // out and being sorted last.
    tables.Add<ResDef::PlantExclusiveConfig>(
        "ID\tPlantID\tQuality\tIsHide\tStarLimit\tLevelLimit\tPlantAttr\n"
        "9001\t101\t4\t0\t3\t5\t1,1,10\n9002\t102\t5\t1\t3\t5\t\n9003\t103\t4\t0\t3\t5\t\n");
    // Star 4 lies above the limit of 3 and stands before star 3 on purpose, and stars 2 and 3 both
    // replace 70. The last test depends on this order.
    tables.Add<ResDef::PlantExclusiveStarConfig>(
        "ID\tStar\tUnLockBuildId\treplaceBuildId\tPlantAttr\n"
        "9001\t0\t0\t0\t\n9001\t1\t70\t0\t1,1,5\n9001\t2\t71\t70\t\n9001\t4\t72\t0\t\n9001\t3\t73\t70\t\n");
    tables.Add<ResDef::PlantExclusiveLevelConfig>(
        "Level\tPlantAttr\tExtraAttr\tExtraAttrTarget\n1\t\t\t0\n2\t1,1,3\t2,1,7\t3\n");
    tables.Add<ResDef::PlantExclusiveCollectLevel>(
        "Level\tNeedLevel\tExtraAttr\tExtraAttrTarget\n1\t3\t1,1,4\t3\n2\t6\t\t0\n");
    tables.Add<ResDef::PlantExclusiveCollectStar>("Star\tNeedStar\n1\t2\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    SetCurPlayer(MakeRef<PlayerData>());
    GameEvent::AddListener<&PlantWeaponsTest::OnUnlock>(IPlantExcWeapon_Event::UnlockNewPlant, this);
  }
  void OnUnlock(uint32_t plant) {
    // Reads the weapon while the event is running, so the text shows whether it still has its old
    // star.
    Heard += Format("{0} was {1}; ", plant,
                    Weapons().GetPlantExcWeaponEntry(static_cast<int32_t>(plant))->ExclusiveStar);
  }
  PlantExcWeaponDataMgr& Weapons() { return *CurPlayer()->PlantExcWeaponDataMgr; }

  struct Told {
    uint32_t Plant;
    int32_t Level, Star;
  };
  void Tell(const std::vector<Told>& weapons, int32_t totalLevel = 0) {
    net::CSNotifyPlantExclusiveData notify;
    // The total is told apart from the levels of the weapons, so a test can have levels that the
    // collection hasn't taken yet.
    notify.ActiveTotalLv = totalLevel;
    for (const Told& told : weapons) {
      net::CSPlantExclusiveEntry& entry = *notify.ExclusiveList[static_cast<size_t>(notify.ExclusiveCnt++)];
      entry.PlantID = told.Plant;
      entry.ExclusiveLev = told.Level;
      entry.ExclusiveStar = told.Star;
    }
    Weapons().UpdateData(notify);
  }
  ScriptedConnection Server;
  std::string Heard;
};

TEST_F(PlantWeaponsTest, AWokenWeaponAndANewStarAreAnnouncedBeforeTheyChange) {
  Tell({{101, 0, 0}, {102, 1, 1}});
  EXPECT_EQ(Heard, "") << "seen for the first time";
  // Weapon 101 goes from level 0 to 1 and is announced. Weapon 102 only gains a level, which is no
  // news.
  Tell({{101, 1, 0}, {102, 2, 1}});
  EXPECT_EQ(Heard, "101 was 0; ");
  Tell({{102, 2, 2}});
  EXPECT_EQ(Heard, "101 was 0; 102 was 1; ");
}

TEST_F(PlantWeaponsTest, HiddenOnesAreListedOnceTheyAreHis) {
  Tell({{103, 0, 0}, {101, 0, 0}, {102, 0, 0}, {999, 4, 4}});
  auto listed = [&] {
    std::string ids;
    for (const auto& entry : Weapons().GetExcWeaponDataList()) ids += Format("{0} ", entry->PlantId);
    return ids;
  };
  // Both visible weapons are equal in all sort keys, so they stay in the order told. Weapon 102 is
  // hidden and asleep, and plant 999 has no config, so its level 4 doesn't help it.
  EXPECT_EQ(listed(), "103 101 ");
  Tell({{102, 1, 0}, {101, 0, 1}});
  // 102 leads as the only woken one, and 101 passes 103 by its star.
  EXPECT_EQ(listed(), "102 101 103 ");
}

// Here levels and stars cost nothing.
TEST_F(PlantWeaponsTest, OneThatSleepsOrIsHiddenIsNoNews) {
  FuncOpenMgr::Instance().Init();
  auto open = ProtoUtil::New<net::CSGuideFuncOpenedRes>();
  open->FuncOpenedCnt = 1;
  open->FuncOpenedList[0] = static_cast<uint32_t>(ResDef::FuncType::FUNC_TYPE_PLANT_EXCLUSIVE);
  // Without this the function counts as closed and the red point would be off whatever the weapons
  // are.
  Server.Receive(open);
  Tell({{101, 0, 0}, {102, 0, 0}});
  // 101 could be seen but the player lacks the item that wakes it, and 102 isn't listed.
  EXPECT_FALSE(Weapons().CheckPlantExcRedNoteState());
  Tell({{101, 1, 0}});
  EXPECT_TRUE(Weapons().CheckPlantExcRedNoteState());
}

TEST_F(PlantWeaponsTest, TheCollectionIsTakenStepByStep) {
  // The weapons have 6 levels together but the server has counted 3, so step 1 is taken and step
  // 2, which needs 6, is waiting.
  Tell({{101, 4, 0}, {102, 2, 1}}, 3);
  EXPECT_EQ(Weapons().CollectLevel, 1);
  EXPECT_TRUE(Weapons().CheckHaveLvRed()) << "the levels are there, the step isn't taken";
  EXPECT_EQ(Weapons().GetNextStateNeedLevel(), std::pair(6, false));
  // Names no weapon, so their levels stay and only the total moves to 6, which takes step 2.
  Tell({}, 6);
  EXPECT_FALSE(Weapons().CheckHaveLvRed());
  EXPECT_EQ(Weapons().GetNextStateNeedLevel(), std::pair(6, true));
  // There is one star in all, and the only step needs 2.
  EXPECT_FALSE(Weapons().CheckHaveStarRed());
}

TEST_F(PlantWeaponsTest, ItStrengthensItsPlantAndItsLevelAllOthers) {
  Tell({{101, 2, 1}, {103, 0, 1}}, 3);
  ActorAttrImpactMgr impacts;
  Weapons().AddExcWeaponPlantAttr(impacts, 101);
  Weapons().AddExcWeaponPlantAttr(impacts, 103);
  GameActorAttrData sum;
  impacts.RefreshFinalAttr(sum);
  // 103 is asleep, so its star adds nothing and the sum is that of 101 alone.
  EXPECT_EQ(sum.Atk(), 10 + 3 + 5);
  List<ExtraGlobalAttrData> gifts = Weapons().GetGlobAttr();
  // One gift comes from level 2 of weapon 101 and one from step 1 of the collection, in this
  // order. The sleeping 103 gives none.
  ASSERT_EQ(gifts.Count(), 2);
  EXPECT_EQ(gifts[0].attrData[0].Value, 7);
  EXPECT_EQ(gifts[1].attrData[0].Value, 4) << "the step of the collection";
}

TEST_F(PlantWeaponsTest, StarsAreListedUpToTheLimitAndTheLastReplacementCounts) {
  PlantExcConfigMgr& tables = PlantExcTables();
  EXPECT_EQ(tables.GetPlantExcWeaponUpStarConfigList(9001).Count(), 2) << "star 4 ends the list";
  EXPECT_EQ(tables.GetExcUpStarCfgList(101).Count(), 4);
  // Stars 2 and 3 both name 70, and star 3 stands later in the table.
  EXPECT_EQ(tables.GetReplaceStarCfg(70)->Star, 3);
  EXPECT_EQ(tables.GetExcIdByPlantId(999), 0u);
  EXPECT_FALSE(tables.GetPlantExcStarCfgByPlantId(999, 1));
}
}  // namespace
