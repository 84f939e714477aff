#include "core/strings/string_utility.h"

#include <algorithm>

#include "base/text.h"

int32_t StringUtility::strlen(std::string_view str) {
  return static_cast<int32_t>(std::min(str.find('\0'), str.size()));
}

std::string StringUtility::UTF8BytesToString(std::string_view str) {
  return utf::FromBytes(str.substr(0, str.find('\0')));
}

std::string StringUtility::CutForField(std::string_view str, size_t maxStrSize) {
  if (str.size() < maxStrSize) return std::string(str);
  size_t end = maxStrSize - 1;
  while (end > 0 && (str[end] & 0xC0) == 0x80) --end;  // doesn't cut a letter in half
  return std::string(str.substr(0, end));
}

std::string_view StringUtility::RemoveUtf8Bom(std::string_view str) {
  constexpr std::string_view kMark = "\uFEFF";
  while (str.starts_with(kMark)) str.remove_prefix(kMark.size());
  while (str.ends_with(kMark)) str.remove_suffix(kMark.size());
  return str;
}

std::string CommHelper::FormatResourcePath(std::string_view strFileName) {
  constexpr std::string_view kFolder = "Resources/";
  std::string path(strFileName);
  std::replace(path.begin(), path.end(), '\\', '/');
  size_t folder = path.find(kFolder);
  if (folder == std::string::npos) return path;
  path.erase(0, folder + kFolder.size());
  return path.substr(0, path.rfind('.'));
}
