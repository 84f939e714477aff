#include "features/main/chapter/chapter_box_strip.h"

#include <algorithm>

#include "game/chapter/chapter_boxes.h"
#include "game/player/current_player.h"
#include "game/text/text_config_mgr.h"
#include "proto/level.h"
#include "ui/claim/box_bar.h"

namespace {
// How far along the bar a chapter is: the first one of the group at its beginning, the last one at its end.
float PartOf(const LevelCfgMgr::Chapters& group, int32_t chapterId) {
  if (group.size() < 2) return 1;
  float part = 0;
  for (size_t i = 1; i < group.size(); ++i) {
    float before = static_cast<float>(group[i - 1]->ChapterID), here = static_cast<float>(group[i]->ChapterID);
    part += std::clamp((static_cast<float>(chapterId) - before) / (here - before), 0.0f, 1.0f);
  }
  return part / static_cast<float>(group.size() - 1);
}
}  // namespace

void ChapterBoxItem::SetData(const ResDef::ChapterConfig& chapter, int32_t firstOfGroup) {
  m_type = chapter.ChapterType;
  m_difficult = chapter.Difficult;
  const auto& boxes = LevelTables().GetChapterBoxCfg(chapter.ChapterID);
  bool isAllTaken =
      std::ranges::all_of(boxes, [&](auto box) { return ChapterBoxes::IsReceived(*box, m_difficult); });
  m_canClaim = !isAllTaken && ChapterBoxes::IsReached(*boxes.back(), m_difficult);
  m_textNum->SetText(G::R(21001121, chapter.ChapterID - firstOfGroup + 1));
  m_imgBox->SetSprite(isAllTaken ? "main_baoixang" : "main_baoixang2");
  m_tfEffectRoot->SetActive(m_canClaim);
  m_tfRed->SetActive(m_canClaim);
}

void ChapterBoxItem::OnClickBoxBtn() {
  if (m_canClaim) ChapterBoxes::Claim(m_type, m_difficult);
}

void ChapterBoxReward::Show(const LevelCfgMgr::Chapters& group) {
  LevelCfgMgr::Chapters boxed;
  std::ranges::copy_if(group, std::back_inserter(boxed),
                       [](auto chapter) { return !LevelTables().GetChapterBoxCfg(chapter->ChapterID).empty(); });
  if (!CurPlayer() || boxed.empty()) return;
  ShowAll(m_items, boxed, m_tfBoxParent, m_itemBox, [&](auto& item, auto& chapter) {
    item.SetData(*chapter, group.front()->ChapterID);
    PlaceAlong(*item.m_go, PartOf(group, chapter->ChapterID));
  });
  const ResDef::ChapterConfig& any = *group.front();
  auto record = CurPlayer()->LevelData->GetSimpleRecordData(static_cast<ResDef::LevelDifficultType>(any.Difficult),
                                                            static_cast<ResDef::ChapterType>(any.ChapterType));
  m_sliderProgress->SetValue(record ? PartOf(group, record->ChapterID) : 0);
}
