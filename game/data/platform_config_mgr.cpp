#include "game/data/platform_config_mgr.h"

#include "base/text.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/json/vq_json.h"
#include "core/log/vq_logger.h"
#include "core/package/base_config_info.h"
#include "core/package/mini_game_lib.h"
#include "core/resources/vq_resources.h"
#include "core/strings/vq_string_util.h"

namespace {
struct Entry {
  const char* Key;
  std::string PlatformInfo::*Field;
};
constexpr Entry kEntries[] = {
    {"AuthPath", &PlatformInfo::AuthPath},
    {"DirChannelName", &PlatformInfo::DirChannelName},
    {"NoticePath", &PlatformInfo::NoticePath},
    {"PayPath", &PlatformInfo::PPPPath},
    {"CreateOrderPath", &PlatformInfo::CreateOrderPath},
    {"StopReasonPath", &PlatformInfo::StopReasonPath},
    {"DirPath", &PlatformInfo::DirPath},
    {"FeedBackPath", &PlatformInfo::FeedBackPath},
    {"DownloadMusicPath", &PlatformInfo::DownloadMusicPath},
    {"UploadImageUrlPath", &PlatformInfo::UploadImageUrlPath},
    {"DownloadImageUrlPath", &PlatformInfo::DownloadImageUrlPath},
    {"CheckCommentPath", &PlatformInfo::CheckCommentPath},
    {"UserPrivacyPath", &PlatformInfo::UserPrivacyPath},
    {"JPLawRulePath", &PlatformInfo::JPLawRulePath},
    {"WXUploadImageUrlPath", &PlatformInfo::WXUploadImageUrlPath},
    {"WXDownloadImageUrlPath", &PlatformInfo::WXDownloadImageUrlPath},
    {"WXUploadGameClubDataPath", &PlatformInfo::WXUploadGameClubDataPath},
};

std::string TextOf(const VqJsonData& json, const char* key) {
  return AssetBundleUtil::ReadJsonKey<std::string>(json, key);
}
}  // namespace

PlatformConfigMgr::PlatformConfigMgr() {
  std::optional<std::string> asset = VqResources::LoadTextResource("Config/PlatformInfo");
  if (!asset) throw GameError("load platform failed, read Config/PlatformInfo.bytes asset failed!!");
  std::optional<std::string> text = VqStringUtil::DexxV2(Trim(*asset));
  if (!text || text->empty()) {
    throw GameError("load platform failed, read Config/PlatformInfo.bytes DecryptData failed!!");
  }
  Read(*text);
}

void PlatformConfigMgr::Read(const std::string& text) {
  Ref<VqJsonData> json = VqJson::Deserialize(text);
  if (!json) return VqLogger::Error("load platform json error!");
  m_encKey = TextOf(*json, "EncKey");
  if (!json->ContainsKey("Platform")) return VqLogger::Error("parse platform json error!");
  Ref<VqJsonData> list = AssetBundleUtil::ReadJsonKey<Ref<VqJsonData>>(*json, "Platform");
  if (!list) return VqLogger::Error("no platform");
  for (int32_t i = 0; i < list->ArrayCount(); ++i) {
    Ref<VqJsonData> each = list->GetJsonDataByIndex(i);
    if (!each) continue;
    PlatformInfo& info = m_allPlatform[TextOf(*each, "Name")];
    for (const Entry& entry : kEntries) info.*entry.Field = TextOf(*each, entry.Key);
  }
  if (BaseConfigInfo::PlatformName.empty()) return;
  const PlatformInfo* current = m_allPlatform.Find(BaseConfigInfo::PlatformName);
  if (!current) {
    throw GameError(Format("read platform failed, find platform name[{0}] failed", BaseConfigInfo::PlatformName));
  }
  m_currPlatInfo = *current;
}

std::string PlatformConfigMgr::OfMiniGame(const std::string& address) {
  return MiniGameLib::IsMiniGame() ? address : "";
}
