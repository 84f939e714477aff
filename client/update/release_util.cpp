/*
 * Answers for the data folder, opens addresses through the platform and, on Android, clears the
 * files in "prog" when the game is entered.
 */
#include "client/update/release_util.h"

#include <filesystem>
#include <vector>

#include "core/service/vq_platform.h"
#include "engine/platform/platform.h"

std::string ReleaseUtil::GetDataDir() { return Platform::Get().DataFolder(); }

void ReleaseUtil::DeleteFolder(const std::string& dir) {
  namespace fs = std::filesystem;
  std::error_code error;
  if (dir.empty()) return;
  // Collected first, as the standard doesn't say whether a running iterator sees files removed
  // meanwhile. Subfolders stay.
  std::vector<fs::path> files;
  for (fs::directory_iterator it(dir, error), end; !error && it != end; it.increment(error)) {
    if (it->is_regular_file(error)) files.push_back(it->path());
  }
  for (const fs::path& file : files) fs::remove(file, error);
}

void ReleaseUtil::StartManualDownLoadProg(const std::string& url) { Platform::Get().OpenAddress(url); }

void ReleaseUtil::OnGameEnter() {
  if (VqPlatform::IsAndroidPlatform() && !GetDataDir().empty()) DeleteFolder(GetDataDir() + "/prog");
}
