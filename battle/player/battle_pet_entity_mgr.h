// The pets that a player brought: they stand at their places of the chapter and fight on their own. Their damage
// and their hit points go on in the next stage.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/num/ordered_list.h"
#include "battle/num/ts_vector.h"
#include "battle/record/player_records.h"

namespace BattleCore {

class BattlePlayer;
struct DamageInfo;

class BattlePetEntityMgr {
 public:
  explicit BattlePetEntityMgr(BattlePlayer& ownPlayer);

  // Called once, when the player is ready. Pets that died in an earlier stage stay away.
  void InitPetOnMap();

  const OrderedList<ActorEntity*>& GetAllActorEntityList() const { return m_petEntityList; }  // alive
  // Null when the player has no such pet, or it is dead.
  ActorEntity* TryGetPetEntity(uint32_t petId) const;
  // Null when the player has no such pet.
  const BattleBasePetData* GetPetBaseData(uint32_t petId) const;

  void RecordPetDamage(uint32_t petId, const DamageInfo& damage, int32_t monsterType);
  const PetRunData* GetPetRunData(uint32_t petId) const;  // null: no damage so far
  const List<PetRunData>& GetAllPetRunData() const { return m_petRunDataList; }
  // The data of all pets, with the hit points that living pets have now: for the server and the next stage.
  List<PetRunData> SnapPets() const;
  int64_t GetCurAllDamage() const;
  int64_t GetMonsterTypeDamage(int32_t type) const;

 private:
  void RestoreRunData(const PetRunData& saved);
  PetRunData& RunDataOf(uint32_t petId);
  void CreatePetEntity(uint32_t petId, int32_t posIndex, int32_t residueHp);
  TSVector PositionOf(int32_t posIndex) const;

  bool IsOwnPet(const ActorEntity& actor) const;
  void OnActorCreate(ActorEntity& actor);
  void RemovePet(ActorEntity& actor);
  void OnActorKill(ActorRef killer, ActorEntity& victim);

  BattlePlayer& m_ownPlayer;
  OrderedList<ActorEntity*> m_petEntityList;
  List<PetRunData> m_petRunDataList;
};

}  // namespace BattleCore
