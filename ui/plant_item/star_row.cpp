/*
 * Turns a star value into a row of lit and grey icons.
 */
#include "ui/plant_item/star_row.h"

#include "game/player/actor_helper.h"
#include "game/tables/plant_config_mgr.h"

void ShowStars(UIWindowBase& owner, std::vector<Handle<StarItem>>& stars, Handle<Node> row, uint32_t star,
               StarRow shown) {
  constexpr uint32_t kAll = 5;
  auto quality = PlantTables().GetStarQualityCfg(star);
  uint32_t lit = ActorHelper::GetPlantStarViewCount(star, quality);
  // With 3 lit, Five gives 5 icons, of which indexes 3 and 4 are grey. Without a quality row no
  // grey ones are added.
  uint32_t least = !quality || shown == StarRow::Lit ? 0 : shown == StarRow::Five ? kAll : 1;
  uint32_t count = std::max(lit, least);
  row->SetActive(count > 0);
  owner.AdjustIconNum(stars, static_cast<int32_t>(count), row);
  for (uint32_t i = 0; i < count; ++i) stars[i]->UpdateItem(quality, i >= lit);
}
