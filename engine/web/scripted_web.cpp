#include "engine/web/scripted_web.h"

#include "base/text.h"
#include "engine/frame/clock.h"

namespace {
bool Fits(std::string_view pattern, std::string_view address) {
  if (pattern.ends_with('*')) return address.starts_with(pattern.substr(0, pattern.size() - 1));
  return pattern == address;
}

std::string_view TakeWord(std::string_view& text) {
  size_t end = std::min(text.find(' '), text.size());
  std::string_view word = text.substr(0, end);
  text.remove_prefix(std::min(end + 1, text.size()));
  return word;
}
}  // namespace

ScriptedWeb::ScriptedWeb(std::string_view script) {
  for (std::string_view line : Split(script, '\n')) {
    line = Trim(line);
    if (line.empty() || line[0] == '#') continue;
    size_t arrow = line.find(" -> ");
    if (arrow == std::string_view::npos) throw GameError("no \" -> \" in " + std::string(line));
    m_answers.push_back(Read(line, line.substr(0, arrow), line.substr(arrow + 4)));
  }
}

ScriptedWeb& ScriptedWeb::Install(std::string_view script) {
  auto made = std::make_unique<ScriptedWeb>(script);
  ScriptedWeb& web = *made;
  Web::Use(std::move(made));
  return web;
}

ScriptedWeb::Answer ScriptedWeb::Read(std::string_view line, std::string_view address, std::string_view what) {
  Answer answer;
  answer.Address = Trim(address);
  std::string_view kind = TakeWord(what);
  answer.IsSilent = kind == "silent";
  bool good = answer.IsSilent || (kind == "cut" ? ParseNumber(TakeWord(what), answer.Length) && answer.Length >= 0
                                                : ParseNumber(kind, answer.Status));
  if (!good) throw GameError("neither a status, cut nor silent: " + std::string(line));
  answer.Body = what;
  return answer;
}

ScriptedWeb::Answer ScriptedWeb::Take(std::string_view address) {
  address = address.substr(0, address.find('?'));
  for (size_t i = 0; i < m_answers.size(); ++i) {
    if (!Fits(m_answers[i].Address, address)) continue;
    Answer answer = m_answers[i];
    bool hasNext = std::any_of(m_answers.begin() + i + 1, m_answers.end(),
                               [&](const Answer& other) { return other.Address == answer.Address; });
    if (hasNext) m_answers.erase(m_answers.begin() + i);
    return answer;
  }
  Answer missing;
  missing.Status = 404;
  return missing;
}

void ScriptedWeb::Start(Ref<WebRequest> request) {
  Asked.push_back(request);
  const std::optional<std::string> known = Ask ? Ask(request->Call.Address) : std::nullopt;
  Answer answer = known ? Answer{.Body = *known} : Take(request->Call.Address);
  if (Complete) Complete(request->Call.Address, answer.Body);
  m_waiting.push_back({request, std::move(answer), Clock::UnscaledTime()});
}

void ScriptedWeb::Deliver(const Waiting& waiting) {
  WebRequest& request = *waiting.Request;
  const Answer& answer = waiting.What;
  if (answer.IsSilent) {
    bool isOver = request.Call.Timeout > 0 && Clock::UnscaledTime() - waiting.Since >= request.Call.Timeout;
    if (isOver) request.Finish("no answer in time");
    return;
  }
  request.Status = answer.Status;
  request.Bytes = answer.Length < 0 ? answer.Body : answer.Body.substr(0, static_cast<size_t>(answer.Length));
  if (answer.Length >= 0) return request.Finish("the answer broke off");
  request.Finish(request.Bytes.size() > request.Call.MostBytes ? "the answer is too long" : "");
}

void ScriptedWeb::Poll() {
  for (const Waiting& waiting : m_waiting) {
    if (!waiting.Request->IsDone()) Deliver(waiting);
  }
  std::erase_if(m_waiting, [](const Waiting& waiting) { return waiting.Request->IsDone(); });
}
