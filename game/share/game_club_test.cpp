/*
 * Plays the host app, the game server and the web service around the club's data manager, and
 * checks what reaches each of them. ClubHost notes in Seen what it is asked and answers at once
 * from its flags, so a test sets the flags, makes a call and compares the text that Take hands
 * back. Tell sends the server's two messages through the scripted connection to the handlers that
 * SetUp has registered. The manager is a singleton that outlives the fixture, while host, server
 * and tables are made anew for each test.
 */
#include <gtest/gtest.h>

#include "base/format.h"
#include "config/tables/test_tables.h"
#include "core/json/vq_json.h"
#include "core/package/mini_game_lib.h"
#include "core/service/vq_platform.h"
#include "core/settings/settings.h"
#include "engine/web/scripted_web.h"
#include "game/data/data_center_sys.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/share/game_club_data_mgr.h"
#include "proto/share_host.h"

namespace {
// The app that the game runs in, and what its player allows there.
struct ClubHost : IMiniGameLib {
  // The host registers itself for its own lifetime only, so nothing can reach it once its test has
  // ended.
  ClubHost() { MiniGameLib::RegistImp(this); }
  ~ClubHost() override { MiniGameLib::RegistImp(nullptr); }
  bool IsMiniGame() override { return true; }
  std::string GetWXSDKVersion() override { return Version; }
  // IsGranted stays false in these tests, so IsAnswered alone chooses the way: false leads to the
  // host's question, true counts as an earlier refusal and leads to its settings page.
  void GetAuthorizeSetting(Text scope, Then<bool, bool> answer) override {
    Seen += "setting of " + scope + "; ";
    answer(IsAnswered, IsGranted);
  }
  void Authorize(Text, Then<bool, bool> answer, bool) override {
    Seen += "ask; ";
    answer(Allows, true);
  }
  void GetPrivacySetting(Then<int32_t> answer) override { answer(NeedsAgreement ? 1 : 0); }
  void RequirePrivacyAuthorize(Then<bool> answer) override {
    Seen += "agreement; ";
    answer(Allows);
  }
  void OpenSetting(Then<bool> answer, bool) override {
    Seen += "settings; ";
    answer(Allows);
  }
  void GetWXGameClubData(const List<int32_t>& types, const List<std::string>& subKeys,
                         Then<Text, Text, Text> answer) override {
    Seen += Format("data of {0} {1}; ", types[0], subKeys[0]);
    answer("sealed", "start", "a signature");
  }
  // Empties the record as well, so each expectation sees only the calls made since the last one.
  std::string Take() { return std::exchange(Seen, ""); }

  // Versions are compared as texts: at the third character "2.32.3" has a 3 where "2.25.4" has a
  // 2, so this default is new enough for clubs.
  std::string Version = "2.32.3", Seen;
  bool IsAnswered = false, IsGranted = false, Allows = false, NeedsAgreement = false;
};

struct ClubTest : testing::Test {
  void SetUp() override { GameClubNetMgr::Instance().Init(); }
  // Tasks as pairs of what is needed and what is done; below 0: not begun. The last one is for life.
  void Tell(const std::vector<std::pair<uint32_t, int32_t>>& tasks) {
    // One number holds both progress and claim: 102 means 2 done and the reward received, 2 means
    // 2 done and not yet received. Below 0 no progress entry is sent at all, which differs from an
    // entry with 0.
    auto rows = MakeRef<net::CSNotifyKZPGameCircleCfg>();
    auto states = MakeRef<net::CSNotifyKZPGameCircleData>();
    for (const auto& [needed, done] : tasks) {
      net::CSKZPGameCircleTaskCfg& row = *rows->TaskList[rows->TaskCnt++];
      // The count has already gone up in the line above, so ids start at 1 and the last task's id
      // equals the number of tasks.
      row.TaskID = rows->TaskCnt;
      row.Progress = needed;
      row.IsLife = rows->TaskCnt == tasks.size();
      if (done < 0) continue;
      net::CSKZPGameCircleTaskData& state = *states->TaskList[states->TaskCnt++];
      state.TaskID = row.TaskID;
      state.Progress = static_cast<uint32_t>(done) % 100;
      state.IsRecvAward = done >= 100;
    }
    rows->TaskTypeCnt = 1;
    rows->TaskTypeList[0]->TaskType = 6;
    Server.Receive(rows);
    Server.Receive(states);
  }
  TestTables Tables;
  ScriptedConnection Server;
  ClubHost Host;
  GameClubDataMgr& Club = GameClubDataMgr::Instance();
};

TEST_F(ClubTest, WhatIsDueComesBetweenWhatHasntBegunAndWhatIsDone) {
  // Task 1 is received, 2 has 1 of 3, 3 has 2 of 2 and waits to be claimed, 4 has no entry, and 5
  // is the one for life. The list leaves out 5 and gives 4, 3, 2, 1.
  Tell({{1, 101}, {3, 1}, {2, 2}, {5, -1}, {1, 0}});
  std::string order;
  for (const auto& task : Club.GetGameClubTaskCfgSortLstNoLifeTask()) order += std::to_string(task->TaskID);
  EXPECT_EQ(order, "4321");
  EXPECT_TRUE(Club.CheckHaveTaskIsComplete());
  EXPECT_EQ(Club.GetLiftTask()->TaskID, 5u);
  EXPECT_FALSE(Club.CheckHaveLifeTaskRedPoint());
  // Task 3 is now received and the life task has reached 1 of 1, so only the latter is left to
  // claim.
  Tell({{1, 101}, {3, 1}, {2, 102}, {5, -1}, {1, 1}});
  EXPECT_TRUE(Club.CheckHaveLifeTaskRedPoint());
  Club.OnRoleLogout();
  EXPECT_FALSE(Club.CheckHaveTaskIsComplete());
  EXPECT_FALSE(Club.GetCfgTask());
}

TEST_F(ClubTest, ThePlayerDecidesWhetherHisDataAreRead) {
  const struct {
    bool IsAnswered, Allows, NeedsAgreement;
    const char* Seen;
    // Only two ways tell a refusal: a settings page left without a yes gives 0, and a declined
    // agreement gives 2 before the scope is even looked up. A no to the host's own question, as in
    // the second case, tells nothing.
    int Refusal;  // -1: none is told
  } cases[] = {{false, true, false, "setting of scope.gameClubData; ask; ", -1},
               {false, false, false, "setting of scope.gameClubData; ask; ", -1},
               {true, false, false, "setting of scope.gameClubData; settings; ", 0},
               {true, true, false, "setting of scope.gameClubData; settings; ", -1},
               {false, false, true, "agreement; ", 2},
               {false, true, true, "agreement; setting of scope.gameClubData; ask; ", -1}};
  for (const auto& each : cases) {
    Host.IsAnswered = each.IsAnswered;
    Host.Allows = each.Allows;
    Host.NeedsAgreement = each.NeedsAgreement;
    int refusal = -1;
    // The host answers within the call, so the captured local is still alive and can be checked
    // right after it.
    Club.Authorize([&](GameClubDataMgr::Refusal why) { refusal = static_cast<int>(why); });
    EXPECT_EQ(refusal, each.Refusal) << each.Seen;
    EXPECT_EQ(Host.Take(), each.Seen);
    EXPECT_FALSE(Club.AuthorizeState()) << "known by the next download";
  }
}

TEST_F(ClubTest, TheServiceGetsWhatTheHostHasSealed) {
  struct WebBuild : IPlatform {
    bool IsWebGLPlatform() override { return true; }
  } build;
  VqPlatform::RegistImp(&build);
  VqJson::RegistImp(new JsonImp);
  Settings::Read("club_review_address = https://news.example");
  ScriptedWeb& web = ScriptedWeb::Install("https://news.example/* -> 200");
  WorldDirMgr& worlds = DataCenterSys::Instance().DirMgr();
  worlds.ParseDirJson("{\"world_list\":[{\"world_id\":3,\"ispingshen\":1}]}");
  worlds.SetSelectWorldId(3);
  SetCurPlayer(MakeRef<PlayerData>());
  CurPlayer()->roleid = 7;

  Host.Allows = true;
  Club.DownloadKZPGameClubData(true);
  EXPECT_EQ(Host.Take(), "setting of scope.gameClubData; ask; ") << "nobody has told yet what is wanted";
  Tell({{1, -1}});
  Club.DownloadKZPGameClubData(true);
  // No setting is read this time, because the yes from the first download has been kept. The gap
  // after 6 is the sub key, which Tell leaves empty.
  EXPECT_EQ(Host.Take(), "data of 6 ; ");
  ASSERT_EQ(web.Asked.Count(), 1);
  // The sealed data travel in the body, while signature and start value go into the address, with
  // the space escaped as %20. worldID is 0 although world 3 is selected, so it isn't taken from
  // the selection.
  EXPECT_EQ(web.Asked[0]->Call.Address,
            "https://news.example/wx_game_circle/report_wx_game_circle_behavior.php?roleID=7&worldID=0&signature="
            "a%20signature&iv=start&appID=&uin=0");
  EXPECT_EQ(web.Asked[0]->Call.Body, "sealed");

  Host.Version = "2.100.0";  // below 2.25.4, as texts go
  Club.DownloadKZPGameClubData(true);
  EXPECT_EQ(Host.Take(), "");
  // The platform object is a local of this test and must not stay registered after it.
  VqPlatform::RegistImp(nullptr);
}
}  // namespace
