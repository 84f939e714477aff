#include "tools/relay_room/relay_room.h"

#include <algorithm>

#include "base/codec/pb_buf.h"

namespace BattleCore {
namespace {
enum Cmd : uint8_t {
  kLogin = 1,
  kLoggedIn = 2,
  kSync = 3,
  kFrames = 4,
  kReady = 6,
  kReadyAnswer = 7,
  kSetSpeed = 13,
  kSpeedAnswer = 14
};
enum Status : int32_t { kWaitsForOthers = 2, kPlays = 3 };

Ref<CSRelayPkg> Packet(Cmd cmd) {
  constexpr uint8_t kMagic = 66;
  auto packet = MakeRef<CSRelayPkg>();
  packet->Magic = kMagic;
  packet->Cmd = cmd;
  packet->create();
  return packet;
}
}  // namespace

Ref<CSRelayPkg> UnpackRelay(std::span<const uint8_t> bytes) {
  ProtoBase::PbReadBuf buf(bytes.data(), static_cast<int32_t>(bytes.size()));
  auto packet = MakeRef<CSRelayPkg>();
  return packet->unpack(buf) == 0 ? packet : nullptr;
}
std::vector<uint8_t> PackRelay(const CSRelayPkg& packet) {
  constexpr int32_t kMostBytes = 8000, kLengthPlace = 2;
  std::vector<uint8_t> bytes(kMostBytes);
  ProtoBase::PbWriteBuf buf(bytes.data(), kMostBytes);
  packet.pack(buf);
  buf.writeUInt16(static_cast<uint16_t>(buf.getUsedSize()), kLengthPlace);
  bytes.resize(static_cast<size_t>(buf.getUsedSize()));
  return bytes;
}

Ref<CSRelayPkg> RelayRoom::Answer(const CSRelayPkg& asked) {
  switch (asked.Cmd) {
    case kLogin: return OnLogin(*asked.Body->RelayLoginRoomReq);
    case kReady: return OnReady(*asked.Body->ReadyBattleReq);
    case kSetSpeed: return OnSpeed(*asked.Body->RelaySetSpeedUpReq);
    case kSync: OnSync(*asked.Body->RelaySyncFrameDataReq); return nullptr;
    default: return nullptr;
  }
}

Ref<CSRelayPkg> RelayRoom::OnLogin(const CSRelayLoginRoomReq& asked) const {
  const Ref<CSRelayPkg> packet = Packet(kLoggedIn);
  CSRelayLoginRoomRes& reply = *packet->Body->RelayLoginRoomRes;
  reply.Ret = LoginError;
  reply.RoomInfo = asked.RoomInfo;
  reply.Fps = kFps;
  reply.SlowMode = IsSlow;
  reply.SpeedUp = static_cast<int32_t>(SpeedUp);
  reply.AllPlayerInfo->PlayerCount = static_cast<uint8_t>(m_roles.size());
  for (size_t i = 0; i < m_roles.size(); ++i) {
    reply.AllPlayerInfo->PlayerInfo[i]->RoleID = m_roles[i];
    reply.AllPlayerInfo->PlayerInfo[i]->PlayId = static_cast<uint8_t>(i + 1);
  }
  return packet;
}

void RelayRoom::OnSync(const CSRelaySyncFrameDataReq& told) {
  uint32_t& acknowledged = m_acknowledged[told.RoomPlayerID];
  acknowledged = std::max(acknowledged, told.RevClientFrameID);
  for (int32_t i = 0; i < told.FrameData->FrameCmdCount; ++i) {
    Do(told.RoomPlayerID, told.FrameData->FrameCmdData[i]);
  }
}

// A player who comes back sends this, too: it says which frames he has got.
Ref<CSRelayPkg> RelayRoom::OnReady(const CSRelayReadyBattleReq& asked) {
  SetReady(asked.RoomPlayerID);
  m_acknowledged[asked.RoomPlayerID] = asked.ClientFrameId;
  m_room = asked.RoomInfo;
  const Ref<CSRelayPkg> packet = Packet(kReadyAnswer);
  CSRelayReadyBattleRes& reply = *packet->Body->ReadyBattleRes;
  reply.RoomInfo = asked.RoomInfo;
  reply.Status = m_ready.size() < m_roles.size() ? kWaitsForOthers : kPlays;
  reply.ClientFrameId = asked.ClientFrameId;
  reply.ServerFrameId = Frames();
  return packet;
}

Ref<CSRelayPkg> RelayRoom::OnSpeed(const CSRelaySetSpeedUpReq& asked) {
  SpeedUp = static_cast<uint32_t>(std::clamp(asked.SpeedUp, 1, 100));
  const Ref<CSRelayPkg> packet = Packet(kSpeedAnswer);
  packet->Body->RelaySetSpeedUpRes->RoomInfo = asked.RoomInfo;
  return packet;
}

bool RelayRoom::Tick() {
  if (m_ready.size() < m_roles.size()) return false;
  constexpr uint8_t kMostCommands = 8;
  auto frame = MakeRef<CSRelaySyncOneFrameData>();
  frame->FrameID = Frames() + 1;
  frame->SpeedUp = SpeedUp;
  frame->PlayerCount = static_cast<uint8_t>(m_roles.size());
  for (uint8_t i = 0; i < m_roles.size(); ++i) {
    CSRelayOnePlayerFrameCmd& player = *frame->PlayerFrameData[i];
    player.PlayerID = static_cast<uint8_t>(i + 1);
    auto& waiting = m_commands[player.PlayerID];
    for (; !IsBusy && player.FrameCmdCount < kMostCommands && !waiting.empty(); waiting.pop_front()) {
      player.FrameCmdData.Set(player.FrameCmdCount++, waiting.front());
    }
  }
  m_frames.push_back(frame);
  return true;
}

Ref<CSRelayPkg> RelayRoom::NewsFor(uint8_t player) const {
  constexpr uint8_t kMostFrames = 10;
  const Ref<CSRelayPkg> packet = Packet(kFrames);
  CSRelayBroadcastFrameData& data = *packet->Body->RelayBroadcastFrameData;
  data.RoomInfo = m_room;
  data.SvrFrameId = Frames();
  const auto known = m_acknowledged.find(player);
  for (size_t i = known == m_acknowledged.end() ? 0 : known->second;
       i < m_frames.size() && data.FrameCount < kMostFrames; ++i) {
    data.FrameList.Set(data.FrameCount++, m_frames[i]);
  }
  return packet;
}

}  // namespace BattleCore
