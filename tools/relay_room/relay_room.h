// One room of a relay server: it puts the commands of all players into frames, and sends each player the frames
// that he hasn't got yet. How packets travel is for others: the stand-in server has a socket, tests a queue
// (test_relay.h).
#pragma once

#include <deque>
#include <map>
#include <set>
#include <span>
#include <vector>

#include "battle/command/frame_cmd.h"
#include "battle/relay/relay_pkg.h"

namespace BattleCore {

class RelayRoom {
 public:
  static constexpr int32_t kFps = 15;  // frames in a second

  // Players are numbered from 1, in the order of `roles`.
  explicit RelayRoom(std::vector<uint64_t> roles) : m_roles(std::move(roles)) {}

  // The answer to a player's packet; null when the packet needs none.
  Ref<CSRelayPkg> Answer(const CSRelayPkg& asked);
  // Makes the next frame, once everybody is ready. False before that.
  bool Tick();
  Ref<CSRelayPkg> NewsFor(uint8_t player) const;

  // For players without a connection, such as robots.
  void SetReady(uint8_t player) { m_ready.insert(player); }
  void Do(uint8_t player, Ref<BattleFrameCmd> command) { m_commands[player].push_back(std::move(command)); }
  uint32_t Frames() const { return static_cast<uint32_t>(m_frames.size()); }

  uint32_t SpeedUp = 10;    // 10 is the usual speed
  bool IsSlow = false;      // the battle has 15 frames in a second
  bool IsBusy = false;      // commands wait for a later frame
  uint32_t LoginError = 0;  // what the room answers to players who log in

 private:
  Ref<CSRelayPkg> OnLogin(const CSRelayLoginRoomReq& asked) const;
  void OnSync(const CSRelaySyncFrameDataReq& told);
  Ref<CSRelayPkg> OnReady(const CSRelayReadyBattleReq& asked);
  Ref<CSRelayPkg> OnSpeed(const CSRelaySetSpeedUpReq& asked);

  std::vector<uint64_t> m_roles;
  std::set<uint8_t> m_ready;
  std::map<uint8_t, uint32_t> m_acknowledged;
  std::map<uint8_t, std::deque<Ref<BattleFrameCmd>>> m_commands;
  std::vector<Ref<CSRelaySyncOneFrameData>> m_frames;
  Ref<CSRelayRoomInfo> m_room;
};

// Null when the bytes are no packet.
Ref<CSRelayPkg> UnpackRelay(std::span<const uint8_t> bytes);
std::vector<uint8_t> PackRelay(const CSRelayPkg& packet);

}  // namespace BattleCore
