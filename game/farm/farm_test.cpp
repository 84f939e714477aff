#include <gtest/gtest.h>

#include "base/console.h"
#include "base/format.h"
#include "base/number.h"
#include "config/rows/farm.h"
#include "config/rows/goods.h"
#include "config/rows/home_decoration.h"
#include "config/rows/home_farm.h"
#include "config/tables/test_tables.h"
#include "core/service/upcalls.h"
#include "core/time/game_time.h"
#include "core/time/game_timer.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/home_data_mgr.h"
#include "game/farm/home_farm_land_mgr.h"
#include "game/farm/home_net_mgr.h"
#include "game/func_open/func_open_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/farm_notify.h"
#include "proto/farm_own.h"
#include "proto/farm_state.h"
#include "proto/farm_visit.h"
#include "proto/guide.h"
#include "proto/item.h"
#include "proto/role.h"

void InGame_game_farm();

namespace {
constexpr uint32_t kNow = 1'000'000;
constexpr uint32_t kSeed = 11, kManure = 21;
constexpr uint8_t kEmpty = 0, kGrowing = 2, kRipe = 4;
constexpr uint64_t kFriend = 7, kStranger = 8;

struct FarmTest : testing::Test, IUiUpcalls {
  static void SetUpTestSuite() {
    static TestTables tables;
    tables.Add<ResDef::GoodsConfig>("ItemID\n11\n21\n");
    tables.Add<ResDef::FarmLandConfig>(
        "LandID\tUnlockFarmLv\tCostCurrencyType\tCostCurrencyNum\n1\t0\t20\t0\n2\t0\t20\t5\n3\t0\t20\t5\n4\t3\t20"
        "\t5\n"
        "5\t0\t20\t5\n");
    tables.Add<ResDef::FarmLandLevelConfig>(
        "LandID\tLandLevel\tNeedFarmLevel\tCostMoneyCnt\n1\t1\t1\t10\n1\t2\t9\t10\n1\t3\t0\t0\n2\t1\t1\t10\n2\t2\t"
        "0\t0\n");
    tables.Add<ResDef::FarmSeedConfig>("ID\tItemID\tFarmSeedUnlockType\tUnlockParam\n1\t11\t4\t2 0 0\n");
    tables.Add<ResDef::FarmManureConfig>(
        "ManureID\tItemID\tDayUseCntLimit\tAnimType\tOneKeyAnimType\n1\t21\t3\t3\t4\n");
    tables.Add<ResDef::FarmCropConfig>("CropID\tLifeCycleID\tTotalStealCnt\n1\t1\t2\n");
    tables.Add<ResDef::FarmCropLifeCycleConfig>(
        "LifeCycleID\tLifeCycleType\tCostTime\n1\t1\t10\n1\t3\t30\n1\t4\t99\n");
    tables.Add<ResDef::HomeDecorationConfig>(
        "ID\tType\tShowType\tIsInit\tExtraAttr\tExtraAttrTarget\n"
        "1\t2\t0\t1\t\t\n2\t2\t0\t0\t1,1,1\t3\n3\t3\t1\t0\t\t\n");
    tables.Add<ResDef::ProsperousLevelConfig>(
        "ProsperousLevel\tProsperousVal\tExtraAttr\tExtraAttrTarget\n1\t10\t\t\n2\t100\t1,1,10\t3\n3\t300\t\t\n");
    tables.Add<ResDef::HomeGodStatueUpLevelConfig>(
        "GodStatueLevel\tExtraAttr\tExtraAttrTarget\n1\t\t\n2\t1,1,200\t3\n");
    tables.Add<ResDef::HomeDogUpLvConfig>("Level\tExtraAttr\tExtraAttrTarget\n1\t\t\n2\t1,1,3000\t3\n");
    // Help: 3 of 20 for one friend, 10 received, an hour open; steals: 5, 2, 1; two lands rise; K 2, at most 0.8.
    tables.Add<ResDef::HomeConstantConfig>(
        "Type\tParam\n35\t3\n2\t20\n1\t10\n37\t3600\n41\t5\n42\t2\n43\t1\n53\t1\n55\t2\n56\t0.8\n7\t2\n20\t2\n");
  }
  void SetUp() override {
    console::SetPrinting(false);
    BaseClsTemplate<IUiUpcalls>::RegistImp(this);
    SetCurPlayer(MakeRef<PlayerData>());
    SetTime(kNow);
    HomeNetMgr::Instance().Init();
    Farm.Init();
    FuncOpenMgr::Instance().Init();
    auto opened = MakeRef<net::CSGuideFuncOpenedRes>();
    opened->FuncOpenedList[opened->FuncOpenedCnt++] = 5;
    Server.Receive(opened);
    using E = IHomeUI_Event;
    GameEvent::AddListener<&FarmTest::OnLands>(E::OnHomeFarmLandDataChange, this);
    GameEvent::AddListener<&FarmTest::OnLevelEnd>(E::OnLandLevelUpEnd, this);
    GameEvent::AddListener<&FarmTest::OnEnter>(E::OnHomeFarmEnterFriendFarm, this);
    GameEvent::AddListener<&FarmTest::OnDecoration>(E::OnHomeDecorationUnlock, this);
    GameEvent::AddListener<&FarmTest::OnRewards>(E::ShowFarmRewards, this);
    GameEvent::AddListener<&FarmTest::OnGrowth>(E::OnFarmLevelOrExpChange, this);
    GameEvent::AddListener<&FarmTest::OnArrested>(E::ShowHomeArrestedUI, this);
  }
  void ShowTipMsg(const std::string& text, TipSign) override { Heard += text.substr(3) + " "; }  // "id:21190005"
  void OnLands(int32_t count, Ref<Boxed<List<Ref<net::CSFarmLandEntry>>>>) { Heard += Format("lands{0} ", count); }
  void OnLevelEnd() { Heard += "risen "; }
  void OnEnter(uint64_t role, bool isOpen) { Heard += Format("{0}{1} ", isOpen ? "enter" : "locked", role); }
  void OnDecoration(int32_t id) { Heard += Format("new{0} ", id); }
  void OnRewards(Ref<net::CSBootyAwardList>, bool isHarvest) { Heard += isHarvest ? "harvest " : "rewards "; }
  void OnGrowth(bool isLevel, bool) { Heard += isLevel ? "level " : "exp "; }
  void OnArrested() { Heard += "arrested "; }
  std::string TakeHeard() { return std::exchange(Heard, {}); }

  void SetTime(uint32_t now) {
    TimeUtil::SetServerTime(now, 0);
    Farm.LookAgain();
  }
  void Tick(uint32_t now) {
    SetTime(now);
    GameTime::time += 1.1f;
    GameTimerMgr::Instance().Update();
  }
  void Own(const std::vector<uint32_t>& items) {
    auto bag = MakeRef<net::CSBagData>();
    for (uint32_t item : items) {
      net::CSItemData& entry = *bag->ItemData[bag->ItemCnt++];
      entry.ItemGID = entry.ItemID = item;
      entry.ItemType = 1;
      entry.StackCnt = 5;
    }
    CurPlayer()->UpdateBagItemData(*bag);
    CurPlayer()->UpdatePlayerCurrencyData(20, 100);
    Farm.LookAgain();
  }

  struct Land {
    int32_t Id;
    uint8_t Status = kEmpty;
    int32_t Level = 1;
    uint32_t RisesUntil = 0;
    int32_t Manured = 0;
  };
  void TellLands(const std::vector<Land>& lands, bool isTotal = true) {
    auto notify = MakeRef<net::CSFarmDataNotify>();
    notify->IsTotal = isTotal;
    notify->HaveLandData = 1;
    for (const Land& land : lands) {
      net::CSFarmLandEntry& entry = *notify->LandData->LandList[notify->LandData->LandNum++];
      entry.LandID = land.Id;
      entry.Status = land.Status;
      entry.CropID = entry.SeedID = land.Status != kEmpty;
      entry.LandLevel = land.Level;
      entry.LevelUpEndTime = land.RisesUntil;
      entry.ManUreUseCnt = land.Manured;
    }
    Server.Receive(notify);
  }
  Ref<net::CSPlayerFarmDataNotify> Player(int32_t level = 2) {
    auto notify = MakeRef<net::CSPlayerFarmDataNotify>();
    notify->FarmLevel = level;
    return notify;
  }
  Ref<net::CSFarmFriendPubData> FarmOf(uint64_t role, uint8_t status = kRipe, uint32_t seedTime = 50) {
    auto farm = MakeRef<net::CSFarmFriendPubData>();
    farm->RoleID = role;
    farm->IsUnlock = 1;
    net::CSFarmLandPubData& lands = *farm->FarmData->LandData;
    net::CSFarmLandPubEntry& land = *lands.LandList[lands.LandNum++];
    land.LandID = land.CropID = 1;
    land.Status = status;
    land.SeedTime = seedTime;
    land.IsCanHelpManure = 1;
    return farm;
  }
  void TellFarms(const std::vector<Ref<net::CSFarmFriendPubData>>& farms, bool isAll = false) {
    auto notify = MakeRef<net::CSFriendFarmDataNotify>();
    notify->IsAll = isAll;
    for (const auto& farm : farms) notify->FriendDataList.Set(notify->FriendCnt++, farm);
    Server.Receive(notify);
  }
  template <class Reply>
  void Answer(uint32_t refusal = 0, bool hasRewards = false) {
    auto reply = MakeRef<Reply>();
    reply->Result->Ret = refusal;
    if constexpr (requires { reply->BootyList; }) reply->BootyList->AwardItemCnt = hasRewards;
    Server.Reply(reply);
  }
  static std::string Ids(const FarmLands::Lands& lands) {
    std::string ids;
    for (const auto& land : lands) ids += std::to_string(land->LandID);
    return ids;
  }

  ScriptedConnection Server;
  HomeDataMgr& Farm = HomeData();
  HomeFarmLandMgr& Work = HomeLands();
  std::string Heard;
};

TEST_F(FarmTest, LandsSayWhatCanBeDone) {
  TellLands({{1}, {2, kGrowing}, {3, kRipe}, {4, kEmpty, 1, kNow + 9}, {5, kGrowing, 1, 0, 2}});
  EXPECT_EQ(TakeHeard(), "") << "all at once is no change";
  EXPECT_FALSE(Farm.CheckHasAnySeed());
  EXPECT_FALSE(Farm.GetNextCanPlantLandEntry(0)) << "without seeds";
  Own({kSeed, kManure});
  EXPECT_FALSE(Farm.CheckHasAnySeed()) << "for a farm of level 2";
  Server.Receive(Player());
  EXPECT_TRUE(Farm.CheckHasAnySeed());
  EXPECT_EQ(Ids(Farm.GetAllInInitStateLandList(false)), "14");
  EXPECT_EQ(Ids(Farm.GetAllInInitStateLandList(true)), "1");
  EXPECT_EQ(Ids(Farm.GetAllCanManureLandList(false)), "25");
  EXPECT_EQ(Ids(Farm.GetAllCanManureLandList(true)), "2");
  EXPECT_EQ(Ids(Farm.GetAllCanCollectLandList()), "3");
  EXPECT_EQ(Ids(Farm.GetAllCanLvUpLandList()), "") << "one rises already";
  TellLands({{3, kEmpty}, {4, kEmpty}}, false);
  EXPECT_EQ(TakeHeard(), "lands2 ");
  EXPECT_EQ(Ids(Farm.GetAllCanLvUpLandList()), "1") << "as many as may rise";
  EXPECT_EQ(Farm.GetNextCanPlantLandEntry(3)->LandID, 4);
  EXPECT_EQ(Farm.GetNextCanPlantLandEntry(4)->LandID, 1);
  EXPECT_EQ(Farm.GetNextCanManureLandEntry(2)->LandID, 2) << "it takes some more";
}

TEST_F(FarmTest, LevelsAreRefusedWithTheFirstReason) {
  Server.Receive(Player());
  Own({});
  TellLands({{1, kEmpty, 2}, {2, kEmpty, 2}, {3, kEmpty, 2, kNow + 5}});
  for (auto [land, why] : {std::pair{1, "21190006 "}, {2, "21190005 "}, {3, "21190007 "}, {4, ""}}) {
    EXPECT_FALSE(Farm.CheckFarmLandCanLvUpWithCost(land, true, true, true));
    EXPECT_EQ(TakeHeard(), why) << land;
  }
  EXPECT_EQ(Farm.GetFarmLandLevel(3), 1) << "while it rises";
  TellLands({{1}, {3, kEmpty, 2, kNow + 5}});
  EXPECT_FALSE(Farm.CheckFarmLandCanLvUpWithCost(1, true, true, true));
  EXPECT_EQ(TakeHeard(), "21190008 ");
  EXPECT_TRUE(Farm.CheckFarmLandCanLvUpWithCost(1, true, false, true));
}

TEST_F(FarmTest, LandsOpenOneAfterAnother) {
  Server.Receive(Player());
  Own({});
  TellLands({{1}, {2}});
  EXPECT_TRUE(Farm.CheckFarmLandCanUnlockWithCost(3, false));
  EXPECT_FALSE(Farm.CheckFarmLandCanUnlock(5)) << "behind a locked one";
  TellLands({{3}}, false);
  EXPECT_FALSE(Farm.CheckFarmLandCanUnlock(4)) << "the farm is too young";
}

TEST_F(FarmTest, ALateFrameSeesNewLevelsAndAPauseDoesNot) {
  TellLands({{1, kEmpty, 2, kNow + 2}, {2, kEmpty, 2, kNow + 50}});
  Tick(kNow + 1);
  EXPECT_EQ(TakeHeard(), "");
  Tick(kNow + 4);
  EXPECT_EQ(TakeHeard(), "risen ");
  EXPECT_EQ(Ids(Farm.NewLevelEndLandList()), "1");
  Tick(kNow + 5);
  EXPECT_EQ(TakeHeard(), "");
  Tick(kNow + 90);
  EXPECT_EQ(TakeHeard(), "");
  EXPECT_EQ(Ids(Farm.NewLevelEndLandList()), "1");
}

TEST_F(FarmTest, TheFirstNewsCelebrateNothing) {
  auto news = Player();
  news->DecorationList[news->DecorationNum++] = 1;
  Server.Receive(news);
  TellOfFarmGrowth();
  EXPECT_EQ(TakeHeard(), "");
  EXPECT_FALSE(Farm.CheckHasNewUnlockDecoration());
  news->FarmLevel = 3;
  news->DecorationList[news->DecorationNum++] = 2;
  Server.Receive(news);
  TellOfFarmGrowth();
  EXPECT_EQ(TakeHeard(), "new2 level ");
  EXPECT_TRUE(Farm.IsDecorationNewUnlock(2));
}

TEST_F(FarmTest, DecorationsProsperityStatueAndDogStrengthenAllPlants) {
  InGame_game_farm();
  const auto given = [] {
    float sum = 0;
    for (const auto& group : CurPlayer()->PlantDataMgr->GetPlantExtraGlobalAttrList(1, 1)) {
      for (const auto& impact : group.attrData) sum += impact.Value;
    }
    return sum;
  };
  auto news = Player();
  news->ProsperousLevel = news->GodStatueLevel = 1;
  Server.Receive(news);
  EXPECT_EQ(given(), 0);
  news->DecorationList[news->DecorationNum++] = 2;
  news->ProsperousLevel = news->GodStatueLevel = 2;
  Server.Receive(news);
  EXPECT_EQ(given(), 211);
  auto dog = MakeRef<net::CSFarmDataNotify>();
  dog->HaveGuardData = 1;
  dog->GuardData->AlertLevel = 2;
  Server.Receive(dog);
  EXPECT_EQ(given(), 3211);
}

TEST_F(FarmTest, TheEditorComparesWhatCanBeSeen) {
  auto notify = MakeRef<net::CSFarmDataNotify>();
  notify->HaveDecorationData = 1;
  for (auto [type, id] : {std::pair{2, 1}, {2, 2}, {101, 900}}) {
    net::CSFarmDecorationEntry& entry = *notify->DecorationData->TypeUseList[notify->DecorationData->TypeNum++];
    entry.DecorationType = type;
    entry.DecorationID = id;
  }
  Server.Receive(notify);
  EXPECT_FALSE(Farm.IsChangeDecorations());
  Farm.CacheSelectedDecorationDic()[2] = {2, 1, 1};
  Farm.CacheSelectedDecorationDic()[5] = {};
  EXPECT_FALSE(Farm.IsChangeDecorations()) << "neither order nor empty types count";
  Farm.CacheSelectedDecorationDic()[2] = {2};
  EXPECT_TRUE(Farm.IsChangeDecorations());
  Farm.ResetDecorationDic();
  EXPECT_FALSE(Farm.IsChangeDecorations());
}

// The line was away while he chose: the server tells all of the farm anew.
TEST_F(FarmTest, WhatHeIsChoosingOutlastsANewLogin) {
  const auto tell = [&](int32_t house) {
    auto all = MakeRef<net::CSFarmDataNotify>();
    all->IsTotal = 1;
    Server.Receive(all);
    auto notify = MakeRef<net::CSFarmDataNotify>();
    notify->HaveDecorationData = notify->DecorationData->TypeNum = 1;
    notify->DecorationData->TypeUseList[0]->DecorationType = 2;
    notify->DecorationData->TypeUseList[0]->DecorationID = house;
    Server.Receive(notify);
  };
  const auto chosen = [this]() -> List<int32_t>& { return Farm.CacheSelectedDecorationDic()[2]; };
  tell(1);
  chosen() = {1, 2};
  tell(1);
  EXPECT_EQ(chosen(), (List<int32_t>{1, 2}));
  tell(2);
  EXPECT_EQ(chosen(), List<int32_t>{2}) << "he has changed it on another device";
}

// --- Work: the reply and the end of the figure's part come in either order.

TEST_F(FarmTest, RewardsOfWorkAreShownOnceAndAfterIt) {
  TellLands({{1, kRipe}});
  using Reply = net::CSFarmHarvestRes;
  HomeNetMgr::Instance().HomeFarmCollectReq({1}, false);
  EXPECT_TRUE(Work.IsAtWork(1));
  Work.PlayWork();
  Answer<Reply>(0, true);
  EXPECT_EQ(TakeHeard(), "");
  Work.EndWork();
  EXPECT_EQ(TakeHeard(), "harvest ");

  HomeNetMgr::Instance().HomeFarmHelpFertilizeReq(kFriend, {1}, false);
  Work.PlayWork();
  Work.EndWork();
  EXPECT_FALSE(Work.IsRoleAnimPlaying());
  EXPECT_EQ(TakeHeard(), "") << "it isn't answered yet";
  Answer<net::CSFarmHelpManureRes>();
  EXPECT_EQ(TakeHeard(), "21130010 ");

  HomeNetMgr::Instance().HomeFarmCollectReq({1}, true);
  Work.ForgetWork();
  Answer<Reply>(0, true);
  Work.EndWork();
  EXPECT_EQ(TakeHeard(), "") << "he has logged out";
}

TEST_F(FarmTest, RefusedWorkIsForgotten) {
  HomeNetMgr::Instance().HomeFarmPlantReq(1, {1, 2}, true);
  EXPECT_EQ(Server.Last<net::CSFarmSeedReq>()->LandCnt, 2);
  EXPECT_EQ(Work.Work().Type, HomeFarmRoleNPCAnimType::OneKeyPlant);
  Answer<net::CSFarmSeedRes>(1);
  EXPECT_EQ(Work.Work().Type, HomeFarmRoleNPCAnimType::None);
}

TEST_F(FarmTest, OneMessageNamesSixteenLands) {
  List<int32_t> lands;
  Dict<int32_t, int32_t> uses;
  for (int32_t land = 1; land <= 20; ++land) {
    lands.push_back(land);
    uses[land] = 2;
  }
  HomeNetMgr::Instance().HomeFarmPlantReq(1, lands, true);
  EXPECT_EQ(Server.Last<net::CSFarmSeedReq>()->LandCnt, 16);
  EXPECT_TRUE(Work.IsAtWork(20));
  HomeNetMgr::Instance().HomeFarmFertilizeReq(1, uses, true);
  EXPECT_EQ(Server.Last<net::CSFarmManureReq>()->LandList[15]->LandID, 16);
  EXPECT_EQ(Work.Work().Type, HomeFarmRoleNPCAnimType::OneKeyManure);
}

// --- Other farms

TEST_F(FarmTest, ARefusedVisitIsForgotten) {
  HomeNetMgr& requests = HomeNetMgr::Instance();
  requests.HomeFarmGetRolePubDataReq(kFriend);
  Answer<net::CSFarmGetFriendDataRes>();
  TellFarms({FarmOf(kFriend)});
  EXPECT_EQ(TakeHeard(), "enter7 ");
  requests.HomeFarmGetRolePubDataReq(kFriend);
  Answer<net::CSFarmGetFriendDataRes>(1);
  TakeHeard();
  TellFarms({FarmOf(kFriend)});
  EXPECT_EQ(TakeHeard(), "");
  requests.HomeFarmGetRolePubDataReq(kFriend);
  requests.OnRoleLogout();
  TellFarms({FarmOf(kFriend)});
  EXPECT_EQ(TakeHeard(), "");
}

TEST_F(FarmTest, NewsOfAnotherFarmDontAnswerAVisit) {
  HomeNetMgr::Instance().HomeFarmGetRolePubDataReq(kFriend);
  TellFarms({FarmOf(9)});
  EXPECT_EQ(TakeHeard(), "");
  TellFarms({FarmOf(kFriend)});
  EXPECT_EQ(TakeHeard(), "enter7 ");
  HomeNetMgr::Instance().HomeFarmGetRolePubDataReq(kFriend);
  TellFarms({});
  EXPECT_EQ(TakeHeard(), "locked7 ") << "he has none";
}

TEST_F(FarmTest, AFarmThatIsShownStaysWhenFriendsAreAskedAgain) {
  TellFarms({FarmOf(kStranger), FarmOf(9)});
  Farm.ShownRoleID = kStranger;
  TellFarms({FarmOf(kFriend)}, true);
  EXPECT_TRUE(Farm.GetRolePubLandDataById(kStranger, 1));
  EXPECT_FALSE(Farm.GetRoleHomePubData(9));
}

TEST_F(FarmTest, FriendsWhoAskAreHelpedWithinTheLimits) {
  auto farm = FarmOf(kFriend, kGrowing);
  farm->FarmData->BaseData->LastHelpReqTime = kNow - 10;
  TellFarms({farm});
  EXPECT_TRUE(Farm.CheckHasNewFriendHelpInvitation());
  Farm.ClearNewFriendHelpInvitationList();
  TellFarms({farm});
  EXPECT_TRUE(Farm.CheckHasNewFriendHelpInvitation()) << "told again, it is new again";
  EXPECT_TRUE(Farm.CheckCanAssistFriendLand(kFriend, 1, true));
  EXPECT_EQ(Farm.GetTodayCanAssistFriendCnt(kFriend), 3);

  auto news = Player();
  news->HelpFriendCnt = 1;
  news->HelpFriendList[0]->HelpRoleID = kFriend;
  news->HelpFriendList[0]->HelpCnt = 3;
  Server.Receive(news);
  EXPECT_FALSE(Farm.CheckCanAssistFriendLand(kFriend, 1, true));
  EXPECT_EQ(TakeHeard(), "21150009 ");
  EXPECT_EQ(Farm.GetAllValidHelpInvitationList().Count(), 0);
  EXPECT_FALSE(Farm.CheckHasNewFriendHelpInvitation()) << "no red point for what nobody can open";
}

// --- Thieves

TEST_F(FarmTest, EachSowingCanBeStolenFromOnce) {
  const auto check = [&](const Ref<net::CSFarmFriendPubData>& farm) {
    const bool can = Farm.CheckCanStealRoleCrop(kStranger, farm->FarmData->LandData->LandList[0], true);
    EXPECT_EQ(can, Heard.empty());
    return TakeHeard();
  };
  EXPECT_EQ(check(FarmOf(kStranger)), "");
  EXPECT_EQ(check(FarmOf(kStranger, kGrowing)), "21210005 ");
  auto robbed = FarmOf(kStranger);
  robbed->FarmData->LandData->LandList[0]->StealCnt = 2;
  EXPECT_EQ(check(robbed), "21210004 ");

  auto news = Player();
  news->StealCropCnt = 1;
  news->StealCropList[0]->StealRoleID = kStranger;
  news->StealCropList[0]->LandID = news->StealCropList[0]->CropID = 1;
  news->StealCropList[0]->CropSeedTime = 50;
  Server.Receive(news);
  EXPECT_EQ(check(FarmOf(kStranger)), "21210003 ") << "it has failed";
  EXPECT_FALSE(Farm.CheckCanOneKeyStealRoleCrop(FarmOf(kStranger)));
  EXPECT_EQ(check(FarmOf(kStranger, kRipe, 60)), "") << "sown anew";
  news->StealCropCnt = 2;
  news->StealCropList[1]->StealRoleID = kStranger;
  Server.Receive(news);
  EXPECT_EQ(check(FarmOf(kStranger, kRipe, 60)), "21180002 ");
}

TEST_F(FarmTest, TheStrongerSideWinsMoreOften) {
  for (auto [owner, thief, rate] : {std::tuple{2000u, 1000u, 0.8f},
                                    {1000u, 2000u, 0.2f},
                                    {1200u, 1000u, 0.6f},
                                    {5u, 5u, 0.5f},
                                    {0u, 0u, 0.5f},
                                    {5u, 0u, 0.8f},
                                    {0u, 5u, 0.2f}}) {
    EXPECT_NEAR(HomeDataMgr::GetLimitRateByFightVal(owner, thief), rate, 1e-5) << owner << " " << thief;
  }
}

TEST_F(FarmTest, WhoComesTooLateSeesWhatIsLeftThere) {
  HomeNetMgr& requests = HomeNetMgr::Instance();
  const auto asksFor = [this] {
    const auto asked = Server.Last<net::CSFarmGetFriendDataReq>();
    return asked ? asked->RoleID : 0;
  };
  requests.HomeFarmStealReq(kStranger, 1);
  Answer<net::CSFarmStealVegetableRes>();
  EXPECT_EQ(asksFor(), 0u);
  requests.HomeFarmStealReq(kStranger, 1);
  Answer<net::CSFarmStealVegetableRes>(1);
  EXPECT_EQ(asksFor(), kStranger);
  requests.HomeFarmHelpFertilizeReq(kFriend, {1}, false);
  Answer<net::CSFarmHelpManureRes>(1);
  EXPECT_EQ(asksFor(), kFriend);
  TakeHeard();
  TellFarms({FarmOf(kFriend)});
  EXPECT_EQ(TakeHeard(), "") << "he is there already";
}

TEST_F(FarmTest, ThievesAreHeldWhileTheArrestRuns) {
  using Reply = net::CSFarmStealVegetableRes;
  auto reply = MakeRef<Reply>();
  reply->IsCatch = reply->IsStealFail = 1;
  HomeNetMgr::Instance().HomeFarmStealReq(kStranger, 1);
  Server.Reply(reply);
  EXPECT_FALSE(Farm.IsSelfArrestedInRoleFarm(kStranger)) << "he may have escaped";
  auto news = Player();
  news->CatchFreeTime = kNow + 3;
  Server.Receive(news);
  EXPECT_TRUE(Farm.IsSelfArrestedInRoleFarm(kStranger));
  HomeNetMgr::Instance().HomeFarmGetRolePubDataReq(kFriend);
  EXPECT_EQ(TakeHeard(), "arrested ");
  EXPECT_FALSE(Server.Last<net::CSFarmGetFriendDataReq>());
  Tick(kNow + 3);
  EXPECT_FALSE(Farm.IsSelfArrestedInRoleFarm(kStranger));
  EXPECT_EQ(Farm.CatchFreeTime(), 0u);
}

TEST_F(FarmTest, TheNextRoleSeesNothingOfIt) {
  TellLands({{1}, {2}});
  TellFarms({FarmOf(kFriend)});
  auto news = Player(5);
  news->DailyTaskCnt = 1;
  news->DailyTaskList[0]->TaskID = 4;
  news->DailyTaskList[0]->TaskIsFinish = 1;
  news->CatchFreeTime = kNow + 9;
  news->StealCropCnt = news->HelpManureCnt = 3;
  Server.Receive(news);
  EXPECT_TRUE(Farm.HashTaskRedPoint());
  Farm.OnRoleLogout();
  EXPECT_FALSE(Farm.HashTaskRedPoint());
  EXPECT_FALSE(Farm.IsSelfArrested());
  EXPECT_FALSE(Farm.GetRoleHomePubData(kFriend));
  EXPECT_EQ(Farm.GetAllUnlockPlantLandList(), 0);
  EXPECT_EQ(Farm.FarmLevel + Farm.TodaySelfStealCropCnt + Farm.TodaySelfHelpedManureCnt, 0);
}

TEST_F(FarmTest, AThiefIsNewsUntilThePlayerHasLooked) {
  auto thief = MakeRef<net::CSFarmStealLogNotify>();
  thief->LogCnt = 1;
  thief->LogList[0]->EventTime = kNow;
  for (const bool hasLooked : {false, false, true}) {  // each time he comes back
    Server.Receive(thief);
    EXPECT_TRUE(Farm.IsShowStealLogRedPoint());
    if (hasLooked) Farm.CloseStealLogRedPoint();
    Farm.OnRoleLogout();
  }
  Server.Receive(thief);
  EXPECT_FALSE(Farm.IsShowStealLogRedPoint());
}

TEST_F(FarmTest, TablesAnswerWhatIsWorkedOut) {
  HomeConfigMgr& tables = HomeTables();
  EXPECT_EQ(tables.GetCropGrowCycleTime(1), 40u) << "one stage has no row, and ripe isn't growing";
  for (auto [value, level] : {std::pair{9, 0}, {10, 1}, {99, 1}, {100, 2}, {300, 3}, {400, 3}}) {
    EXPECT_EQ(tables.GetLevelByProsperousVal(value), level) << value;
  }
}
}  // namespace
