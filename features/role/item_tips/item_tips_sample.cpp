#include "features/role/item_tips/item_tips.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "program/window_samples.h"
#include "ui/item/booty_helper.h"

namespace {
constexpr auto kGoods = BootyItemType::BOOTY_ITEM_TYPE_GOODS;

// Opens the tip of an item that is shown as a reward.
template <uint32_t kItem>
bool See(SamplePlayer&) {
  BootyHelper::SimpleClickFunc(kItem, kGoods);
  return true;
}
template <uint32_t kSkin>
bool SeeSkin(SamplePlayer&) {
  ShowSkinTip(kSkin);
  return true;
}
// Opens the tip of an item in the bag, which has nine of it.
template <uint32_t kItem>
bool Hold(SamplePlayer& player) {
  QexUtil::ExcuteGM(Format("additem {0} 9", kItem));
  if (!player.Until([] { return CurPlayer()->EquipData->GetItemNum(kItem) > 0; })) return false;
  BootyHelper::CommonClickFunc(CurPlayer()->EquipData->GetBagItemByItemID(kItem)[0], kGoods, 0, true, false);
  return true;
}

const WindowSample kSamples[] = {
    {"ItemTipsUI", &See<3001>},
    {"ItemTipsUI/gold", &See<1002>},
    {"ItemTipsUI/bag", &Hold<3911>},
    {"ItemTipsUI/festival", &Hold<3912>},
    {"UseGoodsUI", &See<3908>},
    {"UseGoodsUI/bag", &Hold<3908>},
    {"UseGoodsUI/money", &Hold<3910>},
    {"PlantItemTipsUI", &See<3905>},
    {"PlantItemTipsUI/hybrid", &See<3906>},
    {"PlantItemTipsUI/pet", &See<3907>},
    {"StyleTipsUI", &Hold<3902>},
    {"StyleTipsUI/head", &See<3901>},
    {"StyleTipsUI/bubble", &Hold<3903>},
    {"StyleTipsUI/title", &See<3904>},
    {"FashionItemTipsUI", &See<3111>},
    {"FashionItemTipsUI/weapon", &Hold<3115>},
    {"FashionItemTipsUI/spell", &Hold<3401>},
    {"BgFashionItemTipsUI", &Hold<3116>},
    {"FashionItemTipsUI/first", &SeeSkin<1>},
    {"FashionItemTipsUI/plant", &SeeSkin<41>},
    {"BgFashionItemTipsUI/locked", &SeeSkin<32>},
    {"ItemDecomposeConfirmUI",
     [](SamplePlayer& player) {
       return Hold<3911>(player) && player.Tap("ItemTipsUI/m_rectBg/m_goBtnGroup/m_btnBreakDown");
     }},
    {"BoxCustomUseUI",
     [](SamplePlayer& player) { return Hold<3909>(player) && player.Tap("UseGoodsUI/m_rectBg/m_btnUse"); }},
};
}  // namespace
