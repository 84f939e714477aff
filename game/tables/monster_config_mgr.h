#pragma once

#include "config/rows/monster.h"
#include "config/tables/res_dictionary_key.h"
#include "core/singleton/singleton.h"

class MonsterConfigMgr : public Singleton<MonsterConfigMgr> {
 public:
  MonsterConfigMgr();
  // None, with a line in the log, when there is no such monster.
  Ptr<const ResDef::MonsterCfg> GetMonsterCfg(uint32_t monsterID) {
    return m_dictMonsterCfg.TryGetValue(monsterID);
  }

 private:
  ResDictionaryKey<uint32_t, ResDef::MonsterCfg> m_dictMonsterCfg;
};
