// Sends web requests: side by side, or one after the other in a queue.
#pragma once

#include <deque>

#include "core/singleton/singleton.h"
#include "net/http/http_request.h"

class HttpConnection : public Singleton<HttpConnection>, public IHttpRequest {
 public:
  void Request(const std::string& url, const Form& form, CallBack callback, int32_t timeout,
               bool recordLog) override;
  void Request(const std::string& url, const HttpRequestParam& param, CallBack callback, int32_t timeout,
               bool recordLog);
  // Sends the request after all that were queued before it have been answered.
  void QueueRequest(const std::string& url, const HttpRequestParam& param, CallBack callback, int32_t timeout,
                    bool recordLog);

 private:
  struct HttpConnectionData {
    std::string url;
    Form form;
    CallBack callback;
    int32_t timeout;
  };

  static void Send(HttpConnectionData data, Delegate<void()> done);
  void SendNext();

  std::deque<HttpConnectionData> m_queue;  // the first one is on its way, the others wait
};
