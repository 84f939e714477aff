/*
 * Checks that a table swaps picture names during the spring festival and swaps them back
 * afterwards.
 */
#include "config/rows/text.h"
#include "config/tables/test_tables.h"
#include "engine/ui/test_stage.h"
#include "game/data/activity_data_mgr.h"
#include "ui/style/festival_theme_change_helper.h"

namespace {
TEST_F(TestStage, PicturesAreDressedForTheSpringFestivalOnly) {
  TestTables tables;
  tables.Add<ResDef::TextureChangeConfig>(
      "GroupID\tOldTexture\tNewTexture\n1\tgift\tfestival_gift\n2\tgold\tstone\n");
  using Helper = FestivalThemeChangeHelper;
  Image& image = (new Node("m_imgGift", Root))->Add<Image>();
  auto& festival = ActivityDataMgr::Instance().CurOpenActivityFestival;
  festival = ResDef::ActivityType::ACTIVITY_TYPE_SPRING;
  Helper::SetSpriteFestivalThemeActTexture(&image, "gift");
  EXPECT_EQ(image.Shows.Name(), "festival_gift");
  festival = {};
  // The last argument is ignoreIcon, and the node's name holds "m_img": the picture stays dressed
  // although the festival is over.
  Helper::CheckImageChangeFestivalTexture(&image, false, true);
  EXPECT_EQ(image.Shows.Name(), "festival_gift");
  // Now the table is read the other way, from festival_gift to gift.
  Helper::CheckImageChangeFestivalTexture(&image);
  EXPECT_EQ(image.Shows.Name(), "gift");
  // Outside the festival the name is used as given, though the table has stone for it.
  Helper::SetSpriteFestivalThemeActTexture(&image, "gold");
  EXPECT_EQ(image.Shows.Name(), "gold");
}
}  // namespace
