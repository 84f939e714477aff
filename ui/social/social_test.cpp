/*
 * Tests how likes are counted in a short text, how the like tips close by themselves and how a
 * title finds its row and effect. The Social fixture adds the title rows and window layouts on its
 * first SetUp and opens a new SocialWindow for every test. The title test hangs its widget on that
 * window, and the tip test moves time on with Run.
 */
#include "config/tables/test_tables.h"
#include "ui/social/comm_give_like_widget.h"
#include "ui/social/comm_title_widget.h"
#include "ui/social/main_give_like_tips_ui.h"
#include "ui/window/test_ui.h"

namespace {
struct SocialWindow : UIWindow {};
struct Rewards : UIWindow {
  UIWindowType GetWindowType() override { return UIWindowType::WindowTop; }
};

struct Social : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables s_tables;  // for the whole run, as the rows
    // The initialiser runs on the first SetUp only, so later tests don't add the rows and layouts
    // a second time.
    static const bool done = [] {
      s_tables.Add<ResDef::TitleConfig>(
          "TitleID\tTitleName\tEffectPath\tActiveType\tActiveParam\n"
          "3\tGardener\tEffect/UI/RedPoint\t1\t77\n4\tKing\t\t1\t78\n");
      Layouts::AddText("social_test.ui", "window SocialWindow\nwindow Rewards\n");
      return true;
    }();
    ASSERT_TRUE(done);
    Window = Mgr().ShowWindow<SocialWindow>();
  }
  Handle<SocialWindow> Window;
};

TEST_F(Social, LikesAreCountedInTenThousands) {
  struct Case {
    uint32_t Number;
    const char* Text;
  };
  // From 10000 on the count has one decimal and is rounded: 99999 already reads 10.0W. Above
  // 100000 the text stays at 10W+.
  for (const Case& c : {Case{9999, "9999"},
                        {10000, "1.0W"},
                        {12345, "1.2W"},
                        {99999, "10.0W"},
                        {100000, "10.0W"},
                        {100001, "10W+"}}) {
    EXPECT_EQ(CommGiveLikeWidget::FormatLikeNum(c.Number), c.Text);
  }
}

// The second text doesn't make the tip stay longer, and the window goes with the last one.
TEST_F(Social, TipsOfLikesGoAwayByThemselves) {
  Handle<MainGiveLikeTipsUI> tips = Mgr().ShowWindow<MainGiveLikeTipsUI>();
  tips->InitTips("one");
  Mgr().ShowWindow<Rewards>();
  Run(1);
  // Rewards is a WindowTop and opened later, yet the tips must stay last in the sorted list.
  EXPECT_EQ(Mgr().GetSortWindowList().back(), tips) << "he reads it above them";
  tips->InitTips("two");
  tips->Init("Ada");
  EXPECT_EQ(tips->m_textSelfTips->GetText(), "two");
  // 1.7 have passed since "one" but only 0.7 since "two", so the first text set the end.
  Run(0.7f);
  EXPECT_FALSE(tips->m_goSelfTips->ActiveSelf());
  EXPECT_TRUE(tips->m_rectTips->ActiveSelf());
  // The part that Init filled runs on its own time, and the window closes only after it has ended,
  // too.
  Run(1);
  EXPECT_FALSE(Mgr().GetWindowIsShow<MainGiveLikeTipsUI>());
}

TEST_F(Social, TitlesBringTheirEffects) {
  Handle<CommTitleWidget> title = Window->CreateWidgetByType<CommTitleWidget>();
  title->Init(3u, false, false);
  EXPECT_EQ(title->m_textChengHao->GetText(), "Gardener");
  EXPECT_EQ(title->m_tfEffNode->Children().size(), 1u);
  // Row 4 is found by its ActiveParam 78 and has no EffectPath, so the effect of row 3 must be
  // gone.
  title->InitByActiveId(78, false, false);
  FreeDestroyed();
  EXPECT_EQ(title->m_textChengHao->GetText(), "King");
  EXPECT_TRUE(title->m_tfEffNode->Children().empty());
  title->SetScale(0.6f);
  EXPECT_FLOAT_EQ(title->m_goUsing->Scale.x, 1.4f);
  // There is no row 99, so the title hides itself.
  title->Init(99u, false, false);
  EXPECT_FALSE(title->Visible());
}
}  // namespace
