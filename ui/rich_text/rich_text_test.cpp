/*
 * Checks on a test stage what brackets become in the drawn string, how large the text gets, where
 * its letters stand, how emoji move and how links answer. The emoji table and the link creator are
 * static and outlive a case. So the cases that add emoji use brackets of their own, and the one
 * that sets a creator takes it away at its end.
 */
#include "base/codec/pb_buf.h"
#include "base/text.h"
#include "core/time/game_time.h"
#include "engine/ui/arrange.h"
#include "engine/ui/test_stage.h"
#include "proto/role.h"
#include "ui/rich_text/rich_text_item.h"
#include "ui/rich_text/vertical_text.h"

namespace {
struct RichText : TestStage {
  // Adds no data, it only opens protected members to the cases.
  struct Seen : RichTextItem {
    using RichTextItem::Drawn;
    using RichTextItem::OnLinkClick;
  };
  Seen& Make() { return static_cast<Seen&>(Root->Add<RichTextItem>()); }
};

std::string s_clicked;

struct Link : IQexLinkParam {
  void InitParam(const std::string& format, const std::any& value) override {
    // Takes the four letters after "[1|", so the name in the message must be that long: "[1|Ada
    // |1|2|3|4]" gives "Ada ". The extra value has to be a const char*, or the cast throws.
    m_name = format.substr(3, 4) + (value.has_value() ? std::any_cast<const char*>(value) : "");
  }
  std::string GetText() const override { return m_name; }
  void LinkOnClick() override { s_clicked += m_name; }
  std::string m_name;
};
struct Links : IQexLinkParamCreator {
  std::unique_ptr<IQexLinkParam> CreateParam() override { return std::make_unique<Link>(); }
};

TEST_F(RichText, HoldsPicturesInBrackets) {
  Seen& text = Make();
  struct Case {
    const char* Given;
    const char* Drawn;
  };
  // An icon becomes a tag, an open bracket stays, a tab turns into four spaces, and a link
  // vanishes while no creator is set.
  for (const Case& c : {Case{"[icon_gold]20", "<img=gold>20"},
                        {"[a] [b", "[a] [b"},
                        {"a\tb", "a    b"},
                        {"<color=red>x</color>", "<color=red>x</color>"},
                        {"[1|name|1|2|3|4]!", "!"},
                        {"", ""}}) {
    text.UpdateLabel(c.Given);
    EXPECT_EQ(text.Drawn(), c.Drawn) << c.Given;
  }
}

// However a stranger calls himself: others read it, and what the game says around it stays as it is.
TEST_F(RichText, HasNoMarksInNames) {
  Seen& text = Make();
  const std::string longest(63, '<');
  for (const std::string name : {"<size=300>a", "<color=#00000000>", "</color>", "<a href=b>c", "<img=gold>",
                                 "[icon_gold]", "[", "a\nb", longest.c_str()}) {
    net::CSRoleBaseShowData sent, role;
    sent.RoleName = name;
    ProtoBase::PbWriteBuf bytes(1000), sentAgain(1000);
    // The name travels through bytes as in a message. Packing what was read must give as many
    // bytes again, so reading has kept the length of the name.
    sent.pack(bytes);
    ProtoBase::PbReadBuf read(bytes);
    role.unpack(read);
    EXPECT_EQ(role.pack(sentAgain), 0);
    EXPECT_EQ(sentAgain.position, bytes.position) << name;
    text.UpdateLabel(Format("<color=red>{0} has</color> [icon_gold]{1}", role.RoleName, 5));
    const TextShape& shape = text.ShapeFor({});
    std::string letters;
    for (const PlacedLetter& letter : shape.Letters) utf::Append(letters, letter.Code);
    EXPECT_EQ(letters, Replace(name, "\n", " ") + " has \uFFFC5");
    EXPECT_EQ(shape.Links.size() + shape.Marks.size(), 3u) << name;  // no tag, the colour and the picture
  }
}

TEST_F(RichText, IsStyledByItsAsker) {
  Seen& text = Make();
  RTIParam param;
  param.Content = "[icon_gold]20";
  param.IconSize = 40;
  param.OneLineWidth = 10;
  text.UpdateLabel(param);
  EXPECT_EQ(text.Drawn(), "<size=40><img=gold></size>20");
  EXPECT_EQ(text.Size, 22);
  // The asked width of 10 is raised to the largest of 10, the font's 22 and the picture's 40.
  EXPECT_EQ(text.LineWidth, 40) << "a picture fits into a line";
  param.IconSize = 0;
  text.UpdateLabel(param);
  EXPECT_EQ(text.Drawn(), "<img=gold>20");
  param.Content = "";
  param.FontSize = 30;
  // The look is left alone this time, so the font size of 30 is ignored and 22 stays.
  text.UpdateLabel(param, true);
  EXPECT_EQ(text.Drawn(), "");
  EXPECT_EQ(text.Size, 22);
}

TEST_F(RichText, IsAsWideAsItsLongestLine) {
  Seen& text = Make();
  RTIParam param;
  param.OneLineWidth = 200;
  auto size = [&](const char* words) {
    param.Content = words;
    text.UpdateLabel(param);
    // The node has its new size only once it is placed.
    PlaceNow(*text.GetNode());
    return text.GetNode()->Size();
  };
  Vec2 word = size("word");
  EXPECT_LT(word.x, 100);
  Vec2 many = size("many words which need several lines of that width");
  EXPECT_GT(many.x, word.x);
  EXPECT_LE(many.x, 200);
  EXPECT_GT(many.y, word.y * 1.5f);
  EXPECT_EQ(text.ContentRowNum(), std::lround(many.y / word.y));
  text.IconSize = 60;
  text.SetText("[icon_gold]\n5");
  EXPECT_EQ(text.ContentRowNum(), 2) << "however high its pictures are";
}

TEST_F(RichText, StandsInColumns) {
  auto& text = Root->Add<VerticalText>();
  text.Size = 20;
  text.SetText("ab");
  auto middle = [&](char32_t letter) {  // from the middle of a node of 100x60
    const std::vector<PlacedLetter>& letters = text.ShapeFor({100, 60}).Letters;
    const PlacedLetter& placed =
        *std::find_if(letters.begin(), letters.end(), [&](auto& each) { return each.Code == letter; });
    // Undoes what PlaceColumns did to the pen: half the advance and 0.37 of the size lead back to
    // the middle of the letter, and 50 and 30 move the origin from the corner to the middle of the
    // node.
    return Vec2{placed.Pen.x + placed.Advance / 2 - 50, std::round(placed.Pen.y + placed.Size * 0.37f + 30)};
  };
  // Two letters with a pitch of 20 stand half a step, 10, above and below the middle.
  EXPECT_EQ(middle('a'), (Vec2{0, 10}));
  EXPECT_EQ(middle('b'), (Vec2{0, -10}));
  text.SetText("a\n\nb");  // an empty column between them
  EXPECT_EQ(middle('a'), (Vec2{-20, 0}));
  EXPECT_EQ(middle('b'), (Vec2{20, 0}));
  text.hAlign = VerticalText::HorizontalAlignment::RightToLeft;
  EXPECT_EQ(middle('a'), (Vec2{20, 0}));
  text.SetText("abcd");
  text.CutLines = true;
  // A height of 60 holds three letters of 20, so "d" begins a second column. Columns run from the
  // right here, which puts it half a step left of the middle.
  EXPECT_EQ(middle('d'), (Vec2{-10, 0}));
}

TEST_F(RichText, ACopySaysTheSame) {
  Node* said = new Node("Said", Root);
  said->Add<RichTextItem>().UpdateLabel("[icon_gold]20");
  // Taken through Seen to get past the protection, yet its type is that of a member of
  // RichTextItem, so it can be called on the copy.
  const auto drawn = &Seen::Drawn;  // of every RichTextItem
  EXPECT_EQ((said->Clone(Root)->Get<RichTextItem>()->*drawn)(), "<img=gold>20");
}

TEST_F(RichText, ShiftsItsPicturesAlone) {
  RichTextCfgHelper::AddExpressData("[:|]", "calm", 1);
  Seen& text = Make();
  text.SetText("[icon_gold]5[:|]");
  // A copy, since ShapeFor returns a reference to a shape that later calls may change.
  const std::vector<PlacedLetter> before = text.ShapeFor({300, 60}).Letters;
  text.IconOffset = {3, -2};
  const std::vector<PlacedLetter>& after = text.ShapeFor({300, 60}).Letters;
  EXPECT_EQ(after[0].Pen, (before[0].Pen + Vec2{3, -2}));
  EXPECT_EQ(after[1].Pen, before[1].Pen);
  EXPECT_EQ(after[2].Pen, before[2].Pen) << "an emoji";
}

TEST_F(RichText, MovesItsEmoji) {
  // The frames are added out of order on purpose; they must still be shown as 1, 2, 3.
  for (int frame : {3, 1, 2}) {
    RichTextCfgHelper::AddExpressData("[:)]", "smile" + std::to_string(frame), frame);
  }
  Seen& text = Make();
  text.UpdateLabel("hi [:)]");
  std::string seen;
  GameTime::deltaTime = 0.1f;
  for (int i = 0; i < 8; ++i) {
    // Skips "hi <img=", which is 8 characters, and leaves "smile1>". A picture that is seen twice
    // in a row is noted once.
    std::string now = text.Drawn().substr(8);
    if (!seen.ends_with(now)) seen += now;
    text.LateUpdate();
  }
  EXPECT_TRUE(seen.starts_with("smile1>smile2>smile3>smile1>")) << seen;
}

TEST_F(RichText, TapsOnLinksReachTheirMaker) {
  RichTextCfgHelper::LinkParamCreator = std::make_unique<Links>();
  Seen& text = Make();
  // Has to come before the text, because links get their data while it is read.
  text.UpdateExData("+");
  text.UpdateLabel("see [1|Ada |1|2|3|4]");
  EXPECT_EQ(text.Drawn(), "see <a href=0>Ada +</a>");
  text.OnLinkClick("0");
  // There is no second link, so this tap adds nothing to s_clicked.
  text.OnLinkClick("1");
  EXPECT_EQ(s_clicked, "Ada +");
  RichTextCfgHelper::LinkParamCreator = nullptr;
}
}  // namespace
