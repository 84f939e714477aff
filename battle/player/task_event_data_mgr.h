// Stand-in: counts what tasks ask for.
#pragma once

#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

class TaskEventDataMgr {
 public:
  explicit TaskEventDataMgr(BattlePlayer&) {}
  BattleTaskEventData Snap() const { return {}; }
  void Init() {}
};

}  // namespace BattleCore
