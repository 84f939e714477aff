// With whom the player chats in private.
#pragma once

#include <cstdint>
#include <string>

struct ChatBaseData {
  uint64_t roleId = 0;
  std::string roleName;
  uint32_t WorldID = 0;
  uint32_t Uin = 0;
  int32_t bodyType = 0;  // RoleBodyType
  uint32_t level = 0;
  uint64_t HeadID = 0;
  int32_t HeadFrameiD = 0;
  bool IsCustom = false;
  std::string IconUrl;
  bool HaveBuyYueKa = false;
  int32_t ChatFrameId = 0;
  uint32_t TitleID = 0;
};
