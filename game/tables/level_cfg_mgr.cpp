/*
 * Answers lookups of chapters, levels, waves and maps from tables that are indexed by the keys the
 * callers have. Single rows come back as pointers that can be none. Lists straight from an index
 * are handed out by reference, while those narrowed by difficulty or group are built anew at each
 * call. The narrower queries rest on the wider ones: type first, then difficulty, then group.
 */
#include "game/tables/level_cfg_mgr.h"

#include "base/number.h"
#include "base/text.h"
#include "game/tables/first_row.h"

using namespace ResDef;

// m_byType and m_byChallenge are built from m_chapters, so the class has to declare m_chapters
// before them: members are constructed in the order of declaration, not of this list. The key of
// m_gamePlayBattles packs type and challenge into 64 bits, and GetGamePlayBattleConfg has to pack
// them in the same order.
LevelCfgMgr::LevelCfgMgr()
    : m_chapters(&ChapterConfig::ChapterID),
      m_byType(m_chapters, &ChapterConfig::ChapterType),
      m_byChallenge(m_chapters, &ChapterConfig::ChallengeID),
      m_previews(&ChapterPreviewConfig::ChapterID),
      m_mechanics(&ChapterMechanicsConfig::ChapterMcDescID),
      m_boxes(&ChapterBoxConfig::ChapterID),
      m_strengthenWays(&StrengthenWaysConfig::SortID),
      m_levels(&LevelBaseConfig::ChapterID),
      m_levelEvents(&LevelEventConfig::LevelEventID),
      m_waves(&LevelWaveConfig::LevelID),
      m_maps(&LevelMapConfig::MapID),
      m_paths(&MonsterPathConfig::ID),
      m_gridStates(&MapGridStateConfig::StateID),
      m_eliteRecycle(&EliteRecycleConfig::ItemType),
      m_gamePlayBattles([](auto& row) { return ResBinUtil::Make64Key(row.ChapterType, row.ChallengeID); }) {}

Ptr<const ChapterConfig> LevelCfgMgr::GetChapterCfg(int32_t chapterId) {
  return m_chapters.TryGetValue(chapterId);
}
Ptr<const ChapterMechanicsConfig> LevelCfgMgr::GetChapterMechanicsCfg(int32_t id) {
  return m_mechanics.TryGetValue(id);
}
Ptr<const LevelMapConfig> LevelCfgMgr::GetMapCfg(uint32_t mapId) { return m_maps.TryGetValue(mapId); }
Ptr<const MonsterPathConfig> LevelCfgMgr::GetMonsterPathConfig(uint32_t id) { return m_paths.TryGetValue(id); }
// The argument true keeps a missing row out of the log.
Ptr<const ChapterPreviewConfig> LevelCfgMgr::GetChapterPreviewConfig(int32_t chapterId) {
  return m_previews.TryGetValue(chapterId, true);
}
Ptr<const MapGridStateConfig> LevelCfgMgr::GetMapGridStateConfig(uint32_t stateId) {
  return m_gridStates.TryGetValue(stateId, true);
}

const RowList<LevelBaseConfig>& LevelCfgMgr::GetLevelCfgs(int32_t chapterId) { return m_levels.Rows(chapterId); }
const RowList<LevelWaveConfig>& LevelCfgMgr::GetLevelWaves(uint32_t levelId) {
  return m_waves.TryGetValue(levelId)->Rows(levelId);
}
const RowList<ChapterBoxConfig>& LevelCfgMgr::GetChapterBoxCfg(int32_t chapterId) {
  return m_boxes.Rows(chapterId);
}
const RowList<StrengthenWaysConfig>& LevelCfgMgr::GetAllStrengthenWaysCfgs() { return m_strengthenWays.RawList(); }

const LevelCfgMgr::Chapters& LevelCfgMgr::GetAllChapterConfig() { return m_chapters.RawList(); }
const LevelCfgMgr::Chapters& LevelCfgMgr::GetChapterCfgListByChallengeID(int32_t id) {
  return m_byChallenge.Rows(id);
}
const LevelCfgMgr::Chapters& LevelCfgMgr::GetChapterCfgsByChapterType(int32_t type) { return m_byType.Rows(type); }

List<int32_t> LevelCfgMgr::GetAllChapterNum(int32_t chapterType) {
  List<int32_t> numbers;
  for (Ptr<const ChapterConfig> row : GetChapterCfgsByChapterType(chapterType)) numbers.push_back(row->ChapterNum);
  return numbers;
}
// Has one entry per chapter, not per group: three chapters of group 5 give 5, 5, 5.
List<int32_t> LevelCfgMgr::GetAllChapterGroupNum(int32_t chapterType) {
  List<int32_t> groups;
  for (Ptr<const ChapterConfig> row : GetChapterCfgsByChapterType(chapterType)) {
    groups.push_back(row->ChapterGroupID);
  }
  return groups;
}

Ptr<const GamePlayBattleConfig> LevelCfgMgr::GetGamePlayBattleConfg(int32_t chapterType, int32_t challengeID) {
  return m_gamePlayBattles.TryGetValue(ResBinUtil::Make64Key(chapterType, challengeID));
}

// m_levels is keyed by chapter, so a level id alone means a scan of the whole table. The overload
// with chapter and stage searches the rows of one chapter.
Ptr<const LevelBaseConfig> LevelCfgMgr::GetLevelBaseCfg(uint32_t levelId) {
  return FirstRow(m_levels.RawList(), [&](const auto& row) { return row.LevelID == levelId; });
}
Ptr<const LevelBaseConfig> LevelCfgMgr::GetLevelBaseCfg(int32_t chapterId, int32_t stage) {
  return FirstRow(GetLevelCfgs(chapterId), [&](const auto& row) { return row.Stage == stage; });
}
Ptr<const LevelBaseConfig> LevelCfgMgr::GetLevelBaseCfg(int32_t chapterId) {
  const RowList<LevelBaseConfig>& levels = GetLevelCfgs(chapterId);
  return levels.empty() ? nullptr : levels[0];
}
Ptr<const LevelEventConfig> LevelCfgMgr::GetLevelEventCfg(uint32_t eventId, uint8_t type) {
  return FirstRow(m_levelEvents.Rows(eventId), [&](const auto& row) { return row.EventType == type; });
}
Ptr<const EliteRecycleConfig> LevelCfgMgr::GetEliteRecycleCfg(uint8_t itemType, int32_t mergeLv) {
  const RowList<EliteRecycleConfig>& rows = m_eliteRecycle.Rows(itemType);
  const auto row = FirstRow(rows, [&](const auto& each) { return each.MergeLv == mergeLv; });
  // Groups as (row || rows.empty()) ? row : rows[0]. With rows for merge levels 1 and 2 in that
  // order, level 5 gets the row of 1. A type without rows gives none, and rows[0] is not read
  // then.
  return row || rows.empty() ? row : rows[0];
}

LevelCfgMgr::Chapters LevelCfgMgr::GetChapterCfgsByChapterType(int32_t type, int32_t difficult) {
  Chapters found;
  for (Ptr<const ChapterConfig> row : GetChapterCfgsByChapterType(type)) {
    if (row->Difficult == difficult) found.push_back(row);
  }
  return found;
}

LevelCfgMgr::Chapters LevelCfgMgr::GetChapterCfgsByChapterGroupId(int32_t type, int32_t difficult,
                                                                  int32_t groupId) {
  Chapters found = GetChapterCfgsByChapterType(type, difficult);
  // The list is this call's own copy, so erasing leaves the index untouched.
  std::erase_if(found, [&](Ptr<const ChapterConfig> row) { return row->ChapterGroupID != groupId; });
  return found;
}

// A group that comes again after another one counts as a new one, and chapters before the first group are left
// out.
List<LevelCfgMgr::Chapters> LevelCfgMgr::GetDiffcultAllChapterGroupCfgs(int32_t difficult, int32_t type) {
  List<Chapters> groups;
  Chapters current;
  int32_t groupId = 0;
  for (Ptr<const ChapterConfig> row : GetAllChapterConfig()) {
    // The group is compared before the filter below, so a chapter of another type or difficulty
    // ends a group too. If the groups run 1, 1, 2, 1 and just those of group 1 match, the result
    // is a list of two chapters and a list of one.
    if (row->ChapterGroupID != groupId) {
      // 0 stands for no group yet, so what was collected under it is dropped once the next group
      // starts. A group without matching chapters adds no empty list.
      if (groupId != 0 && !current.empty()) groups.push_back(current);
      current.clear();
      groupId = row->ChapterGroupID;
    }
    if (row->Difficult == difficult && row->ChapterType == type) current.push_back(row);
  }
  // No later row closes the last group, so it is added here.
  if (!current.empty()) groups.push_back(current);
  return groups;
}

int32_t LevelCfgMgr::GetChapterType(int32_t chapterId) {
  const Ptr<const ChapterConfig> chapter = GetChapterCfg(chapterId);
  return chapter ? chapter->ChapterType : ToInt(ChapterType::CHAPTER_TYPE_NORMAL);
}

// Takes the id of a chapter, not a type. An unknown chapter counts as normal through
// GetChapterType and so gets 1.
int32_t LevelCfgMgr::GetFightPlanByChapterType(int32_t chapterId) {
  switch (static_cast<ChapterType>(GetChapterType(chapterId))) {
    case ChapterType::CHAPTER_TYPE_REPLICA: return 3;
    case ChapterType::CHAPTER_TYPE_WORLD_BOSS: return 2;
    case ChapterType::CHAPTER_TYPE_THREE_STAR: return 10;
    case ChapterType::CHAPTER_TYPE_CROSS_WORLD_BOSS: return 11;
    default: return 1;
  }
}

List<LevelCfgMgr::PreviewAttrData> LevelCfgMgr::GetChapterPreviewAttrList(int32_t chapterId) {
  constexpr int32_t kPhysical = 61, kPoison = 62, kWater = 63, kFire = 64, kThunder = 66;
  const Ptr<const ChapterPreviewConfig> preview = GetChapterPreviewConfig(chapterId);
  if (!preview) return {};
  List<PreviewAttrData> shown = {{kPhysical, preview->PhysicalInjuries},
                                 {kWater, preview->WaterInjuries},
                                 {kFire, preview->FireInjuries},
                                 {kThunder, preview->ElectricityInjuries},
                                 {kPoison, preview->PoisonInjuries}};
  // Keeps the order above, which is not that of the numbers. With 0.5 for water and 0 for the
  // rest, {63, 0.5} alone is left.
  std::erase_if(shown, [](const PreviewAttrData& each) { return each.Value == 0; });
  return shown;
}

// Those of the first zone that has any.
List<int32_t> LevelCfgMgr::GetChapterUnlockIdx(uint32_t mapId) {
  List<int32_t> cells;
  const Ptr<const LevelMapConfig> map = GetMapCfg(mapId);
  if (!map) return cells;
  for (const BattleZoneInfo& zone : map->BattleZoneInfos) {
    if (zone.InitUnlockGridIdxs.empty()) continue;
    // A part that is no number is skipped: "3|x|12" gives 3 and 12.
    for (std::string_view part : Split(zone.InitUnlockGridIdxs, '|')) {
      int32_t cell = 0;
      if (ParseNumber(part, cell)) cells.push_back(cell);
    }
    // The first zone with a text ends the search, even if none of its parts was a number.
    break;
  }
  return cells;
}
