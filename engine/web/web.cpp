#include "engine/web/web.h"

#include "base/console.h"
#include "engine/frame/frame.h"

namespace {
struct Running {
  std::unique_ptr<WebDriver> Driver;
  std::vector<Ref<WebRequest>> Requests;
};
Running& Now() {
  static auto* running = new Running;
  return *running;
}
}  // namespace

// This also works when the answer has arrived, and the request only waits for its callback.
void WebRequest::Cancel() {
  m_cancelled = true;
  Finish("cancelled");
}

void WebRequest::Finish(std::string error) {
  if (m_done) return;
  m_done = true;
  Error = std::move(error);
  if (Error.empty() && Status >= 400) Error = "status " + std::to_string(Status);
  if (!Error.empty() && !m_cancelled) console::Write(ConsoleKind::Log, Web::ForLog(Call.Address) + ": " + Error);
}

Ref<WebRequest> Web::Send(WebCall call, Delegate<void(WebRequest&)> done) {
  static const bool hooked = (Frame::OnInput.Add(Delegate<void()>::Plain<&Web::Poll>()), true);
  Ref<WebRequest> request = MakeRef<WebRequest>(std::move(call));
  request->m_callback = std::move(done);
  Now().Requests.push_back(request);
  if (Now().Driver && hooked) {
    Now().Driver->Start(request);
  } else {
    request->Finish("no network");
  }
  return request;
}

void Web::Use(std::unique_ptr<WebDriver> driver) {
  for (const Ref<WebRequest>& request : Now().Requests) request->Finish("no network");
  Now().Driver = std::move(driver);
}

std::string Web::ForLog(std::string_view address) {
  address = address.substr(0, address.find_first_of("?#"));
  size_t host = address.find("://");
  host = host == std::string_view::npos ? 0 : host + 3;
  size_t login = address.substr(host, address.find('/', host) - host).rfind('@');
  if (login == std::string_view::npos) return std::string(address);
  return std::string(address.substr(0, host)).append(address.substr(host + login + 1));
}

std::string Web::Escaped(std::string_view text) {
  constexpr char kDigits[] = "0123456789ABCDEF";
  std::string escaped;
  for (char each : text) {
    bool isPlain = (each >= '0' && each <= '9') || (each >= 'a' && each <= 'z') || (each >= 'A' && each <= 'Z') ||
                   each == '-' || each == '_' || each == '.' || each == '~';
    if (isPlain) {
      escaped += each;
    } else {
      uint8_t byte = static_cast<uint8_t>(each);
      escaped.append({'%', kDigits[byte >> 4], kDigits[byte & 15]});
    }
  }
  return escaped;
}

void Web::Poll() {
  if (Now().Driver) Now().Driver->Poll();
  // Only the requests that are there now: callbacks may send more, which are answered in the next frame or later.
  size_t count = Now().Requests.size();
  for (size_t i = 0; i < count; ++i) {
    Ref<WebRequest> request = Now().Requests[i];
    if (!request->IsDone()) continue;
    Now().Requests[i] = nullptr;
    if (!request->IsCancelled()) Guarded("web answer", [&] { request->m_callback(*request); });
    request->m_callback = nullptr;
  }
  std::erase(Now().Requests, nullptr);
}

RoutineWait WaitFor(Ref<WebRequest> request) {
  WebRequest* owner = request.Get();
  return WaitUntil(Delegate<bool()>::Fn(owner, [request] { return request->IsDone(); }));
}
