#include "game/net/owed_answers.h"

#include <algorithm>
#include <limits>

#include "base/codec/pb_print.h"
#include "core/time/game_time.h"
#include "net/packet/cs_pkg_print.h"
#include "proto/command.h"
#include "proto/login.h"

static constexpr float kNever = -std::numeric_limits<float>::infinity();

static std::string ContentsOf(const net::CSPkg& request) {
  ProtoBase::PbPrintBuf text;
  net::PrintBody(text, *request.Body, request.Head->Cmd);
  return std::string(text.getVisualBuf());
}

void OwedAnswers::Ask(const Ref<net::CSPkg>& request, int32_t reply) {
  const std::string contents = ContentsOf(*request);
  std::erase_if(m_owed, [&](const Owed& each) { return each.Reply == reply && each.Contents == contents; });
  m_owed.push_back({request, reply, contents, kNever});
  if (GameClient::Instance().IsEntered()) Send(m_owed.back());
}

void OwedAnswers::Forget(int32_t reply) {
  std::erase_if(m_owed, [=](const Owed& each) { return each.Reply == reply; });
}

bool OwedAnswers::IsOwed(int32_t reply) const {
  return std::ranges::any_of(m_owed, [=](const Owed& each) { return each.Reply == reply; });
}

void OwedAnswers::OnUpdate() {
  const GameClient& client = GameClient::Instance();
  for (Owed& each : m_owed) {
    if (!client.IsEntered()) {
      each.SentAt = kNever;
    } else if (GameTime::unscaledTime > each.SentAt + client.MsgTimeout()) {
      Send(each);
    }
  }
}

// Before the role is in the game nothing else is answered.
void OwedAnswers::Send(Owed& owed) {
  constexpr int32_t kRole = net::CSRoleLoginRes::kCommand;
  if (owed.Reply != kRole && IsOwed(kRole)) return;
  owed.SentAt = GameTime::unscaledTime;
  GameClient::Instance().SendCSMsg(owed.Request);
}

// All copies of a request have the same number, so the answer to any of them will do. What the server tells by
// itself will do for a request that says nothing more: others want a certain shop or list. An answer without room
// for a number is that to the first request of its kind.
void OwedAnswers::OnAnswer(int32_t reply, std::optional<uint32_t> number) {
  const auto isAnswered = [=](const Owed& each) {
    if (each.Reply != reply) return false;
    const net::CSPkgHead& asked = *each.Request->Head;
    return !number || number == asked.Echo ||
           (number == 0u && each.Contents == ContentsOf(*ProtoUtil::BuildCSMsg(asked.Cmd)));
  };
  const auto answered = std::ranges::find_if(m_owed, isAnswered);
  if (answered != m_owed.end()) m_owed.erase(answered);
}
