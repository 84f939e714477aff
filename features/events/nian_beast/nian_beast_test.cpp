#include "config/rows/activity.h"
#include "features/events/nian_beast/beast_window.h"
#include "game/data/open_activities.h"
#include "game/event/ICelebrationUI.h"
#include "game/event/ICommUI.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/text/time_util.h"
#include "proto/activity.h"
#include "proto/spring_nien.h"
#include "ui/reward/get_reward_ui.h"
#include "ui/window/test_ui.h"

namespace {
using enum NianBeastActivityType;

TEST(NianBeast, IsThereBetweenItsTimes) {
  net::CSNotifySpringNienConfig cfg;
  cfg.BeginTime = 100;
  cfg.EndTime = 200;
  const struct {
    int64_t ActivityEnd, Now;
    NianBeastActivityType Phase;
  } cases[] = {{300, 100, Wait}, {300, 101, Open}, {300, 199, Open}, {300, 200, Wait},
               {300, 300, End},  {150, 160, End},  {0, 150, End}};
  for (const auto& each : cases)
    EXPECT_EQ(BeastPhase(cfg, each.ActivityEnd, each.Now), each.Phase) << each.ActivityEnd << " " << each.Now;
}

TEST(NianBeast, TakesTheFirstOfRepeatedParametersAndAllOfANewNotice) {
  using enum ResDef::SpringNienParam;
  ScriptedConnection server;
  CelebrationNetMgr::Instance().Init();
  const auto hear = [&server](std::initializer_list<std::pair<uint32_t, uint32_t>> params) {
    auto cfg = MakeRef<net::CSNotifySpringNienConfig>();
    for (auto [id, value] : params) {
      cfg->ParamCfgList[cfg->ParamCfgCnt]->FuncID = id;
      cfg->ParamCfgList[cfg->ParamCfgCnt++]->FuncValue = value;
    }
    server.Receive(cfg);
  };
  const CelebrationDataMgr& data = CelebrationDataMgr::Instance();
  hear({{101, 3}, {101, 5}, {103, 10}});
  EXPECT_EQ(data.GetSpringNienFuncValue(SPRING_NIEN_PARAM_ONCE_TIME_COST_ITEM_CNT), 3u);
  hear({{101, 4}});
  EXPECT_EQ(data.GetSpringNienFuncValue(SPRING_NIEN_PARAM_ONCE_TIME_COST_ITEM_CNT), 4u);
  EXPECT_EQ(data.GetSpringNienFuncValue(SPRING_NIEN_PARAM_ONCE_DIAMOND), 0u);
}

struct NianBeastShots : TestUI {
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/events/nian_beast");
    SetCurPlayer(MakeRef<PlayerData>());
    GameEvent::AddListener<&NianBeastShots::OnPrizes>(ICommUI_Event::ShowGetRewardUI, this);
    Window = Mgr().ShowWindow<NianBeastUI>();
  }
  void OnPrizes(Ref<net::CSBootyAwardList>, bool, bool) {
    ++Prizes;
    Mgr().ShowWindow<GetRewardUI>();
  }
  static void Hit(uint32_t shots) {
    auto reply = MakeRef<net::CSSpringNienShotRes>();
    reply->ShotCnt = shots;
    GameEvent::Get<ICelebrationUI>().OnSpringNianShotRes(reply);
  }
  Handle<NianBeastUI> Window;
  int32_t Prizes = 0;
};

TEST_F(NianBeastShots, BeginWhenItComesWhileThePlayerWaits) {
  constexpr int32_t kNow = 1'000'000;
  ScriptedConnection server;
  TimeUtil::SetServerTime(kNow, 0);
  auto cfg = MakeRef<net::CSNotifySpringNienConfig>();
  cfg->ActType = static_cast<int32_t>(ResDef::ActivityType::ACTIVITY_TYPE_SPRING_NIEN);
  cfg->BeginTime = kNow + 2;
  cfg->EndTime = kNow + 1000;
  OpenActivities({static_cast<ResDef::ActivityType>(cfg->ActType)}, kNow + 2000);
  CelebrationDataMgr::Instance().UpdateNianBeastCfg(cfg);
  EXPECT_TRUE(Window->m_goPreTips->Active());
  TimeUtil::SetServerTime(kNow + 3, 0);
  Run(0.1f);
  EXPECT_TRUE(Window->m_btnLaunch->GetNode()->Active());
}

TEST_F(NianBeastShots, ShowTheirPrizesOnceAtTheEnd) {
  Hit(10);
  Run(1.5f);
  EXPECT_EQ(Prizes, 0);
  EXPECT_TRUE(Window->m_goAnimMask->ActiveSelf()) << "taps have to wait";
  Run(0.4f);
  EXPECT_EQ(Prizes, 1);
  EXPECT_FALSE(Window->m_goAnimMask->ActiveSelf());
  EXPECT_FALSE(Window->m_goTakeDamage->ActiveSelf()) << "nobody would see it behind them";
  Mgr().CloseWindow<GetRewardUI>();
  EXPECT_TRUE(Window->m_goTakeDamage->ActiveSelf());
  Hit(10);
  Window->Close();
  Run(2);
  EXPECT_EQ(Prizes, 2) << "nobody waits for them";
}

TEST_F(NianBeastShots, ShowThemAtOnceToWhoeverSkips) {
  Window->m_toggleSkipAnim->SetIsOnSilently(true);
  Hit(1);
  EXPECT_EQ(Prizes, 1);
  EXPECT_FALSE(Window->m_goAnimMask->ActiveSelf());
}
}  // namespace
