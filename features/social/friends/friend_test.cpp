#include "config/tables/test_tables.h"
#include "engine/ui/loop_list_view.h"
#include "features/social/friends/friend_windows.h"
#include "game/event/IFriendUI.h"
#include "game/friends/friend_cfg_mgr.h"
#include "game/friends/friend_mgr.h"
#include "game/friends/friend_net_msg_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/text/time_util.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

namespace {
constexpr uint32_t kNow = 100000000;

struct FriendTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;  // for the whole run, as the rows
    tables.Add<ResDef::FriendParamConfig>("FuncID\tFuncVal\n1\t50\n7\t1\n8\t10\n9\t5\n10\t20\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/social/friends");
    InGame_friends();
    TimeUtil::SetServerTime(kNow, 0);
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = 9;
    UIManager::OpenTip = Delegate<void(const std::string&, TipSign)>::Fn(
        this, [this](auto& text, TipSign) { Seen += text + "; "; });
    Friends.OnInit();
  }

  void TellFriend(uint64_t role) {
    auto list = MakeRef<net::CSFriendDataRes>();
    list->IsAll = true;
    list->FriendCnt = 1;
    list->FriendData[0]->RoleBaseData->RoleID = role;
    Server.Receive(list);
  }

  ScriptedConnection Server;
  FriendMgr& Friends = FriendMgr::Instance();
  std::string Seen;
};

TEST_F(FriendTest, WhoWasFoundStandsAlone) {
  OpenWindow("FriendUI");
  Run(0.5f);
  constexpr int32_t kAddTab = 2;
  UIWindow& window = *Mgr().GetUIWindowByType("FriendUI");
  Pointer::Tap(*window.FindChild("Panel/m_tfTabNode")->Children()[kAddTab + 1]);
  const Node& page = *window.FindChild("Panel/m_tfActivityNode/FriendAddPage");
  EXPECT_TRUE(page.Find("m_imgNoList")->ActiveSelf());
  EXPECT_FALSE(page.Find("m_btnApplyList/m_tfRedPoint")->ActiveSelf());
  auto found = MakeRef<FriendSearchResultData>();
  constexpr uint64_t kFound = 4;
  found->m_dataList.push_back(MakeRef<ContactsData>(*MakeRef<net::CSOneFriendData>()));
  found->m_dataList[0]->Role->RoleID = kFound;
  GameEvent::Get<IFriendUI>().UpdateSearchData(found);
  EXPECT_FALSE(page.Find("m_imgNoList")->ActiveSelf());

  auto applied = MakeRef<net::CSFriendApplyListRes>();
  applied->ApplyCnt = 1;
  applied->ApplyList[0]->RoleBaseData->RoleID = 7;
  Server.Receive(applied);
  EXPECT_TRUE(page.Find("m_btnApplyList/m_tfRedPoint")->ActiveSelf());

  // After a refusal the player may ask again.
  const Node& add = *page.Find("Players/m_tfAddNode/FriendAddItem/m_btnAdd");
  Run(0.5f);
  Pointer::Tap(add);
  EXPECT_FALSE(add.ActiveSelf());
  auto refused = MakeRef<net::CSFriendApplyRes>();
  refused->Result->Ret = 20160011;
  Server.Reply(refused);
  EXPECT_TRUE(add.ActiveSelf());

  // Who has accepted isn't offered again.
  Pointer::Tap(add);
  Server.Reply(MakeRef<net::CSFriendApplyRes>());
  EXPECT_FALSE(page.Find("m_imgNoList")->ActiveSelf());
  TellFriend(kFound);
  EXPECT_TRUE(page.Find("m_imgNoList")->ActiveSelf());
  EXPECT_FALSE(add.Active());
}

TEST_F(FriendTest, AFriendIsTickedAndRemoved) {
  TellFriend(5);
  OpenWindow("FriendDeleteUI");
  Run(0.5f);
  Pointer::Tap("FriendDeleteUI/Panel/m_btnOneKeyDelete");
  EXPECT_EQ(Seen, "id:21108031; ");
  Pointer::Tap("FriendDeleteUI/Panel/m_scrollFriendList/Content/FriendDeleteItem/m_toggleDelete");
  Pointer::Tap("FriendDeleteUI/Panel/m_btnOneKeyDelete");
  EXPECT_EQ(Server.Last<net::CSFriendDelReq>()->DelRoleIDList[0], 5u);
  auto reply = MakeRef<net::CSFriendDelRes>();
  reply->DelRoleIDCnt = 1;
  reply->DelRoleIDList[0] = 5;
  Server.Reply(reply);
  EXPECT_FALSE(Friends.IsFriend(5));
}

TEST_F(FriendTest, WhoTakesAllTicksBackDeletesNobodyOutOfSight) {
  constexpr uint32_t kFriends = 30;
  auto friends = MakeRef<net::CSFriendDataRes>();
  friends->IsAll = true;
  friends->FriendCnt = kFriends;
  for (uint32_t i = 0; i < kFriends; ++i) friends->FriendData[i]->RoleBaseData->RoleID = i + 10u;
  Server.Receive(friends);
  OpenWindow("FriendDeleteUI");
  Run(0.5f);
  LoopListView& list = *Pointer::Find("FriendDeleteUI/Panel/m_scrollFriendList").Get<LoopListView>();
  Pointer::Tap("FriendDeleteUI/Panel/m_btnSelectAll");
  list.MovePanelToItemIndex(kFriends - 1);
  Run(0.1f);
  Pointer::Tap("FriendDeleteUI/Panel/m_btnSelectAll");
  Pointer::Tap(*list.GetShownItemByItemIndex(kFriends - 1)->GetNode()->Find("m_toggleDelete"));
  Pointer::Tap("FriendDeleteUI/Panel/m_btnOneKeyDelete");
  EXPECT_EQ(Server.Last<net::CSFriendDelReq>()->DelRoleIDCnt, 1u);
}

// It is all the same whose gift he takes: while the rows move up, or down at the end of the list, each of his
// quick taps counts, also where he has tapped before.
TEST_F(FriendTest, GiftsAreReceivedOneAfterTheOther) {
  constexpr int32_t kGifts = 9, kTaps = 3;
  for (const int32_t first : {0, kGifts - 2}) {
    auto gifts = MakeRef<net::CSFriendTiLiListRes>();
    gifts->IsAll = 1;
    gifts->PlayerCnt = kGifts;
    for (uint32_t i = 0; i < kGifts; ++i) gifts->FriendList[i]->RoleBaseData->RoleID = i + 1u;
    Server.Receive(gifts);
    OpenWindow("FriendTiLiPage");
    LoopListView& list = *Pointer::Find("FriendTiLiPage/Panel/m_scrollFriendList").Get<LoopListView>();
    list.MovePanelToItemIndex(first);
    Run(1);
    std::vector<Vec2> places;
    for (const int32_t row : {first, first, first + 1})
      places.push_back(MiddleOnScreen(*list.GetShownItemByItemIndex(row)->GetNode()->Find("m_btnGet")));
    for (const Vec2 at : places) {
      InputState input;
      input.Touches = {{1, Touch::Phase::Began, at}, {1, Touch::Phase::Ended, at}};
      Pointer::Read(input);
      auto reply = MakeRef<net::CSFriendGetTiLiRes>();
      reply->GetedRoleID = Server.Last<net::CSFriendGetTiLiReq>()->RoleID;
      Server.Reply(reply);
      Run(0.3f);
    }
    EXPECT_EQ(Friends.GetFriendTiLiData().Count(), kGifts - kTaps) << "from row " << first;
    Mgr().CloseWindow("FriendTiLiPage");
  }
}
}  // namespace
