/*
 * Looks up the background picture for a skin and a body type and puts it on an image. The player's
 * own version reads both from the current player and passes them on.
 */
#include "ui/skin_item/background.h"

#include "config/rows/fashion.h"
#include "config/rows/model.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/fashion_config_mgr.h"
#include "game/tables/model_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"

void SetBgFashion(Handle<Image> picture, uint32_t fashionId, RoleBodyType bodyType) {
  if (fashionId == 0) fashionId = FashionUIHelper::GetDefalutBgFashionID();
  // The default may be 0 as well, so it is checked again after the replacement.
  if (fashionId == 0 || !FashionTables().GetFashionConfig(fashionId)) return;
  auto row =
      ModelConfigMgr::Instance().GetFashionModelPairConfig(static_cast<ResDef::RoleBodyType>(bodyType), fashionId);
  if (row) UISpriteHelper::SetSprite(picture, row->Icon);
}

void SetSelfBgFashion(Handle<Image> picture) {
  constexpr auto kBackground = ResDef::FashionType::BgFashionType;
  // Without a current player the picture stays unchanged.
  if (!CurPlayer()) return;
  SetBgFashion(picture, CurPlayer()->FashionData->GetWearingFashionIdByFashionType(kBackground),
               CurPlayer()->BodyType);
}
