// The small games inside the game: their names, rewards, and from when on they are open.
#pragma once

#include "config/rows/mission.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class MiniGameCfgMgr : public Singleton<MiniGameCfgMgr> {
 public:
  MiniGameCfgMgr();
  Ptr<const ResDef::MiniGameOpenConfig> GetMiniGameOpenCfg(int32_t gameId) {
    return m_dicMiniGameOpenCfg.TryGetValue(gameId);
  }

 private:
  ResDictionary<int32_t, ResDef::MiniGameOpenConfig> m_dicMiniGameOpenCfg;
};
