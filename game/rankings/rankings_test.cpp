/*
 * Drives the rankings' net and data managers through a scripted connection, without a real server.
 * The Tell helpers build server messages and feed them in, the handlers registered in SetUp pass
 * them on, and the tests read the outcome from PlayerRankData. Two tests move the line's status or
 * the clock by hand to see when unanswered requests are sent again. Mine refers to the shared
 * instance, so what a test tells stays there until something replaces or clears it.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "base/number.h"
#include "config/rows/ranking.h"
#include "config/tables/test_tables.h"
#include "core/time/game_time.h"
#include "game/event/IPlayerRankUI.h"
#include "game/event/game_event.h"
#include "game/net/owed_answers.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/rankings/player_rank_data_mgr.h"
#include "game/rankings/player_rank_net_mgr.h"
#include "proto/rank.h"
#include "proto/rank_like.h"
#include "proto/result.h"
#include "proto/role.h"

namespace {
using enum net::CSRankIDCommonList;
constexpr int32_t kLevel = ToInt(RANKID_ROLE_LEVEL);
constexpr int32_t kTeams = ToInt(RANKID_TEAM_HELL_DAILY);
constexpr int32_t kSpending = ToInt(RANKID_CROSS_CONSUME);

// One place of a ranking: one role, two for a team, or none for a place without players. Value
// goes to SpecParam[0], which the spending test uses as the amount spent.
struct Listed {
  std::vector<uint64_t> Roles;
  uint64_t Value = 0;
};
// Places from Best to Worst, both included. Best is the smaller number but goes into MaxRank, and
// Worst into MinRank: {4, 10} is MaxRank 4 and MinRank 10.
struct Band {
  int32_t Best, Worst, MinValue, MailType = 1;
};
using Pair = PlayerRankDataMgr::RoleIds;

struct Rankings : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    Tables.Add<ResDef::RankConfig>("RankID\tMaxRecord\tMaxShow\n202\t100\t50\n501\t100\t100\n");
    PlayerRankNetMgr::Instance().Init();
    GameEvent::AddListener<&Rankings::OnChange>(IPlayerRankUI_Event::OnPlayerRankChanged, this);
  }
  // Notes how many spending places exist at the moment of the event, which shows whether they were
  // built before the windows were told.
  void OnChange() { PlacesWhenTold = Mine.ConsumptionRank().GetPlayerCostRankList().Count(); }

  void TellRanking(int32_t id, const std::vector<Listed>& places, int32_t own = 0) {
    // Asked first, so that the reply below has a request to answer.
    AskForRanking(id);
    auto reply = MakeRef<net::CSGetRankRes>();
    reply->RankID = id;
    reply->SelfRanking = own;
    for (const Listed& place : places) {
      // The count is read as the index and then raised, so RankCnt ends as the number of filled
      // rows.
      net::CSPlayerRankData& row = *reply->RankList[static_cast<size_t>(reply->RankCnt++)];
      for (uint64_t role : place.Roles) row.BaseShowData[static_cast<size_t>(row.BaseShowCnt++)]->RoleID = role;
      row.SpecParamCnt = 1;
      row.SpecParam[0] = place.Value;
    }
    Server.Reply(reply);
  }
  void TellLikes(int32_t id, bool isAll, std::vector<std::pair<Pair, uint32_t>> likes) {
    auto notify = MakeRef<net::CSNotifyRankLikeData>();
    notify->RankTypeID = id;
    notify->IsAll = isAll;
    for (const auto& [roles, count] : likes) {
      net::CSRankLikeEntry& entry = *notify->LikeList[static_cast<size_t>(notify->LikeCnt++)];
      // Both slots count even for a single player, whose second slot is 0, just as SetRankLikeReq
      // sends them.
      entry.RoleCnt = 2;
      for (size_t i : {0u, 1u}) entry.RoleIDList[i] = roles[i];
      entry.Like = count;
    }
    Server.Receive(notify);
  }
  void TellToday(int32_t left, int32_t id, std::vector<Pair> given) {
    auto notify = MakeRef<net::CSNotifyRankLikePlayerData>();
    notify->TodayLikeRemain = left;
    for (const Pair& roles : given) {
      net::CSRankLikeRecordEntry& record = *notify->DataList[static_cast<size_t>(notify->DataCnt++)];
      record.RankTypeID = id;
      record.RoleCnt = 2;
      for (size_t i : {0u, 1u}) record.RoleIDList[i] = roles[i];
    }
    Server.Receive(notify);
  }
  void TellBands(int32_t id, std::vector<Band> bands) {
    auto notify = MakeRef<net::CSNotifyRankCfg>();
    for (const Band& band : bands) {
      net::CSRankBootyCfgEntry& row = *notify->RankBootyCfgList[static_cast<size_t>(notify->RankBootyCfgCnt++)];
      row.RankID = id;
      row.MailType = band.MailType;
      row.MaxRank = band.Best;
      row.MinRank = band.Worst;
      row.MinValue = band.MinValue;
    }
    Server.Receive(notify);
  }
  // The players on the places of the spending ranking; 0: nobody.
  std::vector<uint64_t> Spenders() {
    std::vector<uint64_t> roles;
    for (const CostRankData& place : Mine.ConsumptionRank().GetPlayerCostRankList()) {
      roles.push_back(place.playerData ? place.playerData->BaseShowData[0]->RoleID : 0);
    }
    return roles;
  }

  TestTables Tables;
  ScriptedConnection Server;
  PlayerRankDataMgr& Mine = PlayerRankData();
  int32_t PlacesWhenTold = -1;
};
}  // namespace

TEST_F(Rankings, EachRankingKeepsItsOwnPlayersWhateverComesLater) {
  EXPECT_FALSE(GetRanking(kLevel));
  TellRanking(kLevel, {{{7}, 30}, {{8}, 20}}, 2);
  TellRanking(kTeams, {{{1, 2}}});
  ASSERT_TRUE(GetRanking(kLevel));
  EXPECT_EQ(GetRanking(kLevel)->Players.Count(), 2);
  EXPECT_EQ(GetRanking(kLevel)->SelfRanking, 2);
  EXPECT_EQ(GetRanking(kLevel)->Self->SpecParamCnt, 1);  // a value, though the server told none
  EXPECT_EQ(Mine.CurrRankType, kTeams);
  Mine.OnRoleLogout();
  EXPECT_FALSE(GetRanking(kLevel));
}

TEST_F(Rankings, WhatGotNoAnswerIsAskedForOnceTheLineIsBack) {
  const auto loseLine = [] {
    GameClient::Instance().SetStatus(GameClientStatus::StatusClose);
    OwedAnswers::Instance().OnUpdate();
  };
  const auto comeBack = [] {
    GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
    OwedAnswers::Instance().OnUpdate();
  };
  loseLine();
  AskForRanking(kLevel);
  AskForRanking(kLevel);
  // This update with the line down comes after the asks. By then the ranking must count as
  // missing, though nothing could be sent yet.
  loseLine();
  EXPECT_TRUE(PlayerRankNetMgr::Instance().IsMissing(kLevel));
  comeBack();
  // Two asks for the same ranking while the line was down make one request.
  ASSERT_EQ(Server.Sent.size(), 1u);
  EXPECT_EQ(Server.Last<net::CSGetRankReq>()->RankID, kLevel);
  loseLine();
  comeBack();
  EXPECT_EQ(Server.Sent.size(), 2u) << "the line breaks before the answer";
  auto reply = MakeRef<net::CSGetRankRes>();
  reply->RankID = kLevel;
  Server.Reply(reply);
  EXPECT_FALSE(PlayerRankNetMgr::Instance().IsMissing(kLevel));
  EXPECT_TRUE(GetRanking(kLevel));
  // Nothing is owed after the answer, so another break of the line must leave the count at 2.
  loseLine();
  comeBack();
  EXPECT_EQ(Server.Sent.size(), 2u);
}

TEST_F(Rankings, HoweverOftenItIsOpenedASilentServerIsAskedLessAndLess) {
  const auto askedInTenSeconds = [this] {
    // Clearing first leaves out whatever AskForRanking sent at once, so only repeats are counted.
    // The clock then jumps just past the timeout, and 30 updates give a request that is repeated
    // too eagerly the chance to show up. Other messages are dropped from the count.
    Server.Sent.clear();
    GameTime::unscaledTime += GameClient::Instance().MsgTimeout() + 0.5f;
    for (int32_t i = 0; i < 30; ++i) GameClient::Instance().OnUpdate();
    std::erase_if(Server.Sent, [](const auto& each) { return each->Head->Cmd != net::CSGetRankReq::kCommand; });
    return Server.Sent.size();
  };
  for (int32_t i = 0; i < 5; ++i) AskForRanking(kLevel);
  EXPECT_EQ(askedInTenSeconds(), 1u);
  EXPECT_TRUE(PlayerRankNetMgr::Instance().IsMissing(kLevel));
  // One repeat in the first span, none in the second and one in the third: the wait has grown
  // longer than a single timeout.
  EXPECT_EQ(askedInTenSeconds(), 0u);
  ASSERT_EQ(askedInTenSeconds(), 1u);
  auto reply = MakeRef<net::CSGetRankRes>();
  reply->RankID = kLevel;
  Server.Reply(reply);
  EXPECT_EQ(askedInTenSeconds(), 0u);
}

TEST_F(Rankings, LikesAreAddedReplacedOrToldAnew) {
  TellLikes(kLevel, false, {{{7, 0}, 3}, {{8, 0}, 1}});
  // Without IsAll the notice is merged: 7 keeps its 3 likes, 8 goes from 1 to 2, not to 3, and 9
  // is added.
  TellLikes(kLevel, false, {{{8, 0}, 2}, {{9, 0}, 5}});
  EXPECT_EQ(Mine.GetRankLikeEntry(kLevel, 7)->Like, 3u);
  EXPECT_EQ(Mine.GetRankLikeEntry(kLevel, 8)->Like, 2u);
  EXPECT_EQ(Mine.GetRankLikeEntry(kLevel, 9)->Like, 5u);
  // With IsAll the list of this ranking is replaced, so 7 is gone.
  TellLikes(kLevel, true, {{{9, 0}, 6}});
  EXPECT_FALSE(Mine.GetRankLikeEntry(kLevel, 7));
  EXPECT_FALSE(Mine.GetRankLikeEntry(kTeams, 9));

  TellLikes(kTeams, true, {{{1, 2}, 4}});
  EXPECT_EQ(Mine.GetRankLikeEntry(kTeams, Pair{2, 1})->Like, 4u);
  // One shared player isn't enough; both of the pair must match, in whichever order.
  EXPECT_FALSE(Mine.GetRankLikeEntry(kTeams, Pair{2, 3}));
}

TEST_F(Rankings, TheDotIsLitWhileSomebodyCouldGetALike) {
  constexpr uint64_t kMe = 50;
  SetCurPlayer(MakeRef<PlayerData>());
  CurPlayer()->roleid = kMe;
  // The dot needs a like left today and a place with a button whose players are neither missing,
  // liked already nor the player himself. For levels the first three places have a button, so an
  // unliked fourth place leaves it dark. For teams only the first pair counts: with {1, 2} liked
  // as {2, 1} the dot is dark although {3, 4} is not liked, and a team of one can't be liked.
  const struct {
    int32_t Id;
    std::vector<Listed> Places;
    int32_t Left;
    std::vector<Pair> Given;
    bool IsLit;
  } cases[] = {{kLevel, {}, 3, {}, false},
               {kLevel, {{{7}}}, 0, {}, false},
               {kLevel, {{{7}}, {{8}}, {{9}}, {{10}}}, 2, {{7, 0}}, true},
               {kLevel, {{{7}}, {{8}}, {{9}}}, 1, {{7, 0}, {8, 0}}, true},
               {kLevel, {{{7}}, {{8}}}, 1, {{7, 0}, {8, 0}}, false},
               {kLevel, {{{}}, {{8}}}, 1, {{8, 0}}, false},  // nobody to like
               {kLevel, {{{kMe}}, {{8}}}, 1, {{8, 0}}, false},
               {kLevel, {{{7}}, {{8}}, {{9}}, {{10}}}, 1, {{7, 0}, {8, 0}, {9, 0}}, false},  // without a button
               {kTeams, {{{1, 2}}, {{3, 4}}}, 1, {{3, 4}}, true},
               {kTeams, {{{1, 2}}, {{3, 4}}}, 1, {{2, 1}}, false},
               {kTeams, {{{1}}}, 1, {}, false}};
  for (const auto& each : cases) {
    TellRanking(each.Id, each.Places);
    TellToday(each.Left, each.Id, each.Given);
    // The pointer difference prints the index of the failing case.
    EXPECT_EQ(Mine.CheckRankRedPoint(each.Id), each.IsLit) << &each - cases;
    EXPECT_FALSE(Mine.CheckRankRedPoint(ToInt(RANKID_NOMAL_CHAPTER))) << "no button is lit by another's ranking";
  }
}

TEST_F(Rankings, APlaceWinsWhatItsBandWins) {
  TellBands(kLevel, {{1, 1, 0}, {2, 3, 0}, {4, 10, 0}, {1, 5, 0, 2}});
  // Place 5 lies in two bands, and the mail type decides: type 1 finds 4 to 10, type 2 finds 1 to
  // 5. Place 11 is beyond both, and without a type all four rows are listed.
  EXPECT_EQ(Mine.GetRankBootyCfg(kLevel, 5, 1)->MinRank, 10);
  EXPECT_EQ(Mine.GetRankBootyCfg(kLevel, 5, 2)->MinRank, 5);
  EXPECT_FALSE(Mine.GetRankBootyCfg(kLevel, 11));
  EXPECT_EQ(Mine.GetRankBootyCfgs(kLevel).Count(), 4);
  EXPECT_TRUE(Mine.GetRankBootyCfgs(kTeams).empty());
}

TEST_F(Rankings, RewardedStepsAreKeptForEachRanking) {
  const auto tell = [&](int32_t id, std::vector<int32_t> steps) {
    auto notify = MakeRef<net::CSNotifyRankProgressAwardData>();
    notify->RankID = id;
    notify->AwardCnt = static_cast<int32_t>(steps.size());
    for (size_t i = 0; i < steps.size(); ++i) notify->AwardList[i]->Progress = steps[i];
    Server.Receive(notify);
  };
  tell(kLevel, {10});
  tell(kTeams, {5});
  // Replaces the first notice for this ranking and leaves the other ranking's steps alone.
  tell(kLevel, {10, 20});
  EXPECT_EQ(Mine.GetRankProgressAwardData(kLevel)->AwardCnt, 2);
  EXPECT_EQ(Mine.GetRankProgressAwardData(kTeams)->AwardList[0]->Progress, 5);
  EXPECT_FALSE(Mine.GetRankProgressAwardData(kSpending));
  Mine.OnRoleLogout();
  EXPECT_FALSE(Mine.GetRankProgressAwardData(kLevel)) << "the next player has steps of his own";
}

TEST_F(Rankings, WhoSpentTooLittleStandsOnALaterPlace) {
  TellBands(kSpending, {{1, 1, 5000}, {2, 3, 3000}, {4, 10, 1000}});
  // Player 7 spent 4000, short of the 5000 for place 1, and moves to place 2. Player 8 takes place
  // 3 with 3500. Player 9 has 2000, short of 3000, and lands on place 4. Player 10 has 900, less
  // than the last band's 1000, and gets no place.
  TellRanking(kSpending, {{{7}, 4000}, {{8}, 3500}, {{9}, 2000}, {{10}, 900}});
  // Ten is the worst place of the last band, and the list was complete when the event came.
  EXPECT_EQ(PlacesWhenTold, 10);
  EXPECT_EQ(Spenders(), (std::vector<uint64_t>{0, 7, 8, 9, 0, 0, 0, 0, 0, 0}));
  EXPECT_EQ(Mine.ConsumptionRank().GetPlayerCostRankDataByRank(3)->lowCost, 3000);
  EXPECT_FALSE(Mine.ConsumptionRank().GetPlayerCostRankDataByRank(11));

  // New bands rebuild the places from the ranking already held. The list stops at 10000 places
  // instead of growing to two billion, and a band that ends before it begins must do no harm.
  // Everybody has spent at least 1 now, so players 7 to 10 take places 1 to 4, and index 3 holds
  // player 10.
  TellBands(kSpending, {{1, 2000000000, 1}, {5, 1, 1}});  // bands come late, and too many
  EXPECT_EQ(Spenders().size(), 10000u);
  EXPECT_EQ(Spenders()[3], 10u);
}
