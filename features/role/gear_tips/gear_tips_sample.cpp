/*
 * Gives the window samples a way to open the gear tips without playing up to them. Two samples
 * show a crown that Crown builds by hand and that lies in no bag, one shows the hat that the
 * current player wears, and the last goes through BootyHelper with nothing but an item id. They
 * return true as soon as they have asked for the window.
 */
#include "features/role/gear_tips/gear_tips.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "program/window_samples.h"
#include "proto/item.h"
#include "ui/item/booty_helper.h"

namespace {
// A crown with levels, stars, stones and extra attributes.
Ref<ItemInfo> Crown(int32_t quality) {
  constexpr uint32_t kCrown = 4301, kStone = 5202, kLifeStone = 5213;
  auto crown = MakeRef<ItemInfo>();
  crown->UpdateData(kCrown, 24, 1);
  crown->m_itemGID = 9001;
  crown->m_equipQuality = quality;
  // The piece began at quality 3 and now stands at the asked one, 6 or 5 below.
  crown->m_initQuality = 3;
  crown->m_equipPrefix = 2;
  crown->m_equipStarLv = 6;
  crown->m_extraAttrData = MakeRef<net::CSExtraAttrData>();
  crown->m_extraAttrData->ExtraAttrCount = 3;
  for (int32_t i = 0; i < 3; ++i) {
    net::CSExtraAttrEntry& attr = *crown->m_extraAttrData->ExtraAttrList[i];
    attr.AttrID = static_cast<uint8_t>(i + 1);
    attr.AddType = 1;
    // Ids 1, 2 and 3 get 60, 120 and 180, so the rows can be told apart.
    attr.AttrValue = 60.0f * static_cast<float>(i + 1);
  }
  for (uint32_t stone : {kStone, kLifeStone}) {
    auto hole = MakeRef<net::CSEquipHoleStone>();
    hole->StoneID = stone;
    crown->m_equipHoleStone.push_back(hole);
  }
  return crown;
}

Ref<ItemInfo> WornHat() { return CurPlayer()->EquipData->GetEquippedEquipDataByPos(1); }

const WindowSample kSamples[] = {
    {"EquipTipsUI",
     [](SamplePlayer&) {
       ShowItemTip("EquipTipsUI", {.Goods = Crown(6), .IsFromBag = true});
       return true;
     }},
    {"EquipTipsUI/worn",
     [](SamplePlayer&) {
       ShowItemTip("EquipTipsUI", {.Goods = WornHat()});
       return true;
     }},
    {"EquipCompareTipsUI",
     [](SamplePlayer&) {
       ShowItemTip("EquipCompareTipsUI", {.Goods = Crown(5), .IsFromBag = true});
       return true;
     }},
    {"EquipDetailTipsUI",
     [](SamplePlayer&) {
       BootyHelper::SimpleClickFunc(4201, BootyItemType::BOOTY_ITEM_TYPE_EQUIP);
       return true;
     }},
};
}  // namespace
