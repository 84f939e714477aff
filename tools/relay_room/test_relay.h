// A relay server within the test: clients find it by BattleSockectFactory, and nothing leaves the process. It can
// lose, delay and mix up what it sends.
#pragma once

#include "battle/relay/battle_socket.h"
#include "tools/relay_room/relay_room.h"

namespace BattleCore {

class TestRelay : public RelayRoom {
 public:
  explicit TestRelay(std::vector<uint64_t> roles) : RelayRoom(std::move(roles)) {
    BattleSockectFactory::SetCreateFunc(
        BattleSockectFactory::BattleSocketCreateFunc::Fn(this, [this] { return std::make_unique<Line>(*this); }));
  }
  ~TestRelay() { BattleSockectFactory::SetCreateFunc({}); }

  // One frame of the server: each player gets the frames that he has not acknowledged.
  void Tick() {
    if (!RelayRoom::Tick()) return;
    for (const auto& [player, line] : m_lines) Send(*line, *NewsFor(player));
  }

  bool IsSilent = false;          // the relay sends no answers and no frames
  bool IsLate = false;            // nothing arrives for now
  bool HasNetwork = true;         // without it clients can send nothing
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
      if (!relay.HasNetwork) return false;
      relay.OnPacket(*this, data);
      return true;
    }

    TestRelay& relay;
    OnHandleRead handleRead;
    std::deque<std::vector<uint8_t>> waiting;
    bool isOpen = false;
  };

  void Send(Line& line, const CSRelayPkg& packet) const {
    if (!IsSilent) line.waiting.push_back(PackRelay(packet));
  }
  void OnPacket(Line& line, std::span<const uint8_t> data) {
    const Ref<CSRelayPkg> asked = UnpackRelay(data);
    Received.push_back(asked->Cmd);
    constexpr uint8_t kReady = 6;
    if (asked->Cmd == kReady) m_lines[asked->Body->ReadyBattleReq->RoomPlayerID] = &line;
    if (const Ref<CSRelayPkg> answer = Answer(*asked)) Send(line, *answer);
  }

  std::map<uint8_t, Line*> m_lines;
};

}  // namespace BattleCore
