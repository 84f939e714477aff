#include "base/format.h"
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
// One of each kind of goods that look alike: tickets, stones, drops, pieces of plants.
static bool ShowGoods(SamplePlayer& player) {
  constexpr struct {
    int32_t First, Last;
  } kGoods[] = {{2101, 2112}, {3001, 3015}, {3101, 3105}, {3401, 3403}, {3601, 3602},
                {3611, 3615}, {3721, 3722}, {3801, 3803}, {3821, 3823}, {3904, 3912}};
  for (const auto& goods : kGoods) {
    for (int32_t id = goods.First; id <= goods.Last; ++id) QexUtil::ExcuteGM(Format("additem {0} 3", id));
  }
  return ShowBag(player, EquipPageTabType::Material);
}
static const WindowSample kBag[] = {
    {"GameMainUI/bag_goods", &ShowGoods},
    {"GameMainUI/bag_gear", [](SamplePlayer& player) { return ShowBag(player, EquipPageTabType::Equip); }},
    {"GameMainUI/bag_stones", [](SamplePlayer& player) { return ShowBag(player, EquipPageTabType::Stone); }},
    {"GameMainUI/bag_filter",
     [](SamplePlayer& player) {
       return ShowBag(player, EquipPageTabType::Stone) && player.TapText("GameMainUI", "全部部位");
     }},
};
