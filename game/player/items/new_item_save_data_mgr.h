// The items that the bag has got since the player entered. A mark is told once; it is gone with the session.
#pragma once

#include <unordered_set>

#include "core/singleton/singleton.h"

class NewItemSaveDataMgr : public Singleton<NewItemSaveDataMgr> {
 public:
  NewItemSaveDataMgr();  // from then on it hears of logouts
  void AddTemp(uint32_t itemGID) { m_itemGid.insert(itemGID); }
  void RemoveTemp(uint32_t itemGID) { m_itemGid.erase(itemGID); }
  bool IsNewTemp(uint32_t itemGID) { return m_itemGid.erase(itemGID) > 0; }  // takes the mark away
  void ClearTempList() { m_itemGid.clear(); }

 private:
  std::unordered_set<uint32_t> m_itemGid;
};
