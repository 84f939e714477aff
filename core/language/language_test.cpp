/*
 * Checks how the area, the country text and the device's locale steer language, prices and the
 * translation of chats, and how texts are measured and broken. The fixture registers itself as the
 * IQexLib, so a test sets plain members and the code under test reads them at its next call. Web
 * answers are scripted, and frames are run by hand so that the translating routine can go on.
 */
#include <gtest/gtest.h>

#include "core/language/localization_manager.h"
#include "core/language/ui_text_helper.h"
#include "core/package/base_config_info.h"
#include "core/package/vq_qex_lib.h"
#include "core/settings/settings.h"
#include "engine/frame/frame.h"
#include "engine/web/scripted_web.h"

namespace {

struct LanguageTest : testing::Test, IQexLib {
  LanguageTest() { VqQexLib::RegistImp(this); }
  // Area and registration are global, so both are put back. Otherwise later tests, such as those
  // of the line breaks, would see the last area, or a call would reach a fixture that is gone.
  ~LanguageTest() override {
    BaseConfigInfo::LocalAreaType = LocalAreaType::CN;
    VqQexLib::RegistImp(nullptr);
  }
  std::string GetSdkCountryInfo() override { return Country; }
  std::string GetLocaleLanguage() override { return Locale; }
  void Heard(const std::string& text) { Translation = text; }

  std::string Country, Translation, Locale = "zh-CN";
};

TEST_F(LanguageTest, TheAreaDecidesOnTheLanguage) {
  const std::pair<LocalAreaType, std::string> cases[] = {{LocalAreaType::CN, "cn"},
                                                         {LocalAreaType::INDO, "en"},
                                                         {LocalAreaType::JP, "jp"},
                                                         {LocalAreaType::TW, "cht"}};
  for (const auto& [area, name] : cases) {
    BaseConfigInfo::LocalAreaType = area;
    // Each area needs a new manager, because the constructor picks the language.
    const LocalizationManager language;
    EXPECT_EQ(language.CurrentLanguageName(), name);
    EXPECT_EQ(language.NeedTranslate(), name != "cn");
  }
}

TEST_F(LanguageTest, PricesFollowTheShopsCountry) {
  // For TW the whole text must match, so "HK|TW" means dollars. The other areas need exactly two
  // parts with their own name first, which "KR" alone and the empty text don't have.
  struct {
    LocalAreaType Area;
    const char* Country;
    bool IsDollar;
  } cases[] = {{LocalAreaType::TW, "TW", false},
               {LocalAreaType::TW, "HK|TW", true},
               {LocalAreaType::KR, "KR|abc", false},
               {LocalAreaType::KR, "US|abc", true},
               {LocalAreaType::KR, "KR", true},
               {LocalAreaType::KR, "", true},
               {static_cast<LocalAreaType>(7), "KR|abc", true}};
  for (const auto& test : cases) {
    BaseConfigInfo::LocalAreaType = test.Area;
    Country = test.Country;
    EXPECT_EQ(LocalizationManager::IsDollarPrice(), test.IsDollar) << test.Country;
  }
}

TEST_F(LanguageTest, ChatsAreTranslatedByTheService) {
  Settings::Read("translate_address = https://words.example/translate?api-version=3.0\ntranslate_key = k");
  // One answer for each round: a full one, one with an empty list, and one that isn't JSON. The
  // last two must leave the text empty.
  ScriptedWeb& web = ScriptedWeb::Install(
      "https://words.example/translate -> 200 [{\"translations\": [{\"text\": \"你好\"}]}]\n"
      "https://words.example/translate -> 200 [{\"translations\": []}]\n"
      "https://words.example/translate -> 200 oops\n");
  for (std::string expected : {"你好", "", ""}) {
    Translation.clear();
    StartRoutine(nullptr, "translate",
                 LocalizationManager::Translate(
                     "hello", Delegate<void(const std::string&)>::Of<&LanguageTest::Heard>(this)));
    for (int32_t i = 0; i < 3; ++i) Frame::Run(0.1f);
    EXPECT_EQ(Translation, expected);
  }
  EXPECT_EQ(web.Asked[0]->Call.Address, "https://words.example/translate?api-version=3.0&to=zh");
  EXPECT_EQ(web.Asked[0]->Call.Body, "[{\"Text\":\"hello\"}]");

  // The cut at the first hyphen leaves "zh&to=en". Unescaped, it would add a second parameter to
  // the address. No frame is run, since the call is sent before the routine first waits.
  Locale = "zh&to=en-CN";
  StartRoutine(nullptr, "translate", LocalizationManager::Translate("hello", {}));
  EXPECT_TRUE(web.Asked.back()->Call.Address.ends_with("&to=zh%26to%3Den")) << web.Asked.back()->Call.Address;
}

TEST(UITextHelper, CharactersHaveEstimatedWidths) {
  // For size 19 the difference of -3 is halved to -1, and one more is taken off: 13 - 1 - 1 = 11.
  const std::tuple<int32_t, char32_t, int32_t> cases[] = {{22, 'a', 13}, {22, 'c', 10},  {20, 'a', 11},
                                                          {19, 'a', 11}, {25, 'W', 21},  {22, '?', 0},
                                                          {22, '~', 13}, {30, U'花', 30}};
  for (auto [size, letter, width] : cases) EXPECT_EQ(UITextHelper::GetCharTextWidth(size, letter), width);
}

TEST(UITextHelper, NumbersAndCommasStayTogether) {
  // At size 22 three wide characters fill the preferred 66 exactly.
  auto broken = [](std::string_view text) { return UITextHelper::GetFormatText(text, 22, 66, 80); };
  EXPECT_EQ(broken("一二三四五"), "一二三\n四五");
  // The number is 82 wide, more than the limit of 80, and still stays whole.
  EXPECT_EQ(broken("一二12,345%三"), "一二\n12,345%\n三");
  EXPECT_EQ(broken("一二三，四"), "一二\n三，四");
  EXPECT_EQ(broken("一二,三"), "一二,\n三");
  EXPECT_EQ(broken("一<color=#FF0000>二</color>三四"), "一<color=#FF0000>二</color>三\n四");
  EXPECT_EQ(broken("一<color=red>二三</color>四五"), "一<color=red>二三</color>\n四五");
  EXPECT_EQ(broken("一\n二三四"), "一\n二三四");
  EXPECT_EQ(broken("<color"), "<color");
}

}  // namespace
