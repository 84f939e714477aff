/*
 * Tests the weapons, their windows and the gun attributes against small tables and a scripted
 * server. The tables are filled once for the suite, while each test starts with a new player and
 * with plants and weapons open. Tell plays the server's message about the one weapon, and a test
 * then reads the nodes of a window or the last request sent. The first Tell of a test counts as
 * the login, so only later ones can be celebrated.
 */
#include "config/rows/attribute.h"
#include "config/rows/build.h"
#include "config/rows/fashion.h"
#include "config/rows/function.h"
#include "config/rows/goods.h"
#include "config/rows/model.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "config/rows/plant_weapon.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "features/plants/weapons/attribute_sums.h"
#include "features/plants/weapons/weapon_windows.h"
#include "game/event/IPlantExcWeapon.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_data_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/test_items.h"
#include "game/player/plant_weapons/plant_exc_weapon_net_mgr.h"
#include "game/player/skins/player_fashion_data.h"
#include "proto/chapter_box.h"
#include "proto/fashion.h"
#include "proto/guide.h"
#include "proto/nature_call.h"
#include "ui/window/test_ui.h"

void InGame_plant_weapons();

namespace {
constexpr int32_t kRose = 101;

struct WeaponsTest : TestUI {
  static void SetUpTestSuite() {
    // Static, because the rows must outlive this function and serve every test of the suite.
    static TestTables tables;
    tables.Add<ResDef::PlantConfig>("PlantID\tPlantType\tName\n101\t1\tRose\n");
    // Weapon 9 belongs to plant 101, gives 10 by itself and ends at level 2 and star 1. Its waking
    // item has the weapon's own ID, and the row asks for 5 of them.
    tables.Add<ResDef::PlantExclusiveConfig>(
        "ID\tPlantID\tQuality\tStarLimit\tLevelLimit\tActiveItemID\tActiveItemCnt\tPlantAttr\tModelID\t"
        "ExtraAttrTarget\n9\t101\t4\t1\t2\t9\t5\t1,1,10\t7\t3\n");
    tables.Add<ResDef::FuncOpenConfig>("FuncID\n230\n");
    tables.Add<ResDef::ModelConfig>("ModelID\tModelFile\n7\twand\n");
    tables.Add<ResDef::PlantExclusiveStarConfig>("ID\tStar\tRoleAttr\n9\t0\t\n9\t1\t1,1,5\n");
    // Level 3 lies beyond the weapon's limit of 2. It is there so that a gain read past the limit
    // would show up in the texts.
    tables.Add<ResDef::PlantExclusiveLevelConfig>(
        "Level\tPlantAttr\tExtraAttr\n1\t1,1,1\t\n2\t1,1,3\t1,1,2\n3\t1,1,9\t\n");
    std::string levels = "Level\tNeedLevel\n", stars = "Star\tNeedStar\n";
    for (int32_t step = 1; step <= 30; ++step) {
      // Step 1 needs a sum of 2 levels and step 2 needs 9, so a single weapon on level 2 reaches
      // just the first. Thirty steps make the list long enough to scroll.
      levels += Format("{0}\t{1}\n", step, 7 * step - 5);
      stars += Format("{0}\t{1}\n", step, 2 * step);
    }
    tables.Add<ResDef::PlantExclusiveCollectLevel>(levels);
    tables.Add<ResDef::PlantExclusiveCollectStar>(stars);
    tables.Add<ResDef::StarQualityConfig>("StarLevel\tStarQuality\n0\t1\n1\t1\n");
    tables.Add<ResDef::AttrDataConfig>("AttrID\tAttrShowName\tIsShowPercent\n1\tAttack\t0\n13\tLuck\t1\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\n9\n");
    // Four guns of one type. Their rows below differ in whom the extra attribute is for and
    // whether it is a percentage, so that each kind of sum gets its own row in the window.
    tables.Add<ResDef::FashionConfig>(
        "FashionID\tFashionType\tMagicType\n21\t2\t0\n22\t2\t2\n23\t2\t3\n24\t2\t3\n");
    tables.Add<ResDef::FashionUpStarConfig>(
        "FashionID\tFashionStar\tBuildID\tImpactData\tExtraAttr\tExtraAttrTarget\n"
        "21\t1\t70\t1,1,5\t1,1,20\t3\n22\t1\t0\t1,1,8\t1,1,10\t3\n23\t1\t0\t\t13,1,0.125\t3\n"
        "24\t1\t0\t\t1,1,15\t1\n");
    tables.Add<ResDef::FashionSlotConfig>("SlotID\tType\tSlotSubID\tUnlockParam\n1\t2\t1\t1\n");
    tables.Add<ResDef::BuildConfig>("BuildID\tDesc\tDescVal\n70\tHits {0} times\t3\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/plants/weapons");
    // SetUp runs before each test, but the static makes the registration of the game parts happen
    // only once.
    static const bool done = [] {
      InGame_plant_weapons();
      for (auto& [name, entry] : GameParts<IUiController>::All()) entry.Instance().RegUIMessage();
      return true;
    }();
    ASSERT_TRUE(done);
    // A new player for each test, so that no level, item or skin is left over from the one before.
    SetCurPlayer(MakeRef<PlayerData>());
    PlantExcWeaponNetMgr::Instance().Init();
    FuncOpenMgr::Instance().Init();
    Open({ResDef::FuncType::FUNC_TYPE_PLANT, ResDef::FuncType::FUNC_TYPE_PLANT_EXCLUSIVE});
  }
  // The counter is also the index of the next free place, so the message's count and list stay in
  // step.
  void Open(std::initializer_list<ResDef::FuncType> functions) {
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    for (auto function : functions) {
      opened->FuncOpenedList[opened->FuncOpenedCnt++] = static_cast<uint32_t>(function);
    }
    Server.Receive(opened);
  }
  // Level 0 stands for a weapon that still sleeps. A second call plays the server's news after a
  // change.
  void Tell(int32_t level, int32_t star) {
    auto notify = MakeRef<net::CSNotifyPlantExclusiveData>();
    notify->ExclusiveCnt = 1;
    notify->ExclusiveList[0]->PlantID = kRose;
    notify->ExclusiveList[0]->ExclusiveLev = level;
    notify->ExclusiveList[0]->ExclusiveStar = star;
    Server.Receive(notify);
  }
  static void OwnItsItem() { OwnItem(9, 1); }
  // Joins the rows into one text, as in "RoseAttack 0 > 11; ". The arrow is left out when there is
  // no next value.
  static std::string Gains(PlantExcWeaponFosterType way) {
    std::string text;
    for (const AttrRowData& row :
         WeaponGains(*CurPlayer()->PlantExcWeaponDataMgr->GetPlantExcWeaponEntry(kRose), way))
      text += row.Name + " " + row.Value + (row.Next.empty() ? "" : " > " + row.Next) + "; ";
    return text;
  }
  // The window must be open, since its node is used without a test.
  static Node* Find(std::string_view window, std::string_view name) {
    return Mgr().GetUIWindowByType(window)->m_go->FindBelow(name);
  }
  ScriptedConnection Server;
};

// The base is 10, and the levels add 1 and 3, which makes 11 and 13. Level 1 has no extra
// attribute, so that row first appears on level 1, as the gain of level 2. On level 2 the arrows
// are gone although the table has a third level.
TEST_F(WeaponsTest, GrowByWhatTheNextLevelAdds) {
  Tell(0, 0);
  EXPECT_EQ(Gains(EXC_WEAPON_UP_LV), "RoseAttack 0 > 11; ");
  Tell(1, 0);
  EXPECT_EQ(Gains(EXC_WEAPON_UP_LV), "RoseAttack 11 > 13; id:21210046Attack 0 > 2; ") << "all plants'";
  Tell(2, 0);
  EXPECT_EQ(Gains(EXC_WEAPON_UP_LV), "RoseAttack 13; id:21210046Attack 2; ") << "that is its limit";
}

// Model 7 is in the model table, so the picture gives way to the figure, whose image bears the
// name of the model's file.
TEST_F(WeaponsTest, StandAsFiguresWhereTheyHaveOne) {
  Tell(1, 0);
  Mgr().ShowFullWindowAsync<PlantExcWeaponFosterUI>(
      [](Handle<PlantExcWeaponFosterUI> window) { window->InitUI(kRose); });
  EXPECT_FALSE(Find("PlantExcWeaponFosterUI", "m_imgIcon")->Active());
  EXPECT_EQ(Find("PlantExcWeaponFosterUI", "m_imgBody")->Get<Image>()->Shows.Name(), "wand");
}

// The weapon is one level below its limit, yet the request still carries 5: the page doesn't cut
// the count down.
TEST_F(WeaponsTest, FiveLevelsAreOneRequest) {
  Tell(1, 0);
  Mgr().ShowFullWindowAsync<PlantExcWeaponFosterUI>(
      [](Handle<PlantExcWeaponFosterUI> window) { window->InitUI(kRose); });
  Run(0.2f);
  Pointer::Tap(*Find("PlantExcWeaponFosterUI", "m_btnUp5"));
  ASSERT_TRUE(Server.Last<net::CSPlantExclusiveUpLevReq>());
  EXPECT_EQ(Server.Last<net::CSPlantExclusiveUpLevReq>()->UpCnt, 5u);
  // Stands in for the server's answer. On level 2 the limit is reached, so the upgrade part gives
  // way to the text for the highest level.
  Tell(2, 0);
  Run(0.1f);
  EXPECT_FALSE(Find("PlantExcWeaponFosterUI", "m_goUpgrade")->Active());
  EXPECT_TRUE(Find("PlantExcWeaponFosterUI", "m_textHighest")->Active());
}

// The row asks for 5 waking items, but a single piece of the weapon's own item is enough for the
// request to go out.
TEST_F(WeaponsTest, OneItemOfItsOwnWakesIt) {
  Tell(0, 0);
  OwnItsItem();
  Mgr().ShowFullWindowAsync<PlantExcWeaponFosterUI>(
      [](Handle<PlantExcWeaponFosterUI> window) { window->InitUI(kRose); });
  Run(0.2f);
  Pointer::Tap(*Find("PlantExcWeaponFosterUI", "m_btnActive"));
  EXPECT_TRUE(Server.Last<net::CSPlantExclusiveActiveReq>());
}

TEST_F(WeaponsTest, WhoOwnsItTooEarlyReadsFromWhichLevelOnItWakes) {
  // Forgets the functions opened in SetUp. Plants are opened again because the window has no pages
  // without them, while the weapons stay closed.
  FuncOpenMgr::Instance().OnRoleLogout();
  Open({ResDef::FuncType::FUNC_TYPE_PLANT});
  auto functions = MakeRef<net::CSNotifySysOpenCfg>();
  functions->CfgCnt = 1;
  // The row of the weapons' function. Its tip comes from the server's message, not from the table.
  functions->CfgList[0]->FuncID = 230;
  functions->CfgList[0]->NotOpenTipsDesc = "from 26 on";
  FuncOpenDataMgr::Instance().UpdateFuncOpenData(functions);
  // Catches the tips that would otherwise be shown to the player, so the test can read them.
  struct : IUiUpcalls {
    void ShowTipMsg(const std::string& text, TipSign) override { Said += text; }
    std::string Said;
  } tips;
  BaseClsTemplate<IUiUpcalls>::RegistImp(&tips);
  Tell(0, 0);
  OwnItsItem();
  Mgr().ShowFullWindowAsync<PlantExcWeaponFosterUI>(
      [](Handle<PlantExcWeaponFosterUI> window) { window->InitUI(kRose); });
  Run(0.2f);
  Pointer::Tap(*Find("PlantExcWeaponFosterUI", "m_btnActive"));
  // Unregistered before the test ends, because the receiver is a local object and would leave a
  // dangling pointer behind.
  BaseClsTemplate<IUiUpcalls>::RegistImp(nullptr);
  EXPECT_EQ(tips.Said, "from 26 on");
}

// The first message is the login and the second changes only the level, so neither opens the
// window. The third brings a star, which does.
TEST_F(WeaponsTest, NewsAreCelebratedButNotAtLogin) {
  Tell(1, 0);
  EXPECT_FALSE(Mgr().GetWindow<PlantExcWeaponUnlockUI>());
  Tell(2, 0);
  EXPECT_FALSE(Mgr().GetWindow<PlantExcWeaponUnlockUI>()) << "levels are no news";
  Tell(2, 1);
  ASSERT_TRUE(Mgr().GetWindow<PlantExcWeaponUnlockUI>());
  EXPECT_TRUE(Find("PlantExcWeaponUnlockUI", "m_goStars")->Active());
}

TEST_F(WeaponsTest, ANewWeaponIsSeenForSomeSeconds) {
  Tell(0, 0);
  // The request goes first, because the reply below answers it. The reply names the weapon's ID,
  // 9, and not the plant's.
  PlantExcWeaponNetMgr::Instance().HandlePlantExclusiveActiveReq(kRose);
  auto reply = MakeRef<net::CSPlantExclusiveActiveRes>();
  reply->ExclusiveID = 9;
  Server.Reply(reply);
  ASSERT_TRUE(Mgr().GetWindow<PlantExcActiveSucceedUI>());
  Run(1.1f);
  // After a bit more than a second the countdown stands at 8, and eight seconds later the window
  // has closed itself.
  EXPECT_EQ(Mgr().GetWindow<PlantExcActiveSucceedUI>()->m_textClose->GetText(), "id:21210025(8)");
  Run(8);
  EXPECT_FALSE(Mgr().GetWindow<PlantExcActiveSucceedUI>());
}

// The sum of all levels is 2. That is enough for step 1 but short of the 9 that step 2 needs, so
// only the first can be taken.
TEST_F(WeaponsTest, StepsOfTheCollectionWaitForTheirSum) {
  Tell(2, 0);
  Mgr().ShowWindowAsync<PlantExcCollectMainUI>();
  Run(0.2f);
  Node* steps = Find("PlantExcCollectMainUI", "Content");
  auto canTake = [&](size_t step) { return steps->Children()[step]->FindBelow("m_btnTake")->Active(); };
  EXPECT_TRUE(canTake(0));
  EXPECT_FALSE(canTake(1));
  Pointer::Tap(*steps->Children()[0]->FindBelow("m_btnTake"));
  EXPECT_TRUE(Server.Last<net::CSPlantExclusiveTotalLevelReq>());
}

TEST_F(WeaponsTest, TheCollectionBeginsWhereThePlayerIs) {
  Tell(2, 0);
  // With 12 steps taken the list should open around index 11, far enough down that index 0 is out
  // of sight.
  CurPlayer()->PlantExcWeaponDataMgr->CollectLevel = CurPlayer()->PlantExcWeaponDataMgr->CollectStar = 12;
  Mgr().ShowWindowAsync<PlantExcCollectMainUI>();
  // The list scrolls there only when a tab is first seen; then it stays where the player left it.
  for (const auto& [tab, page, isAtTop] : {std::tuple(1, "PlanExcCollectLevelPage", false),
                                           {2, "PlanExcCollectStarPage", false},
                                           {1, "PlanExcCollectLevelPage", true}}) {
    Run(0.2f);
    Pointer::Tap(*Find("PlantExcCollectMainUI", "m_tfTabNode")->Children()[static_cast<size_t>(tab)]);
    LoopListView& list = *Find("PlantExcCollectMainUI", page)->FindBelow("m_scrollSteps")->Get<LoopListView>();
    EXPECT_EQ(static_cast<bool>(list.GetShownItemByItemIndex(0)), isAtTop) << page;
    EXPECT_EQ(static_cast<bool>(list.GetShownItemByItemIndex(11)), !isAtTop) << page;
    // Scrolls to the top as a player would. The third round comes back to the level tab and must
    // find it there, not at step 12 again.
    list.MovePanelToItemIndex(0);
  }
}

TEST_F(WeaponsTest, GunsAddUpAndTellWhatThoseInSlotsCanDo) {
  auto skins = ProtoUtil::New<net::CSFashionData>();
  for (int32_t gun : {21, 22, 23, 24}) {
    // Counts the gun and takes its place in the list in one go.
    net::CSFashionEntry& entry = *skins->FashionList[static_cast<size_t>(skins->FashionCount++)];
    entry.FashionID = gun;
    entry.StarLevel = 1;
  }
  skins->SkillPlanCnt = 1;
  skins->SkillPlanList[0]->FashionType = 2;
  skins->SkillPlanList[0]->PlanID = 1;
  skins->SkillPlanList[0]->SlotTypeCnt = 1;
  skins->SkillPlanList[0]->SlotTypeList[0]->SlotID = 1;
  skins->SkillPlanList[0]->SlotTypeList[0]->SlotCnt = 1;
  // Only gun 21 is put into a slot. All four add to the sums, but the skill texts cover just the
  // one in the slot.
  skins->SkillPlanList[0]->SlotTypeList[0]->SlotList[0]->FashionID = 21;
  CurPlayer()->FashionData->UpdateFashionData(skins, false);
  Mgr().ShowWindowAsync<GunAttrDetailUI>(
      [](Handle<GunAttrDetailUI> window) { window->Init(GunAttrDetailUIType::GUN, 2); });
  auto read = [](std::string_view rows, std::string_view text, size_t row = 1) {
    return Find("GunAttrDetailUI", rows)->Children()[row]->FindBelow(text)->Get<Text>()->GetText();
  };
  // Guns 21 and 22 give 5 and 8, together 13. Their extras of 20 and 10 make 30 in the next row.
  // The 0.125 of gun 23 is shown as a percentage, and the 15 of gun 24 has another target, so it
  // isn't added to the 30.
  EXPECT_EQ(read("m_tfRows", "m_textValue"), "+13");
  EXPECT_EQ(read("m_tfRows", "m_textName", 2), "id:20290036Attack");
  EXPECT_EQ(read("m_tfRows", "m_textValue", 2), "+30") << "to plants, and no share";
  EXPECT_EQ(read("m_tfRows", "m_textValue", 3), "+12%");
  EXPECT_EQ(read("m_tfRows", "m_textName", 4), "id:20290034Attack") << "only to plants of water";
  EXPECT_EQ(read("m_tfRows", "m_textValue", 4), "+15");
  // The 3 comes from the DescVal of build 70, which gun 21 names in its star row, and fills the
  // gap in the text.
  EXPECT_EQ(read("m_tfSkills", "m_textDesc"), "Hits 3 times");
}
}  // namespace
