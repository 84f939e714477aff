// Stand-in: the pets of a player.
#pragma once

#include "battle/num/ordered_list.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class ActorEntity;
class BattlePlayer;
struct DamageInfo;

class BattlePetEntityMgr {
 public:
  explicit BattlePetEntityMgr(BattlePlayer&) {}
  List<PetRunData> SnapRunData() const { return {}; }
  int64_t GetCurAllDamage() const { return 0; }
  int64_t GetMonsterTypeDamage(int32_t /*type*/) const { return 0; }
  void InitPetOnMap() {}
  const OrderedList<ActorEntity*>& GetAllActorEntityList() const { return m_pets; }  // alive
  // Null when the player has no such pet.
  const BattleBasePetData* GetPetBaseData(uint32_t /*petId*/) const { return nullptr; }
  void RecordPetDamage(uint32_t /*petId*/, const DamageInfo&, int32_t /*monsterType*/) {}

 private:
  OrderedList<ActorEntity*> m_pets;
};

}  // namespace BattleCore
