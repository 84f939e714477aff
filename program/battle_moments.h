// The moments in which a battle asks something of the server: to begin, go on, end, give up, pay. For walks in
// which the answer gets lost or is late.
#pragma once

#include <span>
#include <string>
#include <vector>

class Walker;

struct Moment {
  const char* Name;
  // Logs in as a new player, and goes on until he can begin. Succeeds tells whether he gets what he has asked for,
  // whatever comes in between; both are false when that takes too long.
  bool (*GetReady)(Walker& player, const std::string& account);
  bool (*Begin)(Walker& player);
  int32_t First, Last;  // when the line may break, in steps after he has begun
  bool (*Succeeds)(Walker& player);
  // "restart": the server has forgotten the player, too; "leave": he also logs in again; "silence": he does so
  // before the server has read his request; "away": the server doesn't answer for a while.
  std::vector<const char*> Breaks{"close", "restart"};
  bool IsLearning = false;  // it is the first battle of a newcomer
  bool IsBuying = false;    // for diamonds
};
std::span<const Moment> BattleMoments();
