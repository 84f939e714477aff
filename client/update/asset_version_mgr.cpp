/*
 * Hands Config.bytes to BaseConfigInfo; success is remembered, while after a failure the next call
 * tries again.
 */
#include "client/update/asset_version_mgr.h"

#include "core/package/base_config_info.h"
#include "core/resources/vq_resources.h"

bool AssetVersionMgr::Init() {
  if (m_inited) return true;
  m_error.clear();
  std::optional<std::string> text = VqResources::LoadStreamTextAsset("Config.bytes");
  m_inited = text && BaseConfigInfo::Init("", *text, m_error);
  return m_inited;
}
