// What the login tells the start-up when it sends the player back there: a version that only some players get.
#pragma once

#include "game/update/asset_ver_info.h"

struct ZAdozStartParamData {
  static inline bool fromGrayUpdate = false;
  static inline Ref<AssetVerInfo> grayVerInfo;
};
