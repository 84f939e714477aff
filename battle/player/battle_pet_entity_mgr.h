// Stand-in: the pets of a player.
#pragma once

#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;

class BattlePetEntityMgr {
 public:
  explicit BattlePetEntityMgr(BattlePlayer&) {}
  List<PetRunData> SnapRunData() const { return {}; }
  int64_t GetCurAllDamage() const { return 0; }
  void Init() {}
  void InitPetOnMap() {}
};

}  // namespace BattleCore
