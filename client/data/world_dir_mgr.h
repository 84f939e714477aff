// The game servers that a player can choose. A stand-in knows the one from the settings, until the directory is
// asked.
#pragma once

#include <string>

#include "base/list.h"
#include "base/ref.h"

struct WorldInfo {
  static constexpr int32_t kOpen = 2;
  static constexpr int32_t kRunning = 4;

  int32_t world_id = 0;
  std::string name;
  std::string host;
  int32_t port = 0;
  int32_t state = 0;  // kOpen, kRunning...

  // `tipsText` says why not.
  bool CanEnter(std::string& tipsText) const;
};

class WorldDirMgr {
 public:
  // Tells the result as ILoginUI events.
  void LoadDir();
  // None when the directory doesn't list it.
  Ptr<const WorldInfo> GetWorldInfo(int32_t worldId) const;
  void SetLoginWorldId(int32_t worldId);
  int32_t LoginWorldId() const { return m_loginWorld; }

  int32_t m_selectWorldID = 0;
  List<WorldInfo> m_listWorld;

 private:
  int32_t m_loginWorld = 0;
};
