// Helpers for texts: hexadecimal digits, byte-order marks and zeros, telephone numbers, and the text cipher.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct VqStringUtil {
  static int32_t GetByteCount(std::string_view val) { return static_cast<int32_t>(val.size()); }
  // Drops every character that takes two UTF-16 units, such as emoji. True when there was one.
  static bool RemoveSurrogate(std::string& str);
  // How many bytes `search` takes up in the text: for a single character, how often it occurs.
  static int32_t GetStringSearchCount(std::string_view withInString, std::string_view search);
  static std::string UTF8BytesToString(std::string_view str);
  // Drops a byte-order mark at the front, and every zero character.
  static std::string RemoveBom(std::string_view p);
  // 12345678901 becomes 123****8901, wherever eleven digits stand together.
  static std::string HideMidFourPhoneNum(std::string phoneNum);
  // Nothing when two digits are no hexadecimal number. An odd last digit is ignored.
  static std::optional<std::string> HexStringToBytes(std::string_view hexString);
  static std::string ToHexString(std::string_view data);

  // The text cipher: HeadStr and the text, enciphered with the setting text_cipher_key, as hexadecimal digits.
  static constexpr std::string_view HeadStr = "DexxV2";
  static std::vector<uint32_t> DoxxEncodeKey();
  static std::string DoxxV2(std::string_view textData);
  // Deciphers such a text. Nothing when it isn't hexadecimal, or was enciphered with another key.
  static std::optional<std::string> DexxV2(std::string_view textData);
};
