// How a player's head looks, as everybody sees it.
#pragma once

#include <string>

#include "base/ref.h"

struct PlayerHeadInfo : RefCounted {
  int32_t ChatFrameID = 0;
  int32_t HeadFrameiD = 0;
  uint64_t HeadID = 0;  // the picture in the upper half, the sex in the lower (HeadConfigMgr::HeadKey)
  std::string IconUrl;
  bool IsCustom = false;  // a photo
};
