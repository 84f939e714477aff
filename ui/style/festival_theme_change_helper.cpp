/*
 * Swaps sprite names by a table, depending on the festival that is open at the time of the call.
 * One method starts from what an image shows and works in both directions; the other starts from
 * the caller's usual name. Nothing here waits for the festival to begin or end, so images change
 * only when a caller asks.
 */
#include "ui/style/festival_theme_change_helper.h"

#include "game/data/activity_data_mgr.h"
#include "game/tables/texture_change_cfg_mgr.h"
#include "ui/look/ui_sprite_helper.h"

bool FestivalThemeChangeHelper::IsSpringFestival() {
  return ActivityDataMgr::Instance().CurOpenActivityFestival == ResDef::ActivityType::ACTIVITY_TYPE_SPRING;
}

void FestivalThemeChangeHelper::CheckImageChangeFestivalTexture(Handle<Image> image, bool bSetNativeSize,
                                                                bool ignoreIcon) {
  if (!image || image->Shows.Name().empty()) return;
  // The text may stand anywhere in the node's name, not only at its start.
  if (ignoreIcon && image->GetNode()->Name.find("m_img") != std::string::npos) return;
  const TextureChangeCfgMgr& names = TextureChangeCfgMgr::Instance();
  const std::string& now = image->Shows.Name();
  UISpriteHelper::SetSprite(
      image, IsSpringFestival() ? names.GetSpringActTexture(now) : names.GetActOriTexture(now), bSetNativeSize);
}

void FestivalThemeChangeHelper::SetSpriteFestivalThemeActTexture(Handle<Image> image,
                                                                 const std::string& spriteName,
                                                                 bool bSetNativeSize) {
  UISpriteHelper::SetSprite(
      image, IsSpringFestival() ? TextureChangeCfgMgr::Instance().GetSpringActTexture(spriteName) : spriteName,
      bSetNativeSize);
}
