/*
 * Parses short layout texts and checks the trees, the exact error messages and the paths that come
 * out. A last test covers the rules by which a field's name gives its component and its handler.
 * The tests share no state, so their order does not matter.
 */
#include "engine/layout/layout_text.h"

#include <gtest/gtest.h>

#include "base/error.h"
#include "engine/layout/field_kind.h"

namespace {
TEST(LayoutText, ReadsEveryPartOfALine) {
  std::vector<LayoutView> views = ParseLayouts("a.ui", R"(# mail
window MailUI                      img=win_full
  m_btnBack-  @bl 20,30 *-40x90 "Say \"hi\"" off size=28 +Clips open=0.3 idle=1,loop
    m_itemReward = RewardItem on

widget MailItem : RewardItem
asset Model/Plant/P1
)");
  ASSERT_EQ(views.size(), 3u);
  EXPECT_EQ(AssetPath(views[0]), "UI/MailUI");
  EXPECT_EQ(views[0].Root.Settings[0].Value, "win_full");
  const LayoutNode& back = views[0].Root.Children[0];
  EXPECT_EQ(back.Name, "m_btnBack");
  EXPECT_TRUE(back.Unhandled);
  EXPECT_EQ(back.Text, "Say \"hi\"");
  EXPECT_EQ(back.Active, false);
  EXPECT_EQ(back.Settings[0].Key, "size");
  // A setting's value stays raw text, so the comma in "1,loop" does not split it. The settings
  // after +Clips belong to that component; size=28 stands before it and so belongs to the node.
  EXPECT_EQ(back.Components[0].Settings[1].Value, "1,loop");
  // The star stands for the parent's length: 750 - 40 = 710, while the 90 is fixed.
  EXPECT_EQ(back.Place->SizeIn({750, 1334}), (Vec2{710, 90}));
  EXPECT_EQ(back.Place->Pivot, (Vec2{0, 0}));
  EXPECT_EQ(back.Children[0].Widget, "RewardItem");
  EXPECT_EQ(back.Children[0].Active, true);
  EXPECT_EQ(views[1].Base, "RewardItem");
  EXPECT_EQ(AssetPath(views[2]), "Model/Plant/P1");
}

TEST(LayoutText, ErrorsNameFileAndLine) {
  const std::pair<const char*, const char*> cases[] = {
      {"window A\n   m_btnB", "a.ui:2: indent with two blanks a level"},
      {"window A\n\n    m_btnB", "a.ui:3: indented too far"},
      {"screen A", "a.ui:1: window, widget or asset expected, not screen"},
      {"window A\n  B @x 0,0 1x1", "a.ui:2: no anchor: x (c t b l r tl tr bl br)"},
      {"window A\n  B @c 0 1x1", "a.ui:2: a position such as 0,-20 expected, not 0"},
      {"window A\n  B @c 0,0 1x1* ", "a.ui:2: a size such as 90x40 or *x*-40 expected, not 1x1*"},
      {"window A\n  B \"x", "a.ui:2: a quote is missing"},
      {"window A\n  B red", "a.ui:2: key=value expected, not red"},
      {"window A\n  B =", "a.ui:2: key=value expected, not ="},
      {"window", "a.ui:1: a name expected"},
  };
  for (const auto& [text, error] : cases) {
    try {
      ParseLayouts("a.ui", text);
      ADD_FAILURE() << "accepted: " << text;
    } catch (const GameError& raised) {
      EXPECT_STREQ(raised.what(), error);
    }
  }
}

TEST(LayoutText, NamesSayWhatAFieldIs) {
  EXPECT_EQ(FindFieldKind("m_btnSignIn")->Component, "Button");
  // The prefix m_btn is taken off, and the rest goes between "OnClick" and "Btn".
  EXPECT_EQ(HandlerName(*FindFieldKind("m_btnSignIn"), "m_btnSignIn"), "OnClickSignInBtn");
  EXPECT_EQ(HandlerName(*FindFieldKind("m_toggleSkipAnim"), "m_toggleSkipAnim"), "OnToggleSkipAnimChange");
  EXPECT_EQ(HandlerName(*FindFieldKind("m_imgIcon"), "m_imgIcon"), "");
  EXPECT_EQ(FindFieldKind("m_buttonBack"), nullptr);
  EXPECT_EQ(FindFieldKind("Title"), nullptr);
}
}  // namespace
