/*
 * Feeds server messages to PlayerData and checks both its answers and what it tells the rest of
 * the game. The fixture listens to the game events and is registered as the UI upcalls, and it
 * writes each call as a short text into one string. A test changes the message in Data, passes it
 * to the player and compares the text that it takes out. The player, the message and the listeners
 * are set up anew for each test, while the tables are added once for a suite. A second fixture
 * builds the messages about unlocked and passed chapters.
 */
#include <gtest/gtest.h>

#include "base/console.h"
#include "base/number.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/equip.h"
#include "config/rows/goods.h"
#include "config/rows/param.h"
#include "config/rows/player_level.h"
#include "config/rows/shop.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ICommUI.h"
#include "game/event/IShopUI.h"
#include "game/event/game_event.h"
#include "game/event/not_enough_confirm_param.h"
#include "game/net/proto_util.h"
#include "game/net/scripted_connection.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/items/item_views.h"
#include "game/player/other_player_data.h"
#include "game/player/player_exp_config_mgr.h"
#include "game/player/player_head_info.h"
#include "game/text/time_util.h"
#include "proto/level.h"
#include "proto/role.h"
#include "proto/role_data.h"

namespace {
using ResDef::ChapterType;
using ResDef::CurrencyType;
constexpr auto kNormal = ResDef::LevelDifficultType::DifficultNormal;

// Notes what the game hears and what the player sees.
struct PlayerTest : testing::Test, IUiUpcalls {
  // The managers read their tables once in a process.
  static void SetUpTestSuite() {
    // Static, so that the tables outlive this call. LevelTest inherits this function, so
    // GoogleTest runs it for that suite as well and the same object is given the rows again.
    static TestTables tables;
    // Group numbers are ten times the chapter numbers, so an answer that mixes up the two fails at
    // once.
    tables.Add<ResDef::ChapterConfig>(
        "ChapterID\tChapterGroupID\tChapterType\tDifficult\tStageCount\n"
        "1\t10\t1\t1\t5\n2\t20\t1\t1\t5\n3\t30\t1\t1\t5\n50\t500\t2\t1\t5\n");
    // Gold is dear for those who have come far.
    tables.Add<ResDef::ShopGoldConfig>(
        "ShopCurrencyType\tShopCurrencyNum\tCurrencyNum\tLevelMin\tLevelMax\n2\t1\t30\t50\t99\n");
    // Currency 5 names an item to look for and currency 9 only a text. The test of the remedies
    // needs one of each kind.
    tables.Add<ResDef::CurrencyTypeConfig>("CurrencyType\tItemId\tNotEnoughText\n5\t77\t\n9\t\tFight bosses\n");
    tables.Add<ResDef::GoodsConfig>("ItemID\n8\n");
    tables.Add<ResDef::PlayerExpConfig>("Level\tMaxStma\n2\t60\n10\t100\n");
    tables.Add<ResDef::FuncParamConfig>("FuncID\tFuncVal\nDailyBuyStmaNum\t2\n");
  }

  // The fixture itself receives the tips and answers the question about windows. The two features
  // are replaced by notes, so nothing is bought or shown. The player comes last, and Player keeps
  // the very object that CurPlayer returns.
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    Features().QuickBuyGold = [this](int32_t diamonds, const auto&) { Note("gold for {0}", diamonds); };
    Features().ShowItemSources = [this](uint32_t item, int32_t count, const auto&) {
      Note("sources {0} {1}", item, count);
    };
    GameEvent::AddListener<&PlayerTest::OnFight>(IActorLogicEvent_Event::OnShowFigthChange, this);
    GameEvent::AddListener<&PlayerTest::OnPower>(IActorLogicEvent_Event::OnMainPlayerPowerChange, this);
    GameEvent::AddListener<&PlayerTest::OnCurrency>(IActorLogicEvent_Event::OnMainPlayerCurrencyChange, this);
    GameEvent::AddListener<&PlayerTest::OnConfirm>(ICommUI_Event::ShowNotEnoughConfirmUI, this);
    GameEvent::AddListener<&PlayerTest::OnBuyPower>(IShopUI_Event::ShowBuyPowerUI, this);
    GameEvent::AddListener<&PlayerTest::OnQuickBuy>(IShopUI_Event::ShowQuickBuyUI, this);
    SetCurPlayer(MakeRef<PlayerData>());
    Player = CurPlayer();
    // One message serves the whole test: fields that a test leaves alone keep their values in the
    // next update and so report no change.
    Data = ProtoUtil::New<net::CSRoleBaseData>();
  }
  void OnFight(uint64_t from, uint64_t to) { Note("fight {0}>{1}", from, to); }
  void OnPower(int32_t from, int32_t to) { Note("power {0}>{1}", from, to); }
  void OnCurrency(CurrencyType type, uint32_t from, uint32_t to) { Note("{0} {1}>{2}", type, from, to); }
  void OnConfirm(Ref<NotEnoughConfirmParam> param) {
    // Kept so that a test can accept the offer later, and more than once, by calling its callback.
    Confirm = param;
    Note("confirm {0}", param->m_cost);
  }
  void OnBuyPower() { Note("buy power"); }
  void OnQuickBuy() { Note("buy diamonds"); }
  void ShowTipMsg(const std::string& text, TipSign) override { Note("tip {0}", text); }
  // The same answer for every window asked about.
  bool HasWindow(std::string_view) override { return MainWindow; }
  template <class... A>
  void Note(std::string_view format, const A&... values) {
    // The mark after each note makes the number and the order of the calls part of every
    // comparison.
    Heard += Format(format, values...) + "; ";
  }
  // Empties the notes as it returns them, so each check sees only what came since the last one.
  std::string Take() { return std::exchange(Heard, ""); }

  Ref<PlayerData> Player;
  Ref<net::CSRoleBaseData> Data;
  Ref<NotEnoughConfirmParam> Confirm;
  std::string Heard;
  bool MainWindow = false;
};

TEST_F(PlayerTest, ALoginShowsNoGainButAChangeDoes) {
  MainWindow = true;
  Data->FightVal = 900;
  Data->Level = 5;
  // With false the values are taken over in silence, as at a login: a fight value of 900 is no
  // gain to show.
  Player->UpdateRoleBaseData(*Data, false);
  EXPECT_EQ(Take(), "");
  EXPECT_EQ(Player->OldLevel, 5u);

  Data->FightVal = 950;
  Data->Level = 6;
  Player->UpdateRoleBaseData(*Data, true);
  EXPECT_EQ(Take(), "fight 900>950; ");
  // The level went from 5 to 6, but OldLevel still holds the 5 of the first update.
  EXPECT_EQ(Player->OldLevel, 5u);

  // Without the window the step from 950 to 990 isn't noted, while the change of gold still is.
  MainWindow = false;
  Data->FightVal = 990;
  Data->Gold = 10;
  Player->UpdateRoleBaseData(*Data, true);
  EXPECT_EQ(Take(), "CURRENCY_GOLD 0>10; ");
  EXPECT_EQ(Player->GetMoney(CurrencyType::CURRENCY_GOLD), 10u);
}

TEST_F(PlayerTest, StaminaIsToldAsPowerAndAsCurrency) {
  Data->Stma = 50;
  Player->UpdateRoleBaseData(*Data, true);
  // Drops the notes of the first filling, so that only the fall from 50 to 40 is compared.
  Take();
  Data->Stma = 40;
  Player->UpdateRoleBaseData(*Data, true);
  // One update brings the pair of notes twice; the string fixes their number as well as their
  // order.
  EXPECT_EQ(Take(), "power 50>40; CURRENCY_STMA 50>40; power 50>40; CURRENCY_STMA 50>40; ");
}

TEST_F(PlayerTest, StaminaGrowsUpToTheLimitOfTheLevel) {
  // The limit comes from the last row that isn't above the level: level 5 uses the row of level 2
  // and is full at 60, level 99 uses the row of level 10 and isn't full at 99. Level 1 is below
  // all rows, so even 0 counts as full. The largest level must not wrap to a negative one.
  const std::tuple<uint32_t, uint32_t, bool> cases[] = {
      {1, 0, true}, {5, 59, false}, {5, 60, true}, {99, 99, false}, {4294967295, 99, false}};
  for (auto [level, stamina, isMax] : cases) {
    Data->Level = level;
    Data->Stma = stamina;
    Player->UpdateRoleBaseData(*Data, true);
    EXPECT_EQ(PlayerExpConfigMgr::Instance().IsHeroStmaMax(), isMax) << level;
  }
}

TEST_F(PlayerTest, UnknownCurrenciesAreNotKept) {
  // Read as a signed number, 4000000000 is negative, so it tests the lower end of the range as
  // well as the upper one.
  for (uint32_t type : {0u, 27u, 4000000000u}) {
    Player->UpdatePlayerCurrencyData(type, 5);
    EXPECT_EQ(Player->GetMoney(static_cast<CurrencyType>(type)), 0u);
  }
}

TEST_F(PlayerTest, MissingGoldIsOfferedForDiamondsInWholePacks) {
  // A fresh player hasn't reached level 50, so the dear row of the table doesn't apply to this
  // price.
  EXPECT_FALSE(Player->CheckCurrencyEnough(CurrencyType::CURRENCY_GOLD, 251, true));
  EXPECT_EQ(Take(), "confirm 60; ");
  // The callback looks at the diamonds when it is called, not when the offer was made. With none
  // it leads to buying diamonds; once there are 60, the same callback buys the gold.
  Confirm->m_confirmCallback();
  EXPECT_EQ(Take(), "buy diamonds; ");
  Player->UpdatePlayerCurrencyData(3, 60);
  Confirm->m_confirmCallback();
  EXPECT_EQ(Take(), "gold for 60; ");

  // More packs than a price can hold: no offer, and never a cheap one.
  Data->Level = 50;
  // From level 50 the dear row applies. At 30 diamonds for one gold, 4000000000 gold would cost
  // 120000000000, which 32 bits can't hold; cut down to them it would look like a much lower
  // price.
  Player->UpdateRoleBaseData(*Data, true);
  Take();
  EXPECT_FALSE(Player->CheckCurrencyEnough(CurrencyType::CURRENCY_GOLD, 4000000000u, true));
  EXPECT_EQ(Take(), "");
}

TEST_F(PlayerTest, EachMissingCurrencyHasItsRemedy) {
  struct {
    CurrencyType Type;
    const char* Seen;
  } cases[] = {{CurrencyType::CURRENCY_STMA, "buy power; "},
               {CurrencyType::CURRENCY_DIAMOND, "buy diamonds; "},
               {CurrencyType::CURRENCY_ORE, "sources 77 0; "},
               {CurrencyType::CURRENCY_BOSS_COIN, "tip Fight bosses; "},
               {CurrencyType::CURRENCY_PEAKACT, ""}};
  for (auto& each : cases) {
    // The last argument decides whether the player is told. The answer is the same either way, but
    // with false nothing may be noted.
    EXPECT_FALSE(Player->CheckCurrencyEnough(each.Type, 1, false));
    EXPECT_EQ(Take(), "");
    EXPECT_FALSE(Player->CheckCurrencyEnough(each.Type, 1, true));
    EXPECT_EQ(Take(), each.Seen);
  }
  // The table allows two purchases a day, so a count of 2 closes this remedy and the window stays
  // shut.
  Player->DailyBuyStmaCount = 2;
  EXPECT_FALSE(Player->CheckCurrencyEnough(CurrencyType::CURRENCY_STMA, 1, true));
  EXPECT_EQ(Take(), "");
}

TEST_F(PlayerTest, TheDayOfCreationIsDayOne) {
  constexpr uint32_t kMidnight = 86400 * 19000;  // in the server's zone, which is an hour ahead
  constexpr int32_t kZone = 3600;
  // Created one minute before midnight in the server's zone. Thirty seconds later it is still day
  // 1, and two minutes after creation it is day 2: midnights count, not spans of 24 hours.
  // Subtracting kZone turns the local time into the server's clock.
  Player->CreateTime = kMidnight - kZone - 60;
  TimeUtil::SetServerTime(kMidnight - kZone - 30, kZone);
  EXPECT_EQ(Player->CreateDay(), 1);
  TimeUtil::SetServerTime(kMidnight - kZone + 60, kZone);
  EXPECT_EQ(Player->CreateDay(), 2);
}

struct LevelTest : PlayerTest {
  void Unlock(std::vector<std::array<int32_t, 3>> entries) {  // kind, chapter, stage
    auto data = ProtoUtil::New<net::CSLevelData>();
    for (auto& [type, chapter, stage] : entries) {
      // The count is both the index of the next free entry and, after the step, the number of
      // entries filled.
      net::CSUnLockChapterInfo& entry = *data->UnlockList[data->UnlockCount++];
      entry.Difficult = 1;
      entry.ChapterType = type;
      entry.ChapterID = chapter;
      entry.MaxStage = stage;
    }
    Player->UpdataLevelData(*data);
  }
  // Tells only the furthest chapter and the stage reached in it; what lies before it is left for
  // the player data to work out.
  void BestResult(int32_t type, int32_t chapter, int32_t stage) {
    auto data = ProtoUtil::New<net::CSBattleSimpleRecordData>();
    data->SimpleChapterDataCount = 1;
    net::CSSimpleChapterDataEntry& entry = *data->SimpleChapterDataList[0];
    entry.ChapterType = type;
    entry.Difficult = 1;
    entry.ChapterID = chapter;
    entry.MaxStage = stage;
    Player->UpdateSimpleBattleRecord(*data);
  }
};

TEST_F(LevelTest, UnlockedChaptersOfUnknownKindsAreSkipped) {
  // Neither the entry of kind 8 nor chapter 99, which has no row, may stop the reading: chapter 2
  // comes after both and still counts.
  Unlock({{8, 1, 3}, {1, 99, 2}, {1, 2, 4}});
  EXPECT_EQ(Player->GetCurUnlockChapterID(kNormal, ChapterType::CHAPTER_TYPE_NORMAL, 0), 2);
  EXPECT_EQ(Player->GetMaxNoPassChapterGroupID(kNormal, ChapterType::CHAPTER_TYPE_NORMAL), 20);
  EXPECT_EQ(Player->GetMaxPassStage(kNormal, 2), 4);
  EXPECT_EQ(Player->GetCurUnlockChapterID(kNormal, ChapterType::CHAPTER_TYPE_PVP, 0), 0);
}

TEST_F(LevelTest, TheBestResultTellsWhatWasPassed) {
  // Only chapter 3, stage 2 is told. Chapters 1 and 2 come before it and count as passed with all
  // their 5 stages, while chapter 3 has 2 of 5 and isn't passed.
  BestResult(1, 3, 2);
  EXPECT_EQ(Player->GetMaxPassStage(kNormal, 1), 5);
  EXPECT_EQ(Player->GetMaxPassStage(kNormal, 3), 2);
  EXPECT_TRUE(Player->LevelData->IsChapterPass(2));
  EXPECT_FALSE(Player->LevelData->IsChapterPass(3));
  EXPECT_TRUE(ActorHelper::ChapterIsFin(2));

  ResDef::ChapterConfig next;
  next.UnlockChapterCondition[0] = 2;
  EXPECT_TRUE(Player->CanChallengeChapter(&next));
  // All conditions must hold: chapter 2 is passed, but chapter 3 isn't, so the second one closes
  // the chapter again.
  next.UnlockChapterCondition[1] = 3;
  EXPECT_FALSE(Player->CanChallengeChapter(&next));
}

TEST_F(LevelTest, WhatWasPassedStaysWhenTheUnlockedChaptersAreToldAlone) {
  BestResult(1, 3, 2);
  // This message has no word on passing, so it must not reset the count that the best result gave
  // to chapter 2.
  Unlock({{1, 3, 2}});
  EXPECT_EQ(Player->LevelData->GetChapterInfo(2)->PassCount, 1);
  EXPECT_EQ(Player->LevelData->GetChapterInfo(3)->PassCount, 0);
}

TEST_F(LevelTest, AnotherPlayersChaptersDontFollowOurOwn) {
  ScriptedConnection server;
  BestResult(1, 3, 2);
  auto data = ProtoUtil::New<net::CSPublicRoleData>();
  data->BaseData->Head = 12;
  data->BaseData->HeadSex = 1;
  data->LevelData->UnlockCount = 1;
  data->LevelData->UnlockList[0]->ChapterType = 1;
  data->LevelData->UnlockList[0]->ChapterID = 1;
  auto other = MakeRef<OtherPlayerData>();
  other->ProcessRoleData(*data);
  // Our own player has passed chapter 1, so anything but 0 here would come from his data and not
  // from the other's.
  EXPECT_EQ(other->GetMaxPassStage(1), 0);
  EXPECT_EQ(other->GetCurUnlockChapterID(ChapterType::CHAPTER_TYPE_NORMAL), 1);
  // The head fills the upper 32 bits and the sex the lower ones: 12 and 1 give 51539607553.
  EXPECT_EQ(other->HeadInfo->HeadID, 12ull << 32 | 1);
  EXPECT_FALSE(other->HeadInfo->IsCustom);
}

TEST_F(PlayerTest, QuestionsHaveAnswersWithoutAPlayer) {
  // From here on each helper has to answer by itself. Role 0 must not pass as our own just because
  // there is no player, and day 0 can't be mistaken for a real day, since those begin with 1.
  SetCurPlayer(nullptr);
  EXPECT_FALSE(ActorHelper::CheckItemEnough(5, 1, true));
  EXPECT_EQ(Take(), "");
  EXPECT_EQ(ActorHelper::GetMaxPassChapterID(kNormal, ChapterType::CHAPTER_TYPE_NORMAL), 1);
  EXPECT_FALSE(ActorHelper::IsSelfRoleId(0));
  EXPECT_EQ(ActorHelper::GetPlayerCreateDay(), 0);
}

TEST_F(PlayerTest, ItemsInTheBagAreCounted) {
  auto bag = ProtoUtil::New<net::CSBagData>();
  bag->ItemCnt = 2;
  // Two stacks with ids of their own but the same item, so the count has to add 3 and 3.
  for (uint32_t i = 0; i < 2; ++i) {
    bag->ItemData[i]->ItemGID = i + 1;
    bag->ItemData[i]->ItemID = 8;
    bag->ItemData[i]->ItemType = ToInt(net::ItemType::ITEM_GOODS);
    bag->ItemData[i]->StackCnt = 3;
  }
  Player->UpdateBagItemData(*bag);
  EXPECT_TRUE(ActorHelper::CheckItemEnough(8, 6, true));
  // As a signed number 4000000000 would be negative, and the 6 in the bag would seem enough.
  EXPECT_FALSE(ActorHelper::CheckItemEnough(8, 4000000000u, true));
  // The count passed on is what the player has, not what he lacks. The first check succeeded and
  // left no note.
  EXPECT_EQ(Take(), "sources 8 6; ");
}

TEST_F(PlayerTest, ItemsLookAsTheirOwnersBodyNeeds) {
  ResDef::GoodsConfig hat;
  hat.IconName_Man = "hat_m";
  hat.IconName_Women = "hat_w";
  // The view points at the row and reads it at each call, so the changes to the hat below show up
  // in the same view.
  GoodsConfigData view(&hat);
  EXPECT_EQ(view.IconName(), "hat_m");
  EXPECT_EQ(view.WearMinLv(), 1);
  Player->BodyType = RoleBodyType::ROLE_BODY_FEMALE;
  EXPECT_EQ(view.IconName(), "hat_w");
  // A woman's body without an icon of its own falls back to the man's.
  hat.IconName_Women.clear();
  EXPECT_EQ(view.IconName(), "hat_m");

  ResDef::EquipConfig sword;
  // Levels below 1 are raised to 1, whether negative as here or left unset as for the hat.
  sword.WearMinLv = -3;
  EXPECT_EQ(EquipConfigData(&sword).WearMinLv(), 1);
  EXPECT_EQ(GoodsConfigData(nullptr).IconName(), "");
}
}  // namespace
