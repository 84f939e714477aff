#include "engine/frame/frame.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/input.h"
#include "engine/ui/loop_list_view.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/test_stage.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "engine/window/typed_keys.h"

namespace {
struct Controls : TestStage {
  Node& Build(std::string_view lines) {
    Layouts::AddText("test.ui", "window Box\n" + std::string(lines));
    return Show("UI/Box");
  }
  template <class V>
  Delegate<void(V)> Say(const std::string& what) {
    return Delegate<void(V)>::Fn(&Ear, [this, what](V value) { Ear.Heard += what + Format("{0}", value) + " "; });
  }
};

TEST_F(Controls, OneToggleOfAGroupIsOn) {
  Node& box = Build(R"(  Tabs          +ToggleGroup
    m_toggleA   @l 0,0 100x100 group=Tabs value=true mark=Mark
      Mark
    m_toggleB   @r 0,0 100x100 group=Tabs mark=Mark
      Mark
)");
  Toggle& a = *box.Find("Tabs/m_toggleA")->Get<Toggle>();
  Toggle& b = *box.Find("Tabs/m_toggleB")->Get<Toggle>();
  EXPECT_TRUE(box.Find("Tabs/m_toggleA/Mark")->Active());
  EXPECT_FALSE(box.Find("Tabs/m_toggleB/Mark")->Active());
  a.OnChange.Add(Say<bool>("a"));
  b.OnChange.Add(Say<bool>("b"));
  Pointer::Tap("Box/Tabs/m_toggleA");  // a tap on the toggle that is on changes nothing
  Pointer::Tap("Box/Tabs/m_toggleB");
  EXPECT_EQ(Ear.Heard, "aFalse bTrue ");
  EXPECT_TRUE(box.Find("Tabs/m_toggleB/Mark")->Active());
}

TEST_F(Controls, ASliderWithAKnobFollowsTheFinger) {
  Node& box = Build(R"(  m_sliderCount @c 0,0 200x20 max=10 whole=true
    Fill
    Knob        @l 0,0 20x20
)");
  Slider& slider = *box.Find("m_sliderCount")->Get<Slider>();
  slider.OnChange.Add(Say<float>(""));
  Pointer::Take({1, Touch::Phase::Began, {375 + 51, 667}});
  Pointer::Take({1, Touch::Phase::Moved, {375 + 44, 667}});
  Pointer::Take({1, Touch::Phase::Moved, {900, 667}});
  Pointer::Take({1, Touch::Phase::Ended, {900, 667}});
  EXPECT_EQ(Ear.Heard, "8 7 10 ");
  slider.SetValue(3);
  Stage::Draw();
  EXPECT_FLOAT_EQ(slider.Fill->Size().x, 60);
}

TEST_F(Controls, TypedTextIsLimited) {
  Node& box = Build("  m_inputName   @c 0,0 200x40 limit=5 \"ab\"\n    Hint \"your name\"\n");
  Input& field = *box.Find("m_inputName")->Get<Input>();
  field.OnEndEdit.Add(Say<const std::string&>("end:"));
  Pointer::Tap("Box/m_inputName");
  InputState keys;
  keys.Typed = std::string(1, typed::kEnd) + "cd\nefg";
  Input::Read(keys);
  EXPECT_EQ(field.GetText(), "abcde");
  keys.Typed = "\b\r";
  Input::Read(keys);
  EXPECT_EQ(Ear.Heard, "end:abcd ");
  EXPECT_EQ(Input::Edited(), nullptr);
}

TEST_F(Controls, ADropdownOpensChoosesAndCloses) {
  Node& box = Build(R"(  m_ddRank      @c 0,0 200x40
    Text        +Text
    List        @b 0,-130 200x120 off +Column
      Item      @t 0,0 *x40
        Text    +Text
)");
  Dropdown& choice = *box.Find("m_ddRank")->Get<Dropdown>();
  choice.OnChange.Add(Say<int32_t>(""));
  choice.SetOptions({"power", "stars", "wins"});
  Pointer::Tap("Box/m_ddRank");
  EXPECT_TRUE(choice.IsOpen());
  Node& list = *box.Find("m_ddRank/List");
  Stage::Draw();
  Pointer::Tap(*list.Children()[3]);
  EXPECT_EQ(Ear.Heard, "2 ");
  EXPECT_FALSE(choice.IsOpen());
  EXPECT_EQ(box.Find("m_ddRank/Text")->Get<Text>()->GetText(), "wins");
  Pointer::Tap("Box/m_ddRank");
  Stage::Draw();
  Pointer::Take({1, Touch::Phase::Began, {10, 10}});
  Pointer::Take({1, Touch::Phase::Ended, {10, 10}});
  EXPECT_FALSE(choice.IsOpen());
}

struct Lists : Controls {
  // Rows are 100 high, row 3 is 250. The list shows 400 of them at a time.
  void SetUp() override {
    Controls::SetUp();
    Box = &Build(R"(  m_scrollRows  @c 0,0 300x400 content=Content +LoopListView gap=10
    Content     @t 0,0 *x0
      m_itemRow @t 0,0 *x100
        m_textNo
)");
    List = Box->Find("m_scrollRows")->Get<LoopListView>();
    Rows = Box->Find("m_scrollRows/Content/m_itemRow");
  }
  LoopListView::Supplier Supplier() {
    return LoopListView::Supplier::Fn(this->Root, [this](LoopListView& list, int32_t index) -> LoopListItem* {
      ++Asked;
      if (index == End) return nullptr;
      LoopListItem* row = list.NewListViewItem(Rows);
      row->GetNode()->Find("m_textNo")->Get<Text>()->SetText(std::to_string(index));
      row->GetNode()->GetRect()->SizeDelta.y = index == 3 ? 250.0f : 100.0f;
      return row;
    });
  }
  // The rows that are in view, each with the distance of its upper edge from that of the view: "0@0 1@110 ".
  std::string Seen() {
    std::string seen;
    float top = LocalToScreen(*List->GetNode(), {0, 200}).y;
    for (int32_t i = 0; i < List->ShownItemCount(); ++i) {
      LoopListItem* row = List->GetShownItemByIndex(i);
      float from = top - LocalToScreen(*row->GetNode(), {0, 0}).y;
      float length = row->GetNode()->Size().y;
      std::string text = row->GetNode()->Find("m_textNo")->Get<Text>()->GetText();
      if (from < 399.9f && from + length > 0.1f) seen += Format("{0}@{1:0} ", text, from);
    }
    return seen;
  }

  Node* Box = nullptr;
  LoopListView* List = nullptr;
  Node* Rows = nullptr;
  int32_t End = -1;
  int Asked = 0;
};

TEST_F(Lists, MakeOnlyTheRowsInSight) {
  List->InitListView(1000, Supplier());
  EXPECT_EQ(Seen(), "0@0 1@110 2@220 3@330 ");
  List->MovePanelToItemIndex(500, 20);
  EXPECT_EQ(Seen(), "499@-90 500@20 501@130 502@240 503@350 ");
  List->MovePanelToItemIndex(999);
  EXPECT_EQ(Seen(), "996@-30 997@80 998@190 999@300 ");
  EXPECT_LT(Rows->Parent()->Children().size(), 16u);
  // Scrolls back over rows that turn out longer than the list expected.
  List->MovePanelToItemIndex(4);
  EXPECT_EQ(Seen(), "4@0 5@110 6@220 7@330 ");
  int asked = Asked;
  Frame::Run(0.02f);
  EXPECT_EQ(Asked, asked);
  EXPECT_EQ(List->GetShownItemByItemIndex(500), nullptr);
}

TEST_F(Lists, DrawLaterRowsAboveEarlierOnes) {
  List->InitListView(1000, Supplier());
  for (int32_t row : {500, 497, 499, 3}) {
    List->MovePanelToItemIndex(row);
    for (int32_t i = 1; i < List->ShownItemCount(); ++i) {
      EXPECT_LT(List->GetShownItemByIndex(i - 1)->GetNode()->Index(),
                List->GetShownItemByIndex(i)->GetNode()->Index());
    }
  }
}

TEST_F(Lists, MakeRowsByNameFromTheirTemplateAndNoOtherRow) {
  Layouts::AddText("named_row.ui", "widget NamedRow @t 0,0 *x100\n  m_textNo\n");
  auto text = [&] { return List->NewListViewItem("NamedRow")->GetNode()->Find("m_textNo")->Get<Text>(); };
  text()->SetText("changed");
  EXPECT_EQ(text()->GetText(), "");
}

TEST_F(Lists, EndWhereTheSupplierHasNoRow) {
  End = 2;
  List->InitListView(-1, Supplier());
  EXPECT_EQ(Seen(), "0@0 1@110 ");
  EXPECT_EQ(List->ItemTotalCount(), 2);
}

TEST_F(Lists, SurviveWhatTheirSupplierDoes) {
  auto supplier = [&](std::function<void()> deed) {
    return LoopListView::Supplier::Fn(&Ear, [this, deed](LoopListView& list, int32_t index) {
      if (index == 2) deed();
      return list.NewListViewItem(Rows);
    });
  };
  List->InitListView(5, supplier([] { throw GameError("no data for row 2"); }));
  EXPECT_EQ(List->ShownItemCount(), 2);
  List->InitListView(5, supplier([this] { List->SetListItemCount(4, false); }));
  EXPECT_EQ(List->ShownItemCount(), 4);
  List->InitListView(5, supplier([this] { Destroy(List->GetShownItemByIndex(0)->GetNode()); }));
  Frame::Run(0.02f);
  Handle<LoopListView> list = List;
  List->InitListView(5, supplier([this] { Destroy(Box); }));
  EXPECT_FALSE(list);
  Frame::Run(0.02f);
}

TEST_F(Lists, StayWhereTheyAreReadWhenTheirFirstRowsLeave) {
  List->InitListView(20, Supplier());
  List->MovePanelToItemIndex(10, 20);
  EXPECT_EQ(Seen(), "9@-90 10@20 11@130 12@240 13@350 ");
  EXPECT_FALSE(List->IsAtEnd());
  EXPECT_FALSE(List->IsSeen(8));
  EXPECT_TRUE(List->IsSeen(9));
  EXPECT_TRUE(List->GetShownItemByItemIndex(14));
  EXPECT_FALSE(List->IsSeen(14)) << "it only waits behind the view";
  List->RefreshWithout(4, 30);  // the highest one is among them
  EXPECT_EQ(Seen(), "5@-90 6@20 7@130 8@240 9@350 ");
  List->RefreshWithout(4, 8);
  EXPECT_EQ(Seen(), "1@-90 2@20 3@130 4@390 ");
  EXPECT_FALSE(List->IsAtEnd());
  List->RefreshWithout(6, 2);
  EXPECT_EQ(Seen(), "0@0 1@110 ") << "they no longer fill the view";
  EXPECT_TRUE(List->IsAtEnd());
}

// His finger may be on one of them.
TEST_F(Lists, ShowEachRowOnItsOldNodeAgain) {
  List->InitListView(1000, Supplier());
  for (int32_t touched = 0; touched < 9;) {
    Box->Find("m_scrollRows")->Get<ScrollView>()->Wheel({0, -0.5f});
    Frame::Run(0.02f);
    if (!List->IsSeen(touched)) ++touched;
    const Node* node = List->GetShownItemByItemIndex(touched)->GetNode();
    List->RefreshAllShownItem();
    EXPECT_EQ(List->GetShownItemByItemIndex(touched)->GetNode(), node) << touched;
  }
}

// Others may change a list while the player looks at it.
TEST_F(Lists, TellWhoHasJustComeByHimself) {
  std::string all = "ABCDEFGH";
  const auto show = [&](LoopListView& list, int32_t index) {
    LoopListItem* row = list.NewListViewItem(Rows);
    row->About = static_cast<uint64_t>(all[static_cast<size_t>(index)]);
    return row;
  };
  const auto haveCome = [&] {
    std::string who;
    for (int32_t i = 0; i < List->ShownItemCount(); ++i) {
      const LoopListItem& row = *List->GetShownItemByIndex(i);
      if (row.HasJustCome()) who += static_cast<char>(row.About);
    }
    return who;
  };
  const auto comeAfter = [&](const char* change) {
    all = change;
    List->RefreshWithCount(static_cast<int32_t>(all.size()));
    return haveCome();
  };
  List->InitListView(8, LoopListView::Supplier::Fn(this->Root, show));
  EXPECT_EQ(haveCome(), "") << "nobody stood there";
  Frame::Run(0.1f);
  EXPECT_EQ(comeAfter("ACDEFGH"), "CDE");
  Frame::Run(0.2f);
  EXPECT_EQ(comeAfter("ACDEFGH"), "CDE") << "he still hasn't seen them for long";
  Frame::Run(0.2f);
  EXPECT_EQ(haveCome(), "CDE") << "that frame was slow";
  Frame::Run(0.2f);
  EXPECT_EQ(haveCome(), "");
  Box->Find("m_scrollRows")->Get<ScrollView>()->Wheel({0, -1});
  EXPECT_EQ(comeAfter("ACDEFGH"), "") << "he has scrolled himself";
  Frame::Run(0.1f);
  List->MovePanelToItemIndex(0);
  EXPECT_EQ(haveCome(), "ACDE");
  all = "HGFEDCBA";
  List->SetListItemCount(8);
  EXPECT_EQ(haveCome(), "") << "that is another list";
  Frame::Run(0.1f);
  List->RefreshAllShownItem();
  Box->SetActive(false);
  comeAfter("ABCDEFGH");
  Box->SetActive(true);
  EXPECT_EQ(haveCome(), "") << "he hasn't looked at it meanwhile";
}

TEST_F(Lists, FollowChangesOfCountAndSize) {
  List->InitListView(20, Supplier());
  List->GetShownItemByItemIndex(1)->GetNode()->GetRect()->SizeDelta.y = 50;
  List->OnItemSizeChanged(1);
  EXPECT_EQ(Seen(), "0@0 1@110 2@170 3@280 ");
  List->MovePanelToItemIndex(19);
  List->SetListItemCount(5, false);  // the list gets shorter while its end is in view
  EXPECT_EQ(Seen(), "2@-70 3@40 4@300 ");
  Rows = Box->Find("m_scrollRows/Content/m_itemRow");
  List->SetListItemCount(0);
  EXPECT_EQ(Seen(), "");
  List->SetListItemCount(2);
  EXPECT_EQ(Seen(), "0@0 1@110 ");
}
}  // namespace
