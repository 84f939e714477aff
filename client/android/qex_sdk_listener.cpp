/*
 * Turns messages of the Java SDK into events and callbacks of the game, and starts the advert and
 * share helpers. Texts are JSON for the most part, and Member reads a single value from them.
 * QexSdkListener finds a handler by the method's name; the advert and share objects choose a
 * callback by the number in "ret". Both need their Init first: it stores the callback and tells
 * the Java helper the name under which its messages come back.
 */
#include "client/android/qex_sdk_listener.h"

#include "base/format.h"
#include "base/text.h"
#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/service/sdk_callback.h"
#include "core/service/vq_bugly.h"

namespace {
using TextRef = const std::string&;

template <class T>
std::optional<T> Member(TextRef json, std::string_view key) {
  // Reads the whole text anew for each key. The result must outlive `value`, which points into it;
  // what is returned is a copy.
  Ref<VqJsonData> read = VqJson::Deserialize(json);
  const JsonValue* value = read && read->m_dictData ? read->m_dictData->Find(key) : nullptr;
  // The type has to fit: under int64_t the member "1" in quotes counts as missing.
  const T* found = value ? std::get_if<T>(value) : nullptr;
  return found ? std::optional(*found) : std::nullopt;
}

void TellYes(Event<bool>& event, TextRef json, std::string_view key) {
  // 1 tells yes and any other number no. Without a number the event isn't raised at all, so
  // listeners never get a guess.
  if (auto value = Member<int64_t>(json, key)) event(*value == 1);
}

void Report(TextRef name, TextRef message) { VqBugly::ReportException(name, message, StackTrace().Text()); }

void ReportPayment(TextRef method, TextRef text) {
  // Reported in the US area alone. The method stands in as the code, as in
  // "code:onPayFailed,msg:x".
  if (BaseConfigInfo::LocalAreaType != LocalAreaType::US) return;
  Report(method, Format("code:{0},msg:{1}", method, text));
}

// The number in "ret"; nothing, and a line in the log, when there is none.
std::optional<int32_t> ResultOf(TextRef name, TextRef text) {
  int32_t ret = 0;
  // The number is expected as a text: {"ret":"-4"} gives -4, while {"ret":-4} counts as having
  // none.
  if (ParseNumber(Member<std::string>(text, "ret").value_or(""), ret)) return ret;
  Report(name, Format("msg:{0}, err:{1}", text, "no number in ret"));
  return std::nullopt;
}

// Returns the Java helper, or no object if the activity or the class isn't there, which is what
// HaveAdLib and HaveShareLib tell. `listener` must be the kName that Deliver compares with, or the
// answers won't find their way back.
JavaObject Started(TextRef className, TextRef listener) {
  JavaObject activity = Java::Activity();
  if (!activity) return {};
  JavaObject made = Java::Object(Java::Class(className), "getInstance");
  // The helper is returned even if this call fails; the failure shows only in the log.
  Java::Call(made, "Init", {activity, listener});
  return made;
}
}  // namespace

void QexSdkListener::Init() {
  Java::Call(Java::Class("com.velkor.platform.PlatformInterface"), "SetListener", {kName});
}

void QexSdkListener::OnMessage(TextRef method, TextRef text) {
  // Built once, at the first message. The handlers are plain function pointers, so the lambdas
  // can't capture anything.
  static const Dict<std::string, void (*)(TextRef method, TextRef text)> kMessages = {
      {"LoginSuccess", [](TextRef, TextRef t) { SDKCallback::LoginSuccessAction(t); }},
      {"LoginCancel", [](TextRef, TextRef t) { SDKCallback::LoginCancelAction(t); }},
      {"PlatformToGameLogout", [](TextRef, TextRef) { SDKCallback::GameLogoutAction(); }},
      {"OnPlatformExit", [](TextRef, TextRef t) { TellYes(SDKCallback::ExitAction, t, "showGameExit"); }},
      {"OnBindAccountSuccess", [](TextRef, TextRef) { SDKCallback::BindAccountSuccessAction(); }},
      {"OnFBShareAndThumbUp", [](TextRef, TextRef t) { SDKCallback::FBShareAndThumbUpAction(t); }},
      {"OnCheckVnGooglePromoRegister",
       [](TextRef, TextRef t) { TellYes(SDKCallback::CheckVnGooglePromoRegisterAction, t, "hasPromo"); }},
      {"OnShowBindPhoneNumReward",
       [](TextRef, TextRef t) {
         // Without a text under "PhoneNum" nobody is told.
         if (auto phone = Member<std::string>(t, "PhoneNum")) SDKCallback::OnShowBindPhoneNumReward(*phone);
       }},
      {"BindIphoneSuccess", [](TextRef, TextRef t) { SDKCallback::IphoneSuccessAction(t); }},
      {"ShowVideoAdSuccess", [](TextRef, TextRef t) { QexADLib::Instance().OnMessage(t); }},
      {"ShowVideoAdReport", [](TextRef, TextRef t) { QexADLib::Instance().ShowVideoAdReport(t); }},
      {"ShowVideoAdError",
       [](TextRef, TextRef t) {
         if (!t.empty()) Report("[AD Error]Show AD Video Error", "msg: " + t);
       }},
      {"onPayCancel", &ReportPayment},
      {"onPayFailed", &ReportPayment},
  };
  // An unknown method is passed over without a line in the log.
  if (auto handler = kMessages.Find(method)) (*handler)(method, text);
}

void QexADLib::Init(Ptr<ADCallbackInterface> callback) {
  // Kept even if no helper is found. A further Init replaces it.
  m_callback = callback;
  m_ads = Started("com.velkor.ad.QexADHelper", kName);
}
// Without a helper this does nothing, as do the two calls below.
void QexADLib::ShowVideoAd(TextRef parameter) { Java::Call(m_ads, "ShowVideoAD", {parameter}); }
void QexADLib::LoadAdReadyEvent(TextRef parameter) { Java::Call(m_ads, "LoadAdReadyEvent", {parameter}); }
void QexADLib::PrepareGameLoadAd(TextRef preload, TextRef interstitial) {
  Java::Call(m_ads, "PrepareGameLoadAd", {preload, interstitial});
}

void QexADLib::ShowVideoAdReport(TextRef text) {
  if (m_callback) m_callback->ShowVideoAdReport(text);
}

void QexADLib::OnMessage(TextRef text) {
  // Read before the callback is checked, so an unreadable result is reported even if nobody
  // listens.
  std::optional<int32_t> ret = ResultOf("Parse Ad Call back failed", text);
  if (!ret || !m_callback) return;
  std::string message = Member<std::string>(text, "msg").value_or("");
  switch (*ret) {
    // Success, click and close get the whole text. A request and an error get the number and
    // "msg", which may be empty: {"ret":"-4","msg":"x"} ends as OnError(-4, "x").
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
void QexShareLib::ShowShare(TextRef parameter) { Java::Call(m_share, "ShowShare", {parameter}); }

// Knows two outcomes: 0 is success, and any other number is an error with its "msg". Without a
// callback the result is dropped.
void QexShareLib::OnMessage(TextRef text) {
  std::optional<int32_t> ret = ResultOf("Parse Share Call back failed", text);
  if (!ret || !m_callback) return;
  *ret == 0 ? m_callback->OnSuccess() : m_callback->OnError(*ret, Member<std::string>(text, "msg").value_or(""));
}
