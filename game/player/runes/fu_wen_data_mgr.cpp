/*
 * Keeps the last slot message of the server and, drawn from it, the list of rune rows that are in
 * effect. NotifySlotData replaces both, then has the plants recalculated and at last tells the
 * windows. The plants read the list back through the function that AddPlantAttrSources registers.
 * The questions about locks, setting and resonance compare this state with the tables and the
 * current player and change nothing.
 */
#include "game/player/runes/fu_wen_data_mgr.h"

#include "config/rows/plant.h"
#include "config/rows/rune.h"
#include "game/event/IFuWenUI.h"
#include "game/event/game_event.h"
#include "game/func_open/func_open_mgr.h"
#include "game/player/actor_helper.h"
#include "game/player/attributes/actor_attributes.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/player/plants/plant_attr_sources.h"
#include "game/player/plants/plant_data.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/fu_wen_config_mgr.h"
#include "proto/rune.h"

using ResDef::FuWenBaseConfig;
using ResDef::FuWenSlotConfig;

// Both go together, since the list is drawn from the message. No event is sent here.
void FuWenDataMgr::OnRoleLogout() {
  m_slotData = nullptr;
  m_slotActiveCfgs.clear();
}

void FuWenDataMgr::NotifySlotData(const Ref<net::CSNotifyFuWenSlotData>& data) {
  if (!data) return;
  m_slotData = data;
  // The message holds all slots, not just changes, so runes of the one before must not remain.
  m_slotActiveCfgs.clear();
  for (uint32_t id : GetSlotEntryIDList()) {
    // Empty slots and ids without a row are left out, so the list can be shorter than the slots:
    // 11, 12 and an unknown 999 give two rows.
    if (auto rune = id != 0 ? FuWenTables().GetFuWenBaseCfg(id) : nullptr) m_slotActiveCfgs.push_back(rune);
  }
  // The plants read the new list, so this has to come after it is filled, and before the event, so
  // that windows find the new values.
  if (CurPlayer()) CurPlayer()->PlantDataMgr->UpdatePlantAttrData();
  GameEvent::Get<IFuWenUI>().OnSlotDataUpdate();
}

uint32_t FuWenDataMgr::ResonanceLevel() const { return m_slotData ? m_slotData->ResonanceLevel : 0; }
uint32_t FuWenDataMgr::FuWenTotalLevel() const { return m_slotData ? m_slotData->FuWenTotalLevel : 0; }

Ref<net::CSFuWenSlotEntry> FuWenDataMgr::GetSlotEntry(int32_t slotId) const {
  // Without a message the loop doesn't run at all. An entry that is found may still hold rune 0,
  // which means an empty slot.
  for (uint32_t i = 0; m_slotData && i < m_slotData->SlotCnt; ++i) {
    if (m_slotData->SlotList[i]->SlotID == slotId) return m_slotData->SlotList[i];
  }
  return nullptr;
}
List<uint32_t> FuWenDataMgr::GetSlotEntryIDList() const {
  List<uint32_t> ids;
  for (uint32_t i = 0; m_slotData && i < m_slotData->SlotCnt; ++i) ids.push_back(m_slotData->SlotList[i]->FuWenID);
  return ids;
}

FuWenDataMgr::Lock FuWenDataMgr::LockOf(const FuWenSlotConfig& slot) {
  const Ref<PlayerData>& player = CurPlayer();
  if (!player) return {.IsLocked = true};
  Lock lock;
  // Both sides are compared as 64-bit signed numbers, so neither can wrap. Level 5 with a limit of
  // 9 is locked, level 9 is free.
  lock.IsLocked = lock.IsLevelLimit = static_cast<int64_t>(player->Level()) < slot.LevelLimit;
  // A limit of 0 asks for no chapter. If the chapter data isn't there, the slot is locked, but the
  // chapter isn't given as the reason.
  if (slot.ChapterLimit != 0 && !(player->LevelData && player->LevelData->IsChapterPass(slot.ChapterLimit))) {
    lock.IsLocked = true;
    lock.IsChapterLock = player->LevelData != nullptr;
  }
  return lock;
}

bool FuWenDataMgr::CanInlay(uint32_t magicType) const {
  if (!CurPlayer() || !FuncOpenMgr::Instance().CheckFuncOpen(ResDef::FuncType::FUNC_TYPE_FU_WEN)) return false;
  const auto& runes = CurPlayer()->EquipData->GetFuWenItems();
  // The key is the id of the rune in its table. One rune that fits is enough.
  return std::any_of(runes.begin(), runes.end(), [&](const auto& entry) {
    Ptr<const FuWenBaseConfig> rune = FuWenTables().GetFuWenBaseCfg(entry.Key);
    return rune && (magicType == 0 || rune->MagicType == magicType) && HasSlotToInlay(*rune);
  });
}

bool FuWenDataMgr::IsGroupSet(uint32_t group) const {
  return std::any_of(m_slotActiveCfgs.begin(), m_slotActiveCfgs.end(),
                     [&](auto rune) { return rune->FuWenGroupID == group; });
}

// A unique rune may take the place of a lesser one of its own group, but not stand beside it.
bool FuWenDataMgr::HasSlotToInlay(const FuWenBaseConfig& rune) const {
  const auto& slots = FuWenTables().GetSlotConfigList(rune.MagicType);
  // Worked out once for all slots; a rune that isn't unique is always allowed.
  const bool isAllowed = rune.IsUnique != 1 || !IsGroupSet(rune.FuWenGroupID);
  return std::any_of(slots.begin(), slots.end(), [&](Ptr<const FuWenSlotConfig> slot) {
    if (slot->FuWenType != rune.FuWenType || IsLock(slot)) return false;
    Ref<net::CSFuWenSlotEntry> entry = GetSlotEntry(slot->SlotID);
    if (!entry || entry->FuWenID == 0) return isAllowed;
    Ptr<const FuWenBaseConfig> set = FuWenTables().GetFuWenBaseCfg(entry->FuWenID);
    // The new rune must be strictly better, and a rune without a row is never replaced. With its
    // group set, a unique rune of quality 4 may replace one of quality 3 from that group, but not
    // a plain one of quality 1.
    return set && set->Quality < rune.Quality && (isAllowed || set->FuWenGroupID == rune.FuWenGroupID);
  });
}

bool FuWenDataMgr::CheckResonanceRed() const {
  Ptr<const ResDef::FuWenResonanceConfig> now = FuWenTables().GetResonanceCfg(ResonanceLevel());
  Ptr<const ResDef::FuWenResonanceConfig> next = FuWenTables().GetResonanceCfg(ResonanceLevel() + 1);
  // The total is checked against the next row, but the price is in the present one. At the last
  // step there is no next row, and the answer is no.
  return now && next && FuWenTotalLevel() >= next->FuWenTotalLevel &&
         ActorHelper::HasMoney(now->CostMoneyType, now->CostMoneyCnt);
}

void FuWenDataMgr::AddPlantAttrSources() {
  // The list is read when a plant is calculated, not when this is registered, so later slot
  // messages count without registering again.
  PlantAttrSources::Add(PlantAttrSource::Runes, [](const PlantData& plant, ActorAttrImpactMgr& impacts) {
    for (Ptr<const FuWenBaseConfig> rune : Instance().SlotActiveCfgs()) {
      if (rune->MagicType == plant.PlantCfg->MagicType) impacts.AddAttrImpact(rune->ImpactData);
    }
  });
}
