// Builds a web address with its query:
//
//   HttpRequestUrl url(PlatformConfigMgr::Instance().DirUrlPath());
//   url.AddParam("uin", NumberText(uin));
//   VqHttpRequest::Request(url.UrlFullPath(), ...);
#pragma once

#include <string>

#include "engine/web/web.h"

class HttpRequestUrl {
 public:
  explicit HttpRequestUrl(std::string url) : m_urlBase(std::move(url)) {}

  void AddParam(std::string_view name, std::string_view val) {
    // The '&' goes between parameters only: a=1 and b=2 become "a=1&b=2".
    if (!m_params.empty()) m_params += '&';
    m_params += Web::Escaped(name) + '=' + Web::Escaped(val);
  }
  // The '?' is added without a look at the base, so the base must come without a query of its own.
  std::string UrlFullPath() const { return m_params.empty() ? m_urlBase : m_urlBase + '?' + m_params; }

 private:
  std::string m_urlBase;
  std::string m_params;
};
