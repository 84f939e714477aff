/*
 * Keeps the requests that still wait for an answer and sends them again until it comes. Ask adds
 * an entry and sends it if it can; OnUpdate repeats those whose pause is over and tells their
 * handlers; OnAnswer finds the entry for an arriving packet and removes it when nothing more has
 * to follow. Only entries of m_role take part, and BeginRole decides which ones stay when the role
 * changes. Handlers may call back into this class and change m_owed.
 */
#include "game/net/owed_answers.h"

#include <algorithm>
#include <limits>

#include "base/codec/pb_print.h"
#include "core/time/game_time.h"
#include "game/text/tips.h"
#include "net/packet/cs_pkg_print.h"
#include "proto/command.h"
#include "proto/login.h"

namespace {
// As SentAt it marks a request that isn't on its way: adding a pause leaves it in the past, so
// OnUpdate finds it due.
constexpr double kNever = -std::numeric_limits<double>::infinity();
constexpr double kLongestPause = 40;  // seconds
constexpr int32_t kRole = net::CSRoleLoginRes::kCommand;

std::string ContentsOf(const net::CSPkg& request) {
  ProtoBase::PbPrintBuf text;
  net::PrintBody(text, *request.Body, request.Head->Cmd);
  return std::string(text.getVisualBuf());
}
}  // namespace

void OwedAnswers::Ask(const Question& question) {
  const std::string contents = ContentsOf(*question.Request);
  // The handler isn't compared: that of the new question replaces the old one, and Pause and
  // IsLate begin afresh.
  std::erase_if(m_owed, [&](const Owed& each) {
    return each.Role == m_role && each.Until == question.Until && each.Contents == contents;
  });
  m_owed.push_back({question, contents, m_role, kNever});
  const bool isWaiting = question.ShowsWait;  // then he reads that there is no line
  if (isWaiting || GameClient::Instance().IsEntered()) Send(m_owed.back());
}

void OwedAnswers::BeginRole(uint64_t role) {
  m_role = role;
  std::erase_if(m_owed, [=](const Owed& each) {
    // When role 7 leaves, BeginRole(0) keeps only its entries with OutlivesLogout; BeginRole(7)
    // then makes them active again, while BeginRole(9) keeps them idle.
    const bool mayComeBack = each.Role != 0 && (each.Role == role || each.OutlivesLogout);
    return each.Until == kRole || !mayComeBack;
  });
  for (Owed& each : m_owed) {
    each.SentAt = kNever;
    each.Pause = 0;
  }
}

void OwedAnswers::Forget(int32_t until) {
  std::erase_if(m_owed, [=, this](const Owed& each) { return each.Role == m_role && each.Until == until; });
}

void OwedAnswers::Forget(const Ref<net::CSPkg>& request) {
  std::erase_if(m_owed, [&](const Owed& each) { return each.Request == request; });
}

bool OwedAnswers::IsOwed(int32_t until) const {
  return std::ranges::any_of(m_owed,
                             [=, this](const Owed& each) { return each.Role == m_role && each.Until == until; });
}

bool OwedAnswers::IsOnItsWay(const Ref<net::CSPkg>& request) const {
  return std::ranges::any_of(m_owed, [&, contents = ContentsOf(*request)](const Owed& each) {
    const bool isSame = each.Request->Head->Cmd == request->Head->Cmd && each.Contents == contents;
    return isSame && each.Role == m_role && !each.IsLate;
  });
}

// The pointer holds only until m_owed changes.
OwedAnswers::Owed* OwedAnswers::Find(uint32_t number) {
  const auto found = std::ranges::find(m_owed, number, [](const Owed& each) { return each.Request->Head->Echo; });
  return found == m_owed.end() ? nullptr : &*found;
}

// Whoever hears that his answer is missing may ask for something else.
void OwedAnswers::OnUpdate() {
  const GameClient& client = GameClient::Instance();
  const bool hasLine = client.IsEntered();
  // By index, since a handler called below may add or erase entries.
  for (size_t i = 0; i < m_owed.size(); ++i) {
    Owed& each = m_owed[i];
    if (each.Role != m_role || (hasLine && GameTime::unscaledTime <= each.SentAt + each.Pause)) continue;
    if (!hasLine) each.Pause = 0;
    const uint32_t number = each.Request->Head->Echo;
    const bool wasSent = std::exchange(each.SentAt, kNever) != kNever;
    // A request that was sent is news at each timeout. One that couldn't be sent is told once, and
    // later updates without a line stay quiet.
    const bool isNews = wasSent || (!hasLine && !each.IsLate);
    if (isNews) TellMissing(each, wasSent ? CSMsgResult::MsgTimeOut : CSMsgResult::InternalError);
    // `each` may be gone after the handler, so the entry is looked up again by its number.
    if (Owed* left = Find(number); left && hasLine) Send(*left);
  }
}

void OwedAnswers::TellMissing(Owed& owed, CSMsgResult result) {
  std::optional<NobodyReadsTips> silence;
  const bool hasRead = std::exchange(owed.IsLate, true) || !GameClient::Instance().IsEntered();
  if (hasRead) silence.emplace();  // that, or that there is no line
  // A copy, because the call may erase `owed`.
  const CSMsgDelegate hear = owed.Hear;
  hear(result, nullptr);
}

// Before the role is in the game nothing else is answered.
void OwedAnswers::Send(Owed& owed) {
  // SentAt is still kNever here, so OnUpdate tries again until the role login is answered.
  if (owed.Until != kRole && IsOwed(kRole)) return;
  owed.SentAt = GameClient::Instance().IsEntered() ? GameTime::unscaledTime : kNever;
  // With a timeout of 10 the pauses are 10, 20, 40, 40; a timeout above 40 is used as it is.
  owed.Pause = std::max<double>(GameClient::Instance().MsgTimeout(), std::min(2 * owed.Pause, kLongestPause));
  if (!owed.Hear) return void(GameClient::Instance().SendCSMsg(owed.Request));
  const auto hear = [hear = owed.Hear](CSMsgResult result, const Ref<net::CSPkg>& packet) {
    // Other results are dropped here, because OnUpdate reports a missing answer itself.
    if (result == CSMsgResult::NoError) hear(result, packet);
  };
  const Ref<net::CSPkg> request = owed.Request;
  GameClient::Instance().SendCSMsg(request, owed.Answer, CSMsgDelegate::Fn(this, hear),
                                   owed.ShowsWait && !owed.IsLate);
}

// All copies of a request have the same number, so the answer to any of them will do. What the server tells by
// itself will do for a request that says nothing more: others want a certain shop or list. An answer without room
// for a number is that to the first request of its kind.
uint32_t OwedAnswers::OnAnswer(int32_t command, std::optional<uint32_t> number) {
  const auto isTold = [=, this](const Owed& each) {
    return each.Role == m_role && each.Until == command && each.Answer != command;
  };
  const auto isAnswered = [=, this](const Owed& each) {
    if (each.Role != m_role || each.Answer != command) return false;
    const net::CSPkgHead& asked = *each.Request->Head;
    return !number || number == asked.Echo ||
           (number == 0u && each.Contents == ContentsOf(*ProtoUtil::BuildCSMsg(asked.Cmd)));
  };
  std::erase_if(m_owed, isTold);
  const auto answered = std::ranges::find_if(m_owed, isAnswered);
  if (answered == m_owed.end()) return 0;
  const uint32_t found = answered->Request->Head->Echo;
  // When a notice has to follow, the entry stays after its answer, and isTold removes it once that
  // notice comes.
  if (answered->Until == command) m_owed.erase(answered);
  return found;
}
