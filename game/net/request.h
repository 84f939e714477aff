// Requests, replies and notifies by the types of their messages. This is how features talk to the server:
//
//   void MailDataMgr::Init() { RegCmdHandle<&MailDataMgr::OnNewMail>(this); }   // hears every such message
//
//   void MailDataMgr::QueryMailDetail(uint64_t mailId) {
//     Request<net::CSMailQueryDetailReq> request;
//     request->MailID = mailId;
//     request.Send<&MailDataMgr::OnQueryMailDetail>(this);
//   }
//
// The handler's argument says which reply it waits for. It hears of good news only; what went wrong, or why the
// server refused, the player has read already:
//
//   void OnQueryMailDetail(const Ref<net::CSMailQueryDetailRes>& reply);
//
// Who keeps nothing of the message can take `const net::CSMailQueryDetailRes&`.
//
// With the result before it, it hears of everything, and tells the player itself. Then the reply may be none:
//
//   void OnQueryMailDetail(CSMsgResult result, const Ref<net::CSMailQueryDetailRes>& reply);
//
// It is called once for each request, whatever happens, and never before `Send` has returned. InternalError means
// that nothing was sent. Nearly always there is no line then, and the player has read that: tips stay silent.
//
// Many replies need no handler: what has changed comes in a message of its own, or the player only has to see what
// they give him. He reads what went wrong here, too:
//
//   request.Send<net::CSTitleWearRes>();
//   request.Claim<net::CSGetCumuKJAwardRes>();
//
// What a handler keeps of a message stays as it is.
#pragma once

#include <functional>

#include "game/net/game_client.h"
#include "game/net/proto_util.h"
#include "game/net/qex_util.h"
#include "proto/result.h"

// True, after telling the player why, when the server has refused.
bool IsRefused(const net::ProtoResult& result);
// False, after telling the player why, when there is no answer or the server has refused.
template <class Reply>
bool HasSucceeded(CSMsgResult result, const Ref<Reply>& reply) {
  return !QexUtil::CheckHaveError<Reply>(result, reply) && !IsRefused(*reply->Result);
}

namespace request {
RefCounted* MessageIn(const Ref<net::CSPkg>& packet, int32_t command);

// As GameClient::SendCSMsg, but `hear` is called in any case, and only later.
void Send(const Ref<net::CSPkg>& packet, int32_t reply, const CSMsgDelegate& hear, bool showsWait = true);

inline void Ignore(CSMsgResult, Ref<net::CSPkg>) {}

// Without any nothing happens.
void ShowRewards(const Ref<net::CSBootyAwardList>& rewards, bool withExperience);
// Some replies call their rewards BootyAwardList, others BootyList.
template <class Reply>
Ref<net::CSBootyAwardList> RewardsOf(const Reply& reply) {
  if constexpr (requires { reply.BootyAwardList; }) {
    return reply.BootyAwardList;
  } else {
    return reply.BootyList;
  }
}

template <class T>
struct MessageOf {
  using Type = T;
};
template <class T>
struct MessageOf<Ref<T>> {
  using Type = T;
};
template <class Method>
struct Handler;
template <class O, class M>
struct Handler<void (O::*)(M)> : MessageOf<std::decay_t<M>> {};
template <class O, class M>
struct Handler<void (O::*)(CSMsgResult, M)> : MessageOf<std::decay_t<M>> {};
template <auto Method>
using Message = typename Handler<decltype(Method)>::Type;

// `hear` takes the message alone, or the result and the message.
template <class T, class F>
void Receive(CSMsgResult result, const Ref<net::CSPkg>& packet, F&& hear) {
  Ref<T> message(static_cast<T*>(MessageIn(packet, T::kCommand)));
  if constexpr (std::is_invocable_v<F, CSMsgResult, const Ref<T>&>) {
    hear(result, message);
  } else {
    if (QexUtil::CheckHaveError<T>(result, message)) return;
    if constexpr (requires { message->Result->Ret; }) {
      if (IsRefused(*message->Result)) return;
    }
    if constexpr (std::is_invocable_v<F, const Ref<T>&>) {
      hear(message);
    } else {
      hear(*message);
    }
  }
}
template <auto Method, class O>
void Receive(O& owner, CSMsgResult result, Ref<net::CSPkg> packet) {
  Receive<Message<Method>>(result, packet, std::bind_front(Method, std::ref(owner)));
}
}  // namespace request

template <auto... Methods, class O>
void RegCmdHandle(O* owner) {
  (GameClient::Instance().RegCmdHandle(request::Message<Methods>::kCommand,
                                       CSMsgDelegate::Of<&request::Receive<Methods, O>>(owner)),
   ...);
}

template <class T>
class Request {
 public:
  T* operator->() const { return static_cast<T*>(request::MessageIn(m_packet, T::kCommand)); }
  // For callers that may send the same request again later.
  const Ref<net::CSPkg>& Packet() const { return m_packet; }

  // The player waits until the reply is there, unless `showsWait` is false.
  template <auto Method, class O>
  void Send(O* owner, bool showsWait = true) {
    request::Send(m_packet, request::Message<Method>::kCommand,
                  CSMsgDelegate::Of<&request::Receive<Method, O>>(owner), showsWait);
  }
  // As above, with a function, for callers who bring along what comes next:
  //   request.Send<net::CSLevelReliveRes>(this, [onRelive](const auto&) { onRelive(); });
  template <class Reply, class O, class F>
  void Send(O* owner, F hear, bool showsWait = true) {
    auto receive = [hear](CSMsgResult result, Ref<net::CSPkg> packet) {
      request::Receive<Reply>(result, packet, hear);
    };
    request::Send(m_packet, Reply::kCommand, CSMsgDelegate::Fn(owner, receive), showsWait);
  }
  // Nobody hears of a success.
  template <class Reply>
  void Send() {
    Send<Reply>(&GameClient::Instance(), [](const auto&) {});
  }
  // Shows what the reply gives.
  template <class Reply>
  void Claim(bool withExperience = false) {
    Send<Reply>(&GameClient::Instance(), [withExperience](const Ref<Reply>& reply) {
      request::ShowRewards(request::RewardsOf(*reply), withExperience);
    });
  }
  // The reply goes to the handlers that were registered for every `Reply`. Nobody else hears what becomes of the
  // request: these functions answer whether it was sent.
  template <class Reply>
  bool SendFor() {
    return GameClient::Instance().SendCSMsg(m_packet, Reply::kCommand, {});
  }
  // As above, but the player waits for the reply, too: the second of two quick taps buys nothing more.
  template <class Reply>
  bool SendOnceFor() {
    return GameClient::Instance().SendCSMsg(m_packet, Reply::kCommand, CSMsgDelegate::Plain<&request::Ignore>());
  }
  // Sends without waiting for a reply.
  bool Send() { return GameClient::Instance().SendCSMsg(m_packet); }

 private:
  Ref<net::CSPkg> m_packet = ProtoUtil::BuildCSMsg(T::kCommand);
};
