/*
 * Tracks how far a player has come in each kind of chapter, fed by two server messages. InitData
 * clears four of the groups and fills in unlocked chapters and their stages;
 * InitBattleSimpleRecordData replaces the list of best results. Both end in MarkPassedChapters, so
 * they may arrive in either order. Passed chapters are worked out from the best results by
 * comparing IDs, which relies on chapter IDs rising in the order of play.
 */
#include "game/player/player_level_data.h"

#include "base/number.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "core/log/b_logger.h"
#include "core/log/vq_logger.h"
#include "game/net/entries.h"
#include "game/net/proto_util.h"
#include "game/player/current_player.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/level.h"

using ResDef::ChapterConfig;
using ResDef::ChapterType;
using ResDef::LevelDifficultType;

int32_t ChapterInfo::MaxPassStage() {
  // A stage of 1 or more is kept and returned without another look at the records. Without a
  // logged-in player there is nothing to derive it from.
  if (m_maxStage >= 1 || !CurPlayer()) return m_maxStage;
  auto record = CurPlayer()->LevelData->GetSimpleRecordData(DifficultType, ChapterType);
  if (!record) return m_maxStage;
  // With a best result of chapter 12, stage 3, chapter 11 gets its full StageCount, chapter 12
  // gets 3 and chapter 13 stays at 0.
  if (record->ChapterID > ChapterID) {
    Ptr<const ChapterConfig> config = LevelTables().GetChapterCfg(ChapterID);
    if (config) m_maxStage = config->StageCount;
  } else if (record->ChapterID == ChapterID) {
    m_maxStage = record->MaxStage;
  }
  return m_maxStage;
}

void ChapterInfo::CloneMainData(ChapterInfo& cloneToInfo) {
  // Worked out before the copy, so that the clone carries the derived stage even if nobody had
  // asked for it yet.
  int32_t maxStage = MaxPassStage();
  cloneToInfo = *this;
  cloneToInfo.m_maxStage = std::max(maxStage, 0);
}

ChapterGroupInfo::ChapterGroupInfo(LevelDifficultType difficult, ChapterType type, int32_t challengeId)
    : DifficultType(difficult), ChallengeID(challengeId), Type(type) {
  // Each chapter of this type in the table gets an entry without progress, so the tables must be
  // readable when a group is made. Later lookups find these chapters and no others.
  for (Ptr<const ChapterConfig> row : LevelTables().GetChapterCfgsByChapterType(ToInt(type))) {
    AllChapterInfos[row->ChapterID] = ChapterInfo(difficult, type, row->ChapterID, row->ChapterGroupID);
  }
}

void ChapterGroupInfo::ResetData() {
  // UnlockChapterID isn't touched; the chapters keep their identity and lose their progress.
  for (auto& [id, info] : AllChapterInfos) info.Reset();
}

namespace {
ChapterGroupInfo Group(ChapterType type) { return {LevelDifficultType::DifficultNormal, type, 0}; }
}  // namespace

// The order counts: ResetData clears the first four groups by index, so the two that keep their
// progress must stay last.
PlayerLevelData::PlayerLevelData()
    : m_groups{Group(ChapterType::CHAPTER_TYPE_NORMAL),        Group(ChapterType::CHAPTER_TYPE_TEAM_WORK),
               Group(ChapterType::CHAPTER_TYPE_ELEMENT_TOWER), Group(ChapterType::CHAPTER_TYPE_WORLD_BOSS),
               Group(ChapterType::CHAPTER_TYPE_REPLICA),       Group(ChapterType::CHAPTER_TYPE_THREE_STAR)} {}
PlayerLevelData::~PlayerLevelData() = default;

// The last two kinds of chapters keep their progress: the server only adds to it.
void PlayerLevelData::ResetData() {
  for (size_t i = 0; i < 4; ++i) m_groups[i].ResetData();
}

void PlayerLevelData::InitData(const net::CSLevelData& levelData) {
  ResetData();
  for (const auto& entry : Entries(levelData.UnlockList, levelData.UnlockCount)) {
    auto difficult = static_cast<LevelDifficultType>(entry->Difficult);
    auto type = static_cast<ChapterType>(entry->ChapterType);
    // The group is found by type alone; the difficulty serves just the log.
    Ptr<ChapterGroupInfo> group = GetChapterGroupInfo(type);
    if (!group) {
      VqLogger::Warning("GetChapterGroupInfo Fail ： Difficult :{0} ChapterType :{1}", difficult, type);
      continue;
    }
    // Set even when the chapter turns out not to be in the group. If a type comes twice, the later
    // entry wins.
    group->UnlockChapterID = entry->ChapterID;
    if (Ptr<ChapterInfo> info = group->GetChapterInfo(entry->ChapterID)) {
      info->SetMaxPassStage(entry->MaxStage);
    } else {
      VqLogger::Warning("GetChapterInfo Fail ： ChapterID :{0} Difficult :{1} ChapterType :{2} ", entry->ChapterID,
                        difficult, type);
    }
  }
  // The simple records may have come earlier, and this list has just reset what they said: they count again.
  MarkPassedChapters();
}

void PlayerLevelData::InitBattleSimpleRecordData(const net::CSBattleSimpleRecordData& data) {
  m_battleSimpleRecordDataList.clear();
  for (const auto& each : Entries(data.SimpleChapterDataList, data.SimpleChapterDataCount)) {
    Ref<net::CSSimpleChapterDataEntry> entry;
    // An entry that can't be copied is left out, and the others still count.
    if (!ProtoUtil::Copy(each, entry)) continue;
    m_battleSimpleRecordDataList.push_back(entry);
  }
  MarkPassedChapters();
}

void PlayerLevelData::MarkPassedChapters() {
  for (const auto& entry : m_battleSimpleRecordDataList) {
    for (Ptr<const ChapterConfig> config : LevelTables().GetChapterCfgsByChapterType(entry->ChapterType)) {
      // With a best result of chapter 12 and 5 of 5 stages, chapter 12 and the lower IDs are
      // passed; with 3 of 5, just the lower ones.
      bool isPassed = config->ChapterID < entry->ChapterID ||
                      (config->ChapterID == entry->ChapterID && config->StageCount == entry->MaxStage);
      if (isPassed && config->ChallengeID == entry->ChallengeID) SetChapterInfoPass(config->ChapterID);
    }
  }
}

Ptr<ChapterGroupInfo> PlayerLevelData::GetChapterGroupInfo(ChapterType type) {
  for (ChapterGroupInfo& group : m_groups) {
    // The pointer leads into the array of this object, so it is valid no longer than the object
    // itself.
    if (group.Type == type) return &group;
  }
  return nullptr;
}

Ptr<ChapterInfo> PlayerLevelData::GetChapterInfo(int32_t chapterId) {
  // The table tells the type, so callers need just the ID. An unknown chapter gives none.
  Ptr<const ChapterConfig> config = LevelTables().GetChapterCfg(chapterId);
  if (!config) return nullptr;
  Ptr<ChapterGroupInfo> group = GetChapterGroupInfo(static_cast<ChapterType>(config->ChapterType));
  return group ? group->GetChapterInfo(chapterId) : nullptr;
}

Ref<net::CSSimpleChapterDataEntry> PlayerLevelData::GetSimpleRecordData(LevelDifficultType difficult,
                                                                        ChapterType chapterType) const {
  for (const auto& record : m_battleSimpleRecordDataList) {
    if (record->Difficult == ToInt(difficult) && record->ChapterType == ToInt(chapterType)) return record;
  }
  return nullptr;
}

void PlayerLevelData::SetChapterInfoPass(int32_t chapterId) {
  // The count is set, not raised, so marking a chapter again leaves it at 1.
  if (Ptr<ChapterInfo> info = GetChapterInfo(chapterId)) info->PassCount = 1;
}

bool PlayerLevelData::IsChapterPass(int32_t id) const {
  Ptr<const ChapterConfig> config = LevelTables().GetChapterCfg(id);
  // Type, difficulty and challenge come from the table row; a chapter without one isn't passed.
  return config &&
         IsChapterPass(static_cast<ChapterType>(config->ChapterType),
                       static_cast<LevelDifficultType>(config->Difficult), config->ChapterID, config->ChallengeID);
}

bool PlayerLevelData::IsChapterPass(ChapterType chapterType, LevelDifficultType difficult, int32_t chapterId,
                                    int32_t challengeId) const {
  for (const auto& record : m_battleSimpleRecordDataList) {
    if (record->ChapterType != ToInt(chapterType) || record->Difficult != ToInt(difficult) ||
        record->ChallengeID != challengeId) {
      continue;
    }
    // The first record that matches settles the answer. Only the record's own chapter needs a look
    // at its stages.
    if (chapterId != record->ChapterID) return chapterId < record->ChapterID;
    Ptr<const ChapterConfig> config = LevelTables().GetChapterCfg(chapterId);
    // The check for more than 0 keeps a chapter with a StageCount of 0 from counting as passed.
    return record->MaxStage > 0 && config && record->MaxStage == config->StageCount;
  }
  return false;
}
