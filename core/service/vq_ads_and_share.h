// Rewarded adverts, the platform's share dialog, and pictures of the player's gallery. Without a service nothing
// happens, but the game offers adverts and sharing all the same.
#pragma once

#include <string>

#include "base/delegate.h"
#include "core/singleton/base_cls_template.h"

// Told how an advert has ended.
class ADCallbackInterface {
 public:
  virtual ~ADCallbackInterface() = default;
  virtual void OnAdRequest(int32_t code, const std::string& text) = 0;
  virtual void OnError(int32_t code, const std::string& text) = 0;
  virtual void OnSuccess(const std::string& message) = 0;
  virtual void OnClickAd(const std::string& message) = 0;
  virtual void OnCloseAd(const std::string& message) = 0;
  virtual void ShowVideoAdReport(const std::string& text) = 0;
};

// The last three methods have defaults, so a service overrides them only where it differs. Init
// and ShowVideoAd must be written.
class IQexAdLib {
 public:
  virtual ~IQexAdLib() = default;
  virtual void Init(Ptr<ADCallbackInterface> callback) = 0;
  virtual void ShowVideoAd(const std::string& parameter) = 0;
  virtual bool HaveAdLib() { return true; }
  virtual void LoadAdReadyEvent(const std::string& /*parameter*/) {}
  virtual void PrepareGameLoadAd(const std::string& /*preload*/, const std::string& /*interstitial*/) {}
};

struct VqQexAdLib : BaseClsTemplate<IQexAdLib> {
  // The callback isn't kept when there is no service, and one that is registered later won't get
  // it. So register the service before calling this.
  static void Init(Ptr<ADCallbackInterface> callback) {
    if (m_imp) m_imp->Init(callback);
  }
  static void ShowVideoAd(const std::string& parameter) {
    if (m_imp) m_imp->ShowVideoAd(parameter);
  }
  // Also true without a service. A yes therefore doesn't promise that ShowVideoAd shows anything
  // or that a callback will follow.
  static bool HaveAdLib() { return !m_imp || m_imp->HaveAdLib(); }
  static void LoadAdReadyEvent(const std::string& parameter) {
    // Asks the service itself, because the static HaveAdLib would say yes without one. Unlike the
    // other calls, this one is also dropped when the service says that it has no adverts.
    if (m_imp && m_imp->HaveAdLib()) m_imp->LoadAdReadyEvent(parameter);
  }
  static void PrepareGameLoadAd(const std::string& preload, const std::string& interstitial) {
    if (m_imp) m_imp->PrepareGameLoadAd(preload, interstitial);
  }
};

class ShareCallbackInterface {
 public:
  virtual ~ShareCallbackInterface() = default;
  virtual void OnError(int32_t code, const std::string& text) = 0;
  virtual void OnSuccess() = 0;
};

class IQexShareLib {
 public:
  virtual ~IQexShareLib() = default;
  virtual void Init(Ptr<ShareCallbackInterface> callback) = 0;
  virtual void ShowShare(const std::string& parameter) = 0;
  virtual bool HaveShareLib() { return true; }
};

struct VqQexShareLib : BaseClsTemplate<IQexShareLib> {
  // As with adverts, a callback that is handed over before the service is registered is lost.
  static void Init(Ptr<ShareCallbackInterface> callback) {
    if (m_imp) m_imp->Init(callback);
  }
  static void ShowShare(const std::string& parameter) {
    if (m_imp) m_imp->ShowShare(parameter);
  }
  // Only a registered service can turn this to false; with none the answer is yes, though
  // ShowShare then does nothing.
  static bool HaveShareLib() { return !m_imp || m_imp->HaveShareLib(); }
};

class INativeGallery {
 public:
  virtual ~INativeGallery() = default;
  virtual int32_t CheckPermission() = 0;  // 0 no, 1 yes, 2 the player must be asked
  virtual void RequestPermission() = 0;
  // `callback` gets the path of the picture that the player picks.
  virtual void GetImageFromGallery(Delegate<void(const std::string&)> callback, const std::string& title,
                                   const std::string& mime, int32_t maxSize) = 0;
  virtual bool IsMediaPickerBusy() { return false; }
};

// Here a missing service means no, the opposite of adverts and sharing: the permission is 0, and
// the picker is never busy.
struct VqNativeGallery : BaseClsTemplate<INativeGallery> {
  static int32_t CheckPermission() { return m_imp ? m_imp->CheckPermission() : 0; }
  static void RequestPermission() {
    if (m_imp) m_imp->RequestPermission();
  }
  static void GetImageFromGallery(Delegate<void(const std::string&)> callback, const std::string& title,
                                  const std::string& mime, int32_t maxSize) {
    // Without a service the callback is dropped uncalled, so callers must not wait for it.
    // CheckPermission then gives 0, which lets them find out beforehand.
    if (m_imp) m_imp->GetImageFromGallery(std::move(callback), title, mime, maxSize);
  }
  static bool IsMediaPickerBusy() { return m_imp && m_imp->IsMediaPickerBusy(); }
};
