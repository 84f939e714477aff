// The settings that came with the installed package: its channel, version, addresses and identifiers.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

enum class LocalAreaType : int32_t { CN, TW, US, INDO, KR, JP, VN };  // packages may name others, as numbers
constexpr std::array<std::string_view, 7> EnumNames(LocalAreaType) {
  return {"CN", "TW", "US", "INDO", "KR", "JP", "VN"};
}

struct PlatformNameDefine {
  static constexpr char PLATFORM_NAME_MAILIANG[] = "qudao_xomrak";
};

struct BaseConfigInfo {
  static inline std::string PlatformName;  // the distribution channel
  static inline std::string AppVer;
  static inline std::string AbVersion;  // the version of the assets; set from the local root index
  static inline int32_t CltStage = 0;
  static inline std::string VerCheckUrl;
  static inline bool useForVideo = false;
  static inline bool showFps = false;
  static inline bool IsAssetLua = false;  // set from the local root index
  static inline ::LocalAreaType LocalAreaType = ::LocalAreaType::CN;
  static inline int32_t Area = 0;
  static inline bool IsZaVe = false;
  static inline bool IsH5 = false;
  static inline std::string QexReport_appid;
  static inline std::string H5ShuShuAppID;
  static inline std::string BuglyAppID;
  static inline bool BuglyDebug = false;
  static inline bool BuglyDisable = false;
  static inline std::string AppId;
  static inline std::string AppKey;
  static inline std::string AdId;
  static inline std::string HaveAdLib;  // a number
  static inline std::string DownLogoUrl;
  static inline std::string DownLoadingUrl;
  static inline int32_t AnnotationTextID = 0;
  static inline std::string LoginBGUrl;
  static inline std::string CustomerAppId;
  static inline std::string H5GameName;
  static inline std::string ShareUrls;
  static inline std::string ShareUrlIds;
  static inline std::string ShareDescs;
  static inline int32_t AdUnitIdIndex = 0;
  static inline std::string VideoUrl;
  static inline std::string WebURL;
  static inline std::string DY_appId;
  static inline std::string DY_appKey;
  static inline std::string DY_baseURL;
  static inline std::string DY_adBaseURL;
  static inline std::string DY_adVideoId;
  static inline std::string DY_haveAdLib;
  static inline std::string DY_regionID;
  static inline std::string DY_channelName;
  static inline std::string DY_TTAppId;
  static inline std::string HW_appId;
  static inline std::string HW_identifiersURL;
  static inline std::string HW_publicKey;
  static inline std::string QexWebReport_GameName;
  static inline std::string QexWebReport_Appid;

  // If `platformName` isn't empty, it replaces the package's own. False, with the reason and no field changed,
  // when the text can't be read as such a file.
  static bool Init(const std::string& platformName, const std::string& jsonText, std::string& errorInfo);

  static std::string Version() { return AbVersion.empty() ? AppVer : AppVer + "." + AbVersion; }
  static bool IsNotPreloadAdAreaType() { return IsOtherAreaType(); }
  static bool IsOtherAreaType() {
    return LocalAreaType == ::LocalAreaType::TW || LocalAreaType == ::LocalAreaType::US;
  }
  static bool IsOtherLanguageAreaType() { return LocalAreaType == ::LocalAreaType::US; }
};
