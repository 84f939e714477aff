#include "game/update/asset_ver_info.h"

#include "core/bundle/asset_bundle_util.h"

Ref<AssetVerInfo> AssetVerInfo::Parse(const VqJsonData& json) {
  auto text = [&](const char* key) { return AssetBundleUtil::ReadJsonKey<std::string>(json, key); };
  auto number = [&](const char* key) {
    return static_cast<int32_t>(AssetBundleUtil::ReadJsonKey<int64_t>(json, key));
  };
  auto info = MakeRef<AssetVerInfo>();
  info->m_name = text("name");
  info->m_assetUrl = text("asseturl");
  info->m_version = text("version");
  info->m_area = number("area");
  info->m_maxDownCnt = number("maxdowncnt");
  info->m_updateType = static_cast<AssetUpdateType>(number("update"));
  bool isProgram = info->m_updateType == AssetUpdateType::UPDATE_PROGRAME;
  if (isProgram || info->m_updateType == AssetUpdateType::UPDATE_ERROR) info->m_err = text("err");
  if (!isProgram) return info;
  info->m_progUrl = text("prog_url");
  info->m_progSize = number("prog_size");
  info->m_help = text("prog_help");
  return info;
}
