// The language of the player, which follows from the area for which the package was built, and what else depends
// on the area: prices, the voice service and the translation of chats.
//
// Settings of the deployment, all optional: voice_key and voice_secret, translate_address and translate_key. The
// ending _tw or _us marks those of one area.
#pragma once

#include <cstdint>
#include <string>

#include "base/delegate.h"
#include "base/routine.h"
#include "core/singleton/singleton.h"

enum class ServerZone : int32_t { China = 0, America = 2, HongKong = 3 };
enum class SpeechLanguage : int32_t {
  SPEECHLANG_MANDARIN,
  SPEECHLANG_YUEYU,
  SPEECHLANG_SICHUAN,
  SPEECHLANG_HENAN,
  SPEECHLANG_ENGLISH,
  SPEECHLANG_TRADITIONAL
};

// The settings with which the voice service is started.
struct YoumeInitCfg {
  std::string youmeKey;
  std::string youmeSecret;
  ServerZone serverZone = ServerZone::China;
  SpeechLanguage speechLanguage = SpeechLanguage::SPEECHLANG_MANDARIN;
};

class LocalizationManager : public Singleton<LocalizationManager> {
 public:
  enum ResLanguageType : int32_t {
    RES_LANGUAGE_TYPE_CH,
    RES_LANGUAGE_TYPE_TW,
    RES_LANGUAGE_TYPE_EN,
    RES_LANGUAGE_TYPE_KR,
    RES_LANGUAGE_TYPE_JP,
    RES_LANGUAGE_TYPE_VN,
    RES_LANGUAGE_TYPE_MAX
  };

  LocalizationManager() { SetCurrentLanguageType(GetLocalAreaDefaultLanguage()); }

  ResLanguageType CurrentLanguageType() const { return m_currentLanguageType; }
  // The choice is saved on the device.
  void SetCurrentLanguageType(ResLanguageType type);
  // Whether the player reads another language than the one in which the texts were written.
  bool NeedTranslate() const { return m_currentLanguageType != RES_LANGUAGE_TYPE_CH; }
  std::string CurrentLanguageName() const { return GetLanguageName(m_currentLanguageType); }

  static ResLanguageType GetLocalAreaDefaultLanguage();
  // The short name of a language, such as "cn", "cht" or "en".
  static std::string GetLanguageName(ResLanguageType type);

  static YoumeInitCfg GetYouMeInitCfg();
  // Whether prices are shown in dollars, as the player's area wants it.
  static bool IsDollarPrice();
  // Replaces `showText` by the price for the area; in the Chinese area the text stays.
  static void GetMoneyShowText(std::string& showText, const std::string& dollarPrice,
                               const std::string& localPrice);

  // Translates into the language of the device. `callback` isn't called when that fails.
  static Routine Translate(std::string text, Delegate<void(const std::string&)> callback);

 private:
  ResLanguageType m_currentLanguageType = RES_LANGUAGE_TYPE_MAX;
};
