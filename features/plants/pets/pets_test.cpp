#include "config/rows/attribute.h"
#include "config/rows/goods.h"
#include "config/rows/param.h"
#include "config/rows/pet.h"
#include "config/rows/plant_display.h"
#include "config/rows/shop.h"
#include "config/tables/test_tables.h"
#include "engine/ui/camera.h"
#include "features/plants/pets/pet_windows.h"
#include "game/event/IPetUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/test_items.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/pets/pet_net_mgr.h"
#include "proto/pet.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_pets();

namespace {
constexpr uint32_t kDog = 1, kCat = 2;

struct PetsTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::PetBaseConfig>(
        "PetID\tPetName\tQuality\tActiveItemID\tActiveItemCnt\tInitImpactData\n1\tDog\t3\t7\t5\t1,1,"
        "40\n2\tCat\t4\t7\t5\t1,1,60\n");
    tables.Add<ResDef::PetShowConfig>("PetID\n1\n2\n");
    tables.Add<ResDef::PetUpLevelConfig>(
        "PetID\tLevel\tGrowthRatioType\tGrowImpactData\n1\t1\t1\t1,1,10\n2\t1\t1\t1,1,10\n");
    tables.Add<ResDef::PetLvUpMultiplyingConfig>("Level\tGrowthRatioVal\n1\t1 1 1 1\n2\t1 1 1 1\n3\t1 1 1 1\n");
    tables.Add<ResDef::PetLvUpCostConfig>(
        "Level\tIsBreak\tCostItem.ItemID\tCostItem.ItemCnt\n1\t0\t7\t3\n2\t1\t7\t4\n3\t0\t7\t1\n");
    tables.Add<ResDef::PetUpStarConfig>(
        "PetID\tStar\tLvLimit\tConversionRate\tImpactData\n1\t0\t2\t0.2\t\n1\t1\t5\t0.25\t1,1,20\n2\t0\t5\t0."
        "1\t\n");
    tables.Add<ResDef::StarQualityConfig>("StarLevel\tStarQuality\n0\t1\n1\t1\n");
    tables.Add<ResDef::AttrDataConfig>("AttrID\tAttrShowName\n1\tAttack\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\n7\n");
    tables.Add<ResDef::LadderPriceConfig>("PriceID\tNum\tCurrencyType\tCurrencyNum\n4\t1\t3\t20\n");
    tables.Add<ResDef::FuncParamConfig>(
        "FuncID\tFuncVal\nPetResetReturnRadio\t0.5\nPetResetPriceID\t4\nPetResetFreeCnt\t3\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/plants/pets");
    static const bool done = [] {
      InGame_pets();
      for (auto& [name, entry] : GameParts<IUiController>::All()) entry.Instance().RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    PetNetMgr::Instance().Init();
  }
  void TearDown() override {
    PetDataMgr::Instance().OnRoleLogout();
    TestUI::TearDown();
  }

  void Tell(uint32_t level, uint32_t star, int32_t resets = 0) {
    auto notify = MakeRef<net::CSNotifyPetData>();
    notify->PetResetCnt = resets;
    notify->PetCnt = 1;
    notify->PetList[0]->PetID = kDog;
    notify->PetList[0]->Level = level;
    notify->PetList[0]->Star = star;
    Server.Receive(notify);
  }
  static Ref<PetData> Pet(uint32_t id) { return PetDataMgr::Instance().GetPetData(id); }
  static void Open(uint32_t pet) {
    OpenFullWindow("PetFosterMainUI", {static_cast<int32_t>(pet)});
    Run(0.2f);
  }
  static Node* Find(std::string_view window, std::string_view name) {
    return Mgr().GetUIWindowByType(window)->m_go->FindBelow(name);
  }
  static bool Sees(std::string_view name) { return Find("PetFosterMainUI", name)->Active(); }
  ScriptedConnection Server;
};

TEST_F(PetsTest, ThePageOffersALevelOrLeadsToTheStar) {
  struct Case {
    uint32_t Pet, Level, Star;
    bool CanPay, NeedsStar, IsHighest, IsMissing;
  };
  for (const Case& c :
       {Case{kDog, 1, 0, true, false, false, false}, Case{kDog, 2, 0, false, true, false, false},
        Case{kDog, 3, 1, false, false, true, false}, Case{kCat, 1, 0, false, false, false, true}}) {
    Tell(c.Level, c.Star);
    Open(c.Pet);
    EXPECT_EQ(Sees("m_btnUp"), c.CanPay) << c.Level;
    EXPECT_EQ(Sees("m_btnToStar"), c.NeedsStar) << c.Level;
    EXPECT_EQ(Sees("m_textHighest"), c.IsHighest) << c.Level;
    EXPECT_EQ(Sees("m_btnActive"), c.IsMissing) << c.Level;
  }
}

TEST_F(PetsTest, WhoStillTapsForLevelsPaysForNoStar) {
  Tell(2, 0);
  Open(kDog);
  Pointer::Tap(*Find("PetFosterMainUI", "m_btnToStar"));
  Run(0.7f);
  const Node& up = *Find("PetFosterMainUI", "m_btnUp");
  EXPECT_TRUE(Pointer::IsTooNew(up, MiddleOnScreen(up)));
  Run(0.7f);
  EXPECT_FALSE(Pointer::IsTooNew(up, MiddleOnScreen(up)));
}

TEST_F(PetsTest, WhoHasWokenAPetWakesNoOtherByTheNextTap) {
  OwnItem(7, 10);
  auto pets = MakeRef<net::CSNotifyPetData>();
  Server.Receive(pets);
  OpenFullWindow("PetMainUI");
  Run(0.2f);
  const Node& wake = *Find("PetMainUI", "Cards")->Children()[1]->FindBelow("m_btnCanActive");
  Pointer::Tap(wake);
  pets->PetCnt = 1;
  pets->PetList[0]->PetID = kCat;
  pets->PetList[0]->Level = 1;
  Server.Receive(pets);
  Run(0.7f);
  EXPECT_TRUE(Pointer::IsTooNew(wake, MiddleOnScreen(wake))) << "the dog has come there";
  Run(0.7f);
  EXPECT_FALSE(Pointer::IsTooNew(wake, MiddleOnScreen(wake)));
}

TEST_F(PetsTest, ArrowsGoOnFromThePetsNewPlace) {
  Tell(1, 0);
  Open(kCat);
  EXPECT_TRUE(Sees("m_btnLast")) << "the dog is there already";
  EXPECT_FALSE(Sees("m_btnNext"));
  auto notify = MakeRef<net::CSNotifyPetData>();
  notify->PetCnt = 1;
  notify->PetList[0]->PetID = kCat;
  notify->PetList[0]->Level = 1;
  Server.Receive(notify);
  Run(0.1f);
  EXPECT_FALSE(Sees("m_btnLast")) << "the better pet stands first";
  EXPECT_TRUE(Sees("m_btnNext"));
}

TEST_F(PetsTest, TheListShowsWhoFightsUsuallyWhateverTheLineUpShows) {
  Tell(1, 0);
  OpenFullWindow("PetMainUI");
  PetDataMgr::Instance().ChangeFightPlan(4);
  auto notify = MakeRef<net::CSNotifyPetBattleData>();
  for (auto [plan, pet] : {std::pair{1u, kDog}, {4u, kCat}}) {
    net::CSPetPlanEntry& entry = *notify->PlanList[notify->PlanCnt++];
    entry.Plan = static_cast<uint8_t>(plan);
    entry.PetCnt = 1;
    entry.PetList[0]->SlotID = 1;
    entry.PetList[0]->PetID = pet;
  }
  Server.Receive(notify);
  Run(0.1f);
  Node* slot = Find("PetMainUI", "m_tfFightPets")->Children()[1];  // the first child is the template
  EXPECT_EQ(slot->FindBelow("m_textName")->Get<Text>()->GetText(), "Dog");
  EXPECT_TRUE(slot->FindBelow("m_imgModel")->Active()) << "it has no figure";
}

TEST_F(PetsTest, ANewStarIsTheSameStepWhicheverMessageComesFirst) {
  for (const bool isDataFirst : {false, true}) {
    Tell(2, 0);
    PetNetMgr::Instance().PetUpStarReq(kDog);
    if (isDataFirst) Tell(2, 1);
    auto reply = MakeRef<net::CSPetUpStarRes>();
    reply->PetID = kDog;
    Server.Reply(reply);
    Node* attack = Find("PetUpStarSucceedUI", "m_tfAttrs")->Children()[2];  // behind the template and the share
    EXPECT_EQ(attack->FindBelow("m_textValue")->Get<Text>()->GetText(), "60") << isDataFirst;
    EXPECT_TRUE(attack->FindBelow("m_textNext")->Active()) << isDataFirst;
    EXPECT_TRUE(Find("PetUpStarSucceedUI", "m_imgIcon")->Active()) << "it has no figure";
    Mgr().CloseWindow("PetUpStarSucceedUI");
  }
}

TEST_F(PetsTest, StarsAddToTheShareAndToItsOwn) {
  Tell(2, 0);
  List<PetGain> gains = PetGains(*Pet(kDog), PET_UP_STAR, "Own ");
  ASSERT_EQ(gains.Count(), 2);
  EXPECT_TRUE(gains[0].IsShare);
  EXPECT_FLOAT_EQ(gains[0].Now, 0.2f);
  EXPECT_FLOAT_EQ(*gains[0].Next, 0.25f);
  EXPECT_FLOAT_EQ(*gains[1].Next - gains[1].Now, 20);
}

TEST_F(PetsTest, AShareOfTheLevelsComesBack) {
  auto reset = [this](uint32_t level, int32_t resets) {
    Tell(level, 0, resets);
    Mgr().ShowWindowAsync<ResetPetLevelUI>([](Handle<ResetPetLevelUI> window) { window->Init(Pet(kDog)); });
    Run(0.1f);
  };
  reset(3, 1);
  Node* rewards = Find("ResetPetLevelUI", "m_tfRewards");
  ASSERT_EQ(rewards->Children().size(), 2u) << "the template and the item";
  EXPECT_EQ(rewards->Children()[1]->FindBelow("m_textNum")->Get<Text>()->GetText(), "3") << "half of 3 + 4";
  EXPECT_FALSE(Find("ResetPetLevelUI", "m_itemCost")->Active()) << "two are still free";

  Pointer::Tap(*Find("ResetPetLevelUI", "m_btnReset"));
  EXPECT_TRUE(Server.Last<net::CSPetResetReq>());
  GameEvent::Get<IPetUI>().ResetPetLevelSucceed();
  Run(0.5f);
  EXPECT_FALSE(Mgr().GetWindow<ResetPetLevelUI>());
  reset(3, 3);
  EXPECT_TRUE(Find("ResetPetLevelUI", "m_itemCost")->Active());
  Tell(3, 0, 0);
  EXPECT_FALSE(Find("ResetPetLevelUI", "m_itemCost")->Active()) << "a new day has begun";
  Tell(1, 0, 1);
  EXPECT_FALSE(Mgr().GetWindowIsShow<ResetPetLevelUI>()) << "the answer to a reset may come too late";
}

// Who has reset one pet after another for free sees first that the next one costs something. Then he knows it.
TEST_F(PetsTest, TheFirstResetWithAPriceWaitsUntilItIsSeen) {
  const auto takesNoTap = [] {
    const Node& button = *Find("ResetPetLevelUI", "m_btnReset");
    return Pointer::IsTooNew(button, MiddleOnScreen(button));
  };
  for (const int32_t done : {2, 3, 4}) {
    Tell(3, 0, done);
    Mgr().ShowWindowAsync<ResetPetLevelUI>([](Handle<ResetPetLevelUI> window) { window->Init(Pet(kDog)); });
    Run(0.7f);
    EXPECT_EQ(takesNoTap(), done == 3) << done;
    Tell(3, 0, done);  // news of another pet
    Run(0.7f);
    EXPECT_FALSE(takesNoTap()) << done;
    Mgr().CloseWindow("ResetPetLevelUI");
    Run(0.5f);
  }
}
}  // namespace
