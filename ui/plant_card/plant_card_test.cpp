/*
 * Checks plant cards, the row of fight slots and the element tabs against a few small tables. The
 * tables are loaded once for the suite, while SetUp gives each test a new player, so levels, chips
 * and plans don't carry over. The tests on cards and slots prepare the player's data first, then
 * make a widget in a window and read its parts.
 */
#include "config/rows/attribute.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "config/rows/plant_growth.h"
#include "config/tables/test_tables.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "proto/plant.h"
#include "ui/plant_card/fight_plant_item.h"
#include "ui/plant_card/plant_card_item.h"
#include "ui/plant_item/plant_attr_type_tabs.h"
#include "ui/window/test_ui.h"

namespace {
struct PlantCardWindow : UIWindow {};

struct PlantCardTest : TestUI {
  static void SetUpTestSuite() {
    // Static, so the tables stay alive for the tests that run after this function returns. The
    // star rows let plant 101 reach level 2 without a star and level 4 with one.
    static TestTables tables;
    Layouts::AddText("plant_card_test.ui", "window PlantCardWindow\n");
    tables.Add<ResDef::PlantConfig>(
        "PlantID\tPlantType\tQuality\tMagicType\tName\n101\t1\t6\t1\tRose\n102\t1\t3\t1\tLily\n");
    tables.Add<ResDef::PlantUpLevelConfig>("PlantID\tLevel\n101\t1\n101\t4\n102\t1\n");
    tables.Add<ResDef::PlantUpLvCostConfig>("Level\tLvUpChipNum\n1\t4\n2\t8\n");
    tables.Add<ResDef::PlantUpStarConfig>("PlantID\tStar\tMaxLevel\tLvStarChipNum\n101\t0\t2\t20\n101\t1\t4\t0\n");
    tables.Add<ResDef::PlantSlotConfig>("SlotID\tUnlockType\tUnlockParam\n1\t1\t0\n2\t2\t30\n");
    tables.Add<ResDef::AttrDataConfig>("AttrID\tplantAttrIcon\n1\t\n51\tdagger\n54\tfire\n");
    tables.Add<ResDef::StarQualityConfig>("StarLevel\tStarQuality\n0\t1\n1\t1\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    SetCurPlayer(MakeRef<PlayerData>());
    Plants = CurPlayer()->PlantDataMgr;
  }
  template <class T>
  static Handle<T> Make() {
    return Mgr().ShowWindow<PlantCardWindow>()->CreateWidgetByType<T>();
  }
  // Changes the record that the player's manager holds, not a copy, so a test may ignore the
  // result and still have the plant owned.
  Ref<PlantData> Rose(int32_t level, uint32_t chips) {
    Ref<PlantData> rose = Plants->GetPlantData(101);
    rose->IsActive = true;
    rose->PlantLevel = level;
    rose->ChipNum = chips;
    return rose;
  }
  void SetPlan(const std::vector<int32_t>& plants, int32_t slots) {
    auto notify = MakeRef<net::CSNotifyFightPlanData>();
    notify->UnlockSlotCnt = slots;
    notify->FightPlanNum = 1;
    net::CSFightPlanEntry& plan = *notify->FightPlanList[0];
    plan.Plan = 1;
    // Fills entries that the message already has; the count goes up along with each ID.
    for (int32_t id : plants) plan.PlantList[plan.PlantCnt++]->PlantID = id;
    Plants->UpdateFightPlanData(notify);
  }
  Ref<PlantDataMgr> Plants;
};

TEST_F(PlantCardTest, TheBarShowsWhatTheNextLevelOrStarNeeds) {
  Handle<PlantCardItem> card = Make<PlantCardItem>();
  struct Case {
    int32_t Level;
    uint32_t Chips;
    float Part;
  };
  // Level 1 needs 4 chips, so 2 give 0.5. At level 2 the star row asks for 20, so 5 give 0.25.
  // Level 3 has no cost row, which gives 0, and level 4 is the highest, which fills the bar. These
  // fractions are exact as floats, so EXPECT_EQ can compare them.
  for (const Case& c : {Case{1, 2, 0.5f}, Case{2, 5, 0.25f}, Case{3, 5, 0}, Case{4, 5, 1}}) {
    card->RefreshData(Rose(c.Level, c.Chips));
    EXPECT_EQ(card->m_sliderLvChip->Value(), c.Part) << c.Level;
  }
}

TEST_F(PlantCardTest, AnUnownedPlantIsLockedAndShowsNoLevel) {
  Handle<PlantCardItem> card = Make<PlantCardItem>();
  // Nothing has made 102 active, so its record exists without being owned.
  card->RefreshData(Plants->GetPlantData(102));
  EXPECT_TRUE(card->m_goLock->Active());
  EXPECT_FALSE(card->m_goLevelGroup->Active());
  card->RefreshData(nullptr);
  EXPECT_EQ(card->m_go->Get<CanvasGroup>()->Alpha, 0);
  EXPECT_EQ(card->PlantID(), 102) << "it still holds the one before";
}

TEST_F(PlantCardTest, SlotsAreFilledFreeOrLocked) {
  Rose(1, 0);
  // Two slots are open: 101 fills the first, and 999, which has no row, stands in the second. The
  // third lies past the open ones.
  SetPlan({101, 999}, 2);
  Handle<PlantFightItemWeight> row = Make<PlantFightItemWeight>();
  row->Show(Plants);
  ASSERT_EQ(row->GetSlots().size(), 8u);
  EXPECT_EQ(row->GetSlots()[0]->GetPlantID(), 101);
  EXPECT_TRUE(row->GetSlots()[1]->m_btnAdd->GetNode()->Active()) << "an unknown plant leaves it free";
  EXPECT_TRUE(row->GetSlots()[2]->IsSeatLock());
  EXPECT_EQ(row->GetSlots()[2]->GetSlotId(), 2);

  // The limit of 1 locks the second slot, although the player has two open.
  row->Edit(Plants, {}, 1);
  EXPECT_TRUE(row->GetSlots()[1]->m_goLockState->Active()) << "no battle takes so many";
}

TEST_F(PlantCardTest, ATabIsReportedOnceUntilAnotherOneIsChosen) {
  using Attr = PlantAttrTypeTabWidget::Attr;
  Handle<PlantAttrTypeTabWidget> tabs = Make<PlantAttrTypeTabWidget>();
  std::vector<int32_t> chosen;
  tabs->Init(PlantAttrTypeTabWidget::Chosen::Fn(tabs.Get(),
                                                [&](Attr type) { chosen.push_back(static_cast<int32_t>(type)); }));
  auto tap = [&](size_t tab) {
    Run(0.5f);                                       // a tab takes no two taps at once
    Pointer::Tap(*tabs->m_go->Children()[tab + 1]);  // behind the template
  };
  // Attribute 1 has no icon and gets no tab, so tabs 0, 1 and 2 stand for 0, 51 and 54. The second
  // tap on 54 must report nothing.
  tap(0);
  tap(2);
  tap(2);
  EXPECT_EQ(chosen, (std::vector<int32_t>{0, 54}));
  tabs->SwithTargetType(static_cast<Attr>(51), false);
  tap(1);
  EXPECT_EQ(chosen.size(), 2u) << "chosen silently before";
}
}  // namespace
