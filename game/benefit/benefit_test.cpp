/*
 * Plays the server to month cards, privileges and VIP levels: SetUp registers the handlers, a test
 * sends messages through Server.Receive and sets the clock by hand, then asks the managers. The
 * fixture is also the IQexLib implementation, so what is reported to the SDK ends up in Reported.
 * The managers are singletons and outlive each test.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "config/rows/player_level.h"
#include "core/json/vq_json.h"
#include "core/package/vq_qex_lib.h"
#include "game/benefit/benefits.h"
#include "game/event/ImonthlyCard.h"
#include "game/event/game_event.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/text/time_util.h"
#include "proto/login_award.h"
#include "proto/role_data.h"
#include "proto/vip.h"

namespace {
constexpr int32_t kHour = 3600, kDay = 24 * kHour;
// Day 100 at twelve, 8683200 seconds: far from midnight on both sides, so small steps stay within
// one day.
constexpr int32_t kNoon = 100 * kDay + 12 * kHour;

struct Benefits : testing::Test, IQexLib {
  void SetUp() override {
    console::SetPrinting(false);
    VqQexLib::RegistImp(this);
    VqJson::RegistImp(new JsonImp);
    SetCurPlayer(MakeRef<PlayerData>());
    MonthlyCardNetMgr::Instance().Init();
    PrivilegeDataMgr::Instance().Init();
    VIPNetMgr::Instance().Init();
    TimeUtil::SetServerTime(kNoon, 0);
  }
  void DealMessage(int32_t, const std::string& text) override { Reported += text; }

  // Sends one card as the whole data, so a call for type 2 replaces what was told of type 1. The
  // entries exist in a new message; MonthCardCnt says how many of them count.
  void TellCard(uint32_t type, int32_t end, uint32_t received = 0, int32_t maxScore = 0) {
    auto cards = MakeRef<net::CSNotifyMonthCardData>();
    cards->MonthCardCnt = 1;
    cards->MonthCardList[0]->Type = type;
    cards->MonthCardList[0]->EndTime = end;
    cards->MonthCardList[0]->RecvTime = received;
    cards->RecvMaxScore = maxScore;
    Server.Receive(cards);
  }

  ScriptedConnection Server;
  std::string Reported;
  MonthlyCardDataMgr& Cards = MonthlyCards();
};

TEST_F(Benefits, ACardIsHeldUntilItsEndAndGivesOnceADay) {
  // Ends one second from now, so it is still held; with its end at kNoon, below, it isn't, as the
  // end itself no longer counts.
  TellCard(1, kNoon + 1);
  EXPECT_TRUE(Cards.HaveBuyYueKa(1));
  EXPECT_FALSE(Cards.HaveBuyYueKa(2));
  EXPECT_TRUE(Cards.CheckHaveRed());
  TellCard(1, kNoon);
  EXPECT_FALSE(Cards.HaveBuyYueKa(1));

  const int32_t late = kNoon + 12 * kHour - 60;  // a minute before midnight
  TellCard(1, kNoon + 3 * kDay, static_cast<uint32_t>(late));
  // The reward was taken at 23:59:00. At 23:59:30 it is still today's; at 00:00:01 a new one is
  // due.
  TimeUtil::SetServerTime(static_cast<uint64_t>(late) + 30, 0);
  EXPECT_FALSE(Cards.CheckHaveRed());
  TimeUtil::SetServerTime(static_cast<uint64_t>(late) + 61, 0);
  EXPECT_TRUE(Cards.CheckHaveRed());
  Cards.OnRoleLogout();
  EXPECT_FALSE(Cards.CheckHaveRed());
}

TEST_F(Benefits, WindowsHearOfANewDayAndOfACardThatRunsOut) {
  TellCard(1, kNoon + 10);
  // Settles m_shown before the listener is there, so that only changes by the clock are heard from
  // here on.
  Cards.OnUpdate();
  int32_t heard = 0;
  const EventLink link = GameEvent::AddListener(ImonthlyCard_Event::OnMonthlyDataChange,
                                                Delegate<void()>::Fn(&Cards, [&heard] { ++heard; }));
  // The card is held at +9 and over at +10; a day later only the day number changes, from 100 to
  // 101.
  for (const auto& [now, expected] : {std::pair(kNoon + 9, 0), {kNoon + 10, 1}, {kNoon + kDay, 2}}) {
    TimeUtil::SetServerTime(static_cast<uint64_t>(now), 0);
    Cards.OnUpdate();
    EXPECT_EQ(heard, expected) << now;
  }
  // The lambda refers to the local heard, so the listener must be gone before the test returns.
  GameEvent::RemoveListener(link);
}

TEST_F(Benefits, OnlyACardBoughtWhilePlayingIsReported) {
  TellCard(1, kNoon + kDay);
  EXPECT_EQ(Reported, "");
  // Data is there by now and type 2 wasn't held, which makes it a purchase.
  TellCard(2, kNoon + kDay);
  EXPECT_EQ(Reported, R"({"CustomDataType":"OtherCustomEvents","CustomDataValue":"adsfree_monthcard"})");
  Reported.clear();
  TellCard(2, kNoon + 2 * kDay);  // longer
  EXPECT_EQ(Reported, "");
}

TEST_F(Benefits, AScoreHasToReachItsMark) {
  auto config = MakeRef<net::CSNotifyMonthCardCfg>();
  config->ScoreCfgCnt = 2;
  config->ScoreCfgList[0]->Score = 100;
  config->ScoreCfgList[1]->Score = 200;
  Server.Receive(config);
  // With an end of 0 no card is held; the score award doesn't ask for one.
  TellCard(1, 0);
  constexpr auto kScore = static_cast<uint32_t>(ResDef::CurrencyType::CURRENCY_MONTH_CARD_SCORE);
  CurPlayer()->UpdatePlayerCurrencyData(kScore, 99);
  EXPECT_FALSE(Cards.CheckHaveScoreAward());
  CurPlayer()->UpdatePlayerCurrencyData(kScore, 100);
  EXPECT_TRUE(Cards.CheckHaveScoreAward());
  // The mark 100 is taken now, and 200 isn't reached.
  TellCard(1, 0, 0, 100);
  EXPECT_FALSE(Cards.CheckHaveScoreAward());
}

TEST_F(Benefits, PrivilegesAreFoundByTheirLowByte) {
  auto told = MakeRef<net::CSNotifyPrivilegeData>();
  told->PrivilegeCnt = 1;
  told->PrivilegeList[0]->PrivilegeType = 3;
  told->PrivilegeList[0]->Val = 7;
  EXPECT_FALSE(PrivilegeDataMgr::Instance().GetPrivilegeData(3));
  Server.Receive(told);
  EXPECT_EQ(PrivilegeDataMgr::Instance().GetPrivilegeData(259)->Val, 7u);
  EXPECT_FALSE(PrivilegeDataMgr::Instance().GetPrivilegeData(4));
}

TEST_F(Benefits, AVipLevelGivesWhatTheServerSays) {
  auto config = MakeRef<net::CSNotifyVipCfg>();
  config->LevelCfgCnt = 1;
  net::CSVipLevelCfgEntry& level = *config->LevelCfgList[0];
  level.VipLevel = 2;
  level.MaxStmaAdd = 10;
  // Index 1 belongs to BATTLE_ITEM_2, as the items count from 1.
  level.FreeSkill[1]->Cnt = 4;
  // Gold sits in the second slot: it is found by its type, not its place.
  level.HangDropCurrencyMulti[1]->Type = 2;
  level.HangDropCurrencyMulti[1]->Multi = 1.5f;
  Server.Receive(config);
  VIPDataMgr& vip = VIPDataMgr::Instance();
  // The config is there, but the player's level is still 0 and has no entry in it.
  EXPECT_EQ(vip.GetVIPFloatAddition(VIPPrivType::STMA_MAX_ADD), 0);

  auto data = MakeRef<net::CSNotifyVipData>();
  data->VipLevel = 2;
  Server.Receive(data);
  std::pair<VIPPrivType, float> cases[] = {{VIPPrivType::STMA_MAX_ADD, 10},
                                           {VIPPrivType::TOUR_GOLD, 1.5f},
                                           {VIPPrivType::BATTLE_ITEM_2, 4},
                                           {VIPPrivType::BATTLE_ITEM_3, 0},
                                           {VIPPrivType::TOUR_HERO_EXP, 0}};
  for (auto [type, value] : cases) EXPECT_EQ(vip.GetVIPFloatAddition(type), value) << static_cast<int32_t>(type);
  EXPECT_EQ(vip.GetVIPUIntAddition(VIPPrivType::TOUR_GOLD), 1u);
}
}  // namespace
