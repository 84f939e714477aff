#include "game/engraving/ke_yin_data_mgr.h"

#include <algorithm>

#include "config/rows/element.h"
#include "config/rows/function.h"
#include "config/rows/plant.h"
#include "core/singleton/game_parts.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/IElementEngraveUI.h"
#include "game/event/IPlantUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/actor_helper.h"
#include "game/player/attributes/actor_attributes.h"
#include "game/player/current_player.h"
#include "game/player/pets/pet_data_mgr.h"
#include "game/player/plants/plant_attr_sources.h"
#include "game/player/plants/plant_data.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/red_point/red_points.h"
#include "game/tables/ke_yin_config_mgr.h"
#include "game/text/time_util.h"
#include "proto/realm.h"

void KeYinDataMgr::OnRoleLogout() {
  m_elementEngraveEntrys.clear();
  GameTimerMgr::Instance().DestroyTimer(m_waiting);
}
void KeYinDataMgr::UpdateElementEngraveData(const Ref<net::CSNotifyElementEngraveData>& data) {
  m_elementEngraveEntrys = Entries(data->List, data->Count);
  AwaitSlot();
  GameEvent::Get<IElementEngraveUI>().OnElementEngraveDataUpdate();
}

// --- slots

KeYinDataMgr::Entry KeYinDataMgr::GetElementEngraveEntryByEngraveID(int32_t engraveID) const {
  auto found = std::ranges::find_if(m_elementEngraveEntrys,
                                    [=](const Entry& entry) { return entry->EngraveID == engraveID; });
  return found == m_elementEngraveEntrys.end() ? nullptr : *found;
}
List<KeYinDataMgr::Slot> KeYinDataMgr::SlotsOf(const Entry& entry) {
  List<Slot> slots;
  for (int32_t i = 0; entry && i < entry->BattleCnt; ++i)
    slots.push_back(entry->BattleList[static_cast<size_t>(i)]);
  return slots;
}
List<int32_t> KeYinDataMgr::PlantsIn(const Entry& entry) {
  List<int32_t> plants;
  for (const Slot& slot : SlotsOf(entry)) {
    if (slot->PlantID > 0) plants.push_back(slot->PlantID);
  }
  return plants;
}
int32_t KeYinDataMgr::WaitsUntil(const Slot& slot) {
  return slot->PlantID > 0 ? 0 : slot->DownTime + KeYinTables().SlotCoolDown();
}

void KeYinDataMgr::AwaitSlot() {
  const int32_t now = TimeUtil::GetServerSeconds();
  int32_t next = 0;
  for (const Entry& entry : m_elementEngraveEntrys) {
    for (const Slot& slot : SlotsOf(entry)) {
      const int32_t until = WaitsUntil(slot);
      if (until > now && (next == 0 || until < next)) next = until;
    }
  }
  GameTimerMgr::Instance().DestroyTimer(m_waiting);
  if (next == 0) return;
  m_waiting = GameTimerMgr::Instance().CreateUnscaleOnceTimer(
      "KeYinDataMgr", static_cast<float>(next - now), GameTimerAction::Of<&KeYinDataMgr::OnSlotFree>(this));
}
void KeYinDataMgr::OnSlotFree() {
  AwaitSlot();
  GameEvent::Get<IElementEngraveUI>().OnElementEngraveDataUpdate();
}

// --- what can be done

bool KeYinDataMgr::CanUpLevel(int32_t engraveID) const {
  Entry entry = GetElementEngraveEntryByEngraveID(engraveID);
  if (!entry || !KeYinTables().GetNextLevelElementEngraveLevelCfg(engraveID, entry->Level)) return false;
  auto level = KeYinTables().GetElementEngraveLevelCfgByEngraveID(engraveID, entry->Level);
  return std::ranges::all_of(level->ConstItemList, [](const ResDef::ElementEngraveCostItemEntry& cost) {
    return ActorHelper::HasItems(cost.ItemID, cost.ItemCnt);
  });
}
bool KeYinDataMgr::HasPlantFor(int32_t engraveID) const {
  Entry entry = GetElementEngraveEntryByEngraveID(engraveID);
  auto engraving = KeYinTables().GetElementEngraveCfgByEngraveID(engraveID);
  if (!entry || !engraving || !CurPlayer()) return false;
  const auto element = static_cast<int32_t>(engraving->MagicType);
  return !CurPlayer()->PlantDataMgr->GetActivePlantDataExcludeIds(element, PlantsIn(entry)).empty();
}
bool KeYinDataMgr::CanEmbattle(int32_t engraveID) const {
  Entry entry = GetElementEngraveEntryByEngraveID(engraveID);
  if (!entry) return false;
  const int32_t now = TimeUtil::GetServerSeconds();
  const bool isFree = std::ranges::any_of(
      SlotsOf(entry), [=](const Slot& slot) { return slot->PlantID <= 0 && WaitsUntil(slot) <= now; });
  return isFree && HasPlantFor(engraveID);
}
bool KeYinDataMgr::NeedShowRedPoint() const {
  return std::ranges::any_of(m_elementEngraveEntrys, [this](const Entry& entry) {
    return CanUpLevel(entry->EngraveID) || CanEmbattle(entry->EngraveID);
  });
}

// --- the server

void KeYinNetMgr::Init() { RegCmdHandle<&KeYinNetMgr::NotifyElementEngraveData>(this); }
void KeYinNetMgr::NotifyElementEngraveData(const Ref<net::CSNotifyElementEngraveData>& data) {
  KeYinDataMgr::Instance().UpdateElementEngraveData(data);
  if (!CurPlayer()) return;
  CurPlayer()->PlantDataMgr->UpdatePlantAttrData();
  PetDataMgr::Instance().UpdatePetAttrData();
}

void KeYinNetMgr::BattleElementEngraveReq(int32_t slotId, int32_t engraveID, int32_t plantID) {
  SendBattle(slotId, engraveID, plantID, 1);
}
void KeYinNetMgr::ExitBattleElementEngraveReq(int32_t slotId, int32_t engraveID, int32_t plantID) {
  SendBattle(slotId, engraveID, plantID, 2);
}
void KeYinNetMgr::SendBattle(int32_t slotId, int32_t engraveID, int32_t plantID, uint8_t operate) {
  Request<net::CSElementEngraveBattleReq> request;
  request->SlotID = slotId;
  request->EngraveID = engraveID;
  request->PlantID = plantID;
  request->Operate = operate;
  request.Send<net::CSElementEngraveBattleRes>();
}
void KeYinNetMgr::ElementEngraveUpLevelReq(int32_t engraveID) {
  Request<net::CSElementEngraveUpLevelReq> request;
  request->EngraveID = engraveID;
  request.Send<net::CSElementEngraveUpLevelRes>();
}
void KeYinNetMgr::RefreshElementEngraveCDReq(int32_t slotId, int32_t engraveID) {
  Request<net::CSElementEngraveRefreshCDReq> request;
  request->EngraveID = engraveID;
  request->SlotID = slotId;
  request.Send<net::CSElementEngraveRefreshCDRes>();
}

// A plant may stand in the slots of several engravings, if the server lets it.
static void StrengthenPlant(const PlantData& plant, ActorAttrImpactMgr& impacts) {
  for (const KeYinDataMgr::Entry& entry : KeYinDataMgr::Instance().GetElementEngraveEntrys()) {
    if (!KeYinDataMgr::PlantsIn(entry).Contains(plant.PlantID)) continue;
    auto level = KeYinTables().GetElementEngraveLevelCfgByEngraveID(entry->EngraveID, entry->Level);
    if (level) impacts.AddAttrImpact(level->PlantAttrList);
  }
}

void InGame_game_engraving() {
  AddModule<KeYinNetMgr, KeYinDataMgr>();
  PlantAttrSources::Add(PlantAttrSource::Engraving, &StrengthenPlant);
  AddRedPoint(
      ResDef::FuncType::FUNC_TYPE_ELEMENT_ENGRAVE, [] { return KeYinDataMgr::Instance().NeedShowRedPoint(); },
      IElementEngraveUI_Event::OnElementEngraveDataUpdate, IActorLogicEvent_Event::OnMainPlayerBagDataChange,
      IPlantUI_Event::RefreshPlayerPlantData);
}
