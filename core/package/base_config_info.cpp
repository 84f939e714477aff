/*
 * Fills the static package settings from one JSON text. Tables pair most keys with their fields,
 * and the few values that need a conversion or a fallback are handled by hand. Init parses the
 * text, then runs the same reading twice: a trial that stores nothing, then one that stores. A
 * wrong type or an unknown area raises a GameError in the trial, which Init turns into its error
 * text.
 */
#include "core/package/base_config_info.h"

#include "base/text.h"
#include "core/json/vq_json.h"

namespace {
using Info = BaseConfigInfo;

// The settings are static members, so a plain pointer reaches each of them without an object.
template <class T>
struct Entry {
  const char* Key;
  T* Field;
};

constexpr Entry<std::string> kTexts[] = {
    {"version", &Info::AppVer},
    {"verurl", &Info::VerCheckUrl},
    {"qexReport_appid", &Info::QexReport_appid},
    {"h5_shushu_appid", &Info::H5ShuShuAppID},
    {"bugly_appid", &Info::BuglyAppID},
    {"appId", &Info::AppId},
    {"appKey", &Info::AppKey},
    {"ad_id", &Info::AdId},
    {"downlogo_url", &Info::DownLogoUrl},
    {"downloading_url", &Info::DownLoadingUrl},
    {"login_url", &Info::LoginBGUrl},
    {"customer_appid", &Info::CustomerAppId},
    {"h5_game_name", &Info::H5GameName},
    {"share_urls", &Info::ShareUrls},
    {"share_url_ids", &Info::ShareUrlIds},
    {"share_descs", &Info::ShareDescs},
    {"video_url", &Info::VideoUrl},
    {"webURL", &Info::WebURL},
    {"dy_appId", &Info::DY_appId},
    {"dy_appKey", &Info::DY_appKey},
    {"dy_baseURL", &Info::DY_baseURL},
    {"dy_adBaseURL", &Info::DY_adBaseURL},
    {"dy_adVideoId", &Info::DY_adVideoId},
    {"dy_haveAdLib", &Info::DY_haveAdLib},
    {"dy_regionID", &Info::DY_regionID},
    {"dy_channelName", &Info::DY_channelName},
    {"dy_ttAppId", &Info::DY_TTAppId},
    {"hw_appId", &Info::HW_appId},
    {"hw_identifiersURL", &Info::HW_identifiersURL},
    {"hw_publicKey", &Info::HW_publicKey},
    {"qex_report_GameName", &Info::QexWebReport_GameName},
    {"qex_report_Appid", &Info::QexWebReport_Appid},
};

constexpr Entry<int32_t> kNumbers[] = {
    {"stage", &Info::CltStage},
    {"annotationtextid", &Info::AnnotationTextID},
    {"adunit_Index", &Info::AdUnitIdIndex},
};

constexpr Entry<bool> kFlags[] = {
    {"isZaVe", &Info::IsZaVe},
    {"isH5", &Info::IsH5},
    {"bugly_debug", &Info::BuglyDebug},
    {"disable_bugly", &Info::BuglyDisable},
};

// An empty name gives 0, which is CN. A number is taken as it is, even beyond the named areas, so
// "2" and "US" both give US and "9" gives the unnamed value 9. Other names must match exactly.
LocalAreaType ReadArea(const std::string& name) {
  constexpr auto kNames = EnumNames(LocalAreaType());
  int32_t value = 0;
  if (name.empty() || ParseNumber(name, value)) return static_cast<LocalAreaType>(value);
  auto found = std::find(kNames.begin(), kNames.end(), name);
  if (found == kNames.end()) throw GameError("local_area_name is none of the known areas: " + name);
  return static_cast<LocalAreaType>(found - kNames.begin());
}

// Reads all fields, and only sets them with `keep`. Every getter raises when a value is of another type.
void Read(const VqJsonData& data, const std::string& platformName, bool keep) {
  // The value is worked out before this is called, so getters and ReadArea can raise even when
  // nothing is kept.
  auto put = [keep](auto& field, auto value) {
    if (keep) field = std::move(value);
  };
  // A text without a value becomes empty, so a later Init also clears what an earlier one had set.
  auto text = [&](const char* key) { return data.GetStringDataByKey(key).value_or(""); };
  std::string channel = text("channel");
  put(Info::PlatformName, platformName.empty() ? channel : platformName);
  // The key has the opposite sense of the field: a package that doesn't mention it shows the frame
  // rate.
  put(Info::showFps, data.GetInt64DataByKey("hide_fps") == 0);
  put(Info::LocalAreaType, ReadArea(text("local_area_name")));
  put(Info::HaveAdLib, std::to_string(data.GetIntDataByKey("haveAdLib")));
  for (const auto& entry : kTexts) put(*entry.Field, text(entry.Key));
  for (const auto& entry : kNumbers) put(*entry.Field, data.GetIntDataByKey(entry.Key));
  // Only exactly 1 switches a flag on; 2 leaves it off.
  for (const auto& entry : kFlags) put(*entry.Field, data.GetInt64DataByKey(entry.Key) == 1);
}
}  // namespace

bool BaseConfigInfo::Init(const std::string& platformName, const std::string& jsonText, std::string& errorInfo) {
  constexpr char kProblem[] = "parse config json error";
  Ref<VqJsonData> data = VqJson::Deserialize(jsonText);
  if (!data) {
    errorInfo = kProblem;
    return false;
  }
  try {
    // The first time only checks the types, so that a broken file changes no field.
    Read(*data, platformName, false);
    // Same data, same conversions: whatever could raise for a bad value has already done so above.
    Read(*data, platformName, true);
    return true;
  } catch (const GameError& error) {
    errorInfo = std::string(kProblem) + ": " + error.what();
    return false;
  }
}
