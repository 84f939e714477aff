// The device, its distribution channel and its SDK on Android. Each function of IQexLib calls a method of the
// maker's Android library.
#pragma once

#include <optional>

#include "client/android/java_bridge.h"
#include "core/package/vq_qex_lib.h"

// Implements IQexLib on top of the Java bridge, and adds a few functions that other Android
// classes here use directly, such as DoQuit and RequestPermission. Public functions get their Java
// object from the private ones below, which look it up on first use and, except for the device
// manager, keep it. Because of that, functions can be called in any order, and also before there
// is a bridge: they then give their fallbacks. The kept objects and the notch answer are changed
// without a lock.
class QexLibNative : public IQexLib {
 public:
  std::string GetDataDir() override;
  std::string GetPlatformName() override;
  // Download a newer version of the program, and install it.
  bool StartDownloadProg(Text url);
  bool ManualDownload(Text url);
  // Asked by the same url that the download was started with.
  std::string GetDownloadStateData(Text url) override;
  bool InstallApk(Text url);
  int64_t GetStorageFreeSpaceSize();

  int32_t GetBattaryLevel() override;
  void RestartApp() override;
  void DoQuit();
  std::string GetDeviceID() override;
  std::string GetSystemVersion() override;
  std::string GetSystemModel() override;
  std::string GetGAID() override;
  std::string GetMemoryInfo() override;
  bool IsNotchinScreen() override;
  void GetIphoneXSafeArea(float& x, float& y, float& w, float& h) override;
  std::string GetPackageName() override;
  std::string GetArchName() override;
  std::string GetLocaleLanguage() override;
  bool IsSDKVersion() override;
  std::string GetChannelName() override;
  std::string GetStatisticsName() override;
  int32_t GetPackageID() override;
  bool Login() override;
  void GameToPlatformLogout() override;
  void DealMessage(int32_t type, Text text) override;
  bool ExitGame() override;
  void PPP(const PayRequest& request) override;
  bool SupportSwitchAccount() override;
  void RequestPermission(Text permission);
  bool HaveNativeGallery() override;
  std::string GetSdkCountryInfo() override;
  void ReqSpringGameFBAct(int32_t actType, bool isGetAwardBtn) override;
  void RequestStoreReivew() override;
  void RequestStoreComment(Text appPackage, Text marketPackage) override;
  bool CallPlatformFunc(Text name, const std::vector<std::string>& arguments) override;
  bool IsYsdkChannel() override;
  void OpenYsdkGift() override;
  bool IsOppoChannelWithForum() override;
  void OpenOppoForum() override;
  bool SaveStringToClipboard(Text text) override;
  void WechatShare(Text path, int32_t type) override;
  std::string GetSdkCfg(Text name) override;
  void AddMedia(Text path, Text mime) override;
  // The text is the name of the Java method, so it must not change along with the C++ name.
  void CheckVnGooglePromoRegister() override { AskVnPlatform("CheckVnGooglePromoRegister"); }
  void GetVnPromoRegisterReward() override { AskVnPlatform("GetVnPromoRegisterReward"); }
  int32_t GetChannelId() override;
  std::string getIPAddress() override;
  bool HaveHotKroll() override;
  std::string getQexUUID() override;
  void NativeVibrate(float seconds) override;
  bool CheckApplication(Text packageName) override;

 private:
  JavaObject Library();
  // Fetched anew for each question, so one question about the device takes two calls to Java once
  // the library is known.
  JavaObject Device() { return Java::Object(Library(), "GetDeviceMgr"); }
  // A class and not an instance, so the methods called on it are static.
  JavaObject Sdk();
  JavaObject PlatformObject();
  std::string SdkChannel();
  // Calls `method` without arguments, if this is an SDK version on the channel "vn".
  void AskVnPlatform(const std::string& method);

  // Set when they are first needed.
  JavaObject m_library;
  JavaObject m_sdk;
  // Stays empty while the SDK has no platform object to give, and is then asked for again.
  JavaObject m_platform;
  // Empty until the first question, which keeps "not asked yet" apart from "no notch".
  std::optional<bool> m_isNotchScreen;
};
