// Libraries of attribute changes, and those tables of the merge board that belong to no plant.
#pragma once

#include "battle/config/attr.h"
#include "battle/config/board.h"
#include "battle/config/res_dictionary.h"

namespace BattleCore {

// An ID can cover several rows, so a lookup gives a list. For an unknown ID that list is empty,
// and BuildConfigMgr::Check relies on this to tell a missing library.
class AttrDataCfgMgr {
 public:
  explicit AttrDataCfgMgr(const TableReader& reader) { m_commAttrLibDis.Init(reader, &CommAttrLibConfig::ID); }

  const RowList<CommAttrLibConfig>& GetCommAttrLibCfg(uint32_t id) const { return m_commAttrLibDis.Get(id); }

 private:
  ResDictionaryList<uint32_t, CommAttrLibConfig> m_commAttrLibDis;
};

// Hands out pointers and references into its own tables, so callers must not keep them longer than
// the manager.
class BattleConfigMgr {
 public:
  explicit BattleConfigMgr(const TableReader& reader) {
    m_btlLvUpDicLst.Init(reader, &BattleLvUpConfig::LvUpLibId);
    m_dicLstMapGridStatecfg.Init(reader, &MapGridStateConfig::StateID);
    m_levelEventConfig.Init(reader, &LevelEventConfig::LevelEventID);
  }

  // The first row of the library for this level; null when there is none.
  const BattleLvUpConfig* GetBattleLvUpConfig(int32_t lvUpLibId, int32_t curLv) const {
    // The level must match exactly, unlike in the lookups that use LastUpTo: with rows for levels
    // 1 and 3, level 2 gives null. If two rows of a library have the same level, the earlier one
    // wins.
    for (const BattleLvUpConfig* row : m_btlLvUpDicLst.Get(lvUpLibId)) {
      if (row->LvNum == curLv) return row;
    }
    return nullptr;
  }
  const MapGridStateConfig* GetMapGridStateConfig(uint32_t stateId) const {
    return m_dicLstMapGridStatecfg.TryGetValue(stateId);
  }
  const std::vector<MapGridStateConfig>& GetMapGridStateConfigList() const {
    return m_dicLstMapGridStatecfg.RawList();
  }
  const RowList<LevelEventConfig>& GetLevelEventConfig(uint32_t eventID) const {
    return m_levelEventConfig.Get(eventID);
  }

 private:
  ResDictionaryList<int32_t, BattleLvUpConfig> m_btlLvUpDicLst;
  ResDictionary<uint32_t, MapGridStateConfig> m_dicLstMapGridStatecfg;
  ResDictionaryList<uint32_t, LevelEventConfig> m_levelEventConfig;
};

}  // namespace BattleCore
