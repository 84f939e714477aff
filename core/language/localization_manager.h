// Which language players read, which follows from the area that the package was built for, and what else differs
// with the area: prices, the voice service and the translation of chats.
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

// What the voice service is started with.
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
  // Kept on the device.
  void SetCurrentLanguageType(ResLanguageType type);
  // Whether it is another one than the texts were written in.
  bool NeedTranslate() const { return m_currentLanguageType != RES_LANGUAGE_TYPE_CH; }
  std::string CurrentLanguageName() const { return GetLanguageName(m_currentLanguageType); }

  static ResLanguageType GetLocalAreaDefaultLanguage();
  // "cn", "cht", "en" and so on.
  static std::string GetLanguageName(ResLanguageType type);

  static YoumeInitCfg GetYouMeInitCfg();
  // Whether the player's shop wants dollars.
  static bool IsDollarPrice();
  // Leaves the text of the Chinese area as it is.
  static void GetMoneyShowText(std::string& showText, const std::string& dollarPrice,
                               const std::string& localPrice);

  // Into the language of the device. No call when it fails.
  static Routine Translate(std::string text, Delegate<void(const std::string&)> callback);

 private:
  ResLanguageType m_currentLanguageType = RES_LANGUAGE_TYPE_MAX;
};
