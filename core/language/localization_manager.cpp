/*
 * Derives language, voice settings, price display and chat translation from the global area, which
 * is read anew at each call. Only the chosen language is kept in the object, and it is saved to
 * the preferences when it changes. Translate is a routine: it sends one web request, waits for it,
 * and reports through the callback only if a text is found in the answer.
 */
#include "core/language/localization_manager.h"

#include "base/guid.h"
#include "base/text.h"
#include "core/json/json_text.h"
#include "core/package/base_config_info.h"
#include "core/package/vq_qex_lib.h"
#include "core/settings/settings.h"
#include "engine/prefs/prefs.h"
#include "engine/web/web.h"

namespace {

// There is no fallback to the plain name: in the US area a missing "voice_key_us" gives an empty
// text even if "voice_key" is set. `hasTaiwan` is false for settings that have no variant of their
// own for TW.
std::string OfArea(const std::string& setting, bool hasTaiwan) {
  const LocalAreaType area = BaseConfigInfo::LocalAreaType;
  std::string name = setting;
  if (area == LocalAreaType::TW && hasTaiwan) name += "_tw";
  if (area == LocalAreaType::US) name += "_us";
  return Settings::Has(name) ? Settings::Get(name) : "";
}

// Finds the translated text in an answer such as [{"translations": [{"text": "..."}]}].
const std::string* TranslationIn(const JsonValue& answer) {
  // The answer comes from outside, so its types are tested with get_if. The getters of VqJsonData
  // would raise on a wrong one. Objects count zero elements and so end here too.
  auto first = [](const JsonValue* list) -> const VqJsonData* {
    const auto* node = list ? std::get_if<Ref<VqJsonData>>(list) : nullptr;
    if (!node || !*node || (*node)->ArrayCount() == 0) return nullptr;
    const auto* item = std::get_if<Ref<VqJsonData>>(&(*node)->m_listData->front());
    return item ? item->Get() : nullptr;
  };
  // Passes a null node on, so that the nested calls below need no tests between them.
  auto member = [](const VqJsonData* node, std::string_view name) {
    return node && node->m_dictData ? node->m_dictData->Find(name) : nullptr;
  };
  // Read from the inside out: first element, its "translations", the first of these, its "text".
  // The result points into `answer`, which must outlive it.
  const JsonValue* text = member(first(member(first(&answer), "translations")), "text");
  return text ? std::get_if<std::string>(text) : nullptr;
}

}  // namespace

void LocalizationManager::SetCurrentLanguageType(ResLanguageType type) {
  // The member starts as RES_LANGUAGE_TYPE_MAX, so the constructor's call gets past this test and
  // saves the area's default.
  if (m_currentLanguageType == type) return;
  m_currentLanguageType = type;
  Prefs::SetInt("select_language_type", type);
  Prefs::Save();
}

LocalizationManager::ResLanguageType LocalizationManager::GetLocalAreaDefaultLanguage() {
  switch (BaseConfigInfo::LocalAreaType) {
    case LocalAreaType::TW: return RES_LANGUAGE_TYPE_TW;
    case LocalAreaType::US:
    case LocalAreaType::INDO: return RES_LANGUAGE_TYPE_EN;
    case LocalAreaType::KR: return RES_LANGUAGE_TYPE_KR;
    case LocalAreaType::JP: return RES_LANGUAGE_TYPE_JP;
    case LocalAreaType::VN: return RES_LANGUAGE_TYPE_VN;
    default: return RES_LANGUAGE_TYPE_CH;
  }
}

std::string LocalizationManager::GetLanguageName(ResLanguageType type) {
  // Indexed by ResLanguageType, so the order must follow the enum. RES_LANGUAGE_TYPE_MAX and
  // values outside the range give an empty name.
  static constexpr std::string_view kNames[] = {"cn", "cht", "en", "kr", "jp", "vn"};
  return type >= 0 && type < RES_LANGUAGE_TYPE_MAX ? std::string(kNames[type]) : "";
}

YoumeInitCfg LocalizationManager::GetYouMeInitCfg() {
  // Other areas than TW and US keep the defaults of the struct, the zone China and Mandarin.
  YoumeInitCfg config{OfArea("voice_key", true), OfArea("voice_secret", true)};
  if (BaseConfigInfo::LocalAreaType == LocalAreaType::TW) {
    config.serverZone = ServerZone::HongKong;
    config.speechLanguage = SpeechLanguage::SPEECHLANG_TRADITIONAL;
  } else if (BaseConfigInfo::LocalAreaType == LocalAreaType::US) {
    config.serverZone = ServerZone::America;
    config.speechLanguage = SpeechLanguage::SPEECHLANG_ENGLISH;
  }
  return config;
}

bool LocalizationManager::IsDollarPrice() {
  const std::string country = VqQexLib::GetSdkCountryInfo();
  // Here the text is compared as a whole, without parts.
  if (BaseConfigInfo::LocalAreaType == LocalAreaType::TW) return country != "TW";
  // The text names an area first, such as "KR|...".
  const std::vector<std::string_view> parts = Split(country, '|');
  constexpr auto kNames = EnumNames(LocalAreaType());
  const auto area = static_cast<size_t>(BaseConfigInfo::LocalAreaType);
  // The tests before the last one guard its two index accesses. A text of another shape or an area
  // without a name means dollars.
  return parts.size() != 2 || area >= kNames.size() || parts[0] != kNames[area];
}

void LocalizationManager::GetMoneyShowText(std::string& showText, const std::string& dollarPrice,
                                           const std::string& localPrice) {
  if (BaseConfigInfo::LocalAreaType != LocalAreaType::CN) showText = IsDollarPrice() ? dollarPrice : localPrice;
}

// Text and callback are taken by value, because the routine still needs its parameters after the
// caller's statement has ended.
Routine LocalizationManager::Translate(std::string text, Delegate<void(const std::string&)> callback) {
  if (!Settings::Has("translate_address")) co_return;
  const std::string locale = VqQexLib::GetLocaleLanguage();
  auto body = MakeRef<VqJsonData>();
  body->AddDictData("Text", text);
  // The configured address must already have a query, as "&to=" is only appended. "zh-CN" gives
  // "zh"; a locale without a hyphen is used whole.
  WebCall call{Settings::Get("translate_address") + "&to=" + Web::Escaped(locale.substr(0, locale.find('-')))};
  call.Post = true;
  call.Body = "[" + WriteJson(body) + "]";
  call.Headers = {"Content-Type: application/json", "Ocp-Apim-Subscription-Key: " + OfArea("translate_key", false),
                  "X-ClientTraceId: " + MakeGuid()};
  Ref<WebRequest> request = Web::Send(std::move(call));
  co_await WaitFor(request);
  JsonValue answer;
  std::string error;
  // The bytes are parsed only after a successful request. Each failure ends the routine silently.
  if (!request->Succeeded() || !ReadJson(utf::FromBytes(request->Bytes), answer, error)) co_return;
  if (const std::string* translated = TranslationIn(answer)) callback(*translated);
}
