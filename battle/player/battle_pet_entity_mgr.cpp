/*
 * Puts a player's pets on the map, lists those alive and keeps records of their damage and hit
 * points. The constructor subscribes to the actor manager first; InitPetOnMap then takes over the
 * records of earlier stages and creates the pets that aren't dead. Actor events fill and empty the
 * entity list, not the methods that create pets. A living pet holds its own hit points: the stored
 * record gets them when the pet is killed, and SnapPets writes them into its copy.
 */
#include "battle/player/battle_pet_entity_mgr.h"

#include "base/format.h"
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_mgr.h"
#include "battle/actor/pet_entity.h"
#include "battle/config/config_set.h"
#include "battle/config/level.h"
#include "battle/config/pet_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/record/run_data.h"
#include "battle/shot/damage_info.h"

namespace BattleCore {

BattlePetEntityMgr::BattlePetEntityMgr(BattlePlayer& ownPlayer) : m_ownPlayer(ownPlayer) {
  ActorEntityMgr& actors = *ownPlayer.Context().actorMgr;
  actors.OnActorCreate.Add<&BattlePetEntityMgr::OnActorCreate>(this);
  actors.OnActorDieAction.Add<&BattlePetEntityMgr::RemovePet>(this);
  actors.OnActorDestroy.Add<&BattlePetEntityMgr::RemovePet>(this);
  actors.OnActorKillAction.Add<&BattlePetEntityMgr::OnActorKill>(this);
  ownPlayer.Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_PET_DMG_CHG, Queueing::Merge);
}

void BattlePetEntityMgr::InitPetOnMap() {
  const BattlePlayerCreateParam& start = m_ownPlayer.CreateParam();
  // The records come first, since the loop below asks them who is dead and who is wounded.
  for (const PetRunData& saved : start.PetRunData) RestoreRunData(saved);
  for (const BattleBasePetData& pet : start.BasePetData) {
    const PetRunData* saved = GetPetRunData(pet.PetId);
    if (saved && saved->IsDead) continue;
    // Slots count from 1 and places from 0, so slot 3 is place 2; slot 0 gets place 0 as well. A
    // pet without a record passes 0 hit points and starts with its full ones.
    CreatePetEntity(pet.PetId, std::max(pet.SlotId - 1, 0), saved ? saved->ResidueHp : 0);
  }
  m_ownPlayer.SendVisualEvent(EntityVisualEvent::LEVEL_INIT_PET_FIN);
}

// Of two records of a pet the later one counts, but a pet that is dead in one of them is dead.
void BattlePetEntityMgr::RestoreRunData(const PetRunData& saved) {
  PetRunData restored;
  restored.PetID = saved.PetID;
  restored.ResidueHp = saved.ResidueHp;
  // `earlier` points into the list, so its death flag must be read before the erase below. Its
  // damage isn't added to that of the later record.
  const PetRunData* earlier = GetPetRunData(saved.PetID);
  restored.IsDead = saved.IsDead || (earlier && earlier->IsDead);
  AddDamages(restored.DamageDataList, saved.DamageDataList);
  if (earlier) m_petRunDataList.erase(m_petRunDataList.begin() + (earlier - m_petRunDataList.data()));
  m_petRunDataList.push_back(std::move(restored));
}

const PetRunData* BattlePetEntityMgr::GetPetRunData(uint32_t petId) const {
  for (const PetRunData& each : m_petRunDataList) {
    if (each.PetID == petId) return &each;
  }
  return nullptr;
}

PetRunData& BattlePetEntityMgr::RunDataOf(uint32_t petId) {
  for (PetRunData& each : m_petRunDataList) {
    if (each.PetID == petId) return each;
  }
  // Growing the list can move the records, so a pointer or reference from an earlier lookup
  // mustn't be used after this.
  PetRunData& made = m_petRunDataList.emplace_back();
  made.PetID = petId;
  return made;
}

ActorEntity* BattlePetEntityMgr::TryGetPetEntity(uint32_t petId) const {
  for (ActorEntity* pet : m_petEntityList) {
    if (pet->ActorConfigId() == petId) return pet;
  }
  return nullptr;
}

const BattleBasePetData* BattlePetEntityMgr::GetPetBaseData(uint32_t petId) const {
  for (const BattleBasePetData& each : m_ownPlayer.CreateParam().BasePetData) {
    if (each.PetId == petId) return &each;
  }
  return nullptr;
}

void BattlePetEntityMgr::CreatePetEntity(uint32_t petId, int32_t posIndex, int32_t residueHp) {
  BattleContext& context = m_ownPlayer.Context();
  if (!context.cfg->Pet.GetPetBaseConfig(petId)) return;
  PetCreateParam param;
  param.m_petID = petId;
  param.m_residueHp = residueHp;
  auto data = ActorEntityCreateData::CreatePetCreateData(std::move(param), m_ownPlayer.Side(), m_ownPlayer);
  data.SetBornPos(PositionOf(posIndex), TSVector::forward);
  // OnActorCreate puts the pet on the entity list, so nothing is added to it here.
  auto* pet = dynamic_cast<PetEntity*>(context.actorMgr->CreateActorEntity(std::move(data)));
  if (!pet) return;
  pet->SetPetConfig();
  pet->FlushVisualEvent();
  pet->SendStateEvent(ActorStateEvent::Actor_EnterAppear);
}

TSVector BattlePetEntityMgr::PositionOf(int32_t posIndex) const {
  BattleContext& context = m_ownPlayer.Context();
  const ChapterConfig* chapter = context.logic->GetCurChapterConfig();
  TSVector pos;
  // With two places in the chapter, slot 3 arrives as index 2 and fails this check: the error is
  // reported and the pet still appears, at the zero position placed on its side. Without a chapter
  // it gets the same position, but no report.
  if (chapter && posIndex < chapter->PetPos.Count()) {
    pos = {chapter->PetPos[posIndex].X, 0, chapter->PetPos[posIndex].Y};
  } else if (chapter) {
    context.Report(ReportLevel::Error,
                   Format("chapter {0} has no place for a pet in slot {1}", chapter->ChapterID, posIndex + 1));
  }
  return m_ownPlayer.PlaceOnOwnSide(pos);
}

void BattlePetEntityMgr::RecordPetDamage(uint32_t petId, const DamageInfo& damage, int32_t monsterType) {
  SetDamageData(RunDataOf(petId).DamageDataList, damage.WithShields(), monsterType);
  m_ownPlayer.Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_PET_DMG_CHG, Queueing::Merge);
}

List<PetRunData> BattlePetEntityMgr::SnapPets() const {
  // Works on a copy, so the stored records keep their numbers. A dead pet is off the entity list
  // and keeps what OnActorKill wrote.
  List<PetRunData> snap = m_petRunDataList;
  for (PetRunData& record : snap) {
    for (const ActorEntity* pet : m_petEntityList) {
      if (pet->ActorConfigId() == record.PetID) record.ResidueHp = pet->Data->Hp();
    }
  }
  return snap;
}

int64_t BattlePetEntityMgr::GetCurAllDamage() const {
  int64_t sum = 0;
  for (const PetRunData& each : m_petRunDataList) sum += GetAllDamage(each.DamageDataList);
  return sum;
}

int64_t BattlePetEntityMgr::GetMonsterTypeDamage(int32_t type) const {
  int64_t sum = 0;
  // The qualified name picks the free function, which the method's own name would hide.
  for (const PetRunData& each : m_petRunDataList)
    sum += BattleCore::GetMonsterTypeDamage(each.DamageDataList, type);
  return sum;
}

// The actor manager's events also come for other kinds of actors and for those of other players,
// so the handlers ask this first.
bool BattlePetEntityMgr::IsOwnPet(const ActorEntity& actor) const {
  return actor.ActorType() == ActorEntityType::ePet && actor.OwnPlayer == &m_ownPlayer;
}

void BattlePetEntityMgr::OnActorCreate(ActorEntity& actor) {
  if (IsOwnPet(actor)) m_petEntityList.Add(&actor);
}

void BattlePetEntityMgr::RemovePet(ActorEntity& actor) {
  if (IsOwnPet(actor)) m_petEntityList.Remove(&actor);
}

void BattlePetEntityMgr::OnActorKill(ActorRef, ActorEntity& victim) {
  if (!IsOwnPet(victim)) return;
  PetRunData& record = RunDataOf(victim.ActorConfigId());
  // SnapPets no longer finds the pet once it is off the list, so its last hit points are kept
  // here. At 0 it counts as dead, and InitPetOnMap leaves it out in the next stage; at 1 it
  // doesn't.
  record.ResidueHp = victim.Data->Hp();
  record.IsDead = record.ResidueHp < 1;
}

}  // namespace BattleCore
