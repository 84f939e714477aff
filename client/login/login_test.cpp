// Uses the login windows as players do.
#include <ctime>

#include "client/login/game_notify_ui.h"
#include "client/login/input_role_name_ui.h"
#include "client/login/login_share_data.h"
#include "client/login/login_sys.h"
#include "client/login/login_ui_controller.h"
#include "client/login/main_login_ui.h"
#include "client/login/server_selector_ui.h"
#include "config/rows/param.h"
#include "config/tables/test_tables.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/service/sdk_callback.h"
#include "core/service/vq_platform.h"
#include "core/settings/settings.h"
#include "engine/ui/text.h"
#include "engine/web/scripted_web.h"
#include "game/data/data_center_sys.h"
#include "game/event/ICommUI.h"
#include "game/event/ILoginUI.h"
#include "game/event/common_button_tip_ui_param.h"
#include "game/event/not_enough_confirm_param.h"
#include "game/net/game_client.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/save/save_records.h"
#include "net/http/http_connection.h"
#include "proto/login.h"
#include "ui/window/test_ui.h"

namespace {
struct LoginTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\nRoleNameMaxLen\t12\nSelectSvrGroupSpan\t10\n");
    Settings::Open("content/sample_deployment.txt");
    BaseConfigInfo::PlatformName = "sample";
    VqJson::RegistImp(new JsonImp);
    VqHttpRequest::RegistImp(&HttpConnection::Instance());
    LoginSys::Instance();
    (new LoginUIController)->RegUIMessage();
    (new UserPrivacyUIController)->RegUIMessage();
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("client/login");
    ScriptedWeb::Install("https://directory.example/stop -> 200 {\"stop_reason\":\"Back at noon\"}");
    GameEvent::AddListener<&LoginTest::OnQuestion>(ICommUI_Event::ShowNotEnoughConfirmUI, this);
    GameEvent::AddListener<&LoginTest::OnLimit>(ICommUI_Event::ShowCommonButtonTipUI, this);
    UIManager::OpenTip = Delegate<void(const std::string&, TipSign)>::Fn(
        this, [this](const std::string& t, TipSign) { Seen += t; });
  }
  void TearDown() override {
    GameEvent::RemoveListener<&LoginTest::OnQuestion>(ICommUI_Event::ShowNotEnoughConfirmUI, this);
    GameEvent::RemoveListener<&LoginTest::OnLimit>(ICommUI_Event::ShowCommonButtonTipUI, this);
    UIManager::OpenTip = {};
    TestUI::TearDown();
    Web::Use(nullptr);
  }
  void OnQuestion(Ref<NotEnoughConfirmParam> question) { Seen += question->m_content; }
  void OnLimit(Ref<CommonButtonTipUIParam> question) {
    Seen += question->Content;
    Limit = question;
  }

  static DataCenterSys& Center() { return DataCenterSys::Instance(); }
  static void OpenWith(const std::string& world, const std::string& more = "") {
    Center().AuthMgr().m_currObj = MakeRef<AuthAccountObject>();
    ASSERT_TRUE(Center().DirMgr().ParseDirJson(R"({"world_list":[{"world_id":1,"conn_ip":"s","conn_port":9,)" +
                                               world + "}]" + more + "}"));
    Center().DirMgr().SetSelectWorldId(1);
    GameEvent::Get<ILoginUI>().ShowMainLogin();
    Run(0.1f);
  }

  // Never destroyed, because GameClient keeps it.
  ScriptedConnection& Server = *new ScriptedConnection;
  std::string Seen;
  Ref<CommonButtonTipUIParam> Limit;
};

TEST_F(LoginTest, TheStartButtonSaysWhyNot) {
  LoginSys::Instance().SetAgreeUserPrivacy(true);
  std::string gray = R"(,"gray_world":[1],"gray_update":{"update":)";
  struct {
    std::string World, More, Seen, Connected;
  } cases[] = {
      {R"("state":"open|run")", "", "", "s:9"},
      {R"("state":"open")", "", "Back at noon", ""},
      {R"("state":"run")", "", "id:20020018", ""},
      {R"("state":"open|run","uin_open_time":5,"enter_svr_notice":"Full")", "", "Full", ""},
      {R"("state":"open|run","uin_open_time":5)", R"(,"role_world_ids":[{"world_id":"1","level":"2"}])", "",
       "s:9"},
      {R"("state":"open|run")", gray + "1}", "id:20020029", ""},
      {R"("state":"open|run")", gray + R"(3,"err":"Later"})", "Later", ""},
      {R"("state":"open|run")", gray + "0}", "", "s:9"},
      {R"("state":"open|run")", R"(,"gray_update":{"update":1},"ban_enter_other":1)", "id:20020054", ""},
  };
  for (auto& each : cases) {
    Seen.clear();
    Server.Connected.clear();
    GameClient::Instance().SetStatus(GameClientStatus::StatusInit);
    OpenWith(each.World,
             each.More.find("role_world") == each.More.npos ? each.More + R"(,"role_world_ids":[])" : each.More);
    Pointer::Tap("MainLoginUI/m_rectContainer/m_btnStart");
    Run(0.2f);
    EXPECT_EQ(Seen, each.Seen) << each.World << each.More;
    EXPECT_EQ(Server.Connected, each.Connected) << each.World << each.More;
    Mgr().CloseAllWindow(true);
  }
}

TEST_F(LoginTest, WhoseServerHasOpenedMeanwhileGetsIn) {
  using Wait = Delegate<void(uint32_t, const std::string&, const Delegate<void()>&)>;
  const auto ask = [](uint32_t, const std::string&, const Delegate<void()>& onWaiting) { onWaiting(); };
  const auto link = GameEvent::AddListener(ICommUI_Event::ShowWaitUITip, Wait::Fn(this, ask));
  LoginSys::Instance().SetAgreeUserPrivacy(true);
  GameClient::Instance().SetStatus(GameClientStatus::StatusInit);
  OpenWith(R"("state":"run")");
  ScriptedWeb::Install(
      R"(https://directory.example/list -> 200 {"world_list":[{"world_id":1,"state":"open|run","conn_ip":"s","conn_port":9}]})");
  for (const char* connected : {"", "s:9"}) {
    Server.Connected.clear();
    Pointer::Tap("MainLoginUI/m_rectContainer/m_btnStart");
    Run(0.2f);
    EXPECT_EQ(Server.Connected, connected);
  }
  GameEvent::RemoveListener(link);
}

// The last one's key is old, and the account service is away.
TEST_F(LoginTest, WhoTypesAnotherNameDoesntGetIntoTheLastOnesGame) {
  using Wait = Delegate<void(uint32_t, const std::string&, const Delegate<void()>&)>;
  const auto ask = [](uint32_t, const std::string&, const Delegate<void()>& onWaiting) { onWaiting(); };
  const auto link = GameEvent::AddListener(ICommUI_Event::ShowWaitUITip, Wait::Fn(this, ask));
  LoginSys::Instance().SetAgreeUserPrivacy(true);
  Saved<QuickAuthSaveData>().m_uuid = "fern";
  GameClient::Instance().SetStatus(GameClientStatus::StatusInit);
  OpenWith(R"("state":"open|run")");
  const ScriptedWeb& web = ScriptedWeb::Install("https://account.example/auth -> 500");
  const Node& screen = *Mgr().GetUIWindowByType("MainLoginUI")->m_go->Find("m_rectContainer");
  constexpr double kHour = 3600;
  machine_clock::Pass(kHour);
  for (const char* button :
       {"m_btnStart", "SwitchActFrame/m_btnLogin", "SwitchActFrame/m_btnClose", "m_btnStart"}) {
    for (const char* field : {"m_inputUser", "m_inputPwd"}) {
      screen.Find("SwitchActFrame")->FindBelow(field)->Get<Input>()->SetText("rose");
    }
    Pointer::Tap(*screen.Find(button));
    Run(0.2f);
  }
  EXPECT_EQ(Server.Connected, "");
  EXPECT_EQ(web.Asked.Count(), 3);
  GameEvent::RemoveListener(link);
}

TEST_F(LoginTest, WhoGoesToTheNewServerFindsItNextTimeToo) {
  LoginSys::Instance().SetAgreeUserPrivacy(true);
  auto& record = Saved<LoginSaveData>();
  record.m_switchLoginSvrId = 1;
  GameClient::Instance().SetStatus(GameClientStatus::StatusInit);
  OpenWith(R"("state":"open|run","uin_open_time":5},{"world_id":2,"state":"open|run|new")",
           R"(,"role_world_ids":[])");
  Pointer::Tap("MainLoginUI/m_rectContainer/m_btnStart");
  ASSERT_TRUE(Limit);
  Limit->BtnAction[1]();
  EXPECT_EQ(Center().DirMgr().SelectWorldId(), 2);
  EXPECT_EQ(record.m_switchLoginSvrId, 2);
}

TEST_F(LoginTest, TheClosedAccountFrameComesBack) {
  OpenWith(R"("state":"open|run")");
  Center().AuthMgr().m_currObj = nullptr;
  GameEvent::Get<ILoginUI>().OnAuthLogout();
  const Node& frame = *Mgr().GetUIWindowByType("MainLoginUI")->m_go->Find("m_rectContainer/SwitchActFrame");
  Pointer::Tap(*frame.Find("m_btnClose"));
  ASSERT_FALSE(frame.Active());
  Pointer::Tap("MainLoginUI/m_rectContainer/m_rectRightBtn/m_btnSwitchAccount");
  EXPECT_TRUE(frame.Active());
}

TEST_F(LoginTest, TheNoticeButtonAlwaysAnswers) {
  std::pair<const char*, const char*> cases[] = {{"500", "id:20020070"},
                                                 {"200", "id:20020070"},
                                                 {"200 {\"list\":", "id:20020070"},
                                                 {"200 {\"list\":[]}", "id:20020071"},
                                                 {"200 {\"list\":[3,null,{\"title\":5}]}", ""}};
  OpenWith(R"("state":"open|run")");
  for (const auto& [answer, seen] : cases) {
    Seen.clear();
    ScriptedWeb::Install(std::string("https://news.example/notice -> ") + answer);
    Pointer::Tap("MainLoginUI/m_rectContainer/m_rectRightBtn/m_btnNotify");
    Run(0.2f);
    EXPECT_EQ(Seen, seen) << answer;
    EXPECT_EQ(static_cast<bool>(Mgr().GetUIWindowByType("GameNotifyUI")), *seen == 0) << answer;
  }
}

TEST_F(LoginTest, APartOfTheFourthNoticeIsSeen) {
  const Handle<GameNotifyUI> window = Mgr().ShowWindow<GameNotifyUI>();
  window->Init(R"({"list":[{"title":"1"},{"title":"2"},{"title":"3"},{"title":"4"}]})");
  Run(0.5f);
  Vec3 view[4], fourth[4];
  window->m_tfTabs->Parent()->WorldCorners(view);
  window->m_tfTabs->Children().back()->WorldCorners(fourth);
  EXPECT_GT((view[2].x - fourth[0].x) / (fourth[2].x - fourth[0].x), 0.25f);
}

TEST_F(LoginTest, WhoMistypesHisPasswordSeesTheNewsOnce) {
  constexpr float kUntilNextTry = 6;
  ScriptedWeb& web = ScriptedWeb::Install(R"(https://news.example/notice -> 200 {"list":[]})");
  for (int32_t tries = 0; tries < 3; ++tries) {
    GameEvent::Get<ILoginUI>().OnAuthFailed();
    Run(kUntilNextTry);
  }
  EXPECT_EQ(web.Asked.Count(), 1);
}

TEST_F(LoginTest, TheBackKeyClosesNothingUnseen) {
  struct Gift : UIWindow {
    ModalType GetModalType() override { return ModalType::NormalHaveClose; }
  };
  Layouts::AddText("gift", "window Gift\n");
  Mgr().ShowWindow<Gift>();
  SDKCallback::BackBtnClickAction();  // for the second time: the first one has closed the gift before
  EXPECT_TRUE(Mgr().GetWindow<Gift>());
  Run(0.5f);
  SDKCallback::BackBtnClickAction();
  EXPECT_FALSE(Mgr().GetWindow<Gift>());
}

// Skills are offered above the window of a battle, whose panels lie over them.
TEST_F(LoginTest, TheBackKeyPassesWhatLiesOpenBesideAPanel) {
  struct Panel : UIWindow {
    ModalType GetModalType() override { return ModalType::NoneType; }
  };
  struct Offer : Panel {};
  Layouts::AddText("offer", "window Panel\n  m_btnClose +UIButton\nwindow Offer\n");
  Handle<Panel> panel = Mgr().ShowWindow<Panel>();
  int32_t closed = 0;
  panel->m_go->Find("m_btnClose")->Get<Button>()->OnClick.Add(Delegate<void()>::Fn(panel.Get(), [&] {
    ++closed;
  }));
  Mgr().ShowWindow<Offer>();
  Run(0.5f);
  SDKCallback::BackBtnClickAction();
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(Seen, "");
}

TEST_F(LoginTest, TheBackKeyClosesTheAccountsFrameFirst) {
  OpenWith(R"("state":"open|run")");
  GameEvent::Get<ILoginUI>().OnAuthFailed();
  Run(0.5f);
  for (const char* seen : {"", "id:20020022"}) {
    SDKCallback::BackBtnClickAction();
    EXPECT_EQ(Seen, seen);
    EXPECT_FALSE(Mgr().GetUIWindowByType("MainLoginUI")->m_go->Find("m_rectContainer/SwitchActFrame")->Active());
  }
}

TEST_F(LoginTest, WhatComesLateDoesntDisturbHisGame) {
  const struct {
    bool IsAsked, PlaysAlready, PlaysThen, IsShown;
  } kCases[] = {{false, false, false, true},
                {false, false, true, false},
                {true, false, true, false},
                {true, true, true, true}};
  const auto play = [](bool isPlaying) { SetCurPlayer(isPlaying ? MakeRef<PlayerData>() : nullptr); };
  Center().RequestRoleLogin(5);  // without an answer he is still at the login
  for (const auto& each : kCases) {
    ScriptedWeb& web = ScriptedWeb::Install("https://news.example/* -> silent");
    play(each.PlaysAlready);
    LoginSys::Instance().LoadNotify(each.IsAsked);
    LoginSys::Instance().LoadUserPrivacy("user");
    Run(0.1f);
    play(each.PlaysThen);
    ASSERT_EQ(web.Asked.Count(), 2);
    for (const Ref<WebRequest>& asked : web.Asked) {
      asked->Status = 200;
      asked->Bytes = R"({"list":[{"title":"Winter"}],"content_url":"https://news.example/terms"})";
      asked->Finish("");
    }
    Run(0.2f);
    EXPECT_EQ(static_cast<bool>(Mgr().GetUIWindowByType("GameNotifyUI")), each.IsShown)
        << each.IsAsked << each.PlaysAlready << each.PlaysThen;
    EXPECT_NE(static_cast<bool>(Mgr().GetUIWindowByType("UserPrivacyUI")), each.PlaysThen);
    Mgr().CloseAllWindow(true);
  }
  play(false);
}

TEST_F(LoginTest, WhoPlaysWaitsForNoListOfServers) {
  constexpr float kLong = 300;
  int32_t waits = 0;
  using Wait = Delegate<void(uint32_t, const std::string&, const Delegate<void()>&)>;
  const auto count = [&](uint32_t, const std::string&, const Delegate<void()>&) { ++waits; };
  const auto link = GameEvent::AddListener(ICommUI_Event::ShowWaitUITip, Wait::Fn(this, count));
  GameEvent::Get<ILoginUI>().OnAuthSuccess();  // the platform tells his login again, while he names his role
  SetCurPlayer(MakeRef<PlayerData>());
  waits = 0;
  GameEvent::Get<ILoginUI>().OnAuthSuccess();  // and while he plays
  Run(kLong);
  EXPECT_EQ(waits, 0);
  SetCurPlayer(nullptr);
  GameEvent::RemoveListener(link);
}

TEST_F(LoginTest, AChosenServerIsRemembered) {
  OpenWith(R"("state":"run"},{"world_id":2,"world_name":"Tulip","state":"run"},{"world_id":12,"state":"run")");
  GameEvent::Get<ILoginUI>().OnLoadDirSuccess();
  Center().DirMgr().SetSelectWorldId(12);
  Pointer::Tap("MainLoginUI/m_rectContainer/m_btnSelectSrv");
  Run(0.3f);
  auto shown = [](const std::string& list) {
    std::vector<Node*> rows =
        Mgr().GetUIWindowByType("ServerSelectorUI")->m_go->Find("Panel/AllSvrNode/" + list)->Children();
    std::erase_if(rows, [](Node* row) { return !row->Active(); });
    return rows;
  };
  EXPECT_EQ(shown("m_scrollSvr/m_rectSvrList").size(), 1u);  // the group that has server 12
  Pointer::Tap(*shown("m_scrollLeft/m_rectRootLeft")[0]);
  Run(0.1f);
  ASSERT_EQ(shown("m_scrollSvr/m_rectSvrList").size(), 2u);
  Pointer::Tap(*shown("m_scrollSvr/m_rectSvrList")[1]);
  Run(0.5f);
  EXPECT_FALSE(Mgr().GetUIWindowByType("ServerSelectorUI"));
  Node* name = Mgr().GetUIWindowByType("MainLoginUI")->m_go->Find("m_rectContainer/m_btnSelectSrv/m_textSrvName");
  EXPECT_EQ(name->Get<::Text>()->GetText(), "Tulip");
  EXPECT_EQ(Saved<LoginSaveData>().m_switchLoginSvrId, 2);
}

TEST_F(LoginTest, TheChosenServerIsInSightAtOnce) {
  std::string worlds = R"("state":"run")";
  for (int32_t id = 2; id <= 1200; ++id) worlds += Format(R"(}},{{"world_id":{0},"state":"run")", id);
  OpenWith(worlds);
  GameEvent::Get<ILoginUI>().OnLoadDirSuccess();
  Center().DirMgr().SetSelectWorldId(1189);
  Pointer::Tap("MainLoginUI/m_rectContainer/m_btnSelectSrv");
  Run(0.02f);
  const Node& window = *Mgr().GetUIWindowByType("ServerSelectorUI")->m_go;
  for (const char* list : {"m_scrollLeft/m_rectRootLeft", "m_scrollSvr/m_rectSvrList"}) {
    const Node& rows = *window.Find(std::string("Panel/AllSvrNode/") + list);
    Vec3 view[4], row[4];
    rows.Parent()->WorldCorners(view);
    for (const Node* each : rows.Children()) {
      if (!each->Active() || !each->Find("m_goSelectNode")->Active()) continue;
      each->WorldCorners(row);
      EXPECT_GE(row[0].y, view[0].y - 1) << list;
      EXPECT_LE(row[1].y, view[1].y + 1) << list;
    }
  }
}

TEST_F(LoginTest, WhoIsLetInLeavesNoWindowOfTheLoginBehind) {
  OpenWith(R"("state":"run")");
  Mgr().ShowWindow<ServerSelectorUI>();
  Mgr().ShowWindow<GameNotifyUI>();
  GameEvent::Get<ILoginUI>().CloseMainLogin();
  EXPECT_TRUE(Mgr().GetSortWindowList().empty());
}

TEST_F(LoginTest, AnEmptyAccountOrPasswordIsAskedForFirst) {
  const std::string frame = "MainLoginUI/m_rectContainer/SwitchActFrame/";
  OpenWith(R"("state":"open|run")");
  GameEvent::Get<ILoginUI>().OnAuthFailed();
  Run(0.1f);
  auto field = [&](const char* name) {
    return Mgr()
        .GetUIWindowByType("MainLoginUI")
        ->m_go->Find("m_rectContainer/SwitchActFrame")
        ->Find(name)
        ->Get<Input>();
  };
  std::tuple<const char*, const char*, const char*> cases[] = {
      {"", "", "请输入账号"}, {"", "secret", "请输入账号"}, {"Ada", "", "请输入密码"}, {"Ada", "secret", ""}};
  for (const auto& [account, password, seen] : cases) {
    Seen.clear();
    field("m_inputUser")->SetText(account);
    field("m_inputPwd")->SetText(password);
    Pointer::Tap(frame + "m_btnLogin");
    EXPECT_EQ(Seen, seen) << account << "," << password;
  }
}

TEST_F(LoginTest, TabAndEnterLeadThroughTheAccount) {
  auto& record = Saved<QuickAuthSaveData>();
  record.m_uuid.reset();
  record.m_pwd.reset();
  OpenWith(R"("state":"open|run")");
  GameEvent::Get<ILoginUI>().OnAuthFailed();
  Run(0.1f);
  auto type = [](const char* text) {
    InputState typed;
    typed.Typed = text;
    Input::Read(typed);
  };
  Pointer::Tap("MainLoginUI/m_rectContainer/SwitchActFrame/m_inputUser");
  type("Ada\tsecret\r");
  EXPECT_EQ(record.m_uuid.value_or(""), "Ada");
  EXPECT_EQ(record.m_pwd.value_or(""), "secret");
}

TEST_F(LoginTest, OnlyWhoChangesTheServerIsLetInAgain) {
  Saved<QuickAuthSaveData>().m_uuid = "Ada";
  int32_t logins = 0;
  const auto count = [&](uint32_t, const std::string&, const Delegate<void()>&) { ++logins; };
  const auto link = GameEvent::AddListener(
      ICommUI_Event::ShowWaitUITip,
      Delegate<void(uint32_t, const std::string&, const Delegate<void()>&)>::Fn(this, count));
  for (const uint32_t account : {0u, 7u}) {
    GameClient::Instance().SetStatus(GameClientStatus::StatusInit);
    OpenWith(R"("state":"open|run")");
    Center().AuthMgr().m_currObj = nullptr;
    Center().CurrAccount.m_uin = account;
    GameEvent::Get<ILoginUI>().OnAuthLogout();
    Run(0.5f);
    EXPECT_EQ(logins, account == 0 ? 0 : 1);
    Mgr().CloseAllWindow(true);
  }
  GameEvent::RemoveListener(link);
}

TEST_F(LoginTest, NobodyPlaysWithoutTheAgreement) {
  struct Pc : IPlatform {
    bool IsPcOrEditorPlatform() override { return true; }
  } pc;
  VqPlatform::RegistImp(&pc);
  LoginSys::Instance().SetAgreeUserPrivacy(false);
  OpenWith(R"("state":"open|run")");
  Pointer::Tap("MainLoginUI/m_rectContainer/m_btnStart");
  EXPECT_EQ(std::exchange(Seen, ""), "id:20020055");
  Pointer::Tap("MainLoginUI/m_rectContainer/userPrivcy/m_toggle/Read");
  Pointer::Tap("MainLoginUI/m_rectContainer/m_btnStart");
  EXPECT_EQ(Seen, "");
  EXPECT_TRUE(LoginSys::Instance().IsAgreeUserPrivacy());
  VqPlatform::RegistImp(nullptr);
}

// Until the loading window covers it, his name can be tapped again.
TEST_F(LoginTest, ANewcomerMakesOneRole) {
  const auto commit = [this] {
    const size_t before = Server.Sent.size();
    Pointer::Tap("InputRoleNameUI/m_btnCommit");
    return Server.Sent.size() > before;
  };
  OpenWith(R"("state":"open|run")");
  GameEvent::Get<ILoginUI>().OnAccountLoginOK(false, 0);
  Run(0.5f);
  GameEvent::Get<ILoginUI>().UpdateRandomName("Ada");
  EXPECT_TRUE(commit());
  Server.Reply(MakeRef<net::CSRoleCreateRes>());
  ASSERT_TRUE(Server.Last<net::CSRoleLoginReq>());
  EXPECT_FALSE(commit());
}

// The server may have made the role, or still be at it when the next line asks: then a second one is refused.
TEST_F(LoginTest, WhoseRoleIsMadeWithoutAnAnswerConnectsAgain) {
  const auto create = [this] {
    GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
    Server.Connected.clear();
    LoginShareData::Instance().RequestCreate(RoleBodyType::ROLE_BODY_MALE, "Ada");
  };
  const auto refused = MakeRef<net::CSRoleCreateRes>();
  refused->Result->Ret = 3;
  GameClient::Instance().Connect("game.example", 7001, false);
  create();
  Server.Reply(refused);
  EXPECT_EQ(Server.Connected, "") << "only the name is wrong";
  create();
  for (int32_t i = 0; i < 30; ++i) {
    Run(1);
    GameClient::Instance().OnUpdate();
  }
  EXPECT_EQ(Server.Connected, "game.example:7001");
  create();
  Server.Reply(refused);
  EXPECT_EQ(Server.Connected, "game.example:7001");
  create();
  Server.Reply(refused);
  EXPECT_EQ(Server.Connected, "") << "he has none, and the name is wrong";
}

TEST_F(LoginTest, ANameThatHeHasTypedStays) {
  OpenWith(R"("state":"open|run")");
  GameEvent::Get<ILoginUI>().ShowCreateRoleUI();
  Run(0.5f);
  Input& name = *Mgr().GetUIWindowByType("InputRoleNameUI")->m_go->Find("m_inputName")->Get<Input>();
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"", "m_groupBodyType/m_toggleFemale", "Random"},
      {"Ada", "m_groupBodyType/m_toggleMan", "Ada"},
      {"Ada", "m_btnRandomName", "Random"},
  };
  for (const auto& [typed, tapped, seen] : cases) {
    if (*typed) name.SetText(typed);
    Pointer::Tap(std::string("InputRoleNameUI/") + tapped);
    GameEvent::Get<ILoginUI>().UpdateRandomName("Random");
    EXPECT_EQ(name.GetText(), seen) << typed << tapped;
  }
}

TEST_F(LoginTest, NamesHaveRules) {
  std::pair<const char*, const char*> cases[] = {{"", "id:20020011"},
                                                 {"twelve chars", ""},
                                                 {"thirteen char", "id:20020012"},
                                                 {"六个中文字的", ""},
                                                 {"七个中文字的名", "id:20020012"},
                                                 {"what is it?", ""},
                                                 {"what was it?", "id:20020012"}};
  for (const auto& [name, seen] : cases) {
    Seen.clear();
    EXPECT_EQ(InputRoleNameUI::CheckRoleName(name, true), *seen == 0) << name;
    EXPECT_EQ(Seen, seen) << name;
  }
}
}  // namespace
