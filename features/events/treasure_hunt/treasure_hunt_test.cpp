#include "features/events/treasure_hunt/catacombs_treasure_data_mgr.h"
#include "game/net/scripted_connection.h"
#include "game/player/current_player.h"
#include "proto/grotto.h"
#include "proto/item.h"

namespace {
using Data = CatacombsTreasureDataMgr;

struct TreasureHunt : testing::Test {
  TreasureHunt() {
    CatacombsTreasureNetMgr::Instance().Init();
    // Two bricks hide the same; one each the prizes of the floor and of the end.
    AddCell(0, 0, 2, 0.4f);
    AddCell(77, 0, 0, 0.1f);
    AddCell(77, 0, 0, 0.05f);
    AddCell(0, 2, 3, 0.25f);
    for (uint32_t number : {3u, 1u, 2u}) AddPrize(1, number);
    AddPrize(2, 1);
    for (uint32_t draws : {10u, 20u, 30u}) Config->CumuCfgList[Config->CumuCfgCnt++]->CumuCnt = draws;
    Config->MaxFloor = 1;
    Server.Receive(Config);
  }
  void AddCell(int32_t item, uint32_t pool, uint32_t kind, float rate) {
    net::CSGrottoActBaseCfgEntry& cell = *Config->BaseCfgList[Config->BaseCfgCnt++];
    cell.Floor = 1;
    cell.SortID = Config->BaseCfgCnt;
    cell.PoolID = pool;
    cell.PrizeType = kind;
    cell.ShowRate = rate;
    cell.BootyAwardList->AwardItemCnt = item != 0;
    cell.BootyAwardList->AwardItem[0]->AwardItemID = item;
  }
  void AddPrize(uint32_t pool, uint32_t number) {
    net::CSGrottoActPoolCfgEntry& prize = *Config->PoolCfgList[Config->PoolCfgCnt++];
    prize.PoolID = pool;
    prize.SortID = number;
    prize.BootyAwardList->AwardItemCnt = 1;
    prize.BootyAwardList->AwardItem[0]->AwardItemID = static_cast<int32_t>(pool * 100 + number);
  }
  void Tell(uint32_t floorPrize, uint32_t finalPrize, uint32_t draws = 0, uint32_t boxesTaken = 0) {
    State->CurrFloor = 1;
    State->FloorSelectPool->SortID = floorPrize;
    State->FinalSelectPool->SortID = finalPrize;
    State->CumuLotteryCnt = draws;
    State->CumuDataCnt = boxesTaken;
    Server.Receive(State);
  }
  ScriptedConnection Server;
  Ref<net::CSNotifyGrottoActConfig> Config = MakeRef<net::CSNotifyGrottoActConfig>();
  Ref<net::CSNotifyGrottoActData> State = MakeRef<net::CSNotifyGrottoActData>();
  Data& Hunt = Data::Instance();
};

TEST_F(TreasureHunt, FindsTheChosenPrizeHoweverThePoolArrives) {
  EXPECT_FALSE(Hunt.PrizeOf(Data::Pool::Floor));
  Tell(2, 1);
  EXPECT_EQ(Hunt.PrizeOf(Data::Pool::Floor)->AwardItemID, 102);
  EXPECT_EQ(Hunt.PrizeOf(Data::Pool::Final)->AwardItemID, 201);
  Tell(0, 9);
  EXPECT_FALSE(Hunt.PrizeOf(Data::Pool::Floor));
  EXPECT_FALSE(Hunt.PrizeOf(Data::Pool::Final)) << "beyond the pool";
}

TEST_F(TreasureHunt, DigsByItselfOnlyForWhoWantsThat) {
  const auto isAuto = [&](uint64_t role) {
    SetCurPlayer(MakeRef<PlayerData>());
    CurPlayer()->roleid = role;
    return Hunt.IsAuto();
  };
  EXPECT_FALSE(isAuto(7));
  Hunt.SetAuto(true);
  EXPECT_FALSE(isAuto(8)) << "he plays next on this device, and has tools of his own";
  EXPECT_TRUE(isAuto(7));
  SetCurPlayer(nullptr);
}

TEST_F(TreasureHunt, AddsUpTheOddsOfEachPrize) {
  Tell(2, 0);
  const auto odds = Hunt.GetCatacombsRateDataList();
  ASSERT_EQ(odds.size(), 3u);
  EXPECT_EQ(odds[0].Item->AwardItemID, 102);
  EXPECT_EQ(odds[1].Item->AwardItemID, 77);
  EXPECT_FLOAT_EQ(odds[1].Rate, 0.15f);
  EXPECT_FALSE(odds[2].Item) << "nobody has chosen it yet";
}

TEST_F(TreasureHunt, KnowsWhatEachBrickHasShown) {
  // Brick 3 hid the floor's prize, brick 1 the final one; nobody knows the others.
  for (const auto& [brick, cell] : {std::pair(3u, 1u), {1u, 4u}, {2u, 2u}, {9u, 2u}, {4u, 9u}}) {
    net::CSGrottoActMapDataEntry& entry = *State->MapDataList[State->MapDataCnt++];
    entry.GridID = brick;
    entry.SortID = cell;
  }
  Tell(1, 1);
  const auto broken = Hunt.GetMapDataList();
  ASSERT_EQ(broken.size(), 3u);
  EXPECT_EQ(broken[0].Is, Data::Broken::FloorPrize);
  EXPECT_EQ(broken[0].Won->AwardItemID, 101);
  EXPECT_EQ(broken[1].Is, Data::Broken::FinalPrize);
  EXPECT_EQ(broken[1].Won->AwardItemID, 201);
  EXPECT_EQ(broken[2].Won->AwardItemID, 77);
}

TEST_F(TreasureHunt, CallsForBoxesThatWerentTaken) {
  const struct {
    uint32_t Draws, Taken;
    bool IsRed;
  } cases[] = {{9, 0, false}, {20, 1, true}, {20, 2, false}, {19, 1, false}, {30, 2, true}};
  for (const auto& each : cases) {
    Tell(1, 1, each.Draws, each.Taken);
    EXPECT_EQ(Hunt.CheckIsHaveAdjectiveRed(), each.IsRed) << each.Draws << " " << each.Taken;
  }
  Hunt.Forget();
  EXPECT_FALSE(Hunt.CheckIsHaveAdjectiveRed() || Hunt.AreBothChosen());
}
}  // namespace
