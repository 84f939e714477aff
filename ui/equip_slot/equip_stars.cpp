/*
 * Fills a row with eight star icons, lit according to the star level of the piece.
 */
#include "ui/equip_slot/equip_stars.h"

#include "game/player/items/item_info.h"
#include "ui/style/ui_common_cfg.h"

void ShowEquipStars(UIWindowBase& owner, std::vector<Handle<StarItem>>& stars, Handle<Node> row,
                    Item<StarItemView> itemTemplate, const Ref<ItemInfo>& piece) {
  constexpr uint32_t kPlaces = 8;
  uint32_t star = piece->EquipStarLv();
  // Star 8 gives 7 % 8 + 1 = 8 and star 9 gives 1. 0 is handled apart, as the unsigned 0 - 1 would
  // wrap and light all eight.
  uint32_t lit = star == 0 ? 0 : (star - 1) % kPlaces + 1;
  owner.AdjustIconNum(stars, kPlaces, row, itemTemplate);
  for (uint32_t i = 0; i < kPlaces; ++i) {
    stars[i]->SetStarIcon(i < lit ? UICommonCfg::GetEquipStarImageName(piece) : "role_icon_jx_b");
  }
}
