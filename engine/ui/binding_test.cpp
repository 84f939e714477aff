/*
 * Tests how generated views meet the nodes of a layout: fields and handlers are bound by Bind,
 * FitsView accepts a copied view in one direction, and a copy's own lines replace what it took
 * over. The fixture loads the layouts of this folder before each test, and the handlers write to
 * one string, so a single comparison checks both which of them ran and in what order.
 */
#include "engine/ui/binding.h"

#include <gtest/gtest.h>

#include "engine/layout/layouts.h"
#include "engine/ui/sample_ui.h"
#include "engine/ui/test_stage.h"

namespace {
// The members of a window that its generated view uses.
struct Window : Object {
  explicit Window(Node& root) : m_go(&root) {}
  virtual void ScriptGenerator() {}
  Handle<Node> m_go;
};
struct SampleUI : Bound<SampleUI, SampleUIView, Window> {
  using Bound::Bound;
  void OnClickBackBtn() { Heard += "back "; }
  void OnClickTakeBtn() { Heard += "take "; }
  void OnToggleSkipChange(bool on) { Heard += on ? "skip " : "wait "; }
  std::string Heard;
};
struct SampleRow {
  using View = SampleRowView;
};

struct Binding : TestStage {
  void SetUp() override {
    // The stage is set up first, then the layouts are added to it.
    TestStage::SetUp();
    Layouts::AddFolder("engine/ui");
  }
};

TEST_F(Binding, FieldsAndHandlersFindTheirNodes) {
  Node& root = Show("UI/SampleUI");
  SampleUI window(root);
  // Binds the fields through the view's Bind; they must not be used before this call.
  window.ScriptGenerator();
  EXPECT_EQ(window.m_tfRedPoint->Path(), "Root/SampleUI/m_rectContainer/m_btnTake/m_tfRedPoint");
  EXPECT_EQ(window.m_btnTake->GetNode()->Find("Text")->Get<Text>()->GetText(), "Take all");
  EXPECT_FALSE(window.m_itemRow->ActiveSelf());
  Pointer::Tap("SampleUI/m_rectContainer/m_btnBack");
  // This tap adds no word to Heard.
  Pointer::Tap("SampleUI/m_rectContainer/m_btnQuiet");
  Pointer::Tap("SampleUI/m_rectContainer/m_toggleSkip");
  // The second tap turns the toggle off again, hence "skip" and then "wait".
  Pointer::Tap("SampleUI/m_rectContainer/m_toggleSkip");
  EXPECT_EQ(window.Heard, "back skip wait ");
}

TEST_F(Binding, WidgetsFitTheirOwnViewAndCopiesOfIt) {
  EXPECT_TRUE((FitsView<SampleRow::View, SampleRowView>()));
  EXPECT_TRUE((FitsView<SampleRow::View, SampleWideRowView>()));
  // FitsView climbs from its second argument through Base, so a row widget fits a wide row's node,
  // but not the other way round.
  EXPECT_FALSE((FitsView<SampleWideRowView, SampleRowView>()));
}

TEST_F(Binding, LinesChangeWhatACopyHasAlready) {
  Node& row = Show("UI/SampleWideRow");
  Text& time = *row.Find("Side/m_textTime")->Get<Text>();
  EXPECT_EQ(time.Tint, Color::Hex(0xd04020));
  EXPECT_EQ(row.Find("m_textTitle")->Get<Text>()->Size, 28);
  EXPECT_EQ(row.Children().size(), 3u);
  EXPECT_EQ(row.Size(), (Vec2{750, 150}));
  SampleWideRowView view;
  // Bind fills the fields of its second argument, here the bare view without a window around it.
  view.Bind(row, view);
  EXPECT_EQ(view.m_imgNew->Shows.Name(), "new");
  Node& window = Show("UI/SampleUI");
  EXPECT_EQ(window.Find("m_rectContainer/m_itemRow/Side/m_textTime")->Get<Text>()->Size, 30);
}
}  // namespace
