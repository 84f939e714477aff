// Receives messages from the Android side: each names a method, and brings a text.
#pragma once

#include <string>

#include "client/android/java_bridge.h"
#include "core/service/vq_ads_and_share.h"
#include "core/singleton/singleton.h"

struct QexSdkListener {
  // The name of the object to which the SDK sends its messages. Texts that make no sense change nothing.
  static constexpr char kName[] = "QexSdkListener";
  static void Init();
  static void OnMessage(const std::string& method, const std::string& text);
};

// The adverts of the maker's library, which sends its messages to this object by its name.
class QexADLib : public Singleton<QexADLib>, public IQexAdLib {
 public:
  static constexpr char kName[] = "QexADLib";
  void Init(Ptr<ADCallbackInterface> callback) override;
  bool HaveAdLib() override { return static_cast<bool>(m_ads); }
  void ShowVideoAd(const std::string& parameter) override;
  void LoadAdReadyEvent(const std::string& parameter) override;
  void PrepareGameLoadAd(const std::string& preload, const std::string& interstitial) override;
  void OnMessage(const std::string& text);
  void ShowVideoAdReport(const std::string& text);

 private:
  Ptr<ADCallbackInterface> m_callback;
  JavaObject m_ads;
};

class QexShareLib : public Singleton<QexShareLib>, public IQexShareLib {
 public:
  static constexpr char kName[] = "QexShareLib";
  void Init(Ptr<ShareCallbackInterface> callback) override;
  bool HaveShareLib() override { return static_cast<bool>(m_share); }
  void ShowShare(const std::string& parameter) override;
  void OnMessage(const std::string& text);

 private:
  Ptr<ShareCallbackInterface> m_callback;
  JavaObject m_share;
};
