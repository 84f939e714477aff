#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "game/player/features.h"
#include "ui/item_source/get_item_tips_ui.h"
#include "ui/window/test_ui.h"

namespace {
struct ItemSource : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables s_tables;  // for the whole run, as the rows
    static const bool done = [] {
      s_tables.Add<ResDef::GoodsConfig>(
          "ItemID\tNameTextId\tGetWayID\n5\tSeed\t101 0 102 103\n6\tStone\t\n7\tSoul\t104\n");
      s_tables.Add<ResDef::GetGoodsWayConfig>(
          "WayId\tFuncID\tWayName\tEventType\n"
          "101\t0\tThe shop\t1\n102\t0\tLogin\t2\n103\t0\tSecret\t0\n104\t264\tLater\t1\n");
      return true;
    }();
    ASSERT_TRUE(done);
    Window = Mgr().ShowWindow<GetItemTipsUI>();
  }
  // The ways as they are listed, with a ">" where a button leads there.
  std::string Ways() const {
    std::string ways;
    for (Node* row : Window->m_itemWays->Find("m_tfWays")->Children()) {
      if (!row->ActiveSelf()) continue;
      ways += row->Find("m_textDesc")->Get<Text>()->GetText();
      ways += row->Find("BtnNode/m_btnGo")->ActiveSelf() ? "> " : " ";
    }
    return ways;
  }
  Handle<GetItemTipsUI> Window;
};

TEST_F(ItemSource, ListsTheWaysThatLeadSomewhere) {
  int closed = 0;
  Window->Initdata(5, 3, Delegate<void()>::Fn(this, [&] { ++closed; }));
  EXPECT_EQ(Window->m_textItemName->GetText(), "Seed");
  EXPECT_EQ(Ways(), "The shop> Login ");
  Run(0.5f);
  Pointer::Tap(*Window->m_itemWays->Find("m_tfWays")->Children().at(1)->Find("BtnNode/m_btnGo"));
  EXPECT_EQ(closed, 1);
  EXPECT_FALSE(Mgr().GetWindowIsShow<GetItemTipsUI>());
}

TEST_F(ItemSource, StaysWhileTheWayIsClosed) {
  int closed = 0;
  Window->Initdata(7, 0, Delegate<void()>::Fn(this, [&] { ++closed; }));
  Run(0.5f);
  Pointer::Tap(*Window->m_itemWays->Find("m_tfWays")->Children().at(1)->Find("BtnNode/m_btnGo"));
  EXPECT_EQ(closed, 0);
  EXPECT_TRUE(Mgr().GetWindowIsShow<GetItemTipsUI>());
}

TEST_F(ItemSource, OnlyTellsTheWaysDuringABattle) {
  Features().IsRunningBattle = [] { return true; };
  Window->Initdata(5, 3, {});
  EXPECT_EQ(Ways(), "The shop Login ");
}

TEST_F(ItemSource, HasItsHeightAtOnce) {
  Window->Initdata(5, 3, {});
  Run(0.02f);
  const float height = Window->m_tfPanel->Size().y;
  Run(0.5f);
  EXPECT_EQ(Window->m_tfPanel->Size().y, height);
}

TEST_F(ItemSource, StaysEmptyForAnUnknownItem) {
  Window->Initdata(99, 0, {});
  EXPECT_EQ(Window->m_textItemName->GetText(), "");
  EXPECT_EQ(Ways(), "");
}
}  // namespace
