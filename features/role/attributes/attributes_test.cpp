/*
 * Checks the windows for sets of gear, and the text of a single attribute, against small tables
 * written here. Gear is handed straight to the player's data, a window is opened, and its visible
 * rows and texts are joined into one string to compare. The tables and the registration of windows
 * are made once, while each test gets a new player.
 */
#include "config/rows/attribute.h"
#include "config/rows/equip.h"
#include "config/rows/function.h"
#include "config/tables/test_tables.h"
#include "features/role/attributes/suit_pages.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "proto/guide.h"
#include "proto/item.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_attributes();

namespace {
struct AttributesTest : TestUI {
  static void SetUpTestSuite() {
    // Static, so that the tables outlive this function and serve the whole suite.
    static TestTables tables;
    tables.Add<ResDef::AttrDataConfig>("AttrID\tAttrShowName\tIsShowPercent\n1\tAttack\t0\n13\tLuck\t1\n");
    std::string gear = "ItemID\tType\tPinJie\n";
    // Items 101 to 106, one for each type from 1 to 6, all of grade 1.
    for (int i = 1; i <= 6; ++i) gear += Format("{0}\t{1}\t1\n", 100 + i, i);
    tables.Add<ResDef::EquipConfig>(gear);
    // Grade 1 ends with quality 3 and grade 2 begins with quality 2, so the step from +7 to +9
    // crosses a grade.
    tables.Add<ResDef::EquipQualitySuitConfig>(
        "PinJie\tQuality\tImpactData\n1\t2\t1,1,5\n1\t3\t1,1,7\n2\t2\t1,1,9\n");
    tables.Add<ResDef::EquipUpStarLvConfig>("EquipType\tStarLv\n1\t8\n");
    tables.Add<ResDef::EquipStarLvSuitConfig>(
        "SuitStarLv\tSuitNameTextId\tImpactData\tLevel\n4\tBud \t1,1,50\t1\n8\tBloom \t1,1,90\t2\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/role/attributes");
    // A static's initializer runs once, so the windows are registered a single time although SetUp
    // runs before each test.
    static const bool done = (InGame_attributes(), true);
    ASSERT_TRUE(done);
    SetCurPlayer(MakeRef<PlayerData>());
    FuncOpenMgr::Instance().Init();
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    // AddAttrDetailMainUI makes no pages while FUNC_TYPE_ROLE is closed, so the server's message
    // opens it here.
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = static_cast<uint32_t>(ResDef::FuncType::FUNC_TYPE_ROLE);
    Server.Receive(opened);
  }
  static void Wear(uint32_t pieces, int32_t quality, uint32_t stars) {
    auto gear = MakeRef<net::CSEquipData>();
    // Piece i gets the item 100 + i and so fills place i; with 5 pieces the sixth place stays
    // empty.
    for (uint32_t i = 1; i <= pieces; ++i) {
      net::CSItemData& item = *gear->EquipList[static_cast<size_t>(gear->EquipCnt++)];
      item.ItemGID = i;
      item.ItemID = 100 + i;
      item.ItemType = static_cast<uint8_t>(net::ItemType::ITEM_EQUIP);
      item.Detail->EquipDetail = MakeRef<net::CSEquipDetail>();
      item.Detail->EquipDetail->Quality = quality;
      item.Detail->EquipDetail->StarLv = stars;
    }
    CurPlayer()->EquipData->UpdateEquipData(gear, false);
  }
  // All rows that are seen, and whether the text with the condition is, or the one about the end.
  static std::string Read(const char* window) {
    Node& root = *OpenWindow(window)->m_go;
    Run(0.1f);
    std::string text;
    for (const char* block : {"m_itemCur", "m_itemNext"}) {
      for (Node* row : root.FindBelow(block)->FindBelow("m_tfRows")->Children()) {
        // A hidden block may still hold rows, so both the row and its block must be active to
        // count.
        if (row->ActiveSelf() && root.FindBelow(block)->ActiveSelf())
          text += row->FindBelow("m_textValue")->Get<Text>()->GetText();
      }
      // One space ends each block, even an empty one. A text that starts with a space therefore
      // has nothing in the first block.
      text += " ";
    }
    if (root.FindBelow("m_textCondition")->Active()) text += "not yet ";
    if (root.FindBelow("m_textMax")->Active()) text += "highest ";
    // Closed again so that the next Read opens a new window, which takes in the gear worn by then.
    Mgr().CloseWindow(window);
    return text;
  }
  ScriptedConnection Server;
};

TEST_F(AttributesTest, ASetCountsWhenItIsWhole) {
  struct Case {
    uint32_t Pieces;
    int32_t Quality;
    uint32_t Stars;
    const char *ByQuality, *ByStars;
  };
  // Five pieces give nothing yet and point to the first step, +5. Six of quality 2 give +5 with +7
  // to come. Six of quality 3 find no quality 4 in grade 1 and point to +9. Six of quality 4 have
  // no row of their own, so nothing counts now. For stars, 3 is below the first step, 4 reaches
  // it, and 9 stays on the step for 8 with nothing after it.
  for (const Case& c : {Case{5, 3, 4, " +5 not yet ", " +50 not yet "}, Case{6, 2, 3, "+5 +7 ", " +50 not yet "},
                        Case{6, 3, 4, "+7 +9 ", "+50 +90 "}, Case{6, 4, 9, " +9 not yet ", "+90  highest "}}) {
    Wear(c.Pieces, c.Quality, c.Stars);
    EXPECT_EQ(Read("AddAttrDetailMainUI"), c.ByQuality) << c.Pieces << c.Quality;
    EXPECT_EQ(Read("EquipJuexingSuitUI"), c.ByStars) << c.Pieces << " " << c.Stars;
  }
}

TEST_F(AttributesTest, ValuesReadAsTheirAttributeDoes) {
  auto read = [](int16_t attr, uint8_t addType, float value) {
    AttrImpact impact{};
    impact.DataType = attr;
    impact.AddType = addType;
    impact.Value = value;
    return RowOf(impact, true).Value;
  };
  // The same attribute is a whole number with add type 1 and a percentage with 2. Attribute 13 is
  // a percentage even with 1, because its row says so.
  EXPECT_EQ(read(1, 1, 12.4f), "+12");
  EXPECT_EQ(read(1, 2, 0.125f), "+12.5%");
  EXPECT_EQ(read(13, 1, 0.125f), "+12.5%");
  // Neither a value of 0 nor an attribute without a row may leave a lone plus sign.
  EXPECT_EQ(read(1, 1, 0), "");
  EXPECT_EQ(read(7, 1, 5), "") << "nobody knows it";
}
}  // namespace
