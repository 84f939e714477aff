#include "config/rows/build.h"
#include "config/rows/goods.h"
#include "config/rows/param.h"
#include "config/rows/pet.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "config/rows/player_level.h"
#include "config/rows/title.h"
#include "config/tables/test_tables.h"
#include "game/player/current_player.h"
#include "game/player/own_money.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/role.h"
#include "ui/item/item_tip.h"
#include "ui/plant_item/comm_head_item.h"
#include "ui/plant_item/plant_cells.h"
#include "ui/plant_item/skill_item.h"
#include "ui/plant_item/star_row.h"
#include "ui/window/test_ui.h"
#include "ui/window/window_classes.h"

namespace {
struct PlantItemWindow : UIWindow, ShowsItem {
  void ShowItem(const ItemTipAsk&) override { ++Tips; }
  int Tips = 0;
};

struct PlantItems : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables s_tables;  // for the whole run, as the rows
    static const bool done = [] {
      s_tables.Add<ResDef::PlantConfig>("PlantID\tHeadIcon\tQuality\n4\ttomato\t5\n");
      s_tables.Add<ResDef::HeadConfig>("HeadID\tSex\tIcon\n1\t1\thero\n1\t2\theroine\n7\t2\tmage\n");
      s_tables.Add<ResDef::PetBaseConfig>("PetID\tQuality\n6\t4\n");
      s_tables.Add<ResDef::GoodsConfig>("ItemID\n900\n");
      s_tables.Add<ResDef::CurrencyTypeConfig>("CurrencyType\tItemId\n10\t900\n");
      s_tables.Add<ResDef::PetShowConfig>("PetID\tPetHeadIcon\n6\tcat\n");
      s_tables.Add<ResDef::StarQualityConfig>(
          "StarLevel\tStarQuality\tStarIcon\tStarGrayIcon\n0\t1\tstone\tstone\n7\t2\tstar\tstone\n");
      s_tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\nPlantStarShowNum\t5\n");
      s_tables.Add<ResDef::BuildConfig>("BuildID\tName\tIcon\n8\tFire\tfire\n9\tHelp\theart\n");
      Layouts::AddText("plant_item_test.ui", "window PlantItemWindow\n");
      return true;
    }();
    ASSERT_TRUE(done);
    Window = Mgr().ShowWindow<PlantItemWindow>();
  }
  Handle<PlantItemWindow> Window;
};

TEST_F(PlantItems, ShowTheStarsWithinTheirQuality) {
  uint32_t tapped = 0;
  Handle<CommHeadItem> head = Window->CreateWidgetByType<CommHeadItem>();
  head->SetClickAction(Delegate<void(uint32_t)>::Fn(this, [&](uint32_t id) { tapped = id; }));
  head->RefreshPlantData(4, 7);
  EXPECT_EQ(head->m_imgIcon->Shows.Name(), "tomato");
  EXPECT_EQ(head->m_tfStarNode->Children().size(), 2u);
  Run(0.5f);
  Pointer::Tap(*head->m_go);
  EXPECT_EQ(tapped, 4u);
  head->RefreshPetData(6, 3, 7, Delegate<void(uint32_t)>::Fn(this, [&](uint32_t id) { tapped = id; }));
  EXPECT_EQ(head->m_imgIcon->Shows.Name(), "cat");
  Pointer::Tap(*head->m_go);
  EXPECT_EQ(tapped, 6u);
}

TEST_F(PlantItems, PricesFollowWhatThePlayerHas) {
  SetCurPlayer(MakeRef<PlayerData>());
  const Handle<PlantUpLvCostItem> price = Window->CreateWidgetByType<PlantUpLvCostItem>();
  price->Show({.Currency = ResDef::CurrencyType::CURRENCY_XIUWEI, .Needed = 300, .InFull = true});
  const std::string poor = price->m_textCount->GetText();
  OwnMoney(static_cast<uint32_t>(ResDef::CurrencyType::CURRENCY_XIUWEI), 500);
  EXPECT_NE(price->m_textCount->GetText(), poor);

  WindowClasses().push_back({"ItemTipsUI", &ShowWindowClass<PlantItemWindow>});
  Run(0.5f);
  Pointer::Tap(*price->m_go);  // its middle, where the numbers are
  EXPECT_EQ(Window->Tips, 1);
  SetCurPlayer(nullptr);
}

TEST_F(PlantItems, AHeadOfSomebodyUnknownStandsForNobody) {
  int taps = 0;
  Handle<CommHeadItem> head = Window->CreateWidgetByType<CommHeadItem>();
  auto count = Delegate<void(uint32_t)>::Fn(this, [&](uint32_t) { ++taps; });
  head->RefreshPetData(6, 3, 7, count);
  head->RefreshPetData(99, 3, 7, count);
  EXPECT_EQ(head->CurPetID(), 0u);
  EXPECT_FALSE(head->m_imgIcon->Shows) << "the cat has gone";
  head->RefreshPlantData(4, 7);
  EXPECT_EQ(head->m_imgIcon->Shows.Name(), "tomato");
  EXPECT_FALSE(head->RefreshPlantData(99));
  EXPECT_FALSE(head->m_imgIcon->Shows);
  Run(0.5f);
  Pointer::Tap(*head->m_go);
  EXPECT_EQ(taps, 0);
}

TEST_F(PlantItems, NobodyIsWithoutAHead) {
  Handle<CommHeadItem> head = Window->CreateWidgetByType<CommHeadItem>();
  net::CSRoleBaseShowData role;
  role.Sex = 2;
  const std::pair<uint16_t, const char*> cases[] = {{0, "heroine"}, {7, "mage"}, {99, "heroine"}};
  for (auto [chosen, picture] : cases) {
    role.Head = chosen;
    head->SetIcon("");
    head->RefreshPlayerData(role);
    EXPECT_EQ(head->m_imgIcon->Shows.Name(), picture) << chosen;
  }
}

TEST_F(PlantItems, RowsShowTheStarsThatTheirPlaceAsksFor) {
  std::vector<Handle<StarItem>> stars;
  Handle<Node> row = Window->CreateWidgetByType<CommHeadItem>()->m_tfStarNode;
  using enum StarRow;
  for (auto [star, shown, count] : {std::tuple{0u, Lit, 0u},
                                    {0u, AtLeastOne, 1u},
                                    {0u, Five, 5u},
                                    {7u, Lit, 2u},
                                    {7u, AtLeastOne, 2u},
                                    {7u, Five, 5u},
                                    {99u, Five, 0u}}) {
    ShowStars(*Window, stars, row, star, shown);
    EXPECT_EQ(stars.size(), count) << star;
  }
}

TEST_F(PlantItems, StarsAppearOneAfterAnother) {
  auto row = PlantTables().GetStarQualityCfg(7);
  Handle<StarItem> star = Window->CreateWidgetByType<StarItem>();
  star->UpdateItem(row, true, 3, true);
  EXPECT_FALSE(star->Visible());
  EXPECT_EQ(star->m_go->Get<Image>()->Shows.Name(), "stone");
  Run(0.4f);
  EXPECT_TRUE(star->Visible());
}

TEST_F(PlantItems, SkillsTellWhatUnlocksThem) {
  Handle<SkillItem> skill = Window->CreateWidgetByType<SkillItem>();
  auto plant = MakeRef<PlantData>();
  plant->PlantLevel = 10;
  ResDef::PlantUnlockConfig row;
  row.PlantID = 4;
  row.Level = 10;
  row.UnlockBuildID = 8;
  skill->Init(plant, &row, false, true);
  EXPECT_EQ(skill->m_textDesc->GetText(), "Fire");
  EXPECT_FALSE(skill->m_goLock->ActiveSelf());
  row.Level = 11;
  row.UnlockBuildID = 77;
  row.UnlockHybridPlantID = 9;
  skill->Init(plant, &row, false, true);
  EXPECT_EQ(skill->Shown().Build->Name, "Help");
  EXPECT_TRUE(skill->m_goLock->ActiveSelf());
  row.UnlockBuildID = 0;
  row.UnlockPassiveBuildID = 9;
  skill->Init(plant, &row, false, true);
  EXPECT_TRUE(skill->Shown().IsPassive);
  row.UnlockBuildID = 8;  // a row with both shows the active one
  skill->Init(plant, &row, false, true);
  EXPECT_EQ(skill->Shown().Build->Name, "Fire");
  EXPECT_FALSE(skill->Shown().IsPassive);
  EXPECT_EQ(skill->PlantUnlockConfig()->PlantID, 4);
  skill->Init({&row, {}, 9, 8}, false, true, true);
  EXPECT_EQ(skill->Shown().Build->Name, "Fire");
  EXPECT_FALSE(skill->Shown().IsUnlock);
  EXPECT_FALSE(skill->Shown().IsPassive);
  skill->Init({&row, {}, 9, 9}, false, true, true);
  EXPECT_TRUE(skill->Shown().IsPassive);

  ResDef::PetSkillUnlockConfig petRow;
  petRow.BuildID = 8;
  petRow.UnlockStar = 3;
  for (auto [isActive, star, unlocks] : {std::tuple{true, 3u, true}, {true, 2u, false}, {false, 5u, false}}) {
    skill->InitPetSkill(isActive, star, &petRow, true);
    EXPECT_EQ(skill->m_textDesc->GetText() == "Fire", unlocks);
  }
  petRow.UnlockStar = 0;
  skill->InitPetSkill(false, 0, &petRow, true);
  EXPECT_EQ(skill->m_textDesc->GetText(), "Fire");
  EXPECT_TRUE(skill->m_goLock->ActiveSelf());
}
}  // namespace
