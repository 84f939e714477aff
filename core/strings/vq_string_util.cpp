#include "core/strings/vq_string_util.h"

#include "base/error.h"
#include "base/text.h"
#include "core/cipher/fast_xxtea.h"
#include "core/settings/settings.h"
#include "core/strings/string_utility.h"

bool VqStringUtil::RemoveSurrogate(std::string& str) {
  std::string kept;
  for (std::string_view left = str; !left.empty();) {
    char32_t code = utf::Next(left);
    if (code < 0x10000) utf::Append(kept, code);
  }
  bool removed = kept.size() != str.size();
  if (removed) str = std::move(kept);
  return removed;
}

int32_t VqStringUtil::GetStringSearchCount(std::string_view withInString, std::string_view search) {
  return utf::Len16(withInString) - utf::Len16(Replace(std::string(withInString), search, ""));
}

std::string VqStringUtil::UTF8BytesToString(std::string_view str) { return StringUtility::UTF8BytesToString(str); }

std::string VqStringUtil::RemoveBom(std::string_view p) {
  constexpr std::string_view kMark = "\uFEFF";
  if (p.starts_with(kMark)) p.remove_prefix(kMark.size());
  std::string text(p);
  std::erase(text, '\0');
  return text;
}

std::string VqStringUtil::HideMidFourPhoneNum(std::string phoneNum) {
  size_t digits = 0;
  for (size_t i = 0; i < phoneNum.size(); ++i) {
    digits = phoneNum[i] >= '0' && phoneNum[i] <= '9' ? digits + 1 : 0;
    if (digits < 11) continue;
    phoneNum.replace(i - 7, 4, "****");
    digits = 0;
  }
  return phoneNum;
}

namespace {
// -1 when the character is no hexadecimal digit.
int HexDigit(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  if (c >= 'a' && c <= 'f') return c - 'a' + 10;
  return c >= 'A' && c <= 'F' ? c - 'A' + 10 : -1;
}
}  // namespace

std::optional<std::string> VqStringUtil::HexStringToBytes(std::string_view hexString) {
  std::string bytes;
  bytes.reserve(hexString.size() / 2);
  for (size_t i = 0; i + 1 < hexString.size(); i += 2) {
    int high = HexDigit(hexString[i]);
    int low = HexDigit(hexString[i + 1]);
    if (high < 0 || low < 0) return {};
    bytes += static_cast<char>(high << 4 | low);
  }
  return bytes;
}

std::string VqStringUtil::ToHexString(std::string_view data) {
  constexpr char kDigits[] = "0123456789ABCDEF";
  std::string text;
  text.reserve(data.size() * 2);
  for (char c : data) {
    text += kDigits[static_cast<uint8_t>(c) >> 4];
    text += kDigits[c & 15];
  }
  return text;
}

std::vector<uint32_t> VqStringUtil::DoxxEncodeKey() {
  return FastXXTEA::ToUInt32Array(Settings::Get("text_cipher_key"), false);
}

std::string VqStringUtil::DoxxV2(std::string_view textData) {
  std::string bytes(HeadStr);
  bytes += textData;
  if (!FastXXTEA::DoxxV2(BytesOf(bytes), 0, static_cast<int32_t>(bytes.size()), DoxxEncodeKey())) {
    throw GameError("a text can't be enciphered with an empty key");
  }
  return ToHexString(bytes);
}

std::optional<std::string> VqStringUtil::DexxV2(std::string_view textData) {
  std::optional<std::string> bytes = HexStringToBytes(textData);
  if (!bytes || !FastXXTEA::Dexx(BytesOf(*bytes), DoxxEncodeKey()) || !bytes->starts_with(HeadStr)) return {};
  return utf::FromBytes(std::string_view(*bytes).substr(HeadStr.size()));
}
