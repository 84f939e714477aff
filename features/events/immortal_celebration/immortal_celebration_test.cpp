#include "config/rows/activity.h"
#include "config/rows/effect.h"
#include "config/tables/test_tables.h"
#include "features/events/immortal_celebration/immortal_celebration_data_mgr.h"
#include "features/events/immortal_celebration/pages.h"
#include "game/data/open_activities.h"
#include "game/event/ICommUI.h"
#include "game/event/IImmortalCelebrationUI.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/text/time_util.h"
#include "proto/celebration.h"
#include "proto/item.h"
#include "proto/result.h"
#include "ui/window/test_ui.h"
#include "ui/window/window_classes.h"

void InGame_immortal_celebration();

namespace {
struct ImmortalCelebration : testing::Test {
  ImmortalCelebration() {
    TimeUtil::SetServerTime(1'000'000, 0);
    Data.Init();
  }
  void HearTasks(uint32_t stage, std::vector<std::array<int32_t, 3>> states) {
    auto told = MakeRef<net::CSNotifyXianJieActTaskData>();
    told->ActOpenTime = Since;
    told->ActEndTime = 1'001'000;
    told->Stage = stage;
    for (auto [task, progress, isTaken] : states) {
      net::CSXianJieActTaskDataEntry& entry = *told->DataList[told->DataCnt++];
      entry.TaskID = static_cast<uint32_t>(task);
      entry.Stage = task == 3 ? 2 : 1;
      entry.Progress = progress;
      entry.HaveDrawn = static_cast<uint8_t>(isTaken);
    }
    Server.Receive(told);
  }
  std::vector<uint32_t> Listed() {
    std::vector<uint32_t> ids;
    for (const auto& task : Data.DisplayTaskCfgList()) ids.push_back(task->TaskID);
    return ids;
  }
  uint32_t Since = 999'000;
  ScriptedConnection Server;
  ImmortalCelebrationDataMgr& Data = ImmortalCelebrationData();
};

TEST_F(ImmortalCelebration, ListsTheTasksOfReachedStages) {
  auto cfg = MakeRef<net::CSNotifyXianJieActTaskCfg>();
  for (uint32_t task : {1, 2, 3}) {
    cfg->CfgList[cfg->CfgCnt]->TaskID = task;
    cfg->CfgList[cfg->CfgCnt]->Stage = task == 3 ? 2 : 1;
    cfg->CfgList[cfg->CfgCnt++]->MaxProgress = 5;
  }
  Server.Receive(cfg);
  EXPECT_TRUE(Listed().empty()) << "nobody knows how far the player is";
  HearTasks(1, {{2, 5, 0}});
  EXPECT_EQ(Listed(), (std::vector<uint32_t>{2, 1}));
  EXPECT_TRUE(Data.CheckTaskRedPoint());
  HearTasks(2, {{2, 5, 1}});
  EXPECT_EQ(Listed(), (std::vector<uint32_t>{1, 3, 2}));
  EXPECT_FALSE(Data.CheckTaskRedPoint());
  HearTasks(2, {{3, 5, 0}});
  EXPECT_EQ(Listed(), (std::vector<uint32_t>{3, 1, 2})) << "what a notice doesn't name stays as it was";
  ++Since;
  HearTasks(2, {});
  EXPECT_EQ(Listed(), (std::vector<uint32_t>{1, 2, 3})) << "the next celebration";

  EXPECT_TRUE(Data.IsImmortalCelebrationOpen());
  Data.OnRoleLogout();
  EXPECT_TRUE(Listed().empty());
  EXPECT_FALSE(Data.IsImmortalCelebrationOpen());
}

TEST_F(ImmortalCelebration, CallsForBoxesThatWereReached) {
  auto cfg = MakeRef<net::CSNotifyXianJieActArcheryCfg>();
  for (uint32_t score : {100, 200}) cfg->RewardCfgList[cfg->RewardCfgCnt++]->ScoreCnt = score;
  Server.Receive(cfg);
  for (const auto& [score, isTaken, isRed] :
       {std::tuple(99, 0, false), {150, 0, true}, {150, 1, false}, {200, 1, true}}) {
    auto told = MakeRef<net::CSNotifyXianJieActArcheryData>();
    told->Score = static_cast<uint32_t>(score);
    told->DataCnt = static_cast<uint32_t>(isTaken);
    told->DataList[0]->ScoreCnt = 100;
    told->DataList[0]->HaveDrawn = 1;
    Server.Receive(told);
    EXPECT_EQ(Data.CheckShotArrowRedPoint(), isRed) << score << " " << isTaken;
  }
}

TEST_F(ImmortalCelebration, SellsDiamondsForAGiftOnlyBeforeTheEnd) {
  int32_t offers = 0;
  const EventLink link =
      GameEvent::AddListener(IShopUI_Event::ShowQuickBuyUI, Delegate<void()>::Fn(this, [&offers] { ++offers; }));
  const auto refuse = [this] {
    ImmortalCelebrationNetMgr::Instance().SendImmortalCelebrationBuyGiftReq(1);
    auto reply = MakeRef<net::CSXianJieActGiftAwardRes>();
    reply->Result->Ret = 1;
    Server.Reply(reply);
  };
  OpenActivities({ResDef::ActivityType::ACTIVITY_TYPE_XIANJIE_ACT});
  refuse();
  EXPECT_EQ(offers, 1);
  OpenActivities({});
  refuse();
  EXPECT_EQ(offers, 1);
  GameEvent::RemoveListener(link);
}

struct SignWindow : UIWindow {};

TEST_F(TestUI, NoDayCallsForATapAfterTheEnd) {
  Layouts::AddFolder("features/events/immortal_celebration");
  Layouts::AddText("sign_test.ui", "window SignWindow\n");
  ImmortalCelebrationData().SignCfg = MakeRef<net::CSNotifyXianJieActSignCfg>();
  ImmortalCelebrationData().SignCfg->ConfigCnt = 1;
  ImmortalCelebrationData().SignData = MakeRef<net::CSNotifyXianJieActSignData>();
  ImmortalCelebrationData().SignCfg->ConfigList[0]->Days = ImmortalCelebrationData().SignData->Day = 1;
  OpenActivities({ResDef::ActivityType::ACTIVITY_TYPE_XIANJIE_ACT});
  const auto page = Mgr().ShowWindow<SignWindow>()->CreateWidgetByType<SevenSignPage>();
  const Node& day = *page->m_itemSign1;
  EXPECT_TRUE(day.Find("m_tfRedPoint")->ActiveSelf() && day.Find("m_btnClaim")->ActiveSelf());
  OpenActivities({});
  EXPECT_FALSE(day.Find("m_tfRedPoint")->ActiveSelf() || day.Find("m_btnClaim")->ActiveSelf());
}

struct ArrowWindow : UIWindow {};

TEST_F(TestUI, EachArrowSticksAndShowsItsOwnPrizes) {
  static const bool done = [] {
    Layouts::AddFolder("features/events/immortal_celebration");
    Layouts::AddText("arrows_test.ui", "window ArrowWindow\n");
    return true;
  }();
  ASSERT_TRUE(done);
  TestTables tables;
  tables.Add<ResDef::CommonSpineConfig>("ID\tEffectPath\n4\tUI/CelebrationArrow\n");
  std::vector<uint32_t> seen;
  GameEvent::AddListener(ICommUI_Event::ShowGetRewardUI,
                         Delegate<void(Ref<net::CSBootyAwardList>, bool, bool)>::Fn(
                             this, [&](const Ref<net::CSBootyAwardList>& prizes, bool, bool) {
                               seen.push_back(prizes->AwardItem[0]->AwardItemCnt);
                             }));
  const auto window = Mgr().ShowWindow<ArrowWindow>();
  window->CreateWidgetByType<ShotArrowPage>(window->m_go);
  for (uint32_t shot : {1u, 2u}) {
    auto reply = MakeRef<net::CSXianJieActArcheryRes>();
    reply->BootyAwardList->AwardItemCnt = 1;
    reply->BootyAwardList->AwardItem[0]->AwardItemCnt = shot;
    ImmortalCelebrationData().LastShot = reply;
    GameEvent::Get<IImmortalCelebrationUI>().StartShotArrowAnimation();
  }
  Run(0.2f);
  EXPECT_EQ(window->m_go->FindBelow("m_goSpineModel")->Scale, Vec3(1, 1, 1)) << "the arrow sticks";
  Run(2);
  EXPECT_EQ(seen, (std::vector<uint32_t>{1, 2}));
}

TEST_F(TestUI, PrizesAreShownToAPlayerWhoHasComeBackToAnotherPage) {
  Layouts::AddFolder("features/events/immortal_celebration");
  InGame_immortal_celebration();
  SetCurPlayer(MakeRef<PlayerData>());
  ASSERT_TRUE(FindWindowClass("ImmortalCelebrationMainUI")->Show(Mgr(), {}, false, true));
  ImmortalCelebrationData().LastShot = MakeRef<net::CSXianJieActArcheryRes>();
  ImmortalCelebrationData().LastShot->BootyAwardList->AwardItemCnt = 1;
  GameEvent::Get<IImmortalCelebrationUI>().StartShotArrowAnimation();
  EXPECT_TRUE(Mgr().GetUIWindowByType("GetRewardUI"));
}
}  // namespace
