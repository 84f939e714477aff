#include <gtest/gtest.h>

#include "base/console.h"
#include "config/tables/test_tables.h"
#include "game/chat/chat_config_mgr.h"
#include "game/chat/chat_sys.h"
#include "game/chat/emoji.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/friends/friend_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/emoji_data_mgr.h"
#include "game/player/player_head_info.h"
#include "proto/battle_report.h"
#include "proto/friend.h"
#include "proto/guide.h"
#include "proto/role.h"

namespace {
struct ChatTest : testing::Test {
  static void SetUpTestSuite() {
    static TestTables tables;  // for the whole run, as the rows
    tables.Add<ResDef::ChatExpressionConfig>(
        "FormatStr\tFrameNo\tIconName\tIsChat\n[a]\t1\tstar\t1\n[a]\t2\theart\t1\n[b]\t1\tgold\t0\n");
    tables.Add<ResDef::MultiplayerExpressionConfig>(
        "GifID\tFrameNo\tFormatStr\tIconName\tChatType\n7\t1\t[g7]\tstar\t0\n7\t2\t[g7]\tgold\t0\n8\t1\t[g8]"
        "\tgold\t1\n");
    tables.Add<ResDef::ChatParamConfig>("FuncID\tFuncVal\n24\t2.9\n");
  }
  void SetUp() override { console::SetPrinting(false); }
  ScriptedConnection Server;
};

TEST_F(ChatTest, SomeEmojiOfTheTablesAreOffered) {
  ChatConfigMgr& config = ChatConfigMgr::Instance();
  EXPECT_EQ(config.GetChatFaceFormats(), (List<std::string>{"[a]"}));
  EXPECT_EQ(config.GetEmojiPictures().Count(), 6);
  EXPECT_EQ(config.GetBattleEmojiList().Count(), 1);
  EXPECT_FALSE(config.GetBattleEmojiCfgByGifId(8));
  EXPECT_TRUE(config.GetMultiplayerExpressionConfig(8));
  EXPECT_EQ(config.GetChatParam(24) + config.GetChatParam(5), 2);
}

struct TalkTest : ChatTest {
  void SetUp() override {
    ChatTest::SetUp();
    Chat.OnInit();
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = 9;
  }
  void Hear(uint64_t id, int32_t channel, uint64_t role, const std::string& text = "hello", bool isRead = false) {
    auto notify = MakeRef<net::CSChatNotifySpeak>();
    notify->ChatItmeCnt = 1;
    net::CSChatItemData& message = *notify->ChatItemData[0];
    message.MsgID = id;
    message.ChatType = static_cast<uint8_t>(channel);
    message.RoleBaseData->RoleID = role;
    message.Text = text;
    message.IsRead = isRead;
    Server.Receive(notify);
  }
  ChatSys& Chat = ChatSys::Instance();
};

TEST_F(TalkTest, MessagesAreKeptOnceByChannelAndUnreadUntilSeen) {
  Hear(1, 4, 5);
  Hear(1, 4, 5);
  Hear(2, 4, 5, "");
  Hear(3, 4, 9);  // the player himself
  EXPECT_EQ(Chat.GetChatData(4).Count(), 2);
  EXPECT_EQ(Chat.UnReadCount(ChatSys::UnReadKey(4, 5)), 1);
  for (uint64_t id = 10; id < 80; ++id) Hear(id, 2, id == 79 ? 9 : 5);
  EXPECT_EQ(Chat.GetChatData(2).Count(), 61);
  EXPECT_EQ(Chat.GetHomePageChatData().Count(), 61);
  EXPECT_EQ(Chat.UnReadCount(ChatSys::UnReadKey(2, 0)), 60) << "without his own, and what the channel has dropped";
  Hear(10, 2, 5);  // the channel had dropped this old message
  EXPECT_EQ(Chat.GetChatData(2).back()->Message->MsgID, 10u);
}

TEST_F(TalkTest, PlayersWriteEmojiAndLinksButNoTags) {
  CurPlayer()->roleName = "Fern";
  Hear(1, 4, 9, "[a] <size=900>x</size> <color=#FF0000>y</color>");
  const ChatData& own = *Chat.GetChatData(4)[0];
  EXPECT_EQ(own.Speaker->RoleName, "Fern");
  EXPECT_EQ(own.ShownText(), "[a] <\rsize=900>x<\r/size> <color=#FF0000>y</color>");
}

// A changed client can also pass its words off as the game's.
TEST_F(TalkTest, OnlyTheGameSaysSomethingInSeveralLines) {
  constexpr uint8_t kAsSystemLine = 5;
  for (const auto& [channel, shown] :
       {std::pair(ChatData::kWorld, "a b"), {ChatData::kTeam, "a b"}, {ChatData::kSystem, "a\nb"}}) {
    auto notify = MakeRef<net::CSChatNotifySpeak>();
    notify->ChatItmeCnt = 1;
    net::CSChatItemData& message = *notify->ChatItemData[0];
    message.MsgID = static_cast<uint64_t>(channel);
    message.ChatType = static_cast<uint8_t>(channel);
    message.TextType = kAsSystemLine;
    message.Text = "a\nb";
    Server.Receive(notify);
    EXPECT_EQ(Chat.GetChatData(channel)[0]->ShownText(), shown) << channel;
  }
}

TEST_F(TalkTest, ANewPartnerLooksLikeHimselfBeforeHeHasSaidAnything) {
  net::CSRoleBaseShowData moss;
  moss.RoleID = 7;
  moss.Level = 18;
  moss.Head = 1002;
  moss.HeadSex = 1;
  moss.HeadFrame = 8002;
  Chat.CreatePrivateChatChannal(ChatPartner(moss));
  const net::CSRoleBaseShowData& shown = Chat.GetPrivateChannalListData()[0]->Partner();
  EXPECT_EQ(std::tuple(shown.Level, shown.Head, shown.HeadSex, shown.HeadFrame), std::tuple(18u, 1002, 1, 8002));
}

TEST_F(TalkTest, ConversationsBelongToTheOtherOne) {
  ChatBaseData moss;
  moss.roleId = 7;
  Chat.CreatePrivateChatChannal(moss);
  EXPECT_EQ(Chat.GetPrivateChannalListData().Count(), 1);
  Hear(1, kPrivateChat, 7);
  Hear(2, kPrivateChat, 8, "hello", true);
  EXPECT_TRUE(Chat.HasUnReadPrivateChatData(7));
  EXPECT_FALSE(Chat.HasUnReadPrivateChatData(8));
  EXPECT_EQ(Chat.GetPrivateChatData(7).Count(), 2);
  Hear(3, 4, 5);
  Chat.RemoveUnRead(ChatSys::UnReadKey(kPrivateChat, 0));
  EXPECT_EQ(Chat.UnReadCount(ChatSys::UnReadKey(4, 0)), 1) << "no conversation isn't the local world";
  Chat.ClearChannel(4);
  Chat.RemovePrivateChatChannal(7);
  EXPECT_EQ(Chat.GetPrivateChannalListData().Count() + Chat.UnAllPrivateReadCount(), 1);
  EXPECT_TRUE(Chat.GetHomePageChatData().empty());
}

TEST_F(TalkTest, NobodySpeaksToWhomHeHasBlocked) {
  auto blocked = MakeRef<net::CSQueryBlackListDataRes>();
  blocked->BlackListCnt = 1;
  blocked->BlackList[0]->RoleBaseData->RoleID = 7;
  FriendMgr::Instance().UpdateFriendBlackList(blocked);
  for (uint64_t role : {7, 8}) {
    EXPECT_EQ(Chat.SendChatMsgReq({.chatType = kPrivateChat, .text = "hello", .toRoleId = role}), role == 8);
  }
}

TEST_F(TalkTest, WhoLeavesALeagueNoLongerReadsIt) {
  constexpr int32_t kLeague = 7;
  Hear(1, 4, 7);
  Hear(2, kLeague, 7);
  Chat.ClearChannel(kLeague);
  EXPECT_TRUE(Chat.GetChatData(kLeague).empty());
  EXPECT_EQ(Chat.GetHomePageChatData().Count(), 1);
  EXPECT_EQ(Chat.UnReadCount(ChatSys::UnReadKey(kLeague, 0)), 0);
  Hear(2, kLeague, 7);
  EXPECT_EQ(Chat.GetChatData(kLeague).Count(), 1) << "he is back";
}

TEST_F(ChatTest, ThePlayerOwnsAndWearsWhatTheServerSays) {
  EmojiNetMgr::Instance().Init();
  auto owned = MakeRef<net::CSNotifyEmojiData>();
  owned->EmojiCnt = 1;
  owned->EmojiList[0] = 5;
  Server.Receive(owned);  // nobody is logged in
  SetCurPlayer(MakeRef<PlayerData>());
  const EmojiDataMgr& emoji = *CurPlayer()->EmojiDataMgr;
  Server.Receive(owned);
  Server.Receive(owned);
  EXPECT_EQ(emoji.m_hasEmojiList, (List<uint32_t>{5, 5}));
  owned->Total = 1;
  Server.Receive(owned);
  EXPECT_EQ(emoji.m_hasEmojiList, (List<uint32_t>{5}));
  auto worn = MakeRef<net::CSNotifyUsingEmojiData>();
  worn->UsingEmojiCnt = 2;
  worn->UsingEmojiList[0] = 9;
  Server.Receive(worn);
  EXPECT_EQ(emoji.m_useEmojiList, (List<uint32_t>{9}));
}

TEST_F(ChatTest, AnEmojiThatIsSentInABattleClosesItsWindow) {
  std::string heard;
  GameEvent::AddListener(IBattleUI_Event::OnSelectEmojiInBattle,
                         Delegate<void(int32_t)>::Fn(this, [&](int32_t gif) { heard += std::to_string(gif); }));
  GameEvent::AddListener(IBattleUI_Event::OnCloseBattleEmojiUI,
                         Delegate<void()>::Fn(this, [&] { heard += " closed"; }));
  BattleEmojiNetMgr::Instance().SendBattleEmojiGifReq(7);
  EXPECT_EQ(Server.Last<net::CSBattleZoneSendGifReq>()->GifID, 7);
  Server.Reply(MakeRef<net::CSBattleZoneSendGifRes>());
  EXPECT_EQ(heard, "7 closed");
}
}  // namespace
