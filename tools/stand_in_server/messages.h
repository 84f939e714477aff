// For pages that speak in the game's own messages instead of writing bytes:
//
//   Tell<net::CSNotifyPet>(server, [](auto& notify) { notify.Count = 1; });
//   Answer<net::CSPetUpReq, net::CSPetUpRes>(server, [](const auto& asked, auto& reply) { reply.ID = asked.ID; });
#pragma once

#include "base/error.h"
#include "tools/stand_in_server/game_server.h"
#include "tools/stand_in_server/packed.h"

namespace stand_in {

template <class T>
Ref<T> Unpacked(const Packet& packet) {
  Ref<T> message = MakeRef<T>();
  ProtoBase::PbReadBuf bytes(reinterpret_cast<const uint8_t*>(packet.Body.data()),
                             static_cast<int32_t>(packet.Body.size()));
  message->unpack(bytes);
  return message;
}

// Tells the player whose request is being answered, or who enters.
template <class T>
void Tell(GameServer& server, const std::function<void(T& notify)>& fill) {
  server.Tell(T::kCommand, Packed<T>(fill));
}

template <class Reply>
bool IsRefusal(const Reply& reply) {
  if constexpr (requires { reply.Result->Ret; }) return reply.Result->Ret != 0;
  return false;
}

// Ends a request with a text for the player, for what he may try and the server doesn't allow. A request that the
// game would never send ends the connection instead (Require).
struct Refused : GameError {
  explicit Refused(uint32_t text) : GameError("refused: " + std::to_string(text)), Text(text) {}
  uint32_t Text;
};
inline void RefuseUnless(bool isAllowed, uint32_t text) {
  if (!isAllowed) throw Refused(text);
}

template <class Request, class Reply>
void Answer(GameServer& server, std::function<void(const Request& request, Reply& reply)> fill) {
  server.Answer(Request::kCommand, Reply::kCommand, [fill = std::move(fill), &server](const Packet& packet) {
    return Packed<Reply>([&](Reply& reply) {
      if constexpr (requires { reply.Result->Ret; }) {
        try {
          fill(*Unpacked<Request>(packet), reply);
        } catch (const Refused& why) {
          reply.Result->Ret = static_cast<int32_t>(why.Text);
        }
      } else {
        fill(*Unpacked<Request>(packet), reply);
      }
      if (IsRefusal(reply)) server.Refuse();
    });
  });
}

// A request about one thing, by the member that names it: `grant` answers 0, or the text that says why not.
template <class Request, class Reply, class Id>
void AnswerAbout(GameServer& server, Id Request::*id, std::function<uint32_t(uint32_t)> grant) {
  Answer<Request, Reply>(server, [=](const Request& asked, Reply& reply) {
    auto which = static_cast<uint32_t>(asked.*id);
    if constexpr (requires { reply.FashionID; }) reply.FashionID = static_cast<int32_t>(which);
    reply.Result->Ret = grant(which);
  });
}

}  // namespace stand_in
