// Videos that an app plays in which the game runs: it fetches them from the web by itself.
#pragma once

#include <string>

#include "base/dict.h"
#include "core/singleton/singleton.h"

class MiniGameVideoDataMgr : public Singleton<MiniGameVideoDataMgr> {
 public:
  MiniGameVideoDataMgr() { ReadConfig(); }

  // Some videos lie on the web under another name.
  std::string GetVideoName(const std::string& name) const;
  std::string GetVideoUrl(const std::string& name) const;  // empty for an empty name

 private:
  void ReadConfig();

  Dict<std::string, std::string> m_videoMap;
};
