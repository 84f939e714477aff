// Web pages inside the game. Without a service nothing is shown.
#pragma once

#include <string>

#include "base/delegate.h"
#include "core/singleton/base_cls_template.h"

class IWebView {
 public:
  virtual ~IWebView() = default;
  // Does nothing while a page is open. The numbers are its distances from the screen's edges, in pixels.
  virtual void OpenWebView(int32_t left, int32_t top, int32_t right, int32_t bottom, const std::string& url) = 0;
  // Shows the address in the page that is open.
  virtual void OpenWebView(const std::string& url) = 0;
  virtual void CloseWebView() = 0;
  virtual void HideWebView() {}
  virtual void ShowWebView() {}
  virtual void UpdateWebViewCanVisible(bool) {}
  virtual void OpenH5GameWebView(const std::string& /*url*/, Delegate<void(const std::string&)> /*callback*/) {}
};

struct VqWebView : BaseClsTemplate<IWebView> {
  static bool IsThere() { return static_cast<bool>(m_imp); }
  static void OpenWebView(int32_t left, int32_t top, int32_t right, int32_t bottom, const std::string& url) {
    if (m_imp) m_imp->OpenWebView(left, top, right, bottom, url);
  }
  static void OpenWebView(const std::string& url) {
    if (m_imp) m_imp->OpenWebView(url);
  }
  static void CloseWebView() {
    if (m_imp) m_imp->CloseWebView();
  }
  static void HideWebView() {
    if (m_imp) m_imp->HideWebView();
  }
  static void ShowWebView() {
    if (m_imp) m_imp->ShowWebView();
  }
  static void UpdateWebViewCanVisible(bool canBeSeen) {
    if (m_imp) m_imp->UpdateWebViewCanVisible(canBeSeen);
  }
  static void OpenH5GameWebView(const std::string& url, Delegate<void(const std::string&)> callback) {
    if (m_imp) m_imp->OpenH5GameWebView(url, std::move(callback));
  }
};
