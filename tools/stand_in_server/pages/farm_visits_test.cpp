#include "proto/farm_notify.h"
#include "proto/farm_own.h"
#include "proto/farm_state.h"
#include "proto/farm_visit.h"
#include "proto/friend.h"
#include "proto/item_use.h"
#include "tools/stand_in_server/test_player.h"

namespace stand_in {
namespace {
TEST_F(PagesTest, EachHelpOnAFarmPays) {
  constexpr uint64_t kFriend = 15001;
  const auto help = [this](std::initializer_list<int32_t> lands) {
    const auto request = MakeRef<net::CSFarmHelpManureReq>();
    request->HelpRoleID = kFriend;
    for (int32_t land : lands) request->LandList[static_cast<size_t>(request->LandCnt++)] = land;
    EXPECT_EQ(Ask<net::CSFarmHelpManureRes>(request), 0);
    return Held(*Last<net::CSFarmHelpManureRes>()->BootyList);
  };
  Holding one = help({1});
  ASSERT_FALSE(one.empty());
  for (auto& reward : one) reward.second *= 2;
  EXPECT_EQ(help({2, 3}), one);
}
struct FarmVisitsTest : PagesTest {
  static constexpr uint64_t kSunflower = 15001;
  void Sow() {
    const auto sow = MakeRef<net::CSFarmSeedReq>();
    sow->SeedID = sow->LandCnt = sow->LandList[0] = 1;
    Send(sow);
  }
  void Part(uint64_t role) {
    const auto part = MakeRef<net::CSFriendDelReq>();
    part->DelRoleIDList[part->DelRoleIDCnt++] = role;
    Send(part);
  }
  // He agrees a while later.
  void Befriend(uint64_t role) {
    const auto ask = MakeRef<net::CSFriendApplyReq>();
    ask->ApplyRoleID = role;
    Send(ask);
    Wait(12);
    Server.SetTime(Server.Now() + 1);
    Wait(1);
  }
};
TEST_F(FarmVisitsTest, AreThoseOfAllFriends) {
  constexpr uint64_t kSoup = 15007;
  const auto farms = [this] {
    const auto all = MakeRef<net::CSFarmGetFriendDataReq>();
    all->IsAll = 1;
    Send(all);
    std::set<uint64_t> owners;
    const auto told = Last<net::CSFriendFarmDataNotify>();
    for (size_t i = 0; i < told->FriendCnt; ++i) owners.insert(told->FriendDataList[i]->RoleID);
    return owners;
  };
  EXPECT_FALSE(farms().contains(kSoup));
  Befriend(kSoup);
  EXPECT_TRUE(farms().contains(kSoup));
  Part(kSunflower);
  EXPECT_FALSE(farms().contains(kSunflower));
}
TEST_F(FarmVisitsTest, LeadOnlyToNeighboursWhoHaveAFarm) {
  const auto ask = MakeRef<net::CSFarmRefreshStealListReq>();
  ask->IsRefreshRole = 1;
  Say("addmoney 20 1000");
  for (int32_t i = 0; i < 4; ++i) {
    ASSERT_EQ(Ask<net::CSFarmRefreshStealListRes>(ask), 0);
    const auto neighbours = Last<net::CSFarmRefreshStealListRes>();
    for (size_t n = 0; n < static_cast<size_t>(neighbours->StealListCnt); ++n)
      EXPECT_EQ(neighbours->StealList[n]->IsUnlock, 1) << neighbours->StealList[n]->RoleName;
  }
}
TEST_F(FarmVisitsTest, ThievesHaveCardsOfTheirOwn) {
  Say("thief");
  const auto card = MakeRef<net::CSRoleDetailReq>();
  card->RoleID = Last<net::CSFarmStealEnemyDataNotify>()->EnemyList[0]->RoleID;
  Send(card);
  EXPECT_EQ(Last<net::CSRoleDetailRes>()->RoleData->BaseData->RoleID, card->RoleID);
}
TEST_F(FarmVisitsTest, StayInTheLogOfTheOwner) {
  const auto log = [this] {  // as the game keeps it
    std::vector<int32_t> kinds;
    for (const Packet& packet : Told) {
      if (packet.Cmd != net::CSFarmDataNotify::kCommand) continue;
      const auto news = Unpacked<net::CSFarmDataNotify>(packet);
      if (news->IsTotal != 0) kinds.clear();
      if (news->HaveOperRecordData == 0) continue;
      for (size_t i = 0; i < static_cast<size_t>(news->OperRecordData->OperRecordCnt); ++i)
        kinds.push_back(news->OperRecordData->OperRecordList[i]->InfoType);
    }
    return kinds;
  };
  Sow();
  Send(MakeRef<net::CSFarmNeedHelpReq>());
  Wait(12);
  const std::vector<int32_t> before = log();
  EXPECT_EQ(before, (std::vector<int32_t>{4, 3})) << "a like, and help";
  LogOut();
  Enter();
  EXPECT_EQ(log(), before);
}
TEST_F(FarmVisitsTest, BringNoMoreHelpThanAFarmTakesInADay) {
  constexpr int32_t kMost = 10;
  Say("additem 3307 1");
  const auto sow = MakeRef<net::CSFarmSeedReq>();  // an apple tree: it takes hours
  sow->SeedID = 7;
  sow->LandCnt = sow->LandList[0] = 1;
  Send(sow);
  Send(MakeRef<net::CSFarmNeedHelpReq>());
  LogOut();
  Wait(12);
  Enter();
  EXPECT_EQ(Last<net::CSFarmDataNotify>()->LandData->RecvHelpManureCnt, 1) << "he has left before they could come";
  for (int32_t i = 0; i < kMost + 3; ++i) {
    Send(MakeRef<net::CSFarmNeedHelpReq>());
    Wait(12);
  }
  int32_t helps = 0;
  for (const Packet& packet : Told) {
    if (packet.Cmd == net::CSFarmDataNotify::kCommand)
      helps = std::max(helps, Unpacked<net::CSFarmDataNotify>(packet)->LandData->RecvHelpManureCnt);
  }
  EXPECT_EQ(helps, kMost);
}
TEST_F(FarmVisitsTest, OfThievesCostCropsUnlessTheDogHoldsThem) {
  const auto harvest = MakeRef<net::CSFarmHarvestReq>();
  harvest->LandCnt = harvest->LandIDList[0] = 1;
  int32_t days = 0, held = 0;
  for (; days < 10; ++days) {
    Sow();
    Say("ripen");
    Server.SetTime(Server.Now() + kDay);
    Wait(1);
    held += Last<net::CSFarmStealLogNotify>()->LogList[0]->IsStealFail;
    Send(harvest);
    Send(MakeRef<net::CSFarmCatchAwardReq>());
  }
  EXPECT_GT(held, 0);
  EXPECT_LT(held, days);
  LogOut();
  Enter();
  EXPECT_EQ(Last<net::CSFarmStealLogNotify>()->LogCnt, days) << "also those for whom he has had his reward";
}
TEST_F(FarmVisitsTest, OfThievesBeginOnceRipeCropsHaveLainForTenMinutes) {
  const auto manure = MakeRef<net::CSFarmManureReq>();  // the crop is ripe at once
  manure->MansureID = manure->LandCnt = manure->LandList[0]->LandID = manure->LandList[0]->UseCnt = 1;
  Sow();
  ASSERT_EQ(Ask<net::CSFarmManureRes>(manure), 0);
  for (int32_t thefts : {0, 1, 1}) {
    Server.SetTime(Server.Now() + 400);
    Wait(1);
    EXPECT_EQ(Last<net::CSFarmStealLogNotify>()->LogCnt, thefts);
  }
}
TEST_F(FarmVisitsTest, OfThievesTireTheDog) {
  const auto feed = MakeRef<net::CSFarmUseStealItemReq>();
  feed->ItemID = 3336;
  Say("additem 3336 1");
  Send(feed);
  const auto strength = [this] { return Last<net::CSFarmDataNotify>()->GuardData->PetTiLi; };
  const int32_t before = strength();
  Sow();
  LogOut();
  Server.SetTime(Server.Now() + kDay);
  Enter();
  Wait(1);
  EXPECT_EQ(strength(), before + 12 - 20) << "a point comes back every two hours";
}
TEST_F(FarmVisitsTest, AreAsDangerousAsBeforeOnceTheCloakIsWorn) {
  const auto use = MakeRef<net::CSFarmUseStealItemReq>();
  use->ItemID = 3331;
  Say("additem 3331 1");
  ASSERT_EQ(Ask<net::CSFarmUseStealItemRes>(use), 0);
  const auto inUse = [this] { return Last<net::CSFarmDataNotify>()->GuardData->ItemUseCnt; };
  EXPECT_EQ(inUse(), 1);
  Server.SetTime(Server.Now() + 600);
  Wait(1);
  EXPECT_EQ(inUse(), 0);
}
TEST_F(FarmVisitsTest, ShowHowCropsGrowThere) {
  constexpr uint64_t kStranger = 6005;
  const auto look = MakeRef<net::CSFarmGetFriendDataReq>();
  look->RoleID = kStranger;
  Send(look);
  const auto stage = [this] {
    return Last<net::CSFriendFarmDataNotify>()->FriendDataList[0]->FarmData->LandData->LandList[4]->Status;
  };
  std::vector<int32_t> stages;
  for (uint32_t seconds : {0, 60, 120, 120}) {
    Server.SetTime(Server.Now() + seconds);
    Wait(1);
    stages.push_back(stage());
  }
  EXPECT_EQ(stages, (std::vector{1, 2, 3, 4}));
}
// By his clock, which may be a second ahead. He asks only once.
TEST_F(FarmVisitsTest, FindACropRipeAsSoonAsThePlayerAsksForIt) {
  const auto nextRipe = [this] {
    Send(MakeRef<net::CSFarmRefreshStealListReq>());
    const auto neighbour = Last<net::CSFarmRefreshStealListRes>()->StealList[2];
    return neighbour->FarmData->LandData->LandList[0]->RipeTime;
  };
  const uint32_t ripe = nextRipe();
  ASSERT_GT(ripe, Server.Now());
  Server.SetTime(ripe - 1);
  EXPECT_EQ(nextRipe(), 0u);
}
TEST_F(FarmVisitsTest, OfThievesAreAlsoToldToWhoWasAway) {
  Sow();
  LogOut();
  Server.SetTime(Server.Now() + kDay);
  Wait(1);
  Enter();
  Wait(1);
  EXPECT_EQ(Last<net::CSFarmStealLogNotify>()->LogCnt, 1);
}
TEST_F(FarmVisitsTest, EndWithAWordWhenNoLikesAreLeft) {
  constexpr int32_t kNoneToday = 21001200;
  const auto like = MakeRef<net::CSFarmLikesReq>();
  for (uint64_t role : {15001, 15002, 6001, 6002, 6004}) {
    like->RoleID = role;
    EXPECT_EQ(Ask<net::CSFarmLikesRes>(like), 0);
  }
  like->RoleID = 6005;
  EXPECT_EQ(Ask<net::CSFarmLikesRes>(like), kNoneToday);
}
TEST_F(FarmVisitsTest, OnlyFriendsAskForHelpThere) {
  Part(kSunflower);
  const auto look = MakeRef<net::CSFarmGetFriendDataReq>();
  look->RoleID = kSunflower;
  Send(look);
  const auto asksForHelp = [this] {
    const auto farms = Last<net::CSFriendFarmDataNotify>();
    return farms->FriendDataList[0]->FarmData->LandData->LandList[0]->IsCanHelpManure != 0;
  };
  EXPECT_FALSE(asksForHelp());
  Befriend(kSunflower);
  EXPECT_TRUE(asksForHelp());
}

TEST_F(PagesTest, FarmsAreRankedByTheProsperityThatTheyShow) {
  constexpr int32_t kRanking = 401;
  std::map<uint64_t, uint64_t> shown;
  const auto farms = Last<net::CSFriendFarmDataNotify>();
  for (size_t i = 0; i < static_cast<size_t>(farms->FriendCnt); ++i)
    shown[farms->FriendDataList[i]->RoleID] =
        static_cast<uint64_t>(farms->FriendDataList[i]->FarmData->ProsperousVal);
  int32_t friends = 0;
  const auto ranking = Rank(kRanking);
  for (size_t i = 0; i < static_cast<size_t>(ranking->RankCnt); ++i) {
    const auto farm = shown.find(ranking->RankList[i]->BaseShowData[0]->RoleID);
    if (farm == shown.end()) continue;
    ++friends;
    EXPECT_EQ(ranking->RankList[i]->SpecParam[0], farm->second) << farm->first;
  }
  EXPECT_GE(friends, 2);
}

TEST_F(PagesTest, ASecondCastleIsWorthCoins) {
  constexpr uint32_t kCastle = 3365, kCoins = 20;
  const auto coins = [&] {
    const auto found = Player().Money.find(kCoins);
    return found == Player().Money.end() ? 0 : found->second;
  };
  const auto get = [this] {
    Say("additem " + std::to_string(kCastle) + " 1");
    Server.SetTime(Server.Now() + 1);
    Wait(1);
  };
  get();
  const uint32_t before = coins();
  get();
  EXPECT_EQ(Owned(kCastle), 0u);
  EXPECT_EQ(coins(), before + 1500);
  EXPECT_EQ(Held(*Last<net::CSBootyNotifyRes>()->BootyList), (Holding{{{24, 0}, 1500}}));
}
}  // namespace
}  // namespace stand_in
