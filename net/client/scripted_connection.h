// A game server without sockets, for tests of what features send and receive:
//
//   ScriptedConnection server;                   // before the first use of the game client
//   auto mails = MakeRef<net::CSMailQueryListRes>();
//   server.Receive(mails);                       // as if the server had pushed it
//   EXPECT_EQ(server.Last<net::CSMailGetAttachReq>()->MailID, 7);
//   server.Reply(MakeRef<net::CSMailGetAttachRes>());
#pragma once

#include "net/client/game_client_factory.h"
#include "net/client/request.h"

class ScriptedConnection : public IGameClient, public IGameClientFactory {
 public:
  // The client counts as logged in.
  ScriptedConnection();

  void Receive(const Ref<net::CSPkg>& packet);
  // The answer to the last request.
  void Reply(const Ref<net::CSPkg>& packet);
  template <class T>
  void Receive(const Ref<T>& message) {
    Receive(PacketOf(message));
  }
  template <class T>
  void Reply(const Ref<T>& message) {
    Reply(PacketOf(message));
  }
  // The last request; none when it is another one.
  template <class T>
  Ref<T> Last() const {
    bool isThat = !Sent.empty() && Sent.back()->Head->Cmd == T::kCommand;
    return Ref<T>(isThat ? static_cast<T*>(request::MessageIn(Sent.back(), T::kCommand)) : nullptr);
  }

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
  template <class T>
  static Ref<net::CSPkg> PacketOf(const Ref<T>& message) {
    Ref<net::CSPkg> packet = ProtoUtil::BuildCSMsg(T::kCommand);
    Ref<T> place(static_cast<T*>(request::MessageIn(packet, T::kCommand)));
    message->CopyTo(place);
    return packet;
  }
  Delegate<void()> m_onConnected;
  Delegate<bool(ProtoBase::PbReadBuf&)> m_onData;
};
