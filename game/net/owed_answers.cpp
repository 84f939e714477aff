#include "game/net/owed_answers.h"

#include <algorithm>
#include <limits>

#include "base/codec/pb_print.h"
#include "core/time/game_time.h"
#include "net/packet/cs_pkg_print.h"
#include "proto/command.h"

static constexpr float kNever = -std::numeric_limits<float>::infinity();

static std::string ContentsOf(const net::CSPkg& request) {
  ProtoBase::PbPrintBuf text;
  net::PrintBody(text, *request.Body, request.Head->Cmd);
  return std::string(text.getVisualBuf());
}

void OwedAnswers::Ask(const Ref<net::CSPkg>& request, int32_t reply) {
  if (m_heard.insert(reply).second) {
    GameClient::Instance().RegCmdHandle(reply, CSMsgDelegate::Of<&OwedAnswers::OnAnswer>(this));
  }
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

void OwedAnswers::Send(Owed& owed) {
  owed.SentAt = GameTime::unscaledTime;
  GameClient::Instance().SendCSMsg(owed.Request);
}

// All copies of a request have the same number, so the answer to any of them will do. What the server tells by
// itself has none, and will do for a request that says nothing more: others want a certain shop or list.
void OwedAnswers::OnAnswer(CSMsgResult result, Ref<net::CSPkg> answer) {
  if (result != CSMsgResult::NoError) return;
  std::erase_if(m_owed, [&](const Owed& each) {
    const net::CSPkgHead &told = *answer->Head, &asked = *each.Request->Head;
    if (each.Reply != told.Cmd) return false;
    return told.Echo == asked.Echo ||
           (told.Echo == 0 && each.Contents == ContentsOf(*ProtoUtil::BuildCSMsg(asked.Cmd)));
  });
}
