/*
 * Puts the festival's colours and pictures on rows and tiles that other code has filled. Without a
 * look both Dress functions return at once, and everything keeps the style it had.
 */
#include "features/events/festival/look.h"

#include "game/festival/festival_look.h"
#include "game/festival/holiday_act_data_mgr.h"
#include "proto/festival_pass.h"
#include "ui/claim/claim_row.h"
#include "ui/gift/gift_tile.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"

void Paint(Handle<Text> text, const std::string& color, const std::string& outline) {
  // The present colour is handed over as the one to fall back on, so a text keeps it when the look
  // names none.
  text->Tint = ReadColor(color, text->Tint);
  text->OutlineColor = ReadColor(outline, text->OutlineColor);
}
// A row for something claimed is pale, one for something that can be claimed golden.
void Dress(ClaimRow& row) {
  const auto& look = HolidayActData().FestActCfg;
  if (!look) return;
  // Judged by what is visible in the row, so the row's state has to be set before this. Only the
  // background depends on it; the texts are painted in any case.
  const bool isPlain = !row.m_goClaimed->ActiveSelf() && !row.m_btnClaim->GetNode()->ActiveSelf();
  if (isPlain) UISpriteHelper::SetSprite(row.m_go->Get<Image>(), FestivalPicture("ditiao2"));
  Paint(row.m_textTitle, look->ComDescColor);
  Paint(row.m_textCost, look->ComDescColor);
  Paint(row.m_textProgress, look->PgrTextColor, look->PgrEdgeTextColor);
  Paint(row.m_textWhy, look->KeepKJTextColor);
}
void Dress(GiftTile& tile) {
  const auto& look = HolidayActData().FestActCfg;
  if (!look) return;
  UISpriteHelper::SetSprite(tile.m_go->Get<Image>(), FestivalPicture("frame_itme1"));
  Paint(tile.m_textTitle, look->LimitDescColor, look->LimitEdgeDescColor);
  UISpriteHelper::SetSprite(tile.m_imgNamePlate, FestivalPicture("frame_mc_2"));
  tile.m_imgNamePlate->SetActive(true);
}
