// What IBattleUI.ShowBattleADTip carries: what the player wants an advert for in a battle. After it, the window
// that showed it does what was meant.
#pragma once

#include "base/ref.h"
#include "battle/board/battle_item_data.h"
#include "client/battle/board/map_grid_item_mgr.h"

namespace ResDef {
enum class AdType : int32_t;
}

struct BattleWatchADData {
  ResDef::AdType AdType{};
  // For a locked item: where the player dropped it, on which cell, item or plant of the field. After a tap there
  // is none of these.
  Ref<BattleCore::BattleItemData> ItemData{};
  int32_t targetGridIndex = -1;
  UnlockGridCmdParam unlockGridParam{};
  uint32_t targetUid = 0;
  int32_t targetActorId = -1;
};
