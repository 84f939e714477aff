// Two wheels with twelve prizes each: the lucky one turns for diamonds, the square one for tickets, and brings
// stones for its shop. The line "wheel 3" lets the next turn stop on the third prize, "wheel" leaves it to chance
// again.
#include "proto/square_turntable.h"
#include "proto/turntable.h"
#include "tools/stand_in_server/bag.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/steps.h"
#include "tools/stand_in_server/wheel.h"

namespace stand_in {
namespace {
constexpr uint32_t kLucky = 9, kSquare = 126;  // activities
constexpr uint32_t kStonesReward = 17;         // a reward
constexpr uint32_t kWheelTicket = 3821, kEgg = 3907, kChest = 3908, kDrawTicket = 3801;
constexpr uint32_t kCells = 12;

constexpr Wheel::Prize kLuckyPrizes[kCells] = {
    {kItem, kEgg, 1, 0.5f}, {kGold, 0, 300, 14},   {kItem, 3001, 5, 12}, {kDiamonds, 0, 20, 10},
    {kItem, 3002, 5, 12},   {kItem, kChest, 1, 3}, {kGold, 0, 800, 8},   {kItem, 3003, 2, 9},
    {kDiamonds, 0, 100, 2}, {kItem, 3001, 10, 9},  {kItem, 3004, 1, 12}, {kItem, kDrawTicket, 1, 8.5f},
};
constexpr Wheel::Prize kSquarePrizes[kCells] = {
    {kItem, 3909, 1, 0.5f}, {kItem, 3001, 8, 12}, {kGold, 0, 500, 12},   {kItem, 3002, 8, 12},
    {kItem, kChest, 1, 3},  {kItem, 3003, 3, 10}, {kDiamonds, 0, 30, 9}, {kItem, 3004, 2, 10},
    {kItem, 3802, 1, 6},    {kGold, 0, 1200, 8},  {kItem, 3009, 1, 12},  {kItem, 3811, 1, 5.5f},
};
constexpr DiamondBox kLuckyBoxes[] = {{5, 20}, {10, 30}, {20, 60}, {40, 120}};
constexpr DiamondBox kSquareBoxes[] = {{5, 20}, {10, 30}, {20, 50}, {40, 100}, {70, 150}, {100, 300}};

// --- the lucky one

constexpr uint32_t kLuckySure = 50, kOncePrice = 50, kManyPrice = 450;

void TellLucky(GameServer& server, Wheel& wheel) {
  stand_in::Tell<net::CSNotifyTurnTableData>(server, [&](auto& told) {
    const Wheel::Player& mine = wheel.Mine();
    told.LotteryCnt = static_cast<int32_t>(mine.Turns);
    told.CurrLotteryCnt = static_cast<int32_t>(mine.Towards);
    told.DailyFreeLotteryTime = mine.LastFree;
    for (uint32_t box : mine.Boxes)
      told.RecvBoxList[static_cast<size_t>(told.RecvBoxCnt++)] = static_cast<int32_t>(box);
  });
}
void EnterLucky(GameServer& server, Wheel& wheel) {
  stand_in::Tell<net::CSNotifyTurnTableCfg>(server, [](auto& told) {
    told.ResourceCfg->Name = "幸运转盘";
    told.ResourceCfg->Icon = "wheel";
    told.FuncParamCfg->MultyTurnCnt = kMany;
    told.FuncParamCfg->CostMoneyType = kDiamonds;
    told.FuncParamCfg->CostMoneyCntOnce = kOncePrice;
    told.FuncParamCfg->CostMoneyCntMulty = kManyPrice;
    told.FuncParamCfg->FreeInterval = kDay;
    for (const Wheel::Prize& prize : kLuckyPrizes) {
      net::CSTurnTableGridConfig& grid = *told.GridCfgList[static_cast<size_t>(told.GridCfgCnt++)];
      grid.GridID = static_cast<uint32_t>(told.GridCfgCnt);
      grid.IsFinalReward = grid.GridID == 1;
      grid.LotteryMaxCnt = kLuckySure;
      grid.ShowRate = RateText(prize.Rate);
      AddReward(*grid.BootyList, prize);
    }
    for (const DiamondBox& each : kLuckyBoxes) {
      net::CSTurnTableBoxConfig& box = *told.BoxCfgList[static_cast<size_t>(told.BoxCfgCnt++)];
      box.LotteryCnt = static_cast<int32_t>(each.Needed);
      box.BoxIcon = "box_10" + std::to_string(told.BoxCfgCnt);
      AddReward(*box.BootyList, kDiamonds, 0, each.Diamonds);
    }
  });
  TellLucky(server, wheel);
  wheel.Won.Tell();
}
void ServeLucky(GameServer& server, const std::shared_ptr<Wheel>& wheel) {
  wheel->Tell = [&server, wheel = wheel.get()] { TellLucky(server, *wheel); };
  server.EachRun(kLucky, [&server, wheel] { EnterLucky(server, *wheel); });
  Answer<net::CSTurnTableLotteryReq, net::CSTurnTableLotteryRes>(
      server, [&server, wheel](const auto& asked, auto& reply) {
        Require(asked.LotteryCnt == 1 || asked.LotteryCnt == kMany, "one or ten");
        RefuseUnless(server.IsOpen(kLucky), kIsOver);
        if (wheel->IsFree(asked.LotteryCnt)) {
          wheel->Mine().LastFree = server.Now();
        } else {
          Pay(server, {.MoneyType = kDiamonds, .Money = asked.LotteryCnt == 1 ? kOncePrice : kManyPrice});
        }
        for (uint32_t hit : wheel->Turn(asked.LotteryCnt, *reply.BootyAwardList))
          reply.HitGridList[reply.HitGridCnt++] = hit;
        GiveRewards(server, *reply.BootyAwardList);
        TellLucky(server, *wheel);
      });
  Answer<net::CSTurnTableRecvAwardReq, net::CSTurnTableRecvAwardRes>(
      server, [&server, wheel](const auto& asked, auto& reply) {
        const auto turns = static_cast<uint32_t>(asked.LotteryCnt);
        wheel->TakeBox(turns, *reply.BootyAwardList);
        TellLucky(server, *wheel);
      });
}

// --- the square one

constexpr uint32_t kSquareSure = 80;

void TellSquare(GameServer& server, Wheel& wheel) {
  stand_in::Tell<net::CSNotifyXianJunActData>(server, [&](auto& told) { wheel.TellMine(told); });
}
void EnterSquare(GameServer& server, Wheel& wheel) {
  stand_in::Tell<net::CSNotifyXianJunActCfg>(server, [&](auto& told) {
    told.CostItemID = kWheelTicket;
    wheel.TellRules(told, {{114, kSquareGoods}});
    net::CSXianJunOpenCfgEntry& look = *told.XianJunOpenCfgEntry;
    look.OpenName = look.TabName1 = "方块转盘";
    look.OpenIcon = look.TabIcon1_ON = look.TabIcon1_OFF = "ticket_square";
    look.TabName2 = "石心商店";
    look.TabIcon2_ON = look.TabIcon2_OFF = "shop";
  });
  TellSquare(server, wheel);
  wheel.Won.Tell();
}
void ServeSquare(GameServer& server, const std::shared_ptr<Wheel>& wheel) {
  wheel->Tell = [&server, wheel = wheel.get()] { TellSquare(server, *wheel); };
  server.EachRun(kSquare, [&server, wheel] { EnterSquare(server, *wheel); });
  Answer<net::CSXianJunActTurnReq, net::CSXianJunActTurnRes>(
      server, [&server, wheel](const auto& asked, auto& reply) {
        Require(asked.TurnCnt == 1 || asked.TurnCnt == kMany, "one or ten");
        RefuseUnless(server.IsOpen(kSquare), kIsOver);
        wheel->PayFor(asked.TurnCnt, kWheelTicket);
        net::CSXianJunActHitCellList& hits = *reply.HitCellList;
        for (uint32_t hit : wheel->Turn(asked.TurnCnt, *reply.BootyAwardList))
          hits.HitCellID[hits.HitCellCnt++] = hit;
        AddReward(*reply.BootyAwardList, kStonesReward, 0, asked.TurnCnt);
        GiveRewards(server, *reply.BootyAwardList);
        TellSquare(server, *wheel);
      });
  Answer<net::CSGetXianJunActBoxAwardReq, net::CSGetXianJunActBoxAwardRes>(
      server, [&server, wheel](const auto& asked, auto& reply) {
        reply.CumuCnt = asked.CumuCnt;
        wheel->TakeBox(asked.CumuCnt, *reply.BootyAwardList);
        TellSquare(server, *wheel);
      });
}
}  // namespace

void Page_wheels(GameServer& server) {
  auto lucky = std::make_shared<Wheel>(server, kLucky, "幸运转盘", kLuckyPrizes, kLuckyBoxes, kLuckySure);
  auto square = std::make_shared<Wheel>(server, kSquare, "方块转盘", kSquarePrizes, kSquareBoxes, kSquareSure);
  square->SecondsEach = 3.5;
  ServeLucky(server, lucky);
  ServeSquare(server, square);
  server.Gm("wheel", [=](const GmWords& words) {
    const uint32_t cell = NumberIn(words, 0, 0);
    Require(cell <= kCells, "there are twelve prizes");
    lucky->StopAt(cell);
    square->StopAt(cell);
  });
}

}  // namespace stand_in
