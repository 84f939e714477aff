// Requests to web services and file servers. Answers arrive at the start of a frame, on the main thread.
//
//   Web::Send({.Address = address, .Post = true, .Form = {{"name", name}}}, Hear::Of<&Mail::OnAnswer>(this));
//
//   Ref<WebRequest> request = Web::Send({.Address = address});
//   co_await WaitFor(request);
#pragma once

#include <memory>
#include <string>

#include "base/delegate.h"
#include "base/list.h"
#include "base/ref.h"
#include "base/routine.h"

struct WebField {
  std::string Name{};
  std::string Value{};
  std::string FileName{};     // given: the value is sent as a file
  std::string ContentType{};  // of a file
};

struct WebCall {
  std::string Address;  // https; plain http only to this machine
  bool Post = false;
  List<WebField> Form{};
  std::string Body{};           // what a post sends when there is no form
  List<std::string> Headers{};  // "Content-Type: application/json"
  float Timeout = 30;           // seconds for the whole answer; 0: as long as bytes keep coming
  size_t MostBytes = 1 << 28;   // a longer answer is an error
};

class WebRequest : public RefCounted {
 public:
  explicit WebRequest(WebCall call) : Call(std::move(call)) {}

  WebCall Call;
  // Filled while the answer arrives.
  int32_t Status = 0;  // 0: no answer yet
  std::string Bytes;
  size_t Expected = 0;  // the length that was announced; 0: unknown
  std::string Error;    // why there is no whole answer with a status below 400

  bool IsDone() const { return m_done; }
  bool Succeeded() const { return m_done && Error.empty(); }
  float Progress() const;  // 0 to 1; 0 while the length is unknown
  void Cancel();           // its callback is not called any more
  bool IsCancelled() const { return m_cancelled; }
  // For drivers: the last thing that happens to a request.
  void Finish(std::string error);

 private:
  friend class Web;
  bool m_done = false;
  bool m_cancelled = false;
  Delegate<void(WebRequest&)> m_callback;
};

// Carries requests out: over the network, or from a script.
class WebDriver {
 public:
  virtual ~WebDriver() = default;
  virtual void Start(Ref<WebRequest> request) = 0;
  virtual void Poll() = 0;  // once a frame; lets go of cancelled requests
};

class Web {
 public:
  static Ref<WebRequest> Send(WebCall call, Delegate<void(WebRequest&)> done = {});
  // Without a driver every request fails.
  static void Use(std::unique_ptr<WebDriver> driver);
  // Without what follows "?" and without a login: the form in which addresses may be logged.
  static std::string ForLog(std::string_view address);
  // The text as a name or value in a query.
  static std::string Escaped(std::string_view text);

 private:
  static void Poll();
};

RoutineWait WaitFor(Ref<WebRequest> request);
