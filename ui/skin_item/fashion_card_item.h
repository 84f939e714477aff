// A skin as a card: its picture and stars, and whether the player wears it, could get it, or lacks it.
//
//   card->Refresh(skin);                              of the player who is logged in
//   card->BindClickEvent<&SkinPage::OnClickCard>(this);
#pragma once

#include "game/player/player_data_base.h"
#include "game/player/skins/fashion_info.h"
#include "ui/plant_item/star_item.h"
#include "ui/skin_item/skin_item_ui.h"
#include "ui/window/ui_event_item.h"

// Five stars. After the fifth they begin again, in the colour of the next quality.
struct FashionStarNode : Bound<FashionStarNode, FashionStarNodeView, UIWindowWidget> {
  // `isActive` false: the skin isn't his, and no star shines. `isHideBlackStar`: only those that shine are seen.
  void RefreshStar(uint32_t fashionStar, bool isActive, bool isHideBlackStar = false);

 private:
  std::vector<Handle<StarItem>> m_stars;
};

struct FashionCardItem : Bound<FashionCardItem, FashionCardItemView, UIEventItem<FashionCardItem>> {
  // `owner`: another player whose skin it is.
  void Refresh(const Ref<::FashionInfo>& fashionInfo, const PlayerDataBase* owner = nullptr);
  // The skin of a player who takes part in a battle.
  void Refresh(const Ref<::FashionInfo>& fashionInfo, RoleBodyType body, uint64_t roleId);
  void SetSelect(uint32_t fashionID);  // marks it if it is that skin
  void SetRedPointActive(bool active) { m_tfRedNode->SetActive(active); }

  const Ref<::FashionInfo>& FashionInfo() const { return m_info; }

 private:
  Ref<::FashionInfo> m_info;
  Handle<FashionStarNode> m_stars;
};
