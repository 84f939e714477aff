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
  std::string FileName{};     // not empty: the value is sent as a file of this name
  std::string ContentType{};  // the type of that file
};

struct WebCall {
  std::string Address;  // https; plain http only for addresses on this machine
  bool Post = false;
  List<WebField> Form{};
  std::string Body{};           // sent by a post that has no form
  List<std::string> Headers{};  // "Content-Type: application/json"
  float Timeout = 30;           // seconds until the whole answer has to be there; 0: as long as bytes keep coming
  size_t MostBytes = 1 << 28;   // a longer answer is an error
};

class WebRequest : public RefCounted {
 public:
  explicit WebRequest(WebCall call) : Call(std::move(call)) {}

  WebCall Call;
  // These are filled while the answer arrives.
  int32_t Status = 0;  // 0: no answer yet
  std::string Bytes;
  std::string Error;  // why the answer isn't whole; empty: it is, or has a status from 400 on

  bool IsDone() const { return m_done; }
  bool Succeeded() const { return m_done && Error.empty(); }
  void Cancel();  // its callback isn't called any more
  bool IsCancelled() const { return m_cancelled; }
  // For drivers: ends the request, after which nothing more happens to it.
  void Finish(std::string error);

 private:
  friend class Web;
  bool m_done = false;
  bool m_cancelled = false;
  Delegate<void(WebRequest&)> m_callback;
};

// Carries requests out: over the network (curl_web.h), or from a script (scripted_web.h).
class WebDriver {
 public:
  virtual ~WebDriver() = default;
  virtual void Start(Ref<WebRequest> request) = 0;
  virtual void Poll() = 0;  // called once a frame; drops cancelled requests
};

class Web {
 public:
  static Ref<WebRequest> Send(WebCall call, Delegate<void(WebRequest&)> done = {});
  // Without a driver all requests fail.
  static void Use(std::unique_ptr<WebDriver> driver);
  // The address without its query ("?...") and without a login: only in this form may addresses be logged.
  static std::string ForLog(std::string_view address);
  // Escapes a text, so that it can be a name or a value in a query.
  static std::string Escaped(std::string_view text);

 private:
  static void Poll();
};

RoutineWait WaitFor(Ref<WebRequest> request);
