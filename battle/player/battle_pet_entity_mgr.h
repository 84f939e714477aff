// Stand-in: the pets of a player.
#pragma once

#include "battle/num/ordered_list.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class ActorEntity;
class BattlePlayer;

class BattlePetEntityMgr {
 public:
  explicit BattlePetEntityMgr(BattlePlayer&) {}
  List<PetRunData> SnapRunData() const { return {}; }
  int64_t GetCurAllDamage() const { return 0; }
  void Init() {}
  void InitPetOnMap() {}
  const OrderedList<ActorEntity*>& GetAllActorEntityList() const { return m_pets; }  // alive

 private:
  OrderedList<ActorEntity*> m_pets;
};

}  // namespace BattleCore
