/*
 * Reads single limits from the parameter table and returns them as unsigned numbers.
 */
#include "game/friends/friend_cfg_mgr.h"

FriendCfgMgr::FriendCfgMgr() = default;

uint32_t FriendCfgMgr::Value(Id id) {
  Ptr<const ResDef::FriendParamConfig> row = m_friendConfigs.TryGetValue(static_cast<int32_t>(id));
  return row ? static_cast<uint32_t>(row->FuncVal) : 0;
}
