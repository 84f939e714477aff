#include "features/battle/skill_video/mini_game_video_data_mgr.h"

#include "core/json/vq_json.h"
#include "core/package/base_config_info.h"
#include "core/resources/vq_resources.h"

std::string MiniGameVideoDataMgr::GetVideoName(const std::string& name) const {
  const std::string* file = m_videoMap.Find(name);
  return file ? *file : name;
}
std::string MiniGameVideoDataMgr::GetVideoUrl(const std::string& name) const {
  return name.empty() ? "" : BaseConfigInfo::VideoUrl + name + ".mp4";
}

void MiniGameVideoDataMgr::ReadConfig() {
  const auto text = VqResources::LoadTextResource("Config/VideoCfg");
  const Ref<VqJsonData> names = text && !text->empty() ? VqJson::Deserialize(*text) : nullptr;
  if (!names) return;
  for (const std::string& name : names->GetDictKeyList()) {
    m_videoMap[name] = names->GetStringDataByKey(name).value_or("");
  }
}
