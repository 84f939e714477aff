// Stand-in: the spells of a player and the actor who casts them.
#pragma once

#include <cstdint>
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

class BattlePlayerAoShuMgr {
 public:
  explicit BattlePlayerAoShuMgr(BattlePlayer&) {}
  List<BattleAoShuCDData> AoShuCDDataList;
  void AddMP(int32_t) {}
  int32_t GetMp() const { return 0; }
  void CheckNeedPlayAuShu() {}
  void PlayAoShuSkill(uint32_t /*skillId*/) {}
};

}  // namespace BattleCore
