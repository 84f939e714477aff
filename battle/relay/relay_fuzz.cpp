// What a relay server, or somebody in its place, may send into a battle of two players. The first byte of each
// piece is its length, the next one its command.
#include "base/codec/pb_buf.h"
#include "battle/files/config_folder.h"
#include "battle/lut/built_lut.h"
#include "battle/relay/battle_client.h"
#include "battle/relay/battle_relay_input.h"
#include "battle/relay/battle_relay_step.h"
#include "battle/relay/relay_frame_data_set.h"
#include "battle/run/battle_runner.h"

using namespace BattleCore;

namespace {
constexpr uint32_t kRoom = 7;

struct Line : IBattleSocket {
  bool Create(const std::string&, int32_t, const BattleSocketOnConnect& onConnected) override {
    return onConnected();
  }
  void SetHandleRead(OnHandleRead handleRead) override { Read = std::move(handleRead); }
  void Close() override {}
  void Update() override {}
  bool SendTo(std::span<const uint8_t>) override { return true; }
  static inline OnHandleRead Read;
};

// Hands the client a packet with the right head, and with the right room where a packet of this kind has one.
void Receive(uint8_t cmd, std::span<const uint8_t> body) {
  std::vector<uint8_t> bytes(4 + body.size());
  ProtoBase::PbWriteBuf head(bytes.data(), static_cast<int32_t>(bytes.size()));
  std::copy(body.begin(), body.end(), bytes.begin() + 4);
  bytes[0] = 66;
  bytes[1] = cmd;
  head.writeUInt16(static_cast<uint16_t>(bytes.size()), 2);
  bool hasResult = cmd == 2 || cmd == 7;
  if (hasResult && bytes.size() >= 16) head.writeUInt32(0, 4);
  if (bytes.size() >= 16) {
    head.writeUInt32(kRoom, hasResult ? 8 : 4);
    head.writeUInt32(0, hasResult ? 12 : 8);
  }
  Line::Read(bytes);
}

struct Garden {
  Garden() {
    LoadBuiltLut();
    ReadRecordFile("content/battle/garden/pair.txt", Start);
    BattleSockectFactory::SetCreateFunc(BattleSockectFactory::BattleSocketCreateFunc::Fn(
        this, []() -> std::unique_ptr<IBattleSocket> { return std::make_unique<Line>(); }));
  }
  const ConfigFolder Tables{"content/battle/garden/tables"};
  const ConfigSet Config{Tables};
  StartLevelParam Start;
};

void Play(const Garden& garden, std::span<const uint8_t> data) {
  double now = 100;
  auto clock = BattleStep::Clock::Fn(&now, [&now] { return now; });
  RelayFrameDataSet frames;
  BattleClient client(clock);
  BattleRelayInput input;
  BattleRelayStep step(clock);
  Battle battle(garden.Config, 30, 1);
  client.Connect({.server = "relay", .roomId = kRoom, .roleId = 1}, frames);
  if (data[0] % 4 != 0) {
    // Most battles begin as they should: 15 frames a second, the usual speed, everybody is there.
    const uint8_t login[22] = {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 15, 0, 0, 0, 0, 0, 10};
    const uint8_t ready[25] = {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 3};
    Receive(2, login);
    client.SendReadyBattleData(0);
    Receive(7, ready);
  }
  input.BindSource(client, frames);
  step.BindSource(client, frames);
  if (!battle.StartLevel(garden.Start, input, step)) return;
  for (data = data.subspan(1); data.size() > 2; now += 1.0f / 30) {
    size_t length = std::min<size_t>(data[0], data.size() - 2);
    Receive(data[1] % 16, data.subspan(2, length));
    data = data.subspan(2 + length);
    client.Update();
    step.UpdateStep();
    input.LateUpdate();
    client.LateUpdate();
  }
}
}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static const Garden& garden = *new Garden;
  if (size > 0) Play(garden, {data, size});
  return 0;
}
