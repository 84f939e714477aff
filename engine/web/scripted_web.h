// Answers from a text, for tests and for playing without a network. A line says what an address answers:
//
//   https://directory.example/list -> 200 {"servers": []}
//   https://files.example/* -> 404
//   https://directory.example/notice -> cut 5 breaks off after 5 bytes
//   https://directory.example/check -> silent
//
// "?" and all that follows it don't count. The first line that fits answers, # begins a comment. Several lines
// with the same address answer in turn; the last of them goes on answering.
#pragma once

#include <functional>
#include <optional>

#include "engine/web/web.h"

class ScriptedWeb : public WebDriver {
 public:
  // Raises a GameError when a line makes no sense.
  explicit ScriptedWeb(std::string_view script);
  // Makes the script the driver in use. The result stays valid until another driver takes its place.
  static ScriptedWeb& Install(std::string_view script);

  List<Ref<WebRequest>> Asked;  // every request so far
  // Asked before the script, with the whole address. Without an answer the script decides.
  std::function<std::optional<std::string>(const std::string& address)> Ask;
  // May change what the script answers to this address.
  std::function<void(const std::string& address, std::string& body)> Complete;

  void Start(Ref<WebRequest> request) override;
  void Poll() override;

 private:
  struct Answer {
    std::string Address{};
    int32_t Status = 200;
    int32_t Length = -1;  // how many bytes of the answer arrive; below 0: all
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
