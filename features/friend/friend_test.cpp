/*
 * Tests the friend data and the window for deleting friends against a scripted server. The fixture
 * adds config rows, sets the clock and the current player, and collects tips; the tests then feed
 * in server messages and compare what FriendMgr holds, what was shown or what was sent. FriendMgr
 * is one instance shared by the tests, so OnInit runs on it before each of them.
 */
#include "config/tables/test_tables.h"
#include "features/friend/friend_cfg_mgr.h"
#include "features/friend/friend_mgr.h"
#include "features/friend/friend_net_msg_mgr.h"
#include "features/friend/friend_windows.h"
#include "game/event/IFriendUI.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/text/time_util.h"
#include "ui/window/test_ui.h"
#include "ui/window/window_classes.h"

namespace {
// The server's time in these tests, so that a logout time counted back from it gives a known span.
constexpr uint32_t kNow = 100000000;

struct FriendTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;  // for the whole run, as the rows
    tables.Add<ResDef::FriendParamConfig>("FuncID\tFuncVal\n1\t50\n7\t1\n8\t10\n9\t5\n10\t20\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/friend");
    InGame_friend();
    TimeUtil::SetServerTime(kNow, 0);
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = 9;
    // Appends each tip with "; " after it, so a test can compare the whole sequence at once.
    UIManager::OpenTip = Delegate<void(const std::string&)>::Fn(this, [this](auto& text) { Seen += text + "; "; });
    Friends.OnInit();
  }

  static void Fill(net::CSOneFriendData& data, uint64_t role, bool isOnline = false, uint32_t fight = 0) {
    data.RoleBaseData->RoleID = role;
    data.RoleBaseData->RoleName = "Nr. " + std::to_string(role);
    data.RoleBaseData->FightVal = fight;
    data.IsOnline = isOnline;
  }
  // With isAll the list replaces the known friends, without it the entries are merged into them.
  void TellFriends(const std::vector<std::tuple<uint64_t, bool, uint32_t>>& friends, bool isAll = true) {
    auto list = MakeRef<net::CSFriendDataRes>();
    list->IsAll = isAll;
    for (auto [role, isOnline, fight] : friends) Fill(*list->FriendData[list->FriendCnt++], role, isOnline, fight);
    Server.Receive(list);
  }
  static std::string Ids(const ContactList& list) {
    std::string ids;
    for (const auto& each : list) ids += std::to_string(each->roleId()) + " ";
    return ids;
  }

  ScriptedConnection Server;
  FriendMgr& Friends = FriendMgr::Instance();
  std::string Seen;
};

TEST_F(FriendTest, TheStrongestWhoAreThereComeFirst) {
  // Being online outweighs strength: 3 with 70 and 2 with 5 stand before 1, who has 900 but is
  // away.
  TellFriends({{1, false, 900}, {2, true, 5}, {3, true, 70}});
  EXPECT_EQ(Ids(Friends.GetFriendListData()), "3 2 1 ");
  // The partial list brings 1 online, so his 900 now leads, and adds 4, who is away and comes
  // last.
  TellFriends({{1, true, 900}, {4, false, 1}}, false);
  EXPECT_EQ(Ids(Friends.GetFriendListData()), "1 3 2 4 ");
  // A full list drops whoever is not in it, here 1, 3 and 4.
  TellFriends({{2, true, 5}});
  EXPECT_EQ(Ids(Friends.GetFriendListData()), "2 ");
}

TEST_F(FriendTest, WhoIsBlockedIsNoFriend) {
  TellFriends({{1, true, 1}, {2, true, 2}});
  auto blocked = MakeRef<net::CSQueryBlackListDataRes>();
  blocked->BlackListCnt = 1;
  // Role 2 is a friend at this point; the black list has to take him out of the friends as well.
  Fill(*blocked->BlackList[0], 2);
  Server.Receive(blocked);
  EXPECT_FALSE(Friends.IsFriend(2));
  EXPECT_TRUE(Friends.IsBlack(2));
}

TEST_F(FriendTest, WhoAppliesAgainMovesToTheEndAndTheAnswerRemovesHim) {
  auto applications = MakeRef<net::CSFriendApplyListRes>();
  applications->ApplyCnt = 3;
  // The second application of 1 replaces his first and stands at the end, so 1 2 1 becomes 2 1.
  for (uint64_t i = 0; i < 3; ++i) Fill(*applications->ApplyList[i], i % 2 + 1);  // 1 2 1
  Server.Receive(applications);
  EXPECT_EQ(Ids(Friends.GetFriendApplyData()), "2 1 ");
  FriendNetMsgMgr::Instance().HandleFriendAddReq(2, net::ApplyProcEnum::APPLY_PROC_PASS);
  auto reply = MakeRef<net::CSFriendApplyProcRes>();
  reply->RoleID = 2;
  Server.Reply(reply);
  EXPECT_EQ(Ids(Friends.GetFriendApplyData()), "1 ");
}

TEST_F(FriendTest, TheTimeAwayIsToldInItsLargestUnit) {
  // The pairs lie on the borders: 600 and 601 seconds give different texts, and so do 864000,
  // which is ten days, and 864001. With -5 the logout lies after the server's now, and the
  // unsigned difference must not turn into a huge span.
  const std::pair<int32_t, const char*> cases[] = {{-5, "id:20010123"},     {600, "id:20060001"},
                                                   {601, "id:21001014"},    {3601, "id:21001015"},
                                                   {864000, "id:21001016"}, {864001, "id:20160023"}};
  for (auto [seconds, text] : cases) {
    EXPECT_EQ(FriendMgr::DisplayOffLineTime(static_cast<uint32_t>(kNow - seconds)), text) << seconds;
  }
}

TEST_F(FriendTest, AFriendIsTickedAndRemoved) {
  TellFriends({{5, true, 1}});
  FindWindowClass("FriendDeleteUI")->Show(Mgr(), false, {});
  Run(0.5f);
  Pointer::Tap("FriendDeleteUI/Panel/m_btnOneKeyDelete");
  // Nobody is ticked yet, so the button only brings a tip.
  EXPECT_EQ(Seen, "id:21108031; ");
  Pointer::Tap("FriendDeleteUI/Panel/m_scrollFriendList/Content/FriendDeleteItem/m_toggleDelete");
  Pointer::Tap("FriendDeleteUI/Panel/m_btnOneKeyDelete");
  // The same button now sends the id of the ticked friend.
  EXPECT_EQ(Server.Last<net::CSFriendDelReq>()->DelRoleIDList[0], 5u);
  auto reply = MakeRef<net::CSFriendDelRes>();
  reply->DelRoleIDCnt = 1;
  reply->DelRoleIDList[0] = 5;
  Server.Reply(reply);
  EXPECT_FALSE(Friends.IsFriend(5));
}
}  // namespace
