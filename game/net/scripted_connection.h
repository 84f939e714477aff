// A game server without sockets, for tests of what features send and receive:
//
//   ScriptedConnection server;                   // from now on the game client talks to this one
//   auto mails = MakeRef<net::CSMailQueryListRes>();
//   server.Receive(mails);                       // as if the server had pushed it
//   EXPECT_EQ(server.Last<net::CSMailGetAttachReq>()->MailID, 7);
//   server.Reply(MakeRef<net::CSMailGetAttachRes>());
#pragma once

#include "game/net/game_client_factory.h"
#include "game/net/request.h"

class ScriptedConnection : IGameClientFactory {
 public:
  // The client counts as logged in.
  ScriptedConnection();
  ~ScriptedConnection() override;

  void Receive(const Ref<net::CSPkg>& packet);
  void ReceiveShort(const Ref<net::CSPkg>& packet);  // without the number of a request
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

 private:
  template <class T>
  static Ref<net::CSPkg> PacketOf(const Ref<T>& message) {
    Ref<net::CSPkg> packet = ProtoUtil::BuildCSMsg(T::kCommand);
    Ref<T> place(static_cast<T*>(request::MessageIn(packet, T::kCommand)));
    message->CopyTo(place);
    return packet;
  }
  Ptr<IGameClient> CreateTcpClient(const NetClientConfig&) override;
  void FreeClient(Ptr<IGameClient>) override {}
};
