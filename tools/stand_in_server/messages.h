// For pages that speak in the game's own messages instead of writing bytes:
//
//   Tell<net::CSNotifyPet>(server, [](auto& notify) { notify.Count = 1; });
//   Answer<net::CSPetUpReq, net::CSPetUpRes>(server, [](const auto& asked, auto& reply) { reply.ID = asked.ID; });
#pragma once

#include <algorithm>

#include "base/error.h"
#include "proto/result.h"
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

// Whether this value is among the first `count` of a message's list.
template <class List>
bool Holds(const List& list, int64_t count, int32_t value) {
  for (int64_t i = 0; i < count; ++i) {
    if (list[static_cast<size_t>(i)] == value) return true;
  }
  return false;
}

// Ends a request with a text for the player, for what he may try and the server doesn't allow: whoever answers it
// asks first, and takes and gives only when nothing can be refused any more. A request that the game would never
// send ends the connection instead (Require).
struct Refused : GameError {
  explicit Refused(uint32_t text, std::string word = {})
      : GameError("refused: " + std::to_string(text)), Text(text), Word(std::move(word)) {}
  uint32_t Text;
  std::string Word;  // what the text has a place for, such as a level
};
inline void RefuseUnless(bool isAllowed, uint32_t text) {
  if (!isAllowed) throw Refused(text);
}

// What a request names: a row of the tables or an item, something that a map has by its key, a row of a page's own
// list. All raise when there is none.
template <class T>
T Known(T named, const char* otherwise) {
  Require(named != nullptr, otherwise);
  return named;
}
template <class Map, class Key>
auto& Known(Map& all, const Key& key, const char* otherwise) {
  const auto named = all.find(key);
  Require(named != all.end(), otherwise);
  return named->second;
}
template <class Rows, class Id, class Field>
const auto& Known(const Rows& rows, const Id& id, Field field, const char* otherwise) {
  const auto named = std::ranges::find(rows, id, field);
  Require(named != std::end(rows), otherwise);
  return *named;
}

// Tries what may be refused without a text for the player. False: it was refused.
inline bool IsGranted(const std::function<void()>& action) {
  try {
    action();
    return true;
  } catch (const Refused&) {
    return false;
  }
}
// Does it so many times, or fewer if the player may not go on; but the first time it may refuse the request.
// Returns how often it was done.
inline int32_t Repeat(int32_t times, const std::function<void()>& action) {
  Require(times > 0, "nothing is asked for");
  action();
  int32_t done = 1;
  while (done < times && IsGranted(action)) ++done;
  return done;
}

template <class Request, class Reply>
void Answer(GameServer& server, std::function<void(const Request& request, Reply& reply)> fill) {
  server.Answer(Request::kCommand, Reply::kCommand, [fill = std::move(fill), &server](const Packet& packet) {
    return Packed<Reply>([&](Reply& reply) {
      try {
        fill(*Unpacked<Request>(packet), reply);
      } catch (const Refused& why) {
        if constexpr (requires { reply.Result; }) {
          reply.Result->Ret = static_cast<int32_t>(why.Text);
          reply.Result->ParamCnt = !why.Word.empty();
          reply.Result->Params[0] = why.Word;
        }
        server.Refuse();
      }
    });
  });
}

}  // namespace stand_in
