#include "game/grid_plans/battle_fight_plan_data.h"

#include "config/rows/duel.h"
#include "config/rows/pet.h"
#include "config/rows/skill_caster.h"
#include "game/event/IPlantUI.h"
#include "game/event/IPvpUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/current_player.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/plants/plant_data.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/spells/ao_shu_data_mgr.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/pet_config_mgr.h"
#include "game/tables/pvp_config_mgr.h"
#include "game/text/tips.h"
#include "proto/duel.h"
#include "proto/pet.h"
#include "proto/plant.h"
#include "proto/spell.h"

using ResDef::PvpDuelFuncID;
using Slots = BattleFightPlanData::Slots;

static float Param(PvpDuelFuncID id) { return PvpConfigMgr::Instance().GetPvpParamCfgVal(id); }
static int32_t Count(PvpDuelFuncID id) { return static_cast<int32_t>(Param(id)); }

int32_t BattleFightPlanData::MAX_EMBATTLE_PLANT() { return Count(PvpDuelFuncID::PVP_FUNC_PRE_MAX_EMBATTLE_PLANT); }
int32_t BattleFightPlanData::MIN_EMBATTLE_PLANT() { return Count(PvpDuelFuncID::PVP_FUNC_PRE_MIN_EMBATTLE_PLANT); }
int32_t BattleFightPlanData::MAX_EMBATTLE_AOSHU() { return Count(PvpDuelFuncID::PVP_FUNC_PRE_MAX_EMBATTLE_AOSHU); }
float BattleFightPlanData::DEFAULT_LONG_PRESS_INTERVAL_TIME() {
  return Param(PvpDuelFuncID::PVP_FUNC_EMBATTLE_PRESS_CHECK_INTERVAL_TIME);
}
float BattleFightPlanData::DEFAULT_LONG_PRESS_TIME() {
  return Param(PvpDuelFuncID::PVP_FUNC_EMBATTLE_PRESS_INTERVAL_TIME);
}

BattleFightPlanData::BattleFightPlanData(BattleFightPlanType type, std::unique_ptr<GridPlanMode> mode)
    : PlanType(type), m_mode(std::move(mode)) {}

void BattleFightPlanData::OnInit() {
  m_openCells = LevelTables().GetChapterUnlockIdx(GetEmbattleMapID());
  OnRoleLogout();
}
void BattleFightPlanData::OnRoleLogout() {
  InPvpPlanPlantId.Clear();
  InPvpPlanAoShuId.Clear();
  InPvpPlanPetId.Clear();
  for (Ptr<const ResDef::XianFaSlotConfig> slot : AoShuTables().GetAllAoShuSlotCfgs())
    InPvpPlanAoShuId[static_cast<uint8_t>(slot->SlotID)] = 0;
  for (Ptr<const ResDef::PetSlotConfig> slot : PetTables().GetAllPetSlotCfg())
    InPvpPlanPetId[static_cast<uint8_t>(slot->SlotID)] = 0;
  OriginalInPvpPlanPlantId = InPvpPlanPlantId;
  OriginalInPvpPlanAoshuId = InPvpPlanAoShuId;
  OriginalInPvpPlanPetId = InPvpPlanPetId;
}

// --- plants

void BattleFightPlanData::AddNewPlantIdInPvpPlan(int32_t plantId, int32_t cell) {
  InPvpPlanPlantId.Remove(plantId);
  InPvpPlanPlantId[plantId] = cell;
}
bool BattleFightPlanData::CheckCurPlanIsMaxOrMinInPlan(int32_t addCnt) const {
  const int32_t count = InPvpPlanPlantId.Count() + addCnt, least = MIN_EMBATTLE_PLANT(),
                most = MAX_EMBATTLE_PLANT();
  if (count < least)
    ShowTip(21150012, least);
  else if (count > most)
    ShowTip(21150013, most);
  return least <= count && count <= most;
}

// --- spells and pets

// The slot that holds `id`, else the first empty one, even if that is locked and a later one isn't.
template <class IsOpen>
static BattleFightPlanData::Slot FindSlot(const Slots& slots, uint32_t id, IsOpen isOpen) {
  for (uint32_t wanted : {id, 0u}) {
    for (const auto& [slot, content] : slots) {
      if (content == wanted) return {slot, wanted == id, isOpen(slot)};
    }
  }
  return {};
}
BattleFightPlanData::Slot BattleFightPlanData::GetACanInPlanAoshuSlotId(uint32_t aoshuId) const {
  return FindSlot(InPvpPlanAoShuId, aoshuId, [](uint32_t slot) { return AoShuData().CheckSlotIsUnLock(slot); });
}
BattleFightPlanData::Slot BattleFightPlanData::GetACanInPlanPetSlotId(uint32_t petId) const {
  return FindSlot(InPvpPlanPetId, petId, [](uint32_t slot) { return PetDataMgr::CheckSlotIsUnLock(slot); });
}

static void Empty(Slots& slots) {
  if (!slots.Empty()) ShowDone(21150014);
  for (auto& [slot, content] : slots) content = 0;
}
void BattleFightPlanData::DownAllInPlanAoshu() { Empty(InPvpPlanAoShuId); }
void BattleFightPlanData::DownAllInPlanPet() { Empty(InPvpPlanPetId); }

// --- what it is worth

template <class Worth>
static int64_t SumOfPlants(const BattleFightPlanData::Plants& plants, Worth worth) {
  int64_t sum = 0;
  for (const auto& [id, cell] : plants) {
    const Ref<PlantData> plant = CurPlayer() ? CurPlayer()->PlantDataMgr->GetPlantData(id) : nullptr;
    if (plant) sum += worth(*plant);
  }
  return sum;
}
int64_t BattleFightPlanData::CalcCurPvpEbPlanTotalFightVal() const {
  return SumOfPlants(InPvpPlanPlantId, [](const PlantData& plant) { return plant.GetHybPlantPvpFightVal(); });
}
int32_t BattleFightPlanData::GetInPvpPlantTechSum() const {
  return static_cast<int32_t>(
      SumOfPlants(InPvpPlanPlantId, [](const PlantData& plant) { return plant.PlantLevel; }));
}

// --- saving

template <class K, class V>
static bool IsSame(const Dict<K, V>& a, const Dict<K, V>& b) {
  if (a.Count() != b.Count()) return false;
  return std::ranges::all_of(a, [&b](const auto& entry) {
    const V* other = b.Find(entry.Key);
    return other && *other == entry.Value;
  });
}
bool BattleFightPlanData::CheckOriginalPlanAlreadyChanged() const {
  return !IsSame(InPvpPlanPlantId, OriginalInPvpPlanPlantId) ||
         !IsSame(InPvpPlanAoShuId, OriginalInPvpPlanAoshuId) || !IsSame(InPvpPlanPetId, OriginalInPvpPlanPetId);
}

void BattleFightPlanData::EmbattlePlanSaveReq() {
  m_mode->SavePlants(*this);
  if (PlanType == BattleFightPlanType::PVP) GameEvent::Get<IPvpUI>().NotifyPvpDuelEmbattleChange();
}
// More slots than the message takes can't be sent.
void BattleFightPlanData::OnPvpEmbattleAoshuSaveReq() {
  Request<net::CSPvpDuelInstallXianFaReq> request;
  for (const auto& [slot, spell] : InPvpPlanAoShuId) {
    if (request->XianFaCnt == static_cast<uint32_t>(request->XianFaList.Max())) break;
    request->XianFaList[request->XianFaCnt++] = static_cast<int32_t>(spell);
  }
  request.Send<net::CSPvpDuelInstallXianFaRes>(this, [](const auto&) { ShowDone(21150015); });
}
void BattleFightPlanData::OnPvpEmbattlePetSaveReq() {
  Request<net::CSPvpDuelInstallPetReq> request;
  for (const auto& [slot, pet] : InPvpPlanPetId) {
    if (request->PetCnt == static_cast<uint32_t>(request->PetList.Max())) break;
    net::CSPetBattleEntry& entry = *request->PetList[request->PetCnt++];
    entry.PetID = pet;
    entry.SlotID = slot;
  }
  // The server may not send the new pets back, so its consent alone makes them the saved ones.
  request.Send<net::CSPvpDuelInstallPetRes>(this, [this, sent = InPvpPlanPetId](const auto&) {
    OriginalInPvpPlanPetId = sent;
    ShowDone(21150015);
  });
}
void BattleFightPlanData::SaveAllPageLatestPlan() {
  m_sentPlants = InPvpPlanPlantId;
  m_sentSpells = InPvpPlanAoShuId;
  m_sentPets = InPvpPlanPetId;
  EmbattlePlanSaveReq();
  if (IsNeedAoShuFightPlan()) OnPvpEmbattleAoshuSaveReq();
  // All modes share the pets on the server: they are sent only after a change.
  if (!IsSame(InPvpPlanPetId, OriginalInPvpPlanPetId)) OnPvpEmbattlePetSaveReq();
}
bool BattleFightPlanData::IsSaved() const {
  return IsSame(m_sentPlants, OriginalInPvpPlanPlantId) && IsSame(m_sentSpells, OriginalInPvpPlanAoshuId) &&
         IsSame(m_sentPets, OriginalInPvpPlanPetId);
}
bool BattleFightPlanData::HasChangedSinceSaving() const {
  return !IsSame(m_sentPlants, InPvpPlanPlantId) || !IsSame(m_sentSpells, InPvpPlanAoShuId) ||
         !IsSame(m_sentPets, InPvpPlanPetId);
}
void BattleFightPlanData::ForgetChanges() {
  InPvpPlanPlantId = OriginalInPvpPlanPlantId;
  InPvpPlanAoShuId = OriginalInPvpPlanAoshuId;
  InPvpPlanPetId = OriginalInPvpPlanPetId;
}

// --- what the server tells

template <class Entry>
static void TakePlants(const Entry& entry, BattleFightPlanData::Plants& plants) {
  for (const auto& plant : Entries(entry.PlantList, entry.PlantCnt)) plants[plant->ItemID] = plant->GridIdx;
}
// A yes to one part comes with the whole line-up, also with a part that the server has refused or not read yet:
// the player keeps what he has changed there.
static void TakeSlot(Slots& shown, Slots& saved, uint8_t slot, uint32_t told) {
  if (std::exchange(saved[slot], told) != told) shown[slot] = told;
}
void BattleFightPlanData::UpdatePvpDuelEmbattleData(const Ref<net::CSNotifyPvpDuelFightData>& data) {
  if (!data) return;
  Plants told;
  for (const auto& plan : Entries(data->PlanList, data->PlanCnt)) {
    TakePlants(*plan, told);
    // Slots that the message doesn't name stay as they are.
    for (const auto& spell : Entries(plan->XianFaSlotList, plan->XianFaSlotCnt))
      TakeSlot(InPvpPlanAoShuId, OriginalInPvpPlanAoshuId, spell->SlotID, spell->XianFaID);
  }
  if (!IsSame(told, OriginalInPvpPlanPlantId)) InPvpPlanPlantId = OriginalInPvpPlanPlantId = told;
  UpdateSharedPets(*data);
}
void BattleFightPlanData::UpdateSharedPets(const net::CSNotifyPvpDuelFightData& data) {
  for (const auto& plan : Entries(data.PlanList, data.PlanCnt)) {
    for (const auto& pet : Entries(plan->PetList, plan->PetCnt))
      TakeSlot(InPvpPlanPetId, OriginalInPvpPlanPetId, pet->SlotID, pet->PetID);
  }
  GameEvent::Get<IPlantUI>().RefreshGridFightPlan(PlanType);
}
void BattleFightPlanData::NotifyLeagueBossGridFightData(const Ref<net::CSGridFightEntry>& entry) {
  if (!entry) return;
  InPvpPlanPlantId.Clear();
  TakePlants(*entry, InPvpPlanPlantId);
  OriginalInPvpPlanPlantId = InPvpPlanPlantId;
  GameEvent::Get<IPlantUI>().RefreshGridFightPlan(PlanType);
}
