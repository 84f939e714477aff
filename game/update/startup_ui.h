// How the long steps of the start-up tell the player how far they are.
#pragma once

#include <cstdint>
#include <string>

class StartupUI {
 public:
  virtual ~StartupUI() = default;
  virtual void ShowText(const std::string& title) = 0;
  virtual void SetProgress(int64_t curValue, int64_t maxValue) = 0;
  virtual void ShowProgressBar(bool show) = 0;
  // Starts the clock of a download, unless one runs already.
  virtual void BeginDownload() = 0;
  // `downSize` of `totalSize` bytes are there. `newBytes` count for the speed; `init` begins to count anew.
  virtual void ShowDownInfo(int64_t downSize, int64_t totalSize, int64_t newBytes, bool init) = 0;
  virtual void EndDownload() = 0;
};
