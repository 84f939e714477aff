// The stars of a piece of gear: eight places, which begin anew with the ninth star.
#pragma once

#include <vector>

#include "ui/plant_item/star_item.h"

struct ItemInfo;

void ShowEquipStars(UIWindowBase& owner, std::vector<Handle<StarItem>>& stars, Handle<Node> row,
                    Item<StarItemView> itemTemplate, const Ref<ItemInfo>& piece);
