#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "base/console.h"
#include "base/count_allocations.h"
#include "core/service/upcalls.h"
#include "core/time/game_time.h"
#include "engine/frame/frame.h"
#include "game/net/game_client.h"
#include "game/net/game_client_factory.h"
#include "game/net/proto_util.h"
#include "game/net/test_key.h"
#include "proto/command.h"
#include "proto/login.h"
#include "tools/stand_in_server/game_server.h"

namespace {
// Framing, cipher and checksum of a packet of 1 KB: 0 with the packet key, 1 with the simple key.
void SealAndOpen(benchmark::State& state) {
  bool simple = state.range(0) == 1;
  PacketFrame frame;
  frame.SetEncryptKey(kTestKey);
  ProtoBase::PbWriteBuf packet(1024);
  // Only these 8 bytes are written, 2 + 2 + 4; Seal still gets the full 1024 through beginPtr.
  packet.writeUInt16(12867);
  packet.writeUInt16(2010);
  packet.writeUInt32(1024);
  std::vector<uint8_t> bytes(2048);
  // Taken after the buffers exist, so the counter holds only what the loop allocates, as a total
  // over all passes.
  size_t before = allocations;
  for (auto _ : state) {
    int32_t length = frame.Seal({packet.beginPtr, 1024}, simple, bytes);
    PacketFrame::Head head;
    ProtoBase::PbReadBuf opened;
    std::string problem;
    std::span received = std::span(bytes).first(static_cast<size_t>(length));
    PacketFrame::ReadHead(received, head);
    if (frame.Open(head, received, bytes.size(), opened, problem) != PacketFrame::Opened::Good) std::abort();
  }
  state.counters["allocations"] = static_cast<double>(allocations - before);
}
BENCHMARK(SealAndOpen)->Arg(0)->Arg(1);

struct Login : IShellUpcalls {
  void OnServerConnected(bool) override {
    Ref<net::CSPkg> req = ProtoUtil::BuildCSMsg(2001);
    req->Body->ActLoginReq->Uin = 7;
    GameClient::Instance().SendCSMsg(req);
  }
  void OnAccount(CSMsgResult, Ref<net::CSPkg> msg) {
    GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
    GameClient::Instance().SetSimpleEncKey(msg->Body->ActLoginRes->SimpleEncKey);
  }
  void OnTime(CSMsgResult, Ref<net::CSPkg>) { ++Heard; }
  int32_t Heard = 0;
};

// 10,000 notifies at once, and the longest frame of the game that handles them.
void Flood(benchmark::State& state) {
  constexpr int32_t kNotifies = 10000;
  console::SetPrinting(false);
  VqGameClientFactory::RegistImp(GameClientFactoryImp::Instance().Get());
  // Never freed: the benchmark library may run Flood several times, and the registered pointer and
  // handlers must stay valid between the runs.
  static Login& login = *new Login;
  BaseClsTemplate<IShellUpcalls>::RegistImp(&login);
  GameClient& client = GameClient::Instance();
  client.RegCmdHandle(2002, CSMsgDelegate::Of<&Login::OnAccount>(&login));
  client.RegCmdHandle(2028, CSMsgDelegate::Of<&Login::OnTime>(&login));
  stand_in::GameServer server({.PacketKey = kTestKey});
  client.SetEncryptKey(kTestKey);
  client.Connect("127.0.0.1", server.Port(), false);

  double longest = 0;
  auto step = [&] {
    auto start = std::chrono::steady_clock::now();
    Frame::Run(0.001f);
    GameTime::StartFrame();
    client.OnUpdate();
    std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - start;
    longest = std::max(longest, took.count());
    server.Update();
  };
  while (!client.IsEntered()) step();
  // Frames spent on connecting and on the login are left out.
  longest = 0;
  for (auto _ : state) {
    login.Heard = 0;
    for (int32_t i = 0; i < kNotifies; ++i) server.Push(2028, std::string(100, '\0'));
    while (login.Heard < kNotifies) step();
  }
  state.counters["longest_frame_ms"] = longest;
  // Comes before the local server is destroyed at the end of the function.
  client.Shutdown();
}
BENCHMARK(Flood)->Unit(benchmark::kMillisecond);
}  // namespace
