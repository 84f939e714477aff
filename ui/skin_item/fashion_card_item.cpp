/*
 * Draws a skin as a card, with its star row as a widget of its own. The short Refresh finds the
 * owner and hands body type and role id to the longer one, which sets pictures, stars and marks.
 * The skin is kept in m_info, which SetSelect compares with later. The star row is created when
 * first needed and then reused.
 */
#include "ui/skin_item/fashion_card_item.h"

#include "config/rows/fashion.h"
#include "config/rows/plant_display.h"
#include "game/player/actor_helper.h"
#include "game/player/current_player.h"
#include "game/player/skins/player_fashion_data.h"
#include "game/tables/plant_config_mgr.h"
#include "ui/look/ui_sprite_helper.h"
#include "ui/style/ui_common_cfg.h"

using ResDef::FashionType;

void FashionStarNode::RefreshStar(uint32_t fashionStar, bool isActive, bool isHideBlackStar) {
  constexpr uint32_t kStars = 5;
  // Star 7 gives 5 before and 2 lit; star 10 gives 5 before and 5 lit, because the minus one keeps
  // a full row in its own quality. Zero is handled apart, as 0 - 1 would wrap around, and it
  // lights all five of the first quality.
  uint32_t before = fashionStar == 0 ? 0 : (fashionStar - 1) / kStars * kStars;  // of lower qualities
  uint32_t lit = fashionStar == 0 ? kStars : fashionStar - before;
  AdjustIconNum(m_stars, kStars, m_go, m_itemStar);
  for (uint32_t i = 0; i < kStars; ++i) {
    bool isLit = i < lit;
    // Here stars are only shown or hidden; their icons and isActive play no part.
    if (isHideBlackStar) {
      m_stars[i]->Show(isLit);
      continue;
    }
    // Row 0 holds the icon of a dark star. For star 7 the lit ones use rows 6 and 7.
    auto row = PlantTables().GetStarQualityCfg(isLit && isActive ? before + i + 1 : 0);
    if (row) m_stars[i]->SetStarIcon(row->StarIcon);
  }
}

void FashionCardItem::Refresh(const Ref<::FashionInfo>& fashionInfo, const PlayerDataBase* owner) {
  if (!owner) owner = CurPlayer().Get();
  if (!fashionInfo || !owner) return;
  Refresh(fashionInfo, owner->BodyType, owner->roleid);
  // Comes after the common Refresh, which sets the red point by other rules and would overwrite
  // this one.
  if (fashionInfo->FashionType() == FashionType::BridPlantFashionType) {
    SetRedPointActive(owner->FashionData->CheckCanActiveHybridPlantFashion(*fashionInfo));
  }
}

void FashionCardItem::Refresh(const Ref<::FashionInfo>& fashionInfo, RoleBodyType body, uint64_t roleId) {
  // Leaves before m_info changes, so the card keeps the skin it had.
  if (!fashionInfo || !fashionInfo->FashionCfgData.FashionConfig) return;
  m_info = fashionInfo;
  const ResDef::FashionConfig& row = *m_info->FashionCfgData.FashionConfig;
  UISpriteHelper::SetSprite(m_imgFashionIcon,
                            body == RoleBodyType::ROLE_BODY_MALE ? row.IconMale : row.IconFemale);
  UISpriteHelper::SetSprite(m_imgQuality, UICommonCfg::GetPlantQualityImgName(row.Quality, true));

  bool isCloth = m_info->FashionType() == FashionType::ClothFashionType;
  uint32_t common =
      isCloth ? FashionUIHelper::GetDefalutClothFashionID() : FashionUIHelper::GetDefalutWeaponFashionID();
  // The default skin has no stars. Types other than clothes are compared with the default weapon.
  bool hasStars = m_info->FashionID() != common;
  m_itemStarNode->SetActive(hasStars);
  if (hasStars) {
    if (!m_stars) m_stars = CreateWidget<FashionStarNode>(m_itemStarNode);
    m_stars->RefreshStar(m_info->FashionStar(), m_info->IsActive());
  }

  // Red point, lock and wearing mark are for the player's own skins; on somebody else's card all
  // three are off.
  bool isOwn = ActorHelper::IsSelfRoleId(roleId);
  SetRedPointActive(isOwn && (m_info->CanActive() || m_info->IsCanUpStar()));
  m_goLock->SetActive(isOwn && !m_info->IsActive());
  m_goWear->SetActive(isOwn && m_info->IsWearing());
}

void FashionCardItem::SetSelect(uint32_t fashionID) {
  // False until a skin has been set. Refresh doesn't touch the mark, so call this again when the
  // card gets another skin.
  m_goSelect->SetActive(m_info && m_info->FashionID() == fashionID);
}
