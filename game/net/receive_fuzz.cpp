// What a game server, or somebody in its place, may send. The first byte chooses: a stream of frames in pieces, or
// a packet that has passed all checks of its frame.
#include <algorithm>
#include <cstring>

#include "base/console.h"
#include "game/net/game_client.h"
#include "game/net/game_client_factory.h"
#include "proto/command.h"

namespace {
// Hands out the bytes in pieces of changing length.
class FeedingSocket : public IClientSocket {
 public:
  explicit FeedingSocket(std::span<const uint8_t> bytes) : m_rest(bytes) {}
  bool IsConnected() const override { return m_connected; }
  int32_t LastSockError() const override { return 0; }
  std::string LastErrDesc() const override { return {}; }
  void RegEventHandle(Delegate<void(ClientSocketEventType)> handler) override { m_handler = handler; }
  bool Connect(const std::string&, int32_t, int32_t, int32_t) override {
    m_connected = true;
    m_handler(ClientSocketEventType::EventConnected);
    return true;
  }
  void Close() override { m_connected = false; }
  void Shutdown() override { m_connected = false; }
  bool Send(const uint8_t*, int32_t, int32_t) override { return true; }
  int32_t Recv(uint8_t* buf, int32_t offset, int32_t maxSize) override {
    m_piece = m_piece * 7 % 61 + 1;
    size_t count = std::min({m_rest.size(), m_piece, static_cast<size_t>(maxSize)});
    std::copy_n(m_rest.begin(), count, buf + offset);
    m_rest = m_rest.subspan(count);
    return static_cast<int32_t>(count);
  }
  void Update() override {}
  void LateUpdate() override {}

 private:
  std::span<const uint8_t> m_rest;
  size_t m_piece = 1;
  bool m_connected = false;
  Delegate<void(ClientSocketEventType)> m_handler;
};

// Keeps the handler that the game client registers.
class ProbeClient : public IGameClient, public IGameClientFactory {
 public:
  bool Connect(const std::string&, int32_t) override { return true; }
  void Close() override {}
  void SetSimpleEncKey(uint32_t) override {}
  void SetEncryptKey(const std::string&) override {}
  bool SendCsMsg(const ProtoBase::PbWriteBuf&, bool) override { return true; }
  void RegEventConnected(Delegate<void()>) override {}
  void RegEventConnectFail(Failure) override {}
  void RegEventClosed(Failure) override {}
  void RegEventRecvData(Delegate<bool(ProtoBase::PbReadBuf&)> handler) override { OnRecvData = handler; }
  Ptr<IGameClient> CreateTcpClient(const NetClientConfig&) override { return this; }
  void FreeClient(Ptr<IGameClient>) override {}

  Delegate<bool(ProtoBase::PbReadBuf&)> OnRecvData;
};

ProbeClient& Game() {
  static ProbeClient& probe = *new ProbeClient;
  if (!probe.OnRecvData) {
    console::SetPrinting(false);
    VqGameClientFactory::RegistImp(&probe);
    GameClient::Instance();
  }
  return probe;
}

// Gives the first frames a right checksum, which no random bytes ever have. The simple key is zeros.
void Repair(std::vector<uint8_t>& bytes) {
  constexpr size_t kHead = PacketFrame::SecPkgPartLen + PacketFrame::kShortestPacket;
  Crc32 sum;
  for (size_t at = 0; at + kHead <= bytes.size();) {
    ProtoBase::PbReadBuf in(bytes.data() + at, kHead);
    uint32_t length;
    uint32_t packet;
    in.readUInt32(length, 2);
    in.readUInt32(packet, 16);
    if (length < kHead || length > bytes.size() - at || packet > length - PacketFrame::SecPkgPartLen) return;
    ProtoBase::PbWriteBuf out(bytes.data() + at, kHead);
    out.writeUInt32(sum.ComputeChecksum(std::span(bytes).subspan(at + PacketFrame::SecPkgPartLen, packet)), 6);
    at += length;
  }
}

void Stream(std::span<const uint8_t> data) {
  std::vector<uint8_t> bytes(data.begin(), data.end());
  Repair(bytes);
  NetClientConfig config{.m_sendBuffSize = 64, .m_recvBuffSize = 600, .encKey = "key"};
  NetClient client(std::make_unique<FeedingSocket>(bytes), config);
  client.RegEventRecvData(Game().OnRecvData);
  client.Connect("", 0);
  for (int32_t i = 0; i < 30; ++i) Guarded("update", [&] { client.Update(); });
}

void Packet(std::span<const uint8_t> data) {
  // A copy of its own size: reading behind it is noticed.
  std::vector<uint8_t> bytes(data.begin(), data.end());
  ProtoBase::PbReadBuf packet(bytes.data(), static_cast<int32_t>(bytes.size()));
  Guarded("packet", [&] { Game().OnRecvData(packet); });
}
}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  if (size == 0) return 0;
  data[0] % 2 ? Stream({data + 1, size - 1}) : Packet({data + 1, size - 1});
  return 0;
}
