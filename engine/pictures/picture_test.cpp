#include "engine/pictures/picture.h"

#include <gtest/gtest.h>

#include "base/console.h"
#include "engine/content/content.h"
#include "engine/pictures/picture_list.h"

TEST(Pictures, AreFoundByName) {
  const Picture& gold = Pictures::Find("gold");
  EXPECT_EQ(gold.Size, (Vec2{128, 128}));
  EXPECT_EQ(&gold, &Pictures::Find("gold"));
  EXPECT_EQ(Pictures::Find("btn_close").Icon, &Pictures::Find("glyph_close"));
  EXPECT_GT(Pictures::Find("btn_green").Edges.Left, 0);
  EXPECT_TRUE(Content::Missing().empty());

  // Names may come from tables and servers: only files of the folder are opened.
  EXPECT_EQ(Pictures::Find("../art/gold").Spot.Page, nullptr);
  EXPECT_EQ(Content::Missing(), List<std::string>{"picture ../art/gold"});
}

// Another source of content, such as an update, may bring another list of pictures.
TEST(Pictures, AnotherSourceHasAListOfItsOwn) {
  const Picture& before = Pictures::Find("btn_green");
  Content::UseSource(Content::Source::Fn(&console::OnMessage, [](const std::string& file) {
    return file == "art/pictures.txt" ? std::optional<std::string>("same btn_green gold\n") : std::nullopt;
  }));
  EXPECT_EQ(&Pictures::Find("btn_green"), &Pictures::Find("gold"));
  EXPECT_GT(before.Edges.Left, 0) << "who shows it may go on";
}

TEST(Pictures, WrongLinesOfTheListAreLeftOut) {
  console::SetPrinting(false);
  auto lines = ReadPictureList(
      "# a comment\n"
      "box good body=FF0000 radius=3\n"
      "box bad body=red\n"
      "box short line=FF0000\n"
      "stretch frame edges=1,2,3,4\n"
      "circle what\n"
      "same other good\n");
  ASSERT_EQ(lines.size(), 3u);
  EXPECT_EQ(lines[0].Style.Top, Color::Hex(0xFF0000));
  EXPECT_EQ(lines[1].Edges, (Margins{1, 2, 3, 4}));
  EXPECT_EQ(lines[2].Other, "good");
}

TEST(Pictures, BytesFromOutsideAreChecked) {
  EXPECT_THROW(Pictures::Read("portrait", "no picture"), GameError);
  Ref<Picture> portrait = Pictures::Read("portrait", *Content::Read("art/gold.png"));
  EXPECT_EQ(portrait->Size, (Vec2{128, 128}));
}
