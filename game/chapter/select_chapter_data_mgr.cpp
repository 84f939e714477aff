#include "game/chapter/select_chapter_data_mgr.h"

#include "base/number.h"
#include "config/rows/build.h"
#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "core/singleton/game_parts.h"
#include "game/event/IActorLogicEvent.h"
#include "game/event/ILevelUI.h"
#include "game/event/ITeamUI.h"
#include "game/event/game_event.h"
#include "game/net/entries.h"
#include "game/net/request.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/tables/level_cfg_mgr.h"
#include "proto/chapter_box.h"

using ResDef::ChapterConfig;
using ResDef::ChapterType;

void SelectChapterDataMgr::Init() {
  RegCmdHandle<&SelectChapterDataMgr::UpdateChapterBoxData>(this);
  RegCmdHandle<&SelectChapterDataMgr::UpdateNotifyChpCfgEntryList>(this);
  GameEvent::AddListener<&SelectChapterDataMgr::InitData>(IActorLogicEvent_Event::OnMainPlayerLevelDataChange,
                                                          this);
}
void SelectChapterDataMgr::OnRoleLogout() {
  CurSelectChapterId = CurSelectChapterGroupId = 0;
  m_lockChpIdList.clear();
  m_chapterBoxEntryList.clear();
}

// A new chapter is chosen by itself; between two of them the player's own choice stays.
void SelectChapterDataMgr::InitData() {
  int32_t newest = ActorHelper::GetCurUnlockChapterID(ResDef::LevelDifficultType::DifficultNormal,
                                                      ChapterType::CHAPTER_TYPE_NORMAL, 0);
  Ptr<const ChapterConfig> row = LevelTables().GetChapterCfg(newest);
  bool isFirst = CurSelectChapterId == 0;
  if (isFirst || (row && LevelTables().GetChapterCfg(LastMaxChapterID) && newest > LastMaxChapterID)) {
    CurSelectChapterId = LastMaxChapterID = newest;
    if (row) CurSelectChapterGroupId = row->ChapterGroupID;
  }
  GameEvent::Get<ILevelUI>().OnSelectChapter(CurSelectChapterId, true);
}

void SelectChapterDataMgr::ChangeSelectChpater(int32_t chapterId, bool isUpdateUI) {
  if (chapterId == CurSelectChapterId) return;
  Ptr<const ChapterConfig> row = LevelTables().GetChapterCfg(chapterId);
  if (!row || row->ChapterType != ToInt(ChapterType::CHAPTER_TYPE_NORMAL)) return;
  CurSelectChapterId = chapterId;
  CurSelectChapterGroupId = row->ChapterGroupID;
  GameEvent::Get<ILevelUI>().OnSelectChapter(chapterId, isUpdateUI);
}

// --- boxes

void SelectChapterDataMgr::UpdateChapterBoxData(const Ref<net::CSNotifyChapterBoxData>& retData) {
  m_chapterBoxEntryList = Entries(retData->ChapterBoxList, retData->ChapterBoxCount);
  GameEvent::Get<ITeamUI>().UpdateChapterBoxData();
}

bool SelectChapterDataMgr::ChectChapterBoxRecvByBoxCfg(Ptr<const ResDef::ChapterBoxConfig> chapterBoxConfig,
                                                       int32_t difficult) const {
  if (!chapterBoxConfig) return false;
  const ResDef::ChapterBoxConfig& box = *chapterBoxConfig;
  return std::any_of(m_chapterBoxEntryList.begin(), m_chapterBoxEntryList.end(), [&](const auto& taken) {
    bool isSame = taken->ChapterType == box.ChapterType && taken->Difficult == difficult;
    return isSame && (box.ChapterID < taken->BestChapterID ||
                      (box.ChapterID == taken->BestChapterID && taken->MaxStage >= box.ChapterPro));
  });
}

// --- locked chapters. What the server once locked stays so until the logout.

void SelectChapterDataMgr::UpdateNotifyChpCfgEntryList(const Ref<net::CSNotifyChapterCfg>& cfgData) {
  for (int32_t i = 0; cfgData && i < cfgData->CfgCnt; ++i) {
    const net::CSNotifyChapterCfgEntry& entry = *cfgData->CfgList[i];
    if (entry.IsLocked == 1 && !m_lockChpIdList.Contains(entry.ChapterID))
      m_lockChpIdList.push_back(entry.ChapterID);
  }
  GameEvent::Get<ILevelUI>().OnChapterDataChange();
}

Ptr<const ChapterConfig> LevelCfgMgr::GetChapterCfgByUnLockGroupNumType(int32_t chapterType,
                                                                        int32_t chapterGroupNum,
                                                                        int32_t difficult) {
  Ptr<const ChapterConfig> first;
  for (Ptr<const ChapterConfig> row : GetChapterCfgsByChapterGroupId(chapterType, difficult, chapterGroupNum)) {
    if (SelectChapterDataMgr::Instance().CheckCurChapterCfgIsLock(row->ChapterID)) continue;
    if (!first || row->ChapterNum < first->ChapterNum) first = row;
  }
  return first;
}
bool LevelCfgMgr::CheckChapterCfgIsLock(int32_t chapterType, int32_t chapterGroupNum, int32_t difficult) {
  return !GetChapterCfgByUnLockGroupNumType(chapterType, chapterGroupNum, difficult);
}

void InGame_game_chapter() { AddModule<SelectChapterDataMgr>(); }
