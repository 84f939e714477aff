// Answers that the player can't do without, and that nobody else would miss: his data, the functions that are
// open, the goods of the shop. Each request is sent again until its answer is there, also over the next line.
//
//   AskUntilAnswered<net::CSGuideFuncOpenedRes>(Request<net::CSGuideFuncOpenedReq>());
//
// The answer goes to the handlers that were registered for it (RegCmdHandle), and may come twice.
#pragma once

#include <set>
#include <string>
#include <vector>

#include "core/singleton/singleton.h"
#include "game/net/request.h"

class OwedAnswers : public Singleton<OwedAnswers> {
 public:
  // Takes the place of the same request, if that is owed still.
  void Ask(const Ref<net::CSPkg>& request, int32_t reply);
  // For a new login, which asks for everything anew, and for the way out.
  void Forget() { m_owed.clear(); }
  void Forget(int32_t reply);  // the player wants something else by now
  bool IsOwed(int32_t reply) const;
  void OnUpdate();

 private:
  struct Owed {
    Ref<net::CSPkg> Request;
    int32_t Reply = 0;
    std::string Contents{};
    float SentAt = 0;
  };
  static void Send(Owed& owed);
  void OnAnswer(CSMsgResult result, Ref<net::CSPkg> answer);

  std::vector<Owed> m_owed;
  std::set<int32_t> m_heard;  // the replies for which OnAnswer is registered
};

template <class Reply, class T>
void AskUntilAnswered(const Request<T>& request) {
  OwedAnswers::Instance().Ask(request.Packet(), Reply::kCommand);
}
