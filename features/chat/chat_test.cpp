#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/chat.h"
#include "config/tables/test_tables.h"
#include "features/chat/chat_link.h"
#include "features/chat/chat_windows.h"
#include "game/chat/chat_sys.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/emoji_data_mgr.h"
#include "proto/battle_report.h"
#include "proto/guide.h"
#include "ui/chat_line/home_chat_info_block.h"
#include "ui/rich_text/rich_text_cfg_helper.h"
#include "ui/window/test_ui.h"
#include "ui/window/window_classes.h"

void InGame_chat();

namespace {
struct StripWindow : UIWindow {};

struct ChatTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;  // for the whole run, as the rows
    tables.Add<ResDef::ChatExpressionConfig>(
        "FormatStr\tFrameNo\tIconName\tIsChat\n[a]\t1\tstar\t1\n[a]\t2\theart\t1\n[b]\t1\tgold\t0\n");
    UseChatTexts();
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/chat");
    Layouts::AddText("chat_test.ui", "window StripWindow\n");
    if (!FindWindowClass("ChatUI")) InGame_chat();
    Chat.OnInit();
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = 9;
  }
  void Hear(int32_t channel, uint64_t role, const std::string& text) {
    static uint64_t id = 0;
    auto notify = MakeRef<net::CSChatNotifySpeak>();
    notify->ChatItmeCnt = 1;
    net::CSChatItemData& message = *notify->ChatItemData[0];
    message.MsgID = ++id;
    message.ChatType = static_cast<uint8_t>(channel);
    message.RoleBaseData->RoleID = role;
    message.Text = text;
    Server.Receive(notify);
  }
  ScriptedConnection Server;
  ChatSys& Chat = ChatSys::Instance();
};

TEST_F(ChatTest, TextsDrawTheEmojiOfTheTables) {
  EXPECT_EQ(RichTextCfgHelper::GetExpressionData("[a]")->m_listFrameIcon.size(), 2u);
  EXPECT_TRUE(RichTextCfgHelper::GetExpressionData("[b]"));
}

TEST_F(ChatTest, LinksNameWhatTheyShow) {
  const std::pair<const char*, const char*> cases[] = {
      {"[3|Sunflower|1001|0|2|0]", "Sunflower"}, {"[1|Sword|5|1|0|7]", "[Sword]"}, {"[1||5|1|0|7]", ""}};
  for (auto [link, text] : cases) {
    EXPECT_EQ(RichTextCfgHelper::CreateLinkParam(link, {})->GetText(), text) << link;
  }
}

TEST_F(ChatTest, TheNewestMessageLeadsToItsConversation) {
  constexpr uint64_t kMoss = 7;
  Hear(kPrivateChat, kMoss, "hello");
  Mgr().ShowWindow<StripWindow>(false)->CreateWidgetByType<HomeChatInfoBlock>();
  Run(0.1f);
  Pointer::Tap("StripWindow/HomeChatInfoBlock");
  EXPECT_TRUE(Mgr().GetUIWindowByType("ChatUI"));
  EXPECT_EQ(Chat.curChatChannel, kPrivateChat);
  EXPECT_EQ(Server.Last<net::CSChatIsRead>()->RoleID, kMoss);
}

TEST_F(ChatTest, MessagesAreSentBesideTheEmoji) {
  FindWindowClass("ChatUI")->Show(Mgr(), false, {});
  Run(0.5f);
  Pointer::Tap("ChatUI/m_rectContainer/m_goInput/m_btnLink");
  Run(0.5f);
  Pointer::Tap("ChatLinkUI/Panel/Emoji/m_tfEmojiRoot/ChatLinkEmojiItem");
  Pointer::Tap("ChatUI/m_rectContainer/m_goInput/m_btnSend");
  EXPECT_EQ(Server.Last<net::CSChatSpeakReq>()->Text, "[a]");
}

TEST_F(ChatTest, TheFirstOwnMessageFillsItsBubble) {
  FindWindowClass("ChatUI")->Show(Mgr(), false, {});
  Run(0.2f);
  Hear(4, 9, "Hello, gardeners!");
  Run(0.2f);
  Node* bubble = Mgr().GetUIWindowByType("ChatUI")->m_go->Find(
      "m_rectContainer/m_scrollChat/Content/ChatSelfItem/m_rectContent");
  Text& words = *bubble->Find("m_richTextContent")->Get<Text>();
  EXPECT_EQ(words.GetText(), "Hello, gardeners!");
  EXPECT_GT(words.PreferredWidth(), 100);
  EXPECT_GT(words.GetNode()->Size().x, words.PreferredWidth() - 1);
  EXPECT_GT(words.GetNode()->Size().y, 20);
  EXPECT_GT(bubble->Size().y, words.GetNode()->Size().y);
}
}  // namespace
