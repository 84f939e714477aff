// Text is std::string and always valid UTF-8. Bytes from outside become text only through utf::FromBytes.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace utf {
// Bad sequences become U+FFFD, the replacement character.
std::string FromBytes(std::string_view bytes);
// Like the function above, into a text whose memory can be used again.
void FromBytes(std::string_view bytes, std::string& text);

// Takes the code point at the front of valid text and moves on; 0 at the end.
char32_t Next(std::string_view& text);
void Append(std::string& text, char32_t codePoint);

// UTF-16 units: the "characters" that lengths, limits and line breaks count.
int32_t Len16(std::string_view text);
std::u16string ToU16(std::string_view text);
std::string FromU16(std::u16string_view units);
}  // namespace utf

std::vector<std::string_view> Split(std::string_view text, char separator);
std::string_view Trim(std::string_view text);
std::string Replace(std::string text, std::string_view from, std::string_view to);
// ASCII letters only, whatever the device's language: for paths and keywords.
std::string ToLower(std::string text);
// False, and `value` 0, unless the whole text is one number in range.
bool ParseNumber(std::string_view text, int32_t& value);
bool ParseNumber(std::string_view text, uint32_t& value);
bool ParseNumber(std::string_view text, int64_t& value);
bool ParseNumber(std::string_view text, uint64_t& value);
bool ParseNumber(std::string_view text, float& value);
bool ParseNumber(std::string_view text, double& value);
