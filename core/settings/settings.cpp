#include "core/settings/settings.h"

#include "base/dict.h"
#include "base/file.h"
#include "base/format.h"
#include "base/text.h"

namespace {
Dict<std::string, std::string>& Values() {
  static auto* values = new Dict<std::string, std::string>;
  return *values;
}
}  // namespace

void Settings::Open(const std::string& path) {
  try {
    Read(utf::FromBytes(OpenedFile(path).ReadAll()));
  } catch (const GameError& error) {
    throw GameError(Format("settings file {0}: {1}", path, error.what()));
  }
}

void Settings::Read(std::string_view text) {
  Dict<std::string, std::string> read;
  int32_t number = 0;
  for (std::string_view line : Split(text, '\n')) {
    ++number;
    line = Trim(line);
    if (line.empty() || line[0] == '#') continue;
    size_t equals = line.find('=');
    std::string name(Trim(line.substr(0, equals)));
    // The message doesn't quote the line, because it may hold a key.
    if (equals == std::string_view::npos || name.empty()) {
      throw GameError(Format("line {0} is not of the form: name = value", number));
    }
    read[name] = Trim(line.substr(equals + 1));
  }
  Values() = std::move(read);
}

bool Settings::Has(std::string_view name) { return Values().Contains(name); }

const std::string& Settings::Get(std::string_view name) {
  const std::string* value = Values().Find(name);
  if (!value) throw GameError(Format("the setting {0} is missing", name));
  return *value;
}
