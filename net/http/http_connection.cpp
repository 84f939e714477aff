/*
 * Turns requests into POST calls and hands each outcome to its callback. Request sends at once,
 * while QueueRequest stores the request in m_queue, of which only the front is on its way. When
 * the front is answered, Send runs the callback and then `done`, which removes the entry and sends
 * the next.
 */
#include "net/http/http_connection.h"

#include "base/console.h"
#include "base/text.h"
#include "core/log/b_logger.h"

namespace {
constexpr int32_t kUsualTimeout = 3;

// Logs the address without its query, which holds names and keys of players.
void RecordLog(const std::string& url, bool recordLog) {
  if (recordLog) BLogger::Warning("http request: {0}", Web::ForLog(url));
}
}  // namespace

std::string HttpRequestParam::ToString() const {
  std::string query;
  for (const auto& [name, value] : m_mapParam) {
    // Only the first parameter can get '?', as the query isn't empty afterwards. Without
    // hasParamSign, b=1 gives "&b=1", ready to follow a query in the address.
    query += query.empty() && hasParamSign ? '?' : '&';
    query += Web::Escaped(name) + '=' + Web::Escaped(value);
  }
  return query;
}

void HttpConnection::Request(const std::string& url, const Form& form, CallBack callback, int32_t timeout,
                             bool recordLog) {
  RecordLog(url, recordLog);
  Send({url, form, std::move(callback), timeout}, {});
}

void HttpConnection::Request(const std::string& url, const HttpRequestParam& param, CallBack callback,
                             int32_t timeout, bool recordLog) {
  Request(url + param.ToString(), param.m_form, std::move(callback), timeout, recordLog);
}

void HttpConnection::QueueRequest(const std::string& url, const HttpRequestParam& param, CallBack callback,
                                  int32_t timeout, bool recordLog) {
  RecordLog(url, recordLog);
  m_queue.push_back({url + param.ToString(), param.m_form, std::move(callback), timeout});
  // A size of 1 means that no request was on its way, so this one must be started here. Otherwise
  // the answer to the one before it does that.
  if (m_queue.size() == 1) SendNext();
}

void HttpConnection::SendNext() {
  Send(m_queue.front(), Delegate<void()>::Fn(this, [this] {
         // The entry is removed only now, after its callback. A callback that queues another
         // request thus finds a size above 1 and doesn't start a second one alongside.
         m_queue.pop_front();
         if (!m_queue.empty()) SendNext();
       }));
}

void HttpConnection::Send(HttpConnectionData data, Delegate<void()> done) {
  WebCall call{.Address = data.url, .Post = true, .Form = data.form};
  call.Timeout = static_cast<float>(data.timeout < 1 ? kUsualTimeout : data.timeout);
  auto answer = [callback = std::move(data.callback), done](WebRequest& request) {
    bool good = request.Succeeded();
    // Guarded, so that the queue goes on even if the callback throws.
    Guarded("web answer", [&] {
      // A failed request gives an empty text even if the server sent a body.
      callback(good ? CSMsgResult::NoError : CSMsgResult::NetworkError, good ? utf::FromBytes(request.Bytes) : "");
    });
    done();
  };
  Web::Send(std::move(call), Delegate<void(WebRequest&)>::Fn(&Instance(), std::move(answer)));
}
