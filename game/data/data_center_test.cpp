#include "core/service/upcalls.h"
#include "game/data/data_center_sys.h"

#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/package/vq_qex_lib.h"
#include "core/resources/resources_imp.h"
#include "core/settings/game_core_config.h"
#include "core/settings/settings.h"
#include "core/time/game_time.h"
#include "game/app/game_app.h"
#include "game/data/platform_config_mgr.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/ILoginUI.h"
#include "game/event/game_event.h"
#include "game/event/not_enough_confirm_param.h"
#include "game/net/game_client.h"
#include "game/net/owed_answers.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/features.h"
#include "game/text/param_config_mgr.h"
#include "game/text/time_util.h"
#include "net/http/http_request.h"
#include "proto/chat.h"
#include "proto/command.h"
#include "proto/guide.h"
#include "proto/item.h"
#include "proto/login.h"
#include "proto/result.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "proto/shop.h"

namespace {
const TestTables kNoTexts;  // texts read as their numbers

std::string heard;
bool failsAtLogout = false;
template <class... A>
void Note(std::string_view format, const A&... values) {
  heard += Format(format, values...) + "; ";
}
std::string Take() { return std::exchange(heard, ""); }

template <char N>
struct Module : DataCenterModule<Module<N>> {
  void Init() override { Note("{0} init", std::string(1, N)); }
  void OnRoleLogout() override {
    Note("{0} logout", std::string(1, N));
    if (failsAtLogout) throw GameError("module");
  }
  void OnUpdate() override { Note("{0} update", std::string(1, N)); }
};

struct Bag {
  std::vector<uint32_t> Items{};
  bool IsAll = true;
};

struct DataCenterTest : testing::Test, IUiUpcalls, IQexLib {
  // Texts show their numbers.
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\n8\n9\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    Settings::Open("content/sample_deployment.txt");
    VqResources::RegistImp(new ResourcesImp);
    BaseConfigInfo::PlatformName = "sample";
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    AnswerAsFeatures();
    VqQexLib::RegistImp(this);
    VqJson::RegistImp(new JsonImp);
    using Modules = GameParts<IDataCenterModule>;
    DataCenterSys::Modules = {Modules::Of<Module<'a'>>(), Modules::Of<Module<'b'>>()};
    Listen<&DataCenterTest::OnAccount>(ILoginUI_Event::OnAccountLoginOK);
    Listen<&DataCenterTest::OnMainLogin>(ILoginUI_Event::ShowMainLogin);
    Listen<&DataCenterTest::OnLoading>(ICommUI_Event::ShowLoadingUI);
    Listen<&DataCenterTest::OnMainUI>(ICommUI_Event::ShowGameMainUI);
    Listen<&DataCenterTest::OnQuestion>(ICommUI_Event::ShowNotEnoughConfirmUI);
    Listen<&DataCenterTest::OnWorldTip>(ICommUI_Event::ShowGameWorldTip);
    Listen<&DataCenterTest::OnReturned>(ICommLogicEvent_Event::OnRoleReconnected);
    Listen<&DataCenterTest::OnResumed>(ICommLogicEvent_Event::OnRoleResumed);
    Center.OnInit();
    EXPECT_EQ(Take(), "a init; b init; ");
  }
  template <auto Method, class Id>
  void Listen(const Id& id) {
    GameEvent::AddListener<Method>(id, this);
  }

  void OnAccount(bool haveRole, uint64_t roleID) { Note("account {0} {1}", haveRole, roleID); }
  void OnMainLogin() { Note("login"); }
  void OnLoading(Delegate<void()> onLoaded) { onLoaded(); }
  void OnMainUI(Delegate<void()>) { Note("main"); }
  void OnQuestion(Ref<NotEnoughConfirmParam> question) { Note("{0}", question->m_content); }
  void OnWorldTip(Ref<net::CSBroadcastNotifyRes> tip) { Note("news {0}", tip->Msg); }
  void OnReturned() { Note("returned"); }
  void OnResumed() { Note("resumed"); }
  void ShowTipMsg(const std::string& text, TipSign) override { Note("tip {0}", text); }
  void CloseAllWindow(bool) override { Note("close all"); }
  void AnswerAsFeatures() {
    IFeatures& features = Features() = {};
    features.IsRunningBattle = [this] { return InBattle; };
    features.IsInBattle = [this] { return InBattle; };
    features.LeaveBattle = [] { Note("leave battle"); };
    features.StartChapter = [](int32_t chapter) { Note("chapter {0}", chapter); };
    features.OnLoginData.Add<&DataCenterTest::OnLoginData>(this);
    features.OnRoleLogout.Add<&DataCenterTest::OnRoleLogout>(this);
  }
  void OnLoginData() { Note("ask features"); }
  void OnRoleLogout() { Note("features logout"); }
  void DealMessage(int32_t type, const std::string& text) override {
    if (type == 1000) Note("sdk {0}", text);
  }

  void ReplyAccount(bool reconnect, bool quick = false, int32_t ret = 0) {
    auto packet = ProtoUtil::BuildCSMsg(2002);
    net::CSActLoginRes& reply = *packet->Body->ActLoginRes;
    reply.Result->Ret = ret;
    reply.UinInfo->RoleID = 700;
    reply.Reconnect = reconnect;
    reply.QuickLogin = quick;
    reply.IsHaveRole = 1;
    reply.SvrOpenTime = 55;
    Server.Receive(packet);
  }
  void ReplyRole(const std::string& name, uint32_t gold, const Bag& bag = {}) {
    auto packet = ProtoUtil::BuildCSMsg(2006);
    net::CSRoleData& data = *packet->Body->RoleLoginRes->RoleData;
    data.HaveBaseData = 1;
    data.BaseData = ProtoUtil::New<net::CSRoleBaseData>();
    data.BaseData->RoleID = 700;
    data.BaseData->RoleName = name;
    data.BaseData->Gold = gold;
    data.BaseData->IsFinGuide = 1;
    data.HaveBagData = 1;
    data.BagData = ProtoUtil::New<net::CSBagData>();
    data.BagData->IsAll = bag.IsAll;
    for (uint32_t id : bag.Items) {
      net::CSItemData& item = *data.BagData->ItemData[data.BagData->ItemCnt++];
      item.ItemGID = item.ItemID = id;
      item.StackCnt = 1;
      item.ItemType = 1;
      item.Detail->GoodsDetail = ProtoUtil::New<net::CSGoodsDetail>();
    }
    Server.Receive(packet);
  }
  void ChooseServer() {
    Center.AuthMgr().m_currObj = AccountAuthMgr::ParseAuthResult(
        R"({"ret":0,"info":"","uin":7,"authtime":1,"loginkey":"key","channelname":"c","channeltype":1,"accountname":"7"})");
    EXPECT_TRUE(Center.DirMgr().ParseDirJson(
        R"({"world_list":[{"world_id":1,"state":"open|run","conn_ip":"game.example","conn_port":7001},)"
        R"({"world_id":2,"state":"open|run","conn_ip":"game.example","conn_port":7002}]})"));
    Center.DirMgr().SetSelectWorldId(1);
  }
  // Returns the request that follows; 0: none.
  uint16_t TapStart() {
    const size_t before = Server.Sent.size();
    Center.StartLoginGame();
    return Server.Sent.size() > before ? LastRequest() : 0;
  }
  void EnterGame() {
    ChooseServer();
    Center.StartLoginGame();
    ReplyAccount(false);
    Center.RequestRoleLogin(700);
    ReplyRole("Fern", 250);
    Take();
  }
  static void AskForShop(uint8_t shop) {
    Request<net::CSGetShopItemReq> request;
    request->ShopType = shop;
    AskUntilAnswered<net::CSGetShopItemRes>(request);
  }
  // The numbers of the requests that are repeated because their answers are late.
  std::string AskedAgain() {
    const size_t before = Server.Sent.size();
    GameTime::unscaledTime += 11;
    OwedAnswers::Instance().OnUpdate();
    std::string asked;
    for (size_t i = before; i < Server.Sent.size(); ++i) asked += Format("{0} ", Server.Sent[i]->Head->Cmd);
    return asked;
  }
  uint16_t LastRequest() { return Server.Sent.empty() ? 0 : Server.Sent.back()->Head->Cmd; }

  ScriptedConnection Server;
  DataCenterSys& Center = DataCenterSys::Instance();
  bool InBattle = false;
};

TEST_F(DataCenterTest, AnAccountGetsInStepByStep) {
  GameClient::Instance().SetStatus(GameClientStatus::StatusInit);
  Center.StartLoginGame();
  EXPECT_EQ(Server.Connected, "");  // no server chosen
  ParamConfigMgr::Instance().m_dictVal[ToInt(FuncIdDef::BattleVersion)] = 12;
  ChooseServer();
  Center.AuthMgr().m_currObj->thirdpartyuid = std::string(100, 'a');  // longer than its field
  Center.StartLoginGame();
  EXPECT_EQ(Server.Connected, "game.example:7001");
  ASSERT_EQ(LastRequest(), 2001);
  EXPECT_EQ(Server.Sent.back()->Body->ActLoginReq->Uin, 7u);
  EXPECT_EQ(Server.Sent.back()->Body->ActLoginReq->LoginKey, "key");
  EXPECT_EQ(Server.Sent.back()->Body->ActLoginReq->BattleVersion, 12);

  ReplyAccount(false, false, 3);
  EXPECT_EQ(Take(), "tip Error msg not in textConf, id:3; ");
  EXPECT_FALSE(GameClient::Instance().IsEntered());
  ReplyAccount(false);
  EXPECT_EQ(Take(), "account True 700; ");
  EXPECT_EQ(Center.SvrOpenTime, 55u);

  Center.OnUpdate();
  EXPECT_EQ(Take(), "");
  ReplyRole("Fern", 250);
  EXPECT_EQ(Take(), "ask features; main; ");
  EXPECT_EQ(CurPlayer()->roleName, "Fern");
  Center.OnUpdate();
  EXPECT_EQ(Take(), "a update; b update; ");
}

TEST_F(DataCenterTest, AReturningPlayerKeepsHisData) {
  EnterGame();
  Ref<PlayerData> before = CurPlayer();
  size_t requests = Server.Sent.size();
  ReplyAccount(true);
  EXPECT_EQ(Take(), "tip id:20020001; resumed; ");
  ReplyAccount(false, true);
  EXPECT_EQ(Server.Sent.size(), requests);

  // The server has forgotten the role: it logs in again, without any window.
  ReplyAccount(false);
  EXPECT_EQ(LastRequest(), 2005);
  ReplyRole("Fern", 300);
  EXPECT_EQ(Take(), "ask features; returned; ");
  EXPECT_EQ(CurPlayer(), before);
  EXPECT_EQ(before->GetMoney(ResDef::CurrencyType::CURRENCY_GOLD), 300u);
}

TEST_F(DataCenterTest, WhoLosesTheLineBeforeHisDataCameStillGetsIn) {
  ChooseServer();
  Center.StartLoginGame();
  ReplyAccount(false);
  Take();
  Center.RequestRoleLogin(700);
  EXPECT_TRUE(Center.HasRole());
  ReplyAccount(true);  // the server believes that the player is in the game already
  EXPECT_EQ(Take(), "account True 700; ");
  EXPECT_FALSE(Center.HasRole()) << "he may make one, if this is another account";
}

// The role's login is sent twice when its answer is late. The server may also tell a role anew by itself.
TEST_F(DataCenterTest, ARoleThatComesTwiceEntersOnce) {
  ChooseServer();
  Center.StartLoginGame();
  ReplyAccount(false);
  Center.RequestRoleLogin(700);
  const size_t before = Server.Sent.size();
  GameTime::unscaledTime += 11;
  Center.OnUpdate();
  EXPECT_GT(Server.Sent.size(), before);
  Take();
  ReplyRole("Fern", 250);
  EXPECT_EQ(Take(), "ask features; main; ");
  ReplyRole("Fern", 300);
  EXPECT_EQ(Take(), "ask features; returned; ");
  EXPECT_EQ(CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_GOLD), 300u);
}

TEST_F(DataCenterTest, WhatIsOwedIsAskedForOnceAndOnItsOwnServerOnly) {
  ChooseServer();
  Center.StartLoginGame();
  ReplyAccount(false);
  for (int32_t i = 0; i < 3; ++i) {
    AskUntilAnswered<net::CSGuideFuncOpenedRes>(Request<net::CSGuideFuncOpenedReq>());
  }
  EXPECT_EQ(AskedAgain(), "3013 ");
  AskForShop(2);
  for (const int32_t told : {net::CSGuideFuncOpenedRes::kCommand, net::CSGetShopItemRes::kCommand}) {
    const auto packet = ProtoUtil::BuildCSMsg(told);
    packet->Head->Echo = 0;
    Server.Receive(packet);
  }
  EXPECT_EQ(AskedAgain(), "4314 ") << "the server has told of another shop";
  Center.StartLoginGame();
  ReplyAccount(false);
  EXPECT_EQ(AskedAgain(), "");
}

TEST_F(DataCenterTest, WhatAClosedWindowHasAskedForComesWithoutIt) {
  struct Window : Object {};
  EnterGame();
  AskedAgain();
  int32_t heard = 0;
  Window* const window = new Window;
  const auto hear = [&](CSMsgResult, const auto&) { ++heard; };
  WaitUntilAnswered<net::CSGetShopItemRes>(Request<net::CSGetShopItemReq>(), window, hear);
  EXPECT_NE(AskedAgain().find("4314 "), std::string::npos);
  EXPECT_EQ(heard, 1);
  Destroy(window);
  FreeDestroyed();
  EXPECT_NE(AskedAgain().find("4314 "), std::string::npos);
  EXPECT_EQ(heard, 1);
}

TEST_F(DataCenterTest, WhatIsAskedWithoutALineOutlivesTheNewLogin) {
  EnterGame();
  AskedAgain();
  GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
  AskForShop(2);
  ReplyAccount(false);
  EXPECT_EQ(AskedAgain(), "2005 ") << "before the role is in the game nothing else is answered";
  ReplyRole("Fern", 250);
  EXPECT_NE(AskedAgain().find("4314 "), std::string::npos);
  Center.AuthMgr().OnLogoutSuccess(false);
  ChooseServer();
  Center.StartLoginGame();
  ReplyAccount(false);
  EXPECT_EQ(AskedAgain(), "") << "whoever comes next";
}

// Short packets have no room for the request's number.
TEST_F(DataCenterTest, AShortAnswerIsOneToo) {
  ChooseServer();
  Center.StartLoginGame();
  ReplyAccount(false);
  Center.RequestRoleLogin(700);
  const auto role = ProtoUtil::BuildCSMsg(2006);
  role->Body->RoleLoginRes->Result->Ret = 3;
  Server.ReceiveShort(role);
  EXPECT_EQ(AskedAgain(), "");
  for (const uint8_t shop : {2, 3}) AskForShop(shop);
  for (const char* left : {"4314 ", ""}) {
    Server.ReceiveShort(ProtoUtil::BuildCSMsg(net::CSGetShopItemRes::kCommand));
    EXPECT_EQ(AskedAgain(), left);
  }
}

TEST_F(DataCenterTest, AnAnswerIsThereThoughItsHandlerFails) {
  const auto fail =
      CSMsgDelegate::Fn(this, [](CSMsgResult, const Ref<net::CSPkg>&) { throw GameError("window"); });
  ChooseServer();
  Center.StartLoginGame();
  ReplyAccount(false);
  AskForShop(2);
  GameClient::Instance().RegCmdHandle(net::CSGetShopItemRes::kCommand, fail);
  EXPECT_THROW(Server.Reply(MakeRef<net::CSGetShopItemRes>()), GameError);
  GameClient::Instance().RmvCmdHandle(net::CSGetShopItemRes::kCommand, fail);
  EXPECT_EQ(AskedAgain(), "");
}

TEST_F(DataCenterTest, WhoWasRefusedMayTryAgain) {
  ChooseServer();
  Center.StartLoginGame();
  ReplyAccount(false, false, 3);
  EXPECT_EQ(TapStart(), 2001);
  ReplyAccount(false);
  Center.RequestRoleLogin(700);
  EXPECT_EQ(TapStart(), 0) << "it is under way";
  auto refusal = ProtoUtil::BuildCSMsg(2006);
  refusal->Body->RoleLoginRes->Result->Ret = 3;
  Server.Receive(refusal);
  EXPECT_FALSE(CurPlayer());
  EXPECT_EQ(TapStart(), 2001);
  ReplyAccount(false);
  ReplyRole("Fern", 250);
  EXPECT_EQ(TapStart(), 0) << "he is in the game";
}

TEST_F(DataCenterTest, WhoTapsOnAtABusyServerGetsIn) {
  ChooseServer();
  const auto tapFor = [this](int32_t seconds) {
    int32_t logins = 0;
    for (; seconds > 0; --seconds) {
      GameTime::unscaledTime += 1;
      Center.OnUpdate();
      const std::string before = heard;
      const bool begins = TapStart() == 2001;
      EXPECT_EQ(heard.substr(before.size()), begins ? "" : "tip id:21002037; ") << "he reads that it is under way";
      heard = before;
      logins += begins;
    }
    return logins;
  };
  GameClient::Instance().SetStatus(GameClientStatus::StatusInit);
  EXPECT_EQ(tapFor(14), 1);
  EXPECT_EQ(Take(), "");
  EXPECT_EQ(tapFor(14), 1) << "without an answer he may try again";
  EXPECT_EQ(Take(), "tip id:20020020; ");
  ReplyAccount(false);
  Center.RequestRoleLogin(700);
  Take();
  const auto patience = static_cast<int32_t>(GameClient::Instance().MsgTimeout());
  EXPECT_EQ(tapFor(patience - 1), 0);
  EXPECT_EQ(Take(), "");
  EXPECT_EQ(tapFor(patience), 0) << "it was asked for again";
  EXPECT_EQ(Take(), "tip id:20020002; ");
  EXPECT_EQ(tapFor(patience), 1);
}

TEST_F(DataCenterTest, OnlyTheServerThatHeHasChosenLetsHimIn) {
  for (const bool isRoleAsked : {false, true}) {
    ChooseServer();
    ASSERT_EQ(TapStart(), 2001);
    if (isRoleAsked) {
      ReplyAccount(false);
      Center.RequestRoleLogin(700);
    }
    Center.DirMgr().SetSelectWorldId(2);
    EXPECT_FALSE(GameClient::Instance().IsConnected()) << "the other one may be full";
    EXPECT_EQ(TapStart(), 2001);
    EXPECT_EQ(Server.Connected, "game.example:7002");
    Center.AuthMgr().OnLogoutSuccess(true);
  }
}

TEST_F(DataCenterTest, WhatChangesWhileTheVersionIsCheckedCounts) {
  struct UpdateServer : IHttpRequest {
    void Request(const std::string&, const Form&, CallBack callback, int32_t, bool) override {
      Answer = std::move(callback);
    }
    CallBack Answer;
  } update;
  VqHttpRequest::RegistImp(&update);
  PlatformConfigMgr::Instance();  // its file isn't in a bundle here
  GameCoreConfig::UseAssetBundle = true;
  enum class Meanwhile { Waits, ChoosesServer, LogsOut };
  for (const auto meanwhile : {Meanwhile::Waits, Meanwhile::ChoosesServer, Meanwhile::LogsOut}) {
    ChooseServer();
    Center.StartLoginGame();
    if (meanwhile == Meanwhile::ChoosesServer) Center.DirMgr().SetSelectWorldId(2);
    if (meanwhile == Meanwhile::LogsOut) Center.AuthMgr().OnLogoutSuccess(true);
    Server.Connected = "";
    update.Answer(CSMsgResult::NoError, R"({"update": 0})");
    EXPECT_EQ(!Server.Connected.empty(), meanwhile == Meanwhile::Waits);
    Center.AuthMgr().OnLogoutSuccess(true);
  }
  GameCoreConfig::UseAssetBundle = false;
  VqHttpRequest::RegistImp(nullptr);
}

TEST_F(DataCenterTest, WhoLogsOutWhileHisRoleIsAskedForLeavesNone) {
  ChooseServer();
  Center.StartLoginGame();
  ReplyAccount(false);
  Center.RequestRoleLogin(700);
  Center.AuthMgr().OnLogoutSuccess(true);
  EXPECT_FALSE(Center.HasRole());
}

TEST_F(DataCenterTest, WhatWasUsedUpMeanwhileIsGone) {
  EnterGame();
  auto comeBackWith = [this](const Bag& bag) {
    ReplyAccount(false);
    ReplyRole("Fern", 250, bag);
    return Format("{0}{1}", CurPlayer()->GetItemCountByItemId(8), CurPlayer()->GetItemCountByItemId(9));
  };
  EXPECT_EQ(comeBackWith({{8, 9}}), "11");
  EXPECT_EQ(comeBackWith({{9}, false}), "11");  // that message is a change, not the whole bag
  EXPECT_EQ(comeBackWith({{9}}), "01");
}

TEST_F(DataCenterTest, NothingOfThePlayerIsLeftAfterTheLogout) {
  EnterGame();
  InBattle = true;
  failsAtLogout = true;
  auto packet = ProtoUtil::BuildCSMsg(2008);
  packet->Body->ActLogoutRes->GameReason = 6;
  Server.Receive(packet);
  EXPECT_EQ(Take(), "leave battle; close all; a logout; b logout; features logout; login; ");
  EXPECT_FALSE(CurPlayer());
  EXPECT_EQ(Center.CurRoleId(), 0u);
  EXPECT_EQ(Center.CurrAccount.m_uin, 0u);
  EXPECT_FALSE(Center.AuthMgr().m_currObj);

  ReplyRole("Moss", 5);
  EXPECT_EQ(CurPlayer()->roleName, "Moss");
  EXPECT_EQ(CurPlayer()->GetMoney(ResDef::CurrencyType::CURRENCY_GOLD), 5u);
}

TEST_F(DataCenterTest, ThePlayerReadsWhyHeWasLoggedOut) {
  struct {
    int32_t Reason;
    const char* Text;
    const char* Seen;
  } cases[] = {
      {3, "", "id:20020033"}, {0, "", "id:20020030"}, {0, "Maintenance", "Maintenance"}, {12, "", "id:20020042"}};
  for (auto& each : cases) {
    auto packet = ProtoUtil::BuildCSMsg(2008);
    packet->Body->ActLogoutRes->GameReason = each.Reason;
    packet->Body->ActLogoutRes->GameReasonStr = each.Text;
    Server.Receive(packet);
    EXPECT_EQ(Take(), std::string("login; ") + each.Seen + "; ");
  }
}

TEST_F(DataCenterTest, TheServerSilentOnLogoutIsNotWaitedFor) {
  EnterGame();
  Center.AuthMgr().LogoutToSelectServer();
  EXPECT_EQ(LastRequest(), 2007);
  EXPECT_TRUE(CurPlayer());
  auto wait = CSMsgDelegate::Fn(this, [](CSMsgResult, Ref<net::CSPkg>) { Note("waits no more"); });
  GameClient::Instance().SendCSMsg(ProtoUtil::BuildCSMsg(2014), 2015, wait);
  Center.AuthMgr().OnLogoutSuccess(false);
  EXPECT_TRUE(Take().starts_with("waits no more; ")) << "as long as his data and windows are there";
  EXPECT_FALSE(CurPlayer());
  EXPECT_EQ(Center.CurrAccount.m_uin, 7u);  // the same account may choose another server
}

TEST_F(DataCenterTest, NotifiesWithoutAPlayerChangeNothing) {
  auto packet = ProtoUtil::BuildCSMsg(2039);
  packet->Body->NotifyCurrencyData->CurrencyCnt = 1;
  Server.Receive(packet);
  Server.Receive(ProtoUtil::BuildCSMsg(2021));
  EXPECT_EQ(Take(), "");
  EXPECT_FALSE(CurPlayer());
}

TEST_F(DataCenterTest, WorldNewsWaitForNoBattle) {
  auto packet = ProtoUtil::BuildCSMsg(18006);
  Server.Receive(packet);
  EXPECT_EQ(Take(), "");
  packet->Body->BroadcastNotifyRes->Msg = "Spring is here";
  Server.Receive(packet);
  EXPECT_EQ(Take(), "news Spring is here; ");
  InBattle = true;
  Server.Receive(packet);
  EXPECT_EQ(Take(), "");
}

TEST_F(DataCenterTest, TheSdkHearsOfEvents) {
  auto packet = ProtoUtil::BuildCSMsg(3021);
  packet->Body->NotifyClientEventTracking->EventName = "abc";
  Server.Receive(packet);
  EXPECT_EQ(Take(), R"(sdk {"CustomDataType":"OtherCustomEvents","CustomDataValue":"abc"}; )");
}
}  // namespace
