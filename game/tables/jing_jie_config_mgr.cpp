/*
 * Looks up rows by level, by realm or by realm and StatusID, each in a dictionary of its own and
 * silently when a row is missing.
 */
#include "game/tables/jing_jie_config_mgr.h"

#include "config/rows/realm.h"
#include "config/tables/res_dictionary.h"

using namespace ResDef;

struct JingJieConfigMgr::Tables {
  ResDictionary<int32_t, JingJieExpConfig> Levels{&JingJieExpConfig::Level};
  ResDictionary<uint32_t, DuJieConfig> Breakthroughs{&DuJieConfig::JingJieID};
  ResDictionary2<uint32_t, uint32_t, JingJieStateConfig> States{&JingJieStateConfig::JingJieID,
                                                                &JingJieStateConfig::StatusID};
};

JingJieConfigMgr::JingJieConfigMgr() : m_tables(std::make_unique<Tables>()) {}
JingJieConfigMgr::~JingJieConfigMgr() = default;

Ptr<const JingJieExpConfig> JingJieConfigMgr::GetExpConfigByLevel(uint32_t level) {
  return m_tables->Levels.TryGetValue(static_cast<int32_t>(level), true);
}
Ptr<const DuJieConfig> JingJieConfigMgr::GetDuJieConfigById(uint32_t realm) {
  return m_tables->Breakthroughs.TryGetValue(realm, true);
}
RowList<JingJieStateConfig> JingJieConfigMgr::GetStateConfigsById(uint32_t realm, uint32_t count) {
  RowList<JingJieStateConfig> states;
  // States count from 1, and a missing one is pushed as null, not skipped, so that place i of the
  // list is state i + 1. A count of 0 gives an empty list.
  for (uint32_t state = 1; state <= count; ++state)
    states.push_back(m_tables->States.TryGetValue(realm, state, true));
  return states;
}
