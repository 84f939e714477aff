// The wheels of festivals and of fashion, with five prizes each: they turn for flowers, and bring badges for their
// shops. The first one is there during the celebration ("celebrate 1"), the other one by the line "openact 188 7".
// "festivalwheel 1" lets the next turn of both stop on the big prize.
#include "proto/celebration_config.h"
#include "tools/stand_in_server/messages.h"
#include "tools/stand_in_server/steps.h"
#include "tools/stand_in_server/wheel.h"

namespace stand_in {
namespace {
constexpr uint32_t kFestivalWheel = 152, kFashionWheel = 188;  // activities
constexpr uint32_t kPiece = 3840;

// In both tables the last numbers add up to 100, here 1 + 35 + 14 + 30 + 20, and the big prize
// stands first, where "festivalwheel 1" stops.
constexpr Wheel::Prize kFestivalPrizes[] = {{kItem, 3909, 1, 1},
                                            {kItem, 3001, 10, 35},
                                            {kDiamonds, 0, 50, 14},
                                            {kItem, 3002, 10, 30},
                                            {kGold, 0, 1000, 20}};
constexpr Wheel::Prize kFashionPrizes[] = {
    {kItem, 3113, 1, 1}, {kItem, 3101, 1, 5}, {kItem, 3802, 1, 15}, {kItem, 3003, 5, 49}, {kDiamonds, 0, 30, 30}};
// Both wheels are built with this one table, so a change here reaches the fashion wheel, too.
constexpr DiamondBox kFestivalBoxes[] = {{5, 20}, {10, 30}, {20, 60}, {40, 100}, {60, 200}};

// Ties the rules of a wheel to its activity, by which requests find it. The two skins are just
// told to the client in TellConfig.
struct FestivalWheel {
  uint32_t Activity, Cloth, Weapon;
  Wheel Rules;
};

void TellState(GameServer& server, FestivalWheel& wheel) {
  Tell<net::CSNotifyNewXianJunActData>(server, [&](auto& told) {
    told.ActType = wheel.Activity;
    wheel.Rules.TellMine(told);
  });
}
void TellConfig(GameServer& server, const FestivalWheel& wheel) {
  Tell<net::CSNotifyNewXianJunActCfg>(server, [&](auto& told) {
    told.ActType = wheel.Activity;
    told.CostItemID = kPiece;
    wheel.Rules.TellRules(told, {{113, wheel.Cloth}, {114, wheel.Weapon}, {115, kBadge}});
  });
}
}  // namespace

void Page_festival_wheels(GameServer& server) {
  // The handlers below outlive this function, so the wheels live on the heap and the handlers
  // share them.
  const std::shared_ptr<std::array<FestivalWheel, 2>> wheels(new std::array{
      FestivalWheel{kFestivalWheel, 3, 22,
                    Wheel(server, kFestivalWheel, "福气转盘", kFestivalPrizes, kFestivalBoxes, kFestivalLuck)},
      FestivalWheel{kFashionWheel, 6, 24,
                    Wheel(server, kFashionWheel, "时装转盘", kFashionPrizes, kFestivalBoxes, kFashionLuck)}});
  // Set once the wheels are in their final place, as the callback keeps a reference to its wheel.
  // It holds no shared pointer: a wheel that owned the array it lies in would keep itself alive
  // forever.
  for (FestivalWheel& wheel : *wheels) wheel.Rules.Tell = [&] { TellState(server, wheel); };
  // Every copy of this lambda holds the wheels, too. The activity comes from the client, so
  // Require has to end the request for an unknown one before the end iterator is dereferenced.
  const auto find = [wheels](uint32_t activity) -> FestivalWheel& {
    const auto wheel = std::ranges::find(*wheels, activity, &FestivalWheel::Activity);
    Require(wheel != wheels->end(), "there is no such wheel");
    return *wheel;
  };
  for (uint32_t activity : {kFestivalWheel, kFashionWheel}) {
    // `activity` is copied, since the loop variable is gone when a run starts. The configuration
    // goes out before the player's own numbers, which refer to it.
    server.EachRun(activity, [&server, find, activity] {
      FestivalWheel& wheel = find(activity);
      TellConfig(server, wheel);
      TellState(server, wheel);
      wheel.Rules.Won.Tell();
    });
  }
  Answer<net::CSNewXianJunActTurnReq, net::CSNewXianJunActTurnRes>(
      server, [&server, find](const auto& asked, auto& reply) {
        Require(asked.TurnCnt == 1 || asked.TurnCnt == kMany, "one or ten");
        FestivalWheel& wheel = find(asked.ActType);
        reply.ActType = asked.ActType;
        RefuseUnless(server.IsOpen(asked.ActType), kIsOver);
        // Paying comes before turning, so that nobody who lacks the pieces gets a prize.
        wheel.Rules.PayFor(asked.TurnCnt, kPiece);
        net::CSNewXianJunActHitCellList& hits = *reply.HitCellList;
        // Turn() does two things: it puts the prizes into the reply's list and returns the cells
        // in which the wheel stopped, which the client needs to show them.
        for (uint32_t hit : wheel.Rules.Turn(asked.TurnCnt, *reply.BootyAwardList))
          hits.HitCellID[hits.HitCellCnt++] = hit;
        // One badge for each turn, so ten turns add ten. They join the list after the turns and
        // before it is given out, and have no cell of their own.
        AddReward(*reply.BootyAwardList, kItem, kBadge, asked.TurnCnt);
        GiveRewards(server, *reply.BootyAwardList);
        TellState(server, wheel);
      });
  Answer<net::CSGetNewXianJunActBoxAwardReq, net::CSGetNewXianJunActBoxAwardRes>(
      server, [&server, find](const auto& asked, auto& reply) {
        FestivalWheel& wheel = find(asked.ActType);
        reply.ActType = asked.ActType;
        reply.CumuCnt = asked.CumuCnt;
        wheel.Rules.TakeBox(asked.CumuCnt, *reply.BootyAwardList);
        TellState(server, wheel);
      });
  server.Gm("festivalwheel", [wheels](const GmWords& words) {
    const uint32_t cell = NumberIn(words, 0);
    // One check serves both wheels because both tables have five prizes. If one of them grows,
    // each wheel needs its own limit.
    Require(cell <= std::size(kFestivalPrizes), "there are five prizes");
    for (FestivalWheel& wheel : *wheels) wheel.Rules.StopAt(cell);
  });
}

}  // namespace stand_in
