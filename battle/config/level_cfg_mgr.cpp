/*
 * Reads the tables of chapters, levels, maps and paths, checks the references between them and
 * answers look-ups. Waves come either from one table for all levels, read at once, or from a file
 * for each level, read on the first request. Both ways go through the same check of monsters and
 * paths. Look-ups of a single number answer 0 when the row is missing.
 */
#include "battle/config/level_cfg_mgr.h"

#include "base/text.h"
#include "battle/config/config_set.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/config/reference_check.h"

namespace BattleCore {

// `all` is only stored, since the set is still being built here. The reader is copied because
// LoadWaves needs it later.
LevelCfgMgr::LevelCfgMgr(const TableReader& reader, const ConfigSet& all) : m_reader(reader), m_all(all) {
  m_dictLevelBaseCfg.Init(reader, &LevelBaseConfig::LevelID);
  m_dictChapterCfg.Init(reader, &ChapterConfig::ChapterID);
  m_allLevelWaves.Init(reader, &LevelWaveConfig::LevelID);
  m_dictLevelMapCfg.Init(reader, &LevelMapConfig::MapID);
  m_dictMonsterPathCfg.Init(reader, &MonsterPathConfig::ID);
  m_eliteChallengeCfgDic.Init(reader, &EliteChallengeConfig::ChapterID);
  m_eliteRecycleCfgDicList.Init(reader, &EliteRecycleConfig::ItemType);
  // Two numbers form one key. GetGamePlayBattleConfg must combine them in the same order, type
  // first.
  m_gamePlayBattleCfgDic.Init(
      reader, [](const GamePlayBattleConfig& row) { return Make64Key(row.ChapterType, row.ChallengeID); });
  m_pvpParamCfgDic.Init(reader, &PvpDuelParamConfig::FuncID);
  m_teamHellHpRatioCfgDic.Init(reader, &TeamHellHpRatioConfig::Wave);
}

namespace {

void CheckWaves(ReferenceCheck& check, const std::vector<LevelWaveConfig>& rows, const ConfigSet& all) {
  check.Check(rows, &LevelWaveConfig::MonsterID, "MonsterCfg",
              [&](uint32_t id) { return all.Monster.GetMonsterCfg(id); });
  check.Check(rows, &LevelWaveConfig::PathID, "MonsterPathConfig",
              [&](uint32_t id) { return all.Level.GetMonsterPathConfig(id); });
}

}  // namespace

// Needs the finished set, because monsters are found through m_all.
void LevelCfgMgr::Check(ReferenceCheck& check) const {
  check.Check(m_dictLevelBaseCfg.RawList(), &LevelBaseConfig::ChapterID, "ChapterConfig",
              [&](uint32_t id) { return GetChapterCfg(static_cast<int32_t>(id)); });
  check.Check(m_dictChapterCfg.RawList(), &ChapterConfig::MapID, "LevelMapConfig",
              [&](uint32_t id) { return GetMapCfg(id); });
  auto findPath = [&](uint32_t id) { return GetMonsterPathConfig(id); };
  check.Check(m_dictLevelMapCfg.RawList(), &LevelMapConfig::PathList, "MonsterPathConfig", findPath);
  // Paths name other paths of the same table, so these checks can only run after all of it is
  // read.
  check.Check(m_dictMonsterPathCfg.RawList(), &MonsterPathConfig::NextID, "MonsterPathConfig", findPath);
  check.Check(m_dictMonsterPathCfg.RawList(), &MonsterPathConfig::PrevID, "MonsterPathConfig", findPath);
  check.Check(m_dictMonsterPathCfg.RawList(), &MonsterPathConfig::TeamBackupPathId, "MonsterPathConfig", findPath);
  // Checks nothing when each level has its own file, as the list is empty then. LoadWaves checks
  // those rows.
  CheckWaves(check, m_allLevelWaves.RawList(), m_all);
}

const RowList<LevelWaveConfig>& LevelCfgMgr::GetLevelWaves(uint32_t levelID) const {
  // A single row in the common table is enough to use it for all levels, and the separate files
  // are then never read.
  if (!m_allLevelWaves.RawList().empty()) return m_allLevelWaves.Get(levelID);
  return m_levelWaves.Get(levelID, [&](Waves& waves) { LoadWaves(levelID, waves); }).list;
}

void LevelCfgMgr::LoadWaves(uint32_t levelID, Waves& waves) const {
  m_reader.Read(Format("LevelWaveConfig/LevelWaveConfig{0}", levelID), waves.rows);
  ReferenceCheck check;
  CheckWaves(check, waves.rows, m_all);
  const std::string missing = check.Faults();
  // May throw, and the error then reaches whoever asked for the waves, in the middle of a battle's
  // start.
  if (!missing.empty()) m_reader.TellFault(missing);
  for (const LevelWaveConfig& row : waves.rows) {
    // The list points into waves.rows, so the rows must be complete before this loop and must not
    // be moved or added to afterwards. Rows of other levels in the file are left out.
    if (row.LevelID == levelID) waves.list.Add(&row);
  }
}

const EliteRecycleConfig* LevelCfgMgr::GetEliteRecycleCfg(BattleItemType itemType, int32_t mergeLv) const {
  const RowList<EliteRecycleConfig>& rows = m_eliteRecycleCfgDicList.Get(itemType);
  for (const EliteRecycleConfig* row : rows) {
    if (row->MergeLv == mergeLv) return row;
  }
  // With rows for merge levels 1 and 2, a request for 9 gets the row for 1.
  return rows.Empty() ? nullptr : rows[0];
}

List<int32_t> LevelCfgMgr::GetChapterUnlockIdx(const ChapterConfig* chapter) const {
  List<int32_t> cells;
  const LevelMapConfig* map = chapter ? GetMapCfg(chapter->MapID) : nullptr;
  if (!map) return cells;
  for (const BattleZoneInfo& zone : map->BattleZoneInfos) {
    if (zone.InitUnlockGridIdxs.empty()) continue;
    for (std::string_view text : Split(zone.InitUnlockGridIdxs, '|')) {
      int32_t cell;
      // Pieces that aren't numbers are skipped: "6|7|x" gives 6 and 7. `cell` has a value only if
      // ParseNumber succeeds.
      if (ParseNumber(text, cell)) cells.push_back(cell);
    }
    // Later zones don't count, even if no piece of this one was a number.
    break;
  }
  return cells;
}

int32_t LevelCfgMgr::GetChapterRandomLibId(int32_t chapterId) const {
  const ChapterConfig* chapter = GetChapterCfg(chapterId);
  return chapter ? chapter->RandomLibId : 0;
}

int32_t LevelCfgMgr::GetChapterBuildLibId(int32_t chapterId) const {
  const ChapterConfig* chapter = GetChapterCfg(chapterId);
  return chapter ? chapter->DefaultBuildLibId : 0;
}

FP LevelCfgMgr::GetPvpParam(PvpDuelFuncID funcId) const {
  const PvpDuelParamConfig* row = m_pvpParamCfgDic.TryGetValue(funcId);
  return row ? row->FuncParam : FP::Zero;
}

int32_t LevelCfgMgr::GetTeamHellHpRatio(uint32_t waveId) const {
  const TeamHellHpRatioConfig* row = m_teamHellHpRatioCfgDic.TryGetValue(static_cast<int32_t>(waveId));
  return row ? row->HpBarNumBase : 0;
}

NightmareTeamCfgMgr::NightmareTeamCfgMgr(const TableReader& reader) {
  std::vector<TeamHellBattleFuncConfig> rows;
  reader.Read(rows);
  // Of rows with the same FuncID the last one counts, unlike in a ResDictionary, which keeps the
  // first.
  for (const TeamHellBattleFuncConfig& row : rows) m_dictVal[row.FuncID] = row.FuncParam;
}

}  // namespace BattleCore
