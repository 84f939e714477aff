// What the pages answer to players who are too late, too quick, or who try it twice.
#include <gtest/gtest.h>
#include <sys/socket.h>

#include "base/console.h"
#include "base/format.h"
#include "config/rows/chapter.h"
#include "config/rows/goods.h"
#include "config/rows/param.h"
#include "game/tables/item_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/advert.h"
#include "proto/battle_check.h"
#include "proto/battle_pass.h"
#include "proto/battle_player.h"
#include "proto/battle_request.h"
#include "proto/battle_run.h"
#include "proto/battle_start.h"
#include "proto/carnival.h"
#include "proto/chain_gift.h"
#include "proto/chapter_result.h"
#include "proto/chapter_run.h"
#include "proto/duel.h"
#include "proto/festival_mission.h"
#include "proto/festival_pass.h"
#include "proto/floating_cups.h"
#include "proto/friend.h"
#include "proto/game_play.h"
#include "proto/game_play_notify.h"
#include "proto/grow_fund.h"
#include "proto/item.h"
#include "proto/league_manage.h"
#include "proto/league_member.h"
#include "proto/level.h"
#include "proto/limited_gift.h"
#include "proto/login.h"
#include "proto/login_activity.h"
#include "proto/mail.h"
#include "proto/peak_draw.h"
#include "proto/plant.h"
#include "proto/plant_box.h"
#include "proto/rank.h"
#include "proto/recharge.h"
#include "proto/result.h"
#include "proto/role.h"
#include "proto/role_data.h"
#include "proto/shop.h"
#include "proto/spring_nien.h"
#include "proto/team_room.h"
#include "proto/tour.h"
#include "proto/wishing_well.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/chapters.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/other_players.h"

namespace stand_in {
namespace {
constexpr const char* kKey = "any";
constexpr uint32_t kUin = 7;
constexpr uint64_t kRole = 701, kMoss = 15002;

// A player without a game: he sends what a test wants him to send, and keeps what he was told last.
struct PagesTest : testing::Test {
  void SetUp() override {
    console::SetPrinting(false);
    Server.Command("settime 2026-12-16 12:00:00");  // a Wednesday: no day or week begins by itself
    Enter();
  }
  void Enter() {
    Connect(false);
    Send(2005, Out().U64(kRole).Done());
  }
  // Over a new line, and whether he comes back after a lost one.
  void Connect(bool returns) {
    int ends[2];  // what goes in at one is at the other at once; over a port it may be late on a busy machine
    ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, ends), 0);
    m_wire = Line(ends[0]);
    Server.LetIn(Line(ends[1]));
    m_sending = Frames(kKey);
    m_simpleKey = 0;
    m_arrived.clear();
    LogIn(returns);
  }
  void LogOut() { Send(2007, {}); }
  void CreateRole() { Send(2003, Out().U32(1).U8(1).U8(1).Text("Fern").Done()); }
  void LogIn(bool returns) { Send(2001, Out().U32(kUin).U32(0).U32(0).Text("").Text("").U8(returns).Done()); }
  bool IsThere() const { return Server.Players() == 1; }
  void Wait(double seconds) {
    for (; seconds > 0; seconds -= 0.5) {
      m_seconds += 0.5;
      Serve();
    }
  }
  // What a tester writes.
  void Say(const std::string& line) { Send(2012, Out().Text(line).Done()); }

  template <class Request>
  void Send(const Ref<Request>& request) {
    Send(Request::kCommand, Packed(*request));
  }
  template <class Reply, class Request>
  int32_t Ask(const Ref<Request>& request) {
    Send(request);
    const auto reply = Last<Reply>();
    return reply ? reply->Result->Ret : -1;
  }
  template <class T>
  Ref<T> Last() const {
    const auto found = std::ranges::find(Told.rbegin(), Told.rend(), uint16_t{T::kCommand}, &Packet::Cmd);
    return found == Told.rend() ? nullptr : Unpacked<T>(*found);
  }
  template <class T>
  int64_t Count() const {
    return std::ranges::count(Told, uint16_t{T::kCommand}, &Packet::Cmd);
  }

  int32_t Start(int32_t chapter, uint64_t opponent = 0, bool isBegin = true) {
    const auto request = MakeRef<net::CSStartChapterReq>();
    request->Chapter->ChapterID = chapter;
    request->IsBegin = isBegin;
    request->TargetRoleID = opponent;
    return Ask<net::CSStartChapterRes>(request);
  }
  // The stage that he was sent last.
  int32_t End(bool isWin, bool isFin = true, int64_t damage = 0, Ref<net::CSBattlePlayerRunData> own = {}) {
    const auto stage = Last<net::CSLevelNotifyEnterStage>();
    const auto request = MakeRef<net::CSLevelFinStageReq>();
    request->IsFin = isFin;
    net::CSLevelFinStageClientData& data = *request->ClientData;
    data.BattleVersion = kBattleVersion;
    data.StartParam->LevelID = stage->LevelID;
    data.StartParam->RandomSeed = stage->RandSeed;
    data.StartParam->Fps = 30;
    data.InputData->DataSize = 1;
    data.PlayerRunCheckData->IsWin = isWin;
    data.PlayerRunCheckData->PlayerCount = 1;
    if (own) data.PlayerRunCheckData->PlayerRunData.Set(0, own);
    data.PlayerRunCheckData->PlayerRunData[0]->RoleID = kRole;
    data.PlayerRunCheckData->PlayerRunData[0]->TotalDamage = damage;
    data.PlayerRunCheckData->PlayerRunData[0]->VisualWave = Waves;
    return Ask<net::CSLevelFinStageRes>(request);
  }
  int32_t Waves = 0;  // that he has passed then
  Ref<net::CSGetRankRes> Rank(int32_t ranking) {
    const auto request = MakeRef<net::CSGetRankReq>();
    request->RankID = ranking;
    request->TopCnt = 100;
    Send(request);
    return Last<net::CSGetRankRes>();
  }
  const GameServer::Role& Player() const { return *Server.PlayerWith(kRole); }

  double m_seconds = 0;
  GameServer Server{{.PacketKey = kKey, .Seconds = [this] { return m_seconds; }}};
  std::vector<Packet> Told;

 private:
  void Send(uint16_t cmd, std::string body) {
    std::string frame = m_sending.Wrap({cmd, ++m_echo, std::move(body)});
    m_wire.Write(frame);
    Serve();
  }
  void Serve() {
    size_t before;
    do {  // not all may fit at once
      before = m_arrived.size();
      Server.Update();
      m_wire.Read(m_arrived);
    } while (m_arrived.size() != before);
    constexpr size_t kHead = 6;
    while (m_arrived.size() > kHead && m_arrived.size() >= In(std::string_view(m_arrived).substr(2)).U32()) {
      Told.push_back(TakeFrame());
    }
  }
  // As the game reads it: the first answer brings the key of all others.
  Packet TakeFrame() {
    if (m_simpleKey == 0) {
      Packet login = *Frames(kKey).TakeFrom(m_arrived);
      constexpr size_t kBeforeKey = 31;
      m_simpleKey = In(std::string_view(login.Body).substr(kBeforeKey)).U32();
      return login;
    }
    In head(m_arrived);
    head.U16();
    const size_t size = head.U32();
    std::string bytes = m_arrived.substr(6, size - 6);
    m_arrived.erase(0, size);
    for (size_t i = 0; i < bytes.size(); ++i) bytes[i] ^= static_cast<char>(m_simpleKey >> (24 - i % 4 * 8));
    In in(bytes);
    in.U32();
    in.U16();
    const bool isShort = in.U16() == 0x3244;
    Packet packet;
    packet.Cmd = in.U16();
    const size_t length = in.U32() - (isShort ? 10 : 18);
    in.U16();
    if (!isShort) in.U64();
    packet.Body = in.Rest().substr(0, length);
    return packet;
  }

  Line m_wire{-1};
  Frames m_sending{kKey};
  std::string m_arrived;
  uint32_t m_simpleKey = 0, m_echo = 0;
};

// --- rooms for two

struct TeamsTest : PagesTest {
  void SetUp() override {
    PagesTest::SetUp();
    Say("chapter 2");
    Say("addmoney 1 100");
  }
  void FollowMoss() {
    Say("invites");
    const auto invitation = Last<net::CSNotifyInviteBattle>();
    ASSERT_TRUE(invitation);
    const auto request = MakeRef<net::CSAccpetInviteBattleReq>();
    request->RoleID = kMoss;
    request->Chapter->ChapterID = invitation->Chapter->ChapterID;
    Send(request);
  }
  int32_t GetReady() {
    const auto request = MakeRef<net::CSBattlePrepareReq>();
    request->IsPrepare = 1;
    return Ask<net::CSBattlePrepareRes>(request);
  }
  uint32_t Stamina() const { return Player().Money.at(kStamina); }
};

TEST_F(TeamsTest, AGuestWhoIsReadyFightsOnce) {
  FollowMoss();
  const uint32_t before = Stamina();
  EXPECT_EQ(GetReady(), 0);
  EXPECT_EQ(GetReady(), 0);
  Send(MakeRef<net::CSUrgeBattleStartReq>());
  EXPECT_EQ(Count<net::CSLevelNotifyEnterStage>(), 1);
  const uint32_t price = before - Stamina();
  EXPECT_GT(price, 0u);
  Wait(10);
  EXPECT_EQ(Count<net::CSLevelNotifyEnterStage>(), 1);
  EXPECT_EQ(Stamina(), before - price);
}

TEST_F(TeamsTest, AnotherBattleEndsHisBeingReady) {
  FollowMoss();
  GetReady();
  EXPECT_EQ(Start(1), 0);
  Wait(10);
  EXPECT_EQ(Count<net::CSLevelNotifyEnterStage>(), 1);
}

TEST_F(TeamsTest, AGuestWithoutStaminaIsNotReady) {
  FollowMoss();
  Say("addmoney 1 " + std::to_string(0u - Stamina()));
  EXPECT_GT(GetReady(), 0);
  Wait(10);
  EXPECT_EQ(Count<net::CSLevelNotifyEnterStage>(), 0);
}

TEST_F(TeamsTest, NobodyComesIntoARoomThatIsGone) {
  for (bool isDisbanded : {false, true}) {
    Send(MakeRef<net::CSSendTeamCardReq>());
    if (isDisbanded) Send(MakeRef<net::CSLeaveBattleTeamReq>());
    Wait(5);
    EXPECT_EQ(Player().Team != nullptr, !isDisbanded);
    Send(MakeRef<net::CSLeaveBattleTeamReq>());
  }
}

TEST_F(TeamsTest, WhoHasNotSeenTheirBattleIsToldOfIt) {
  FollowMoss();
  GetReady();
  Wait(10);
  ASSERT_EQ(Count<net::CSLevelNotifyEnterStage>(), 1);
  Connect(true);
  EXPECT_EQ(Count<net::CSNotifyUnFinishLevelData>(), 1);
  EXPECT_EQ(Ask<net::CSContinueChapterRes>(MakeRef<net::CSContinueChapterReq>()), 0);
  EXPECT_EQ(Count<net::CSLevelNotifyEnterStage>(), 2);
}

TEST_F(TeamsTest, TheRankingNamesWithWhomHeGotSoFar) {
  constexpr int32_t kThisWeek = 216, kEndless = 10001;
  constexpr uint64_t kClover = 15006;
  const auto partner = [this] { return Rank(kThisWeek)->SelfRankData->BaseShowData[1]->RoleID; };
  Say("additem 3830 9");
  for (auto [role, waves] : {std::pair{kClover, 9}, {kMoss, 3}}) {
    Say("partner " + std::to_string(role) + " " + std::to_string(kEndless));
    ASSERT_EQ(Start(kEndless), 0);
    Waves = waves;
    ASSERT_EQ(End(true), 0);
    EXPECT_EQ(partner(), kClover);
  }
  for (int32_t day = 0; day < 7; ++day) Say("nextday");
  EXPECT_EQ(Rank(kThisWeek)->SelfRanking, 0) << "another week";
}

// --- leagues

TEST_F(PagesTest, WhoIsInALeagueMayNotApply) {
  const auto apply = MakeRef<net::CSLeagueApplyReq>();
  apply->LeagueID = 102;
  Say("league 4");
  EXPECT_GT(Ask<net::CSLeagueApplyRes>(apply), 0);
  EXPECT_GT(Ask<net::CSLeagueRandEnterRes>(MakeRef<net::CSLeagueRandEnterReq>()), 0);
  EXPECT_TRUE(IsThere());
}

TEST_F(PagesTest, CardsOfMembersTellTheirLeague) {
  Say("league 4");
  for (uint64_t role : {kFirstMember, kRole}) {
    const auto asked = MakeRef<net::CSRoleDetailReq>();
    asked->RoleID = role;
    Send(asked);
    const auto card = Last<net::CSRoleDetailRes>()->RoleData->BaseData;
    EXPECT_EQ(card->RoleID, role);
    EXPECT_EQ(card->LeagueName, "向日葵花园");
  }
  const auto apply = MakeRef<net::CSFriendApplyReq>();
  apply->ApplyRoleID = kFirstMember;
  Send(apply);
  Wait(12);
  const auto friends = Last<net::CSFriendDataRes>();
  EXPECT_EQ(friends->FriendData[static_cast<size_t>(friends->FriendCnt - 1)]->RoleBaseData->RoleID, kFirstMember);
}

TEST_F(PagesTest, WhoWasKickedEndsHisBattleWithTheBoss) {
  constexpr int32_t kBoss = 11001;
  Say("league 4");
  ASSERT_EQ(Start(kBoss), 0);
  Say("kicked");
  EXPECT_EQ(End(false), 0);
  EXPECT_TRUE(Last<net::CSNotifyFinChapter>());
  EXPECT_GT(Start(kBoss), 0);
  const auto donation = MakeRef<net::CSLeagueBuildReq>();
  donation->BuildID = 1;
  EXPECT_GT(Ask<net::CSLeagueBuildRes>(donation), 0);
  EXPECT_TRUE(IsThere());
}

// --- payments

TEST_F(PagesTest, WhoPaysForWeeksGetsIn) {
  for (int day = 0; day < 25; ++day) {
    Say("charge 6");
    Server.Command("nextday");
  }
  ASSERT_TRUE(IsThere());
  Enter();
  Wait(1);
  EXPECT_TRUE(IsThere());
}

TEST_F(PagesTest, WhoWasAwayGetsWhatHeHasPaidFor) {
  for (bool isForgotten : {false, true}) {
    SCOPED_TRACE(isForgotten);
    const uint32_t before = Player().Money.at(kDiamonds);
    const std::string order = *Server.AskByWeb("https://pay.example/order?uin=7&goodid=11");
    const std::string id(1, order[order.find("OrderID") + 10]);
    Server.Command(isForgotten ? "restart" : "close");
    Wait(1);
    const std::string paid = "https://pay.example/notify?amount=6&app_order_id=" + id;
    EXPECT_EQ(Server.AskByWeb(paid), "ok");
    isForgotten ? Enter() : Connect(true);
    Wait(3);
    Say("level 5");  // whoever is heard hears what he has missed
    EXPECT_EQ(Player().Money.at(kDiamonds), before + 60);
    EXPECT_TRUE(Last<net::CSNotifyKJSucc>());
    Told.clear();
    Server.AskByWeb(paid);
    EXPECT_EQ(Player().Money.at(kDiamonds), before + 60) << "once";
  }
}

// --- duels

struct DuelsTest : PagesTest {
  static constexpr int32_t kDuel = 9001;
  void SetUp() override {
    PagesTest::SetUp();
    Say("addplant 201 1");
    const auto lineUp = MakeRef<net::CSPvpDuelFightHeroReq>();
    lineUp->PlantCnt = 1;
    lineUp->PlantList[0]->ItemID = 201;
    lineUp->PlantList[0]->GridIdx = 17;
    Send(lineUp);
    Offered = Last<net::CSPvpDuelNotifyMatchData>()->MatchList[0]->BaseShowData->RoleID;
  }
  int32_t Used() const { return Last<net::CSNotifyPvpDuelData>()->DailyChallengeCnt; }
  int32_t Score() const { return Last<net::CSNotifyPvpDuelData>()->Score; }
  uint64_t Offered = 0;
};

TEST_F(DuelsTest, WhoMissedTheNewOpponentsHearsOfThem) {
  Send(MakeRef<net::CSPvpDuelRefreshMatchReq>());
  Told.clear();
  EXPECT_GT(Start(kDuel, Offered), 0);
  ASSERT_TRUE(Last<net::CSPvpDuelNotifyMatchData>());
  EXPECT_EQ(Start(kDuel, Last<net::CSPvpDuelNotifyMatchData>()->MatchList[0]->BaseShowData->RoleID), 0);
  EXPECT_TRUE(IsThere());
}

TEST_F(DuelsTest, WhoLeavesOneHasLostIt) {
  const int32_t before = Score();
  ASSERT_EQ(Start(kDuel, Offered), 0);
  Send(MakeRef<net::CSRefuseContinueChapterReq>());
  EXPECT_LT(Score(), before);
  EXPECT_EQ(Used(), 1);
}

TEST_F(DuelsTest, WhoBeginsAnotherOneHasLostIt) {
  const int32_t before = Score();
  const auto matches = Last<net::CSPvpDuelNotifyMatchData>();
  ASSERT_EQ(Start(kDuel, Offered), 0);
  EXPECT_EQ(Start(kDuel, Offered), 0);
  EXPECT_EQ(Score(), before) << "the same one";
  Start(kDuel, matches->MatchList[1]->BaseShowData->RoleID);
  EXPECT_LT(Score(), before);
}

TEST_F(DuelsTest, OneTakesAnAttemptOfTheDayOnWhichItBegan) {
  Server.Command("settime 2040-05-01 04:59:00");
  Wait(1);
  ASSERT_EQ(Start(kDuel, Offered), 0);
  Server.Command("settime 2040-05-01 05:01:00");
  Wait(1);
  EXPECT_EQ(End(false), 0);
  EXPECT_EQ(Used(), 0);
}

TEST_F(DuelsTest, WhoLosesWinsALittle) {
  ASSERT_EQ(Start(kDuel, Offered), 0);
  ASSERT_EQ(End(false), 0);
  const auto result = Last<net::CSNotifyFinChapter>();
  EXPECT_EQ(result->BootyAwardList->AwardItemCnt, 1);
  for (size_t place : {0, 1}) EXPECT_GT(result->PlayerStatDataList[place]->PlayerShowData->Level, 0u);
}

TEST_F(DuelsTest, WhatOneLosesTheOtherWins) {
  ASSERT_EQ(Start(kDuel, Offered), 0);
  ASSERT_EQ(End(false), 0);
  const auto after = Last<net::CSNotifyFinChapter>()->PlayerStatDataList[1]->FinPvpDuelDataEntry;
  EXPECT_GT(after->ChangeScore, 0);
  EXPECT_EQ(Last<net::CSPvpDuelNotifyMatchData>()->MatchList[0]->Score, after->Score);
}

TEST_F(DuelsTest, WhoHasLostAllIsLastOfTheRanking) {
  constexpr int32_t kDuels = 214;
  const int32_t last = Rank(kDuels)->RankCnt;
  for (int i = 0; i < 200; ++i) Say("attacked 0");
  EXPECT_EQ(Rank(kDuels)->SelfRanking, last);
  for (int i = 0; i < 400; ++i) Say("attacked 1");
  EXPECT_EQ(Rank(kDuels)->SelfRanking, 1);
}

// --- bosses

TEST_F(PagesTest, DamageCountsForTheDayOnWhichTheFightBegan) {
  constexpr int32_t kWorldBoss = 5001;
  const auto damage = [this] { return Last<net::CSNotifyWorldBossData>()->DailyTotalDamage; };
  Server.Command("settime 2040-05-01 04:59:00");
  Wait(1);
  ASSERT_EQ(Start(kWorldBoss), 0);
  Server.Command("settime 2040-05-01 05:01:00");
  Wait(1);
  EXPECT_EQ(End(false, true, 700), 0);
  EXPECT_EQ(damage(), 0);
  ASSERT_EQ(Start(kWorldBoss), 0);
  EXPECT_EQ(End(false, true, 50), 0);
  EXPECT_EQ(damage(), 50);
}

TEST_F(PagesTest, NobodyFightsTheBossOfYesterday) {
  const int32_t before = Last<net::CSNotifyCrossWorldBossData>()->ChapterID;
  Say("nextboss");
  EXPECT_GT(Start(before), 0);
  EXPECT_EQ(Start(Last<net::CSNotifyCrossWorldBossData>()->ChapterID), 0);
}

// --- a new day

TEST_F(PagesTest, StaminaCanBeBoughtAgain) {
  const auto bought = [&] { return Last<net::CSNotifyRoleDataDirty>()->RoleData->BaseData->DailyBuyStmaCount; };
  Say("addmoney 3 1000");
  Send(MakeRef<net::CSBuyStmaReq>());
  ASSERT_EQ(bought(), 1);
  Server.Command("nextday");
  Wait(1);
  EXPECT_EQ(bought(), 0);
}

TEST_F(PagesTest, WhatIsLimitedForAWeekComesBackOnMonday) {
  const auto bought = [&](uint8_t shop) {
    const auto request = MakeRef<net::CSGetShopItemReq>();
    request->ShopType = shop;
    Send(request);
    return Last<net::CSGetShopItemRes>()->ShopItemList[0]->BuyCount;
  };
  Say("settime 2026-12-23 12:00:00");  // a Wednesday
  Say("addmoney 22 1000");
  Say("addmoney 20 2000");
  for (int32_t goods : {101, 1401, 1101}) {
    const auto request = MakeRef<net::CSBuyShopItemReq>();
    request->ShopID = goods;
    request->BuyNum = 1;
    ASSERT_EQ(Ask<net::CSBuyShopItemRes>(request), 0);
  }
  Say("settime 2026-12-27 12:00:00");
  Wait(1);
  EXPECT_EQ(bought(1), 0);
  EXPECT_EQ(bought(14), 1);
  Say("settime 2026-12-28 12:00:00");
  Wait(1);
  EXPECT_EQ(bought(14), 0);
  EXPECT_EQ(bought(11), 1) << "he has this decoration for good";
}

TEST_F(PagesTest, ANewDayBeforeMondayLeavesWeeklyShopsAsTheyAre) {
  constexpr uint8_t kEndless = 15;
  const auto first = [&] {
    const auto request = MakeRef<net::CSGetShopItemReq>();
    request->ShopType = kEndless;
    Send(request);
    return Last<net::CSGetShopItemRes>()->ShopItemList[0];
  };
  const uint32_t usual = first()->ShopID;
  Say("watchad 59");
  const uint32_t goods = first()->ShopID;
  ASSERT_NE(goods, usual) << "the advert brings others";
  const auto buy = MakeRef<net::CSBuyShopItemReq>();
  buy->ShopID = static_cast<int32_t>(goods);
  buy->BuyNum = 1;
  Say("addmoney 24 1000");
  ASSERT_EQ(Ask<net::CSBuyShopItemRes>(buy), 0);
  Server.Command("nextday");
  Wait(1);
  EXPECT_EQ(first()->ShopID, goods) << "these are for the whole week";
  EXPECT_EQ(first()->BuyCount, 1);
}

TEST_F(PagesTest, EachOfTenPeakDrawsHappensWhereTheOneBeforeLed) {
  constexpr int32_t kOne = 1, kTen = 10;
  const auto draw = [&](int32_t count) {
    const auto request = MakeRef<net::CSPeakActDrawReq>();
    request->DrawCnt = static_cast<uint32_t>(count);
    EXPECT_EQ(Ask<net::CSPeakActDrawRes>(request), 0);
    return Last<net::CSPeakActDrawRes>();
  };
  Say("addmoney 11 1000");
  for (const char* leadsUp : {"peak 4", "peak 3", "peak 2", "peak 3", "peak 2"}) {
    Say(leadsUp);
    draw(kOne);
  }
  ASSERT_EQ(Last<net::CSNotifyPeakActData>()->FloorCnt, 6u);
  const auto drawn = draw(kTen);
  const int32_t bigPrize = drawn->BootyAwardList->AwardItem[0]->AwardItemID;
  EXPECT_NE(drawn->BootyAwardList->AwardItem[1]->AwardItemID, bigPrize) << "that one led back to the first floor";
  EXPECT_EQ(drawn->AwardNO, 601) << "the game looks for it on the floor where he began";
}

TEST_F(PagesTest, BlessingPointsAboveTheNeededOnesAreKept) {
  constexpr uint32_t kBox = 1, kTicket = 3003;
  const auto points = [&] {
    return Last<net::CSNotifyBuyBoxData>()->BuyBoxDataList[0]->BlessPlantData->BlessValue;
  };
  const auto draw = MakeRef<net::CSBuyPlantBoxReq>();
  draw->BoxID = kBox;
  draw->BuyCnt = 10;
  Say("additem " + std::to_string(kTicket) + " 30");
  for (int i = 0; i < 3; ++i) ASSERT_EQ(Ask<net::CSBuyPlantBoxRes>(draw), 0);
  EXPECT_EQ(points(), 30u);
  const auto bless = MakeRef<net::CSBuyBoxBlessPlantReq>();
  bless->BoxID = kBox;
  bless->PlantID = 111;
  Send(bless);
  const auto take = MakeRef<net::CSBuyBoxAwardBlessPlantReq>();
  take->BoxID = kBox;
  ASSERT_EQ(Ask<net::CSBuyBoxAwardBlessPlantRes>(take), 0);
  EXPECT_EQ(points(), 10u);
}

TEST_F(PagesTest, WhoBuysAllSmallPacksHasEachOfThem) {
  Say("additem 3014 8");
  const auto request = MakeRef<net::CSUseCouponBuyGoodsReq>();
  request->GoodsID = 2106;
  ASSERT_EQ(Ask<net::CSUseCouponBuyGoodsRes>(request), 0);
  const auto bought = Last<net::CSNotifyDailyTehuiActData>();
  std::set<int32_t> packs;
  for (int32_t i = 0; i < bought->DailyTehuiDataCnt; ++i) packs.insert(bought->DailyTehuiDataList[i]->ShopID);
  EXPECT_EQ(packs, (std::set{2103, 2104, 2105, 2106}));
}

// Until then nothing free is offered to a newcomer.
TEST_F(PagesTest, OnTheSecondDayFreeOffersAreThere) {
  const auto packs = [&] { return Last<net::CSNotifyDailyTehuiActConfig>()->DailyTehuiCfgCnt; };
  const auto gifts = [&] { return Last<net::CSNotifyLevelLimitGiftCfg>()->GiftCnt; };
  const auto carnival = [&] { return Last<net::CSNotifyCarnivalSubTaskCfg>()->CfgCnt; };
  Say("tutorial 1");
  CreateRole();
  Enter();
  const int32_t packsAtFirst = packs(), giftsAtFirst = gifts(), carnivalAtFirst = carnival();
  Server.SetTime(Server.Now() + kDay);
  Wait(1);
  EXPECT_EQ(packs(), packsAtFirst + 1);
  EXPECT_EQ(gifts(), giftsAtFirst + 1);
  EXPECT_EQ(carnival(), carnivalAtFirst + 1);
  const auto take = MakeRef<net::CSAwardDailyTehuiActReq>();
  take->ShopID = 2101;
  EXPECT_EQ(Ask<net::CSAwardDailyTehuiActRes>(take), 0);
}

// The window of tours shows what the chapter's row says.
TEST_F(PagesTest, ATourFindsAsMuchGoldAsItsWindowShows) {
  Say("tour 3");
  const Ref<net::CSBootyAwardList> found = Last<net::CSNotifyTourData>()->HangTourBooty;
  uint32_t gold = 0;
  for (int32_t i = 0; i < found->AwardItemCnt; ++i) {
    if (found->AwardItem[i]->AwardItemType == kGold)
      gold += static_cast<uint32_t>(found->AwardItem[i]->AwardItemCnt);
  }
  const int32_t chapter = std::max(Player().Chapters ? Player().Chapters->Chapter : 0, 1);
  const int32_t anHour = LevelCfgMgr::Instance().GetChapterCfg(chapter)->HangDropCurrency[0].Num;
  EXPECT_EQ(gold, static_cast<uint32_t>(3 * anHour));
}

TEST_F(PagesTest, PassesAndOffersBeginAnewWhenTheyEnd) {
  constexpr uint32_t kFirstCharge = 2, kCharges = 6, kPass = 63, kOfAMonth = 119;
  const auto level = [&] {
    uint32_t last = 0;
    for (const Packet& packet : Told) {
      if (packet.Cmd != net::CSNotifyZhanLingData::kCommand) continue;
      const auto told = Unpacked<net::CSNotifyZhanLingData>(packet);
      if (told->ActivityType == int32_t{kPass}) last = told->Level;
    }
    return last;
  };
  Server.Command("calendar 1");
  Say("pass 63 500");
  ASSERT_GT(level(), 1u);
  for (int day = 0; day < 60; ++day) {
    Say("nextday");
    Wait(1);
    for (uint32_t activity : {kFirstCharge, kCharges, kPass, kOfAMonth}) {
      ASSERT_TRUE(Server.IsOpen(activity)) << activity << " after " << day << " days";
    }
  }
  EXPECT_EQ(level(), 1u);
  Send(MakeRef<net::CSMailQueryListReq>());
  const auto mails = Last<net::CSMailQueryListRes>();
  int32_t left = 0;
  for (int32_t i = 0; i < mails->MailCount; ++i) left += mails->MailListData[i]->Title == "体力战令：剩余奖励";
  EXPECT_GT(left, 0) << "what he has reached isn't lost";
}

TEST_F(PagesTest, ANewLevelMakesHimStrongerAtOnce) {
  Say("level 9");
  const auto told = Last<net::CSNotifyRoleDataDirty>()->RoleData;
  EXPECT_EQ(told->BaseData->Level, 9);
  EXPECT_TRUE(told->HaveKvAttrData);
}

TEST_F(PagesTest, HeHearsWhenAWishIsFreeAgain) {
  const auto isFree = [&] { return Last<net::CSNotifyWishingWellData>()->IsFree != 0; };
  Say("turn 2");
  const auto wish = MakeRef<net::CSWishingWellReq>();
  wish->BuyCnt = 1;
  ASSERT_EQ(Ask<net::CSWishingWellRes>(wish), 0);
  EXPECT_FALSE(isFree());
  Server.Command("nextday");
  Wait(1);
  EXPECT_TRUE(isFree());
}

// --- events

TEST_F(PagesTest, TheNextEventBeginsAnew) {
  Say("festival 1");
  Say("passexp 500");
  Say("turn 3");
  Say("additem 3823 9");
  Say("cup 5");
  ASSERT_EQ(Ask<net::CSQuShuiDrawPrizeRes>(MakeRef<net::CSQuShuiDrawPrizeReq>()), 0);
  EXPECT_EQ(Last<net::CSQuShuiDrawPrizeRes>()->CellList[0], 101u);
  const auto level = [this] { return Last<net::CSFestivalZhanLingData>()->Level; };
  const auto drawn = [this] { return Last<net::CSNotifyQuShuiActData>()->DrawPrizeCnt; };
  EXPECT_GT(level(), 1);
  EXPECT_EQ(drawn(), 1);
  Say("festival 0");
  Say("turn 1");
  EXPECT_GT(level(), 1) << "nothing else has begun yet";
  Say("celebrate 1");
  Say("turn 3");
  Wait(1);
  EXPECT_EQ(level(), 1);
  EXPECT_EQ(drawn(), 0);
  EXPECT_EQ(Last<net::CSNotifyGetMoneyTreeData>()->Cnt, 4) << "the game keeps what it isn't told of a tier";
}

TEST_F(PagesTest, TasksOfAFestivalGiveNothingAfterItsEnd) {
  const auto claim = MakeRef<net::CSDrawnFestivalMissionAwardReq>();
  claim->MissionID = 1;  // to come
  Say("festival 1");
  Say("festival 0");
  EXPECT_EQ(Ask<net::CSDrawnFestivalMissionAwardRes>(claim), static_cast<int32_t>(kIsOver));
  Say("festival 1");
  EXPECT_EQ(Ask<net::CSDrawnFestivalMissionAwardRes>(claim), 0);
}

// What was paid for isn't lost, whenever it is paid and wherever he is then.
struct FestivalPassTest : PagesTest {
  static constexpr uint32_t kPass = 2641;
  static constexpr int32_t kPrice = 68;
  void SetUp() override {
    PagesTest::SetUp();
    Say("festival 1 1");
    Say("passexp 500");
  }
  void NextDay() {
    Server.Command("nextday");
    Wait(1);
  }
  std::string Order() {
    const std::string answer =
        *Server.AskByWeb(Format("https://pay.example/order?uin={0}&goodid={1}", kUin, kPass));
    const size_t id = answer.find("OrderID\":\"");
    return id == answer.npos ? answer : answer.substr(id + 10, answer.find('"', id + 10) - id - 10);
  }
  void Pay(const std::string& order) {
    Server.AskByWeb(Format("https://pay.example/notify?app_order_id={0}&amount={1}", order, kPrice));
    Wait(1);
  }
  // One letter after the other: how many diamonds there are, which only the paid column gives.
  std::vector<int32_t> Letters() {
    Send(MakeRef<net::CSMailQueryListReq>());
    const auto mails = Last<net::CSMailQueryListRes>();
    std::vector<int32_t> letters;
    for (int32_t i = 0; i < mails->MailCount; ++i) {
      if (mails->MailListData[i]->Title != "节日战令：剩余奖励") continue;
      const auto request = MakeRef<net::CSMailQueryDetailReq>();
      request->MailID = mails->MailListData[i]->MailID;
      Send(request);
      const Ref<net::CSBootyAwardList> rewards = Last<net::CSMailQueryDetailRes>()->MailData->AttachData;
      int32_t diamonds = 0;
      for (int32_t k = 0; k < rewards->AwardItemCnt; ++k) {
        if (rewards->AwardItem[k]->AwardItemType == int32_t{kDiamonds})
          diamonds += rewards->AwardItem[k]->AwardItemCnt;
      }
      letters.push_back(diamonds);
    }
    return letters;
  }
  bool HasPass() const { return Last<net::CSFestivalZhanLingData>()->BuyZhanlingTime != 0; }
  static constexpr int32_t kAllDiamonds = 130;  // of the five levels that he has reached
};

TEST_F(FestivalPassTest, WhatIsLeftComesByMailOnce) {
  Pay(Order());
  EXPECT_TRUE(HasPass());
  NextDay();
  EXPECT_EQ(Letters(), std::vector{kAllDiamonds});
  const auto claim = MakeRef<net::CSFestivalZhanLingGetAwardReq>();
  claim->IsGetAll = 1;
  EXPECT_EQ(Ask<net::CSFestivalZhanLingGetAwardRes>(claim), static_cast<int32_t>(kNothingDue));
  EXPECT_EQ(Last<net::CSFestivalZhanLingData>()->FestivalZhanLingAwardData->AwardList[4]->IsGetExtraAward, 1);
  NextDay();
  Say("festival 2");
  Enter();
  EXPECT_EQ(Letters().size(), 1u);
}

TEST_F(FestivalPassTest, WhoWasAwayFindsItWhenHeComesBack) {
  Pay(Order());
  LogOut();
  NextDay();
  Server.Command("cobrand 1");
  NextDay();
  Enter();
  EXPECT_EQ(Letters(), std::vector{kAllDiamonds});
  EXPECT_EQ(Last<net::CSFestivalZhanLingData>()->Level, 1) << "another event has its own";
}

TEST_F(FestivalPassTest, WhatWasOrderedInTimeMayBePaidLater) {
  const std::string first = Order();
  NextDay();
  EXPECT_EQ(Letters(), std::vector{0}) << "the free column";
  Pay(first);
  EXPECT_EQ(Letters(), (std::vector{0, kAllDiamonds}));

  Say("festival 2 1");
  Say("passexp 500");
  const std::string second = Order();
  NextDay();
  Say("festival 1 1");
  Wait(1);
  Pay(second);
  EXPECT_EQ(Letters(), (std::vector{0, kAllDiamonds, 0, kAllDiamonds}));
  EXPECT_FALSE(HasPass()) << "that of the next festival";
}

TEST_F(FestivalPassTest, WhatWasPaidWhileHeWasAwayBelongsToItsFestival) {
  const std::string order = Order();
  LogOut();
  NextDay();
  Pay(order);
  Server.Command("festival 2");
  NextDay();
  Enter();
  Wait(10);
  EXPECT_EQ(Letters(), (std::vector{0, kAllDiamonds}));
  EXPECT_FALSE(HasPass()) << "that of the next festival";
}

TEST_F(FestivalPassTest, NobodyBuysItAfterTheEnd) {
  Say("additem 3014 100");
  Say("addmoney 3 1000");
  NextDay();
  const auto check = MakeRef<net::CSKJCheckReq>();
  check->GoodId = kPass;
  EXPECT_EQ(Ask<net::CSKJCheckRes>(check), static_cast<int32_t>(kIsOver));
  const auto coupon = MakeRef<net::CSUseCouponBuyGoodsReq>();
  coupon->GoodsID = kPass;
  EXPECT_EQ(Ask<net::CSUseCouponBuyGoodsRes>(coupon), static_cast<int32_t>(kIsOver));
  const auto levels = MakeRef<net::CSFestivalZhanLingBuyLevelReq>();
  levels->TargetLevel = 9;
  EXPECT_EQ(Ask<net::CSFestivalZhanLingBuyLevelRes>(levels), static_cast<int32_t>(kIsOver));
  EXPECT_TRUE(Order().starts_with(R"({"ret":)")) << "no order";
  EXPECT_FALSE(HasPass());
}

TEST_F(PagesTest, ShopsOfEventsSellNothingAfterTheirEnd) {
  constexpr int32_t kShop = 200;
  Say("cobrand 1 1");
  Say("addmoney 2 10000");
  const auto goods = MakeRef<net::CSActivityShopBuyReq>();
  goods->ActivityType = kShop;
  goods->GoodID = 5;
  goods->BuyCnt = 1;
  EXPECT_EQ(Ask<net::CSActivityShopBuyRes>(goods), 0);
  Server.Command("nextday");
  EXPECT_EQ(Ask<net::CSActivityShopBuyRes>(goods), static_cast<int32_t>(kIsOver));
}

// Each comes once, when its week or its event is over.
TEST_F(PagesTest, WhatHeHasPaidForAndNotClaimedIsntLost) {
  constexpr uint32_t kDaysOfNewPlants = 2501;
  const auto letters = [&](const char* title) {
    Send(MakeRef<net::CSMailQueryListReq>());
    const auto mails = Last<net::CSMailQueryListRes>();
    int32_t count = 0;
    for (int32_t i = 0; i < mails->MailCount; ++i) count += mails->MailListData[i]->Title == title;
    return count;
  };
  Say("additem 3014 100");
  const auto coupon = MakeRef<net::CSUseCouponBuyGoodsReq>();
  coupon->GoodsID = kDaysOfNewPlants;
  EXPECT_EQ(Ask<net::CSUseCouponBuyGoodsRes>(coupon), static_cast<int32_t>(kIsOver)) << "they aren't there yet";
  Say("turn 3");
  EXPECT_EQ(Ask<net::CSUseCouponBuyGoodsRes>(coupon), 0);
  Say("turn 1");
  Say("cobrand 1 1");
  Say("charge 30");
  for (int32_t week = 0; week < 2; ++week) {
    for (int32_t day = 0; day < 8; ++day) {
      Server.Command("nextday");
      Wait(1);
    }
    // Days with a charge belong to both events.
    for (const auto& [title, count] : {std::pair("充值与消费：剩余奖励", 1),
                                       {"累计充值：剩余奖励", 1},
                                       {"连续充值：剩余奖励", 2},
                                       {"超级福利：剩余奖励", 1}})
      EXPECT_EQ(letters(title), count) << title;
  }
}

// The great reward comes on the last day; nobody signs days that are still to come.
TEST_F(PagesTest, ACelebrationHasAsManyDaysAsItLasts) {
  constexpr uint32_t kCelebration = 153;
  const auto sign = [this](int32_t day) {
    const auto request = MakeRef<net::CSLoginActSignReq>();
    request->ActivityType = kCelebration;
    request->LoginDay = day;
    return Ask<net::CSLoginActSignRes>(request);
  };
  Server.Command("nextday");
  Say("celebrate 1 2");
  Wait(1);
  EXPECT_EQ(sign(1), 0);
  EXPECT_GT(sign(2), 0);
  Server.Command("nextday");
  Wait(1);
  EXPECT_EQ(sign(2), 0);
  EXPECT_EQ(Last<net::CSLoginActSignRes>()->BootyAwardList->AwardItemCnt, 3);
  Server.Command("nextday");
  Wait(1);
  EXPECT_GT(sign(1), 0) << "it is over";
  EXPECT_TRUE(IsThere());
}

// --- lost lines

// The next stage didn't open for him.
TEST_F(PagesTest, WhoLeavesBetweenTwoStagesGoesOnLater) {
  int32_t counted = 0;
  Server.After(net::CSLevelFinStageReq::kCommand, [&] { ++counted; });
  ASSERT_EQ(Start(1), 0);
  ASSERT_EQ(End(true), 0);
  EXPECT_EQ(End(true), 0) << "the answer is late";
  EXPECT_EQ(counted, 1);
  Enter();
  Send(MakeRef<net::CSContinueChapterReq>());
  EXPECT_EQ(Last<net::CSLevelNotifyEnterStage>()->Stage, 2);
}

// The game counts from there on, and shows what the next ones cost.
TEST_F(PagesTest, WhoHasPaidForOtherSkillsFindsOthersWhereHeGoesOn) {
  constexpr int32_t kTower = 6001;
  Say("addmoney 3 1000");
  const auto stage = [this] { return Last<net::CSLevelNotifyEnterStage>(); };
  const auto drawn = [&] {
    const auto start = stage()->PlayerData[0]->PlayerBattleData->PlayerRunData;
    return start->FreqLimitCnt > 0 ? start->FreqLimitList[0]->Value : 0;
  };
  ASSERT_EQ(Start(kTower), 0);
  const int32_t seed = stage()->RandSeed;
  EXPECT_EQ(Ask<net::CSGamePlayReRandSkillRes>(MakeRef<net::CSGamePlayReRandSkillReq>()), 0);
  EXPECT_EQ(drawn(), 0);
  Enter();
  for (int32_t times = 0; times < 2; ++times) {
    Send(MakeRef<net::CSContinueChapterReq>());
    EXPECT_EQ(drawn(), 1);
    EXPECT_EQ(stage()->RandSeed, seed + 1);
  }
}

TEST_F(PagesTest, WhatHeMissedComesOnceHeIsHeardAgain) {
  Server.CloseAll();
  Server.Update();
  EXPECT_FALSE(IsThere());
  const int64_t before = Count<net::CSNotifyTourData>();
  Server.Command("nextday");
  Server.Update();
  Connect(true);
  EXPECT_EQ(Count<net::CSNotifyTourData>(), before);  // his line may be lost again before he hears anything
  Connect(true);
  const int64_t answers = std::ranges::count(Told, 2002, &Packet::Cmd);
  LogIn(true);  // once more, as the answer is late
  EXPECT_EQ(std::ranges::count(Told, 2002, &Packet::Cmd), answers + 1);
  for (int32_t beat = 0; beat < 2; ++beat) {
    Send(MakeRef<net::CSHeatBeatReq>());
    EXPECT_EQ(Count<net::CSNotifyTourData>(), before + 1);
  }
}

// His data and the notices of the day come again: he may have heard nothing of what he did last.
TEST_F(PagesTest, WhatWentWithTheLineIsToldAgain) {
  const auto bought = [&] { return Last<net::CSNotifyRoleDataDirty>()->RoleData->BaseData->DailyBuyStmaCount; };
  Say("addmoney 3 1000");
  Server.Misbehave(Mischief::Drop, 100);
  Send(MakeRef<net::CSBuyStmaReq>());
  const auto heard = bought();
  ASSERT_EQ(Player().StaminaBought, heard + 1);
  Send(MakeRef<net::CSHeatBeatReq>());  // that was on its way already
  Server.Misbehave(Mischief::None, 0);
  Server.CloseAll();
  Connect(true);
  const int64_t tours = Count<net::CSNotifyTourData>();
  Send(MakeRef<net::CSHeatBeatReq>());
  EXPECT_EQ(bought(), heard + 1);
  EXPECT_EQ(Count<net::CSNotifyTourData>(), tours + 1);
}

TEST_F(PagesTest, WhoMissesAResultHearsItAgainAndIsPaidOnce) {
  constexpr uint32_t kFertiliser = 3001;
  ASSERT_EQ(Start(1), 0);
  ASSERT_EQ(End(false), 0);
  const auto rewards = Packed(*Last<net::CSNotifyFinChapter>());
  const uint32_t owned = Player().Things->Count(kFertiliser);
  EXPECT_EQ(End(false), 0);
  EXPECT_EQ(Last<net::CSLevelFinStageRes>()->IsFinChapter, 1);
  EXPECT_EQ(Count<net::CSNotifyFinChapter>(), 2);
  EXPECT_EQ(Packed(*Last<net::CSNotifyFinChapter>()), rewards);
  EXPECT_EQ(Player().Things->Count(kFertiliser), owned);
}

// --- chapters

// Who is in his battle, which his heartbeats tell, would have to begin the stage anew.
TEST_F(PagesTest, WhoHasNotSeenHisBattleIsToldOfItAndPaysOnce) {
  const auto stamina = [&] { return Player().Money.at(kStamina); };
  const uint32_t before = stamina();
  ASSERT_EQ(Start(1), 0);
  const uint32_t paid = before - stamina();
  EXPECT_GT(paid, 0u);
  Connect(true);
  EXPECT_EQ(Count<net::CSNotifyUnFinishLevelData>(), 1);
  EXPECT_EQ(Start(1), 0);
  EXPECT_EQ(stamina(), before - paid);
  Send(MakeRef<net::CSHeatBeatReq>());
  Connect(true);
  EXPECT_EQ(Count<net::CSNotifyUnFinishLevelData>(), 1);
  EXPECT_EQ(End(false), 0);
  EXPECT_EQ(Start(1), 0);
  EXPECT_EQ(stamina(), before - 2 * paid);
}

TEST_F(PagesTest, OnlyTheFirstVictoryIsRewardedTwice) {
  for (bool isFirst : {true, false}) {
    ASSERT_EQ(Start(1), 0);
    for (int32_t stage = 1; stage <= 3; ++stage) {
      if (stage > 1) Send(MakeRef<net::CSLevelOpenNextStageReq>());
      ASSERT_EQ(End(true), 0);
    }
    const auto result = Last<net::CSNotifyFinChapter>();
    EXPECT_EQ(result->IsFirstPass != 0, isFirst);
    EXPECT_EQ(result->FirstBootyAwardList->AwardItemCnt > 0, isFirst);
  }
}

// "Where do I get this" leads to the chapters and the shop for just what they have.
TEST_F(PagesTest, TheWaysToItemsLeadToWhereTheyAre) {
  using Items = std::set<uint32_t>;
  constexpr uint32_t kChapters = 1, kShop = 2;
  std::map<uint32_t, Items> told;
  for (const auto& item : ItemConfigMgr::Instance().GetGoodsAllConfigs()) {
    for (uint32_t way : item->GetWayID) told[way].insert(item->ItemID);
  }

  Items sold;
  const auto request = MakeRef<net::CSGetShopItemReq>();
  request->ShopType = 1;
  Send(request);
  const auto shop = Last<net::CSGetShopItemRes>();
  for (int32_t i = 0; i < shop->ShopItemCount; ++i) {
    sold.insert(static_cast<uint32_t>(shop->ShopItemList[static_cast<size_t>(i)]->BootyItem->AwardItemID));
  }
  EXPECT_EQ(told[kShop], sold);

  Items won;
  ASSERT_EQ(Start(1), 0);
  ASSERT_EQ(End(false), 0);
  const auto rewards = Last<net::CSNotifyFinChapter>()->BootyAwardList;
  for (int32_t i = 0; i < rewards->AwardItemCnt; ++i) {
    const auto reward = rewards->AwardItem[static_cast<size_t>(i)];
    if (reward->AwardItemType == int32_t{kItem}) won.insert(static_cast<uint32_t>(reward->AwardItemID));
  }
  EXPECT_EQ(told[kChapters], won);
}

TEST_F(PagesTest, TheLastResultOfAClimbShowsWhatAllFloorsHaveBrought) {
  constexpr int32_t kFirstFloor = 6001;
  const auto gold = [](const net::CSBootyAwardList& list) {
    int32_t sum = 0;
    for (int32_t i = 0; i < list.AwardItemCnt; ++i) {
      const auto reward = list.AwardItem[static_cast<size_t>(i)];
      if (reward->AwardItemType == int32_t{kGold}) sum += reward->AwardItemCnt;
    }
    return sum;
  };
  const auto before = static_cast<int32_t>(Player().Money.at(2));
  for (int32_t floor = 0; floor < 3; ++floor) {
    ASSERT_EQ(Start(kFirstFloor + floor, 0, floor == 0), 0);
    ASSERT_EQ(End(floor < 2), 0);
  }
  const auto shown = Last<net::CSNotifyFinChapter>()->ShowBootyList;
  EXPECT_GT(gold(*shown), 0);
  EXPECT_EQ(gold(*shown), static_cast<int32_t>(Player().Money.at(2)) - before);
  ASSERT_EQ(Start(kFirstFloor), 0);
  ASSERT_EQ(End(false), 0);
  EXPECT_EQ(Last<net::CSNotifyFinChapter>()->ShowBootyList->AwardItemCnt, 0) << "another climb";
}

TEST_F(PagesTest, WhoeverIsToldToFightSomewhereFightsThere) {
  constexpr int32_t kWorldBoss = 5001;
  constexpr uint8_t kPlanOfBoss = 2, kPlanOfTower = 5;
  const auto told = [this](uint8_t plan) {
    std::vector<int32_t> plants;
    const auto all = Last<net::CSNotifyFightPlanData>();
    for (uint32_t i = 0; i < all->FightPlanNum; ++i) {
      const auto entry = all->FightPlanList[i];
      for (uint32_t k = 0; entry->Plan == plan && k < entry->PlantCnt; ++k)
        plants.push_back(static_cast<int32_t>(entry->PlantList[k]->PlantID));
    }
    return plants;
  };
  const auto fighting = [this] {
    std::vector<int32_t> plants;
    const auto data =
        Last<net::CSLevelNotifyEnterStage>()->PlayerData[0]->PlayerBattleData->PlayerBaseData->PlantData;
    for (uint32_t i = 0; i < data->PlantCnt; ++i)
      plants.push_back(static_cast<int32_t>(data->PlantList[i]->PlantId));
    return plants;
  };
  EXPECT_FALSE(told(kPlanOfBoss).empty());
  EXPECT_TRUE(told(kPlanOfTower).empty());
  for (bool isChosen : {false, true}) {
    if (isChosen) {
      const auto request = MakeRef<net::CSFightPlanEnterReq>();
      auto plants = told(kPlanOfBoss);
      std::ranges::reverse(plants);
      request->Plan = kPlanOfBoss;
      for (int32_t plant : plants) request->PlantList[request->PlantCnt++] = plant;
      Send(request);
      EXPECT_NE(told(kPlanOfBoss), told(1));
    }
    ASSERT_EQ(Start(kWorldBoss), 0);
    EXPECT_EQ(fighting(), told(kPlanOfBoss));
    End(false);
  }
}

TEST_F(PagesTest, HisPlaceAmongTheChaptersIsByWhatIsPassed) {
  constexpr int32_t kChapters = 201;
  Say("chapter 10 2");
  const auto ranking = Rank(kChapters);
  EXPECT_EQ(ranking->SelfRankData->SpecParam[0], 10u);
  EXPECT_EQ(ranking->SelfRankData->SpecParam[1], 2u);
  for (int32_t i = 1; i < ranking->RankCnt; ++i) {
    const auto better = ranking->RankList[static_cast<size_t>(i - 1)],
               row = ranking->RankList[static_cast<size_t>(i)];
    EXPECT_GE(std::pair(better->SpecParam[0], better->SpecParam[1]),
              std::pair(row->SpecParam[0], row->SpecParam[1]));
  }
}

TEST_F(PagesTest, PlantsThatDidNothingAreKept) {
  const auto kept = [&] { return Last<net::CSLevelNotifyEnterStage>()->PlayerData[0]->PlayerBattleData; };
  const_cast<GameServer::Role&>(Player()).KeptPlants = {{1, 101, 3}};
  for (int64_t damage : {0, 5, 0}) {
    ASSERT_EQ(Start(1), 0);
    EXPECT_EQ(End(false, false, damage), 0);
    EXPECT_EQ(Player().KeptPlants.size(), damage == 0 && kept()->PlayerBaseData->SavePlantCnt == 1 ? 1u : 0u);
  }
  EXPECT_EQ(kept()->PlayerBaseData->SavePlantCnt, 0);
}

// Whoever wins anything else has them still.
TEST_F(PagesTest, OnlyChaptersKeepPlants) {
  const_cast<GameServer::Role&>(Player()).KeptPlants = {{1, 101, 3}};
  constexpr int32_t kTower = 6001;
  ASSERT_EQ(Start(kTower), 0);
  const auto won = MakeRef<net::CSBattlePlayerRunData>();
  won->GridPlantCnt = 1;
  won->GridPlantList[0]->ItemID = 102;
  ASSERT_EQ(End(true, true, 0, won), 0);
  ASSERT_EQ(Player().KeptPlants.size(), 1u);
  EXPECT_EQ(Player().KeptPlants[0].Item, 101);
}

TEST_F(PagesTest, RevivalsCostWhatTheirButtonSays) {
  constexpr uint32_t kDiamonds = 3;
  Say("addmoney 3 1000");
  ASSERT_EQ(Start(1), 0);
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
}

TEST_F(PagesTest, AnAdvertDoublesWhatABattleGave) {
  constexpr uint32_t kExperience = 4;
  ASSERT_EQ(Start(1), 0);
  ASSERT_EQ(End(false), 0);
  const auto result = Last<net::CSNotifyFinChapter>()->BootyAwardList;
  const uint32_t experience = Player().Money.at(kExperience);
  Say("watchad 8");
  const auto again = Last<net::CSNotifyWatchAd>()->BootyList;
  ASSERT_EQ(again->AwardItemCnt, result->AwardItemCnt);
  for (size_t i = 0; i < static_cast<size_t>(again->AwardItemCnt); ++i) {
    EXPECT_EQ(again->AwardItem[i]->AwardItemID, result->AwardItem[i]->AwardItemID);
    EXPECT_EQ(again->AwardItem[i]->AwardItemCnt, result->AwardItem[i]->AwardItemCnt);
  }
  EXPECT_EQ(Player().Money.at(kExperience), experience);
}

// The first tour has found nothing yet when the task sends him there.
TEST_F(PagesTest, QuickToursAreToursForTheTask) {
  for (const char* way : {"quick", "advert", "usual"}) {
    int tours = 0;
    Server.AfterTour = {[&] { ++tours; }};
    const auto quick = MakeRef<net::CSDrawQuickTourBootyReq>();
    quick->DangWei = static_cast<int32_t>(ResDef::FuncIdDef::TourRatioFirst);
    if (way[0] == 'q') Send(quick);
    if (way[0] == 'a') Say("watchad 14");
    if (way[0] == 'u') Say("tour 3"), Send(MakeRef<net::CSDrawHangTourBootyReq>());
    EXPECT_EQ(tours, 1) << way;
  }
}
}  // namespace
}  // namespace stand_in
