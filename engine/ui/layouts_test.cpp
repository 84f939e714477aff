/*
 * Checks that layout texts become the right trees of nodes, and that mistakes in them are reported
 * with file and line. Each test adds its own text to Layouts and then finds or shows views by the
 * names "UI/...". The checks look at the results in the nodes: components, sizes after drawing,
 * positions and captions. Errors are gathered by the fixture's ErrorOf, which turns an exception
 * into its message.
 */
#include "engine/layout/layouts.h"

#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/test_stage.h"
#include "engine/ui/text.h"

namespace {
// Adds nothing to Text: it only lets a layout ask for a class derived from the one that a text
// node would get anyway.
struct LinkText : Text {};
std::string NumberedText(int32_t id) { return "text " + std::to_string(id); }

struct LayoutsTest : TestStage {
  // Both steps are inside the try, so it does not matter whether a mistake is noticed when the
  // text is added or when the view is built.
  static std::string ErrorOf(const std::string& text) {
    try {
      Layouts::AddText("bad.ui", text);
      Layouts::Find("UI/Bad");
    } catch (const GameError& error) {
      return error.what();
    }
    // No expected message reads so, which makes a mistake that goes unnoticed fail the test.
    return "none";
  }
};

TEST_F(LayoutsTest, BuildsWholeWindows) {
  // Must come before the view is built, since a component name that is not registered is an error.
  RegisterComponent<LinkText>();
  Layouts::AddText("mail.ui", R"(
window MailUI                      img=win_full
  m_rectContainer                  @c 0,0 *x*-160
    Title                          @t 0,-20 400x60 "Mail"
    m_goMailList                   @t 0,-100 *-40x*-240 +ScrollView content=m_tfMailRoot
      m_tfMailRoot                 @t 0,0 *x0 +Column gap=10 hug=true
    m_goNoMailBg                   @c 0,0 420x420 img=mail_none off
    m_btnBack                      @bl 20,30 90x90 img=btn_back
    m_btnDeleteAll                 @b -120,30 220x80 img=btn_grey "Remove read"
    m_btnReceiveAll                @b 120,30 220x80 img=btn_green "Take all"
      m_tfRedPoint                 @tr -8,-8 0x0

widget MailItem                    @t 0,0 690x150 img=mail_row
  m_imgIcon                        @l 20,0 100x100 img=yj_weikai
    m_imgReward                    @br 0,0 50x50 img=main_baoixang2
  m_textTitle                      @tl 140,-20 360x40 size=28 align=left
  m_textTime                       @bl 140,20 200x30 align=left
  m_textBeforeTime                 @tr -20,-20 160x30 align=right
  m_textFinishTime                 @br -20,20 280x30 align=right color=d04020
  m_tfRedPoint                     @tr -10,-10 0x0
  m_imgCover                       img=mail_cover +CanvasGroup alpha=0 blocks=false

window MailContentUI
  Panel                            @c 0,0 660x900 img=win_small
    m_textTitle                    @t 0,-30 520x50 size=32
    m_btnClose                     @tr 10,10 80x80 img=btn_close
    m_textSolution                 @t 0,-96 580x36 align=left
      m_textSendTime               @r 0,0 280x36 align=right
    m_rectScroll                   @t 0,-150 580x330 +ScrollView content=m_rectContent
      m_rectContent                @t 0,0 *x0 +Column hug=true
        m_textBody                 align=left +LinkText
    m_goBg                         @b 0,140 600x230 img=panel_dark
    m_goReward                     @b 0,30 600x340
      m_tfRewardRoot               @t 0,-20 560x190 +Row gap=16
        m_itemReward = RewardItem
      m_btnReceive                 @b 0,0 240x80 img=btn_green "Take"
      m_goRewardFetch              @b 0,0 200x80 img=stamp_taken off

widget RewardItem                  @c 0,0 120x120
)");
  Node& mail = Show("UI/MailUI");
  Node& list = *mail.Find("m_rectContainer/m_goMailList");
  // The layout names the content before the line that defines it, so such names can only be
  // resolved once the nodes below exist.
  EXPECT_EQ(list.Get<ScrollView>()->Content.Get(), list.Find("m_tfMailRoot"));
  EXPECT_FALSE(mail.Find("m_rectContainer/m_goNoMailBg")->ActiveSelf());
  EXPECT_EQ(mail.Get<Image>()->Shows.Name(), "win_full");
  EXPECT_EQ(mail.Find("m_rectContainer/Title/Text")->Get<Text>()->GetText(), "Mail");
  for (int i = 0; i < 3; ++i) Layouts::Find("UI/MailItem")->Clone(list.Find("m_tfMailRoot"));
  Stage::Draw();
  // The width is that of the screen, 750, less 40. The height comes from hug: three items of 150
  // and two gaps of 10 make 470.
  EXPECT_EQ(list.Find("m_tfMailRoot")->Size(), (Vec2{710, 470}));

  Node& content = Show("UI/MailContentUI");
  Node& body = *content.Find("Panel/m_rectScroll/m_rectContent/m_textBody");
  ASSERT_EQ(body.Get<Text>(), body.Get<LinkText>());  // one text, of the class that was asked for
  body.Get<Text>()->SetText("one\ntwo\nthree");
  Stage::Draw();
  // The body has no size in the layout; its three lines must make it grow, and the hugging column
  // around it.
  EXPECT_GT(body.Parent()->Size().y, 80);
  // A view placed inside another with "=" starts hidden, though its line does not say off.
  EXPECT_FALSE(content.Find("Panel/m_goReward/m_tfRewardRoot/m_itemReward")->ActiveSelf());
}

TEST_F(LayoutsTest, NodesBesideAWidgetMayHaveTheNamesOfItsParts) {
  Layouts::AddText("icons.ui", R"(
widget Icon
  Inner
    m_tfEffect

widget Framed
  m_itemIcon = Icon
    m_tfEffect                     at=1,2,0
  m_tfEffect                       at=3,4,0
)");
  // The m_tfEffect indented below m_itemIcon changes the part inside Icon, although that lies
  // deeper, under Inner. The one beside m_itemIcon is a node of its own. If the names were mixed
  // up, one of the two places, 1 and 3, would be wrong.
  const Node& framed = *Layouts::Find("UI/Framed");
  ASSERT_TRUE(framed.Find("m_tfEffect"));
  EXPECT_EQ(framed.Find("m_tfEffect")->Position().x, 3);
  EXPECT_EQ(framed.Find("m_itemIcon/Inner/m_tfEffect")->Position().x, 1);
}

TEST_F(LayoutsTest, WhatAChangedCopySaysTakesThePlaceOfTheOldText) {
  // Gives texts by number without any table: id 8 becomes "text 8".
  Text::TextOfId = Delegate<std::string(int32_t)>::Plain<&NumberedText>();
  Layouts::AddText("copies.ui", R"(
widget Asks
  m_btnWritten                     "Bind"
  m_btnNumbered                    id=7

widget AsksAgain : Asks
  m_btnWritten                     id=8
  m_btnNumbered                    "Rate"
)");
  // Each button changes the kind of its caption, one from words to a number and the other from a
  // number to words. What the copy says must win both times, with nothing left of "Bind" or of id
  // 7.
  Node& again = Show("UI/AsksAgain");
  EXPECT_EQ(again.Find("m_btnWritten/Text")->Get<Text>()->GetText(), "text 8");
  EXPECT_EQ(again.Find("m_btnNumbered/Text")->Get<Text>()->GetText(), "Rate");
  EXPECT_GT(again.Find("m_btnNumbered/Text")->Get<Text>()->SmallestSize, 0);  // longer words fit, too
  // The delegate is static and would otherwise go on answering in the tests that follow.
  Text::TextOfId = {};
}

TEST_F(LayoutsTest, ErrorsNameTheLine) {
  const std::pair<const char*, const char*> cases[] = {
      {"widget Bad\n  m_imgA colour=ff0000",
       "bad.ui:2: m_imgA has no colour, but: color taps img fill amount round hole"},
      {"widget Bad\n  m_textA color=red", "bad.ui:2: \"red\" is not a colour such as d04020 or d0402080"},
      {"widget Bad\n  A +Colum gap=1", "bad.ui:2: no component Colum"},
      {"widget Bad\n  A +Column\n  B +Column gab=1",
       "bad.ui:3: Column has no gab, but: gap hug align padding reverse"},
      {"widget Bad\n  A +ScrollView content=Kontent", "bad.ui:2: \"Kontent\" is not a node of this layout"},
      {"widget Bad\n  m_itemA = Nothing", "bad.ui:2: no view Nothing"},
      {"widget Bad\n  m_itemA = Bad", "bad.ui:2: UI/Bad contains itself"},
      {"widget Bad : Nothing", "bad.ui:1: no view Nothing"},
      {"widget Bad\n  m_buttonA", "bad.ui:2: unknown kind of field: m_buttonA"},
  };
  for (const auto& [text, error] : cases) EXPECT_EQ(ErrorOf(text), error);
}
}  // namespace
