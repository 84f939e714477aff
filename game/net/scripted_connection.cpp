#include "game/net/scripted_connection.h"

#include "base/format.h"
#include "game/net/owed_answers.h"

namespace {
ScriptedConnection* server = nullptr;

// The game client keeps its line as long as the program runs; each test has a server of its own.
struct Line : IGameClient {
  bool Connect(const std::string& host, int32_t port) override {
    if (server) server->Connected = Format("{0}:{1}", host, port);
    OnConnected();
    return true;
  }
  bool SendCsMsg(const ProtoBase::PbWriteBuf& buff, bool) override {
    ProtoBase::PbReadBuf bytes(buff);
    auto packet = MakeRef<net::CSPkg>();
    if (packet->unpack(bytes) != 0) throw GameError("the server can't read this");
    if (server) server->Sent.push_back(packet);
    return true;
  }
  void Close() override {}
  void SetSimpleEncKey(uint32_t) override {}
  void SetEncryptKey(const std::string&) override {}
  void RegEventConnected(Delegate<void()> handler) override { OnConnected = std::move(handler); }
  void RegEventConnectFail(Failure) override {}
  void RegEventClosed(Failure) override {}
  void RegEventRecvData(Delegate<bool(ProtoBase::PbReadBuf&)> handler) override { OnData = std::move(handler); }

  Delegate<void()> OnConnected;
  Delegate<bool(ProtoBase::PbReadBuf&)> OnData;
} line;
}  // namespace

ScriptedConnection::ScriptedConnection() {
  server = this;
  VqGameClientFactory::RegistImp(this);
  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
  OwedAnswers::Instance() = {};  // what other tests have asked for
}

ScriptedConnection::~ScriptedConnection() {
  server = nullptr;
  VqGameClientFactory::RegistImp(nullptr);
}

Ptr<IGameClient> ScriptedConnection::CreateTcpClient(const NetClientConfig&) { return &line; }

static void Bring(const auto& packet) {
  constexpr int32_t kLongest = 1 << 20;
  ProtoBase::PbWriteBuf bytes(kLongest);
  if (packet.pack(bytes) != 0) throw GameError("a server can't send this");
  ProtoBase::PbReadBuf received(bytes);
  line.OnData(received);
}

void ScriptedConnection::Receive(const Ref<net::CSPkg>& packet) { Bring(*packet); }

void ScriptedConnection::ReceiveShort(const Ref<net::CSPkg>& packet) {
  const auto brief = MakeRef<net::CSMiniPkg>();
  brief->Head->Cmd = packet->Head->Cmd;
  brief->create();
  brief->Body = packet->Body;
  Bring(*brief);
}

void ScriptedConnection::Reply(const Ref<net::CSPkg>& packet) {
  packet->Head->Echo = Sent.back()->Head->Echo;
  Receive(packet);
}
