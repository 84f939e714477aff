// The device, the distribution channel and its SDK. A registered library overrides the functions that it knows.
// All others do nothing, and answer something empty or false.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/singleton/base_cls_template.h"

// An order for the SDK's shop.
struct PayRequest {
  std::string itemID;
  std::string platformID;
  std::string itemName;
  std::string callbackUrl;
  int32_t num = 1;
  float money = 0;
  std::string ext;
};

class IQexLib {
 public:
  using Text = const std::string&;
  virtual ~IQexLib() = default;

  virtual int32_t GetBattaryLevel() { return 100; }  // in percent
  virtual void RestartApp() {}
  virtual std::string GetDataDir();  // the folder for saved data; empty: the device has no room for it
  virtual std::string GetPlatformName() { return {}; }                   // names the package's settings file
  virtual std::string GetDownloadStateData(Text /*url*/) { return {}; }  // JSON about the download of a program
  virtual std::string GetDeviceID() { return {}; }
  virtual std::string GetSystemVersion() { return {}; }
  virtual std::string GetSystemModel() { return {}; }
  virtual std::string GetGAID() { return {}; }
  virtual std::string GetMemoryInfo() { return {}; }
  virtual bool IsNotchinScreen() { return false; }
  virtual void GetIphoneXSafeArea(float& x, float& y, float& w, float& h) { x = y = w = h = 0; }
  virtual std::string GetPackageName() { return {}; }
  virtual std::string GetArchName() { return {}; }
  virtual std::string GetLocaleLanguage() { return {}; }  // such as zh-CN
  virtual bool IsSDKVersion() { return false; }
  virtual std::string GetChannelName() { return {}; }
  virtual std::string GetStatisticsName() { return {}; }
  virtual int32_t GetPackageID() { return 0; }
  virtual bool Login() { return false; }  // false: the SDK didn't take the request
  virtual void GameToPlatformLogout() {}
  virtual void DealMessage(int32_t /*type*/, Text /*text*/) {}
  virtual bool ExitGame() { return false; }
  virtual void PPP(const PayRequest&) {}
  virtual void BindPhone(Text /*mobile*/, Text /*verifyCode*/, Text /*worldId*/, Text /*roleId*/,
                         Text /*notifyUrl*/, Text /*uin*/) {}
  virtual void SendCode(Text /*mobile*/) {}
  virtual bool SupportSwitchAccount() { return true; }
  virtual std::string GetSdkCountryInfo() { return {}; }
  virtual void ReqSpringGameFBAct(int32_t /*actType*/, bool /*isGetAwardBtn*/) {}
  virtual bool HaveNativeGallery() { return false; }
  virtual void RequestStoreReivew() {}
  virtual void RequestStoreComment(Text /*appPackage*/, Text /*marketPackage*/) {}
  // Calls one of the platform's own functions by its name. False unless the platform answers yes.
  virtual bool CallPlatformFunc(Text /*name*/, const std::vector<std::string>& /*arguments*/) { return false; }
  virtual bool IsYsdkChannel() { return false; }
  virtual void OpenYsdkGift() {}
  virtual bool IsOppoChannelWithForum() { return false; }
  virtual void OpenOppoForum() {}
  virtual bool SaveStringToClipboard(Text) { return false; }
  virtual void WechatShare(Text /*path*/, int32_t /*type*/) {}
  virtual std::string GetSdkCfg(Text /*name*/) { return {}; }
  virtual void AddMedia(Text /*path*/, Text /*mime*/) {}
  virtual void CheckVnGooglePromoRegister() {}
  virtual void GetVnPromoRegisterReward() {}
  virtual int32_t GetChannelId() { return 0; }
  virtual std::string getIPAddress() { return {}; }
  virtual bool HaveHotKroll() { return false; }
  virtual std::string getQexUUID() { return "empty"; }
  virtual void NativeVibrate(float /*seconds*/) {}
  virtual bool CheckApplication(Text /*packageName*/) { return false; }  // whether this app is installed
};

struct VqQexLib : BaseClsTemplate<IQexLib> {
  using Text = const std::string&;

  static int32_t GetBattaryLevel() { return Lib().GetBattaryLevel(); }
  static void RestartApp() { Lib().RestartApp(); }
  static std::string GetDataDir() { return Lib().GetDataDir(); }
  static std::string GetPlatformName() { return Lib().GetPlatformName(); }
  static std::string GetDownloadStateData(Text url) { return Lib().GetDownloadStateData(url); }
  // Empty, with a line in the log, when the library fails.
  static std::string GetDeviceID();
  static std::string GetSystemVersion() { return Lib().GetSystemVersion(); }
  static std::string GetSystemModel() { return Lib().GetSystemModel(); }
  static std::string GetGAID() { return Lib().GetGAID(); }
  static std::string GetMemoryInfo() { return Lib().GetMemoryInfo(); }
  static bool IsNotchinScreen() { return Lib().IsNotchinScreen(); }
  static void GetIphoneXSafeArea(float& x, float& y, float& w, float& h) { Lib().GetIphoneXSafeArea(x, y, w, h); }
  static std::string GetPackageName() { return Lib().GetPackageName(); }
  static std::string GetArchName() { return Lib().GetArchName(); }
  static std::string GetLocaleLanguage() { return Lib().GetLocaleLanguage(); }
  static bool IsSDKVersion() { return Lib().IsSDKVersion(); }
  static std::string GetChannelName() { return Lib().GetChannelName(); }
  static std::string GetStatisticsName() { return Lib().GetStatisticsName(); }
  static int32_t GetPackageID() { return Lib().GetPackageID(); }
  static bool Login() { return Lib().Login(); }
  static void GameToPlatformLogout() { Lib().GameToPlatformLogout(); }
  static void DealMessage(int32_t type, Text text) { Lib().DealMessage(type, text); }
  static bool ExitGame() { return Lib().ExitGame(); }
  static void PPP(const PayRequest& request) { Lib().PPP(request); }
  static void BindPhone(Text mobile, Text verifyCode, Text worldId, Text roleId, Text notifyUrl, Text uin) {
    Lib().BindPhone(mobile, verifyCode, worldId, roleId, notifyUrl, uin);
  }
  static void SendCode(Text mobile) { Lib().SendCode(mobile); }
  static bool SupportSwitchAccount() { return Lib().SupportSwitchAccount(); }
  static std::string GetSdkCountryInfo() { return Lib().GetSdkCountryInfo(); }
  static void ReqSpringGameFBAct(int32_t actType, bool isGetAwardBtn) {
    Lib().ReqSpringGameFBAct(actType, isGetAwardBtn);
  }
  static bool HaveNativeGallery() { return Lib().HaveNativeGallery(); }
  static void RequestStoreReivew() { Lib().RequestStoreReivew(); }
  static void RequestStoreComment(Text appPackage, Text marketPackage) {
    Lib().RequestStoreComment(appPackage, marketPackage);
  }
  // Whether the platform has its own pages for agreement and privacy, and how to show one ("user" or "yinsi").
  static bool NeedShowUserPrivcy() { return Lib().CallPlatformFunc("NeedShowUserPrivcy", {}); }
  static void ShowUserPrivcyView(Text page) { Lib().CallPlatformFunc("ShowUserPrivcyView", {page, "false", ""}); }
  static bool IsYsdkChannel() { return Lib().IsYsdkChannel(); }
  static void OpenYsdkGift() { Lib().OpenYsdkGift(); }
  static bool IsOppoChannelWithForum() { return Lib().IsOppoChannelWithForum(); }
  static void OpenOppoForum() { Lib().OpenOppoForum(); }
  static bool SaveStringToClipboard(Text text) { return Lib().SaveStringToClipboard(text); }
  static void WechatShare(Text path, int32_t type) { Lib().WechatShare(path, type); }
  static std::string GetSdkCfg(Text name) { return Lib().GetSdkCfg(name); }
  static void AddMedia(Text path, Text mime) { Lib().AddMedia(path, mime); }
  static void CheckVnGooglePromoRegister() { Lib().CheckVnGooglePromoRegister(); }
  static void GetVnPromoRegisterReward() { Lib().GetVnPromoRegisterReward(); }
  static int32_t GetChannelId() { return Lib().GetChannelId(); }
  static std::string getIPAddress() { return Lib().getIPAddress(); }
  static bool HaveHotKroll() { return Lib().HaveHotKroll(); }
  static std::string getQexUUID() { return Lib().getQexUUID(); }
  static void NativeVibrate(float seconds) { Lib().NativeVibrate(seconds); }
  static bool CheckApplication(Text packageName) { return Lib().CheckApplication(packageName); }

 private:
  static IQexLib& Lib() {
    static IQexLib none;
    return m_imp ? *m_imp : none;
  }
};
