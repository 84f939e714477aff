/*
 * Tests the gear tips against small tables of their own and reads the results from the nodes on
 * the screen. The tables and the window registration are set up once, while SetUp gives every test
 * a new player, so nothing worn carries over. Piece builds a piece that matches the table rows,
 * Wear copies it into a place of a player, and Read turns the visible rows into one string. Some
 * tests call UpdatePage on a page directly, the others go through ShowItemTip and look at the
 * window that opens.
 */
#include "features/role/gear_tips/gear_tips.h"

#include "config/rows/attribute.h"
#include "config/rows/effect.h"
#include "config/rows/equip.h"
#include "config/tables/test_tables.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/other_player_data.h"
#include "proto/item.h"
#include "ui/window/test_ui.h"

void InGame_gear_tips();

namespace {
using enum ResDef::EquipPosDefine;
constexpr uint32_t kHat = 51, kCrown = 52;

// A hat for itself, and a crown of a suit; their numbers are chosen so that each part of a sum shows.
struct GearTips : TestUI {
  static void SetUpTestSuite() {
    // Static, so the tables stay alive for as long as the tests that look things up in them.
    static TestTables tables;
    // Both pieces have Type 1 and so go to the same place. The hat has no suit but an attribute
    // library and two holes; the crown has suit 2 and neither of the others.
    tables.Add<ResDef::EquipConfig>(
        "ItemID\tNameTextId\tPinJie\tType\tImpactData\tSuitID\tExtraAttrLibID\tOpenHoleList\n"
        "51\tHat\t2\t1\t1,1,100\t0\t7\t0,1 4,2\n52\tCrown\t3\t1\t1,1,200\t2\t0\t\n");
    // The row fits the quality 5 and prefix 1 that Piece sets. Its LevelParam raises the hat's 100
    // by half, to 150.
    tables.Add<ResDef::EquipPrefixParamConfig>(
        "Quality\tPrefix\tPrefixNameTextId\tLevelParam\tAttachAttrParam\n5\t1\tFine\t0.5\t1\n");
    tables.Add<ResDef::EquipUpLevelConfig>("Type\tLevel\tImpactData\n1\t3\t1,1,7\n");
    // Four stars add a quarter of the plain 100, not of the raised 150: 150 + 25 = 175. The 30 in
    // ImpactData is in neither sum that the tests read.
    tables.Add<ResDef::EquipUpStarLvConfig>("EquipType\tStarLv\tAttrAddRate\tImpactData\n1\t4\t0.25\t1,1,30\n");
    // Two steps, at 2 and at 4 pieces, so that two worn pieces reach the first and miss the
    // second.
    tables.Add<ResDef::EquipSuitConfig>(
        "SuitID\tSuitNameTextId\tSuitActiveList.0.Num\tSuitActiveList.0.ImpactData\tSuitActiveList.1.Num\t"
        "SuitActiveList.1.ImpactData\n2\tGarden\t2\t1,1,20\t4\t2,1,0.5\n");
    tables.Add<ResDef::ExtraAttrCfg>("PlanID\tAttrIdx\n7\t3\n");
    tables.Add<ResDef::StoneConfig>("ItemID\tStoneTypeName\tType\tLevel\tImpactData\n61\tPower\t1\t2\t1,1,15\n");
    tables.Add<ResDef::AttrDataConfig>(
        "AttrID\tAttrShowName\tIsShowPercent\tFightValWeight\n1\tAttack\t0\t2\n2\tLuck\t1\t1\n");
    tables.Add<ResDef::CommonEffectConfig>(
        "ID\tEffectPath\tScale\n340\tEffect/UI/RedPoint\t1\n341\tEffect/UI/RedPoint\t1\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/role/gear_tips");
    // SetUp runs before each test, but the static makes the registration happen at the first one
    // only. The comma drops the call's result and leaves true.
    static const bool done = (InGame_gear_tips(), true);
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
  }
  void TearDown() override {
    SetCurPlayer(nullptr);
    TestUI::TearDown();
  }

  static Ref<ItemInfo> Piece(uint32_t id, uint32_t gid) {
    auto piece = MakeRef<ItemInfo>();
    // Level 3 is the one level that the table above knows, which gives the +7.
    piece->UpdateData(id, 3, 1);
    piece->m_itemGID = gid;
    piece->m_equipQuality = 5;
    piece->m_equipPrefix = 1;
    piece->m_equipStarLv = 4;
    return piece;
  }
  // Copies the values into the ItemInfo that the place already holds, so the place keeps its own
  // object and a later change to a plain field of `piece` doesn't reach it.
  static void Wear(const Ref<ItemInfo>& piece, EquipData& by) { *by.GetEquippedEquipDataByPos(EquipHat) = *piece; }
  // What the rows of a place read, with their colours.
  static std::string Read(const Handle<Node>& place) {
    std::string all;
    for (Node* row : place->Children()) {
      // Hidden rows are left out, so the string holds what a player would see.
      if (!row->ActiveSelf()) continue;
      // A row's own text is followed by no space, the text of each child by one, and a row ends
      // with a bar. A row with the text A and a child B reads "AB |". Text ids come out as "id:"
      // and their number here.
      if (Text* text = row->Get<Text>()) all += text->GetText();
      for (Node* part : row->Children()) {
        if (Text* text = part->Get<Text>()) all += text->GetText() + " ";
      }
      all += "|";
    }
    return all;
  }
};

TEST_F(GearTips, TellWhatAPieceGivesAsSuitsItsPlace) {
  auto hat = Piece(kHat, 1);
  Handle<EquipDetailTipsUI> window = Mgr().ShowWindow<EquipDetailTipsUI>();
  Handle<EquipTipsNormalAttrPage> page = window->CreateWidget<EquipTipsNormalAttrPage>(window->m_itemAttrPage);
  page->UpdatePage(hat);
  // 100 raised by half; the stars aren't in it.
  EXPECT_EQ(Read(page->m_rectAttrsNode), "Attack 150 |");
  EXPECT_EQ(Read(page->m_rectLvAttrsNode), "id:20360067Attack +7 |");
  // The hat has a library for extra attributes but carries none yet, so the hint stands in their
  // place.
  EXPECT_TRUE(page->m_textExtraAttrsTips->GetNode()->ActiveSelf());
  EXPECT_FALSE(page->m_goSuitContainer->ActiveSelf());

  page->UpdatePage(hat, GearTold::InBag);
  // Now the stars count, 150 + 25, and the rows for the level and the extra attributes go away.
  EXPECT_EQ(Read(page->m_rectAttrsNode), "Attack 175 |");
  EXPECT_FALSE(page->m_rectLvAttrsNode->ActiveSelf());
  EXPECT_FALSE(page->m_goExtraAttrsContainer->ActiveSelf());

  page->UpdatePage(hat, GearTold::Worn);
  // The sum is the same as in the bag, with a green mark behind it.
  EXPECT_EQ(Read(page->m_rectAttrsNode), "Attack 175<color=#24661f>id:21001082</color> |");
}

TEST_F(GearTips, CountWhatIsWornOfASuit) {
  // Two pieces of the same item, so the count below goes by places and not by different items.
  auto crown = Piece(kCrown, 1), other = Piece(kCrown, 2);
  Wear(crown, *CurPlayer()->EquipData);
  auto neighbour = MakeRef<OtherPlayerData>();
  Handle<EquipDetailTipsUI> window = Mgr().ShowWindow<EquipDetailTipsUI>();
  Handle<EquipTipsNormalAttrPage> page = window->CreateWidget<EquipTipsNormalAttrPage>(window->m_itemAttrPage);
  auto colors = [&] { return Read(page->m_rectSuitAttrsNode); };
  page->UpdatePage(crown, GearTold::Whole);
  // One piece is worn and the steps need 2 and 4, so both are red.
  EXPECT_EQ(colors(), "<color=#c22a3c>id:21001089</color>|<color=#c22a3c>id:21001089</color>|");
  *CurPlayer()->EquipData->GetEquippedEquipDataByPos(EquipCloth) = *other;
  page->UpdatePage(crown, GearTold::Whole);
  // The crown in the cloth place makes it two: the first step turns green, the second still lacks
  // two.
  EXPECT_EQ(colors(), "<color=#24661f>id:21001089</color>|<color=#c22a3c>id:21001089</color>|");
  page->UpdatePage(crown, GearTold::Whole, neighbour);  // that player wears none of the suit
  EXPECT_EQ(colors(), "<color=#c22a3c>id:21001089</color>|<color=#c22a3c>id:21001089</color>|");
  // Without being told where the piece is, the page counts nothing and shows both steps in one
  // neutral colour.
  page->UpdatePage(crown);
  EXPECT_EQ(colors(), "<color=#6f5f7c>id:21001089</color>|<color=#6f5f7c>id:21001089</color>|");
}

TEST_F(GearTips, ShowAStoneOrNothingInEachOpenHole) {
  auto hat = Piece(kHat, 1);
  auto hole = MakeRef<net::CSEquipHoleStone>();
  hole->StoneID = 61;
  hat->m_equipHoleStone.push_back(hole);
  Handle<EquipDetailTipsUI> window = Mgr().ShowWindow<EquipDetailTipsUI>();
  Handle<EquipTipsNormalAttrPage> page = window->CreateWidget<EquipTipsNormalAttrPage>(window->m_itemAttrPage);
  page->UpdatePage(hat, GearTold::Whole);
  // The first hole tells the stone's name and effect, the second reads as empty.
  EXPECT_EQ(Read(page->m_rectGemNode), "id:21001087 id:21001088 |id:21001086  |");
  // The hat holds this same object, so the change reaches it without setting the stone again.
  hole->StoneID = 62;  // no table knows this stone
  page->UpdatePage(hat, GearTold::Whole);
  // The unknown stone gets no row at all, not even an empty one; the row that is left belongs to
  // the other hole.
  EXPECT_EQ(Read(page->m_rectGemNode), "id:21001086  |");
}

// What a player may do with a piece depends on where it is.
TEST_F(GearTips, OfferWhatSuitsThePiece) {
  // The two hats differ in their id of the single piece, 1 and 2; the reward below has 0, as it
  // belongs to nobody yet.
  auto worn = Piece(kHat, 1), inBag = Piece(kHat, 2);
  Wear(worn, *CurPlayer()->EquipData);
  auto neighbour = MakeRef<OtherPlayerData>();
  neighbour->roleid = 7;
  struct Case {
    const char* What;
    ItemTipAsk Ask;
    bool CanWear, CanDevelop;
  };
  // The first and the third case ask about the same worn hat. Naming an Owner is enough to take
  // the development button away.
  for (const Case& c : {Case{"worn", {.Goods = worn}, false, true},
                        {"in the bag", {.Goods = inBag, .IsFromBag = true}, true, false},
                        {"another player's", {.Goods = worn, .Owner = neighbour}, false, false},
                        {"a reward", {.Goods = Piece(kHat, 0)}, false, false}}) {
    ShowItemTip("EquipTipsUI", c.Ask);
    Handle<EquipTipsUI> tip = Mgr().GetWindow<EquipTipsUI>();
    // The name of the case goes with the message, since all four share these lines.
    ASSERT_TRUE(tip) << c.What;
    EXPECT_EQ(tip->m_btnEquip->GetNode()->ActiveSelf(), c.CanWear) << c.What;
    EXPECT_EQ(tip->m_btnDevelopment->GetNode()->ActiveSelf(), c.CanDevelop) << c.What;
  }
}

TEST_F(GearTips, StayAsTheyAreWhenTheirIconIsTapped) {
  ShowItemTip("EquipTipsUI", {.Goods = Piece(kHat, 2), .IsFromBag = true});
  Handle<EquipTipsUI> tip = Mgr().GetWindow<EquipTipsUI>();
  Run(0.5f);
  // The button for wearing depends on how the tip was asked for. If the tap on the icon opened the
  // tip anew with another ask, the button could go, and the check below would tell.
  Pointer::Tap(*tip->m_go->FindBelow("m_itemEquip"));
  EXPECT_TRUE(tip->m_btnEquip->GetNode()->ActiveSelf());
}

// Base 150 and level 7 weigh 2 each; stars don't count.
TEST_F(GearTips, TellTheStrengthOfWhatTheyShow) {
  // Base and level make (150 + 7) * 2 = 314. The extra attribute brings the other 40 of the 354:
  // 10.2 doubled, at weight 2, less the fraction.
  auto hat = Piece(kHat, 1);
  hat->m_extraAttrData = MakeRef<net::CSExtraAttrData>();
  hat->m_extraAttrData->ExtraAttrCount = 1;
  hat->m_extraAttrData->ExtraAttrList[0]->AttrID = 1;
  hat->m_extraAttrData->ExtraAttrList[0]->AttrValue = 10.2f;
  ShowItemTip("EquipTipsUI", {.Goods = hat});
  Handle<EquipTipsUI> tip = Mgr().GetWindow<EquipTipsUI>();
  ASSERT_TRUE(tip);
  EXPECT_EQ(tip->FindChildComponent<Text>(
                   "m_rectBox/Power/m_tfFight/CommonFightInfoWidget/m_goScaleNode/ImgFight/m_textCurFight")
                ->GetText(),
            "354");
}

TEST_F(GearTips, StandBesideWhatIsWornInTheSamePlace) {
  // A crown against a hat: they are compared because both have Type 1, though they are different
  // items.
  auto worn = Piece(kCrown, 1), inBag = Piece(kHat, 2);
  Wear(worn, *CurPlayer()->EquipData);
  ShowItemTip("EquipCompareTipsUI", {.Goods = inBag, .IsFromBag = true});
  Handle<EquipCompareTipsUI> tips = Mgr().GetWindow<EquipCompareTipsUI>();
  ASSERT_TRUE(tips);
  auto isShown = [&](const char* side, const char* part) {
    return tips->FindChild(Format("m_rectContainer/{0}/{1}", side, part))->ActiveSelf();
  };
  // The two sides mirror each other. The worn piece has the mark and can be developed; the one
  // from the bag can be put on or broken down instead.
  for (bool isWorn : {true, false}) {
    const char* side = isWorn ? "m_itemCurEquip" : "m_itemClickEquip";
    EXPECT_EQ(isShown(side, "m_itemHead/m_goWearing"), isWorn);
    EXPECT_EQ(isShown(side, "m_goBtnContainer/m_btnDevelopment"), isWorn);
    EXPECT_EQ(isShown(side, "m_goBtnContainer/m_btnEquip"), !isWorn);
    EXPECT_EQ(isShown(side, "m_goBtnContainer/m_btnBreakDown"), !isWorn);
  }
}
}  // namespace
