/*
 * Holds the server's numbers on the growth of the player's farm and derives from them what the UI
 * offers: red points, tasks to claim, and seeds to show, sow or process. The update methods
 * overwrite the stored state as notifies arrive. The queries cache nothing and combine that state
 * with the config tables and the player's items at each call. Seed rules go through SeedsWhere for
 * what is listed and CheckSeedIsUnlock for what is unlocked, and these two are independent: a
 * listed seed may still be locked.
 */
#include "game/farm/farm_growth.h"

#include "base/format.h"
#include "base/number.h"
#include "config/rows/farm.h"
#include "config/rows/home_farm.h"
#include "config/rows/plant.h"
#include "game/event/IHomeUI.h"
#include "game/event/game_event.h"
#include "game/farm/farm_rules.h"
#include "game/net/entries.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/tables/home_config_mgr.h"
#include "game/tables/level_cfg_mgr.h"
#include "game/tables/plant_config_mgr.h"
#include "proto/farm_notify.h"

// --- Level and prosperity

void FarmGrowth::UpdateGrowth(const net::CSPlayerFarmDataNotify& notify, bool isFirst) {
  // Both flags compare with the old values, so they must be set before the fields below are
  // overwritten. The first notify never counts as a change, or the step from the initial 0 would
  // look like a new level. If the level goes from 3 to 4 and the next notify repeats 4,
  // LevelChange stays true, while ExpChange is worked out anew.
  LevelChange = !isFirst && (LevelChange || notify.FarmLevel != FarmLevel);
  ExpChange = !isFirst && notify.FarmExp != FarmExp;
  FarmLevel = notify.FarmLevel;
  FarmExp = notify.FarmExp;
  GodStatueLevel = notify.GodStatueLevel;
  // Compared before the two values are stored, while the event goes out after, so that listeners
  // read the new ones.
  const bool isSame = notify.ProsperousVal == ProsperousVal && notify.ProsperousLevel == ProsperousLevel;
  ProsperousVal = notify.ProsperousVal;
  ProsperousLevel = notify.ProsperousLevel;
  if (!isSame) GameEvent::Get<IHomeUI>().OnBoomDegreeDataChange();
}
// True when the value reached is enough for a higher level than the activated one, such as 5 by
// the table with 4 activated.
bool FarmGrowth::CheckHasCanActiveBoomDegreeLevel() const {
  return ProsperousLevel < HomeTables().GetLevelByProsperousVal(ProsperousVal);
}

bool FarmGrowth::HasGodStatueRedPoint() const {
  HomeConfigMgr& tables = HomeTables();
  if (GodStatueLevel >= tables.GetHomeGodStatueMaxLevel()) return false;
  // The row of the current level holds the cost of leaving it. Without a row there is no red
  // point.
  const auto level = tables.GetHomeGodStatueUpLevelCfg(GodStatueLevel);
  return level && ActorHelper::HasItems(level->CostItemID, level->CostItemNum) &&
         ActorHelper::HasMoney(level->CostCurrencyType, level->CostCurrencyCnt);
}

// --- Tasks

void FarmGrowth::UpdateTasks(const net::CSPlayerFarmDataNotify& notify) {
  // The notify carries the whole list of the day, so a task that is missing from it is gone.
  m_farmTaskDict.Clear();
  for (const auto& task : Entries(notify.DailyTaskList, notify.DailyTaskCnt)) m_farmTaskDict[task->TaskID] = task;
  m_isTaskProgressAward = notify.IsTaskProgressAward != 0;
}
// Both flags must match: (true, false) counts finished tasks whose award still waits, and (true,
// true) those already claimed.
int32_t FarmGrowth::CustomConditionTaskCnt(bool isFinish, bool isAward) const {
  return static_cast<int32_t>(std::ranges::count_if(m_farmTaskDict, [=](const auto& each) {
    return (each.Value->TaskIsFinish != 0) == isFinish && (each.Value->TaskIsAward != 0) == isAward;
  }));
}
bool FarmGrowth::HashTaskRedPoint() const {
  using enum ResDef::HomeConstantType;
  if (CustomConditionTaskCnt(true, false) > 0) return true;
  // No finished task is unclaimed at this point, so the claimed ones are all the finished ones. If
  // the constant is 5, the red point shows from the fifth claimed task until the progress award is
  // taken.
  return !m_isTaskProgressAward &&
         static_cast<float>(CustomConditionTaskCnt(true, true)) >= FarmConstant(FARM_PARAM_TYPE_TASK_PROGRESS_CNT);
}

// --- Privileges

void FarmGrowth::UpdateFarmPrivilegeData(const Ref<net::CSFarmPrivilegeDataNotify>& notify) {
  // Replaces the earlier list as a whole; nothing is merged.
  m_privilegeEntrys = Entries(notify->PrivilegeList, notify->PrivilegeNum);
}
List<Ref<net::CSFarmPrivilegeEntry>> FarmGrowth::GetCurPrivilegeByType(int32_t type) const {
  List<Ref<net::CSFarmPrivilegeEntry>> ofType;
  std::ranges::copy_if(m_privilegeEntrys, std::back_inserter(ofType),
                       [type](const auto& entry) { return entry->PrivilegeType == type; });
  return ofType;
}

// --- Seeds

template <class F>
static RowList<ResDef::FarmSeedConfig> SeedsWhere(F isWanted) {
  // Keeps the order of the table.
  RowList<ResDef::FarmSeedConfig> seeds;
  for (const auto& seed : HomeTables().GetSeedList()) {
    if (isWanted(*seed)) seeds.push_back(seed);
  }
  return seeds;
}
RowList<ResDef::FarmSeedConfig> FarmGrowth::GetAllHomeFarmSeedConfig() const {
  using enum ResDef::FarmSeedShowType;
  // One show type is listed in any case, the other only while the player owns at least one of the
  // item. Seeds with any other value stay hidden.
  return SeedsWhere([](const auto& seed) {
    return seed.ShowType == ToInt(FARM_SEED_TYPE_SHOW) ||
           (seed.ShowType == ToInt(FARM_SEED_TYPE_GET_SHOW) && ActorHelper::HasItems(seed.ItemID, 1));
  });
}
RowList<ResDef::FarmSeedConfig> FarmGrowth::GetAllSeedProcessingConfig() const {
  return SeedsWhere([](const auto& seed) {
    // ProcessingType decides whether the seed belongs in the workshop at all. Only then does it
    // matter whether it is shown to everybody or just to those who own one.
    return seed.ProcessingType == 1 && (seed.ProcessingShowType == 1 || ActorHelper::HasItems(seed.ItemID, 1));
  });
}

// Past the first return the result is false in any case; the chapter's row only serves to name it
// in the tip, such as \"2-5\" for group 2 and number 5. Without a row there is no tip.
static bool IsChapterReached(int32_t chapterId, bool showTip) {
  using enum ResDef::LevelDifficultType;
  using enum ResDef::ChapterType;
  if (ActorHelper::GetCurUnlockChapterID(DifficultNormal, CHAPTER_TYPE_NORMAL, 0) >= chapterId) return true;
  const auto chapter = LevelTables().GetChapterCfg(chapterId);
  return chapter && !Because(showTip, 21006059, Format("{0}-{1}", chapter->ChapterGroupID, chapter->ChapterNum));
}
// With no current player the plant is null and the level counts as not reached. As above, a
// missing row only costs the tip.
static bool HasPlantOfLevel(int32_t plantId, int32_t level, bool showTip) {
  const auto plant = CurPlayer() ? CurPlayer()->PlantDataMgr->GetPlantData(plantId) : nullptr;
  if (plant && plant->PlantLevel >= level) return true;
  const auto row = PlantTables().GetPlantConfig(plantId);
  return row && !Because(showTip, 21007035, row->Name, level);
}
bool FarmGrowth::CheckSeedIsUnlock(const ResDef::FarmSeedConfig& seed, bool showTip) const {
  using enum ResDef::FarmSeedUnlockType;
  // What the first parameter means depends on the unlock type: a level of the player or the farm,
  // a chapter or a plant. Only the plant type reads the second one, as the plant's level.
  const int32_t needed = seed.UnlockParam[0];
  switch (static_cast<ResDef::FarmSeedUnlockType>(seed.FarmSeedUnlockType)) {
    case CROP_UNLOCK_TYPE_LEVEL: {
      const int32_t level = CurPlayer() ? static_cast<int32_t>(CurPlayer()->Level()) : 0;
      return level >= needed || !Because(showTip, 21007034, needed);
    }
    case CROP_UNLOCK_TYPE_CHAPTER: return IsChapterReached(needed, showTip);
    case CROP_UNLOCK_TYPE_PLANT_LV: return HasPlantOfLevel(needed, seed.UnlockParam[1], showTip);
    case CROP_UNLOCK_TYPE_HOME_LV: return FarmLevel >= needed || !Because(showTip, 21007036, needed);
  }
  // A type that isn't listed above sets no condition, so the seed counts as unlocked.
  return true;
}

// --- The workshop

void FarmGrowth::OnNotifySeedProcessingData(const Ref<net::CSFarmFactoryDataNotify>& notify) {
  RemainGoal = notify->FactoryScore;
  m_farmSeedUnLockList = Entries(notify->SeedTuJianList, notify->SeedTuJianNum);
  m_farmCanGetSeedIDList = Entries(notify->GetSeedList, notify->GetSeedNum);
  // A claimed seed may still be among those to get. With 1 and 2 claimed and 2 and 3 to get, only
  // 3 remains to claim. Both lists must be filled before this step.
  std::erase_if(m_farmCanGetSeedIDList, [this](int32_t seed) { return m_farmSeedUnLockList.Contains(seed); });
  GameEvent::Get<IHomeUI>().OnUpdateSeedProcessData();
}

// Resets every member to its initial value in the header, the change flags included.
void FarmGrowth::ForgetGrowth() { *this = {}; }
