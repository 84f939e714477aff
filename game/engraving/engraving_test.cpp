// What can be done with engravings, and what plants get from them.
#include <gtest/gtest.h>

#include "base/console.h"
#include "base/format.h"
#include "config/rows/attribute.h"
#include "config/rows/element.h"
#include "config/rows/goods.h"
#include "config/rows/plant.h"
#include "config/tables/test_tables.h"
#include "core/time/game_time.h"
#include "game/engraving/ke_yin_data_mgr.h"
#include "game/event/IElementEngraveUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/text/time_util.h"
#include "proto/plant.h"
#include "proto/realm.h"

void InGame_game_engraving();

namespace {
constexpr int32_t kFire = 4, kWater = 3, kHealth = 2, kChilli = 101, kTomato = 102, kWait = 60, kNow = 100000;

struct EngravingTest : testing::Test {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::PlantConfig>("PlantID\tPlantType\tMagicType\tGridRatio\n101\t1\t4\t1\n102\t1\t4\t1\n");
    tables.Add<ResDef::ElementEngraveConfig>("EngraveID\tMagicType\n4\t4\n3\t3\n");
    tables.Add<ResDef::ElementEngraveLevelConfig>(
        "EngraveID\tEngraveLv\tBattleMax\tPlantAttrList\tConstItemList\n"
        "4\t1\t1\t2,1,10\t\n4\t5\t3\t2,1,70\t9,1\n4\t6\t3\t2,1,90\t\n3\t1\t1\t\t9,1\n3\t2\t1\t\t\n");
    tables.Add<ResDef::ElementEngraveFuncConfig>("FuncID\tFuncParam\n1\t60\n");
    InGame_game_engraving();
  }
  void SetUp() override {
    console::SetPrinting(false);
    TimeUtil::SetServerTime(kNow, 0);
    SetCurPlayer(MakeRef<PlayerData>());
    KeYinNetMgr::Instance().Init();
  }
  void TearDown() override {
    Mine().OnRoleLogout();
    SetCurPlayer(nullptr);
  }

  static KeYinDataMgr& Mine() { return KeYinDataMgr::Instance(); }
  static PlantDataMgr& Plants() { return *CurPlayer()->PlantDataMgr; }
  void Own(int32_t plant) {
    auto told = MakeRef<net::CSPlantEntry>();
    told->PlantID = plant;
    told->PlantType = 1;
    told->Detail->NormalPlantDetail = MakeRef<net::CSNormalPlantDetail>();
    Plants().GetPlantData(plant)->UpdateData(told);
  }
  struct Slot {
    int32_t Plant = 0, Left = 0;
  };
  void Tell(int32_t id, int32_t level, std::initializer_list<Slot> slots) {
    auto told = MakeRef<net::CSNotifyElementEngraveData>();
    told->Count = 1;
    net::CSElementEngraveEntry& entry = *told->List[0];
    entry.EngraveID = id;
    entry.Level = level;
    for (const Slot& slot : slots) {
      entry.BattleList[static_cast<size_t>(entry.BattleCnt)]->PlantID = slot.Plant;
      entry.BattleList[static_cast<size_t>(entry.BattleCnt++)]->DownTime = slot.Left;
    }
    Server.Receive(told);
  }
  void OnNews() { News += "news "; }

  const double Start = GameTime::unscaledTime;
  std::string News;
  ScriptedConnection Server;
};

TEST_F(EngravingTest, ThePriceStandsInTheRowOfThePresentLevel) {
  Tell(kFire, 1, {});
  EXPECT_TRUE(Mine().CanUpLevel(kFire)) << "the next level is the next row, here the fifth";
  Tell(kFire, 5, {});
  EXPECT_FALSE(Mine().CanUpLevel(kFire));
  Tell(kFire, 6, {});
  EXPECT_FALSE(Mine().CanUpLevel(kFire)) << "it is the last one";
  Tell(kFire, 7, {});
  EXPECT_FALSE(Mine().CanUpLevel(kFire)) << "no table knows it";
  Tell(99, 1, {{}});
  EXPECT_FALSE(Mine().NeedShowRedPoint());
}

TEST_F(EngravingTest, ASlotIsFreeAgainOnceItHasWaited) {
  Own(kChilli);
  Tell(kFire, 6, {{0, kNow - kWait + 1}});
  EXPECT_FALSE(Mine().NeedShowRedPoint());
  Tell(kFire, 6, {{0, kNow - kWait}});
  EXPECT_TRUE(Mine().NeedShowRedPoint());
  Tell(kFire, 6, {{kChilli}, {}});
  EXPECT_FALSE(Mine().NeedShowRedPoint()) << "there is nobody for it";
  Own(kTomato);
  EXPECT_TRUE(Mine().NeedShowRedPoint());
  Tell(kWater, 2, {{}});
  EXPECT_FALSE(Mine().NeedShowRedPoint()) << "both are of fire";
}

TEST_F(EngravingTest, ItIsNewsWhenASlotHasWaited) {
  GameEvent::AddListener<&EngravingTest::OnNews>(IElementEngraveUI_Event::OnElementEngraveDataUpdate, this);
  Tell(kFire, 6, {{0, kNow - 20}, {0, kNow}});
  for (int32_t after : {39, 40, 59, 60, 90}) {
    TimeUtil::SetServerTime(static_cast<uint64_t>(kNow + after), 0);
    GameTime::unscaledTime = Start + static_cast<float>(after) + 0.5f;
    GameTimerMgr::Instance().Update();
    News += Format("{0} ", after);
  }
  EXPECT_EQ(News, "news 39 news 40 59 news 60 90 ");
  GameEvent::RemoveListener<&EngravingTest::OnNews>(IElementEngraveUI_Event::OnElementEngraveDataUpdate, this);
}

TEST_F(EngravingTest, PlantsGrowStrongerInItsSlots) {
  Own(kChilli);
  Own(kTomato);
  auto health = [](int32_t plant) { return Plants().GetPlantData(plant)->GetAttrValue(kHealth); };
  const float alone = health(kChilli);
  Tell(kFire, 5, {{}, {kChilli}});
  EXPECT_EQ(health(kChilli), alone + 70);
  EXPECT_EQ(health(kTomato), alone);
  Tell(kFire, 5, {{}, {}});
  EXPECT_EQ(health(kChilli), alone);
}
}  // namespace
