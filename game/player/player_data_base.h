// What is known of the player as well as of others whom he looks at.
#pragma once

#include <cstdint>

#include "base/ref.h"

namespace net {
struct CSEquipData;
}
struct EquipData;
struct PlayerFashionData;

enum class RoleBodyType : int32_t { ROLE_BODY_NONE, ROLE_BODY_MALE, ROLE_BODY_FEMALE };

struct PlayerDataBase : RefCounted {
  PlayerDataBase();
  ~PlayerDataBase() override;

  void UpdataEquipData(const Ref<net::CSEquipData>& equipData);

  uint64_t roleid = 0;
  RoleBodyType BodyType = RoleBodyType::ROLE_BODY_NONE;
  Ref<::EquipData> EquipData;  // the bag and what is worn
  Ref<PlayerFashionData> FashionData;
};
