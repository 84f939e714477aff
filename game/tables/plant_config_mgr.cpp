/*
 * Answers questions about plants: their rows, growth, costs, stars, unlocks and hybrids. Simple
 * questions go straight to an index in Tables, and narrower ones pass a plant's rows through
 * Filter or FirstRow. Filtered lists returned by reference live in Tables and are overwritten by
 * the next question that uses the same list, while those returned by value belong to the caller.
 * Answers that need a long walk, such as which hybrid two plants form, are remembered after the
 * first question, misses included. Because plain lookups also write to this shared state, calls
 * from several threads would need a lock around them.
 */
#include "game/tables/plant_config_mgr.h"

#include "base/number.h"
#include "config/rows/battle_item.h"
#include "config/rows/plant.h"
#include "config/rows/plant_display.h"
#include "config/rows/plant_growth.h"
#include "config/tables/res_dictionary.h"
#include "game/tables/battle_config_managers.h"
#include "game/tables/first_row.h"
#include "game/tables/level_rows.h"

using namespace ResDef;

// This and IsHybrid are separate tests, not opposites: a row with some other PlantType is neither.
bool IsNormal(const PlantConfig& row) { return row.PlantType == ToInt(BattlePlantType::PLANT_TYPE); }
bool IsHybrid(const PlantConfig& row) { return row.PlantType == ToInt(BattlePlantType::HYBRID_PLANT_TYPE); }

struct PlantConfigMgr::Tables {
  ResDictionary<int32_t, PlantConfig> Plants{&PlantConfig::PlantID};
  ResDictionary<int32_t, PlantViewConfig> Views{&PlantViewConfig::PlantID};
  ResDictionaryList<int32_t, PlantUpLevelConfig> Levels{&PlantUpLevelConfig::PlantID};
  ResDictionary<int32_t, PlantUpLvCostConfig> LevelCosts{&PlantUpLvCostConfig::Level};
  ResDictionary<int32_t, PlantLvUpMultiplyingConfig> Growths{&PlantLvUpMultiplyingConfig::Level};
  ResDictionary2<int32_t, int32_t, PlantUpStarConfig> Stars{&PlantUpStarConfig::PlantID, &PlantUpStarConfig::Star};
  // A second index over the rows of Stars. Members are initialized in order of declaration, so
  // Stars has to stay above it.
  ResDictionaryList<int32_t, PlantUpStarConfig> StarsOfPlant{Stars, &PlantUpStarConfig::PlantID};
  ResDictionary<uint32_t, StarQualityConfig> StarQualities{&StarQualityConfig::StarLevel};
  ResDictionaryList<int32_t, PlantUnlockConfig> Unlocks{&PlantUnlockConfig::PlantID};
  ResDictionaryList<int32_t, PlantHybridUpLevelConfig> HybridLevels{&PlantHybridUpLevelConfig::PlantID};
  ResDictionary<int32_t, PlantSlotConfig> Slots{&PlantSlotConfig::SlotID};
  ResDictionary<uint32_t, PlantFightPlanConfig> Plans{&PlantFightPlanConfig::FightPlanID};
  ResDictionary2<uint32_t, uint32_t, MergeLvIconConfig> MergeIcons{&MergeLvIconConfig::IconType,
                                                                   &MergeLvIconConfig::MergeLv};
  ResDictionary<int32_t, UpPoolAudioConfig> PoolSounds{&UpPoolAudioConfig::UpPoolID};

  // Answers that need a walk through a whole table.
  Dict<int32_t, int32_t> MaxMergeLv;
  // Holds false as well as true, so a plant that is no parent is also searched for only once.
  Dict<int32_t, bool> IsParent;
  Dict<uint64_t, Ptr<const PlantConfig>> HybridOf;  // two parents, the lower id first
  // Answers of the last question.
  RowList<PlantUnlockConfig> FoundUnlocks;
  // Kept apart from FoundUnlocks, so asking which levels unlock a hybrid doesn't overwrite a list
  // of one plant's unlocks.
  RowList<PlantUnlockConfig> FoundHybridUnlocks;
  RowList<PlantUpStarConfig> FoundStars;
};

namespace {
template <class T, class F>
const RowList<T>& Filter(RowList<T>& found, const RowList<T>& rows, F&& fits) {
  // Emptied first because the list is reused between questions. For the same reason rows must
  // never be the found list itself, or there would be nothing left to read.
  found.clear();
  for (Ptr<const T> row : rows) {
    if (fits(*row)) found.push_back(row);
  }
  return found;
}
template <class T, class F>
RowList<T> Filter(const RowList<T>& rows, F&& fits) {
  RowList<T> found;
  // Fills a local list through the overload above, so the result stays valid whatever is asked
  // next.
  Filter(found, rows, fits);
  return found;
}
}  // namespace

PlantConfigMgr::PlantConfigMgr() : m_tables(std::make_unique<Tables>()) {}
PlantConfigMgr::~PlantConfigMgr() = default;

// --- plants

Ptr<const PlantConfig> PlantConfigMgr::GetPlantConfig(int32_t id) {
  return m_tables->Plants.TryGetValue(id, true);
}
const RowList<PlantConfig>& PlantConfigMgr::GetAllPlantCfgList() { return m_tables->Plants.RawList(); }
RowList<PlantConfig> PlantConfigMgr::GetNotNeedPickItems() {
  return Filter(GetAllPlantCfgList(), [](auto& row) { return row.NotNeedPick == 1; });
}
Ptr<const PlantViewConfig> PlantConfigMgr::GetPlantViewConfig(int32_t id) {
  return m_tables->Views.TryGetValue(id, true);
}
std::string PlantConfigMgr::GetPlantViewIcon(int32_t id, int32_t mergeLv) {
  Ptr<const PlantViewConfig> view = GetPlantViewConfig(id);
  // Merge levels count from 1 while ViewInfo counts from 0, so level 3 reads index 2. The check on
  // both ends has to come before the subtraction.
  if (!view || mergeLv < 1 || mergeLv > view->ViewInfo.Count()) return {};
  return view->ViewInfo[static_cast<size_t>(mergeLv) - 1].MergeIcon;
}
float PlantConfigMgr::GetPlantWishPoolScale(int32_t id) {
  Ptr<const PlantViewConfig> view = GetPlantViewConfig(id);
  // Without a view row the scale is 1, which leaves a size unchanged.
  return view ? view->WishPoolScale : 1;
}

// --- levels

const RowList<PlantUpLevelConfig>& PlantConfigMgr::GetPlantUpLevelCfgsById(int32_t plantId) {
  return m_tables->Levels.Rows(plantId);
}
Ptr<const PlantUpLevelConfig> PlantConfigMgr::GetPlantUpLevelConfig(int32_t id, int32_t lv) {
  Ptr<const PlantUpLevelConfig> last;
  for (Ptr<const PlantUpLevelConfig> row : GetPlantUpLevelCfgsById(id)) {
    // Takes the last match rather than the highest, so the plant's rows must be in ascending order
    // of Level. With rows 1, 5 and 10, level 7 gives row 5, and a level below the first row gives
    // null.
    if (row->Level <= lv) last = row;
  }
  return last;
}

// Each level grows by its own row, but all by the factor of the last one.
List<ResAttrImpactData> PlantConfigMgr::GetPlantLvUpAttrConfig(int32_t plantID, int32_t plantLv) {
  List<ResAttrImpactData> impacts;
  int32_t level = 0;
  for (Ptr<const PlantUpLevelConfig> row : RowsOfLevels(GetPlantUpLevelCfgsById(plantID), plantLv)) {
    // Counts null entries too, so it has to come before the check: the number in the log is the
    // level that has no row, not the one asked about.
    ++level;
    if (!row) {
      VqLogger::Error("GetPlantLvUpAttrConfig failed, plantID: {0}, plantLv: {1}!", plantID, level);
      continue;
    }
    float growth = 0;
    // Passes plantLv, not the level of this row. If every row up to level 3 has the value 10 and
    // the ratio at level 3 is 1.5, the result is three entries of 15; they are not summed here. A
    // failed lookup leaves growth at 0, and the entries are added with a value of 0.
    GetPlantLvUpMultiplyingVal(row->GrowthRatioType, plantLv, growth);
    for (ResAttrImpactData impact : row->GrowImpactData) {
      if (impact.AddType == 0) continue;
      // Works on a copy, since the loop takes impact by value; a reference would scale the shared
      // table again on each call.
      impact.Value *= growth;
      impacts.push_back(impact);
    }
  }
  return impacts;
}
bool PlantConfigMgr::GetPlantLvUpMultiplyingVal(uint32_t type, int32_t level, float& growthRatioVal) {
  // Set before any check, so the caller has a defined 0 even if it ignores a false result.
  growthRatioVal = 0;
  Ptr<const PlantLvUpMultiplyingConfig> row = level > 0 ? m_tables->Growths.TryGetValue(level, true) : nullptr;
  // Type 1 is the first ratio. Type 0 is refused before type - 1 could wrap around, and a type
  // above the count before it could read past the end.
  if (!row || type == 0 || type > static_cast<uint32_t>(row->GrowthRatioVal.Count())) return false;
  growthRatioVal = row->GrowthRatioVal[type - 1];
  return true;
}
Ptr<const PlantUpLvCostConfig> PlantConfigMgr::GetUpLvCostConfigByLevel(int32_t level) {
  return m_tables->LevelCosts.TryGetValue(level, true);
}
// Sums the cost of deltaLvCnt steps starting at level: 3 steps from level 5 read rows 5, 6 and 7
// and lead to level 8. A level without a cost row adds nothing, and a count of 0 or less gives 0.
int32_t PlantConfigMgr::GetUpLvCostLvUpChipNum(int32_t level, int32_t deltaLvCnt) {
  int32_t sum = 0;
  for (int32_t i = 0; i < deltaLvCnt; ++i) {
    if (Ptr<const PlantUpLvCostConfig> cost = GetUpLvCostConfigByLevel(level + i)) sum += cost->LvUpChipNum;
  }
  return sum;
}
// The same walk as for chips, so a change to which levels are counted belongs in both.
int32_t PlantConfigMgr::GetUpLvCostLvUpBlueprintNum(int32_t level, int32_t deltaLvCnt) {
  int32_t sum = 0;
  for (int32_t i = 0; i < deltaLvCnt; ++i) {
    if (Ptr<const PlantUpLvCostConfig> cost = GetUpLvCostConfigByLevel(level + i)) sum += cost->LvUpBlueprintNum;
  }
  return sum;
}

// --- stars

Ptr<const PlantUpStarConfig> PlantConfigMgr::GetPlantUpStarConfig(int32_t id, int32_t star) {
  return m_tables->Stars.TryGetValue(id, star, true);
}
const RowList<PlantUpStarConfig>& PlantConfigMgr::GetPlantUpStarCfgsById(int32_t plantId) {
  return m_tables->StarsOfPlant.Rows(plantId);
}
RowList<PlantUpStarConfig> PlantConfigMgr::GetAllPlantUpStarConfig(int32_t id, int32_t star) {
  return Filter(GetPlantUpStarCfgsById(id), [&](auto& row) { return row.Star <= star; });
}
Ptr<const PlantUpStarConfig> PlantConfigMgr::GetCurCanUpStarCfg(int32_t plantId, int32_t start) {
  // A negative star is answered with null without asking the table.
  return start < 0 ? nullptr : GetPlantUpStarConfig(plantId, start);
}
const RowList<PlantUpStarConfig>& PlantConfigMgr::GetAllPlantUpStarCfgExtraAttr(int32_t plantId) {
  return Filter(m_tables->FoundStars, GetPlantUpStarCfgsById(plantId),
                [](auto& row) { return !row.ExtraAttrDesc.empty(); });
}
Ptr<const StarQualityConfig> PlantConfigMgr::GetStarQualityCfg(uint32_t starLevel) {
  return m_tables->StarQualities.TryGetValue(starLevel, true);
}

// --- what levels unlock

const RowList<PlantUnlockConfig>& PlantConfigMgr::GetAllUnlockAttrByLevel(int32_t plantId, int32_t plantlevel) {
  // A plantlevel of 0 or less gives an empty list, even if the table has rows at such levels. This
  // list, the build unlocks and the described attributes share FoundUnlocks, so copy one before
  // asking for another.
  return Filter(m_tables->FoundUnlocks, m_tables->Unlocks.Rows(plantId),
                [&](auto& row) { return plantlevel > 0 && row.Level <= plantlevel; });
}
const RowList<PlantUnlockConfig>& PlantConfigMgr::GetAllUnlockBuildIDFeats(int32_t plantId) {
  return Filter(m_tables->FoundUnlocks, m_tables->Unlocks.Rows(plantId), [](auto& row) {
    // Either kind of build is enough, but rows at level 0 or below don't count.
    return row.Level > 0 && (row.UnlockBuildID != 0 || row.UnlockPassiveBuildID != 0);
  });
}
const RowList<PlantUnlockConfig>& PlantConfigMgr::GetAllExtraAttrDescStrList(int32_t plantId) {
  return Filter(m_tables->FoundUnlocks, m_tables->Unlocks.Rows(plantId),
                [](auto& row) { return !row.ExtraAttrDesc.empty(); });
}
int32_t PlantConfigMgr::GetCanUnlockHybridPlantByNormalPlantID(int32_t plantId) {
  // Only the first such row is used; a plant whose rows unlock several hybrids reports just that
  // one.
  auto row = FirstRow(m_tables->Unlocks.Rows(plantId), [](auto& each) { return each.UnlockHybridPlantID != 0; });
  return row ? row->UnlockHybridPlantID : 0;
}
int32_t PlantConfigMgr::GetUnlockHybridPlantLv(int32_t plantId, int32_t hybridPlantID) {
  // Expects a nonzero hybridPlantID, as 0 stands for no hybrid and would match the rows that
  // unlock none.
  auto row = FirstRow(m_tables->Unlocks.Rows(plantId),
                      [&](auto& each) { return each.UnlockHybridPlantID == hybridPlantID; });
  return row ? row->Level : 0;
}
const RowList<PlantUnlockConfig>& PlantConfigMgr::GetPlantUnlockCfg(int32_t hybridPlantID) {
  // Asks in the other direction, from hybrid to plants, and therefore walks the rows of all
  // plants. The check for a positive id keeps 0 from matching each row that unlocks no hybrid.
  return Filter(m_tables->FoundHybridUnlocks, m_tables->Unlocks.RawList(),
                [&](auto& row) { return hybridPlantID > 0 && row.UnlockHybridPlantID == hybridPlantID; });
}

// --- hybrids

const RowList<PlantHybridUpLevelConfig>& PlantConfigMgr::GetHybridUpLevelConfigByPlantId(int32_t plantId) {
  return m_tables->HybridLevels.Rows(plantId);
}
Ptr<const PlantHybridUpLevelConfig> PlantConfigMgr::GetHybridUpLevelConfigByPlantId(int32_t plantId, int32_t lv) {
  // Needs a row for exactly this level, unlike GetPlantUpLevelConfig, which falls back to an
  // earlier one.
  return FirstRow(GetHybridUpLevelConfigByPlantId(plantId), [&](auto& row) { return row.Level == lv; });
}
int32_t PlantConfigMgr::GetHybridMaxUpLevelByPlantId(int32_t plantId) {
  // Starting from 0 makes a plant without hybrid levels answer 0, and taking the maximum makes the
  // order of rows irrelevant.
  int32_t most = 0;
  for (Ptr<const PlantHybridUpLevelConfig> row : GetHybridUpLevelConfigByPlantId(plantId)) {
    most = std::max(most, row->Level);
  }
  return most;
}
RowList<PlantHybridUpLevelConfig> PlantConfigMgr::GetAllHybridUpLevelConfigByPlantId(int32_t plantId, int32_t lv) {
  return Filter(GetHybridUpLevelConfigByPlantId(plantId), [&](auto& row) { return row.Level <= lv; });
}

Ptr<const PlantConfig> PlantConfigMgr::GetHybridPlantConfig(int32_t plantId1, int32_t plantId2) {
  // Packs both ids into one key, the lower in the upper half, so (5, 3) and (3, 5) share the entry
  // 3 * 2^32 + 5. The casts to 32 bits keep a negative id from spilling its sign into the other
  // half.
  uint64_t parents = uint64_t{static_cast<uint32_t>(std::min(plantId1, plantId2))} << 32 |
                     static_cast<uint32_t>(std::max(plantId1, plantId2));
  // Find tells "not asked yet" (no entry) from "asked, no hybrid" (an entry holding a null row),
  // so it is the entry that is tested, not the row.
  if (const Ptr<const PlantConfig>* known = m_tables->HybridOf.Find(parents)) return *known;
  auto isParent = [&](int32_t parent) { return parent == plantId1 || parent == plantId2; };
  return m_tables->HybridOf[parents] = FirstRow(GetAllPlantCfgList(), [&](auto& row) {
           const auto& formula = row.FormulaPlantID;
           // The test runs from the formula to the question: each parent in it must be one of the
           // two plants. A formula of 3 and 5 fits plants 5 and 3, but not 3 and 7, because 5 is
           // then left over.
           return IsHybrid(row) && std::all_of(formula.begin(), formula.end(), isParent);
         });
}
bool PlantConfigMgr::HasHybridPlantConfig(int32_t plantId) {
  // Tests whether an answer exists, not what it is; a stored false is returned here too.
  if (const bool* known = m_tables->IsParent.Find(plantId)) return *known;
  auto hybrid = FirstRow(GetAllPlantCfgList(), [&](auto& row) {
    const auto& parents = row.FormulaPlantID;
    return IsHybrid(row) && std::find(parents.begin(), parents.end(), plantId) != parents.end();
  });
  return m_tables->IsParent[plantId] = static_cast<bool>(hybrid);
}

// --- others

Ptr<const PlantSlotConfig> PlantConfigMgr::GetPlantSlotCfg(int32_t slot) {
  return m_tables->Slots.TryGetValue(slot);
}
Ptr<const PlantFightPlanConfig> PlantConfigMgr::GetPlantFightPlanConfig(uint32_t fightPlanID) {
  return m_tables->Plans.TryGetValue(fightPlanID, true);
}
const RowList<PlantFightPlanConfig>& PlantConfigMgr::GetPlantFightPlanConfigList() {
  return m_tables->Plans.RawList();
}
int32_t PlantConfigMgr::GetItemMaxMergeLv(int32_t itemId) {
  if (const int32_t* known = m_tables->MaxMergeLv.Find(itemId)) return *known;
  int32_t most = 0;
  for (Ptr<const BattlePlantMergeCfg> row : BattlePlantCfgMgr::Instance().GetBattleItemMergeCfgList(itemId)) {
    most = std::max(most, row->mergeLv);
  }
  // An item without merge rows is remembered as 0, so rows that appear after the first question
  // would not be noticed.
  return m_tables->MaxMergeLv[itemId] = most;
}
Ptr<const MergeLvIconConfig> PlantConfigMgr::GetMergeLvIcon(uint32_t iconType, uint32_t mergeLv) {
  // Merge level 0 has no icon, so the table isn't asked.
  return mergeLv == 0 ? nullptr : m_tables->MergeIcons.TryGetValue(iconType, mergeLv);
}
const RowList<MergeLvIconConfig>& PlantConfigMgr::GetMergeLvIconConfigs() {
  return m_tables->MergeIcons.RawList();
}
Ptr<const UpPoolAudioConfig> PlantConfigMgr::GetUpPoolAudioConfigByPoolID(int32_t poolID) {
  return m_tables->PoolSounds.TryGetValue(poolID);
}
