// Chapters, their levels with waves and maps, and what windows show of them. The battle has tables of its own.
#pragma once

#include <span>

#include "config/rows/build.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "config/rows/elite_challenge.h"
#include "config/rows/level.h"
#include "config/rows/wave.h"
#include "config/tables/res_dictionary_key.h"
#include "core/singleton/singleton.h"

class LevelCfgMgr : public Singleton<LevelCfgMgr> {
 public:
  using ChapterConfig = ResDef::ChapterConfig;
  using Chapters = RowList<ChapterConfig>;  // in the order of the table

  LevelCfgMgr();

  // None, with a line in the log, when there is no such row.
  Ptr<const ChapterConfig> GetChapterCfg(int32_t chapterId);
  Ptr<const ResDef::ChapterMechanicsConfig> GetChapterMechanicsCfg(int32_t id);
  Ptr<const ResDef::LevelMapConfig> GetMapCfg(uint32_t mapId);
  Ptr<const ResDef::MonsterPathConfig> GetMonsterPathConfig(uint32_t id);
  Ptr<const ResDef::GamePlayBattleConfig> GetGamePlayBattleConfg(int32_t chapterType, int32_t challengeID);
  // These are silent.
  Ptr<const ResDef::ChapterPreviewConfig> GetChapterPreviewConfig(int32_t chapterId);
  Ptr<const ResDef::MapGridStateConfig> GetMapGridStateConfig(uint32_t stateId);
  Ptr<const ResDef::LevelBaseConfig> GetLevelBaseCfg(uint32_t levelId);
  Ptr<const ResDef::LevelBaseConfig> GetLevelBaseCfg(int32_t chapterId, int32_t stage);
  Ptr<const ResDef::LevelBaseConfig> GetLevelBaseCfg(int32_t chapterId);  // its first level
  Ptr<const ResDef::LevelEventConfig> GetLevelEventCfg(uint32_t eventId, uint8_t type);
  // What a plant of this merge level gives back. The first row of its type when there is none for the level.
  Ptr<const ResDef::EliteRecycleConfig> GetEliteRecycleCfg(uint8_t itemType, int32_t mergeLv);

  // The levels of a chapter, stage by stage, the waves of a level, the boxes of a chapter. Empty without any.
  const RowList<ResDef::LevelBaseConfig>& GetLevelCfgs(int32_t chapterId);
  const RowList<ResDef::LevelWaveConfig>& GetLevelWaves(uint32_t levelId);
  const RowList<ResDef::ChapterBoxConfig>& GetChapterBoxCfg(int32_t chapterId);
  const RowList<ResDef::StrengthenWaysConfig>& GetAllStrengthenWaysCfgs();

  const Chapters& GetAllChapterConfig();
  const Chapters& GetChapterCfgListByChallengeID(int32_t id);
  const Chapters& GetChapterCfgsByChapterType(int32_t type);
  Chapters GetChapterCfgsByChapterType(int32_t type, int32_t difficult);
  Chapters GetDiffcultAllChapterCfgs(int32_t difficult, int32_t type) {
    return GetChapterCfgsByChapterType(type, difficult);
  }
  Chapters GetChapterCfgsByChapterGroupId(int32_t type, int32_t difficult, int32_t groupId);
  // Chapters that follow each other in one group.
  List<Chapters> GetDiffcultAllChapterGroupCfgs(int32_t difficult, int32_t type);
  // The number and the group of each chapter of a type.
  List<int32_t> GetAllChapterNum(int32_t chapterType);
  List<int32_t> GetAllChapterGroupNum(int32_t chapterType);
  // The type of a normal chapter for one that isn't there.
  int32_t GetChapterType(int32_t chapterId);
  int32_t GetFightPlanByChapterType(int32_t chapterId);  // which line-up fights there

  // The chapters that the server keeps locked. These two need the room `game_chapter`, which hears of them.
  // The first chapter of a group that is open; none.
  Ptr<const ChapterConfig> GetChapterCfgByUnLockGroupNumType(int32_t chapterType, int32_t chapterGroupNum,
                                                             int32_t difficult);
  // Whether all chapters of a group are locked.
  bool CheckChapterCfgIsLock(int32_t chapterType, int32_t chapterGroupNum, int32_t difficult);

  // What the chapter makes stronger, by element.
  struct PreviewAttrData {
    int32_t AttrDataType = 0;
    float Value = 0;
  };
  List<PreviewAttrData> GetChapterPreviewAttrList(int32_t chapterId);
  // The cells that are open when a battle begins.
  List<int32_t> GetChapterUnlockIdx(uint32_t mapId);

 private:
  ResDictionary<int32_t, ChapterConfig> m_chapters;
  ResDictionaryList<int32_t, ChapterConfig> m_byType;
  ResDictionaryList<int32_t, ChapterConfig> m_byChallenge;
  ResDictionary<int32_t, ResDef::ChapterPreviewConfig> m_previews;
  ResDictionary<int32_t, ResDef::ChapterMechanicsConfig> m_mechanics;
  ResDictionaryList<int32_t, ResDef::ChapterBoxConfig> m_boxes;
  ResDictionary<uint32_t, ResDef::StrengthenWaysConfig> m_strengthenWays;
  ResDictionaryList<int32_t, ResDef::LevelBaseConfig> m_levels;
  ResDictionaryList<uint32_t, ResDef::LevelEventConfig> m_levelEvents;
  ResDictionaryKeyList<uint32_t, ResDef::LevelWaveConfig> m_waves;
  ResDictionary<uint32_t, ResDef::LevelMapConfig> m_maps;
  ResDictionary<uint32_t, ResDef::MonsterPathConfig> m_paths;
  ResDictionary<uint32_t, ResDef::MapGridStateConfig> m_gridStates;
  ResDictionaryList<uint8_t, ResDef::EliteRecycleConfig> m_eliteRecycle;
  ResDictionary<uint64_t, ResDef::GamePlayBattleConfig> m_gamePlayBattles;
};
inline LevelCfgMgr& LevelTables() { return LevelCfgMgr::Instance(); }
