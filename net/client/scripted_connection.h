// A game server without sockets, for tests of what features send and receive:
//
//   ScriptedConnection server;              // before the first use of the game client
//   auto notify = ProtoUtil::BuildCSMsg(4600);
//   server.Receive(notify);                 // as if the server had pushed it
//   EXPECT_EQ(server.Sent.back()->Head->Cmd, 4603);
//   server.Reply(ProtoUtil::BuildCSMsg(4604));
#pragma once

#include "net/client/game_client_factory.h"
#include "net/packet/cs_pkg.h"

class ScriptedConnection : public IGameClient, public IGameClientFactory {
 public:
  // The client counts as logged in.
  ScriptedConnection();

  void Receive(const Ref<net::CSPkg>& packet);
  // The answer to the last request.
  void Reply(const Ref<net::CSPkg>& packet);

  std::vector<Ref<net::CSPkg>> Sent;
  std::string Connected;  // "host:port" of the last attempt

  Ptr<IGameClient> CreateTcpClient(const NetClientConfig&) override { return this; }
  void FreeClient(Ptr<IGameClient>) override {}
  bool Connect(const std::string& host, int32_t port) override;
  void Close() override {}
  void SetSimpleEncKey(uint32_t) override {}
  void SetEncryptKey(const std::string&) override {}
  bool SendCsMsg(const ProtoBase::PbWriteBuf& buff, bool simpleEnc) override;
  void RegEventConnected(Delegate<void()> handler) override { m_onConnected = std::move(handler); }
  void RegEventConnectFail(Failure) override {}
  void RegEventClosed(Failure) override {}
  void RegEventRecvData(Delegate<bool(ProtoBase::PbReadBuf&)> handler) override { m_onData = std::move(handler); }

 private:
  Delegate<void()> m_onConnected;
  Delegate<bool(ProtoBase::PbReadBuf&)> m_onData;
};
