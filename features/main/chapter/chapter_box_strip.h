// The boxes of a group of chapters in one line.
#pragma once

#include "features/main/chapter/chapter_list_ui.h"
#include "game/tables/level_cfg_mgr.h"
#include "ui/window/ui_window_widget.h"

// The boxes of one chapter.
struct ChapterBoxItem : Bound<ChapterBoxItem, ChapterBoxItemView, UIWindowWidget> {
  void SetData(const ResDef::ChapterConfig& chapter, int32_t firstOfGroup);
  void OnClickBoxBtn();

 private:
  int32_t m_type = 0;
  int32_t m_difficult = 0;
  bool m_canClaim = false;
};

struct ChapterBoxReward : Bound<ChapterBoxReward, ChapterBoxRewardView, UIWindowWidget> {
  void Show(const LevelCfgMgr::Chapters& group);

 private:
  using UIWindowBase::Show;
  std::vector<Handle<ChapterBoxItem>> m_items;
};
