#include "base/number.h"
#include "client/battle/control/battle_result_data_mgr.h"
#include "client/battle/control/battle_sys.h"
#include "client/challenges/world_boss_data_mgr.h"
#include "config/rows/activity.h"
#include "config/rows/chapter.h"
#include "config/rows/plant.h"
#include "config/tables/test_tables.h"
#include "engine/frame/clock.h"
#include "engine/ui/camera.h"
#include "features/battle/result/battle_result_data.h"
#include "features/battle/result/battle_result_window.h"
#include "features/battle/result/result_blocks.h"
#include "features/battle/result/result_pages.h"
#include "game/advert/ad_data_mgr.h"
#include "game/data/open_activities.h"
#include "game/event/IADLogic.h"
#include "game/event/IBattleUI.h"
#include "game/event/game_event.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/share/share_data_mgr.h"
#include "proto/activity.h"
#include "proto/advert.h"
#include "proto/battle_run.h"
#include "proto/chapter_result.h"
#include "proto/friend.h"
#include "proto/game_play_notify.h"
#include "proto/level.h"
#include "proto/plant.h"
#include "proto/result.h"
#include "proto/role.h"
#include "ui/window/test_ui.h"

namespace {

constexpr uint64_t kRole = 7, kFriend = 8;

struct BattleResultTest : TestUI {
  static void SetUpTestSuite() {
    static TestTables tables;  // for the whole run, as the rows
    std::string chapters = "ChapterID\tChapterType\tName\tStageCount\tChapterNum\tChapterGroupID\n";
    for (int32_t type = 1; type <= 12; ++type) {
      chapters += std::to_string(type) + "\t" + std::to_string(type) + "\tPond\t10\t3\t2\n";
    }
    tables.Add<ResDef::ChapterConfig>(chapters);
    tables.Add<ResDef::PlantConfig>("PlantID\tName\tScale\n4\tTomato\t1\n5\tCorn\t1\n");
  }
  void SetUp() override {
    TestUI::SetUp();
    Layouts::AddFolder("features/battle/result");
    Layouts::AddFolder("features/battle/hud");
    InGame_battle_result();
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = kRole;
    OfferAdvert();
    Features().LikeTeammate = [this](const net::CSRoleBaseShowData& role) { Liked = role.RoleID; };
    Result->IsFinChapter = 1;
    Result->Stage = 6;
    for (uint64_t role : {kRole, kFriend}) {
      net::CSFinChapterData& player = *Result->PlayerStatDataList[Result->PlayerCount++];
      player.PlayerShowData->RoleID = role;
      player.PlantCount = 2;
      for (int32_t i : {0, 1}) player.PlantShowData[i]->PlantID = 4 + i;
    }
    BattleResultDataMgr::Instance().UpdateFinData(Result);
  }
  void TearDown() override {
    BattleResultDataMgr::Instance().ClearFinData();
    Features() = {};
    SetCurPlayer(nullptr);
    TestUI::TearDown();
  }

  // The advert doubles the reward.
  static void OfferAdvert() {
    ScriptedConnection server;
    AdData().Init();
    auto adverts = MakeRef<net::CSNotifyAdConfigData>();
    adverts->AdTypeCount = 1;
    adverts->AdTypeConfigDataList[0]->AdType = ToInt(ResDef::AdType::AD_TYPE_BATTLE_BOOTY_DOUBLE);
    adverts->AdTypeConfigDataList[0]->MaxWatchNum = 1;
    server.Receive(adverts);
    OpenActivities({ResDef::ActivityType::ACTIVITY_TYPE_WATCH_AD}, 0x7FFFFFFF);
  }

  Handle<BattleResultUI> Show(int32_t mode, bool isBattle = true) {
    Result->Chapter->ChapterID = mode;
    Handle<BattleResultUI> window = Mgr().ShowWindow<BattleResultUI>();
    window->InitFrame(Result, isBattle);
    return window;
  }
  // Records damage to a boss (`type` 3) or another monster.
  static void Did(auto& who, int32_t type, int64_t damage) {
    net::CSBattleMonsterDamageEntry& entry = *who.DamageDataList[who.DamageCnt++];
    entry.Type = type;
    entry.Damage = damage;
  }

  uint64_t Liked = 0;
  Ref<net::CSNotifyFinChapter> Result = ProtoUtil::New<net::CSNotifyFinChapter>();
};

TEST_F(BattleResultTest, EachModeHasAPage) {
  for (auto [mode, won, lost] : {std::tuple{1, "NormalWinResultPage", "NormalLoseResultPage"},
                                 {2, "TeamWinResultPage", "TeamLoseResultPage"},
                                 {5, "WorldBossResultPage", "WorldBossResultPage"},
                                 {6, "ElementTowerResultPage", "ElementTowerResultPage"},
                                 {10, "TeamHellWinResultPage", "TeamHellWinResultPage"},
                                 {11, "LeagueBossResultPage", "LeagueBossResultPage"},
                                 {12, "", ""}}) {
    for (bool isWin : {true, false}) {
      Result->IsFinChapter = isWin;
      Handle<BattleResultUI> window = Show(mode);
      const auto& pages = window->m_tfPageNode->Children();
      EXPECT_EQ(pages.empty() ? "" : pages[0]->Name, isWin ? won : lost) << mode;
      Run(1);
      window->Close();
      Run(0.1f);
    }
  }
}

TEST_F(BattleResultTest, AResultThatIsToldTwiceIsSeenOnce) {
  Handle<BattleResultUI> window = Show(1);
  window->InitFrame(Result, true);
  Run(0.1f);
  EXPECT_EQ(window->m_tfPageNode->Children().size(), 1u);
}

TEST_F(BattleResultTest, RewardsOfOneKindAreCountedTogether) {
  const auto give = [](Ref<net::CSBootyAwardList>& list, int32_t item, int32_t count) {
    net::CSBootyAwardItem& reward = *list->AwardItem[list->AwardItemCnt++];
    reward.AwardItemType = 1;
    reward.AwardItemID = item;
    reward.AwardItemCnt = count;
  };
  give(Result->BootyAwardList, 31, 5);
  give(Result->BootyAwardList, 30, 1);
  give(Result->ShowBootyList, 31, 2);
  give(Result->FirstBootyAwardList, 31, 9);
  std::string seen;
  for (const CommResultRewardItemInfo& each : ResultRewards(*Result)) {
    seen += Format("{0}{1}x{2} ", each.ShowFirstFlag ? "first " : "", each.Data->ItemId, each.Data->Num);
  }
  EXPECT_EQ(seen, "first 31x9 30x1 31x7 ");
}

TEST_F(BattleResultTest, AnAdvertDoublesTheRewardsOfChaptersOnce) {
  EXPECT_FALSE(Show(1)->m_btnAddReward->GetNode()->ActiveSelf()) << "there are none";
  Mgr().CloseAllWindow(true);
  Result->BootyAwardList->AwardItemCnt = 1;
  EXPECT_FALSE(Show(2)->m_btnAddReward->GetNode()->ActiveSelf());
  Mgr().CloseAllWindow(true);
  Handle<BattleResultUI> window = Show(1);
  EXPECT_TRUE(window->m_btnAddReward->GetNode()->ActiveSelf());
  GameEvent::Get<IADLogic>().AdWatchNotify(ResDef::AdType::AD_TYPE_BATTLE_BOOTY_DOUBLE);
  EXPECT_FALSE(window->m_btnAddReward->GetNode()->ActiveSelf());
}

TEST_F(BattleResultTest, TheOtherPlayerCanBeLikedAndBefriended) {
  ScriptedConnection server;
  for (int32_t mode : {2, 10}) {
    Liked = 0;
    Handle<BattleResultUI> window = Show(mode);
    EXPECT_FALSE(window->m_btnGiveLike->GetNode()->ActiveSelf());
    Run(1.5f);
    EXPECT_TRUE(window->m_btnGiveLike->GetNode()->ActiveSelf());
    Pointer::Tap(*window->m_btnGiveLike->GetNode());
    EXPECT_EQ(Liked, kFriend);
    const Node& page = *window->m_tfPageNode->Children()[0];
    Pointer::Tap(*page.Find("Offset/m_itemTeamDamage/m_goBtnAddFriend/m_btnAddFriend"));
    ASSERT_TRUE(server.Last<net::CSFriendApplyReq>());
    EXPECT_EQ(server.Last<net::CSFriendApplyReq>()->ApplyRoleID, kFriend);
    server.Sent.clear();
    Mgr().CloseAllWindow(true);
  }
}

TEST_F(BattleResultTest, TheBestIsAPlantOrTheHero) {
  net::CSFinChapterData& player = *Result->PlayerStatDataList[0];
  Did(*player.PlantShowData[1], 1, 50);
  EXPECT_EQ(FindMvp(*Result, kRole).plant->Name, "Corn");
  Did(*player.PlayerEntityData, 3, 50);
  EXPECT_EQ(FindMvp(*Result, kRole).hero->RoleID, kRole);
  EXPECT_FALSE(FindMvp(*Result, 99).hero);
}

TEST_F(BattleResultTest, ASweptBossWasBeatenByWhoeverLeadsThePlants) {
  constexpr uint8_t kAgainstWorldBoss = 2;
  auto boss = MakeRef<net::CSNotifyWorldBossData>();
  boss->DailyMaxDamage = 700;
  WorldBossDataMgr::Instance().UpdatePlayerWorldBossData(boss);
  for (bool hasPlants : {false, true}) {
    auto plans = MakeRef<net::CSNotifyFightPlanData>();
    plans->FightPlanNum = 1;
    plans->FightPlanList[0]->Plan = kAgainstWorldBoss;
    plans->FightPlanList[0]->PlantCnt = hasPlants ? 2 : 0;
    plans->FightPlanList[0]->PlantList[1]->PlantID = 5;  // the first place is empty
    CurPlayer()->PlantDataMgr->UpdateFightPlanData(plans);
    const Node& page = *Show(5, false)->m_tfPageNode->Children()[0];
    EXPECT_EQ(page.FindBelow("m_goModelNode")->ActiveSelf(), hasPlants);
    EXPECT_EQ(page.FindBelow("m_textDamage")->Get<Text>()->GetText(), "700");
    Mgr().CloseAllWindow(true);
  }
}

TEST_F(BattleResultTest, TheHeroComesFirstThenWhoeverDidMore) {
  net::CSFinChapterData& player = *Result->PlayerStatDataList[0];
  Did(*player.PlantShowData[0], 1, 30);
  Did(*player.PlantShowData[1], 1, 50);
  Did(*player.PlantShowData[1], 3, 10);
  Handle<BattleResultDataUI> window = Mgr().ShowWindow<BattleResultDataUI>();
  window->Init(Result);
  const auto& rows = window->m_tfContent->Children();  // the first one is their template
  ASSERT_EQ(rows.size(), 4u);
  EXPECT_EQ(rows[2]->Find("m_textName")->Get<Text>()->GetText(), "Corn");
  EXPECT_EQ(rows[3]->Find("m_textName")->Get<Text>()->GetText(), "Tomato");
}

TEST_F(BattleResultTest, AJumpLeavesTheResult) {
  Show(1);
  Features().LeaveBattleResult(218);
  Run(0.1f);
  EXPECT_FALSE(Mgr().GetWindow<BattleResultUI>());
}

TEST_F(BattleResultTest, AResultThatComesWhileTheNextStageLoadsLeadsHome) {
  Talk().OnStage(1, 2, false);
  Talk().BeginStage();
  const Handle<BattleResultUI> window = Show(1);
  Run(1.5f);
  Pointer::Tap(*window->m_btnBGClose->GetNode());
  EXPECT_FALSE(BattleSys::Instance().IsRunningBattle());
}

TEST_F(BattleResultTest, ASharedRecordingIsRewardedWhileSharesAreLeft) {
  constexpr int32_t kHost = 2;
  for (int32_t left : {0, 1}) {
    auto texts = ProtoUtil::New<net::CSShareTextConfigData>();
    texts->CfgCount = 1;
    net::CSShareTextConfigEntry& entry = *texts->CfgList[0];
    entry.ActivityID = 5;
    entry.ShareTimes = left;
    entry.PlatformList[0]->PlatformID = kHost;
    entry.PlatformList[0]->BootyList->AwardItemCnt = 1;
    entry.PlatformList[0]->BootyList->AwardItem[0]->AwardItemCnt = 30;
    ShareDataMgr::Instance().UpdateShareTextConfigData(texts);
    auto shared = ProtoUtil::New<net::CSSharedData>();
    shared->ActivityID = 5;
    ShareDataMgr::Instance().UpdateShareData(shared);
    Handle<BattleResultUI> window = Show(1);
    EXPECT_EQ(window->m_goShareReward->ActiveSelf(), left > 0);
    EXPECT_EQ(window->m_textShareRewardNum->GetText(), left > 0 ? "30" : "");
    Mgr().CloseAllWindow(true);
  }
}

// He still taps plants where its buttons appear.
TEST_F(BattleResultTest, NobodyLeavesBeforeHeHasSeenTheRewards) {
  constexpr int32_t kNormal = 1, kWithoutPage = 12;
  struct Case {
    int32_t Mode;
    float Speed, LeavesAfter;
    bool IsBattle = true;
  };
  for (const Case& c : {Case{kNormal, 1, 0.7f}, Case{kNormal, 0, 2.6f}, Case{kWithoutPage, 1, 0.6f},
                        Case{kNormal, 1, 0.4f, false}}) {
    Clock::SetScale(c.Speed);
    const Vec2 leave = MiddleOnScreen(*Show(c.Mode, c.IsBattle)->m_btnBGClose->GetNode());
    Frame::Run(0.4f);  // the frame that shows it may take long
    float passed = 0;
    for (; Mgr().GetWindow<BattleResultUI>() && passed < 5; passed += 0.1f) {
      Run(0.1f);
      InputState input;
      input.Touches = {{1, Touch::Phase::Began, leave}, {1, Touch::Phase::Ended, leave}};
      Pointer::Read(input);
    }
    EXPECT_NEAR(passed, c.LeavesAfter, 0.21f) << c.Mode << " " << c.Speed << " " << c.IsBattle;
  }
  Clock::SetScale(1);
}

TEST_F(BattleResultTest, TheEndOfABattleOpensTheWindow) {
  Singleton<BattleResultController>::Instance().RegUIMessage();
  Result->Chapter->ChapterID = 1;
  GameEvent::Get<IBattleUI>().ShowBattleResultUI(Result, true);
  Handle<BattleResultUI> window = Mgr().GetWindow<BattleResultUI>();
  ASSERT_TRUE(window);
  Run(1.5f);
  Pointer::Tap(*window->m_btnBGClose->GetNode());
  Run(0.1f);
  EXPECT_FALSE(Mgr().GetWindow<BattleResultUI>());
}

}  // namespace
