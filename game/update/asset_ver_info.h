// What the update server has to say about this installation.
#pragma once

#include <string>

#include "base/ref.h"

class VqJsonData;

enum class AssetUpdateType : int32_t {
  UPDATE_NONE,      // enter the game
  UPDATE_ASSET,     // fetch newer assets
  UPDATE_PROGRAME,  // install a newer program
  UPDATE_ERROR,     // stop, and say why
  UPDATE_REPAIR_CLIENT
};

struct AssetVerInfo : RefCounted {
  std::string m_name;
  std::string m_assetUrl;  // where the assets of the new version lie
  std::string m_version;
  AssetUpdateType m_updateType = AssetUpdateType::UPDATE_NONE;
  std::string m_err;  // what the player reads
  std::string m_progUrl;
  int32_t m_progSize = 0;
  std::string m_help;  // an address; empty: no help is offered
  int32_t m_area = 0;
  int32_t m_maxDownCnt = 0;  // so many files may be fetched at once

  // A member of another kind counts as missing.
  static Ref<AssetVerInfo> Parse(const VqJsonData& json);
};
