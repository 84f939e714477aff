/*
 * Plays the server's side of the friend messages and checks the lists that FriendMgr then holds,
 * along with the requests that go out. The fixture sets up the tables once, then the clock, the
 * player and the handlers before each test. Receive stands for a message that the server sends by
 * itself, Reply for the answer to a request made before.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/param.h"
#include "config/tables/test_tables.h"
#include "game/friends/friend_mgr.h"
#include "game/friends/friend_net_msg_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/text/time_util.h"

namespace {
constexpr uint32_t kNow = 100000000;

struct FriendTest : testing::Test {
  static void SetUpTestSuite() {
    static TestTables tables;  // for the whole run, as the rows
    // The first line names the columns; each further line is an id and its value, separated by a
    // tab.
    tables.Add<ResDef::FriendParamConfig>("FuncID\tFuncVal\n1\t50\n7\t1\n8\t10\n9\t5\n10\t20\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    TimeUtil::SetServerTime(kNow, 0);
    SetCurPlayer(MakeRef<PlayerData>());
    // The tests use other ids for friends, so nobody is mistaken for the player himself.
    CurPlayer()->roleid = 9;
    // Registers the handlers. The connection is a member of the fixture and therefore exists by
    // now.
    Friends.OnInit();
  }

  // Fills a slot that the message already has. The bool is stored as 1 or 0, and ContactsData
  // takes 1 as online.
  static void Fill(net::CSOneFriendData& data, uint64_t role, bool isOnline = false, uint32_t fight = 0) {
    data.RoleBaseData->RoleID = role;
    data.RoleBaseData->RoleName = "Nr. " + std::to_string(role);
    data.RoleBaseData->FightVal = fight;
    data.IsOnline = isOnline;
  }
  void TellFriends(const std::vector<std::tuple<uint64_t, bool, uint32_t>>& friends, bool isAll = true) {
    auto list = MakeRef<net::CSFriendDataRes>();
    list->IsAll = isAll;
    // The counter serves as the index of the next free slot and ends up as the number of friends.
    for (auto [role, isOnline, fight] : friends) Fill(*list->FriendData[list->FriendCnt++], role, isOnline, fight);
    Server.Receive(list);
  }
  // Each id is followed by a blank, the last one too, so the expected texts end with one. An empty
  // list gives an empty text.
  static std::string Ids(const ContactList& list) {
    std::string ids;
    for (const auto& each : list) ids += std::to_string(each->roleId()) + " ";
    return ids;
  }

  ScriptedConnection Server;
  FriendMgr& Friends = FriendMgr::Instance();
};

TEST_F(FriendTest, TheStrongestWhoAreThereComeFirst) {
  TellFriends({{1, false, 900}, {2, true, 5}, {3, true, 70}});
  EXPECT_EQ(Ids(Friends.GetFriendListData()), "3 2 1 ");
  // A partial list: 1 is replaced and moves up now that he is online, 4 is new, and 2 and 3 stay
  // although they are not mentioned.
  TellFriends({{1, true, 900}, {4, false, 1}}, false);
  EXPECT_EQ(Ids(Friends.GetFriendListData()), "1 3 2 4 ");
  // A complete list drops everybody it does not name.
  TellFriends({{2, true, 5}});
  EXPECT_EQ(Ids(Friends.GetFriendListData()), "2 ");
}

TEST_F(FriendTest, WhoIsBlockedIsNoFriend) {
  TellFriends({{1, true, 1}, {2, true, 2}});
  auto blocked = MakeRef<net::CSQueryBlackListDataRes>();
  blocked->BlackListCnt = 1;
  Fill(*blocked->BlackList[0], 2);
  // No message about friends follows; the black list alone has to remove 2.
  Server.Receive(blocked);
  EXPECT_FALSE(Friends.IsFriend(2));
  EXPECT_TRUE(Friends.IsBlack(2));
}

TEST_F(FriendTest, WhoAppliesAgainMovesToTheEndAndTheAnswerRemovesHim) {
  auto applications = MakeRef<net::CSFriendApplyListRes>();
  applications->ApplyCnt = 3;
  for (uint64_t i = 0; i < 3; ++i) Fill(*applications->ApplyList[i], i % 2 + 1);  // 1 2 1
  Server.Receive(applications);
  EXPECT_EQ(Ids(Friends.GetFriendApplyData()), "2 1 ");
  FriendNetMsgMgr::Instance().HandleFriendAddReq(2, net::ApplyProcEnum::APPLY_PROC_PASS);
  auto reply = MakeRef<net::CSFriendApplyProcRes>();
  reply->RoleID = 2;
  Server.Reply(reply);
  EXPECT_EQ(Ids(Friends.GetFriendApplyData()), "1 ");
  FriendNetMsgMgr::Instance().HandleFriendAddReq(0, net::ApplyProcEnum::APPLY_PROC_ALLREFUSE);
  // A reply at its defaults names role 0, which means all. The remaining entry is not removed
  // here, so a new list must be requested.
  Server.Reply(MakeRef<net::CSFriendApplyProcRes>());
  EXPECT_TRUE(Server.Last<net::CSFriendApplyListReq>()) << "the list is asked for again";
}

TEST_F(FriendTest, GiftsThatWereReceivedAreGone) {
  auto gifts = MakeRef<net::CSFriendTiLiListRes>();
  gifts->IsAll = 1;
  gifts->PlayerCnt = 2;
  for (uint64_t i = 0; i < 2; ++i) gifts->FriendList[i]->RoleBaseData->RoleID = i + 1;
  Server.Receive(gifts);
  EXPECT_EQ(Ids(Friends.GetFriendTiLiData()), "1 2 ");
  FriendNetMsgMgr::Instance().FriendGetTiliReq(0, true);
  Server.Reply(MakeRef<net::CSFriendGetTiLiRes>());
  ASSERT_TRUE(Server.Last<net::CSFriendTiLiListReq>()) << "the list is asked for again";
  // The message still says that it is complete, so with no entries it clears the list.
  gifts->PlayerCnt = 0;
  Server.Receive(gifts);
  EXPECT_EQ(Ids(Friends.GetFriendTiLiData()), "");
}

TEST_F(FriendTest, AGiftWhoseAnswerIsLateIsGone) {
  auto gifts = MakeRef<net::CSFriendTiLiListRes>();
  gifts->IsAll = 1;
  gifts->PlayerCnt = 2;
  for (uint64_t i = 0; i < 2; ++i) gifts->FriendList[i]->RoleBaseData->RoleID = i + 1;
  Server.Receive(gifts);
  auto taken = MakeRef<net::CSFriendGetTiLiRes>();
  taken->GetedRoleID = 1;
  // It comes without a request, so the handler registered in Init has to deal with it.
  Server.Receive(taken);  // nobody waits for it any more
  EXPECT_EQ(Ids(Friends.GetFriendTiLiData()), "2 ");
}

TEST_F(FriendTest, AfterARefusalTheListIsAskedForAgain) {
  FriendNetMsgMgr::Instance().FriendGetTiliReq(1, false);
  auto taken = MakeRef<net::CSFriendGetTiLiRes>();
  // With this set the reply counts as failed, although it names a role, and the list is requested
  // again instead.
  taken->Result->Ret = 20110004;
  taken->GetedRoleID = 1;
  Server.Reply(taken);
  EXPECT_TRUE(Server.Last<net::CSFriendTiLiListReq>());
}

TEST_F(FriendTest, TheTimeAwayIsToldInItsLargestUnit) {
  // The values sit at the edges of the units: 600 seconds still give the first text and 601 the
  // one in minutes, 864000 are ten days and one second more gives the last text. A value of -5 is
  // a logout in the future.
  const std::pair<int32_t, const char*> cases[] = {{-5, "id:20010123"},     {600, "id:20060001"},
                                                   {601, "id:21001014"},    {3601, "id:21001015"},
                                                   {864000, "id:21001016"}, {864001, "id:20160023"}};
  for (auto [seconds, text] : cases) {
    TimeUtil::SetServerTime(kNow, 0);  // it goes on while slow machines test
    EXPECT_EQ(FriendMgr::DisplayOffLineTime(static_cast<uint32_t>(kNow - seconds)), text) << seconds;
  }
}
}  // namespace
