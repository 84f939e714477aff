/*
 * Keeps one PetData for each row of the pet table and lets server messages fill in those that the
 * player owns. Line-ups are kept apart, by plan, and a pet's slot is looked up there. Lists,
 * checks and attribute gifts are all derived from these two maps. The gifts of all pets at their
 * present state are cached behind a dirty mark; a question about another level or star is worked
 * out anew. Logout empties the maps, and the next full message builds the pets again.
 */
#include "game/player/pets/pet_data_mgr.h"

#include <tuple>

#include "config/rows/pet.h"
#include "config/rows/player_level.h"
#include "game/event/IPetUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/pet_config_mgr.h"
#include "game/text/param_config_mgr.h"
#include "proto/pet.h"
#include "proto/role.h"

using Pet = PetDataMgr::Pet;
using Pets = PetDataMgr::Pets;

// The plan that is shown stays until the next player chooses one.
void PetDataMgr::OnRoleLogout() {
  m_allPetDictMap.Clear();
  m_fightPlanPetList.Clear();
  m_petExtraGlobalAttrDatas.clear();
  // m_isInit must fall together with the map. If it stayed true, InitAllPetData would do nothing
  // for the next player, the map would stay empty and his entries would all be skipped.
  m_isInit = m_petExtraAttrDataDirty = false;
}

void PetDataMgr::InitAllPetData() {
  // Sets the mark and tells its former value in one step, so the pets are built once and later
  // messages update the same objects.
  if (std::exchange(m_isInit, true)) return;
  for (Ptr<const ResDef::PetBaseConfig> row : PetTables().GetAllPetCfg()) {
    Pet pet = MakeRef<PetData>();
    pet->InitPetData(row);
    m_allPetDictMap.Add(row->PetID, pet);
  }
}

void PetDataMgr::UpdateAllPetData(const Ref<net::CSNotifyPetData>& data) {
  // Comes first because entries are only matched to pets already in the map; an id that the tables
  // don't have is ignored.
  InitAllPetData();
  PetResetCnt = data->PetResetCnt;
  for (const auto& entry : Entries(data->PetList, data->PetCnt)) {
    Pet pet = GetPetData(entry->PetID);
    if (pet) pet->UpdatePetData(*entry);
  }
  UpdateUnlockSlotCnt();
  // Marks the cached gifts as stale, and the next line marks each pet. Nothing is computed yet, so
  // all entries are in place by the time somebody asks.
  UpdatePetExtraGlobalAttrData();
  UpdatePetAttrData();  // each may strengthen others
}
void PetDataMgr::UpdateAllPetData(const Ref<net::CSShowPetData>& data) {
  InitAllPetData();
  for (const auto& entry : Entries(data->PetList, data->PetCnt)) {
    Pet pet = GetPetData(entry->PetID);
    if (pet) pet->UpdatePetData(*entry);
  }
  UpdateUnlockSlotCnt();
}
void PetDataMgr::UpdateFightPetData(const Ref<net::CSNotifyPetBattleData>& data) {
  for (const auto& plan : Entries(data->PlanList, data->PlanCnt)) {
    // Replaces only the plans that the message names; other plans keep their line-up. Entries with
    // pet id 0 are dropped, so a line-up may have fewer entries than the plan has slots.
    LineUp& lineUp = m_fightPlanPetList[plan->Plan];
    lineUp.clear();
    for (const auto& pet : Entries(plan->PetList, plan->PetCnt)) {
      if (pet->PetID != 0) lineUp.push_back(pet);
    }
  }
  UpdateUnlockSlotCnt();
  GameEvent::Get<IPetUI>().UpdateFightPetData();
}

// --- pets

void PetDataMgr::Sort(Pets& pets) const {
  // The order follows the line-up of plan 1, whichever plan is shown. Pets outside it get 99 in
  // place of slot 0, which would otherwise put them in front.
  constexpr uint32_t kChapters = 1;
  constexpr uint32_t kNowhere = 99;
  auto key = [&](const Pet& pet) {
    uint32_t slot = GetPetSlotId(kChapters, pet->PetId);
    // Negated in 64 bits, since an unsigned value would wrap: quality 5 becomes -5 and comes
    // before quality 3 as -3.
    auto falling = [](uint32_t value) { return -static_cast<int64_t>(value); };
    // False sorts before true, hence the negations: pets that can be woken come first, then owned
    // ones, then the rest. PetId at the end settles ties, so equal pets don't change places from
    // one call to the next.
    return std::tuple(slot != 0 ? slot : kNowhere, !pet->CanActive(), !pet->IsActive, falling(pet->PetQuality),
                      falling(pet->FightValue), falling(pet->PetStar), falling(pet->PetLevel), pet->PetId);
  };
  std::sort(pets.begin(), pets.end(), [&](auto& a, auto& b) { return key(a) < key(b); });
}
Pets PetDataMgr::GetAllCanShowPetDataList() {
  Pets shown;
  for (const auto& [id, pet] : m_allPetDictMap) {
    if (pet->IsActive || pet->CheckCanShow()) shown.push_back(pet);
  }
  Sort(shown);
  // Index belongs to this list alone; the next call numbers the pets again. The other lists don't
  // touch it.
  for (int32_t i = 0; i < shown.Count(); ++i) shown[static_cast<size_t>(i)]->Index = i;
  return shown;
}
Pets PetDataMgr::GetActivePetDataList() const {
  Pets owned;
  for (const auto& [id, pet] : m_allPetDictMap) {
    if (pet->IsActive) owned.push_back(pet);
  }
  Sort(owned);
  return owned;
}
Pets PetDataMgr::GetSkillMagicTypePetDataList(ResDef::SkillMagicType type) const {
  Pets found = GetActivePetDataList();
  // Erasing keeps the order, so the result is still sorted.
  std::erase_if(found, [&](const Pet& pet) { return pet->PetMagicType != type; });
  return found;
}

// --- who fights

uint32_t PetDataMgr::CurFightPlan() {
  // 0 means that no plan was chosen yet; the first question settles on plan 1 and marks the slots
  // of its pets.
  if (m_curFightPlan == 0) ChangeFightPlan(1);
  return m_curFightPlan;
}
void PetDataMgr::ChangeFightPlan(uint32_t plan) {
  m_curFightPlan = plan != 0 ? plan : 1;
  for (const auto& [id, pet] : m_allPetDictMap) pet->PetFightSlot = PetFightSlotType::None;
  // Called for its side effect, the list is dropped: it writes PetFightSlot into the pets of the
  // plan. The slots were cleared just before, so pets of the former plan don't keep theirs.
  GetCurFightPlanPetDataList(m_curFightPlan);
}
Pets PetDataMgr::GetCurFightPlanPetDataList(uint32_t plan) {
  Pets pets;
  const LineUp* lineUp = m_fightPlanPetList.Find(plan);
  if (!lineUp) return pets;
  for (const Ref<net::CSPetBattleEntry>& entry : *lineUp) {
    Pet pet = GetPetData(entry->PetID);
    // A line-up may name a pet that isn't in the map; it is left out, and the list is shorter than
    // the line-up.
    if (!pet) continue;
    pet->PetFightSlot = static_cast<PetFightSlotType>(entry->SlotID);
    pets.push_back(pet);
  }
  return pets;
}
uint32_t PetDataMgr::GetPetSlotId(uint32_t plan, uint32_t petId) const {
  const LineUp* lineUp = m_fightPlanPetList.Find(plan);
  if (!lineUp) return 0;
  for (const Ref<net::CSPetBattleEntry>& entry : *lineUp) {
    if (entry->PetID == petId) return entry->SlotID;
  }
  return 0;
}

bool PetDataMgr::CheckSlotIsUnLock(uint32_t slotId) {
  return CheckSlotIsUnLock(PetTables().GetPetSlotCfg(slotId));
}
bool PetDataMgr::CheckSlotIsUnLock(Ptr<const ResDef::PetSlotConfig> slot) {
  using enum ResDef::PetSlotActiveType;
  if (!slot) return false;
  if (slot->UnlockType == ToInt(DEFAULT_ACTIVE)) return true;
  // The level named in the row is enough: condition 10 opens the slot at level 10. Without a
  // player, such a slot stays locked, and so does one with any other unlock type.
  return slot->UnlockType == ToInt(ROLE_LEVEL_ACTIVE) && CurPlayer() &&
         int64_t{CurPlayer()->Level()} >= slot->UnlockCondition;
}
void PetDataMgr::UpdateUnlockSlotCnt() {
  // Counts afresh each time, so repeated messages don't add up; every open slot adds 1.
  UnlockSlotCnt = 0;
  for (Ptr<const ResDef::PetSlotConfig> slot : PetTables().GetAllPetSlotCfg()) {
    UnlockSlotCnt += CheckSlotIsUnLock(slot);
  }
}

// --- what the player can do

namespace {
// Without a player nobody asks for a price.
bool CanPay(uint32_t item, uint32_t items, uint32_t currency, uint32_t amount) {
  return !CurPlayer() || (ActorHelper::HasItems(item, items) && ActorHelper::HasMoney(currency, amount));
}
}  // namespace

bool PetDataMgr::CheckCanUpLv(uint32_t petId) const {
  Pet pet = GetPetData(petId);
  if (!pet || !pet->IsActive || pet->CheckIsMaxLv()) return false;
  Ptr<const ResDef::PetLvUpCostConfig> cost = pet->GetPetLvUpCostCfg();
  Ptr<const ResDef::PetUpStarConfig> star = pet->GetPetUpStarCfg();
  // The star caps the level, and the limit itself is excluded: with LvLimit 20 a pet rises from 19
  // to 20, then needs a star whose row allows more.
  return cost && star && int64_t{pet->PetLevel} < star->LvLimit &&
         CanPay(cost->CostItem.ItemID, cost->CostItem.ItemCnt, cost->CostItem.CurrencyType,
                cost->CostItem.CurrencyCnt);
}
bool PetDataMgr::CheckCanUpStar(uint32_t petId) const {
  Pet pet = GetPetData(petId);
  if (!pet || !pet->IsActive || pet->CheckIsMaxStar()) return false;
  // The price of the next star stands in the row of the present one; the row above it was only
  // needed to know that a next star exists.
  Ptr<const ResDef::PetUpStarConfig> star = pet->GetPetUpStarCfg();
  return star && CanPay(star->ItemID, star->ItemCnt, star->CurrencyType, star->CurrencyCnt);
}
bool PetDataMgr::CheckCanActive(uint32_t petId) const {
  Pet pet = GetPetData(petId);
  return pet && pet->CanActive();
}
bool PetDataMgr::CheckCanActive() const {
  return std::any_of(m_allPetDictMap.begin(), m_allPetDictMap.end(),
                     [](auto& entry) { return entry.Value->CanActive(); });
}
bool PetDataMgr::CheckCanDevelop() const {
  return std::any_of(m_allPetDictMap.begin(), m_allPetDictMap.end(),
                     [&](auto& entry) { return CheckCanUpLv(entry.Key) || CheckCanUpStar(entry.Key); });
}

// --- attributes

void PetDataMgr::UpdatePetAttrData() {
  for (const auto& [id, pet] : m_allPetDictMap) pet->UpdateAttrData();
}

namespace {
using ResDef::PetExtraAttrTargetType;

// What one pet gives at that level and star, to those of its element or to all.
void AddGifts(List<ExtraGlobalAttrData>& groups, const PetData& pet, uint32_t level, uint32_t star) {
  auto give = [&](const auto& row) {
    bool isForElement = row->ExtraAttrTarget == ToInt(PetExtraAttrTargetType::PET_SAME_ESSENCE_TYPE);
    // Target 0 gives to nobody. For gifts to an element the group carries the giver's element, for
    // all others 0, so that the reader can filter by it.
    if (row->ExtraAttrTarget == 0) return;
    ExtraGlobalAttrData::AddTo(groups, row->ExtraAttrTarget, isForElement ? ToInt(pet.PetMagicType) : 0,
                               row->ExtraAttr);
  };
  PetConfigMgr& tables = PetTables();
  for (auto row : tables.GetPetLvUpExtraAttrConfig(pet.PetId, static_cast<int32_t>(level))) give(row);
  // At star 0 there are level gifts only.
  if (star == 0) return;
  for (auto row : tables.GetAllPetUpStarConfig(pet.PetId, star)) give(row);
}
}  // namespace

List<ExtraGlobalAttrData> PetDataMgr::Gifts(uint32_t asked, uint32_t level, uint32_t star) const {
  List<ExtraGlobalAttrData> groups;
  for (const auto& [id, pet] : m_allPetDictMap) {
    bool isAsked = id == asked;
    // Pets not yet owned take part with their own level 0 and star 0, unless they are the one
    // asked about.
    AddGifts(groups, *pet, isAsked ? level : pet->PetLevel, isAsked ? star : pet->PetStar);
  }
  return groups;
}
List<ExtraGlobalAttrData> PetDataMgr::GetPetExtraGlobalAttrListByLevel(ResDef::SkillMagicType magicType,
                                                                       uint32_t level, uint32_t star,
                                                                       uint32_t petId) {
  constexpr uint32_t kNone = 0;
  // Refreshed before the comparison below, so the cache is up to date whenever it is used. kNone
  // matches no pet, so each one counts at its own level and star.
  if (std::exchange(m_petExtraAttrDataDirty, false)) m_petExtraGlobalAttrDatas = Gifts(kNone, 0, 0);
  Pet pet = GetPetData(petId);
  // The cache holds for the pet's present state only. A pet at level 10 asked about level 10 uses
  // it, about level 11 it doesn't. An unowned pet is asked about at level 1 while its PetLevel is
  // 0, so that is worked out anew too.
  bool isAsItIs = pet && pet->PetLevel == level && pet->PetStar == star;
  List<ExtraGlobalAttrData> groups = isAsItIs ? m_petExtraGlobalAttrDatas : Gifts(petId, level, star);
  // Works on a copy, so the cache keeps the groups for other elements. Groups aimed at neither all
  // pets nor this element are dropped.
  std::erase_if(groups, [&](const ExtraGlobalAttrData& group) {
    bool isForAll = group.extraType == ToInt(PetExtraAttrTargetType::PET_SAME_ALL_PET);
    bool isForElement = group.extraType == ToInt(PetExtraAttrTargetType::PET_SAME_ESSENCE_TYPE);
    return !isForAll && !(isForElement && group.extraParam == ToInt(magicType));
  });
  return groups;
}

// This and the two below read the parameter table at each call and keep nothing, so they need
// neither a player nor his pets.
float PetDataMgr::PET_RESET_RETURN_RADIO() {
  return ParamConfigMgr::Instance().GetFloatParam(FuncIdDef::PetResetReturnRadio);
}
int32_t PetDataMgr::PET_RESET_PRICE_ID() {
  return ParamConfigMgr::Instance().GetIntParam(FuncIdDef::PetResetPriceID);
}
int32_t PetDataMgr::PET_RESET_FREE_CNT() {
  return ParamConfigMgr::Instance().GetIntParam(FuncIdDef::PetResetFreeCnt);
}
