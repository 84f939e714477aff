// Requests to web services, through the registered service. Every request is a POST; its answer comes on the main
// thread.
//
//   VqHttpRequest::Request(address, VqHttpRequest::CallBack::Of<&WorldDirMgr::OnList>(this), 5, true);
#pragma once

#include <string>

#include "base/delegate.h"
#include "base/dict.h"
#include "core/service/msg_result.h"
#include "core/singleton/base_cls_template.h"
#include "engine/web/web.h"

class IHttpRequest {
 public:
  // The answer's text; empty unless the result is NoError.
  using CallBack = Delegate<void(CSMsgResult, const std::string&)>;
  using Form = List<WebField>;

  virtual ~IHttpRequest() = default;
  virtual void Request(const std::string& url, const Form& form, CallBack callback, int32_t timeout,
                       bool recordLog) = 0;
};

// Without a registered service nothing is sent and nothing called.
struct VqHttpRequest : BaseClsTemplate<IHttpRequest> {
  using CallBack = IHttpRequest::CallBack;

  // `timeout` in seconds; below 1 means 3.
  static void Request(const std::string& url, CallBack callback, int32_t timeout, bool recordLog) {
    Request(url, {}, std::move(callback), timeout, recordLog);
  }
  static void Request(const std::string& url, const IHttpRequest::Form& form, CallBack callback, int32_t timeout,
                      bool recordLog) {
    if (m_imp) m_imp->Request(url, form, std::move(callback), timeout, recordLog);
  }
};

// What is sent with an address: its query and its form.
struct HttpRequestParam {
  Dict<std::string, std::string> m_mapParam;
  IHttpRequest::Form m_form;
  bool hasParamSign = true;  // the query begins with "?"; false when the address has a query already

  // The query as it is sent: names and values are escaped.
  std::string ToString() const;
};
