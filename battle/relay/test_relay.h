// A relay server within the test: clients find it by BattleSockectFactory, and nothing leaves the process. It can
// lose, delay and mix up what it sends.
#pragma once

#include <deque>
#include <map>
#include <set>

#include "base/codec/pb_buf.h"
#include "battle/relay/battle_socket.h"
#include "battle/relay/relay_pkg.h"

namespace BattleCore {

class TestRelay {
 public:
  explicit TestRelay(std::vector<uint64_t> roles) : m_roles(std::move(roles)) {
    BattleSockectFactory::SetCreateFunc(
        BattleSockectFactory::BattleSocketCreateFunc::Fn(this, [this] { return std::make_unique<Line>(*this); }));
  }
  ~TestRelay() { BattleSockectFactory::SetCreateFunc({}); }

  // One frame of the server: everybody gets what he has not acknowledged.
  void Tick() {
    if (m_ready.size() < m_roles.size()) return;
    auto frame = MakeRef<CSRelaySyncOneFrameData>();
    frame->FrameID = static_cast<uint32_t>(m_frames.size() + 1);
    frame->SpeedUp = SpeedUp;
    frame->PlayerCount = static_cast<uint8_t>(m_roles.size());
    for (uint8_t i = 0; i < m_roles.size(); ++i) {
      frame->PlayerFrameData[i]->PlayerID = static_cast<uint8_t>(i + 1);
      auto& waiting = m_commands[static_cast<uint8_t>(i + 1)];
      for (uint8_t n = 0; n < 8 && !waiting.empty(); ++n, waiting.pop_front()) {
        frame->PlayerFrameData[i]->FrameCmdData.Set(n, waiting.front());
        frame->PlayerFrameData[i]->FrameCmdCount = static_cast<uint8_t>(n + 1);
      }
    }
    m_frames.push_back(frame);
    for (const auto& [player, line] : m_lines) Broadcast(player);
  }

  uint32_t SpeedUp = 10;
  bool IsSlow = false;            // the battle has 15 frames in a second
  bool IsSilent = false;          // no answers, no frames
  bool IsLate = false;            // nothing arrives for now
  uint32_t LoginError = 0;        // what it answers to those who log in
  std::vector<uint8_t> Received;  // the commands of all packets that came

 private:
  struct Line : IBattleSocket {
    explicit Line(TestRelay& relay) : relay(relay) {}
    ~Line() override { Line::Close(); }
    bool Create(const std::string&, int32_t, const BattleSocketOnConnect& onConnected) override {
      Close();
      isOpen = true;
      return onConnected();
    }
    void SetHandleRead(OnHandleRead handler) override { handleRead = std::move(handler); }
    void Close() override {
      isOpen = false;
      waiting.clear();
      std::erase_if(relay.m_lines, [this](const auto& each) { return each.second == this; });
    }
    void Update() override {
      while (isOpen && !relay.IsLate && !waiting.empty()) {
        const std::vector<uint8_t> bytes = std::move(waiting.front());
        waiting.pop_front();
        handleRead(bytes);
      }
    }
    bool SendTo(std::span<const uint8_t> data) override {
      relay.OnPacket(*this, data);
      return true;
    }

    TestRelay& relay;
    OnHandleRead handleRead;
    std::deque<std::vector<uint8_t>> waiting;
    bool isOpen = false;
  };

  static Ref<CSRelayPkg> Packet(uint8_t cmd) {
    auto pkg = MakeRef<CSRelayPkg>();
    pkg->Magic = 66;
    pkg->Cmd = cmd;
    pkg->create();
    return pkg;
  }
  void Send(Line& line, CSRelayPkg& pkg) const {
    if (IsSilent) return;
    std::vector<uint8_t> bytes(8000);
    ProtoBase::PbWriteBuf buf(bytes.data(), 8000);
    pkg.pack(buf);
    buf.writeUInt16(static_cast<uint16_t>(buf.getUsedSize()), 2);
    bytes.resize(static_cast<size_t>(buf.getUsedSize()));
    line.waiting.push_back(std::move(bytes));
  }

  void OnPacket(Line& line, std::span<const uint8_t> data) {
    ProtoBase::PbReadBuf buf(data.data(), static_cast<int32_t>(data.size()));
    auto pkg = MakeRef<CSRelayPkg>();
    pkg->unpack(buf);
    Received.push_back(pkg->Cmd);
    if (pkg->Cmd == 1) OnLogin(line, *pkg->Body->RelayLoginRoomReq);
    if (pkg->Cmd == 3) OnSync(*pkg->Body->RelaySyncFrameDataReq);
    if (pkg->Cmd == 6) OnReady(line, *pkg->Body->ReadyBattleReq);
  }
  void OnLogin(Line& line, const CSRelayLoginRoomReq& req) {
    const Ref<CSRelayPkg> pkg = Packet(2);
    CSRelayLoginRoomRes& res = *pkg->Body->RelayLoginRoomRes;
    res.Ret = LoginError;
    res.RoomInfo = req.RoomInfo;
    res.Fps = 15;
    res.SlowMode = IsSlow;
    res.SpeedUp = static_cast<int32_t>(SpeedUp);
    res.AllPlayerInfo->PlayerCount = static_cast<uint8_t>(m_roles.size());
    for (size_t i = 0; i < m_roles.size(); ++i) {
      res.AllPlayerInfo->PlayerInfo[i]->RoleID = m_roles[i];
      res.AllPlayerInfo->PlayerInfo[i]->PlayId = static_cast<uint8_t>(i + 1);
    }
    Send(line, *pkg);
  }
  void OnSync(const CSRelaySyncFrameDataReq& req) {
    m_acknowledged[req.RoomPlayerID] = std::max(m_acknowledged[req.RoomPlayerID], req.RevClientFrameID);
    for (int32_t i = 0; i < req.FrameData->FrameCmdCount; ++i) {
      m_commands[req.RoomPlayerID].push_back(req.FrameData->FrameCmdData[i]);
    }
  }
  void OnReady(Line& line, const CSRelayReadyBattleReq& req) {
    m_ready.insert(req.RoomPlayerID);
    m_lines[req.RoomPlayerID] = &line;
    m_acknowledged[req.RoomPlayerID] = req.ClientFrameId;
    m_room = req.RoomInfo;
    const Ref<CSRelayPkg> pkg = Packet(7);
    CSRelayReadyBattleRes& res = *pkg->Body->ReadyBattleRes;
    res.RoomInfo = req.RoomInfo;
    res.Status = m_ready.size() < m_roles.size() ? 2 : 3;
    res.ClientFrameId = req.ClientFrameId;
    res.ServerFrameId = static_cast<uint32_t>(m_frames.size());
    Send(line, *pkg);
  }
  void Broadcast(uint8_t player) {
    const Ref<CSRelayPkg> pkg = Packet(4);
    CSRelayBroadcastFrameData& data = *pkg->Body->RelayBroadcastFrameData;
    data.RoomInfo = m_room;
    data.SvrFrameId = static_cast<uint32_t>(m_frames.size());
    for (size_t i = m_acknowledged[player]; i < m_frames.size() && data.FrameCount < 10; ++i) {
      data.FrameList.Set(data.FrameCount++, m_frames[i]);
    }
    Send(*m_lines[player], *pkg);
  }

  std::vector<uint64_t> m_roles;
  std::set<uint8_t> m_ready;
  std::map<uint8_t, Line*> m_lines;
  std::map<uint8_t, uint32_t> m_acknowledged;
  std::map<uint8_t, std::deque<Ref<BattleFrameCmd>>> m_commands;
  std::vector<Ref<CSRelaySyncOneFrameData>> m_frames;
  Ref<CSRelayRoomInfo> m_room;
};

}  // namespace BattleCore
