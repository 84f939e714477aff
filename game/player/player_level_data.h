// How far a player has come: six kinds of chapters have progress of their own, all others have none.
#pragma once

#include <array>

#include "base/dict.h"
#include "base/list.h"
#include "base/ref.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"

namespace net {
struct CSBattleSimpleRecordData;
struct CSLevelData;
struct CSSimpleChapterDataEntry;
}  // namespace net

class ChapterInfo {
 public:
  ChapterInfo() = default;
  ChapterInfo(ResDef::LevelDifficultType difficult, ResDef::ChapterType type, int32_t chapterId, int32_t groupId)
      : DifficultType(difficult), ChapterID(chapterId), ChapterGroupID(groupId), ChapterType(type) {}

  // The highest stage passed. The server tells it for few chapters: for others it follows from the best result of
  // the player who is logged in.
  int32_t MaxPassStage();
  void SetMaxPassStage(int32_t stage) {
    if (stage > 0) m_maxStage = stage;
  }
  // What the server told, for the chapters of other players.
  int32_t GetOtherPlayerMaxPassStage() const { return m_maxStage; }
  uint32_t FirstPassTime() const { return m_firstPassTime; }
  void SetFirstPassTime(uint32_t time) {
    if (time != 0) m_firstPassTime = time;
  }
  void Reset() { *this = ChapterInfo(DifficultType, ChapterType, ChapterID, ChapterGroupID); }
  void CloneMainData(ChapterInfo& cloneToInfo);

  ResDef::LevelDifficultType DifficultType{};
  int32_t ChapterID = 0;
  int32_t ChapterGroupID = 0;
  ResDef::ChapterType ChapterType{};
  int32_t BattleCount = 0;
  uint32_t LastBattleTime = 0;
  int32_t PassCount = 0;  // at least 1 once the chapter is passed
  int32_t DailyBattleCount = 0;
  int32_t DailyMaxStage = 0;

 private:
  int32_t m_maxStage = 0;
  uint32_t m_firstPassTime = 0;
};

struct ChapterGroupInfo {
  ChapterGroupInfo(ResDef::LevelDifficultType difficult, ResDef::ChapterType type, int32_t challengeId);
  // None when it isn't in this group.
  Ptr<ChapterInfo> GetChapterInfo(int32_t chapterId) { return AllChapterInfos.Find(chapterId); }
  void ResetData();

  ResDef::LevelDifficultType DifficultType;
  int32_t UnlockChapterID = 0;  // the newest one that the server has unlocked
  int32_t ChallengeID;
  ResDef::ChapterType Type;
  Dict<int32_t, ChapterInfo> AllChapterInfos;
};

class PlayerLevelData : public RefCounted {
 public:
  PlayerLevelData();
  ~PlayerLevelData() override;

  void InitData(const net::CSLevelData& levelData);
  void InitBattleSimpleRecordData(const net::CSBattleSimpleRecordData& data);
  void ResetData();

  // None for a kind without progress.
  Ptr<ChapterGroupInfo> GetChapterGroupInfo(ResDef::ChapterType type);
  Ptr<ChapterInfo> GetChapterInfo(int32_t chapterId);
  Ref<net::CSSimpleChapterDataEntry> GetSimpleRecordData(ResDef::LevelDifficultType difficult,
                                                         ResDef::ChapterType chapterType) const;
  void SetChapterInfoPass(int32_t chapterId);
  bool IsChapterPass(int32_t id) const;
  bool IsChapterPass(ResDef::ChapterType chapterType, ResDef::LevelDifficultType difficult, int32_t chapterId,
                     int32_t challengeId) const;

 private:
  void MarkPassedChapters();

  std::array<ChapterGroupInfo, 6> m_groups;
  List<Ref<net::CSSimpleChapterDataEntry>> m_battleSimpleRecordDataList;  // the best result of each kind
};
