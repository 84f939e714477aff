// Which of a player's plants fight in which kind of battle.
#include "game/event/IPlantUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/chapter_box.h"
#include "proto/hero.h"
#include "proto/plant.h"
#include "proto/role.h"

PlantFightPlanData::PlantFightPlanData(const net::CSFightPlanEntry& entry)
    : Plan(entry.Plan), CurTeamPlanFightVal(entry.FightVal) {
  // Keeps the order of the message, which is the order of the slots.
  for (const auto& each : Entries(entry.PlantList, entry.PlantCnt)) PlantIDList.push_back(each->PlantID);
}
PlantFightPlanData::PlantFightPlanData(const net::CSShowPlantData& data) {
  // Plan and the team's fight value keep their default 0 here; 0 is also the key under which the
  // manager stores such a plan.
  for (const auto& entry : Entries(data.FightPlanList, data.FightPlanNum)) {
    PlantIDList.push_back(static_cast<int32_t>(entry->PlantID));
  }
}

void PlantDataMgr::UpdateFightPlanData(const Ref<net::CSNotifyFightPlanData>& data) {
  UnlockSlotCnt = data->UnlockSlotCnt;
  for (const auto& entry : Entries(data->FightPlanList, data->FightPlanNum)) {
    // Replaces the whole plan, so a plant missing from the new entry no longer fights there. Plans
    // that the message doesn't name keep their data. With several entries the last one becomes the
    // current plan: entries for 1 and 3 leave 3.
    m_dicPlanData[entry->Plan] = MakeRef<PlantFightPlanData>(*entry);
    m_curFightPlan = entry->Plan;
  }
  GameEvent::Get<IPlantUI>().RefreshFightPlantData();
}

// Of another player only the plants that fight are known.
void PlantDataMgr::UpdateFightPlanData(const Ref<net::CSShowPlantData>& data) {
  UnlockSlotCnt = data->UnlockSlotCnt;
  // With no fighting plants the slot count is still taken over, but the plans and the plants stay
  // as they were.
  if (data->FightPlanNum == 0) return;
  m_dicPlanData[0] = MakeRef<PlantFightPlanData>(*data);
  m_curFightPlan = 0;
  // Fills the dictionary from the tables first. If that happened later, at somebody's first ask,
  // it would overwrite the plants put in below.
  All();
  for (const auto& entry : Entries(data->FightPlanList, data->FightPlanNum)) {
    auto id = static_cast<int32_t>(entry->PlantID);
    Ptr<const ResDef::PlantConfig> row = PlantTables().GetPlantConfig(id);
    if (!row) continue;
    // The replaced plant may still be held elsewhere, and the destructor clears the pointer only
    // in plants that are in the dictionary by then.
    if (Plant before = m_dicPlantData.Get(id)) before->m_curDataMgr = nullptr;
    Plant& plant = m_dicPlantData[id] = MakeRef<PlantData>(row, this);
    plant->IsActive = true;
    plant->PlantLevel = static_cast<int32_t>(entry->Lv);
    plant->PlantStar = static_cast<int32_t>(entry->StarLv);
    plant->ViewStarCount = ActorHelper::GetPlantStarViewCount(entry->StarLv);
  }
  m_known.Clear();
}

void PlantDataMgr::ChangeFightPlan(uint32_t fightPlan) {
  auto plan = static_cast<uint8_t>(fightPlan);
  // Checked after the narrowing to eight bits, so 256 counts as 0 and is ignored too. The plan
  // needn't have data yet; those who ask for the current one must expect none.
  if (plan != 0) m_curFightPlan = plan;
}
Ref<PlantFightPlanData> PlantDataMgr::GetFightPlanData(uint32_t fightPlan) const {
  return m_dicPlanData.Get(static_cast<uint8_t>(fightPlan));
}
bool PlantDataMgr::CheckPlantIsInCurFightPlan(int32_t plantId) const {
  Ref<PlantFightPlanData> plan = GetCurFightPlanData();
  return plan && plan->PlantIDList.Contains(plantId);
}
List<int32_t> PlantDataMgr::GetFightPlanDataIdList() const {
  List<int32_t> ids;
  Ref<PlantFightPlanData> plan = GetCurFightPlanData();
  if (!plan || !CurPlayer()) return ids;
  // Walks the sorted plants and not PlantIDList, because the result is to be in the usual order
  // and not by slot. Plants that the player doesn't own are let through here, since the plan
  // decides.
  for (const Plant& plant : GetPlanDatasByMagicType(net::PlantType::PLANT_TYPE_NORMAL, 0, false)) {
    // The first test asks the manager of the player who is logged in, the second the plan of this
    // manager; a plant must be in both.
    if (plant->CheckIsInFightPlan() && plan->PlantIDList.Contains(plant->PlantID)) ids.push_back(plant->PlantID);
  }
  return ids;
}
// Asked of the plan for usual chapters, whichever plan a window has shown last.
bool PlantDataMgr::IsShowCanEmbattlePlantRedPoint() const {
  Ref<PlantFightPlanData> plan = GetFightPlanData(1);
  // A free slot alone is not enough, there must also be a plant to put in it. With 5 slots, 3
  // plants in the plan and 4 owned ones that may be shown, the point appears; with 3 owned ones it
  // doesn't.
  if (!plan || plan->PlantIDList.Count() >= UnlockSlotCnt) return false;
  return plan->PlantIDList.Count() < GetActivePlantData(net::PlantType::PLANT_TYPE_NORMAL, 0).Count();
}

void PlantDataMgr::UpdateSyncFightPlanData(const Ref<net::CSNotifySyncFightPlanData>& data) {
  m_SyncFightPlanDataList = Entries(data->SyncFightPlanList, data->SyncFightPlanNum);
}
Ref<net::CSGSFirstPassChapterEntry> PlantDataMgr::GetFirstPassChapterPlanData(int32_t chapterID) const {
  // The loop condition also covers the time before any line-ups have arrived: nothing is read then
  // and the result is none.
  for (int32_t i = 0; m_firstPassPlanData && i < m_firstPassPlanData->ChapterCnt; ++i) {
    if (m_firstPassPlanData->ChapterList[i]->ChapterID == chapterID) return m_firstPassPlanData->ChapterList[i];
  }
  return nullptr;
}
