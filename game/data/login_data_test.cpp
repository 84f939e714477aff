// What the account service and the server directory answer.
#include <gtest/gtest.h>

#include "base/console.h"
#include "base/text.h"
#include "config/tables/test_tables.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/resources/resources_imp.h"
#include "core/service/upcalls.h"
#include "core/settings/settings.h"
#include "core/time/game_time.h"
#include "engine/frame/frame.h"
#include "engine/web/scripted_web.h"
#include "game/data/data_center_sys.h"
#include "game/event/ICommUI.h"
#include "game/event/ILoginUI.h"
#include "game/event/game_event.h"
#include "game/event/not_enough_confirm_param.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/save/save_records.h"
#include "net/http/http_connection.h"

namespace {
struct LoginDataTest : testing::Test, IUiUpcalls {
  static void SetUpTestSuite() {
    static TestTables none;
    console::SetPrinting(false);
    Settings::Open("content/sample_deployment.txt");
    BaseConfigInfo::PlatformName = "sample";
    VqResources::RegistImp(new ResourcesImp);
    VqJson::RegistImp(new JsonImp);
    VqHttpRequest::RegistImp(&HttpConnection::Instance());
  }
  void SetUp() override {
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    GameClient::Instance().SetStatus(GameClientStatus::StatusInit);  // he is on no server yet
    ListenToAll(true);
  }
  void TearDown() override {
    BaseClsTemplate<IUiUpcalls>::RegistImp(nullptr);
    ListenToAll(false);
  }
  void ListenToAll(bool on) {
    m_listens = on;
    Listen<&LoginDataTest::OnWait>(ICommUI_Event::ShowWaitUITip);
    Listen<&LoginDataTest::OnWaitEnds>(ICommUI_Event::FinWaitUI);
    Listen<&LoginDataTest::OnAuthSuccess>(ILoginUI_Event::OnAuthSuccess);
    Listen<&LoginDataTest::OnAuthFailed>(ILoginUI_Event::OnAuthFailed);
    Listen<&LoginDataTest::OnDirectory>(ILoginUI_Event::OnLoadDirSuccess);
    Listen<&LoginDataTest::OnQuestion>(ICommUI_Event::ShowNotEnoughConfirmUI);
  }
  template <auto Method, class Id>
  void Listen(const Id& id) {
    m_listens ? (void)GameEvent::AddListener<Method>(id, this) : GameEvent::RemoveListener<Method>(id, this);
  }
  void OnWait(uint32_t, const std::string&, Delegate<void()> onWaiting) {
    ++Waits;
    onWaiting();
  }
  void OnWaitEnds(uint32_t) { Heard += "; "; }
  void OnAuthSuccess() { Heard += "in "; }
  void OnAuthFailed() { Heard += "refused "; }
  void OnDirectory() { Heard += "servers "; }
  void OnQuestion(Ref<NotEnoughConfirmParam> question) {
    Heard += "asked ";
    Question = question;
  }
  void ShowTipMsg(const std::string& text, TipSign) override { Heard += text + " "; }
  std::string Take() { return std::exchange(Heard, ""); }

  std::string Answer(const std::string& body) {
    ScriptedWeb::Install("https://account.example/auth -> " + body);
    Auth.RequestAuth("fern", "a & b");
    Frame::Run(0.1f);
    return Take();
  }
  bool Read(const std::string& worlds, const std::string& more = "") {
    return Dir.ParseDirJson(R"({"world_list":[)" + worlds + "]" + more + "}");
  }

  ScriptedConnection Server;
  AccountAuthMgr& Auth = DataCenterSys::Instance().AuthMgr();
  WorldDirMgr Dir;
  bool m_listens = false;
  std::string Heard;
  int32_t Waits = 0;
  Ref<NotEnoughConfirmParam> Question;
};

const std::string kAccount =
    R"("ret":0,"info":"","uin":7,"authtime":5,"loginkey":"k","channelname":"c","channeltype":1)";

TEST_F(LoginDataTest, ThePlayerReadsWhyHeIsNotLetIn) {
  EXPECT_EQ(Answer("200 {" + kAccount + R"(,"accountname":"abc","createtime":"soon"})"), "; in ");
  EXPECT_EQ(Auth.m_currObj->accountname, 0u);
  EXPECT_EQ(Auth.m_currObj->thirdpartyuid, "abc");
  EXPECT_EQ(Answer(R"(200 {"ret":7,"info":"banned"})"), "; id:20020024 refused ");
  EXPECT_EQ(Answer("200 {" + kAccount + "}"), "; id:20020027 refused ");
  EXPECT_EQ(Auth.m_currObj->ret, -6);
  EXPECT_EQ(Answer(R"(200 {"ret":"0","info":""})"), "; id:20020027 refused ");
  EXPECT_EQ(Answer("200 <html>"), "; auth login failed, Ret:-2 refused ");
  EXPECT_EQ(Answer("500"), "; refused id:20020016[NetworkError] ");
}

TEST_F(LoginDataTest, ASlowLineLetsHimIn) {
  constexpr float kSlow = 8;
  ScriptedWeb& web = ScriptedWeb::Install("https://account.example/auth -> silent");
  Auth.RequestAuth("fern", "secret");
  Frame::Run(kSlow);
  ASSERT_EQ(Take(), "");
  web.Asked[0]->Bytes = "{" + kAccount + R"(,"accountname":"7"})";
  web.Asked[0]->Finish("");
  Frame::Run(0.1f);
  EXPECT_EQ(Take(), "; in ");
  EXPECT_FALSE(Auth.MustRenewKey());
  constexpr double kNight = 30'000;
  machine_clock::Pass(kNight);  // also when the machine sleeps
  EXPECT_TRUE(Auth.MustRenewKey());
  EXPECT_FALSE(Auth.MustRenewKey()) << "the account service is away, but his server may take the old key";
  EXPECT_TRUE(Auth.MustRenewKey());
}

// The platform's own menu is there at any time.
TEST_F(LoginDataTest, WhoeverChangesHisAccountIsInWithTheNewOne) {
  const std::string account = "200 {" + kAccount + R"(,"accountname":"a"})";
  const std::string other = Replace(account, ":7", ":8");
  Answer(account);
  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
  Answer(R"(200 {"ret":7,"info":"banned"})");
  EXPECT_EQ(Auth.Uin(), 7u) << "he goes on, maybe names his first role, and may lose his line";
  SetCurPlayer(MakeRef<PlayerData>());
  Answer(account);
  EXPECT_TRUE(CurPlayer()) << "the platform has only told it again";
  Answer(other);
  EXPECT_FALSE(CurPlayer());
  EXPECT_EQ(Auth.Uin(), 8u);
  Auth.OnPlatformLogout();
  Answer(account);
  GameTime::unscaledTime += 1;
  GameTimerMgr::Instance().Update();
  EXPECT_EQ(Auth.Uin(), 7u) << "the last one was leaving still";
}

TEST_F(LoginDataTest, TheAccountThatHeHasChosenLastCounts) {
  ScriptedWeb& web = ScriptedWeb::Install("https://account.example/auth -> silent");
  for (const char* name : {"fern", "rose"}) Auth.RequestAuth(name, "secret");
  Frame::Run(0.1f);
  for (const int32_t asked : {1, 0}) {
    web.Asked[asked]->Status = 200;
    web.Asked[asked]->Bytes = Replace("{" + kAccount + R"(,"accountname":"a"})", ":7", asked == 1 ? ":8" : ":9");
    web.Asked[asked]->Finish("");
    Frame::Run(0.1f);
  }
  EXPECT_EQ(Auth.Uin(), 8u);
}

TEST_F(LoginDataTest, TheListKnowsWhoHeIs) {
  constexpr const char* kList =
      R"({"world_list":[{"world_id":1,"state":"open|run"}],"role_world_ids":[{"world_id":"1","level":"@"}],)"
      R"("last_vist_worlds":["1"]})";
  ScriptedWeb& web = ScriptedWeb::Install("https://directory.example/list -> silent");
  Auth.m_currObj = MakeRef<AuthAccountObject>();
  for (const uint32_t account : {7, 8}) {
    Auth.m_currObj->uin = account;
    Dir.LoadDir(true);
  }
  Saved<LoginSaveData>().m_lastLoginSvrId = 1;
  for (const int32_t asked : {1, 0}) {
    EXPECT_EQ(Dir.CanAutoLogin(), asked == 0);
    web.Asked[asked]->Status = 200;
    web.Asked[asked]->Bytes = Replace(kList, "@", NumberText(asked + 5));
    web.Asked[asked]->Finish("");
    Frame::Run(0.1f);
  }
  EXPECT_EQ(Dir.GetAccoundSvrLoginInfo(1)->m_playerLevel, 6) << "the other list was for the account before";
  Dir.LoadDir(true);
  EXPECT_FALSE(Dir.CanAutoLogin()) << "somebody else may have come";
}

TEST_F(LoginDataTest, ServersStandInTheirOrder) {
  ASSERT_TRUE(Read(R"({"world_id":3,"state":"open|new"},{"world_id":1,"state":"run"},)"
                   R"({"world_id":2,"state":"run|new|odd"},{"world_id":11,"state":"open|run|hot"})",
                   R"(,"role_world_ids":[{"world_id":"5","level":"3"},{"world_id":"5","level":"7"},)"
                   R"({"world_id":"x","level":"1"}],"last_vist_worlds":["9","11"])"));
  std::string order;
  for (const WorldInfo& world : Dir.worldList()) order += NumberText(world.world_id) + " ";
  EXPECT_EQ(order, "2 1 11 3 ");
  EXPECT_EQ(Dir.GetWorldInfo(11)->state, WorldInfo::kOpen | WorldInfo::kRunning | WorldInfo::kHot);
  EXPECT_EQ(Dir.GetAccoundSvrLoginInfo(5)->m_playerLevel, 7);
  EXPECT_EQ(Dir.GetLastOpenWorldInfo()->world_id, 3);
  std::string why;
  EXPECT_FALSE(Dir.GetWorldInfo(3)->CanEnter(why));
  EXPECT_EQ(why, "id:20020017");
  const std::pair<int32_t, const char*> pictures[] = {
      {11, "dl_zhuangtai_2"}, {3, "dl_zhuangtai_3"}, {1, "dl_zhuangtai_3"}};  // only who can be entered looks open
  for (auto [world, picture] : pictures) EXPECT_EQ(Dir.GetWorldInfo(world)->StateIconName(), picture) << world;
}

TEST_F(LoginDataTest, ABrokenDirectoryChangesNothing) {
  ASSERT_TRUE(Read(R"({"world_id":4,"state":"open|run"})"));
  for (const char* text :
       {"", "[]", "{}", R"({"world_list":null})", R"({"world_list":7})", R"({"world_list":[)"}) {
    EXPECT_FALSE(Dir.ParseDirJson(text)) << text;
  }
  EXPECT_TRUE(Dir.GetWorldInfo(4));
  // Odd members are left out.
  EXPECT_TRUE(
      Read(R"(null,3,{"world_id":"5"},{"world_id":6})", R"(,"gray_update":[],"ext":null,"gray_world":["1"])"));
  EXPECT_EQ(Dir.worldList().Count(), 1);
}

TEST_F(LoginDataTest, AFailedDirectoryMayBeAskedAgain) {
  ScriptedWeb::Install(
      "https://directory.example/list -> 500\n"
      "https://directory.example/list -> 200 {}\n"
      "https://directory.example/list -> 200\n"
      R"(https://directory.example/list -> 200 {"world_list":[]})"
      "\n"
      R"(https://directory.example/list -> 200 {"world_list":[{"world_id":8,"state":"open|run"}]})"
      "\nhttps://directory.example/list -> 200");
  Dir.LoadDir(true);
  for (int32_t failure = 0; failure < 4; ++failure) {
    Frame::Run(0.1f);
    EXPECT_EQ(Take(), "; asked ") << failure;
    Question->m_confirmCallback();
    EXPECT_EQ(Waits, failure + 2) << "he sees that he waits again";
  }
  Frame::Run(0.1f);
  EXPECT_EQ(Take(), "; servers ");
  EXPECT_EQ(Dir.SelectWorldId(), 8);
  Dir.LoadDir(false);
  Frame::Run(0.1f);
  EXPECT_EQ(Take(), "; servers ");  // an empty answer changes nothing
  EXPECT_EQ(Dir.CurDirState(), WorldDirMgr::DirState::INIT);
  EXPECT_EQ(Dir.worldList().Count(), 1);
}

TEST_F(LoginDataTest, WhoIsInTheGameHearsNothingOfServers) {
  ScriptedWeb::Install("https://directory.example/list -> 500");
  SetCurPlayer(MakeRef<PlayerData>());
  Dir.LoadDir(false);
  Frame::Run(0.1f);
  EXPECT_EQ(Take(), "; ");
}

TEST_F(LoginDataTest, TheLastServerIsChosenAgain) {
  auto& record = Saved<LoginSaveData>();
  struct {
    int32_t Last, Switched, Chosen;
    bool GoesIn;
  } cases[] = {{-1, -1, 2, false}, {1, -1, 1, false}, {2, -1, 2, true}, {2, 1, 1, true}, {99, -1, 3, false}};
  for (auto& each : cases) {
    record.m_lastLoginSvrId = each.Last;
    record.m_switchLoginSvrId = each.Switched;
    ScriptedWeb::Install(
        R"(https://directory.example/list -> 200 {"world_list":[{"world_id":1,"state":"run"},{"world_id":2,"state":"run"},)"
        R"({"world_id":3,"state":"run|new"}],"last_vist_worlds":["2"],"role_world_ids":[{"world_id":"2","level":"4"}]})");
    WorldDirMgr directory;
    directory.LoadDir(true);
    Frame::Run(0.1f);
    EXPECT_EQ(directory.SelectWorldId(), each.Chosen) << each.Last;
    EXPECT_EQ(directory.CanAutoLogin(), each.GoesIn) << each.Last;
  }
}

TEST_F(LoginDataTest, WhoSharesHisDeviceIsntLedToTheOthersServer) {
  const std::string roles = R"(,"role_world_ids":[{"world_id":"2","level":"4"}])";
  Auth.m_currObj = MakeRef<AuthAccountObject>();
  const auto comesTo = [this](uint32_t account, const std::string& more) {
    ScriptedWeb::Install(
        R"(https://directory.example/list -> 200 {"world_list":[{"world_id":1,"state":"new"},{"world_id":2},{"world_id":3}])" +
        more + "}\nhttps://directory.example/list -> 500");
    Auth.m_currObj->uin = account;
    Dir.LoadDir(true);
    Frame::Run(0.1f);
    return Dir.SelectWorldId();
  };
  Saved<LoginSaveData>() = {};
  Saved<LoginSaveData>().m_switchLoginSvrId = 3;  // by a version that didn't note whose servers these are
  EXPECT_EQ(comesTo(7, roles), 3);
  comesTo(0, roles);  // he had left already when the list came
  EXPECT_EQ(comesTo(7, roles), 3);
  EXPECT_EQ(comesTo(8, ""), 1);
  Saved<LoginSaveData>().m_switchLoginSvrId = 3;  // he only looks at it
  EXPECT_EQ(comesTo(7, roles), 2);

  Auth.m_currObj->uin = 8;
  Dir.LoadDir(true);
  Frame::Run(0.1f);
  EXPECT_FALSE(Dir.GetWorldInfo(2)) << "his list hasn't come, and he starts all the same";
}
}  // namespace
