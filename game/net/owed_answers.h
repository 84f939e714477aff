// Answers that the player can't do without: his data, the functions that are open, the goods of the shop, the
// stage that he waits for. Each request is sent again until its answer is there, also over the next line and after
// a new login. On one line the pauses grow: a server that has too much to do would never catch up.
//
//   AskUntilAnswered<net::CSGuideFuncOpenedRes>(Request<net::CSGuideFuncOpenedReq>());  // he goes on meanwhile
//   WaitUntilAnswered<net::CSCancelMatchRes>(Request<net::CSCancelMatchReq>());         // until the first answer
//
// The answer goes to the handlers that were registered for it (RegCmdHandle), and may come twice. Who also wants
// to know that there is none yet, or why the server refuses, brings a function, as for Request::Send:
//
//   WaitUntilAnswered<net::CSGetRankRes>(request, this, [](CSMsgResult result, const auto& reply) { ... });
//
// It may be called several times: with MsgTimeOut the server may have got the request, with InternalError it
// wasn't sent. The player reads only once that there is no answer. When the owner is gone nobody is called, but
// the request goes on.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/singleton/singleton.h"
#include "game/net/request.h"

class OwedAnswers : public Singleton<OwedAnswers> {
 public:
  struct Question {
    Ref<net::CSPkg> Request;
    int32_t Answer = 0;
    int32_t Until = 0;  // the answer, or the notice that has to follow it
    CSMsgDelegate Hear{};
    bool ShowsWait = false;       // the player waits for the first answer
    bool OutlivesLogout = false;  // the request goes on when the same role is back
  };
  // Takes the place of the same request, if that is owed still.
  void Ask(const Question& question);
  // From now on this role plays. 0: nobody, for the player leaves, or goes to another server.
  void BeginRole(uint64_t role);
  // He wants something else by now.
  void Forget(int32_t until);
  void Forget(const Ref<net::CSPkg>& request);
  bool IsOwed(int32_t until) const;
  // Whether the request of this number goes on: then its answer is heard however late it comes.
  bool IsRepeated(uint32_t number) { return Find(number) != nullptr; }
  // Whether the answer to the same request may come any moment.
  bool IsOnItsWay(const Ref<net::CSPkg>& request) const;
  void OnUpdate();
  // GameClient tells it of each packet before anybody else hears of that, and may fail. `number`: that of the
  // request, 0 when nobody has asked. A short packet has no room for one: then it is returned.
  uint32_t OnAnswer(int32_t command, std::optional<uint32_t> number);

 private:
  struct Owed : Question {
    std::string Contents{};
    uint64_t Role = 0;
    double SentAt = 0;  // on this line
    double Pause = 0;   // seconds until it is sent again
    bool IsLate = false;
  };
  Owed* Find(uint32_t number);
  void Send(Owed& owed);
  static void TellMissing(Owed& owed, CSMsgResult result);

  std::vector<Owed> m_owed;  // in the order in which the server answers
  uint64_t m_role = 0;
};

template <class Reply, class T>
void AskUntilAnswered(const Request<T>& request) {
  OwedAnswers::Instance().Ask({request.Packet(), Reply::kCommand, Reply::kCommand});
}
template <class Reply, class T>
void WaitUntilAnswered(const Request<T>& request) {
  OwedAnswers::Instance().Ask({.Request = request.Packet(),
                               .Answer = Reply::kCommand,
                               .Until = Reply::kCommand,
                               .Hear = CSMsgDelegate::Plain<&request::Ignore>(),
                               .ShowsWait = true});
}

// The server answers with a yes, and what the player needs comes in a message of its own.
template <class Notice, class Reply, class T, class O, class F>
void AskUntilTold(const Request<T>& request, O* owner, F hear, bool showsWait, bool outlivesLogout = false) {
  const auto receive = [hear](CSMsgResult result, const Ref<net::CSPkg>& packet) {
    request::Receive<Reply>(result, packet, hear);
  };
  OwedAnswers::Instance().Ask({.Request = request.Packet(),
                               .Answer = Reply::kCommand,
                               .Until = Notice::kCommand,
                               .Hear = CSMsgDelegate::Fn(owner, receive),
                               .ShowsWait = showsWait,
                               .OutlivesLogout = outlivesLogout});
}

template <class Reply, class T, class O, class F>
void AskUntilAnswered(const Request<T>& request, O* owner, F hear) {
  AskUntilTold<Reply, Reply>(request, owner, hear, false);
}
template <class Reply, class T, class O, class F>
void WaitUntilAnswered(const Request<T>& request, O* owner, F hear, bool outlivesLogout = false) {
  AskUntilTold<Reply, Reply>(request, owner, hear, true, outlivesLogout);
}
