/*
 * Checks the look that UICommonCfg gives to game values: which colours and pictures it picks, and
 * what it changes on texts, images and buttons. Tests that need a node work on the Root of the
 * stage, and those that depend on game data fill a TestTables with tab-separated rows first. Many
 * walk a list of cases, chosen around the edges where a result changes or a fallback sets in. The
 * area type of the last test is global state, which it has to put back.
 */
#include "config/rows/equip.h"
#include "config/rows/text.h"
#include "config/tables/test_tables.h"
#include "core/package/base_config_info.h"
#include "engine/ui/contrast.h"
#include "engine/ui/image.h"
#include "engine/ui/test_stage.h"
#include "game/player/items/item_info.h"
#include "ui/style/house.h"
#include "ui/style/ui_common_cfg.h"

namespace {
using Style = TestStage;
using Cfg = UICommonCfg;

TEST_F(Style, ColoursAreReadFromHexadecimalTexts) {
  struct Case {
    const char* Text;
    Color Read;
  };
  // Z counts as 15, so ZZ reads like FF. Seven digits are too few for an alpha, so the last one is
  // ignored and the colour stays opaque; fewer than six give black.
  for (const Case& c : {Case{"FF000080", {255, 0, 0, 128}},
                        {"FF0000", {255, 0, 0, 255}},
                        {"ZZ0000", {255, 0, 0, 255}},
                        {"", {0, 0, 0, 255}},
                        {"FF00", {0, 0, 0, 255}},
                        {"ff00007", {255, 0, 0, 255}}}) {
    EXPECT_EQ(Cfg::ParseColor(c.Text), c.Read) << c.Text;
  }
  // Offset 7 skips six digits and the slash, which is how the second of two colours is read: 10,
  // 20 and 30 in hexadecimal are 16, 32 and 48.
  EXPECT_EQ(Cfg::ParseColor("000000/102030", 7), (Color{16, 32, 48, 255}));
  EXPECT_EQ(ReadColor("#102030"), "102030"_rgb);
  EXPECT_EQ(ReadColor("pale", House::Quiet), House::Quiet.Paper);
  // Only opening tags with a hexadecimal colour are removed, but closing tags go in both cases, so
  // the tag with the named colour stays behind alone.
  EXPECT_EQ(Cfg::RemoveColorFormat("a<color=#12abEF>b</color><color=red>c</color>"), "ab<color=red>c");
}

TEST_F(Style, ColoursThatCannotBeReadGiveWayToTheHouses) {
  Text& text = Root->Add<Text>();
  struct Case {
    float Outline;
    Color Wanted, Shown;
  };
  // The replacement depends on the outline: Paper without one, Dark with one. A colour that can be
  // read is left as it is.
  for (const Case& c : {Case{0, "e9424a"_rgb, House::Missing.Paper},
                        {0, "a01020"_rgb, "a01020"_rgb},
                        {2, "e9424a"_rgb, House::Missing.Dark},
                        {2, "ffc0c0"_rgb, "ffc0c0"_rgb},
                        {2, kNoColor, House::Missing.Dark}}) {
    text.OutlineWidth = c.Outline;
    EXPECT_EQ(Readable(text, c.Wanted, House::Missing), c.Shown) << c.Outline << ColorCode(c.Wanted);
  }
  // Each house colour has a tone for light ground and one for dark ground, so each tone is
  // measured against its own ground.
  for (const HouseColor& color : {House::Enough, House::Missing, House::Done, House::Quiet, House::Ink}) {
    EXPECT_GE(Contrast(color.Paper, "fff8e7"_rgb), 4.5f) << ColorCode(color.Paper);
    EXPECT_GE(Contrast(color.Dark, "3a2a4d"_rgb), 4.5f) << ColorCode(color.Dark);
  }
}

TEST_F(Style, NamesOfTheBestQualityMayHaveOneColour) {
  TestTables tables;
  // The colour of the rainbow has no slash here, so the one colour has to serve for both ends of
  // the gradient.
  tables.Add<ResDef::TextConfig>("ID\tArgNum\tContent\n20000007\t0\tE0559E\n20000006\t0\t5B5B5B\n");
  Text& text = Root->Add<Text>();
  Cfg::SetTextQualityColor(&text, COLOR_CAI, false);
  ASSERT_TRUE(text.Gradient);
  EXPECT_EQ(text.Gradient->TopLeft, "e0559e"_rgb);
  EXPECT_EQ(text.Gradient->BottomLeft, "e0559e"_rgb);
  // The same text is used again on purpose: the gradient of the rainbow has to go before the plain
  // tint can show.
  Cfg::SetTextQualityColor(&text, COLOR_RED, false);
  EXPECT_FALSE(text.Gradient);
  EXPECT_EQ(text.Tint, "5b5b5b"_rgb);
}

TEST_F(Style, PicturesFollowQualitiesAndRanks) {
  struct Case {
    std::string Given, Expected;
  };
  for (const Case& c : {
           // The big frames show the cap: 5 - 2 = 3 gives pz_D3, while 7 - 2 = 5 is cut to pz_D4.
           Case{Cfg::GetItemQualityImgName(0), "ty_qualtiyframe_empty"},
           {Cfg::GetItemQualityImgName(7), "pz_A7"},
           {Cfg::GetItemQualityImgName(9), "pz_A1"},
           {Cfg::GetPlantQualityImgName(7, true), "pz_D4"},
           {Cfg::GetPlantQualityImgName(5, true), "pz_D3"},
           {Cfg::GetPlantQualityImgName(0, false), "pz_A1"},
           {Cfg::GetPlantQualityImgName(8, false), "pz_B2"},
           {Cfg::GetPlantQualityFrameImgName(6, false), "pz_B6"},
           {Cfg::GetHybridPlantQualityImgNameK(6), "pz_K4"},
           {Cfg::GetBuildQualityNameBgImg(4), "fight_pz_A2_title"},
           {Cfg::GetBianShenQualityFrameImgName(7), "pz_H1"},
           {Cfg::GetEquipTipsQualityImgName(9), "pz_C5"},
           {Cfg::GetNatureCallQualityBGImgName(-1), "scy_icon_sp"},
           {Cfg::GetRankIcon(1), "pz_G2_3"},
           {Cfg::GetRankIcon(4), "pz_G1_4"},
           {Cfg::GetCommonButtonLargeIconName(CommonButtonColor::ORANGE), "ty_btn_A1"},
           {Cfg::GetCommonButtonLargeIconName(CommonButtonColor::BROWN), ""},
           {Cfg::GetPlantAttrTabBgImgNameBySkillMagicType(0), "plant_sx_quanbu01"},
           {Cfg::GetFashionAttrTypImgName(4), "yj_gmsx_06"},
           {Cfg::GetQualityName(0) + Cfg::GetQualityName(8), ""},
       }) {
    EXPECT_EQ(c.Given, c.Expected);
  }
  // The own row is white in spite of rank 2, and a default Color is that same opaque white.
  EXPECT_EQ(Cfg::GetRankColor(2, true), Color());
  EXPECT_EQ(Cfg::GetRankColor(5, false), Color::Hex(0x784D20));
}

TEST_F(Style, EquipmentShowsTheSuitOfItsStars) {
  TestTables tables;
  tables.Add<ResDef::EquipConfig>("ItemID\tType\n3001\t1\n");
  tables.Add<ResDef::EquipUpStarLvConfig>("EquipType\tStarLv\n1\t12\n");
  // Suits wake at 4, 8 and 12 stars. With 8 stars the second has just woken and is still the one
  // shown without flags, while the next is already the third. 13 stars are past the last suit, so
  // there is no next one.
  tables.Add<ResDef::EquipStarLvSuitConfig>("SuitStarLv\tIcon\n4\tfirst\n8\tsecond\n12\tthird\n");
  struct {
    uint32_t Star;
    const char *Towards, *Woken, *Next;
  } cases[] = {{0, "role_icon_jx_1", "role_icon_jx_1", "role_icon_jx_1"},
               {3, "first", "role_icon_jx_1", "first"},
               {5, "second", "first", "second"},
               {8, "second", "second", "third"},
               {13, "common_star_wuse", "third", "role_icon_jx_1"}};
  for (auto& each : cases) {
    auto hat = MakeRef<ItemInfo>();
    hat->UpdateData(3001, 1, 1);
    hat->m_equipStarLv = each.Star;
    EXPECT_EQ(Cfg::GetEquipStarImageName(hat), each.Towards) << each.Star;
    EXPECT_EQ(Cfg::GetEquipStarImageName(hat, true), each.Woken) << each.Star;
    EXPECT_EQ(Cfg::GetEquipStarImageName(hat, false, true), each.Next) << each.Star;
  }
  EXPECT_EQ(Cfg::GetEquipStarImageName(nullptr), "role_icon_jx_1");
}

TEST_F(Style, BarsRiseThroughTheirThresholds) {
  const int32_t steps[] = {10, 20, 40};
  // Three segments fill a third each. 30 has passed 10 and 20 and stands halfway from 20 to 40, so
  // 2.5 of 3 are full.
  EXPECT_FLOAT_EQ(Cfg::GetSliderProgressValue(30, steps), 2.5f / 3);
  EXPECT_EQ(Cfg::GetSliderProgressValue(0, steps), 0);
  EXPECT_EQ(Cfg::GetSliderProgressValue(41, steps), 1);
  EXPECT_EQ(Cfg::GetSliderProgressValue(5, {}), 0);
  // A first threshold of 0 makes a segment without length, and a value of 0 must still leave the
  // bar empty.
  const int32_t fromZero[] = {0, 10};
  EXPECT_EQ(Cfg::GetSliderProgressValue(0, fromZero), 0);
}

TEST_F(Style, GrayButtonsHaveGrayTexts) {
  Node* button = new Node("Button", Root);
  Text& name = (new Node("Name", button))->Add<Text>();
  Text& price = (new Node("Price", button))->Add<Text>();
  price.GetNode()->Add<IgnoreIsGray>();
  price.Tint = Color::Hex(0x112233);
  Image& picture = button->Add<Image>();
  // The given white letters don't count while the button is gray, so the name takes the text
  // colour of GREY. The price is marked with IgnoreIsGray and keeps its own.
  Cfg::SetBtnGrayFormat(button, true, CommonButtonColor::YELLOW, "ffffff"_rgb);
  EXPECT_EQ(name.Tint, Color::Hex(0x5a5a5a));
  EXPECT_EQ(price.Tint, Color::Hex(0x112233));
  EXPECT_EQ(picture.Colors.Gray, 1);
  Cfg::SetBtnGrayFormat(button, false, CommonButtonColor::YELLOW, "ffffff"_rgb);
  EXPECT_EQ(name.Tint, Color());
  EXPECT_EQ(picture.Colors.Gray, 0);
}

TEST_F(Style, OnlyEnglishTextsAreMadeToFit) {
  Text& text = Root->Add<Text>();
  text.Size = 30;
  // Nothing happens yet, as the area isn't an English one; the same call works after the switch
  // below.
  Cfg::SetAreaTypeFontSize(&text, 20);
  EXPECT_EQ(text.Size, 30);
  BaseConfigInfo::LocalAreaType = LocalAreaType::US;
  Cfg::SetAreaTypeFit(&text, true, true);
  Cfg::SetAreaTypeFontSize(&text, 20);
  EXPECT_EQ(text.Size, 20);
  EXPECT_EQ(text.SmallestSize, 10);
  // The area type is static and would otherwise carry over into tests that run later in the same
  // process.
  BaseConfigInfo::LocalAreaType = LocalAreaType::CN;
}
}  // namespace
