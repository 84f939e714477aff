#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/activity.h"
#include "config/rows/goods.h"
#include "config/tables/test_tables.h"
#include "core/json/vq_json.h"
#include "core/package/mini_game_lib.h"
#include "core/package/vq_qex_lib.h"
#include "core/service/upcalls.h"
#include "core/time/game_time.h"
#include "game/advert/ad_data_mgr.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/open_activities.h"
#include "game/event/IADLogic.h"
#include "game/event/ICommUI.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/test_items.h"
#include "game/text/time_util.h"
#include "proto/activity.h"
#include "proto/advert.h"
#include "proto/command.h"
#include "proto/item.h"
#include "proto/social_task.h"

namespace {
using ResDef::AdType;
constexpr auto kGold = AdType::AD_TYPE_GOLD;

struct Adverts : testing::Test, IUiUpcalls, IQexAdLib {
  // Texts show their numbers.
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\n8\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    VqQexAdLib::RegistImp(this);
    VqJson::RegistImp(new JsonImp);
    SetCurPlayer(MakeRef<PlayerData>());
    Ads.Init();
    AdFreeCardNetMgr::Instance().Init();
    Listen<&Adverts::OnReward>(ICommUI_Event::ShowGetRewardUI);
    Listen<&Adverts::OnQuestion>(ICommUI_Event::ShowTipTitleConfirmUI);
    Listen<&Adverts::OnWatched>(IADLogic_Event::AdWatchNotify);
    Listen<&Adverts::OnFailed>(IADLogic_Event::AdPlayFail);

    TimeUtil::SetServerTime(1000, 0);
    OpenActivities({ResDef::ActivityType::ACTIVITY_TYPE_WATCH_AD}, 1'000'000);
    Configure();
    Count(0, 0);
    Take();
  }
  template <auto Method, class Id>
  void Listen(const Id& id) {
    GameEvent::AddListener<Method>(id, this);
  }

  void ShowTipMsg(const std::string& text, TipSign) override { m_seen += text + " "; }
  void ShowVideoAd(const std::string& parameter) override {
    Played = parameter;
    m_seen += "video ";
  }
  void Init(Ptr<ADCallbackInterface>) override {}
  void OnReward(Ref<net::CSBootyAwardList>, bool, bool) { m_seen += "reward "; }
  void OnQuestion(Ref<ButtonTipTitleConfirmUIParam> question) { Question = question; }
  void OnWatched(AdType) { m_seen += "watched "; }
  void OnFailed(AdType) { m_seen += "failed "; }
  std::string Take() { return std::exchange(m_seen, ""); }

  void Configure(const std::function<void(net::CSAdConfigDataEntry&)>& change = {}) {
    auto configs = MakeRef<net::CSNotifyAdConfigData>();
    configs->AdTypeCount = 1;
    net::CSAdConfigDataEntry& gold = *configs->AdTypeConfigDataList[0];
    gold.AdType = static_cast<int32_t>(kGold);
    gold.MaxWatchNum = 3;
    gold.TeQuanNum = 1;
    gold.WatchInterval = 30;
    gold.FreeAdItemId = 8;
    gold.ShowAdParam[0] = R"({"CodeId":"a","Extra":"2"})";
    if (change) change(gold);
    Server.Receive(configs);
  }
  void Count(int32_t watched, uint32_t skipped) {
    auto counts = MakeRef<net::CSNotifyAdData>();
    counts->AdTypeCount = 1;
    counts->AdTypeDataList[0]->AdType = static_cast<int32_t>(kGold);
    counts->AdTypeDataList[0]->WatchNum = watched;
    counts->AdTypeDataList[0]->TeQuanNum = skipped;
    Server.Receive(counts);
  }
  void Reward(uint32_t number, AdType type = kGold) {
    auto award = MakeRef<net::CSNotifyWatchAd>();
    award->AdType = static_cast<int32_t>(type);
    award->GID = number;
    award->BootyList->AwardItemCnt = 1;
    Server.Receive(award);
  }
  void BuyCard() {
    auto card = MakeRef<net::CSNotifyAdTeQuanData>();
    card->IsGetAward = 1;
    Server.Receive(card);
  }
  void WatchTo(const std::string& end) { Ads.OnSuccess(end); }
  std::string TheEnd() const {
    auto json = MakeRef<VqJsonData>();
    json->AddDictData("ret", 0);
    json->AddDictData("msg", Played);
    return VqJson::Serialize(json).value_or("");
  }
  // What the server was told since the last question, such as "click fin".
  std::string Told() {
    std::string told;
    for (const Ref<net::CSPkg>& packet : std::exchange(Server.Sent, {})) {
      uint16_t command = packet->Head->Cmd;
      told += std::to_string(command);
      if (command == net::CSWatchAdLogReq::kCommand) {
        told += "/" + std::to_string(packet->Body->WatchAdLogReq->ActionType);
      }
      told += " ";
    }
    return told;
  }

  ScriptedConnection Server;
  AdDataMgr& Ads = AdData();
  std::string Played;
  Ref<ButtonTipTitleConfirmUIParam> Question;
  std::string m_seen;
};

TEST_F(Adverts, AVideoToItsEndGivesItsRewardOnce) {
  Ads.ShowAd(kGold);
  EXPECT_EQ(Take(), "video ");
  EXPECT_EQ(Played, R"({"CodeId":"a","Extra":"2"})");
  WatchTo(TheEnd());
  EXPECT_EQ(Told(), "12707/2 12707/0 ");  // not that it was watched: the platform tells that
  Reward(5, AdType::AD_TYPE_DIAMOND);
  EXPECT_EQ(Take(), "");
  Reward(5);
  EXPECT_EQ(Take(), "reward id:20360013 watched ");
  Reward(5);
  EXPECT_EQ(Take(), "");
}

// Meanwhile the window that offers the advert must not change what it is for.
TEST_F(Adverts, OneIsBusyUntilItsRewardOrUntilItIsLeftEarly) {
  for (const std::string end : {"reward", "left", "error", "lost"}) {
    GameTime::unscaledTime += 60;
    TimeUtil::SetServerTime(TimeUtil::GetServerSeconds() + 60, 0);
    Ads.ShowAd(kGold);
    EXPECT_TRUE(Ads.IsBusy()) << end;
    if (end == "left") Ads.OnCloseAd("");
    if (end == "error") Ads.OnError(-4, "");
    if (end == "reward" || end == "lost") {
      WatchTo(TheEnd());
      Ads.OnCloseAd("");
      EXPECT_TRUE(Ads.IsBusy()) << end;
    }
    if (end == "reward") Reward(17);
    if (end == "lost") GameTime::unscaledTime += 60;
    EXPECT_FALSE(Ads.IsBusy()) << end;
  }
}

TEST_F(Adverts, NobodyWaitsForARewardThatWasFasterThanThePlatform) {
  Ads.ShowAd(kGold);
  Reward(18);
  WatchTo(TheEnd());
  EXPECT_FALSE(Ads.IsBusy());
}

TEST_F(Adverts, TheServerIsAskedForARewardThatDoesntCome) {
  Ads.ShowAd(kGold);
  WatchTo(TheEnd());
  Told();
  GameTimerMgr::Instance().Update();
  EXPECT_EQ(Told(), "");
  GameTime::unscaledTime += 2.1f;
  GameTimerMgr::Instance().Update();
  EXPECT_EQ(Told(), "12713 ");
}

TEST_F(Adverts, SoManyADayAndNotTooSoon) {
  Ads.ShowAd(kGold);
  Take();
  TimeUtil::SetServerTime(1030, 0);
  Ads.ShowAd(kGold);
  EXPECT_EQ(Take(), "id:20360011 ");
  TimeUtil::SetServerTime(1031, 0);
  Ads.ShowAd(kGold);
  EXPECT_EQ(Take(), "video ");

  Count(3, 0);
  EXPECT_FALSE(Ads.IsCanWatchAD(kGold));
  Ads.ShowAd(kGold);
  EXPECT_EQ(Take(), "id:20360009 failed ");
  Count(0, 0);
  EXPECT_EQ(Ads.GetADRemainCnt(kGold), 3);
  Configure([](auto& gold) { gold.IsClose = 1; });
  EXPECT_EQ(Ads.GetADRemainCnt(kGold), 0);
  Configure();
  ActivityDataMgr::Instance().OnRoleLogout();
  EXPECT_EQ(Ads.GetADRemainCnt(kGold), 0);
}

TEST_F(Adverts, WithTheCardTheFirstOnesNeedNoWatching) {
  BuyCard();
  Ads.ShowAd(kGold);
  EXPECT_EQ(Take(), "");
  EXPECT_EQ(Told(), "12707/2 12707/4 12708 ");
  Reward(1);
  EXPECT_EQ(Take(), "reward id:20360014 watched ");
  Count(1, 1);
  Ads.ShowAd(kGold);
  EXPECT_EQ(Take(), "video ");
}

TEST_F(Adverts, ATicketTakesThePlaceOfTheVideo) {
  OwnItem(8, 2);
  Ads.ShowAd(kGold);
  ASSERT_TRUE(Question);
  EXPECT_EQ(Question->m_content, "id:20360010");
  Told();
  Object *const window = new Object, *const closed = new Object;
  for (Object* asking : {window, closed}) {
    Ads.ShowAd(kGold, asking);
    if (asking == closed) Destroy(closed);
    Features().IsInBattle = [=] { return asking == closed; };  // or the battle is decided before he answers
    Told();
    for (size_t button : {0, 1}) Question->m_arrBtnAction[button]();
    EXPECT_EQ(Take() + Told(), "id:20010166 id:20010166 ") << (asking == closed);
  }
  Ads.ShowAd(kGold, window);
  Told();
  Question->m_arrBtnAction[1]();
  EXPECT_EQ(Told(), "12708 ");
  Reward(1);
  EXPECT_EQ(Take(), "reward id:20360015 watched ");
  Question->m_arrBtnAction[0]();  // the other button, too soon after the first advert
  EXPECT_EQ(Take(), "id:20360011 ");
  Destroy(window);
}

TEST_F(Adverts, WhatGoesWrongIsToldOnlyWhenItIsNews) {
  struct {
    int32_t Code;
    const char* Seen;
  } cases[] = {{-1, "failed id:20360012 "}, {-4, "failed "}, {3, "failed "}};
  for (const auto& each : cases) {
    Ads.OnError(each.Code, "no {video}");
    EXPECT_EQ(Take(), each.Seen) << each.Code;
  }
  std::pair<const char*, const char*> answers[] = {
      {"no json", "id:20030002 "},          {R"({"msg":"{}"})", ""},
      {R"({"ret":0})", "id:20010145 "},     {R"({"ret":0,"msg":"{}"})", "id:20010145 "},
      {R"({"ret":0,"msg":"no json"})", ""}, {R"({"ret":0,"msg":"{\"Extra\":\"x\"}"})", ""}};
  Told();
  for (const auto& [answer, seen] : answers) {
    WatchTo(answer);
    EXPECT_EQ(Take(), seen) << answer;
    EXPECT_EQ(Told(), "") << answer;
  }
}

struct HostApp : IMiniGameLib {
  HostApp() { MiniGameLib::RegistImp(this); }
  ~HostApp() override { MiniGameLib::RegistImp(nullptr); }
  bool IsMiniGame() override { return true; }
};
TEST_F(Adverts, ABattleGoesOnWhenTheVideoIsLeftEarly) {
  HostApp host;
  bool isPaused = false;
  Features().IsRunningBattle = [] { return true; };
  Features().PauseBattle = [&](BattleHold, bool pause) { isPaused = pause; };
  Ads.ShowAd(kGold);
  EXPECT_TRUE(isPaused);
  Ads.OnCloseAd("");
  EXPECT_FALSE(isPaused);
}

TEST_F(Adverts, ParametersGoFirstAndAreAtMostThree) {
  Ads.ReqADSaveParam(kGold, {1, 2, 3, 4, 5});
  EXPECT_EQ(Server.Last<net::CSAdSaveParamReq>()->ParamCnt, 3);
  EXPECT_EQ(Take(), "");
  Server.Reply(MakeRef<net::CSAdSaveParamRes>());
  EXPECT_EQ(Take(), "video ");
}

TEST_F(Adverts, TheCardLastsAsItsEndsSay) {
  struct {
    uint32_t Trial, Daily;
    bool IsInTime;
  } cases[] = {{0, 0, false}, {1000, 0, false}, {9000, 0, true}, {900, 1, true}};
  for (const auto& each : cases) {
    auto card = MakeRef<net::CSNotifyAdTeQuanData>();
    card->AdTrialCardFinTime = each.Trial;
    card->AdDailyCardFinTime = each.Daily;
    Server.Receive(card);
    EXPECT_EQ(AdFreeCardDataMgr::Instance().IsInCardTime(), each.IsInTime) << each.Trial << " " << each.Daily;
  }
}
}  // namespace
