/*
 * Plays battles against the server as one player and checks what he is told, what he pays and what
 * he gets. A test begins a chapter with Start, ends its stages one by one with End, and opens the
 * next stage with a request of its own after each victory. Last then gives the newest message of a
 * kind and Count how many have come. Several tests repeat a request or enter again, since neither
 * may pay or charge twice.
 */
#include "config/rows/chapter.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/advert.h"
#include "proto/battle_player.h"
#include "proto/battle_report.h"
#include "proto/battle_request.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/game_play.h"
#include "proto/item.h"
#include "proto/login.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
// The next stage has to open for a player who left before it began.
TEST_F(PagesTest, WhoLeavesBetweenTwoStagesGoesOnLater) {
  int32_t counted = 0;
  // The callback counts how often a finished stage is really handled, which the answers alone
  // don't show.
  Server.After(net::CSLevelFinStageReq::kCommand, [&] { ++counted; });
  ASSERT_EQ(Start(1), 0);
  ASSERT_EQ(End(true), 0);
  // The repeated report gets the same answer as the first, but must not count as another victory:
  // counted stays 1 and the player goes on in stage 2.
  EXPECT_EQ(End(true), 0) << "the answer is late";
  EXPECT_EQ(counted, 1);
  Enter();
  Send(MakeRef<net::CSContinueChapterReq>());
  EXPECT_EQ(Last<net::CSLevelNotifyEnterStage>()->Stage, 2);
}

TEST_F(PagesTest, AResultCountsTheStagesThatAreWon) {
  // With 0 the first stage is lost at once, with 2 the third is lost, and with 3 nothing is lost.
  for (const int32_t won : {0, 2, 3}) {
    ASSERT_EQ(Start(1), 0);
    for (int32_t stage = 1; stage <= won; ++stage) {
      if (stage > 1) Send(MakeRef<net::CSLevelOpenNextStageReq>());
      ASSERT_EQ(End(true), 0);
    }
    // The third victory ends the chapter by itself, so only shorter runs need a defeat to bring a
    // result.
    if (won < 3) {
      // Start has already begun the first stage, so a stage is opened only after a victory.
      if (won > 0) Send(MakeRef<net::CSLevelOpenNextStageReq>());
      ASSERT_EQ(End(false), 0);
    }
    EXPECT_EQ(Last<net::CSNotifyFinChapter>()->Stage, won);
  }
}

TEST_F(PagesTest, WhoMissesAResultHearsItAgainAndIsPaidOnce) {
  constexpr uint32_t kFertiliser = 3001;
  ASSERT_EQ(Start(1), 0);
  ASSERT_EQ(End(false), 0);
  const auto rewards = Packed(*Last<net::CSNotifyFinChapter>());
  // Counted after the first result, so that the repeated one has to leave the bag as it is.
  const uint32_t owned = Player().Of<std::shared_ptr<Bag>>()->Count(kFertiliser);
  EXPECT_EQ(End(false), 0);
  EXPECT_EQ(Last<net::CSLevelFinStageRes>()->IsFinChapter, 1);
  EXPECT_EQ(Count<net::CSNotifyFinChapter>(), 2);
  EXPECT_EQ(Packed(*Last<net::CSNotifyFinChapter>()), rewards);
  EXPECT_EQ(Player().Of<std::shared_ptr<Bag>>()->Count(kFertiliser), owned);
}

// A player who is in his battle, which his heartbeats tell, would have to begin the stage anew.
TEST_F(PagesTest, WhoHasNotSeenHisBattleIsToldOfItAndPaysOnce) {
  // Read anew at each call, while before keeps the amount from the beginning.
  const auto stamina = [&] { return Player().Money.at(kStamina); };
  const uint32_t before = stamina();
  ASSERT_EQ(Start(1), 0);
  const uint32_t paid = before - stamina();
  EXPECT_GT(paid, 0u);
  Connect(true);
  EXPECT_EQ(Count<net::CSNotifyUnFinishLevelData>(), 1);
  // He hasn't sent a heartbeat yet, so this Start leads into the battle he has paid for. If he had
  // 100 and paid 5, he still has 95.
  EXPECT_EQ(Start(1), 0);
  EXPECT_EQ(stamina(), before - paid);
  // From here on he counts as being in his battle, so the next connection must not bring a second
  // notice.
  Send(MakeRef<net::CSHeatBeatReq>());
  Connect(true);
  EXPECT_EQ(Count<net::CSNotifyUnFinishLevelData>(), 1);
  EXPECT_EQ(End(false), 0);
  // The battle was ended a line earlier, so this one is new and is paid for: twice the price is
  // gone in all.
  EXPECT_EQ(Start(1), 0);
  EXPECT_EQ(stamina(), before - 2 * paid);
}

TEST_F(PagesTest, RevivalsCostWhatTheirButtonSays) {
  constexpr uint32_t kDiamonds = 3;
  Say("addmoney 3 1000");
  ASSERT_EQ(Start(1), 0);
  // Revives once and returns the diamonds this took. Each call moves the price on, so the order of
  // the checks below matters.
  const auto price = [&] {
    const uint32_t before = Player().Money.at(kDiamonds);
    EXPECT_EQ(Ask<net::CSLevelReliveRes>(MakeRef<net::CSLevelReliveReq>()), 0);
    return before - Player().Money.at(kDiamonds);
  };
  EXPECT_EQ(price(), 30u);
  EXPECT_EQ(price(), 30u);
  EXPECT_EQ(price(), 60u);
  Say("watchad 10");
  EXPECT_EQ(price(), 90u) << "one for an advert counts";
  Say("additem 3016 1");
  EXPECT_EQ(price(), 0u) << "the item pays";
  // The single item was used up by the revival before, so diamonds are asked for again.
  EXPECT_GT(price(), 0u);
}

TEST_F(PagesTest, APartnerAnswersAnEmoji) {
  constexpr int32_t kForTwo = 2001;
  constexpr uint64_t kPartner = 15002;
  for (const char* line : {"level 20", "addmoney 1 100", "partner"}) Say(line);
  ASSERT_EQ(Start(kForTwo), 0);
  Send(MakeRef<net::CSBattleZoneSendGifReq>());
  EXPECT_EQ(Last<net::CSBattleZoneNotifyGif>()->RoleID, kRole);
  // The first message carries his own role, and the partner's comes only after some time has
  // passed.
  Wait(2);
  EXPECT_EQ(Last<net::CSBattleZoneNotifyGif>()->RoleID, kPartner);
}

TEST_F(PagesTest, WhoseBattleWasEndedOnAnotherDeviceReadsThat) {
  constexpr int32_t kIsOver = 21001001;
  ASSERT_EQ(Start(1), 0);
  ASSERT_EQ(End(true), 0);
  // Gives the battle up on the server while the client still believes that it can open the next
  // stage.
  Send(MakeRef<net::CSRefuseContinueChapterReq>());
  EXPECT_EQ(Ask<net::CSLevelOpenNextStageRes>(MakeRef<net::CSLevelOpenNextStageReq>()), kIsOver);
  EXPECT_TRUE(IsThere());
}

TEST_F(PagesTest, EachVictoryBringsWhatTheWindowOfItsChapterShows) {
  net::CSBootyAwardList shown;
  AddRewards(shown, static_cast<uint32_t>(LevelTables().GetChapterCfg(1)->TourBootyID));
  // With an empty window the loop over the rewards would check nothing and the test would pass.
  ASSERT_GT(shown.AwardItemCnt, 0);
  for (const bool isFirst : {true, false}) {
    ASSERT_EQ(Start(1), 0);
    for (int32_t stage = 1; stage <= 3; ++stage) {
      if (stage > 1) Send(MakeRef<net::CSLevelOpenNextStageReq>());
      ASSERT_EQ(End(true), 0);
    }
    const auto result = Last<net::CSNotifyFinChapter>();
    const auto given = Held(*result->BootyAwardList);
    // Looks only for what the window shows, with equal counts; the result may hold more. The key
    // is looked for first because at() throws when it is missing.
    for (const auto& [reward, count] : Held(shown)) {
      EXPECT_TRUE(given.contains(reward) && given.at(reward) == count) << reward.first << " " << reward.second;
    }
    EXPECT_EQ(result->FirstBootyAwardList->AwardItemCnt > 0, isFirst);
  }
}

TEST_F(PagesTest, AnAdvertDoublesAllThatTheResultShows) {
  constexpr uint32_t kExperience = 4;
  for (const int32_t won : {0, 3}) {  // the first victory brings more than others
    SCOPED_TRACE(won);
    ASSERT_EQ(Start(1), 0);
    // One stage is played even for 0 victories, and that one is lost.
    for (int32_t stage = 1; stage <= std::max(won, 1); ++stage) {
      if (stage > 1) Send(MakeRef<net::CSLevelOpenNextStageReq>());
      ASSERT_EQ(End(won != 0), 0);
    }
    const auto result = Last<net::CSNotifyFinChapter>();
    // Both lists are added up by reward, because the advert answers with a single list for the
    // two.
    Holding shown = Held(*result->BootyAwardList);
    for (const auto& [reward, count] : Held(*result->FirstBootyAwardList)) shown[reward] += count;
    // Experience is not doubled: it is missing from the advert's list, and the player's amount
    // stays the same.
    std::erase_if(shown, [](const auto& each) { return each.first.first == int32_t{kExperience}; });
    const uint32_t experience = Player().Money.at(kExperience);
    Say("watchad 8");
    EXPECT_EQ(Held(*Last<net::CSNotifyWatchAd>()->BootyList), shown);
    EXPECT_EQ(Player().Money.at(kExperience), experience);
  }
}

// He who fights and loses, or gives up late, gets a little.
TEST_F(PagesTest, ABattleThatNobodyFoughtBringsNothing) {
  constexpr int32_t kTower = 6001, kResources = 3001, kWorldBoss = 5001;
  struct Case {
    bool isFin;
    uint32_t seconds;
    int32_t strikers;
    bool isFought;
  };
  for (const int32_t chapter : {1, kTower, kResources, kWorldBoss}) {
    // Neither time alone nor a finished battle is enough: 70 seconds without a striker bring
    // nothing, while 40 seconds with one bring something.
    for (const Case& each :
         {Case{false, 3, 0, false}, {true, 70, 0, false}, {false, 61, 1, true}, {true, 40, 1, true}}) {
      SCOPED_TRACE(Format("{0}: {1} {2} {3}", chapter, each.isFin, each.seconds, each.strikers));
      Server.Command("nextday");  // with new attempts
      Wait(1);
      Seconds = each.seconds;
      Strikers = each.strikers;
      ASSERT_EQ(Start(chapter), 0);
      // Taken after Start, so that the price of entering isn't mistaken for a change by the
      // result.
      const auto before = Player().Money;
      ASSERT_EQ(End(false, each.isFin, 100), 0);
      EXPECT_EQ(Last<net::CSNotifyFinChapter>()->BootyAwardList->AwardItemCnt > 0, each.isFought);
      // Money has to stay the same only where nobody fought; elsewhere the reward may change it.
      EXPECT_TRUE(each.isFought || Player().Money == before);
      // Refills the stamina for the next of the sixteen battles.
      Say("addmoney 1 20");
    }
  }
}

// The game counts draws of skills from this number on, and shows what the next ones cost.
TEST_F(PagesTest, WhoHasPaidForOtherSkillsFindsOthersWhereHeGoesOn) {
  constexpr int32_t kTower = 6001;
  Say("addmoney 3 1000");
  const auto stage = [this] { return Last<net::CSLevelNotifyEnterStage>(); };
  const auto drawn = [&] {
    const auto start = stage()->PlayerData[0]->PlayerBattleData->PlayerRunData;
    // An empty list means that no draw has been counted, and its first entry must not be read
    // then.
    return start->FreqLimitCnt > 0 ? start->FreqLimitList[0]->Value : 0;
  };
  ASSERT_EQ(Start(kTower), 0);
  const int32_t seed = stage()->RandSeed;
  EXPECT_EQ(Ask<net::CSGamePlayReRandSkillRes>(MakeRef<net::CSGamePlayReRandSkillReq>()), 0);
  // The newest stage message still shows no draw; the count is seen once he has entered again and
  // goes on.
  EXPECT_EQ(drawn(), 0);
  Enter();
  // Going on twice must not count as drawing: both times there is one draw, and the seed is one
  // higher, not two.
  for (int32_t times = 0; times < 2; ++times) {
    Send(MakeRef<net::CSContinueChapterReq>());
    EXPECT_EQ(drawn(), 1);
    EXPECT_EQ(stage()->RandSeed, seed + 1);
  }
}
}  // namespace
}  // namespace stand_in
