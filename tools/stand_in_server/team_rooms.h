// Rooms for two: a player of this server and a robot, who is one of the others (other_players.h). The page "teams"
// has all that happens there; battles ask who fights beside the player.
#pragma once

#include <cstdint>
#include <memory>

namespace stand_in {
constexpr uint32_t kNobody = 21001272;  // a battle for two needs a partner

struct TeamRoom {
  int32_t Chapter = 0;
  uint64_t Partner = 0;   // the partner's role; 0: nobody yet
  bool IsCaptain = true;  // the player is the captain; else his partner is
  bool IsReady = false, IsPartnerReady = false;

  bool MayBegin() const { return Partner != 0 && (IsCaptain ? IsPartnerReady : IsReady); }
};
// A player's own: player.Of<OwnTeam>().
struct OwnTeam {
  std::shared_ptr<TeamRoom> Room;  // none: he is alone
};

}  // namespace stand_in
