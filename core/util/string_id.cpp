#include "core/util/string_id.h"

#include "base/dict.h"

namespace {
// Made on first use, because event ids ask for their numbers before main begins.
Dict<std::string, int32_t>& Ids() {
  static auto* ids = new Dict<std::string, int32_t>;
  return *ids;
}
}  // namespace

int32_t StringId::StringToHash(std::string_view text) {
  Dict<std::string, int32_t>& ids = Ids();
  ids.Add(std::string(text), ids.Count() + 1);
  return *ids.Find(text);
}

std::string StringId::HashToString(int32_t id) {
  return id > 0 && id <= Ids().Count() ? Ids().At(id - 1).Key : std::string();
}
