/*
 * Tests the farm's lands from the tap to the request that is sent, with small tables, a clock that
 * stands at kNow and a connection that records what goes out. The fixture sets up layouts,
 * controllers and the player; a test then tells the lands with TellLands and fills the bag with
 * Own. After that it taps or changes the state of the lands, and looks at the open windows, the
 * chosen land and the last request. Events reach the windows through the real controllers, so the
 * wiring is tested as well.
 */
#include "config/rows/farm.h"
#include "config/rows/goods.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "config/tables/test_tables.h"
#include "core/singleton/game_parts.h"
#include "features/farm/lands/crop_list.h"
#include "features/farm/lands/land_item.h"
#include "features/farm/lands/land_level.h"
#include "features/farm/lands/land_tap.h"
#include "features/farm/lands/manure.h"
#include "features/farm/lands/planting.h"
#include "game/event/ICommUI.h"
#include "game/event/IHomeUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/farm/home_net_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/farm_notify.h"
#include "proto/farm_own.h"
#include "proto/farm_state.h"
#include "proto/item.h"
#include "proto/role.h"
#include "ui/window/test_ui.h"

void InGame_farm_lands();

namespace {
constexpr uint32_t kNow = 1'000'000;
// The raw status bytes of a land, as the server sends them.
constexpr uint8_t kEmpty = 0, kGrowing = 2, kRipe = 4;
constexpr int32_t kHour = 3600;

struct FarmLandsTest : TestUI {
  // The tables are static because they have to outlive this function and serve the whole suite.
  // Seeds 1, 2 and 3 are the items 11, 12 and 13; the one manure is item 21 and takes 3600 seconds
  // off.
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\tQuality\n11\t2\n12\t5\n13\t3\n21\t2\n");
    tables.Add<ResDef::FarmLandConfig>(
        "LandID\tUnlockFarmLv\tCostCurrencyType\tCostCurrencyNum\n1\t0\t20\t0\n2\t0\t20\t5\n3\t0\t20\t5\n4\t0\t20"
        "\t5\n");
    tables.Add<ResDef::FarmLandLevelConfig>(
        "LandID\tLandLevel\tNeedFarmLevel\n1\t1\t1\n1\t2\t0\n2\t1\t1\n2\t2\t0\n3\t1\t1\n");
    tables.Add<ResDef::FarmSeedConfig>("ID\tName\tItemID\n1\tcarrot\t11\n2\tcorn\t12\n3\tapple\t13\n");
    tables.Add<ResDef::FarmManureConfig>(
        "ManureID\tItemID\tDayUseCntLimit\tReduceTime\tAnimName\tAnimType\tOneKeyAnimType\n1\t21\t9\t3600\tdung\t3"
        "\t4\n");
    tables.Add<ResDef::FarmCropConfig>("CropID\tLifeCycleID\tItemID\tCollectIcon\n1\t1\t11\tcarrot\n");
    tables.Add<ResDef::HomeConstantConfig>("Type\tParam\n7\t7\n53\t1\n54\t3\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    for (const char* folder : {"features/farm/lands", "ui/item", "ui/tabs", "ui/farm"}) Layouts::AddFolder(folder);
    InGame_farm_lands();
    // Without this the controllers would not listen, and a change of state would open no window.
    // It has to follow the line above, which adds the controller of the lands.
    for (const auto& [name, controller] : GameParts<IUiController>::All()) controller.Instance().RegUIMessage();
    SetCurPlayer(MakeRef<PlayerData>());
    TimeUtil::SetServerTime(kNow, 0);
    HomeNetMgr::Instance().Init();
    Farm.Init();
  }
  // Gives `count` of each item and 100 of currency 20, in which the lands of the test table are
  // paid. A count of 0 leaves the entries in the bag with empty stacks. LookAgain comes last, when
  // the new bag is in place.
  void Own(const std::vector<uint32_t>& items, uint32_t count = 2) {
    auto bag = MakeRef<net::CSBagData>();
    for (uint32_t item : items) {
      net::CSItemData& entry = *bag->ItemData[bag->ItemCnt++];
      entry.ItemGID = entry.ItemID = item;
      entry.ItemType = 1;
      entry.StackCnt = count;
    }
    CurPlayer()->UpdateBagItemData(*bag);
    CurPlayer()->UpdatePlayerCurrencyData(20, 100);
    Farm.LookAgain();
  }
  // Tells one land for each stage, with ids from 1, all at level 1. {kGrowing, kEmpty} makes land
  // 1 ripe in an hour and land 2 empty.
  void TellLands(const std::vector<uint8_t>& stages) {
    auto notify = MakeRef<net::CSFarmDataNotify>();
    notify->IsTotal = notify->HaveLandData = 1;
    for (uint8_t stage : stages) {
      net::CSFarmLandEntry& land = *notify->LandData->LandList[notify->LandData->LandNum++];
      land.LandID = notify->LandData->LandNum;
      land.LandLevel = 1;
      land.Status = stage;
      // The comparison gives 0 or 1: no crop on an empty land, or else crop 1, the only one in the
      // table.
      land.CropID = land.SeedID = stage != kEmpty;
      land.RipeTime = stage == kGrowing ? kNow + kHour : 0;
    }
    Server.Receive(notify);
  }
  static auto LandRow(int32_t id) { return HomeTables().GetHomeFarmLandConfigById(id); }
  template <class T>
  static void Tap(std::string_view name) {
    Pointer::Tap(*Mgr().GetWindow<T>()->m_go->FindBelow(name));
  }

  ScriptedConnection Server;
  HomeDataMgr& Farm = HomeData();
  HomeFarmLandMgr& Lands = HomeLands();
};

// Manure is given land by land. 9000 seconds at 3600 each need 3, and 1800 need 1; a land that was
// manured 5 times takes only 2 more, and one with 7 takes none. With 4 for three equal lands, the
// first gets 3, the second 1 and the last nothing. A manure that takes no time off is used once.
TEST_F(FarmLandsTest, ManureIsSharedUntilEachCropIsRipe) {
  struct {
    std::vector<std::pair<int32_t, int32_t>> Lands;  // seconds left, and how often the land was manured before
    int32_t Reduce, Count;
    std::vector<int32_t> Uses;
  } cases[] = {
      {{{9000, 0}, {36000, 5}, {1800, 0}}, kHour, 10, {3, 2, 1}},
      {{{9000, 0}, {9000, 0}, {9000, 0}}, kHour, 4, {3, 1, 0}},
      {{{0, 0}, {-9, 0}, {3600, 7}}, kHour, 4, {0, 0, 0}},
      {{{9000, 0}}, 0, 4, {1}},
  };
  for (const auto& each : cases) {
    FarmLands::Lands lands;
    for (auto [left, manured] : each.Lands) {
      auto land = MakeRef<net::CSFarmLandEntry>();
      land->LandID = lands.Count() + 1;
      // A negative number wraps in the cast and again in the sum: -9 gives 999,991, nine seconds
      // before kNow, so that crop is ripe already.
      land->RipeTime = kNow + static_cast<uint32_t>(left);
      land->ManUreUseCnt = manured;
      lands.push_back(land);
    }
    const auto uses = ShareManure(lands, each.Reduce, each.Count);
    for (size_t i = 0; i < each.Uses.size(); ++i)
      EXPECT_EQ(uses.Get(static_cast<int32_t>(i) + 1), each.Uses[i]) << i;
  }
}

TEST_F(FarmLandsTest, ATapOpensWhatTheLandNeeds) {
  // Land 1 grows, land 2 is empty, land 3 is ripe. Only seeds are in the bag, so the panel for
  // manure opens even when there is none to give.
  TellLands({kGrowing, kEmpty, kRipe});
  Own({11});
  TapLand(1, 0);
  EXPECT_TRUE(Mgr().GetWindow<HomeFarmManureUI>());
  TapLand(2, 0);
  EXPECT_FALSE(Mgr().GetWindow<HomeFarmManureUI>()) << "one panel at a time";
  ASSERT_TRUE(Mgr().GetWindow<HomeFarmPlantUI>());
  EXPECT_EQ(Lands.SelectedLandCfg(), LandRow(2));
  Tap<HomeFarmPlantUI>("m_btnClose");
  // Closing leads back to the state None, which is looked at after a short run.
  Run(0.1f);
  EXPECT_EQ(Lands.OperState(), HomeFarmLandOperState::None);
  Lands.ChangeLandOperState(HomeFarmLandOperState::Manure, nullptr);
  ASSERT_TRUE(Mgr().GetWindow<HomeFarmOneKeyManureUI>());
  TapLand(1, 0);
  EXPECT_TRUE(Mgr().GetWindow<HomeFarmManureUI>());
  EXPECT_FALSE(Mgr().GetWindow<HomeFarmOneKeyManureUI>()) << "it would manure all lands";
  TapLand(3, 0);
  // A ripe land opens no panel: the tap itself sends the request to harvest.
  EXPECT_EQ(Server.Last<net::CSFarmHarvestReq>()->LandIDList[0], 3);
  Lands.PlayWork();
  TapLand(2, 0);
  EXPECT_FALSE(Mgr().GetWindow<HomeFarmPlantUI>()) << "while somebody works there";
}

TEST_F(FarmLandsTest, TheSproutSowsWhereTheLandCouldRise) {
  auto own = MakeRef<net::CSPlayerFarmDataNotify>();
  own->FarmLevel = 1;
  Server.Receive(own);
  TellLands({kEmpty, kEmpty, kEmpty});
  Own({11});
  // An item needs a window to live in. The preview serves only as that host here.
  Handle<HomeFarmLandItem> land;
  Mgr().ShowWindowAsync<HomeFarmLandLvUpPreviewUI>([&](auto window) {
    land = window->template CreateWidgetByType<HomeFarmLandItem>();
    land->SetData(LandRow(2), 0, nullptr, 0);
  });
  land->OnClickLandClickBtn();
  EXPECT_EQ(Lands.OperState(), HomeFarmLandOperState::LevelUp);
  // Back to None, so that the Plant seen below can come only from the tap on the sign.
  Lands.ChangeLandOperState(HomeFarmLandOperState::None, nullptr);
  land->OnClickHintBtn();
  EXPECT_EQ(Lands.OperState(), HomeFarmLandOperState::Plant);
  EXPECT_EQ(Lands.SelectedLandCfg(), LandRow(2));
}

// The time of release is an hour ahead. The tap then raises the event about the arrest once and
// leaves the state as it was.
TEST_F(FarmLandsTest, WhoIsArrestedReadsThatInstead) {
  auto own = MakeRef<net::CSPlayerFarmDataNotify>();
  own->CatchFreeTime = kNow + kHour;
  Server.Receive(own);
  int32_t told = 0;
  GameEvent::AddListener(IHomeUI_Event::ShowHomeArrestedUI, Delegate<void()>::Fn(this, [&] { ++told; }));
  TapLand(1, 0);
  EXPECT_EQ(told, 1);
  EXPECT_EQ(Lands.OperState(), HomeFarmLandOperState::None);
}

TEST_F(FarmLandsTest, SeedsAreSownOnAsManyLandsAsThereAre) {
  // Three lands are empty but only two seeds are there, so lands 1 and 3 are sown and land 4 goes
  // without.
  TellLands({kEmpty, kGrowing, kEmpty, kEmpty});
  Own({12});
  Lands.ChangeLandOperState(HomeFarmLandOperState::Plant, nullptr);
  Run(0.1f);
  Tap<HomeFarmPlantUI>("m_btnPlant");
  const auto all = Server.Last<net::CSFarmSeedReq>();
  ASSERT_TRUE(all);
  EXPECT_EQ(all->SeedID, 2) << "the one that he has is chosen";
  EXPECT_EQ(all->LandCnt, 2);
  EXPECT_EQ(all->LandList[1], 3);
  EXPECT_FALSE(Mgr().GetWindow<HomeFarmPlantUI>());

  // With one land chosen, the panel sows just that one and stays open.
  Lands.ChangeLandOperState(HomeFarmLandOperState::Plant, LandRow(4));
  Run(0.1f);
  Tap<HomeFarmPlantUI>("m_btnPlant");
  EXPECT_EQ(Server.Last<net::CSFarmSeedReq>()->LandList[0], 4);
  EXPECT_TRUE(Mgr().GetWindow<HomeFarmPlantUI>()) << "for the next land";

  const auto other = HomeTables().GetSeedConfgiByItemID(11);
  ASSERT_TRUE(other);
  GameEvent::Get<IHomeUI>().OnSelectedFarmSeedChange(other);
  // Earlier requests have to go, or Last would find one of them and hide that nothing was sent
  // this time.
  Server.Sent.clear();
  Tap<HomeFarmPlantUI>("m_btnPlant");
  EXPECT_FALSE(Server.Last<net::CSFarmSeedReq>()) << "he has none of the chosen ones";
}

// Land 1 is the first to sow, land 2 the first to manure, and land 4 is ripe. When land 3 is
// chosen, the sprout moves to it; the sign for manure stays on land 2, since the chosen land takes
// none.
TEST_F(FarmLandsTest, OnlyTheNextLandShowsWhatItWants) {
  TellLands({kEmpty, kGrowing, kEmpty, kRipe});
  Own({11, 21});
  Handle<HomeFarmLandItem> lands[4];
  Mgr().ShowWindowAsync<HomeFarmLandLvUpPreviewUI>([&](auto window) {
    for (int32_t i = 0; i < 4; ++i) {
      lands[i] = window->template CreateWidgetByType<HomeFarmLandItem>();
      lands[i]->SetData(LandRow(i + 1), 0, nullptr, 0);
    }
  });
  // Refreshes the four items and joins the ids of those whose sign is shown: lands 1, 2 and 4 give
  // "124".
  const auto wanting = [&] {
    std::string ids;
    for (const auto& land : lands) {
      land->Refresh();
      if (land->m_btnHint->GetNode()->ActiveSelf()) ids += std::to_string(land->LandID());
    }
    return ids;
  };
  EXPECT_EQ(wanting(), "124");
  Lands.SetSelectedLandCfg(LandRow(3));
  EXPECT_EQ(wanting(), "234") << "the chosen one";
  // Stacks of 0 count as nothing owned. Only the harvest needs neither seed nor manure.
  Own({11, 21}, 0);
  EXPECT_EQ(wanting(), "4") << "without seeds and manure";
}
}  // namespace
