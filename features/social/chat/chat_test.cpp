#include <gtest/gtest.h>

#include "client/voice/vq_youme_im.h"
#include "config/rows/chat.h"
#include "config/rows/shop.h"
#include "config/rows/text.h"
#include "config/tables/test_tables.h"
#include "engine/ui/camera.h"
#include "engine/ui/input.h"
#include "engine/ui/loop_list_view.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "engine/window/typed_keys.h"
#include "features/social/chat/chat_ui_controller.h"
#include "features/social/chat/chat_voice.h"
#include "features/social/chat/chat_windows.h"
#include "game/chat/chat_sys.h"
#include "game/event/IChatUI.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/team/team_sys.h"
#include "game/text/time_util.h"
#include "proto/battle_report.h"
#include "proto/guide.h"
#include "proto/level.h"
#include "proto/role_data.h"
#include "proto/team_room.h"
#include "ui/chat_line/home_chat_info_block.h"
#include "ui/rich_text/rich_text_cfg_helper.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"
#include "ui/window/window_classes.h"

void InGame_chat();

namespace {
constexpr int32_t kWorld = 2, kLocalWorld = 4, kRecruit = 5;

struct StripWindow : UIWindow {};

struct ChatTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;  // for the whole run, as the rows
    tables.Add<ResDef::ChatExpressionConfig>(
        "FormatStr\tFrameNo\tIconName\tIsChat\n[a]\t1\tstar\t1\n[a]\t2\theart\t1\n[b]\t1\tgold\t0\n");
    tables.Add<ResDef::ChatParamConfig>("FuncID\tFuncVal\n23\t6\n24\t1\n");
    tables.Add<ResDef::LadderPriceConfig>("PriceID\tNum\tCurrencyType\tCurrencyNum\n6\t1\t3\t5\n6\t2\t3\t10\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/social/chat");
    Layouts::AddText("chat_test.ui", "window StripWindow\n");
    if (!FindWindowClass("ChatUI")) InGame_chat();
    Controller.RegUIMessage();
    Chat.OnInit();
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = 9;
  }
  using Fill = std::function<void(net::CSChatItemData& message)>;
  void Hear(
      int32_t channel, uint64_t role, const std::string& text, const Fill& more = [](auto&) {}) {
    static uint64_t id = 0;
    auto notify = MakeRef<net::CSChatNotifySpeak>();
    notify->ChatItmeCnt = 1;
    net::CSChatItemData& message = *notify->ChatItemData[0];
    message.MsgID = ++id;
    message.ChatType = static_cast<uint8_t>(channel);
    message.RoleBaseData->RoleID = role;
    message.Text = text;
    more(message);
    Server.Receive(notify);
  }
  void Open(int32_t channel) {
    auto shown = MakeRef<ChatShowData>();
    shown->chatType = static_cast<uint32_t>(channel);
    GameEvent::Get<IChatUI>().SeletChatTbale(shown);
    Run(0.5f);
  }
  static Node* In(std::string_view path) {
    return Mgr().GetUIWindowByType("ChatUI")->m_go->Find("m_rectContainer/" + std::string(path));
  }
  // The text that is sent when the player taps the button.
  std::string Sent() {
    Pointer::Tap("ChatUI/m_rectContainer/m_itemInput/m_btnSend");
    const auto request = Server.Last<net::CSChatSpeakReq>();
    Server.Sent.clear();
    return request ? request->Text : "";
  }
  ScriptedConnection Server;
  ChatUIController Controller;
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

TEST_F(ChatTest, LinksAreLighterOnDarkGround) {
  static TestTables tables;
  tables.Add<ResDef::TextConfig>("ID\tContent\n20000003\t2060a0\n20000103\t80c0ff\n");
  for (const auto& [isOnDark, color] : {std::pair(std::any(), "2060a0"), {std::any(true), "80c0ff"}}) {
    const std::string text = RichTextCfgHelper::CreateLinkParam("[1|Sword|5|3|0|7]", isOnDark)->GetText();
    EXPECT_NE(text.find(color), std::string::npos) << text;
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

TEST_F(ChatTest, ATapIsForTheMessageThatHeHasRead) {
  Hear(kPrivateChat, 7, "hello");
  Mgr().ShowWindow<StripWindow>(false)->CreateWidgetByType<HomeChatInfoBlock>();
  Run(0.5f);
  Hear(kWorld, 8, "hi");
  for (const int32_t channel : {kPrivateChat, kWorld}) {
    Run(0.2f);
    Pointer::Tap("StripWindow/HomeChatInfoBlock");
    EXPECT_EQ(Chat.curChatChannel, channel) << "the world would read his answer";
    Mgr().CloseWindow("ChatUI");
  }
}

// What the game itself says has no tab: no badge counts it, and nobody can answer.
TEST_F(ChatTest, TheNewestLineLeadsToWhatTheGameHasSaid) {
  constexpr int32_t kSystem = 1;
  Hear(kSystem, 0, "The garden is closed tonight");
  EXPECT_EQ(Chat.UnReadCount(ChatSys::UnReadKey(kLocalWorld, 0)), 0);
  Mgr().ShowWindow<StripWindow>(false)->CreateWidgetByType<HomeChatInfoBlock>();
  Run(0.1f);
  Pointer::Tap("StripWindow/HomeChatInfoBlock");
  Run(0.1f);
  EXPECT_TRUE(In("m_rectSheet/m_scrollChat/Content/ChatSystemItem"));
  EXPECT_FALSE(In("m_itemInput")->ActiveSelf());
}

TEST_F(ChatTest, MessagesAreSentBesideTheEmoji) {
  OpenWindow("ChatUI");
  Run(0.5f);
  Pointer::Tap("ChatUI/m_rectContainer/m_itemInput/m_btnLink");
  Run(0.5f);
  Pointer::Tap("ChatLinkUI/Panel/Emoji/m_tfEmojiRoot/ChatLinkEmojiItem");
  Pointer::Tap("ChatUI/m_rectContainer/m_itemInput/m_btnSend");
  EXPECT_EQ(Server.Last<net::CSChatSpeakReq>()->Text, "[a]");
}

TEST_F(ChatTest, TheSameWordsWaitForTheirAnswer) {
  Open(kWorld);
  const auto say = [&](const char* text) {
    In("m_itemInput/m_inputChat")->Get<Input>()->SetText(text);
    return Sent();
  };
  EXPECT_EQ(say("  "), "") << "nobody pays for blanks";
  EXPECT_EQ(say("hello"), "hello");
  Run(2);
  EXPECT_EQ(say("hello"), "");
  EXPECT_EQ(say("hello?"), "?") << "what he adds is a message of its own";
  EXPECT_EQ(say("hell"), "hell") << "he has taken some of it away";
  EXPECT_EQ(say("shell"), "shell");
  auto refusal = MakeRef<net::CSChatSpeakRes>();
  refusal->Result->Ret = 5;
  Server.Receive(refusal);
  EXPECT_EQ(say("shells"), "shells") << "nobody has read any of it";
  Run(10);
  EXPECT_EQ(say("shells"), "shells") << "the answer was lost";
}

TEST_F(ChatTest, WhatIsSaidLeavesTheLineAlsoWithoutAnAnswer) {
  Open(kWorld);
  Input& input = *In("m_itemInput/m_inputChat")->Get<Input>();
  input.SetText("hello");
  Sent();
  Hear(kWorld, 7, "good morning");
  EXPECT_EQ(input.GetText(), "hello");
  Hear(kWorld, CurPlayer()->roleid, "hello");
  EXPECT_EQ(input.GetText(), "");
}

TEST_F(ChatTest, WhatHeWritesBeforeTheAnswerStays) {
  Open(kWorld);
  Input& input = *In("m_itemInput/m_inputChat")->Get<Input>();
  GameEvent::Get<IChatUI>().AddInput("[3|Sunflower|1001|4|2|0]", "Sunflower");
  Sent();
  for (const auto& [written, left] : {std::pair("Sunflower seeds", " seeds"), {"Bye", "Bye"}}) {
    input.SetText(written);
    Server.Receive(MakeRef<net::CSChatSpeakRes>());
    EXPECT_EQ(input.GetText(), left);
  }
  Sent();
  input.SetText("");
  input.SetText("Bye-bye");
  Server.Receive(MakeRef<net::CSChatSpeakRes>());
  EXPECT_EQ(input.GetText(), "Bye-bye") << "he has taken the first words away himself";
}

TEST_F(ChatTest, TheEnterKeySendsAndThePlayerWritesOn) {
  Open(kWorld);
  Input& input = *In("m_itemInput/m_inputChat")->Get<Input>();
  input.BeginEdit();
  const auto sentBy = [&](const std::string& typed) {
    InputState keys;
    keys.Typed = typed;
    Server.Sent.clear();
    Input::Read(keys);
    const auto request = Server.Last<net::CSChatSpeakReq>();
    return request ? request->Text : "";
  };
  const std::string enter(1, typed::kEnter);
  EXPECT_EQ(sentBy("hello" + enter), "hello");
  EXPECT_EQ(sentBy(enter + "is any"), "") << "he has held the key too long";
  Server.Receive(MakeRef<net::CSChatSpeakRes>());
  EXPECT_EQ(input.GetText(), "is any") << "he doesn't wait for the answer";
  EXPECT_EQ(sentBy("body there?" + enter), "is anybody there?");
  auto muted = MakeRef<net::CSChatSpeakRes>();
  muted->Result->Ret = 2829;
  Server.Receive(muted);
  EXPECT_EQ(sentBy(enter), "") << "a window tells him so, and he presses the key once more";
}

TEST_F(ChatTest, LinksAreWrittenAsTheirNamesAndSentAsLinks) {
  Open(kWorld);
  Input& input = *In("m_itemInput/m_inputChat")->Get<Input>();
  const std::string link = "[3|Sunflower|1001|4|2|0]";
  const auto add = [&] { GameEvent::Get<IChatUI>().AddInput(link, "Sunflower"); };
  input.SetText("A \xF0\x9F\x8C\xBB <color=#FF0000>red</color> ");
  add();
  add();  // the link is there already
  EXPECT_EQ(input.GetText(), "A  <color=#FF0000>red</color> Sunflower");
  EXPECT_EQ(Sent(), "A  red " + link);

  input.SetText("Sunflowe");  // the name is broken: it's a word from now on
  input.SetText("Sunflower");
  EXPECT_EQ(Sent(), "Sunflower");

  input.SetText(std::string(42, 'a'));
  add();
  EXPECT_EQ(input.GetText().size(), 42u) << "there is no room for 9 more";
  input.SetText(std::string(41, 'a'));
  add();
  EXPECT_EQ(input.GetText().size(), 50u);

  std::string longest;
  for (int i = 0; i < 41; ++i) longest += "\xE8\x8A\xB1";
  input.SetText("");
  GameEvent::Get<IChatUI>().AddInput("[3|" + longest + longest + "|1|1|1|1]", "x");
  input.SetText("x" + longest);
  EXPECT_EQ(Sent(), "") << "too long for the server";
}

TEST_F(ChatTest, WhatIsUsedUpTodayIsNotAsked) {
  Open(kLocalWorld);
  In("m_itemInput/m_inputChat")->Get<Input>()->SetText("one");
  EXPECT_EQ(Sent(), "one") << "nobody has told a limit yet";
  EXPECT_EQ(Sent(), "") << "a double tap says it once";
  Server.Receive(MakeRef<net::CSChatSpeakRes>());  // none are left
  In("m_itemInput/m_inputChat")->Get<Input>()->SetText("two");
  EXPECT_EQ(Sent(), "");
  Open(kWorld);
  EXPECT_EQ(Sent(), "") << "what was meant for one channel isn't said in another";
  In("m_itemInput/m_inputChat")->Get<Input>()->SetText("three");
  EXPECT_EQ(Sent(), "three");

  const int64_t now = TimeUtil::GetServerSeconds();
  TimeUtil::SetServerTime(static_cast<uint64_t>(now + 86400), 0);
  Open(kLocalWorld);
  In("m_itemInput/m_inputChat")->Get<Input>()->SetText("four");
  EXPECT_EQ(Sent(), "four") << "each day has its own";
  TimeUtil::SetServerTime(static_cast<uint64_t>(now), 0);
}

TEST_F(ChatTest, AMessageToTheWorldTellsItsPriceOnceItHasOne) {
  Open(kWorld);
  const auto caption = [] { return In("m_itemInput/m_btnSend/m_textSend")->Get<Text>()->GetText(); };
  const std::string free = caption();
  auto answer = MakeRef<net::CSChatSpeakRes>();
  answer->LeftLocalWorldChatNum = 1;
  answer->LeftWorldChatCostNum = 2;
  answer->WorldChatCostNum = 1;
  Server.Receive(answer);
  EXPECT_EQ(caption(), free + "<img=>10");
  Open(kLocalWorld);
  EXPECT_EQ(caption(), free);

  Chat.OnRoleLogout();
  Open(kWorld);
  EXPECT_EQ(caption(), free + "<img=>10") << "his first message after the next login costs as much";
  const auto now = static_cast<uint64_t>(TimeUtil::GetServerSeconds());
  TimeUtil::SetServerTime(now + 86400, 0);
  Open(kWorld);
  EXPECT_EQ(caption(), free) << "each day begins with free ones";
  TimeUtil::SetServerTime(now, 0);
}

TEST_F(ChatTest, ATapIsForNobodyWhoHasJustMovedUnderTheFinger) {
  for (uint64_t role = 11; role < 40; ++role) Hear(kWorld, role, "hello");
  Open(kWorld);
  const Vec2 place = MiddleOnScreen(
      Pointer::Find("ChatUI/m_rectContainer/m_rectSheet/m_scrollChat/Content/ChatItem[4]/m_itemHead"));
  const auto tap = [&] {
    InputState input;
    input.Touches = {{1, Touch::Phase::Began, place}, {1, Touch::Phase::Ended, place}};
    Pointer::Read(input);
    return static_cast<bool>(Server.Last<net::CSRoleDetailReq>());
  };
  Hear(kWorld, 40, "hello");  // all others move up
  Run(0.1f);
  EXPECT_FALSE(tap());
  Run(0.5f);
  EXPECT_TRUE(tap());

  // Where he reads older messages, they stay.
  In("m_rectSheet/m_scrollChat")->Get<ScrollView>()->Wheel({0, 5});
  Run(0.5f);
  tap();
  for (uint64_t role = 41; role < 45; ++role) {
    Server.Sent.clear();
    Hear(kWorld, role, "hello");
    Run(0.1f);
    EXPECT_TRUE(tap());
  }
}

TEST_F(ChatTest, WhoIsSentAwayFromHisLeagueReadsElsewhere) {
  constexpr int32_t kLeague = 7;
  bool hasLeague = true;
  Features().HasLeague = [&] { return hasLeague; };
  OpenWindow("ChatUI");
  Open(kLeague);
  EXPECT_EQ(Chat.curChatChannel, kLeague);
  In("m_itemInput/m_inputChat")->Get<Input>()->BeginEdit();
  hasLeague = false;
  Chat.ClearChannel(kLeague);
  Run(0.1f);
  EXPECT_EQ(Chat.curChatChannel, kWorld);
  EXPECT_FALSE(Input::Edited()) << "the whole world would read how he goes on";
  Features().HasLeague = [] { return false; };
}

TEST_F(ChatTest, TabsComeAndGoWithTheLeagueWhileHeReadsElsewhere) {
  constexpr int32_t kLeague = 7;
  bool hasLeague = false;
  Features().HasLeague = [&] { return hasLeague; };
  const auto tabs = [] {
    return std::ranges::count_if(In("m_tfChanlist")->Children(),
                                 [](const Node* tab) { return tab->ActiveSelf(); });
  };
  Open(kWorld);
  const auto before = tabs();
  hasLeague = true;
  Hear(kLeague, 7, "welcome");
  Run(0.1f);
  EXPECT_EQ(tabs(), before + 1);
  hasLeague = false;
  Chat.ClearChannel(kLeague);
  Run(0.1f);
  EXPECT_EQ(tabs(), before);
  EXPECT_EQ(Chat.curChatChannel, kWorld);
  Features().HasLeague = [] { return false; };
}

TEST_F(ChatTest, OlderMessagesStayInSightWhileOthersCome) {
  for (int i = 0; i < 40; ++i) Hear(kWorld, 7, "word " + std::to_string(i));
  Open(kWorld);
  Node* unread = In("m_btnDownUnread");
  ScrollView& view = *In("m_rectSheet/m_scrollChat")->Get<ScrollView>();
  EXPECT_LT(view.NormalizedPosition().y, 0.01f);
  Hear(kWorld, 7, "the next one");
  Run(0.1f);
  EXPECT_FALSE(unread->ActiveSelf());
  EXPECT_LT(view.NormalizedPosition().y, 0.01f) << "who reads the newest follows";

  view.SetNormalizedPosition({0, 1});
  Run(0.1f);
  for (int i = 0; i < 3; ++i) Hear(kWorld, 7, "more");
  Run(0.1f);
  EXPECT_TRUE(unread->ActiveSelf());
  EXPECT_EQ(Chat.UnReadCount(ChatSys::UnReadKey(kWorld, 0)), 3);
  EXPECT_GT(view.NormalizedPosition().y, 0.9f);
  view.SetNormalizedPosition({0, 0.07f});
  Run(0.1f);
  EXPECT_EQ(Chat.UnReadCount(ChatSys::UnReadKey(kWorld, 0)), 2) << "he has scrolled to the first of them";
  EXPECT_TRUE(unread->ActiveSelf()) << "the last one lies below";
  Pointer::Tap("ChatUI/m_rectContainer/m_btnDownUnread");
  Run(0.1f);
  EXPECT_FALSE(unread->ActiveSelf());
  EXPECT_LT(view.NormalizedPosition().y, 0.01f);
}

// The channel drops its oldest messages meanwhile, also those that he reads.
TEST_F(ChatTest, NothingMovesUnderWhoReadsABusyChannel) {
  for (int i = 0; i < 70; ++i) Hear(kWorld, 7, "word " + std::to_string(i));
  Open(kWorld);
  ScrollView& view = *In("m_rectSheet/m_scrollChat")->Get<ScrollView>();
  const auto read = [&] {
    std::string all;
    for (const Text* text : view.GetNode()->GetAll<Text>(false)) {
      const float y = MiddleOnScreen(*text->GetNode()).y - MiddleOnScreen(*view.GetNode()).y;
      if (text->GetText().starts_with("word") && std::abs(y) < 300)
        all += Format("{0} {1:0}|", text->GetText(), y);
    }
    return all;
  };
  // One line above the newest message is enough.
  for (float from : {0.03f, 0.5f}) {
    view.SetNormalizedPosition({0, from});
    Run(0.1f);
    const std::string before = read();
    for (int i = 0; i < 100; ++i) {
      Hear(kWorld, 7, "more");
      if (i % 10 == 0) Run(0.05f);
    }
    Run(0.1f);
    EXPECT_EQ(read(), before);
    EXPECT_NE(before, "");
    EXPECT_LT(view.GetNode()->Get<LoopListView>()->ItemTotalCount(), 90);
    for (int i = 0; i < 70; ++i) Hear(kWorld, 7, "word " + std::to_string(i));
    Open(kWorld);
  }
}

TEST_F(ChatTest, AMessageRightBelowWhatHeReadsIsCounted) {
  for (int i = 0; i < 40; ++i) Hear(kPrivateChat, 7, "word");
  Open(kWorld);
  Pointer::Tap("ChatUI/m_rectContainer/m_tfChanlist/m_itemChatTable[2]");
  Run(0.1f);
  ScrollView& view = *In("m_rectSheet/m_scrollChat")->Get<ScrollView>();
  view.Wheel({0, 1});
  Run(0.1f);
  Hear(kPrivateChat, 7, "are you there?");
  Run(0.1f);
  EXPECT_TRUE(In("m_btnDownUnread")->ActiveSelf());
  Hear(kPrivateChat, 7, "I am", [](auto& message) { message.IsSender = true; });
  Run(0.1f);
  EXPECT_FALSE(In("m_btnDownUnread")->ActiveSelf());
  EXPECT_LT(view.NormalizedPosition().y, 0.01f) << "he reads what he has said";
}

constexpr const char* kJoin =
    "ChatUI/m_rectContainer/m_rectSheet/m_scrollChat/Content/ChatItem/m_goRecruit/m_btnJoin";

TEST_F(ChatTest, TeamsAreJoinedByTheirCardsUntilTheseExpire) {
  Hear(kRecruit, 7, "come!", [](auto& message) {
    message.Time = 1u << 31;
    message.TeamCardData->ChapterInfo->ChapterID = 5;
  });
  Open(kRecruit);
  EXPECT_FALSE(In("m_itemInput")->ActiveSelf());
  Pointer::Tap(kJoin);
  EXPECT_EQ(Server.Last<net::CSAcceptTeamCardReq>()->SendRoleID, 7u);
  EXPECT_EQ(Server.Last<net::CSAcceptTeamCardReq>()->ChapterInfo->ChapterID, 5);
  Server.Sent.clear();
  Chat.GetChatData(kRecruit)[0]->OnTeamCardTimerOut();
  Run(0.1f);
  Pointer::Tap(kJoin);
  EXPECT_TRUE(Server.Sent.empty());
}

TEST_F(ChatTest, NobodyLosesHisPartnerForATeamThatIsFull) {
  Chat.ClearChannel(kRecruit);
  const auto room = MakeRef<net::CSNotifyTeamPlayerData>();
  for (const uint64_t role : {uint64_t{9}, uint64_t{8}})
    room->TeamPlayerData[room->PlayerCount++]->RoleBaseData->RoleID = role;
  Team().UpdateTeamPlayerData(room);
  Ref<ButtonTipTitleConfirmUIParam> question;
  const EventLink link = GameEvent::AddListener(
      ICommUI_Event::ShowTipTitleConfirmUI,
      Delegate<void(Ref<ButtonTipTitleConfirmUIParam>)>::Fn(this, [&](auto asked) { question = asked; }));

  constexpr int32_t kFull = 2;
  const auto tell = [&](int32_t status) {
    Hear(kRecruit, 7, "come!", [&](auto& message) {
      message.MsgID = 1u << 30;
      message.Time = 1u << 31;
      message.TeamCardData->Status = status;
    });
  };
  tell(0);
  Open(kRecruit);
  Server.Sent.clear();
  Pointer::Tap(kJoin);
  ASSERT_TRUE(question);
  tell(kFull);  // somebody is faster than his yes
  std::exchange(question, nullptr)->m_arrBtnAction[1]();
  Run(0.5f);
  Pointer::Tap(kJoin);
  EXPECT_FALSE(question);
  EXPECT_TRUE(Server.Sent.empty());
  GameEvent::RemoveListener(link);
  Team().OnRoleLogout();
}

TEST_F(ChatTest, ConversationsEndWithTheNewestOneThatIsLeft) {
  Hear(kPrivateChat, 7, "hello", [](auto& message) { message.Time = 5; });
  Hear(kPrivateChat, 8, "hi", [](auto& message) { message.Time = 9; });
  Open(kWorld);
  Pointer::Tap("ChatUI/m_rectContainer/m_tfChanlist/m_itemChatTable[2]");
  EXPECT_EQ(Server.Last<net::CSChatIsRead>()->RoleID, 8u);
  EXPECT_EQ(Chat.UnAllPrivateReadCount(), 1);
  EXPECT_TRUE(In("m_itemInput")->ActiveSelf());
  GameEvent::Get<IChatUI>().PrivateChatRefreshSelect("", 7, 0);
  EXPECT_EQ(Server.Last<net::CSChatIsRead>()->RoleID, 7u) << "whoever is chosen is shown";
  Chat.RemovePrivateChatChannal(7);
  GameEvent::Get<IChatUI>().DelePrivateChannal(7);
  EXPECT_EQ(Server.Last<net::CSChatIsRead>()->RoleID, 8u);
  Chat.RemovePrivateChatChannal(8);
  Open(kPrivateChat);
  EXPECT_FALSE(In("m_itemInput")->ActiveSelf()) << "nobody is there to write to";
  Hear(kPrivateChat, 7, "hello again");
  Run(0.1f);
  EXPECT_TRUE(In("m_itemInput")->ActiveSelf());
}

TEST_F(ChatTest, TheServerLearnsWhatWasReadAlsoWhereThePlayerHasSpokenLast) {
  auto say = [&, time = 0u](const char* text, bool isOwn) mutable {
    Hear(kPrivateChat, 7, text, [&](auto& message) {
      message.Time = ++time;
      message.IsSender = isOwn;
    });
  };
  for (int32_t i = 0; i < 20; ++i) say("hello", false);
  Open(kWorld);
  Pointer::Tap("ChatUI/m_rectContainer/m_tfChanlist/m_itemChatTable[2]");
  Run(0.1f);
  In("m_rectSheet/m_scrollChat")->Get<ScrollView>()->SetNormalizedPosition({0, 1});
  Run(0.1f);
  Server.Sent.clear();
  say("are you there?", false);
  say("a gift for you", true);
  Run(0.1f);
  EXPECT_EQ(Chat.UnAllPrivateReadCount(), 0);
  EXPECT_TRUE(Server.Last<net::CSChatIsRead>());
}

// The service with which players record and hear voices.
struct Voices : IYoumeIm {
  Voices() { VqYoumeIm::RegistImp(this); }
  ~Voices() override { VqYoumeIm::RegistImp(nullptr); }
  bool IsDisableYouMeIm() override { return false; }
  void Init(const std::string&, const YoumeInitCfg&) override {}
  void Login() override {}
  void Logout() override {}
  void StartPlayAudio(const std::string& id, const std::string&) override { Played += id; }
  void StopPlayAudio() override {}
  bool StartAudioSpeech(bool) override { return false; }
  bool StopAudioSpeech() override { return false; }
  void CancleAudioMessage() override {}
  void SetLoginCallback(Delegate<void()>) override {}
  void SetPlayCompleteCallback(Delegate<void(bool)> callback) override { OnPlayed = callback; }
  void SetStopAudioSpeechCallback(OnStopAudioSpeech callback) override { OnRecorded = callback; }
  std::string Played;
  Delegate<void(bool)> OnPlayed;
  OnStopAudioSpeech OnRecorded;
};

TEST_F(ChatTest, VoicesArePlayedAndBecomeMessages) {
  Voices service;
  ChatVoiceMgr& voice = ChatVoiceMgr::Instance();
  Hear(kWorld, 7, "hello", [](auto& message) {
    message.VoiceTime = 3;
    message.VoiceID = "a";
  });
  Open(kWorld);
  const std::string row = "m_rectSheet/m_scrollChat/Content/ChatItem/m_dimgContent/m_goVoice/m_btnPlayVoice";
  Pointer::Tap("ChatUI/m_rectContainer/" + row);
  EXPECT_EQ(service.Played, "a");
  service.OnPlayed(false);
  EXPECT_TRUE(In(row + "/m_goRed")->ActiveSelf());

  voice.Target = ChatMsgParam{.chatType = kPrivateChat, .toRoleId = 7};
  voice.SetState(ChatVoiceState::Record);
  EXPECT_TRUE(Mgr().GetUIWindowByType("ChatVoiceUI"));
  service.OnRecorded(0, 12, "https://voice.example/12", 4, 100, "", "good night");
  const auto sent = Server.Last<net::CSChatSpeakReq>();
  EXPECT_EQ(sent->Text + sent->VoiceID + sent->VoiceUrl, "good night12https://voice.example/12");
  EXPECT_EQ(sent->ToRoleID, 7u);
  EXPECT_FALSE(Mgr().GetUIWindowByType("ChatVoiceUI"));

  voice.Target = ChatMsgParam{.chatType = kWorld};
  voice.SetState(ChatVoiceState::Record);
  Run(31);  // the recording ends by itself before that
  EXPECT_FALSE(Mgr().GetUIWindowByType("ChatVoiceUI"));
  EXPECT_EQ(voice.State(), ChatVoiceState::Close);
}

TEST_F(ChatTest, TheFirstOwnMessageFillsItsBubble) {
  OpenWindow("ChatUI");
  Run(0.2f);
  Hear(kWorld, 9, "Hello, gardeners!");
  Run(0.2f);
  Node* bubble = Mgr().GetUIWindowByType("ChatUI")->m_go->Find(
      "m_rectContainer/m_rectSheet/m_scrollChat/Content/ChatSelfItem/m_dimgContent");
  Text& words = *bubble->Find("m_richTextContent")->Get<Text>();
  EXPECT_EQ(words.GetText(), "Hello, gardeners!");
  EXPECT_GT(words.PreferredWidth(), 100);
  EXPECT_GT(words.GetNode()->Size().x, words.PreferredWidth() - 1);
  EXPECT_GT(words.GetNode()->Size().y, 20);
  EXPECT_GT(bubble->Size().y, words.GetNode()->Size().y);
}
}  // namespace
