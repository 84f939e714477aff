#include "proto/team_room.h"
#include "config/rows/chapter.h"
#include "config/rows/param.h"
#include "config/tables/test_tables.h"
#include "engine/ui/pointer.h"
#include "game/chat/chat_sys.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/team/team_sys.h"
#include "game/team/teamwork_net_mgr.h"
#include "proto/battle_start.h"
#include "proto/guide.h"
#include "proto/level.h"
#include "proto/role.h"
#include "ui/main_button/main_buttons.h"
#include "ui/window/open_window.h"
#include "ui/window/test_ui.h"

void InGame_team_room();

namespace {
constexpr uint64_t kMe = 7001, kMoss = 7002;

struct TeamButtonWindow : UIWindow {};

struct TeamRoomTest : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    static TestTables tables;
    static const bool isReady = [] {
      tables.Add<ResDef::ChapterConfig>(
          "ChapterID\tDifficult\tChapterNum\tChapterType\tChapterGroupID\tName\tUnlockChapterCondition\n"
          "2001\t1\t1\t2\t1\tfirst\t\n2002\t1\t1\t2\t2\tsecond\t2002\n2003\t1\t1\t2\t3\tthird\t2003\n"
          "10001\t1\t1\t10\t1\twaves\t\n");
      Layouts::AddFolder("features/challenges/team_room");
      InGame_team_room();
      TeamworkNetMgr::Instance().Init();
      return true;
    }();
    ASSERT_TRUE(isReady);
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = kMe;
  }
  void TearDown() override {
    TestUI::TearDown();
    Team().OnRoleLogout();
    SetCurPlayer(nullptr);
  }
  // The captain stands first.
  void Tell(std::initializer_list<uint64_t> players, bool isReady = false, int32_t chapter = 2001) {
    auto told = MakeRef<net::CSNotifyTeamPlayerData>();
    told->Chapter->ChapterID = chapter;
    told->Chapter->Difficult = 1;
    for (uint64_t role : players) {
      const auto entry = told->TeamPlayerData[told->PlayerCount++];
      entry->RoleBaseData->RoleID = role;
      entry->IsCaptain = told->PlayerCount == 1;
      entry->IsBattlePrepare = told->PlayerCount == 2 && isReady;
    }
    Server.Receive(told);
  }
  static void Open() { OpenFullWindow("TeamworkUI"); }
  static Node& Part(std::string_view path) {
    return *Mgr().GetUIWindowByType("TeamworkUI")->m_go->Find("m_rectContainer")->Find(path);
  }

  // One of the two places in the room.
  static Node& Place(int32_t which) {
    for (Node* place : Part("m_tfPlayerNode").Children()) {
      if (place->ActiveSelf() && which-- == 0) return *place;
    }
    throw GameError("there are two places");
  }

  ScriptedConnection Server;
};

TEST_F(TeamRoomTest, EachSeesWhatHeCanDo) {
  const struct {
    std::initializer_list<uint64_t> Players;
    bool IsReady;
    const char* Seen;
  } cases[] = {{{}, false, "11001000"},           {{kMe, kMoss}, false, "11000110"},
               {{kMe, kMoss}, true, "10000010"},  {{kMe}, false, "11001000"},  // the partner has left
               {{kMoss, kMe}, false, "00100001"}, {{kMoss, kMe}, true, "00110001"}};
  Open();
  for (const auto& c : cases) {
    Tell(c.Players, c.IsReady);
    const Node* controls[] = {&Part("m_itemButtons/m_goCaptainBtnGroup"),
                              &Part("m_itemButtons/m_goCaptainBtnGroup/m_goCantStart"),
                              &Part("m_itemButtons/m_goTeammaterBtnGroup"),
                              Place(0).Find("m_goThere/m_btnUrge"),
                              Place(1).Find("m_goFree"),
                              Place(1).Find("m_goThere/m_btnUrge"),
                              Place(1).Find("m_goThere/m_btnKick"),
                              Place(1).Find("m_goThere/m_btnQuit")};
    std::string seen;
    for (const Node* control : controls) seen += control->Active() ? '1' : '0';
    EXPECT_EQ(seen, c.Seen) << &c - cases;
  }
}

TEST_F(TeamRoomTest, WhoChangesHisLineUpIsNotReadyMeanwhile) {
  const auto tap = [this](const std::string& button) {
    Server.Sent.clear();
    Pointer::Tap("TeamworkUI/m_rectContainer/m_itemButtons/m_goTeammaterBtnGroup/" + button);
    const auto asked = Server.Last<net::CSBattlePrepareReq>();
    if (!asked) return -1;
    auto reply = MakeRef<net::CSBattlePrepareRes>();
    reply->IsPrepare = asked->IsPrepare;
    Server.Reply(reply);
    return static_cast<int32_t>(asked->IsPrepare);
  };
  Open();
  Tell({kMoss, kMe});
  EXPECT_EQ(tap("m_btnTmPrepare"), 1);
  EXPECT_EQ(tap("m_btnTmChgPlan"), 0) << "else the captain begins, and he fights with the old one";
  EXPECT_EQ(tap("m_btnTmChgPlan"), -1) << "the captain waits for him already";
  Tell({kMoss, kMe}, true);
  EXPECT_EQ(tap("m_btnTmChgPlan"), 0) << "he got ready before he logged in anew";
}

TEST_F(TeamRoomTest, ARoomThatHeHasLeftDoesNotSayWhatIsPlayedHere) {
  Open();
  Tell({kMe}, false, 10001);
  EXPECT_EQ(Team().CurSelectCpInfo().ChapterID, 2001);
  Tell({});
  EXPECT_EQ(Team().CurSelectCpInfo().ChapterID, 2001);
}

TEST_F(TeamRoomTest, WhatTheTeamHasSaidGoesWithIt) {
  ChatSys::Instance().OnInit();
  Tell({kMoss, kMe});
  auto said = MakeRef<net::CSChatNotifySpeak>();
  said->ChatItmeCnt = 1;
  said->ChatItemData[0]->ChatType = 6;
  said->ChatItemData[0]->RoleBaseData->RoleID = kMoss;
  said->ChatItemData[0]->Text = "ready?";
  Server.Receive(said);
  Open();
  const Node& dot = Part("m_itemButtons/m_itemChatBlock/m_tfRedPoint");
  EXPECT_TRUE(dot.ActiveSelf());
  EXPECT_FALSE(Part("m_itemButtons/m_itemChatBlock/m_goEmpty").ActiveSelf());
  Tell({});
  EXPECT_FALSE(dot.ActiveSelf());
  EXPECT_TRUE(Part("m_itemButtons/m_itemChatBlock/m_goEmpty").ActiveSelf());
}

TEST_F(TeamRoomTest, OnlyTheCaptainTurnsAndHisTeamHearsOfIt) {
  Open();
  Pointer::Tap("TeamworkUI/m_rectContainer/Chapter/m_btnRight");
  EXPECT_EQ(Team().CurSelectCpInfo().ChapterID, 2002);
  EXPECT_FALSE(Server.Last<net::CSTeamChangeSelectChapterReq>()) << "nobody is there to hear it";
  EXPECT_FALSE(Part("Chapter/m_btnRight").Active()) << "one closed chapter can be seen, not two";
  Tell({kMe, kMoss});
  Pointer::Tap("TeamworkUI/m_rectContainer/Chapter/m_btnRight");
  ASSERT_TRUE(Server.Last<net::CSTeamChangeSelectChapterReq>());
  EXPECT_EQ(Server.Last<net::CSTeamChangeSelectChapterReq>()->Chapter->ChapterID, 2002);
  Tell({kMoss, kMe});
  EXPECT_FALSE(Part("Chapter/m_btnRight").Active());
}

TEST_F(TeamRoomTest, ItsButtonIsToldApartFromThatOfTheHardTeams) {
  Layouts::AddText("team_button.ui", "window TeamButtonWindow\n  m_itemButton = MainLevelPageBtnBase\n");
  FuncOpenMgr::Instance().Init();
  const auto open = [this](ResDef::FuncType type) {
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = static_cast<uint32_t>(type);
    Server.Receive(opened);
  };
  open(ResDef::FuncType::FUNC_TYPE_TEAM_WORK);
  Handle<TeamButtonWindow> window = Mgr().ShowWindow<TeamButtonWindow>();
  const Handle<Node> from = window->FindChild("m_itemButton");
  const Handle<MainLevelPageBtnBase> button =
      MakeMainButton(ResDef::FuncType::FUNC_TYPE_TEAM_WORK, *window, from, window->m_go);
  ASSERT_TRUE(button);
  EXPECT_EQ(button->m_imgIcon->Shows.Name(), "main_btn_team_1");
  EXPECT_EQ(button->m_textName->GetNode()->GetRect()->Anchored.y, 3);
  open(ResDef::FuncType::FUNC_TYPE_TEAM_HELL);
  EXPECT_EQ(button->m_imgIcon->Shows.Name(), "main_btn_team");
  EXPECT_EQ(button->m_textName->GetNode()->GetRect()->Anchored.y, from->Find("m_textName")->GetRect()->Anchored.y);
}
}  // namespace
