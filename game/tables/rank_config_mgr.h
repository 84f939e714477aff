// The rankings that there are: their names, their order, and how many places each of them shows.
#pragma once

#include "base/list.h"
#include "config/rows/ranking.h"
#include "config/tables/res_dictionary.h"
#include "core/singleton/singleton.h"

class RankConfigMgr : public Singleton<RankConfigMgr> {
 public:
  RankConfigMgr();
  // None for ranking 0, too.
  Ptr<const ResDef::RankConfig> GetRankCfgById(uint32_t id) {
    return id == 0 ? nullptr : m_rankConfigs.TryGetValue(id);
  }
  // How many places windows show of a ranking; those without a row show 100.
  int32_t ShownPlaces(int32_t rankID);

  // Some rankings are for mini games only, or not for them.
  List<Ptr<const ResDef::RankConfig>> GetNormalShowRankCfgList(bool isWechat);  // of the window of rankings
  bool CheckRankIsOpen(int32_t rankID, bool isWechat);

 private:
  ResDictionary<uint32_t, ResDef::RankConfig> m_rankConfigs;
};
