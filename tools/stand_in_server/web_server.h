// A stand-in for the web services: answers each address as a text file says.
//
//   /version -> 200 {"update": 0}
//   /gone -> 404
//   /long -> cut 5 breaks off after 5 bytes
//   /nobody -> silent
//   /picture -> 200 file:update/picture.png
//
// What follows "?" in an address plays no part, # begins a comment. Of several lines with the same address each
// answers once and the last one from then on.
#pragma once

#include <deque>
#include <map>
#include <vector>

#include "tools/stand_in_server/listener.h"

namespace stand_in {

class WebServer {
 public:
  // Raises when a line makes no sense.
  explicit WebServer(std::string_view answers, int32_t port = 0);

  int32_t Port() const { return m_listener.Port(); }
  std::string Address(std::string_view path) const;
  void Update();
  // Takes the place of an earlier answer. With `cutAfter` the connection breaks off after so many bytes.
  void PutFile(const std::string& path, std::string bytes, int32_t cutAfter = -1) {
    m_answers[path] = {{.Length = cutAfter, .Body = std::move(bytes)}};
  }
  bool GivesRests = false;  // to who has the beginning of a file already

  struct Request {
    std::string Method;
    std::string Target;  // path and query
    std::string Body;
    uint32_t From;  // where the rest begins that is asked for
  };
  const std::vector<Request>& Requests() const { return m_requests; }

 private:
  struct Answer {
    int32_t Status = 200;
    int32_t Length = -1;  // how many bytes are sent; below 0: all
    bool IsSilent = false;
    std::string Body{};
  };
  struct Visit {
    Line Wire;
    std::string Arrived{};
    std::string Leaving{};
    bool Answered = false;
  };
  void Serve(Visit& visit);
  void Reply(Visit& visit, const Request& request);
  Answer Take(std::string_view path);

  Listener m_listener;
  std::map<std::string, std::deque<Answer>, std::less<>> m_answers;
  std::vector<Visit> m_visits;
  std::vector<Request> m_requests;
};

}  // namespace stand_in
