/*
 * Checks how attributes read as text, how two values are compared, and which rates a chapter
 * shows. The fixture fills small tables once, and the tests ask the helper directly or create
 * widgets in an empty window. The expected texts follow from the rows of those tables, so a
 * changed row changes them too.
 */
#include "config/rows/chapter.h"
#include "config/rows/team_hell.h"
#include "config/tables/test_tables.h"
#include "ui/attr/attr_items.h"
#include "ui/attr/chapter_attr_items.h"
#include "ui/style/ui_common_cfg.h"
#include "ui/window/test_ui.h"

namespace {
using enum ActorAttrAddType;
constexpr auto kAttack = ActorAttrDataType::Atk;
constexpr auto kRate = static_cast<ActorAttrDataType>(5);

struct AttrWindow : UIWindow {};

struct Attributes : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables s_tables;  // for the whole run, as the rows
    // SetUp runs before each test, but the initializer of a static runs once, so the rows are not
    // added again.
    static const bool done = [] {
      s_tables.Add<ResDef::AttrDataConfig>(
          "AttrID\tAttrShowName\tIsShowPercent\tIcon\n1\tAttack\t0\tdagger\n2\tHealth\t0\theart\n5\tRate\t1\tstar"
          "\n");
      s_tables.Add<ResDef::ChapterConfig>("ChapterID\tChapterType\n1\t1\n2\t10\n");
      // Chapter 2 has type 10, so its element comes from this row: MagicType 5 is the index of a
      // physical entry in kElements.
      s_tables.Add<ResDef::TeamHellCycleConfig>("CycleOrderID\tChapterID\tMagicType\n1\t2\t5\n");
      s_tables.Add<ResDef::ChapterPreviewConfig>(
          "ChapterID\tPhysicalInjuries\tPoisonInjuries\tFireInjuries\n1\t0.25\t0\t-0.1\n2\t0.5\t-0.3\t0\n");
      Layouts::AddText("attr_test.ui", "window AttrWindow\n");
      return true;
    }();
    ASSERT_TRUE(done);
  }
};

TEST_F(Attributes, ReadAsNumbersOrInPercent) {
  struct Case {
    ActorAttrDataType Attr;
    float Value;
    ActorAttrAddType Add;
    const char* Format;
    const char* Text;
  };
  // An attribute reads in percent when its row says so or when the way of adding is a percentage:
  // 0.155 of Attack gives 15.5%, and 0.05 of Rate gives 5% even as an absolute value. Type 99 has
  // no row and gives an empty text.
  for (const Case& c : {Case{kAttack, 1500, ABSOLUTE_VAL, AttrHelper::kOneDecimal, "1500"},
                        {kAttack, 1234.56f, ABSOLUTE_VAL, AttrHelper::kOneDecimal, "1234.6"},
                        {kAttack, 0.155f, SUM_PERCENT_VAL, AttrHelper::kOneDecimal, "15.5%"},
                        {kRate, 0.05f, ABSOLUTE_VAL, AttrHelper::kOneDecimal, "5%"},
                        {kRate, 0.155f, SUM_PERCENT_VAL, AttrHelper::kWhole, "16%"},
                        {static_cast<ActorAttrDataType>(99), 1, ABSOLUTE_VAL, AttrHelper::kWhole, ""}}) {
    EXPECT_EQ(AttrHelper::GetAttrValString(c.Attr, c.Value, c.Add, c.Format), c.Text);
  }
  EXPECT_EQ(AttrHelper::GetAttrValueStr(3, ActorAttrDataType::None, false), "3");
}

TEST_F(Attributes, AreComparedOnlyWhenThereIsAChange) {
  Handle<AttrWindow> window = Mgr().ShowWindow<AttrWindow>();
  Handle<CommonCompareAttrItem> item = window->CreateWidgetByType<CommonCompareAttrItem>();
  // With nothing on the right, the arrow and the right half are hidden.
  item->InitItem(AttrHelper::GetAttrDisplayInfo(kAttack, 5, ABSOLUTE_VAL), std::nullopt, false);
  EXPECT_TRUE(item->m_itemAttrLeft->ActiveSelf());
  EXPECT_FALSE(item->m_goToNext->ActiveSelf());
  EXPECT_FALSE(item->m_itemAttrRight->ActiveSelf());

  Handle<UITipsAttrsItem> row = window->CreateWidgetByType<UITipsAttrsItem>();
  ResDef::ResAttrImpactData change;
  change.DataType = 1;
  change.Value = 10;
  // 10 times 1.5 is 15; the plus comes from showing it as a change, the percent sign from the
  // suffix.
  row->Refresh(change, 1.5f, true, "", "%");
  EXPECT_EQ(row->m_textValue->GetText(), "+15%");
  change.Value = 0;
  row->Refresh(change, 1.5f, true);
  EXPECT_FALSE(row->Visible());
}

TEST_F(Attributes, ChaptersNameTheElementsThatTheyChange) {
  Handle<AttrWindow> window = Mgr().ShowWindow<AttrWindow>();
  Handle<ChapterLimitAttrRateWidget> widget = window->CreateWidgetByType<ChapterLimitAttrRateWidget>();
  // Returns what a player would see: "none " while the tip for no change is active, then the rate
  // of each active row. Children without a rate text are passed over, and the colour tags are
  // removed.
  auto shown = [&](int32_t chapter) {
    widget->RefreshCurChapterAttrImpact(chapter, true);
    std::string rates = widget->m_goAttrRateTips->ActiveSelf() ? "none " : "";
    for (Node* item : widget->m_go->Children()) {
      Node* rate = item->ActiveSelf() ? item->Find("m_imgAttrBg/m_textAttrRate") : nullptr;
      if (rate) rates += UICommonCfg::RemoveColorFormat(rate->Get<Text>()->GetText()) + " ";
    }
    return rates;
  };
  // Physical comes before fire, as in the list that the widget goes through. Elements with 0 have
  // rows too, but hidden ones.
  EXPECT_EQ(shown(1), "+25% -10% ");
  EXPECT_EQ(shown(2), "+50% -30% ");  // earth counts as physical, poison for all others
  // Chapter 3 has no preview row, so the widget's list stays empty.
  EXPECT_EQ(shown(3), "none ");
}
}  // namespace
