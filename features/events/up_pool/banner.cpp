/*
 * Draws the head shared by the event pages: pictures, title, text colours, countdown and a button
 * that leads elsewhere. Each Show overload takes one kind of config row and runs ShowPictures,
 * then Paint; a null row changes nothing. ShowPictures also stores the row's JumpID, which
 * OnClickWishBtn reads later. CountDown is separate from Show, so a page has to call it itself.
 */
#include "features/events/up_pool/banner.h"

#include "config/rows/activity.h"
#include "config/rows/function.h"
#include "core/service/upcalls.h"
#include "game/func_open/func_open_cfg_mgr.h"
#include "game/jump/ui_jump_mgr.h"
#include "game/text/text_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/house.h"
#include "ui/tabs/time_left.h"
#include "ui/window/ui_sys.h"

static std::string NameOf(ResDef::FuncType function) {
  const auto row = FuncOpenCfgMgr::Instance().GetFuncOpenCfg(static_cast<uint32_t>(function));
  return row ? row->FuncNameID : "";
}

// Tabs may share a banner: a picture that this tab doesn't have must not stay from the other one.
static void SetPicture(Handle<Image> image, const std::string& name, const char* usual) {
  // The order matters: the usual picture goes in first and the row's own one then replaces it.
  // Swapped, the usual one would cover it.
  UISpriteHelper::SetSprite(image, usual);
  UISpriteHelper::SetSprite(image, name);
}

template <class Row>
void UpPoolBanner::ShowPictures(const Row& look, const std::string& title) {
  SetPicture(m_imgTitleBg, look.ActBgImgPath, "night");
  m_imgTitle->SetActive(!look.ActTitleImgPath.empty());
  UISpriteHelper::SetSprite(m_imgTitle, look.ActTitleImgPath);
  SetPicture(m_imgLeftTime, look.ActLeftTimeImgPath, "purse");
  SetPicture(m_btnWish->GetNode()->Get<Image>(), look.ActCallBtnImgPath, "btn_gold");
  m_textTitle->SetText(title);
  m_jump = look.JumpID;
}
// The colours come in as plain strings because the row types name these fields differently, such
// as JumpTxtColor and JumpTextColor, so the ShowPictures template can't read them.
void UpPoolBanner::Paint(std::string_view time, std::string_view wish) {
  m_textLeftTime->Tint = ReadColor(time, Color());
  m_textWish->Tint = ReadColor(wish, Color());
}

void UpPoolBanner::Show(Ptr<const ResDef::LoginActResConfig> look, ResDef::FuncType function) {
  if (!look) return;
  ShowPictures(*look, NameOf(function));
  Paint(look->ActLeftTimeStrColor, look->JumpTxtColor);
}
void UpPoolBanner::Show(Ptr<const ResDef::LevelUpRewardResConfig> look) {
  if (!look) return;
  ShowPictures(*look, look->ActTabName);
  Paint(look->ActLeftTimeFontColor, look->JumpTextColor);
}
void UpPoolBanner::Show(Ptr<const ResDef::SaleGiftResConfig> look, ResDef::FuncType function) {
  if (!look) return;
  ShowPictures(*look, NameOf(function));
  Paint(look->ActLeftTimeStrColor, look->JumpTextColor);
}
void UpPoolBanner::Show(Ptr<const ResDef::LianXuKJResConfig> look, ResDef::FuncType function) {
  if (!look) return;
  ShowPictures(*look, NameOf(function));
  Paint(look->ActLeftTimeStrColor, look->JumpTextColor);
}

void UpPoolBanner::CountDown(ResDef::ActivityType activity, int32_t over) {
  ShowTimeLeft(m_textLeftTime, activity, texts::kTimeLeft, over);
}
void UpPoolBanner::OnClickWishBtn() {
  if (m_jump == 0) return;
  // Copied first, because closing the window may destroy this banner, and m_jump with it.
  const uint32_t way = m_jump;
  Upcall<IUiUpcalls>().CloseWindow("UpPoolUI");
  UIJumpMgr::Instance().JumpUI(way);
}
