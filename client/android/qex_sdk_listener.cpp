#include "client/android/qex_sdk_listener.h"

#include "base/format.h"
#include "base/text.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/service/sdk_callback.h"
#include "core/service/vq_bugly.h"

namespace {
using Text = const std::string&;

template <class T>
std::optional<T> Member(Text json, std::string_view key) {
  Ref<VqJsonData> read = VqJson::Deserialize(json);
  const JsonValue* value = read && read->m_dictData ? read->m_dictData->Find(key) : nullptr;
  const T* found = value ? std::get_if<T>(value) : nullptr;
  return found ? std::optional(*found) : std::nullopt;
}

void TellYes(Event<bool>& event, Text json, std::string_view key) {
  if (auto value = Member<int64_t>(json, key)) event(*value == 1);
}

void Report(Text name, Text message) { VqBugly::ReportException(name, message, StackTrace().Text()); }

void ReportPayment(Text method, Text text) {
  if (BaseConfigInfo::LocalAreaType != LocalAreaType::US) return;
  Report(method, Format("code:{0},msg:{1}", method, text));
}

// The number in "ret", or a report.
std::optional<int32_t> ResultOf(Text name, Text text) {
  int32_t ret = 0;
  if (ParseNumber(Member<std::string>(text, "ret").value_or(""), ret)) return ret;
  Report(name, Format("msg:{0}, err:{1}", text, "no number in ret"));
  return std::nullopt;
}

JavaObject Started(Text className, Text listener) {
  JavaObject activity = Java::Activity();
  if (!activity) return {};
  JavaObject made = Java::Object(Java::Class(className), "getInstance");
  Java::Call(made, "Init", {activity, listener});
  return made;
}
}  // namespace

void QexSdkListener::Init() {
  Java::Call(Java::Class("com.velkor.platform.PlatformInterface"), "SetListener", {kName});
}

void QexSdkListener::OnMessage(Text method, Text text) {
  static const Dict<std::string, void (*)(Text method, Text text)> kMessages = {
      {"LoginSuccess", [](Text, Text t) { SDKCallback::LoginSuccessAction(t); }},
      {"LoginCancel", [](Text, Text t) { SDKCallback::LoginCancelAction(t); }},
      {"PlatformToGameLogout", [](Text, Text) { SDKCallback::GameLogoutAction(); }},
      {"OnPlatformExit", [](Text, Text t) { TellYes(SDKCallback::ExitAction, t, "showGameExit"); }},
      {"OnBindAccountSuccess", [](Text, Text) { SDKCallback::BindAccountSuccessAction(); }},
      {"OnFBShareAndThumbUp", [](Text, Text t) { SDKCallback::FBShareAndThumbUpAction(t); }},
      {"OnCheckVnGooglePromoRegister",
       [](Text, Text t) { TellYes(SDKCallback::CheckVnGooglePromoRegisterAction, t, "hasPromo"); }},
      {"OnShowBindPhoneNumReward",
       [](Text, Text t) {
         if (auto phone = Member<std::string>(t, "PhoneNum")) SDKCallback::OnShowBindPhoneNumReward(*phone);
       }},
      {"BindIphoneSuccess", [](Text, Text t) { SDKCallback::IphoneSuccessAction(t); }},
      {"ShowVideoAdSuccess", [](Text, Text t) { QexADLib::Instance().OnMessage(t); }},
      {"ShowVideoAdReport", [](Text, Text t) { QexADLib::Instance().ShowVideoAdReport(t); }},
      {"ShowVideoAdError",
       [](Text, Text t) {
         if (!t.empty()) Report("[AD Error]Show AD Video Error", "msg: " + t);
       }},
      {"onPayCancel", &ReportPayment},
      {"onPayFailed", &ReportPayment},
  };
  if (auto handler = kMessages.Find(method)) (*handler)(method, text);
}

void QexADLib::Init(Ptr<ADCallbackInterface> callback) {
  m_callback = callback;
  m_ads = Started("com.velkor.ad.QexADHelper", kName);
}
void QexADLib::ShowVideoAd(Text parameter) { Java::Call(m_ads, "ShowVideoAD", {parameter}); }
void QexADLib::LoadAdReadyEvent(Text parameter) { Java::Call(m_ads, "LoadAdReadyEvent", {parameter}); }
void QexADLib::PrepareGameLoadAd(Text preload, Text interstitial) {
  Java::Call(m_ads, "PrepareGameLoadAd", {preload, interstitial});
}

void QexADLib::ShowVideoAdReport(Text text) {
  if (m_callback) m_callback->ShowVideoAdReport(text);
}

void QexADLib::OnMessage(Text text) {
  std::optional<int32_t> ret = ResultOf("Parse Ad Call back failed", text);
  if (!ret || !m_callback) return;
  std::string message = Member<std::string>(text, "msg").value_or("");
  switch (*ret) {
    case 0: return m_callback->OnSuccess(text);
    case -5: return m_callback->OnClickAd(text);
    case -6: return m_callback->OnCloseAd(text);
    case -7: return m_callback->OnAdRequest(*ret, message);
    default: return m_callback->OnError(*ret, message);
  }
}

void QexShareLib::Init(Ptr<ShareCallbackInterface> callback) {
  m_callback = callback;
  m_share = Started("com.velkor.share.QexShareHelper", kName);
}
void QexShareLib::ShowShare(Text parameter) { Java::Call(m_share, "ShowShare", {parameter}); }

void QexShareLib::OnMessage(Text text) {
  std::optional<int32_t> ret = ResultOf("Parse Share Call back failed", text);
  if (!ret || !m_callback) return;
  *ret == 0 ? m_callback->OnSuccess() : m_callback->OnError(*ret, Member<std::string>(text, "msg").value_or(""));
}
