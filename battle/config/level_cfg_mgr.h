// Chapters, levels, waves, maps and paths.
#pragma once

#include "battle/config/level.h"
#include "battle/config/res_dictionary.h"

namespace BattleCore {

class ConfigSet;
class ReferenceCheck;

class LevelCfgMgr {
 public:
  LevelCfgMgr(const TableReader& reader, const ConfigSet& all);
  void Check(ReferenceCheck& check) const;

  // These answer null when there is no such row.
  const LevelBaseConfig* GetLevelBaseCfg(uint32_t levelID) const {
    return m_dictLevelBaseCfg.TryGetValue(levelID);
  }
  const ChapterConfig* GetChapterCfg(int32_t chapterId) const { return m_dictChapterCfg.TryGetValue(chapterId); }
  const LevelMapConfig* GetMapCfg(uint32_t mapId) const { return m_dictLevelMapCfg.TryGetValue(mapId); }
  const MonsterPathConfig* GetMonsterPathConfig(uint32_t id) const { return m_dictMonsterPathCfg.TryGetValue(id); }
  const EliteChallengeConfig* GetEliteChallengeConfig(int32_t chapterID) const {
    return m_eliteChallengeCfgDic.TryGetValue(chapterID);
  }
  const GamePlayBattleConfig* GetGamePlayBattleConfg(int32_t chapterType, int32_t challengeID) const {
    return m_gamePlayBattleCfgDic.TryGetValue(Make64Key(chapterType, challengeID));
  }

  // The waves are read when a level is first asked for.
  const RowList<LevelWaveConfig>& GetLevelWaves(uint32_t levelID) const;

  // The row for this merge level. If there is none, the first row for the type of item.
  const EliteRecycleConfig* GetEliteRecycleCfg(BattleItemType itemType, int32_t mergeLv) const;
  // The unlocked cells of the first zone that has any.
  List<int32_t> GetChapterUnlockIdx(const ChapterConfig* chapter) const;
  int32_t GetChapterRandomLibId(int32_t chapterId) const;
  int32_t GetChapterBuildLibId(int32_t chapterId) const;
  FP GetPvpParam(PvpDuelFuncID funcId) const;
  int32_t GetTeamHellHpRatio(uint32_t waveId) const;

 private:
  struct Waves {
    std::vector<LevelWaveConfig> rows;
    RowList<LevelWaveConfig> list;
  };
  void LoadWaves(uint32_t levelID, Waves& waves) const;

  TableReader m_reader;
  const ConfigSet& m_all;
  ResDictionary<uint32_t, LevelBaseConfig> m_dictLevelBaseCfg;
  ResDictionary<int32_t, ChapterConfig> m_dictChapterCfg;
  ResDictionaryList<uint32_t, LevelWaveConfig> m_allLevelWaves;  // empty when each level has a file of its own
  LoadOnce<Waves> m_levelWaves;
  ResDictionary<uint32_t, LevelMapConfig> m_dictLevelMapCfg;
  ResDictionary<uint32_t, MonsterPathConfig> m_dictMonsterPathCfg;
  ResDictionary<int32_t, EliteChallengeConfig> m_eliteChallengeCfgDic;
  ResDictionaryList<BattleItemType, EliteRecycleConfig> m_eliteRecycleCfgDicList;
  ResDictionary<uint64_t, GamePlayBattleConfig> m_gamePlayBattleCfgDic;
  ResDictionary<PvpDuelFuncID, PvpDuelParamConfig> m_pvpParamCfgDic;
  ResDictionary<int32_t, TeamHellHpRatioConfig> m_teamHellHpRatioCfgDic;
};

// Parameters of the team's hell battles. 0 for one without a row.
class NightmareTeamCfgMgr {
 public:
  explicit NightmareTeamCfgMgr(const TableReader& reader);

  FP GetFloatParam(TeamHellBattleFuncIdDef paramID) const { return m_dictVal.Get(paramID); }
  int32_t GetIntParam(TeamHellBattleFuncIdDef paramID) const { return GetFloatParam(paramID).AsInt(); }

 private:
  FlatMap<TeamHellBattleFuncIdDef, FP> m_dictVal;
};

}  // namespace BattleCore
