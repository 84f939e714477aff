// Downloaded assets come as 7z archives with one file each.
#pragma once

#include <locale.h>

#include <optional>
#include <string>

// The file of that name, whatever else the archive holds. Nothing when it is missing, damaged or larger than any
// file of the game.
std::optional<std::string> UnpackFile(const std::string& archive, const std::string& name);

// As long as it lives, names in archives are UTF-8, whatever the device is set to.
class Utf8Names {
 public:
  Utf8Names() : m_utf8(newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr)), m_before(uselocale(m_utf8)) {}
  ~Utf8Names() {
    uselocale(m_before);
    if (m_utf8) freelocale(m_utf8);
  }
  Utf8Names(const Utf8Names&) = delete;
  Utf8Names& operator=(const Utf8Names&) = delete;

 private:
  locale_t m_utf8;
  locale_t m_before;
};
