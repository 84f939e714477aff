#include "client/challenges/challenge_data_mgr.h"
#include "client/challenges/world_boss_data_mgr.h"
#include "config/rows/activity.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/function.h"
#include "config/rows/shop.h"
#include "config/tables/test_tables.h"
#include "features/challenges/bosses/boss_windows.h"
#include "game/data/activity_data_mgr.h"
#include "game/data/open_activities.h"
#include "game/event/ICommUI.h"
#include "game/event/IFuncOpenLogic.h"
#include "game/event/button_tip_title_confirm_ui_param.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "proto/activity.h"
#include "proto/game_play.h"
#include "proto/game_play_notify.h"
#include "proto/rank.h"
#include "proto/result.h"
#include "ui/window/test_ui.h"

namespace {
struct Bosses : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::ChallengeConfig>("ChallengeID\tActivityType\n1\t17\n");
    tables.Add<ResDef::ChapterConfig>("ChapterID\tChapterType\n7001\t5\n");
    tables.Add<ResDef::LadderPriceConfig>("PriceID\tNum\tCurrencyType\tCurrencyNum\n63\t1\t3\t50\n");
  }
  void TearDown() override {
    TestUI::TearDown();
    PlayerRankData().OnRoleLogout();
  }
};

TEST_F(Bosses, ARankingWithoutPlayersSaysSoAlsoAfterAFunctionHasOpened) {
  Layouts::AddFolder("features/challenges/bosses");
  auto open = MakeRef<net::CSNotifyActivityOpenConfig>();
  open->ActivityCount = 1;
  open->ActivityList[0]->ActivityType = static_cast<int32_t>(ResDef::ActivityType::ACTIVITY_TYPE_WORLD_BOSS);
  ActivityDataMgr::Instance().OnActivityOpenConfig(open);

  const Handle<WorldBossUI> window = Mgr().ShowWindow<WorldBossUI>();
  auto ranking = MakeRef<net::CSGetRankRes>();
  ranking->RankID = static_cast<int32_t>(net::CSRankIDCommonList::RANKID_WORLD_BOSS);
  PlayerRankData().UpdataRankInfo(ranking);
  EXPECT_TRUE(window->m_goZanWu->ActiveSelf());
  GameEvent::Get<IFuncOpenLogic>().OnFuncOpenDataChange({});
  EXPECT_TRUE(window->m_goZanWu->ActiveSelf());
}

struct OpenBoss : Bosses {
  void SetUp() override {
    Bosses::SetUp();
    Layouts::AddFolder("features/challenges/bosses");
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->UpdatePlayerCurrencyData(3, 500);
    ChallengeNetMgr::Instance().Init();
    WorldBossNetMgr::Instance().Init();
    auto limits = MakeRef<net::CSNotifyGamePlayCfg>();
    limits->CfgCnt = 1;
    limits->CfgList[0]->SystemID = static_cast<int32_t>(ResDef::FuncType::FUNC_TYPE_WORLD_BOSS);
    limits->CfgList[0]->InitChapterID = 7001;
    limits->CfgList[0]->DailyBuyChallengeCnt = 3;
    limits->CfgList[0]->PriceID = 63;
    Server.Receive(limits);
    OpenActivities({ResDef::ActivityType::ACTIVITY_TYPE_WORLD_BOSS});
    Window = Mgr().ShowWindow<WorldBossUI>();
  }
  void TearDown() override {
    GameEvent::RemoveListener(m_link);
    SetCurPlayer(nullptr);
    Bosses::TearDown();
  }
  // Of two attempts.
  void TellUsed(int32_t used) {
    auto boss = MakeRef<net::CSNotifyWorldBossData>();
    boss->ItemAddChallengeCnt = 2;
    boss->ChallengeCnt = static_cast<int16_t>(used);
    boss->DailyMaxDamage = 100;
    Server.Receive(boss);
  }

  ScriptedConnection Server;
  Handle<WorldBossUI> Window;
  Ref<ButtonTipTitleConfirmUIParam> Question;

 private:
  EventLink m_link = GameEvent::AddListener(ICommUI_Event::ShowTipTitleConfirmUI,
                                            Delegate<void(Ref<ButtonTipTitleConfirmUIParam>)>::Fn(
                                                this, [this](const auto& asked) { Question = asked; }));
};

// He may think about the question until the boss has left, or a new day has brought attempts.
TEST_F(OpenBoss, NobodyPaysForABossWhoHasGone) {
  std::string heard;
  UIManager::OpenTip =
      Delegate<void(const std::string&, TipSign)>::Fn(this, [&](const auto&, TipSign) { heard += "over "; });
  const struct {
    bool IsSweep, IsGone, IsNewDay;
    const char* Heard;
  } cases[] = {{false, false, false, "buy "},
               {true, false, false, "buy sweep "},
               {true, false, true, "sweep "},
               {false, true, false, "over "},
               {true, true, false, "over "}};
  for (const auto& each : cases) {
    OpenActivities({ResDef::ActivityType::ACTIVITY_TYPE_WORLD_BOSS});
    TellUsed(2);
    each.IsSweep ? Window->OnClickSaoDangBtn() : Window->OnClickAddBtn();
    if (each.IsNewDay) TellUsed(0);
    if (each.IsGone) OpenActivities({});
    Server.Sent.clear();
    Question->m_arrBtnAction[1]();
    for (const auto& sent : Server.Sent) {
      if (sent->Head->Cmd == net::CSGamePlayBuyChallengeReq::kCommand) heard += "buy ";
      if (sent->Head->Cmd == net::CSGamePlaySaoDangReq::kCommand) heard += "sweep ";
    }
    EXPECT_EQ(std::exchange(heard, ""), each.Heard) << each.IsSweep << each.IsGone << each.IsNewDay;
  }
  UIManager::OpenTip = nullptr;
}

// Who goes on buying sweeps knows that they have a price. Who has only tapped the question away may not know it.
TEST_F(OpenBoss, ASweepTellsWhenItIsNoLongerFree) {
  constexpr struct {
    int32_t Used;
    bool Agrees;
  } kSweeps[] = {{1, true}, {2, false}, {2, true}, {2, true}, {1, true}, {2, true}};
  std::string asked;
  for (const auto& each : kSweeps) {
    TellUsed(each.Used);
    Window->OnClickSaoDangBtn();
    asked += Question->m_isNewlyPaid ? "new " : "";
    asked += Question->m_isRichButton ? Question->m_arrBtnName[1] + " " : "free ";
    if (each.Agrees) Question->m_arrBtnAction[1]();
  }
  EXPECT_EQ(asked, "free new 50 new 50 50 free new 50 ");
}
}  // namespace
