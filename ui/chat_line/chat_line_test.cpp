#include "config/rows/text.h"
#include "config/tables/test_tables.h"
#include "game/data/activity_data_mgr.h"
#include "game/event/ICommUI.h"
#include "ui/chat_line/home_chat_info_block.h"
#include "ui/window/test_ui.h"

namespace {
struct ChatLineWindow : UIWindow {};

TEST_F(TestUI, TheStripIsDressedForTheFestival) {
  TestTables tables;
  tables.Add<ResDef::TextureChangeConfig>("GroupID\tOldTexture\tNewTexture\n1\ttip\tfestival_gift\n");
  Layouts::AddText("chat_line_test.ui", "window ChatLineWindow\n");
  auto strip = Mgr().ShowWindow<ChatLineWindow>()->CreateWidgetByType<HomeChatInfoBlock>();
  EXPECT_EQ(strip->m_imgDi->Shows.Name(), "tip");
  ActivityDataMgr::Instance().CurOpenActivityFestival = ResDef::ActivityType::ACTIVITY_TYPE_SPRING;
  GameEvent::Get<ICommUI>().OnActivityOpenChg();
  EXPECT_EQ(strip->m_imgDi->Shows.Name(), "festival_gift");
}
}  // namespace
