// The assets of this installation: which version is here, which files a newer one changes, and their download.
// Nothing of an update is ever run; files that belong to the program's code only make the game ask for a restart.
//
// What goes wrong is told by haveErr(), never raised.
#pragma once

#include <string>

#include "base/dict.h"
#include "base/list.h"
#include "base/routine.h"
#include "core/bundle/asset_bundle_util.h"
#include "core/singleton/singleton.h"

class StartupUI;

class AssetVersionMgr : public BSingleton<AssetVersionMgr> {
 public:
  using Files = Dict<std::string, AssetMd5FileInfo>;  // by path
  static constexpr int32_t kMostDownloads = 15;       // at once, whatever the server asks

  // Reads the package's own settings, once.
  bool Init();
  static std::string ConfigName();  // the name of the settings file
  bool haveErr() const { return m_haveErr; }
  const std::string& error() const { return m_error; }  // for the player; empty when the table has no text for it
  void SetError(std::string error);

  // The version that is here, from the folder of updated bundles. While files of it must be fetched again, because
  // they were damaged or an update broke off, that of the package: so the server offers them.
  bool ReadBaseInfo();
  bool IsWhole() const { return m_damaged.empty(); }  // no such files are missing
  bool LoadLocalAllAssetMd5();
  std::string assetVersion() const;

  // Fetches what changed of the server's index, then lists the files to fetch.
  Routine DownloadLatestIndex(std::string urlPath);
  void BeginUpdateIndex();
  bool IsNeedUpdate(const AssetMd5FileInfo& newInfo) const;
  int32_t GetUpdateFileCount() const { return m_downAssetMd5Dict.Count(); }
  int64_t GetToUpdateSize() const;

  // Fetches the listed files, up to `maxDownCount` at a time, and installs them when all are there. What an
  // earlier try of this version has left whole isn't fetched again.
  Routine BeginUpdateAssetMax(std::string urlPath, StartupUI& ui, int32_t maxDownCount);
  bool scriptUpdated() const { return m_scriptUpdate; }
  // Bytes that arrived in one frame.
  int64_t fastestSpeed() const { return m_fastestSpeed; }
  int64_t slowestSpeed() const { return m_slowestSpeed; }

 private:
  struct AssetDownInfo;
  class Download;

  static std::string FileUrl(const std::string& base, const std::string& path);
  bool LoadRootBaseInfo(const std::string& content);
  bool ReadLocalIndexes();
  void ReadDamagedList();
  void ForgetDamaged();
  bool ParseList(const std::string& url, const std::string& content, List<AssetMd5FileInfo>& list);
  bool TakeIndex(AssetMd5FileInfo entry, const std::string& bytes);
  Routine Install(List<std::string> names, StartupUI& ui);

  void ForgetError();

  bool m_haveErr = false;
  std::string m_error;
  bool m_inited = false;
  std::string m_version;
  Files m_localAssetMd5Dict;
  List<std::string> m_localIndexList;
  List<std::string> m_damaged;  // downloaded files that must be fetched again
  bool m_loadedAllAssetMd5 = false;
  Files m_latestAssetMd5Dict;
  Files m_downAssetMd5Dict;
  List<std::string> m_downIndexList;
  bool m_scriptUpdate = false;
  int64_t m_fastestSpeed = 0;
  int64_t m_slowestSpeed = 0;
};
