// Answers that the player can't do without, and that nobody else would miss: his data, the functions that are
// open, the goods of the shop. Each request is sent again until its answer is there, also over the next line and
// after a new login.
//
//   AskUntilAnswered<net::CSGuideFuncOpenedRes>(Request<net::CSGuideFuncOpenedReq>());
//
// The answer goes to the handlers that were registered for it (RegCmdHandle), and may come twice.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/singleton/singleton.h"
#include "game/net/request.h"

class OwedAnswers : public Singleton<OwedAnswers> {
 public:
  // Takes the place of the same request, if that is owed still.
  void Ask(const Ref<net::CSPkg>& request, int32_t reply);
  void Forget() { m_owed.clear(); }  // the player leaves, or goes to another server
  void Forget(int32_t reply);        // he wants something else by now
  bool IsOwed(int32_t reply) const;
  void OnUpdate();
  // GameClient tells it of each packet before anybody else hears of that, and may fail. `number`: that of the
  // request, 0 when nobody has asked. A short packet has no room for one.
  void OnAnswer(int32_t reply, std::optional<uint32_t> number);

 private:
  struct Owed {
    Ref<net::CSPkg> Request;
    int32_t Reply = 0;
    std::string Contents{};
    float SentAt = 0;
  };
  void Send(Owed& owed);

  std::vector<Owed> m_owed;  // in the order in which the server answers
};

template <class Reply, class T>
void AskUntilAnswered(const Request<T>& request) {
  OwedAnswers::Instance().Ask(request.Packet(), Reply::kCommand);
}
