/*
 * Answers questions about the device, the package and the SDK by calling Java methods by name,
 * mostly through Java::Ask with a fallback. Calls start from a few Java objects: the library comes
 * from the activity, the device manager from the library, and the platform object from the SDK
 * class. The first, the SDK class and the platform object are kept once found. The method names in
 * quotes must match the Java side: a wrong one still compiles, and shows only as a fallback and a
 * warning in the log.
 */
#include "client/android/qex_lib_native.h"

#include "engine/platform/platform.h"
#include "engine/ui/screen.h"

namespace {
JavaObject Config() { return Java::Class("com.velkor.qexlib.QexLibConfig"); }
JavaObject ThirdPlatform() { return Java::Class("com.velkor.thirdPlatform.ThirdPlatform"); }

// An empty `found` leaves the slot empty, so a lookup that failed is tried again at the next call.
JavaObject Kept(JavaObject& slot, JavaObject found) { return slot = slot ? slot : found; }
}  // namespace

JavaObject QexLibNative::Library() {
  // The test comes before Kept because arguments are evaluated first: without it Java would be
  // asked each time, even with the library at hand.
  return m_library ? m_library : Kept(m_library, Java::Object(Java::Activity(), "GetQexLib"));
}
JavaObject QexLibNative::Sdk() {
  return m_sdk ? m_sdk : Kept(m_sdk, Java::Class("com.velkor.platform.PlatformInterface"));
}
JavaObject QexLibNative::PlatformObject() {
  return m_platform ? m_platform : Kept(m_platform, Java::Object(Sdk(), "GetPlatformObj"));
}

// --- The device

std::string QexLibNative::GetDataDir() { return Java::Ask<std::string>(Library(), "GetDataDir", ""); }
// The type of the fallback decides which answers count. Here it is int32_t, so a float or an
// int64_t from Java would give 0, the same as a failed call.
int32_t QexLibNative::GetBattaryLevel() { return Java::Ask(Library(), "GetBatteryLevel", 0); }
std::string QexLibNative::GetDeviceID() { return Java::Ask(Device(), "GetDeviceID", Platform::Get().Device().Id); }
std::string QexLibNative::GetSystemVersion() {
  return Java::Ask(Device(), "GetSystemVersion", Platform::Get().Device().GraphicsVersion);
}
std::string QexLibNative::GetSystemModel() {
  return Java::Ask(Device(), "GetSystemModel", Platform::Get().Device().Model);
}
// Falls back on the same Id as GetDeviceID, so the two can be equal.
std::string QexLibNative::GetGAID() { return Java::Ask(Device(), "GetGAID", Platform::Get().Device().Id); }
std::string QexLibNative::GetMemoryInfo() { return Java::Ask<std::string>(Device(), "GetMemoryInfo", ""); }

// The library is asked only once, even if the call fails.
bool QexLibNative::IsNotchinScreen() {
  if (!m_isNotchScreen) m_isNotchScreen = Java::Ask(Device(), "HasNotchInScreen", false);
  return *m_isNotchScreen;
}

// The free part of the screen: 132 units less on each side, of which the screen has 2436 in its width.
void QexLibNative::GetIphoneXSafeArea(float& x, float& y, float& w, float& h) {
  Vec2 screen = Screen::Size();
  // On a screen 1218 wide a unit is 0.5, so x is 66 and w is 1218 - 132 = 1086. The height isn't
  // reduced.
  float unit = screen.x / 2436;
  x = 132 * unit;
  y = 0;
  w = screen.x - 264 * unit;
  h = screen.y;
}

std::string QexLibNative::GetArchName() { return Java::Ask<std::string>(Library(), "GetArchName", ""); }
std::string QexLibNative::getIPAddress() { return Java::Ask<std::string>(Library(), "getIPAddress", ""); }
std::string QexLibNative::GetLocaleLanguage() {
  return Java::Ask(Sdk(), "GetLocalLanguage", Platform::Get().Language());
}
bool QexLibNative::SaveStringToClipboard(Text text) {
  Java::Call(Library(), "SaveStringToClipboard", {text});
  // Tells whether there is a library to call. What the call itself answers isn't read.
  return static_cast<bool>(Library());
}
void QexLibNative::AddMedia(Text path, Text mime) { Java::Call(Library(), "addMedia", {path, mime}); }
void QexLibNative::NativeVibrate(float seconds) {
  Java::Call(Java::Class("com.velkor.qexlib.VibratorMgr"), "StartVibrate", {seconds, -1});
}
bool QexLibNative::CheckApplication(Text packageName) {
  return Java::Ask(Device(), "checkApplication", false, {packageName});
}

void QexLibNative::RestartApp() {
  // Must come before DoQuit, which ends the program and leaves no later chance to ask.
  Java::Call(Library(), "RestartApp", {1000});
  DoQuit();
}
void QexLibNative::DoQuit() {
  // Set before quitting. Without a bridge this does nothing, and the program still quits.
  Java::SetFlag(Java::Class("com.velkor.qexlib.QexLib"), "isFinish", true);
  Platform::Get().Quit();
}

bool QexLibNative::HaveNativeGallery() { return Platform::Get().HasGallery(); }
int64_t QexLibNative::GetStorageFreeSpaceSize() {
  // The type is named because a plain 0 would make it int32_t, and a 64-bit answer would then be
  // refused.
  return Java::Ask<int64_t>(Device(), "GetStorageFreeSpaceSize", 0);
}

// --- The package

bool QexLibNative::StartDownloadProg(Text url) { return Java::Ask(Library(), "StartDownloadProg", false, {url}); }
bool QexLibNative::ManualDownload(Text url) { return Java::Ask(Library(), "ManualDownload", false, {url}); }
bool QexLibNative::InstallApk(Text url) { return Java::Ask(Library(), "InstallApk", false, {url}); }
std::string QexLibNative::GetDownloadStateData(Text url) {
  return Java::Ask<std::string>(Library(), "GetDownloadStateData", "", {url});
}

std::string QexLibNative::GetPackageName() {
  return Java::Ask<std::string>(Java::Activity(), "getPackageName", "");
}
std::string QexLibNative::GetPlatformName() { return Java::Ask<std::string>(Config(), "GetPlatformName", ""); }
int32_t QexLibNative::GetPackageID() { return Java::Ask(Library(), "GetPackageID", 0); }
int32_t QexLibNative::GetChannelId() { return Java::Ask(Library(), "GetChannelId", 0); }
bool QexLibNative::HaveHotKroll() { return Java::Ask(Config(), "HaveHotKroll", false); }
std::string QexLibNative::getQexUUID() {
  // The fallback is the word "empty" and not an empty text, so a caller can't find a failure with
  // empty().
  return Java::Ask<std::string>(Java::Class("com.velkor.qexsdk.util.QexSdkUtils"), "getQexUUID", "empty");
}
std::string QexLibNative::GetChannelName() {
  std::string name = Java::Ask<std::string>(Config(), "GetChannelName", "");
  // An empty name stands both for a failed call and for a package without a name. In either case
  // the SDK's channel is taken.
  return name.empty() ? SdkChannel() : name;
}
std::string QexLibNative::GetStatisticsName() {
  std::string name = Java::Ask<std::string>(PlatformObject(), "GetStaticsName", "");
  // The platform object goes first, then the SDK's setting. IsYsdkChannel depends on this, so
  // either of them can name the channel.
  return name.empty() ? GetSdkCfg("QexStaticsName") : name;
}

// --- The SDK

bool QexLibNative::IsSDKVersion() { return Java::Ask(Library(), "IsSDKVersion", false); }
std::string QexLibNative::SdkChannel() { return Java::Ask<std::string>(Sdk(), "getChannelName", ""); }
std::string QexLibNative::GetSdkCfg(Text name) {
  return Java::Ask<std::string>(Sdk(), "GetQexSdkCfg", "", {name});
}
// Says how the SDK answered the request. The login itself is reported by the messages LoginSuccess
// and LoginCancel, which QexSdkListener handles.
bool QexLibNative::Login() { return Java::Ask(Sdk(), "doSdkLogin", 0) != 0; }
void QexLibNative::GameToPlatformLogout() { Java::Call(Sdk(), "GameToPlatformLogout", {}); }
void QexLibNative::DealMessage(int32_t type, Text text) { Java::Call(Sdk(), "DealMessage", {type, text}); }
// Java answers 0 for yes. The fallback 1 makes a failed call a no.
bool QexLibNative::ExitGame() { return Java::Ask(Sdk(), "ExitGame", 1) == 0; }
void QexLibNative::PPP(const PayRequest& request) {
  // The values go by position, without names, so their order and number must fit the Java method.
  Java::Call(Sdk(), "doSdkPay",
             {request.itemID, request.itemName, request.callbackUrl, request.num, request.money, request.ext});
}
void QexLibNative::RequestPermission(Text permission) { Java::Call(Sdk(), "RequestPermission", {permission}); }
// Unlike the other yes-or-no questions here, this one is answered with yes when the call fails.
bool QexLibNative::SupportSwitchAccount() { return Java::Ask(Sdk(), "supportSwitchAccount", true); }
std::string QexLibNative::GetSdkCountryInfo() { return Java::Ask<std::string>(Sdk(), "GetSdkCountryInfo", ""); }
void QexLibNative::ReqSpringGameFBAct(int32_t actType, bool isGetAwardBtn) {
  Java::Call(Sdk(), "ReqSpringGameFBAct", {actType, isGetAwardBtn});
}
bool QexLibNative::CallPlatformFunc(Text name, const std::vector<std::string>& arguments) {
  // Each text becomes one argument. The result is true only if Java answers a bool that is true: a
  // method that returns nothing gives false even though it has run.
  return Java::Ask(PlatformObject(), name, false, JavaArguments(arguments.begin(), arguments.end()));
}
void QexLibNative::WechatShare(Text path, int32_t type) {
  Java::Call(PlatformObject(), "WechatShare", {path, type});
}
void QexLibNative::RequestStoreReivew() { Java::Call(PlatformObject(), "RequestStoreReview", {}); }
void QexLibNative::RequestStoreComment(Text appPackage, Text marketPackage) {
  Java::Call(PlatformObject(), "LaunchAppDetail", {appPackage, marketPackage});
}

// --- Functions of single channels

bool QexLibNative::IsYsdkChannel() { return IsSDKVersion() && GetStatisticsName() == "ysdk"; }
void QexLibNative::OpenYsdkGift() {
  if (IsYsdkChannel()) {
    Java::Call(Java::Class("com.velkor.thirdPlatform.YSdkImmersiveHelper"), "performFeature", {"gift"});
  }
}
bool QexLibNative::IsOppoChannelWithForum() {
  // The method is looked for last, after the SDK and the channel fit. The answer isn't kept, so
  // OpenOppoForum asks Java again.
  return IsSDKVersion() && SdkChannel() == "oppo" && Java::HasMethod(ThirdPlatform(), "DoGetForumUrl");
}
void QexLibNative::OpenOppoForum() {
  if (IsOppoChannelWithForum()) Java::Call(ThirdPlatform(), "DoGetForumUrl", {});
}
void QexLibNative::AskVnPlatform(const std::string& method) {
  // On other channels the request is dropped without a message.
  if (IsSDKVersion() && SdkChannel() == "vn") Java::Call(ThirdPlatform(), method, {});
}
