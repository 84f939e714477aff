/*
 * Empties the set of new-item marks whenever the role logs out.
 */
#include "game/player/items/new_item_save_data_mgr.h"

#include "game/player/features.h"

NewItemSaveDataMgr::NewItemSaveDataMgr() { Features().OnRoleLogout.Add<&NewItemSaveDataMgr::ClearTempList>(this); }
