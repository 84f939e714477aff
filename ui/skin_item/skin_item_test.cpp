#include "config/rows/build.h"
#include "config/rows/fashion.h"
#include "config/rows/param.h"
#include "config/rows/plant_display.h"
#include "config/tables/test_tables.h"
#include "game/player/current_player.h"
#include "ui/skin_item/fashion_card_item.h"
#include "ui/skin_item/skin_skills.h"
#include "ui/window/test_ui.h"
#include "ui/window/window_classes.h"

// Registered under the name of the window that a tap should open. Asked is static, so a test can
// read it without holding the window, and it keeps its value after the window closes.
struct FashionSkillOverviewUI : UIWindow {
  static inline std::vector<int32_t> Asked;
  void OnAsked(const std::vector<int32_t>& numbers) override { Asked = numbers; }
};

namespace {
struct SkinWindow : UIWindow {};

struct SkinItemTest : TestUI {
  static void SetUpTestSuite() {
    // Static, so the rows outlive this function and serve all the tests of the suite.
    static TestTables tables;
    Layouts::AddText("skin_item_test.ui", "window SkinWindow\nwindow FashionSkillOverviewUI\n");
    RegisterWindows<FashionSkillOverviewUI>();
    // Weapon 21 is the default one, and build 70 stands for a weapon that names no build.
    tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\nDefaultGunFashionID\t21\nDefaultWeaponBuildID\t70\n");
    // Skin 2 is of type 1, the others are of type 2. Only 23 has a build of its own.
    tables.Add<ResDef::FashionConfig>("FashionID\tFashionType\tBuildID\n2\t1\t0\n21\t2\t0\n22\t2\t0\n23\t2\t71\n");
    // At star 1 weapon 22 has two builds, 72 and 73, while 23 has a row without any.
    tables.Add<ResDef::FashionUpStarConfig>(
        "FashionID\tFashionStar\tBuildID\tExcBuildID\n22\t1\t72\t73\n23\t1\t0\t0\n");
    tables.Add<ResDef::BuildConfig>("BuildID\tName\n70\tArrow\n71\tStone\n72\tHelp\n73\tOwn\n");
    std::string stars = "StarLevel\tStarIcon\n0\toff\n";
    // Fifteen icons make three qualities of five; row 0 above is the dark star.
    for (int32_t i = 1; i <= 15; ++i) stars += Format("{0}\ts{0}\n", i);
    tables.Add<ResDef::StarQualityConfig>(stars);
  }
  void SetUp() override {
    TestUI::SetUp();
    SetCurPlayer(MakeRef<PlayerData>());
    // A role id other than 5 therefore counts as another player.
    CurPlayer()->roleid = 5;
  }
  template <class T>
  static Handle<T> Make() {
    return Mgr().ShowWindow<SkinWindow>()->CreateWidgetByType<T>();
  }
  // An active skin is also worn and has one star; an inactive one has none.
  static Ref<FashionInfo> Skin(uint32_t id, bool isActive) {
    auto skin = MakeRef<FashionInfo>();
    skin->UpdateInfo(
        {.m_fashionID = id, .m_isWearing = isActive, .m_isActive = isActive, .m_fashionStar = isActive});
    return skin;
  }
};

TEST_F(SkinItemTest, EachFiveStarsBeginANewQuality) {
  struct Case {
    uint32_t Star;
    bool IsActive;
    const char* Shown;
  };
  Handle<FashionStarNode> row = Make<FashionStarNode>();
  // 5 and 10 are full rows, 7 and 11 begin a new quality. 0 looks like 5, and an inactive skin
  // stays dark whatever its stars.
  for (const Case& c : {Case{7, true, "s6 s7 off off off "}, Case{10, true, "s6 s7 s8 s9 s10 "},
                        Case{5, true, "s1 s2 s3 s4 s5 "}, Case{0, true, "s1 s2 s3 s4 s5 "},
                        Case{11, true, "s11 off off off off "}, Case{7, false, "off off off off off "}}) {
    row->RefreshStar(c.Star, c.IsActive);
    std::string shown;
    for (const Image* star : row->m_go->GetAll<Image>(false)) shown += star->Shows.Name() + " ";
    EXPECT_EQ(shown, c.Shown) << c.Star;
  }
}

TEST_F(SkinItemTest, SomebodyElsesCardHasNoMarks) {
  Handle<FashionCardItem> card = Make<FashionCardItem>();
  card->Refresh(Skin(2, true));
  EXPECT_TRUE(card->m_goWear->Active());
  card->Refresh(Skin(2, false));
  EXPECT_TRUE(card->m_goLock->Active());
  // The same inactive skin as before, so the lock goes away only because role 6 isn't the player.
  card->Refresh(Skin(2, false), RoleBodyType::ROLE_BODY_MALE, 6);
  EXPECT_FALSE(card->m_goLock->Active());
  // 21 is the default weapon from the tables, which carries no stars.
  card->Refresh(Skin(21, true));
  EXPECT_FALSE(card->m_itemStarNode->Active()) << "everybody has that weapon";
}

TEST_F(SkinItemTest, AWeaponWithoutASkillShowsWhatItDoesByItself) {
  Handle<WeaponSkinPageSkillWidget> skills = Make<WeaponSkinPageSkillWidget>();
  struct Case {
    uint32_t Weapon;
    const char* Shown;
  };
  // 21 names no build and falls back to 70, "Arrow"; 23 shows its own build 71, "Stone".
  for (const Case& c : {Case{21, "Arrow"}, Case{23, "Stone"}}) {
    skills->InitWidget(Skin(c.Weapon, true));
    EXPECT_TRUE(skills->m_goDefault->Active());
    EXPECT_EQ(skills->m_textDefaultSkillName->GetText(), c.Shown);
  }
  skills->InitWidget(Skin(22, true));
  EXPECT_TRUE(skills->m_goNormal->Active());
  // "Own" is build 73, from the ExcBuildID column, so this widget must not show 72, "Help".
  EXPECT_EQ(skills->m_itemSkillWidget->Find("Head/m_textSkillName")->Get<Text>()->GetText(), "Own");
}

TEST_F(SkinItemTest, ATapOnASkillOfAWeaponTellsMoreOfThatOne) {
  Handle<WeaponSkinPageSkillWidget> skills = Make<WeaponSkinPageSkillWidget>();
  skills->InitWidget(Skin(22, true));
  Pointer::Tap(*skills->m_itemSkillWidget->FindBelow("Words"));
  // The skin comes first; the other two numbers tell which of the two skills was tapped.
  EXPECT_EQ(FashionSkillOverviewUI::Asked, (std::vector<int32_t>{22, 1, 0}));
  // Closed so that the second tap has to open the window anew. The two expected lists differ, so
  // numbers left from the first tap can't pass the second check.
  Mgr().CloseWindow("FashionSkillOverviewUI");
  Pointer::Tap(*skills->m_btnSkillItem->GetNode());
  EXPECT_EQ(FashionSkillOverviewUI::Asked, (std::vector<int32_t>{22, 0, 1}));
}
}  // namespace
