// The web services of the distribution channel that this package was built for, and the key of the connection to
// its game servers. They come from the enciphered asset Config/PlatformInfo, which tools/pack/seal_text makes.
#pragma once

#include <string>

#include "base/dict.h"
#include "core/singleton/singleton.h"

// Addresses, each empty when the channel has no such service.
struct PlatformInfo {
  std::string AuthPath;
  std::string DirChannelName;
  std::string NoticePath;
  std::string PPPPath;
  std::string CreateOrderPath;
  std::string StopReasonPath;
  std::string DirPath;
  std::string FeedBackPath;
  std::string DownloadMusicPath;
  std::string UploadImageUrlPath;
  std::string DownloadImageUrlPath;
  std::string CheckCommentPath;
  std::string UserPrivacyPath;
  std::string JPLawRulePath;
  std::string WXUploadImageUrlPath;
  std::string WXDownloadImageUrlPath;
  std::string WXUploadGameClubDataPath;
};

class PlatformConfigMgr : public Singleton<PlatformConfigMgr> {
 public:
  // Raises when the asset is missing, can't be deciphered or doesn't know the package's channel.
  PlatformConfigMgr();

  const std::string& AuthUrl() const { return m_currPlatInfo.AuthPath; }
  const std::string& DirChannelName() const { return m_currPlatInfo.DirChannelName; }
  const std::string& NoticeUrl() const { return m_currPlatInfo.NoticePath; }
  const std::string& PPPUrl() const { return m_currPlatInfo.PPPPath; }
  const std::string& CreateOrderUrl() const { return m_currPlatInfo.CreateOrderPath; }
  const std::string& StopReasonPath() const { return m_currPlatInfo.StopReasonPath; }
  const std::string& DirUrlPath() const { return m_currPlatInfo.DirPath; }
  const std::string& FeedBackUrl() const { return m_currPlatInfo.FeedBackPath; }
  const std::string& UploadImageUrlPath() const { return m_currPlatInfo.UploadImageUrlPath; }
  const std::string& UserPrivacyPath() const { return m_currPlatInfo.UserPrivacyPath; }
  // Only in mini games.
  std::string WXUploadImageUrlPath() const { return OfMiniGame(m_currPlatInfo.WXUploadImageUrlPath); }
  std::string WXUploadGameClubDataPath() const { return OfMiniGame(m_currPlatInfo.WXUploadGameClubDataPath); }

  const std::string& EncryptKey() const { return m_encKey; }

 private:
  void Read(const std::string& text);
  static std::string OfMiniGame(const std::string& address);

  Dict<std::string, PlatformInfo> m_allPlatform;
  std::string m_encKey;
  PlatformInfo m_currPlatInfo;
};
