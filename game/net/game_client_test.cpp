#include "game/net/game_client.h"

#include <gtest/gtest.h>

#include "base/console.h"
#include "base/format.h"
#include "base/number.h"
#include "config/tables/test_tables.h"
#include "core/json/vq_json.h"
#include "core/log/vq_logger.h"
#include "core/package/base_config_info.h"
#include "core/service/upcalls.h"
#include "core/settings/game_core_config.h"
#include "core/time/game_time.h"
#include "engine/frame/frame.h"
#include "engine/frame/stand_still.h"
#include "engine/web/scripted_web.h"
#include "game/event/ICommUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/game_client_factory.h"
#include "game/net/proto_util.h"
#include "game/net/qex_util.h"
#include "game/net/test_key.h"
#include "game/text/param_config_mgr.h"
#include "game/text/text_config_mgr.h"
#include "net/http/http_connection.h"
#include "proto/command.h"
#include "proto/login.h"
#include "proto/result.h"
#include "proto/role.h"
#include "tools/stand_in_server/game_server.h"

namespace {
using stand_in::GameServer;
using stand_in::LineTroubles;
using stand_in::Mischief;
using stand_in::Out;

// Logs in as the data center does, and notes what the player sees.
struct GameClientTest : testing::Test, IShellUpcalls, IUiUpcalls {
  void SetUp() override {
    console::SetPrinting(false);
    VqGameClientFactory::RegistImp(GameClientFactoryImp::Instance().Get());
    BaseClsTemplate<IShellUpcalls>::RegistImp(this);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    GameEvent::AddListener<&GameClientTest::OnShowWait>(ICommUI_Event::ShowWaitUI, this);
    GameEvent::AddListener<&GameClientTest::OnFinWait>(ICommUI_Event::FinWaitUI, this);
    Client = &GameClient::Instance();
    Client->RegCmdHandle(2002, CSMsgDelegate::Of<&GameClientTest::OnAccount>(this));
  }

  void OnServerConnected(bool isReconnect) override {
    Reconnected = isReconnect;
    Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(2001);
    req->Body->ActLoginReq->Uin = 7;
    req->Body->ActLoginReq->Reconnect = isReconnect;
    Client->SendCSMsg(req);
  }
  uint32_t AccountUin() override { return Uin; }
  void ShowTipMsg(const std::string& text, TipSign) override { Seen += text + " "; }
  void ShowNetDisconn(int32_t errCode) override { Seen += "again? " + std::to_string(errCode) + " "; }
  void OnShowWait(uint32_t id) { ++Waits[id]; }
  void OnFinWait(uint32_t id) { --Waits[id]; }
  void OnAccount(CSMsgResult result, Ref<net::CSPkg> msg) {
    ASSERT_EQ(result, CSMsgResult::NoError);
    if (msg->Body->ActLoginRes->Result->Ret != 0) return;
    ++Logins;
    Client->SetStatus(GameClientStatus::StatusEnter);
    Client->SetWatchReconnect(true);
    Client->ResetReconnectCnt();
    Client->SetSimpleEncKey(msg->Body->ActLoginRes->SimpleEncKey);
  }

  void Step(float seconds = 0.01f) {
    Frame::Run(seconds);
    GameTime::StartFrame();
    Client->OnUpdate();
    if (Server) Server->Update();
  }
  template <class F>
  bool StepUntil(F done, float seconds = 0.001f) {
    for (int32_t i = 0; i < 20000 && !done(); ++i) Step(seconds);
    return done();
  }
  void Enter() {
    Server.emplace(stand_in::GameServerSettings{.PacketKey = kTestKey});
    Client->SetEncryptKey(kTestKey);
    ASSERT_TRUE(Client->Connect("127.0.0.1", Server->Port(), false));
    ASSERT_TRUE(StepUntil([&] { return Client->IsEntered(); })) << Seen;
  }
  CSMsgDelegate Hear(std::string name) {
    return CSMsgDelegate::Fn(this, [this, name](CSMsgResult result, Ref<net::CSPkg> msg) {
      Heard += Format("{0}:{1}{2} ", name, result, msg ? "+" : "");
    });
  }
  // A request that the server knows nothing of until a test says so.
  Ref<net::CSPkg> Request() { return ProtoUtil::BuildCSMsg(2014); }

  const TestTables NoTexts;  // texts read as their numbers
  Ptr<GameClient> Client;
  std::optional<GameServer> Server;
  std::string Seen;
  std::string Heard;
  std::map<uint32_t, int32_t> Waits;
  int32_t Logins = 0;
  uint32_t Uin = 0;
  bool Reconnected = false;
};
}  // namespace

TEST_F(GameClientTest, LogsInAndGetsItsRole) {
  Enter();
  std::string name;
  Client->RegCmdHandle(2006, CSMsgDelegate::Fn(this, [&](CSMsgResult, Ref<net::CSPkg> msg) {
                         name = msg->Body->RoleLoginRes->RoleData->BaseData->RoleName;
                       }));
  Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(2005);
  req->Body->RoleLoginReq->RoleID = 701;
  EXPECT_TRUE(Client->SendCSMsg(req));
  EXPECT_TRUE(StepUntil([&] { return !name.empty(); }));
  EXPECT_EQ(name, "Gardener 7");
  EXPECT_EQ(Seen, "");
}

TEST_F(GameClientTest, DevelopersReadWhatArrivesButNoKey) {
  static struct : BIDLogHandler {
    void Log(const BLogEvent& event) override { Lines += event.Message; }
    std::string Lines;
  } log;
  BLogger::SetLogHandler(&log);
  BLogger::SetLevel(ToInt(BLogLevel::DEBUG));
  VqLogger::SetLevel(ToInt(VqLogLevel::DEBUG));
  Enter();
  Client->SendCSMsg(Request(), 2015, Hear("name"));
  EXPECT_TRUE(StepUntil([&] { return !Heard.empty(); }));
  VqLogger::SetLevel(0);
  BLogger::SetLevel(0);
  EXPECT_NE(log.Lines.find("received 2002"), log.Lines.npos);
  EXPECT_EQ(log.Lines.find("SimpleEncKey"), log.Lines.npos);
  EXPECT_NE(log.Lines.find("received 2015 [QueryRandNameRes]"), log.Lines.npos) << log.Lines;
  EXPECT_EQ(log.Lines.find("received 2010"), log.Lines.npos) << "heartbeats say nothing";
}

TEST_F(GameClientTest, BeforeTheLoginOnlyTheLoginMayBeSent) {
  EXPECT_FALSE(Client->SendCSMsg(Request(), 2015, Hear("early")));
  EXPECT_EQ(Seen, TextConfigMgr::GetText(20020051) + " ");
  Client->SetStatus(GameClientStatus::StatusLogin);
  EXPECT_FALSE(Client->SendCSMsg(Request()));
  EXPECT_EQ(Heard, "");
}

TEST_F(GameClientTest, RepliesFindTheirRequestsAndLateOnesAreGivenUp) {
  Enter();
  Ref<net::CSPkg> req = Request();
  EXPECT_TRUE(Client->SendCSMsg(req, 2015, Hear("name")));
  EXPECT_EQ(Waits[req->Head->Echo], 1);
  EXPECT_TRUE(StepUntil([&] { return !Heard.empty(); }));
  EXPECT_EQ(Heard, "name:NoError+ ");
  EXPECT_EQ(Waits[req->Head->Echo], 0);

  Heard.clear();
  Server->Ignore(2014);
  Client->SendCSMsg(Request(), 2015, Hear("late"));
  EXPECT_TRUE(StepUntil([&] { return !Heard.empty(); }, 0.1f));
  EXPECT_EQ(Heard, "late:MsgTimeOut ");
  EXPECT_TRUE(Client->IsEntered()) << "heartbeats are still answered";
}

TEST_F(GameClientTest, ATroubledLineStillAnswersOnce) {
  Enter();
  for (Mischief trouble : {Mischief::Delay, Mischief::Duplicate, Mischief::Split}) {
    Server->Troubles.Misbehave(trouble);
    Client->SendCSMsg(Request(), 2015, Hear("name"));
    EXPECT_TRUE(StepUntil([&] { return !Heard.empty(); }));
    for (int32_t i = 0; i < 10; ++i) Step();
    EXPECT_EQ(std::exchange(Heard, {}), "name:NoError+ ") << static_cast<int>(trouble);
  }
}

TEST_F(GameClientTest, TestersReachTheServerWithTheirLines) {
  Enter();
  int32_t notifies = 0;
  Client->RegCmdHandle(2028, CSMsgDelegate::Fn(this, [&](CSMsgResult, Ref<net::CSPkg>) { ++notifies; }));
  QexUtil::ExcuteGM("flood 300");
  EXPECT_TRUE(StepUntil([&] { return notifies == 300; }));
  QexUtil::ExcuteGM("close");
  EXPECT_TRUE(StepUntil([&] { return !Client->IsEntered(); }));
}

TEST_F(GameClientTest, ARequestThatCannotBePackedTellsAllWhoWait) {
  Enter();
  Client->RegCmdHandle(2013, Hear("all"));
  Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(2012);
  req->Body->GMReq->input = std::string(300, 'x');
  EXPECT_FALSE(Client->SendCSMsg(req, 2013, Hear("one")));
  EXPECT_EQ(Heard, "one:InternalError all:InternalError ");
}

TEST_F(GameClientTest, PushedCommandsReachTheirHandlersInBothForms) {
  Enter();
  uint32_t last = 0;
  Client->RegCmdHandle(2028, CSMsgDelegate::Fn(this, [&](CSMsgResult, Ref<net::CSPkg> msg) {
                         last = msg->Body->NotifySvrTime->SvrTime;
                       }));
  Server->Push(2028, Out().U32(5).U32(0).U32(0).Done());
  EXPECT_TRUE(StepUntil([&] { return last == 5; }));
  Server->Push(2028, Out().U32(6).U32(0).U32(0).Done(), true);
  EXPECT_TRUE(StepUntil([&] { return last == 6; }));
  // An older server that doesn't know the last fields yet: they read as 0, not as what lies behind.
  Server->Push(2028, Out().U32(7).Done());
  EXPECT_TRUE(StepUntil([&] { return last == 7; }));
}

TEST_F(GameClientTest, ALostConnectionComesBackByItself) {
  Enter();
  Server->CloseAll();
  ASSERT_TRUE(StepUntil([&] { return !Client->IsEntered(); }));
  EXPECT_EQ(Seen, TextConfigMgr::GetText(20020020) + " ");
  ASSERT_TRUE(StepUntil([&] { return Client->IsEntered(); }));
  EXPECT_TRUE(Reconnected);
  EXPECT_EQ(Logins, 2);
  EXPECT_EQ(Server->Players(), 1u);
}

TEST_F(GameClientTest, PlayersComeBackToARestartedServerOneAfterTheOther) {
  for (const uint32_t account : {1000, 1400, 1900}) {
    Enter();
    Uin = account;
    Server->CloseAll();
    ASSERT_TRUE(StepUntil([&] { return !Client->IsEntered(); }));
    const double lostAt = GameTime::unscaledTime;
    ASSERT_TRUE(StepUntil([&] { return Client->IsEntered(); }));
    EXPECT_NEAR(GameTime::unscaledTime - lostAt, account % 1000 / 1000.0, 0.1);
  }
}

TEST_F(GameClientTest, AServerThatBreaksDownAfterEachLoginIsLeftInPeace) {
  Enter();
  for (int32_t i = 0; i < 600; ++i) {
    if (Client->IsEntered()) Server->CloseAll();
    Step(0.1f);
  }
  EXPECT_GT(Logins, 6);
  EXPECT_LE(Logins, 12) << "within a minute";
}

TEST_F(GameClientTest, ALineThatIsLostWhileTheGameStandsStillComesBack) {
  Enter();
  const auto waitUntil = [&](bool isEntered) {
    for (int32_t i = 0; i < 1000 && Client->IsEntered() != isEntered; ++i) {
      RunFrame(0.1f, 0);
      GameTime::StartFrame();
      Client->OnUpdate();
      Server->Update();
    }
    return Client->IsEntered() == isEntered;
  };
  Uin = 500;
  Server->CloseAll();
  EXPECT_TRUE(waitUntil(false));
  EXPECT_TRUE(waitUntil(true));
  Server->Ignore(2009);  // the line is dead, and nothing reports that
  EXPECT_TRUE(waitUntil(false));
  EXPECT_TRUE(waitUntil(true));
  Server->Troubles.ReadLate(2001, LineTroubles::kNever);
  Server->CloseAll();
  EXPECT_TRUE(waitUntil(false));
  EXPECT_FALSE(waitUntil(true));
  EXPECT_EQ(Seen.find("again?"), Seen.npos) << "nobody is there to answer";
}

// The connection dies while the player is away, and nothing reports that.
TEST_F(GameClientTest, WhoWasAwayForLongComesBackAtTheFirstAttempt) {
  Enter();
  Server->Ignore(2009);
  for (int32_t second = 0; second < 180; ++second) {
    RunFrame(1, 0);
    GameTime::StartFrame();
    Client->OnUpdate();
    Server->Update();
  }
  ASSERT_TRUE(StepUntil([&] { return !Client->IsEntered(); }, 0.01f));
  const double lostAt = GameTime::unscaledTime;
  ASSERT_TRUE(StepUntil([&] { return Client->IsEntered(); }));
  for (int32_t i = 0; i < 100; ++i) Step();
  EXPECT_TRUE(Client->IsEntered());
  EXPECT_LT(GameTime::unscaledTime, lostAt + 3);
}

// The server accepts every connection, but the logins go unanswered: each attempt makes a new connection.
TEST_F(GameClientTest, NoAttemptIsLostOnASilentServer) {
  Enter();
  Server->Troubles.Misbehave(Mischief::Drop, 100);
  Server->CloseAll();
  ASSERT_TRUE(StepUntil([&] { return !Client->IsEntered(); }));
  int32_t connections = 0;
  bool wasConnected = false;
  ASSERT_TRUE(StepUntil(
      [&] {
        connections += Client->IsConnected() && !wasConnected;
        wasConnected = Client->IsConnected();
        return Seen.find("again?") != Seen.npos;
      },
      0.05f));
  EXPECT_EQ(connections, ParamConfigMgr::Instance().GetIntParam(FuncIdDef::GameClientAutoReconnectCount) + 1);
}

// The server wakes up, and answers the last login after all.
TEST_F(GameClientTest, WhoCameBackWhileHeWasAskedIsBroughtBackNextTimeToo) {
  Enter();
  Server->CloseAll();
  for (int32_t i = 0; i < 20000 && Seen.find("again?") == Seen.npos; ++i) {
    Frame::Run(0.05f);
    GameTime::StartFrame();
    Client->OnUpdate();
  }
  ASSERT_TRUE(StepUntil([&] { return Client->IsEntered(); }));
  Server->CloseAll();
  ASSERT_TRUE(StepUntil([&] { return !Client->IsEntered(); }));
  EXPECT_TRUE(StepUntil([&] { return Client->IsEntered(); }, 0.01f));
}

TEST_F(GameClientTest, WhenTheServerIsGoneThePlayerIsAsked) {
  Enter();
  Server.reset();
  ASSERT_TRUE(StepUntil([&] { return Seen.find("again?") != Seen.npos; }, 0.1f)) << Seen;
  EXPECT_TRUE(Seen.ends_with("again? 2 ")) << Seen;
  Seen.clear();
  for (int32_t i = 0; i < 100; ++i) Step(1);
  EXPECT_EQ(Seen, "") << "it waits for the answer";
}

TEST_F(GameClientTest, ASilentServerIsNoticedBeforeAndAfterTheLogin) {
  Enter();
  Client->SetWatchReconnect(false);
  Server->Ignore(2009);
  EXPECT_TRUE(StepUntil([&] { return Client->Status() == GameClientStatus::StatusClose; }, 0.1f));

  Seen.clear();
  Server->Troubles.Misbehave(Mischief::Drop, 100);
  Client->Connect("127.0.0.1", Server->Port(), false);
  ASSERT_TRUE(StepUntil([&] { return Client->Status() == GameClientStatus::StatusLogin; }));
  EXPECT_TRUE(StepUntil([&] { return Client->Status() == GameClientStatus::StatusClose; }, 0.1f));
  EXPECT_EQ(Seen, TextConfigMgr::GetText(20020020) + " ");
}

TEST_F(GameClientTest, TheUpdateServerDecidesWhoMayComeBack) {
  ScriptedWeb& web = ScriptedWeb::Install(R"(
    https://update.example/check -> silent
    https://update.example/check -> 200 {"update": 0}
    https://update.example/check -> 200 {"update": 1}
    https://update.example/check -> 200 {"update": "soon"}
  )");
  static JsonImp json;
  VqJson::RegistImp(&json);
  VqHttpRequest::RegistImp(&HttpConnection::Instance());
  BaseConfigInfo::VerCheckUrl = "https://update.example/check";
  std::string question;
  auto ask = [&](Ref<CommonButtonTipUIParam> param) { question = param->Content; };
  GameEvent::AddListener(ICommUI_Event::ShowCommonButtonTipUI,
                         Delegate<void(Ref<CommonButtonTipUIParam>)>::Fn(this, ask));
  Enter();
  GameCoreConfig::UseAssetBundle = true;

  Server->CloseAll();
  ASSERT_TRUE(StepUntil([&] { return web.Asked.Count() == 1; }));
  // The player has logged out: the update server's answer, when it comes, must not connect again.
  Client->SetWatchReconnect(false);
  web.Asked[0]->Status = 200;
  web.Asked[0]->Bytes = "{\"update\": 0}";
  web.Asked[0]->Finish("");
  for (int32_t i = 0; i < 100; ++i) Step();
  EXPECT_EQ(Client->Status(), GameClientStatus::StatusClose);

  Client->SetWatchReconnect(true);
  ASSERT_TRUE(StepUntil([&] { return Client->IsEntered(); }));
  EXPECT_EQ(question, "");
  Server->CloseAll();
  ASSERT_TRUE(StepUntil([&] { return !question.empty(); }, 0.1f));
  EXPECT_EQ(question, TextConfigMgr::GetText(20020053));
  Seen.clear();
  for (int32_t i = 0; i < 300; ++i) Step(0.5f);
  EXPECT_EQ(Seen, "") << "nothing comes above the question";
  EXPECT_FALSE(Client->IsConnected());

  // The update server's answer makes no sense: the player may ask again.
  ClientConnectWatcher::CheckClientVersion({}, true);
  Step();
  EXPECT_EQ(question, TextConfigMgr::GetText(20020066));
}
