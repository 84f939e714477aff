// Where the start-up finds and keeps files.
#pragma once

#include <optional>
#include <string>

// A download of a newer program, which the device's own library runs.
struct ProgDownloadState {
  enum Status : int32_t { NONE, PENDING = 1, RUNNING = 2, PAUSED = 4, SUCCESSFUL = 8, FAILED = 16 };
  int32_t status = NONE;
  std::string statusReason;
  int32_t downloadedSize = 0;
  int32_t totalSize = 0;
};

struct ReleaseUtil {
  // What came with the installation: bundles and their index files. A folder, or the installed package of a phone;
  // set by the program.
  static inline std::string PackageDir;
  // The whole file; empty, with the reason, when it isn't there or can't be read.
  static std::string ReadPackaged(const std::string& name, std::string& errInfo);

  // Empty when the device offers no room.
  static std::string GetDataDir();
  // Bundles that an update brought; the game looks here first. Ends in "/", as the next.
  static std::string GetExternAbDir() { return GetDataDir() + "/StreamingAssets/ab/"; }
  // Downloads before they are installed.
  static std::string GetDownTempDir() { return GetDataDir() + "/download/"; }

  // The file with the reason why it couldn't be written just now: a full disk is for the player to mend.
  static std::string Unwritten(const std::string& path);

  // The files directly in it. Folders stay; a missing one is fine.
  static void DeleteFolder(const std::string& dir);
  // A newer program is fetched by the browser.
  static void StartManualDownLoadProg(const std::string& url);
  // None when the device knows of no such download.
  static std::optional<ProgDownloadState> GetDownloadState(const std::string& url);
  // Deletes the download of a newer program, which is installed once the game runs.
  static void OnGameEnter();
};
