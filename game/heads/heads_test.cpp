/*
 * Plays the server's side of heads, frames, titles and photo uploads against the real managers.
 * The fixture gives them small tables and a fresh male player; a test then changes the reply
 * `Told`, sends it through `Server` and asks HeadDataMgr what it makes of it. The managers are
 * singletons that outlive a test, so SetUp prepares them anew and TearDown logs the player out.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/fashion.h"
#include "config/rows/title.h"
#include "config/tables/test_tables.h"
#include "core/json/vq_json.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/heads/head_data_mgr.h"
#include "game/heads/head_net_mgr.h"
#include "game/heads/photo_upload.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/red_point/red_points.h"
#include "game/text/time_util.h"
#include "net/http/http_request.h"
#include "proto/fashion.h"
#include "proto/guide.h"
#include "proto/title.h"

void AddLookRedPoints();

namespace {
constexpr auto kHead = HeadUIType::Head_IconPage;
constexpr auto kFrame = HeadUIType::head_BorderPage;

struct Heads : testing::Test {
  // The managers read their tables once in a process.
  static void SetUpTestSuite() {
    // Static, so the tables live on for all tests that follow.
    static TestTables tables;
    tables.Add<ResDef::FashionConfig>("FashionID\tFashionType\n6\t1\n");
    // Head 7 has a row for each sex: the one for Sex 1 needs skin 6 and costs 500 of currency 3,
    // the one for Sex 2 needs no skin. Heads 9 and 8 share SortID 2, which shows that equal ones
    // stay in the order of the table.
    tables.Add<ResDef::HeadConfig>(
        "HeadID\tSex\tIsDefault\tUnlockType\tFashionID\tShowType\tSortID\tActiveCostMoneyType\tActiveCostMoneyCnt"
        "\n"
        "1\t0\t1\t0\t0\t0\t0\t0\t0\n7\t1\t0\t1\t6\t1\t3\t3\t500\n7\t2\t0\t0\t0\t0\t3\t0\t0\n"
        "9\t1\t0\t0\t0\t0\t2\t3\t500\n8\t1\t0\t0\t0\t0\t2\t3\t500\n");
    // Frame 8001 is everybody's. 8002 is hidden and costs 40 of currency 3. 8003 is hidden too,
    // can't be bought with money or items, and lasts 60 seconds.
    tables.Add<ResDef::HeadFrameConfig>(
        "HeadFrameID\tShowType\tActiveType\tActiveCondition.ArrConditionParam\tValidTime\n"
        "8001\t0\t0\t\t0\n8002\t2\t1\t3 40\t0\n8003\t2\t3\t\t60\n");
    // Title 2 has DisplayType 1, so it is shown only to those who own it.
    tables.Add<ResDef::TitleConfig>("TitleID\tActiveType\tDisplayType\n1\t0\t0\n2\t0\t1\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->BodyType = RoleBodyType::ROLE_BODY_MALE;
    Mgr.OnInit();
    HeadNetMgr::Instance().Init();
    Mgr.OnLoginData();
    // Both are owned without an entry from the server, so a test adds just the entries it is
    // about.
    Told->HeadID = 1;
    Told->HeadFrameID = 8001;
  }
  void TearDown() override { Mgr.OnRoleLogout(); }
  // Puts one skin straight into the player's data, without the server.
  void Own(int32_t skin) {
    auto skins = ProtoUtil::New<net::CSFashionData>();
    skins->FashionCount = 1;
    skins->FashionList[0]->FashionID = skin;
    CurPlayer()->FashionData->UpdateFashionData(skins, true);
  }
  static std::string Ids(const HeadDataMgr::Items& items) {
    std::string ids;
    for (const auto& item : items) ids += std::to_string(item->ID()) + " ";
    return ids;
  }

  ScriptedConnection Server;
  HeadDataMgr& Mgr = HeadDataMgr::Instance();
  Ref<net::CSGetHeadInfoRes> Told = ProtoUtil::New<net::CSGetHeadInfoRes>();
};

TEST_F(Heads, HeadsAreForOnesBodyAndComeWithSkins) {
  EXPECT_EQ(Ids(Mgr.GetShowPlayerIconList()), "1 9 8 ");
  // Taken before the skin is owned and asked again later: the item looks at the player on each
  // call, so it needs no renewal.
  auto withSkin = Mgr.GetHeadItemParam(7, 1);
  EXPECT_FALSE(withSkin->CheckRed());
  Own(6);
  EXPECT_EQ(Ids(Mgr.GetShowPlayerIconList()), "1 7 9 8 ");
  EXPECT_TRUE(withSkin->CheckRed());  // he can't pay for it yet
  EXPECT_FALSE(Mgr.CanActiveItem(kHead, 7));

  CurPlayer()->BodyType = RoleBodyType::ROLE_BODY_FEMALE;
  // The list was made for a male body and has to be built again. Heads 9 and 8 drop out then, and
  // 7 is now the row for Sex 2.
  Mgr.RefreshHeadIconList();
  EXPECT_EQ(Ids(Mgr.GetPlayerIconList()), "1 7 ");
}

TEST_F(Heads, TheWornOneComesFirstThenWhatIsOwnedOrNew) {
  Own(6);
  Told->HeadID = 9;
  Told->Sex = 1;
  Told->HeadCnt = 2;
  Told->HeadList[0]->HeadID = 9;
  Told->HeadList[0]->Sex = 1;
  Told->HeadList[0]->IsActive = 1;
  Told->HeadList[1]->HeadID = 4711;  // no table has it
  Server.Receive(Told);
  HeadDataMgr::Items heads = Mgr.GetPlayerIconList();
  Mgr.SortList(heads);
  // 9 is worn, 1 is owned by default, 7 is new through skin 6, and 8 is neither owned nor new.
  EXPECT_EQ(Ids(heads), "9 1 7 8 ");
  EXPECT_EQ(Mgr.GetCurUseHeadParamByType(kHead)->ID(), 9u);
}

TEST_F(Heads, AHiddenFrameIsListedOnceItCanBeBoughtOrIsOwned) {
  Server.Receive(Told);
  EXPECT_EQ(Ids(Mgr.GetShowPlayerIconFrameList()), "8001 ");
  EXPECT_FALSE(Mgr.HaveCanActiveFrame());
  // Just the price of frame 8002, so it can be bought from here on.
  CurPlayer()->UpdatePlayerCurrencyData(3, 40);
  Told->HeadFrameCnt = 2;
  Told->HeadFrameList[0]->HeadFrameID = 8003;
  Told->HeadFrameList[0]->IsActive = 1;
  // With 60 seconds of validity the frame ends at 1000 + 60 = 1060: still good at 1059, over at
  // 1060 itself.
  Told->HeadFrameList[0]->ActiveTime = 1000;
  Told->HeadFrameList[1]->HeadFrameID = 4711;
  Told->HeadFrameList[1]->IsActive = 1;
  Server.Receive(Told);
  EXPECT_EQ(Ids(Mgr.GetShowPlayerIconFrameList()), "8001 8002 8003 ");
  EXPECT_TRUE(Mgr.HaveCanActiveFrame());
  EXPECT_TRUE(Mgr.IsActiveItem(kFrame, 8003));
  TimeUtil::SetServerTime(1059, 0);
  EXPECT_FALSE(Mgr.ListHeadFrame()[2]->OutTime());
  TimeUtil::SetServerTime(1060, 0);
  EXPECT_TRUE(Mgr.ListHeadFrame()[2]->OutTime());
}

TEST_F(Heads, TheStyleButtonTellsNewsUntilItIsUsed) {
  constexpr auto kStyle = ResDef::FuncType::FUNC_TYPE_ROLE_STYLE;
  AddLookRedPoints();
  FuncOpenMgr::Instance().Init();
  auto open = ProtoUtil::New<net::CSGuideFuncOpenedRes>();
  open->FuncOpenedCnt = 1;
  open->FuncOpenedList[0] = static_cast<uint32_t>(ResDef::FuncType::FUNC_TYPE_ROLE_DECORATION);
  Server.Receive(open);
  // Without money no frame can be bought, and no head has come with a skin or plant.
  EXPECT_FALSE(IsRed(kStyle));
  CurPlayer()->UpdatePlayerCurrencyData(3, 40);
  Server.Receive(Told);  // a frame can be bought
  EXPECT_TRUE(IsRed(kStyle));
  Mgr.IsStyleBtnRedViewedOnce = true;
  // Setting the flag raises no event. This one is among those AddLookRedPoints names, so the
  // button is checked again and finds the flag set.
  GameEvent::Get<IRoleStyleSettingUI>().ShowRoleStyleSettingUI({}, 0);
  EXPECT_FALSE(IsRed(kStyle));
}

TEST_F(Heads, TitlesKeepWhatANotifyLeavesOutAndTheLogoutForgetsAll) {
  auto titles = ProtoUtil::New<net::CSTitleDataNotify>();
  titles->WearTitleID = 2;
  titles->TitleListLen = 1;
  titles->TitleList[0]->TitleID = 2;
  titles->TitleList[0]->IsUnlock = 1;
  Server.Receive(titles);
  // The second notify lists only a title that no table has. Title 2 must stay unlocked although it
  // is left out, and 4711 must not get into the list.
  titles->TitleList[0]->TitleID = 4711;
  Server.Receive(titles);
  EXPECT_EQ(Ids(Mgr.ListTitleFrame()), "1 2 ");
  // Title 2 passes the filter only because it is owned.
  EXPECT_EQ(Ids(Mgr.FilterList(Mgr.ListTitleFrame())), "1 2 ");
  EXPECT_TRUE(Mgr.IsActiveItem(HeadUIType::Title_IconPage, 2));

  Server.Receive(Told);
  Mgr.OnRoleLogout();
  SetCurPlayer(nullptr);
  Server.Receive(Told);  // too late: it is nobody's
  EXPECT_EQ(Mgr.GetWearTitleID, 0u);
  EXPECT_EQ(Mgr.GetCurUseHeadParamByType(kFrame), nullptr);
  EXPECT_TRUE(Mgr.GetShowPlayerIconFrameList().empty());
}
// A web service that answers at once.
struct Web : IHttpRequest {
  // Stands in for the HTTP service as long as it lives; the destructor takes it out again, so no
  // later request reaches a dead object.
  Web() { VqHttpRequest::RegistImp(this); }
  ~Web() override { VqHttpRequest::RegistImp(nullptr); }
  // The callback runs inside the request, so a test can look at the outcome in its next line.
  void Request(const std::string&, const Form&, CallBack back, int32_t, bool) override {
    back(CSMsgResult::NoError, Answer);
  }
  std::string Answer;
};

TEST_F(Heads, TheGameServerHearsWhereAPhotoLies) {
  JsonImp json;
  VqJson::RegistImp(&json);
  Web web;
  // In turn: nothing at all, no JSON, a refusal that still names a file, and a success that names
  // none.
  for (const char* refused : {"", "no", R"({"ret": 2, "data": {"file": "a"}})", R"({"ret": 0})"}) {
    web.Answer = refused;
    KZPHeadImageMgr::Instance().WXImageUrlUpload("https://images.example?", "mine");
    EXPECT_TRUE(Server.Sent.empty()) << refused;
  }
  web.Answer = R"({"ret": 0, "data": {"file": "a"}})";
  KZPHeadImageMgr::Instance().WXImageUrlUpload("https://images.example?", "mine");
  ASSERT_TRUE(Server.Last<net::CSSetKZPHeadReq>());
  // The game server gets the place the web service named, not the "mine" that was handed in.
  EXPECT_EQ(Server.Last<net::CSSetKZPHeadReq>()->URL, "a");
  // `json` is a local object, so its registration has to end before the test does.
  VqJson::RegistImp(nullptr);
}

TEST_F(Heads, APhotoHasANameAndAKind) {
  EXPECT_EQ(ImageLoaderMgr::GetFileNameByPath("C:\\photos\\Me.PNG"), "Me.PNG");
  // Without any folder there is no slash to cut at, so the name is empty.
  EXPECT_EQ(ImageLoaderMgr::GetFileNameByPath("me.png"), "");
  EXPECT_EQ(ImageLoaderMgr::GetImageMineByPath("a/Me.PNG"), "image/png");
  // A path without a point counts as a jpg.
  EXPECT_EQ(ImageLoaderMgr::GetImageMineByPath("a/me"), "image/jpg");
}
}  // namespace
