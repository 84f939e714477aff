/*
 * Runs battle rooms over one UDP socket on the loopback address. Update first hears all packets
 * that have arrived, then moves each room on to the present time, lets its robot act and sends the
 * owner the news. A room lives until its owner opens another, a packet closes it or the relay
 * ends.
 */
#include "tools/stand_in_server/relay.h"

#include <sys/socket.h>
#include <unistd.h>

#include "base/error.h"
#include "battle/command/frame_cmds.h"

namespace stand_in {
namespace {
using BattleCore::BuildFrameCmdData;
using BattleCore::CSRelayPkg;
using BattleCore::FrameCmdType;

// The number of the room that a packet names. 0: this one names none.
uint32_t RoomOf(const CSRelayPkg& packet) {
  constexpr uint8_t kLogin = 1, kSync = 3, kReady = 6, kClose = 10, kSetSpeed = 13;
  const BattleCore::CSRelayPkgBody& body = *packet.Body;
  switch (packet.Cmd) {
    case kLogin: return body.RelayLoginRoomReq->RoomInfo->RoomID;
    case kSync: return body.RelaySyncFrameDataReq->RoomInfo->RoomID;
    case kReady: return body.ReadyBattleReq->RoomInfo->RoomID;
    case kClose: return body.RelayCloseReq->RoomInfo->RoomID;
    case kSetSpeed: return body.RelaySetSpeedUpReq->RoomInfo->RoomID;
    default: return 0;
  }
}
}  // namespace

// The address leaves the port at 0, so the system picks a free one, and getsockname then tells
// which. The destructor doesn't run when a constructor throws, so the socket is closed by hand
// before the error.
Relay::Relay() : m_socket(socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  if (bind(m_socket, reinterpret_cast<sockaddr*>(&address), size) != 0) {
    close(m_socket);
    throw GameError("no port for the relay");
  }
  getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
  m_port = ntohs(address.sin_port);
}
Relay::~Relay() { close(m_socket); }

// A player owns one room at most: opening a new one drops his old one. The robot sends no packets,
// so it is set ready here.
uint32_t Relay::Open(uint64_t player, size_t place, uint64_t robot, std::vector<int32_t> openCells) {
  std::erase_if(m_rooms, [player](const auto& each) { return each.second.Owner == player; });
  Room& room = m_rooms.try_emplace(++m_lastRoom, player, place, robot, std::move(openCells)).first->second;
  room.Frames.SetReady(room.RobotsNumber());
  return m_lastRoom;
}

void Relay::Update(double now) {
  uint8_t bytes[8000];
  sockaddr_in from{};
  socklen_t size = sizeof from;
  for (;;) {
    const ssize_t count = recvfrom(m_socket, bytes, sizeof bytes, 0, reinterpret_cast<sockaddr*>(&from), &size);
    // The socket doesn't block, so a negative count ends the loop once nothing is left to read.
    if (count < 0) break;
    Hear(std::span(bytes, static_cast<size_t>(count)), from);
  }
  for (auto& [id, room] : m_rooms) Play(room, now);
}

void Relay::Hear(std::span<const uint8_t> bytes, const sockaddr_in& from) {
  constexpr uint8_t kClose = 10;
  const Ref<CSRelayPkg> packet = BattleCore::UnpackRelay(bytes);
  const auto found = packet ? m_rooms.find(RoomOf(*packet)) : m_rooms.end();
  if (found == m_rooms.end()) return;
  if (packet->Cmd == kClose) {
    m_rooms.erase(found);
    return;
  }
  // Answers and news go to wherever the last packet for this room came from, so this must be set
  // before Send.
  found->second.Player = from;
  if (const Ref<CSRelayPkg> answer = found->second.Frames.Answer(*packet)) Send(found->second, *answer);
}
void Relay::Send(const Room& room, const CSRelayPkg& packet) const {
  const std::vector<uint8_t> bytes = BattleCore::PackRelay(packet);
  sendto(m_socket, bytes.data(), bytes.size(), 0, reinterpret_cast<const sockaddr*>(&room.Player),
         sizeof room.Player);
}

// After a long pause the room goes on from now, without the frames that are due.
void Relay::Play(Room& room, double now) {
  constexpr double kLongest = 1;
  // SpeedUp counts in tenths: 10 gives frames of 1 / kFps seconds, 20 gives frames half as long. A
  // room that is half a second behind catches up frame by frame; one more than a second behind
  // plays a single frame and goes on from now.
  const double frame = 10.0 / room.Frames.SpeedUp / BattleCore::RelayRoom::kFps;
  if (now - room.NextFrame > kLongest) room.NextFrame = now;
  for (; room.NextFrame <= now; room.NextFrame += frame) {
    if (!room.Frames.Tick()) return;
    ActAsRobot(room);
    Send(room, *room.Frames.NewsFor(room.OwnersNumber));
  }
}

// Acts in every 20th frame only. In frame 60 thing is 3, so it asks for new items and then moves
// item 3; with five open cells that goes to OpenCells[3]. In frame 80 it only moves item 4, to the
// next cell. Without open cells it does nothing, which also keeps the remainder from dividing by
// zero.
void Relay::ActAsRobot(Room& room) {
  constexpr uint32_t kMoves = 20, kThings = 3;  // frames for each move; how many things come at once
  const uint32_t frame = room.Frames.Frames(), thing = frame / kMoves;
  if (frame % kMoves != 0 || room.OpenCells.empty()) return;
  const uint8_t robot = room.RobotsNumber();
  if (thing % kThings == 0) room.Frames.Do(robot, BuildFrameCmdData(FrameCmdType::FRAME_CMD_GEN_NEXT_ITEMS));
  const Ref<BattleCore::BattleFrameCmd> move = BuildFrameCmdData(FrameCmdType::FRAME_CMD_MOVE_ITEM_PLANT);
  move->Data->MoveItemPlant->ItemUID = thing;
  move->Data->MoveItemPlant->TargetGridIdx = room.OpenCells[thing % room.OpenCells.size()];
  room.Frames.Do(robot, move);
}

}  // namespace stand_in
