// The chosen chapter on the fight page. The choice itself is kept by SelectChapterDataMgr.
#pragma once

#include "config/rows/challenge.h"
#include "config/rows/chapter.h"
#include "features/main/chapter/chapter_card_ui.h"
#include "game/tables/level_cfg_mgr.h"
#include "ui/window/ui_event_item.h"

struct UISpineWidget;

struct ChapterLevelItem : Bound<ChapterLevelItem, ChapterLevelItemView, UIEventItem<ChapterLevelItem>> {
  void SetData(Ptr<const ResDef::ChapterConfig> chapter, int32_t firstOfGroup, bool isLocked);
  void Select(int32_t chapterId) { m_goSelect->SetActive(Chapter && Chapter->ChapterID == chapterId); }
  Ptr<const ResDef::ChapterConfig> Chapter;
};

// A button for each chapter of the group.
struct ChapterLevel : Bound<ChapterLevel, ChapterLevelView, UIWindowWidget> {
  void RefreshUI(int32_t chapterId);

 private:
  void OnClickLevel(Handle<ChapterLevelItem> item);
  bool IsLocked(const ResDef::ChapterConfig& chapter) const;
  std::vector<Handle<ChapterLevelItem>> m_items;
};

struct ChapterSelectWidget : Bound<ChapterSelectWidget, ChapterSelectWidgetView, UIWindowWidget> {
  void RegisterEvent() override;
  void OnCreate() override;
  void OnDestroy() override;

  // With `tellsGuide` the tutorial may point at the boxes.
  void Init(bool tellsGuide);
  void RefreshChapterLevel(bool isShown, int32_t chapterId);
  // Called when the page with the card shows or hides.
  void ResendGuideEvent(bool isSeen);

  void OnClickSelectChapterBtn();
  void OnClickRewardBtn();
  void OnClickChapterDetailBtn();
  void OnClickLeftselectBtn() { EnterGroup(m_group - 1); }
  void OnClickRightselectBtn() { EnterGroup(m_group + 1); }
  void OnClickBoxTipBtn();

 private:
  LevelCfgMgr::Chapters ChaptersOfGroup() const;
  bool IsGroupLocked() const;
  bool HasNextGroup() const;
  void FollowChoice();
  void EnterGroup(int32_t group);
  void ShowEmptyPage();
  void SetChapterState(bool isChapter);
  void RefreshChapterUI();
  void RefreshModel(const ResDef::ChapterConfig& first);
  void RefreshBoxes();
  void OnSelectChapter();

  int32_t m_chapter = 0;
  int32_t m_group = 1;  // the shown group; one past the last group: the empty page
  int32_t m_type = 1;
  int32_t m_difficult = 1;
  int32_t m_boxChapter = 0;  // a chapter of an earlier group with a box to take
  bool m_canRecv = false;
  bool m_tellsGuide = false;
  bool m_isSeen = true;
  Handle<ChapterLevel> m_levels;
  Handle<UISpineWidget> m_model;
};
