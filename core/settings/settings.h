// What differs from one deployment to the next: keys, addresses. They come from a text file that belongs to the
// deployment, with lines "name = value"; a line that begins with # is a comment. Values are never logged.
#pragma once

#include <string>
#include <string_view>

class Settings {
 public:
  // Replaces all earlier settings. Raises, and keeps the earlier ones, when the file can't be read or a line makes
  // no sense.
  static void Open(const std::string& path);
  static void Read(std::string_view text);

  static bool Has(std::string_view name);
  // Raises a GameError with the name when there is no such setting.
  static const std::string& Get(std::string_view name);
};
