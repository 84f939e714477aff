// Uses the built-in font: wide letters are 1 em wide, all others half an em; a line is 1.2 em high.
#include "engine/text/shape.h"
#include "engine/text/colored.h"

#include <gtest/gtest.h>

#include "base/text.h"
#include "engine/text/colored.h"
#include "engine/text/font.h"

namespace {
std::string LinesOf(const TextShape& shape) {
  std::string all;
  for (const TextLine& line : shape.Lines) {
    if (&line != shape.Lines.data()) all += '|';
    for (int32_t i = 0; i < line.Count; ++i) utf::Append(all, shape.Letters[line.First + i].Code);
  }
  return all;
}
}  // namespace

TEST(Shape, BreaksLines) {
  struct Case {
    const char* Text;
    float Width;  // at font size 10
    const char* Lines;
  };
  const Case cases[] = {
      {"", 50, ""},
      {"one two three", 40, "one two |three"},
      {"one two   three", 35, "one two   |three"},    // blanks hang over the edge
      {"incomprehensible", 40, "incompre|hensible"},  // a word longer than the line
      {"种下向日葵", 30, "种下向|日葵"},              // anywhere between Chinese letters
      {"种下向，日葵", 30, "种下|向，日|葵"},         // never before closing marks
      {"种下（向日葵）", 30, "种下|（向日|葵）"},     // never after opening ones
      {"获得100金币", 30, "获得|100金|币"},           // numbers stay whole
      {"one\ntwo\n", 0, "one|two|"},
      {"a<b>b</b><u>c", 0, "ab<u>c"},  // unknown tags are text
      {"1 < 2 <color=red", 0, "1 < 2 <color=red"},
  };
  for (const Case& each : cases) {
    TextStyle style;
    style.Size = 10;
    EXPECT_EQ(LinesOf(Shape(each.Text, style, {each.Width, 0})), each.Lines) << each.Text;
  }
}

TEST(Shape, PlacesLinesByTheirAlignment) {
  TextStyle style;
  style.Size = 10;
  style.Align = TextAlign::Center;
  TextShape shape = Shape("ab\n中中中", style, {50, 0});
  EXPECT_EQ(shape.Size, (Vec2{30, 24}));
  EXPECT_FLOAT_EQ(shape.Lines[0].Left, 20);
  EXPECT_FLOAT_EQ(shape.Lines[1].Left, 10);
  EXPECT_FLOAT_EQ(shape.Lines[1].Top, -12);
  EXPECT_FLOAT_EQ(shape.Letters[1].Pen.x, 25);
}

TEST(Shape, ColorTagsNest) {
  TextShape shape = Shape("<color=#ff0000>a<color=green><size=48>b</color>c</color>d");
  ASSERT_EQ(LinesOf(shape), "abcd");
  auto mark = [&](int i) { return shape.Marks[shape.Letters[i].Mark]; };
  EXPECT_EQ(mark(0).Tint, Color::Hex(0xFF0000));
  EXPECT_EQ(mark(1).Tint, Color::Hex(0x008000));
  EXPECT_EQ(mark(1).Size, 48);
  EXPECT_EQ(mark(2).Tint, Color::Hex(0xFF0000));
  EXPECT_EQ(mark(2).Size, 0);
  EXPECT_FALSE(mark(3).Colored);
}

TEST(Shape, BestFitTakesTheLargestSizeThatFits) {
  TextStyle style;
  style.Size = 40;
  style.SmallestSize = 10;
  EXPECT_EQ(Shape("中中", style, {100, 50}).FontSize, 40);
  EXPECT_EQ(Shape("中中中中", style, {100, 30}).FontSize, 25);     // one line of 4 letters
  EXPECT_EQ(Shape("中中中中", style, {100, 80}).FontSize, 33);     // two lines
  EXPECT_EQ(Shape("中中中中中中", style, {10, 10}).FontSize, 10);  // nothing fits
  EXPECT_EQ(Shape("1234567", style, {100, 80}).Lines.size(), 1);   // a number in two lines would read as two
  EXPECT_EQ(Shape("1234567", style, {10, 10}).Lines.size(), 1);
  EXPECT_EQ(Shape(std::string(60, '7'), style, {100, 80}).Lines.size(), 3);  // no number is that long
  EXPECT_EQ(LinesOf(Shape("garden party", style, {90, 80})), "garden |party");
  EXPECT_EQ(Shape("garden party", style, {90, 80}).FontSize, 30);  // 40 would cut "garden"
  EXPECT_EQ(Shape("garden", style, {20, 80}).FontSize, 20);        // even 10 would: so the letters stay large
  EXPECT_EQ(Shape(std::string(25, 'x'), style, {100, 250}).FontSize, 40);  // no word is that long
  EXPECT_EQ(Shape("中！", style, {40, 100}).FontSize, 40);                 // one letter below the other
}

TEST(Shape, LinksCoverEachOfTheirLines) {
  TextStyle style;
  style.Size = 10;
  TextShape shape = Shape("去<a href=shop>商店看看</a>吧", style, {30, 0});
  ASSERT_EQ(LinesOf(shape), "去商店|看看吧");
  ASSERT_EQ(shape.Links.size(), 1u);
  EXPECT_EQ(shape.Links[0].Boxes, (std::vector<Area>{{{10, -12}, {30, 0}}, {{0, -24}, {20, -12}}}));
  EXPECT_EQ(shape.LinkAt({15, -20})->Value, "shop");
  EXPECT_EQ(shape.LinkAt({5, -5}), nullptr);
}

TEST(Shape, PicturesStandBetweenLetters) {
  TextStyle style;
  style.Size = 10;
  TextShape shape = Shape("<img=gold>5", style);
  EXPECT_EQ(shape.Pictures, std::vector<std::string>{"gold"});
  EXPECT_FLOAT_EQ(shape.Size.x, 17);
}

TEST(Shape, MarksAreReadAsTheyAreWritten) {
  for (const std::string& text : {Colored("c22a3c"_rgb, 5), std::string("<color=c22a3c>5</color>")}) {
    EXPECT_EQ(Shape(text).Marks[1].Tint, "c22a3c"_rgb) << text;
  }
  EXPECT_EQ(ColorCode("01020380"_rgb), "01020380");
}

TEST(Shape, LinesBelowTheBoxCanBeCut) {
  TextStyle style;
  style.Size = 10;
  style.CutLines = true;
  TextShape shape = Shape("a\nb\nc", style, {100, 25});
  EXPECT_EQ(shape.Lines.size(), 2u);
  EXPECT_FLOAT_EQ(shape.Size.y, 24);
}

TEST(Shape, MarksBesideLettersTakeNoRoom) {
  for (const char* text : {"e\u0301", "e\uFE0F", "\u202Ee", "e\U0001F3FD"}) {
    EXPECT_EQ(Shape(text).Size, Shape("e").Size) << text;
  }
}

// The last test here: from now on letters are those of the real fonts.
TEST(Font, HasWhatPlayersWriteAndABoxForAllElse) {
  LoadFonts();
  Font& font = Font::Get(true);
  for (std::string_view names = "龍瑋咗髙ァ김앜ㅋㅠễ♥"; char32_t code = utf::Next(names);) {
    EXPECT_TRUE(font.Has(code)) << static_cast<uint32_t>(code);
  }
  constexpr char32_t kSmile = 0x1F600, kHeart = 0x1F9E1, kBlank = 0x2003, kFiller = 0x3164;
  EXPECT_FALSE(font.Has(kSmile) || font.Has(kBlank) || font.Has(kFiller));
  EXPECT_TRUE(font.LetterOf(kSmile).Spot.Page);
  EXPECT_EQ(font.LetterOf(kHeart).Spot.Min, font.LetterOf(kSmile).Spot.Min) << "each takes room of its own";
  EXPECT_FALSE(font.LetterOf(kBlank).Spot.Page);
}
