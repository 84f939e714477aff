/*
 * Translates point ids to names and back through the enum's table, with the written number
 * standing in for a missing name.
 */
#include "battle/display/avatar_define.h"

#include "base/text.h"

namespace BattleCore {

constexpr int32_t kPointCount = static_cast<int32_t>(DummyPoint::DM_MAX);

std::string AvatarDefine::GetDummyPointName(int32_t id) {
  if (id < 0 || id >= kPointCount) return {};
  const std::string_view name = EnumName(static_cast<DummyPoint>(id));
  return name.empty() ? std::to_string(id) : std::string(name);
}

int32_t AvatarDefine::GetDummyPointByName(std::string_view name) {
  for (uint32_t i = 0; i < tables::DummyPoint.Count; ++i) {
    const auto& point = tables::DummyPoint.Values[i];
    if (name == point.Name && point.Number < kPointCount) return point.Number;
  }
  int32_t id = 0;
  // Only the exact name counts: "020" is not "20", and "102" fails because that point has a real
  // name.
  return ParseNumber(name, id) && GetDummyPointName(id) == name ? id : 0;
}

}  // namespace BattleCore
