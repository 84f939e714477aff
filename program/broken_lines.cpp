#include "program/broken_lines.h"

#include <string>

#include "client/battle/core/battle_native_step_debugger.h"
#include "game/net/game_client.h"
#include "program/battle_moments.h"
#include "program/stand_in_world.h"
#include "program/walk_in.h"

namespace {
constexpr std::string_view kSilence = "silence";
constexpr float kMoment = 2;
constexpr float kStep = 0.02f;  // seconds

bool LosesLine(StandInWorld& world, Walker& player, std::string_view how, const std::string& account) {
  constexpr float kAway = 90;
  if (how == kSilence) return WalkOut(player) && WalkInAgain(player, account);
  const bool leaves = how == "leave", isAway = how == "away";
  if (isAway) world.Rest(kAway);
  world.Server().Command(leaves || isAway ? "close" : std::string(how));
  if (!player.Until([] { return !GameClient::Instance().IsEntered(); })) return false;
  if (isAway) StandInWorld::PassTime(kAway / 2);  // in few frames, as nobody answers meanwhile
  return !leaves || (WalkOut(player) && WalkInAgain(player, account));
}
}  // namespace

bool BreakLinesInBattle(StandInWorld& world) {
  Walker player;
  int32_t number = 3000;
  // He changes battles without commands, which this debugger would report.
  BattleNativeStepDebugger::IsOn = false;
  for (const Moment& each : BattleMoments()) {
    world.Server().BeginRoles({});
    if (each.IsLearning) world.Server().TeachNewRoles();
    for (const char* way : each.Breaks) {
      for (int32_t step = each.First; step <= each.Last; ++step) {
        const std::string account = std::to_string(++number);
        if (!each.GetReady(player, account)) return false;
        if (way == kSilence) world.Rest(kMoment);
        if (!each.Begin(player)) return false;
        player.Wait(kStep * static_cast<float>(step));
        const bool succeeds = LosesLine(world, player, way, account) && each.Succeeds(player);
        world.Rest(0);
        if (!succeeds) {
          player.Say("Not so when the line breaks after {1} steps ({2}): {0}.", each.Name, step, way);
          return false;
        }
        if (!WalkOut(player)) return false;
      }
    }
    player.Say("{0}, though the line breaks.", each.Name);
  }
  BattleNativeStepDebugger::IsOn = true;
  world.Server().BeginRoles({});
  return true;
}
