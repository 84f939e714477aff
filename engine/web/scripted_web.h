// Answers from a text, for tests and for playing without a network. A line says what an address answers:
//
//   https://directory.example/list -> 200 {"servers": []}
//   https://files.example/* -> 404
//   https://directory.example/notice -> cut 5 breaks off after 5 bytes
//   https://directory.example/check -> silent
//
// What follows "?" doesn't count, the first fitting line answers, # begins a comment. Of several lines with the
// same address each answers once and the last one from then on.
#pragma once

#include <functional>
#include <optional>

#include "engine/web/web.h"

class ScriptedWeb : public WebDriver {
 public:
  // Raises when a line makes no sense.
  explicit ScriptedWeb(std::string_view script);
  // Use(...) and keep the reference: the script lives until another driver takes its place.
  static ScriptedWeb& Install(std::string_view script);

  List<Ref<WebRequest>> Asked;  // every request so far
  // Who knows more than the script answers first; nothing: the script does. With the query.
  std::function<std::optional<std::string>(const std::string& address)> Ask;

  void Start(Ref<WebRequest> request) override;
  void Poll() override;

 private:
  struct Answer {
    std::string Address{};
    int32_t Status = 200;
    int32_t Length = -1;  // the bytes that arrive; below 0: all
    bool IsSilent = false;
    std::string Body{};
  };
  struct Waiting {
    Ref<WebRequest> Request;
    Answer What;
    double Since;
  };

  static Answer Read(std::string_view line, std::string_view address, std::string_view what);
  Answer Take(std::string_view address);
  static void Deliver(const Waiting& waiting);

  List<Answer> m_answers;
  std::vector<Waiting> m_waiting;
};
