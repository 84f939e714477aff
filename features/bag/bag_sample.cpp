#include "game/event/IChatUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/items/equip_data.h"
#include "program/window_samples.h"

// What others see of the player: he wears what the server has given him.
static const WindowSample kOwnCard("PlayerDetailUI/own", [](SamplePlayer& player) {
  const PlayerData& me = *CurPlayer();
  GameEvent::Get<IChatUI>().ShowPlayerDetail(me.roleid, static_cast<int32_t>(me.WorldID), me.SvrUin, me.roleName);
  return player.Until([] { return Walker::IsOpen("PlayerDetailUI"); });
});

// The bag on the role page, with better gear than he wears, and gems that are worth something.
static bool ShowBag(SamplePlayer& player, EquipPageTabType tab) {
  if (!player.Open("GameMainUI")) return false;
  int32_t before = CurPlayer()->EquipData->GetAllBagItemCnt();
  for (const char* gift : {"addgear 4101 4 1 1", "addgear 4101 2 1 0", "addgear 4102 5 2 3", "addgear 4104 3 1 0",
                           "addgear 4201 6 1 0", "addgear 4103 7 1 2", "additem 5104 1", "additem 5111 2"}) {
    QexUtil::ExcuteGM(gift);
  }
  if (!player.Until([&] { return CurPlayer()->EquipData->GetAllBagItemCnt() >= before + 6; })) return false;
  Features().JumpPage(GameMainButton::BtnEquip, static_cast<int32_t>(tab));
  return true;
}
static const WindowSample kBag[] = {
    {"GameMainUI/bag_gear", [](SamplePlayer& player) { return ShowBag(player, EquipPageTabType::Equip); }},
    {"GameMainUI/bag_stones", [](SamplePlayer& player) { return ShowBag(player, EquipPageTabType::Stone); }},
    {"GameMainUI/bag_filter",
     [](SamplePlayer& player) {
       return ShowBag(player, EquipPageTabType::Stone) && player.TapText("GameMainUI", "全部部位");
     }},
};
