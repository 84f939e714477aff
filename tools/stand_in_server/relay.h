// The relay server of this machine, for battles of a player and a robot. The robot sees nothing of the battle: it
// buys what there is, and puts one thing after another on the next open cell.
#pragma once

#include <netinet/in.h>

#include <cstdint>
#include <map>
#include <span>
#include <vector>

#include "tools/relay_room/relay_room.h"

namespace stand_in {

class Relay {
 public:
  Relay();  // takes a free port of this machine
  ~Relay();
  Relay(const Relay&) = delete;

  int32_t Port() const { return m_port; }
  // Opens a room, and answers its number. The player's earlier room is over. `place`: his in the battle, 0 or 1.
  uint32_t Open(uint64_t player, size_t place, uint64_t robot, std::vector<int32_t> openCells);
  // Serves everybody, up to that time in seconds.
  void Update(double now);

 private:
  struct Room {
    Room(uint64_t player, size_t place, uint64_t robot, std::vector<int32_t> openCells)
        : Frames(place == 0 ? std::vector{player, robot} : std::vector{robot, player}),
          Owner(player),
          OwnersNumber(place == 0 ? 1 : 2),
          OpenCells(std::move(openCells)) {}
    uint8_t RobotsNumber() const { return OwnersNumber == 1 ? 2 : 1; }
    BattleCore::RelayRoom Frames;
    uint64_t Owner;
    uint8_t OwnersNumber;
    std::vector<int32_t> OpenCells;
    sockaddr_in Player{};  // the player's address
    double NextFrame = 0;  // 0: the battle hasn't begun
  };
  void Hear(std::span<const uint8_t> bytes, const sockaddr_in& from);
  void Send(const Room& room, const BattleCore::CSRelayPkg& packet) const;
  void Play(Room& room, double now);
  static void ActAsRobot(Room& room);

  int m_socket;
  int32_t m_port = 0;
  std::map<uint32_t, Room> m_rooms;  // by number
  uint32_t m_lastRoom = 0;
};

}  // namespace stand_in
