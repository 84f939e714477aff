// Helpers for texts that arrive as bytes.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

struct StringUtility {
  // The number of bytes before the first zero.
  static int32_t strlen(std::string_view str);
  static std::string UTF8BytesToString(std::string_view str);
  // The text without byte-order marks at its start and end.
  static std::string_view RemoveUtf8Bom(std::string_view str);
  // As much of the text as fits a message's field of `maxStrSize` bytes, which also needs a closing zero.
  static std::string CutForField(std::string_view str, size_t maxStrSize);
};

struct CommHelper {
  // "Assets\Res\Resources\UI\Main.png" becomes "UI/Main". A name without "Resources/" keeps its ending.
  static std::string FormatResourcePath(std::string_view strFileName);
  static std::string NormalFilePath(std::string_view path) { return FormatResourcePath(path); }
};
