/*
 * Plays the server's side with real bytes: packets are packed and unpacked on their way, so a
 * message that can't be serialized throws GameError. SendCsMsg appends each request to Sent, and
 * Reply takes the echo from the newest one there, before Receive hands the bytes to the client's
 * handler.
 */
#include "net/client/scripted_connection.h"

#include "base/format.h"
#include "net/client/game_client.h"

ScriptedConnection::ScriptedConnection() {
  VqGameClientFactory::RegistImp(this);
  GameClient::Instance().SetStatus(GameClientStatus::StatusEnter);
}

void ScriptedConnection::Receive(const Ref<net::CSPkg>& packet) {
  constexpr int32_t kLongest = 1 << 20;
  ProtoBase::PbWriteBuf bytes(kLongest);
  if (packet->pack(bytes) != 0) throw GameError("a server can't send this");
  ProtoBase::PbReadBuf received(bytes);
  m_onData(received);
}

void ScriptedConnection::Reply(const Ref<net::CSPkg>& packet) {
  // Sent must hold a request by now, as back() needs a vector that isn't empty.
  packet->Head->Echo = Sent.back()->Head->Echo;
  Receive(packet);
}

bool ScriptedConnection::Connect(const std::string& host, int32_t port) {
  Connected = Format("{0}:{1}", host, port);
  m_onConnected();
  return true;
}

bool ScriptedConnection::SendCsMsg(const ProtoBase::PbWriteBuf& buff, bool) {
  ProtoBase::PbReadBuf bytes(buff);
  auto packet = MakeRef<net::CSPkg>();
  if (packet->unpack(bytes) != 0) throw GameError("the server can't read this");
  Sent.push_back(packet);
  return true;
}
