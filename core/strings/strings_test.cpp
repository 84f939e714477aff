#include <gtest/gtest.h>

#include "core/settings/settings.h"
#include "core/strings/string_utility.h"
#include "core/strings/vq_string_util.h"

namespace {
using namespace std::string_literals;

TEST(VqStringUtil, DropsWhatTakesTwoUnits) {
  std::string text = "a😀b阳";
  EXPECT_TRUE(VqStringUtil::RemoveSurrogate(text));
  EXPECT_EQ(text, "ab阳");
  EXPECT_FALSE(VqStringUtil::RemoveSurrogate(text));
  EXPECT_EQ(text, "ab阳");
}

TEST(VqStringUtil, CountsWhatIsFound) {
  EXPECT_EQ(VqStringUtil::GetStringSearchCount("a b c", " "), 2);
  EXPECT_EQ(VqStringUtil::GetStringSearchCount("a b c", "b c"), 3);
  EXPECT_EQ(VqStringUtil::GetStringSearchCount("a b c", ""), 0);
}

TEST(VqStringUtil, HidesTelephoneNumbers) {
  const std::pair<std::string, std::string> cases[] = {
      {"12345678901", "123****8901"},
      {"1234567890", "1234567890"},
      {"", ""},
      {"tel 12345678901, 10987654321.", "tel 123****8901, 109****4321."},
      {"123456789012345678901234", "123****8901234****901234"},
  };
  for (const auto& [number, hidden] : cases) EXPECT_EQ(VqStringUtil::HideMidFourPhoneNum(number), hidden);
}

TEST(VqStringUtil, ReadsAndWritesHexadecimal) {
  EXPECT_EQ(VqStringUtil::HexStringToBytes("0aFF"), "\x0A\xFF"s);
  EXPECT_EQ(VqStringUtil::HexStringToBytes("0aF"), "\x0A"s);
  EXPECT_EQ(VqStringUtil::HexStringToBytes("0G"), std::nullopt);
  EXPECT_EQ(VqStringUtil::ToHexString("\x0A\xFF"), "0AFF");
}

TEST(VqStringUtil, EnciphersTexts) {
  Settings::Read("text_cipher_key = 0123456789abcdef");
  EXPECT_EQ(VqStringUtil::DoxxV2(""), VqStringUtil::ToHexString("DexxV2"));
  for (const char* text : {"", "short", "阳光 and a text that is longer than a block"}) {
    EXPECT_EQ(VqStringUtil::DexxV2(VqStringUtil::DoxxV2(text)), text);
  }
  std::string enciphered = VqStringUtil::DoxxV2("a text that is longer than a block");
  Settings::Read("text_cipher_key = 0123456789abcdeX");
  EXPECT_EQ(VqStringUtil::DexxV2(enciphered), std::nullopt);
  for (const char* broken : {"", "XYZ", "4465", "00112233445566778899"}) {
    EXPECT_EQ(VqStringUtil::DexxV2(broken), std::nullopt) << broken;
  }
}

TEST(StringUtility, EndsAtAZeroAndDropsMarks) {
  EXPECT_EQ(StringUtility::UTF8BytesToString("ab\0c"s), "ab");
  EXPECT_EQ(StringUtility::strlen("ab\0c"s), 2);
  EXPECT_EQ(StringUtility::strlen("abc"), 3);
  EXPECT_EQ(StringUtility::RemoveUtf8Bom("\uFEFF\uFEFFa\uFEFFb\uFEFF"), "a\uFEFFb");
  EXPECT_EQ(VqStringUtil::RemoveBom("\uFEFF\uFEFFa\0b"s), "\uFEFFab");
}

TEST(StringUtility, CutsTextsForTheirField) {
  EXPECT_EQ(StringUtility::CutForField("abc", 4), "abc");
  EXPECT_EQ(StringUtility::CutForField("abcd", 4), "abc");
  EXPECT_EQ(StringUtility::CutForField("ab\xC3\xA9", 4), "ab");
  EXPECT_EQ(StringUtility::CutForField("\xC3\xA9", 1), "");
}

TEST(CommHelper, MakesResourcePaths) {
  const std::pair<std::string, std::string> cases[] = {
      {"Assets\\Res\\Resources\\UI\\Main.png", "UI/Main"},
      {"UI\\Main.png", "UI/Main.png"},
      {"Resources/a.b/c", "a"},
      {"Resources/plain", "plain"},
      {"", ""},
  };
  for (const auto& [name, path] : cases) EXPECT_EQ(CommHelper::FormatResourcePath(name), path);
}
}  // namespace
