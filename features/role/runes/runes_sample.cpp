#include "features/role/runes/rune_collection.h"
#include "game/event/IFuWenUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "game/player/runes/fu_wen_data_mgr.h"
#include "program/window_samples.h"
#include "proto/rune.h"
#include "ui/window/open_window.h"

namespace {
constexpr uint32_t kFire = 4;
constexpr int32_t kFirst = 41, kSecond = 42, kCore = 46;

Ref<ItemInfo> Own(uint32_t rune) { return CurPlayer()->EquipData->GetFuWenItem(rune); }

// The player has runes of several qualities, three of them set.
bool HasRunes(SamplePlayer& player) {
  if (FuWenData().GetSlotEntry(kCore)) return true;
  for (const char* gift : {"addrune 2 7", "addrune 4 3", "addrune 5 2", "additem 3041 40", "addmoney 2 5000"}) {
    QexUtil::ExcuteGM(gift);
  }
  if (!player.Until([] { return Own(6455) && Own(6435); })) return false;
  const FuWenNetMgr::Inlay inlays[] = {
      {Own(6445)->ItemGID(), kFirst}, {Own(6414)->ItemGID(), kSecond}, {Own(6435)->ItemGID(), kCore}};
  FuWenNetMgr::Instance().FuWenInlayOneKeyReq(inlays);
  return player.Until([] { return static_cast<bool>(FuWenData().GetSlotEntry(kCore)); });
}
template <int32_t Page>
bool ShowPage(SamplePlayer& player) {
  return HasRunes(player) && OpenFullWindow("FuWenUI", {Page, 0});
}
bool ShowBag(SamplePlayer& player, const ShowFuWenBagParam& param) {
  if (!ShowPage<kFire>(player)) return false;
  GameEvent::Get<IFuWenUI>().ShowFuWenBag(param);
  return true;
}
template <class T>
bool Show(SamplePlayer& player) {
  return HasRunes(player) && player.Show<T>([](T&) {});
}

const WindowSample kSamples[] = {
    {"FuWenUI", &ShowPage<kFire>},
    {"FuWenUI/water", &ShowPage<3>},
    {"FuWenUI/bag",
     [](SamplePlayer& player) {
       return ShowBag(player, {FuWenBagScene::Equip, kFire, kFirst + 2, 0});
     }},
    {"FuWenUI/exchange",
     [](SamplePlayer& player) {
       return ShowBag(player, {FuWenBagScene::Exchange, kFire, kSecond, 6414});
     }},
    {"FuWenUI/browse", [](SamplePlayer& player) { return ShowBag(player, {}); }},
    {"FuWenDetailTipsUI",
     [](SamplePlayer& player) {
       if (!ShowPage<kFire>(player)) return false;
       ShowRuneTip({.Scene = FuWenTipScene::SlotEquiped, .FuWenID = 6445, .SlotID = kFirst});
       return true;
     }},
    {"FuWenXiLian",
     [](SamplePlayer& player) {
       return HasRunes(player) && player.Show<FuWenXiLian>([](FuWenXiLian& window) {
         window.Init({{0, kSecond}, 6414, 6424});
       });
     }},
    {"FuWenPropertyUI", &Show<FuWenPropertyUI>},
    {"FuWenResonanceUI", &Show<FuWenResonanceUI>},
    {"FuWenTuJianUI", &Show<FuWenTuJianUI>},
    {"FuWenOneClickComUI", &Show<FuWenOneClickComUI>},
    {"FuWenOneClickComUI/bag",
     [](SamplePlayer& player) {
       return HasRunes(player) && player.Show<FuWenOneClickComUI>([](FuWenOneClickComUI& window) {
         window.ShowTab(net::ComposeFuWenType::Bag);
       });
     }},
};
}  // namespace
