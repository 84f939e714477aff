#include "tools/stand_in_server/web_server.h"

#include <algorithm>

#include "base/error.h"
#include "base/file.h"
#include "base/text.h"

namespace stand_in {

WebServer::WebServer(std::string_view answers, int32_t port) : m_listener(port) {
  for (std::string_view line : Split(answers, '\n')) {
    line = Trim(line);
    if (line.empty() || line.front() == '#') continue;
    size_t arrow = std::min(line.find(" -> "), line.size());
    std::string_view what = line.substr(std::min(arrow + 4, line.size()));
    auto takeWord = [&] {
      std::string_view word = what.substr(0, what.find(' '));
      what.remove_prefix(std::min(word.size() + 1, what.size()));
      return word;
    };
    std::string_view kind = takeWord();
    Answer answer;
    answer.IsSilent = kind == "silent";
    bool good = answer.IsSilent ||
                (kind == "cut" ? ParseNumber(takeWord(), answer.Length) : ParseNumber(kind, answer.Status));
    if (!good) throw GameError("no answer: " + std::string(line));
    constexpr std::string_view kFile = "file:";
    const bool isFile = what.starts_with(kFile);
    answer.Body = isFile ? OpenedFile(std::string(what.substr(kFile.size()))).ReadAll() : what;
    m_answers[std::string(Trim(line.substr(0, arrow)))].push_back(std::move(answer));
  }
}

std::string WebServer::Address(std::string_view path) const {
  return "http://127.0.0.1:" + std::to_string(Port()) + std::string(path);
}

void WebServer::Update() {
  for (Line line = m_listener.Accept(); line.IsOpen(); line = m_listener.Accept())
    m_visits.push_back({std::move(line)});
  for (Visit& visit : m_visits) Serve(visit);
  std::erase_if(m_visits, [](Visit& visit) { return !visit.Wire.IsOpen(); });
}

void WebServer::Serve(Visit& visit) {
  if (!visit.Wire.Read(visit.Arrived)) return visit.Wire.Close();
  size_t headEnd = visit.Arrived.find("\r\n\r\n");
  if (!visit.Answered && headEnd != std::string::npos) {
    std::string head = ToLower(visit.Arrived.substr(0, headEnd));
    const auto numberAfter = [&](std::string_view name) {
      const size_t at = head.find(name);
      uint32_t number = 0;
      if (at == head.npos) return number;
      const std::string_view value = std::string_view(head).substr(at + name.size());
      ParseNumber(Trim(value.substr(0, value.find_first_of("\r-"))), number);
      return number;
    };
    const uint32_t length = numberAfter("content-length:");
    if (visit.Arrived.size() < headEnd + 4 + length) return;
    auto words = Split(std::string_view(visit.Arrived).substr(0, visit.Arrived.find('\r')), ' ');
    if (words.size() != 3) return visit.Wire.Close();
    m_requests.push_back({std::string(words[0]), std::string(words[1]), visit.Arrived.substr(headEnd + 4, length),
                          numberAfter("range: bytes=")});
    Reply(visit, m_requests.back());
  }
  visit.Wire.Write(visit.Leaving);
  if (visit.Answered && visit.Leaving.empty()) visit.Wire.Close();
}

WebServer::Answer WebServer::Take(std::string_view path) {
  auto found = m_answers.find(path);
  if (found == m_answers.end()) return {404};
  std::deque<Answer>& answers = found->second;
  const Answer answer = answers.front();
  if (answers.size() > 1) answers.pop_front();
  return answer;
}

void WebServer::Reply(Visit& visit, const Request& request) {
  Answer answer = Take(std::string_view(request.Target).substr(0, request.Target.find('?')));
  if (answer.IsSilent) {
    visit.Arrived.clear();
    return;
  }
  if (GivesRests && request.From > 0) {
    answer.Status = 206;
    answer.Body.erase(0, request.From);
  }
  visit.Answered = true;
  visit.Leaving = "HTTP/1.1 " + std::to_string(answer.Status) +
                  " -\r\nConnection: close\r\nContent-Length: " + std::to_string(answer.Body.size()) + "\r\n\r\n" +
                  answer.Body.substr(0, static_cast<size_t>(answer.Length));
}

}  // namespace stand_in
