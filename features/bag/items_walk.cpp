/*
 * Leads a player through his items: his card, a worn piece that grows, a chest that arrives and is
 * taken again while the connection is down. A step sends a request or a command, then waits until
 * the player's data shows the result. The first step that fails ends the walk with false.
 */
#include "client/walk/walker.h"
#include "game/event/IChatUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/items/item_info.h"
#include "game/red_point/red_points.h"
#include "game/text/text_config_mgr.h"

namespace {
constexpr uint32_t kFood = 3001, kChest = 3010;
constexpr int32_t kConnectionLost = 20020020;

int32_t Count(uint32_t item) { return CurPlayer()->GetItemCountByItemId(item); }
// InGame_bag hangs the bag's red point on this function type.
bool HasNews() { return IsRed(ResDef::FuncType::FUNC_TYPE_ROLE); }

bool IsGear(int32_t place, uint32_t level) {
  return CurPlayer()->EquipData->GetEquippedEquipDataByPos(place)->Level() == level;
}

// The tap on the close button also proves that the card has opened.
bool LooksAtHimself(Walker& player) {
  const PlayerData& me = *CurPlayer();
  GameEvent::Get<IChatUI>().ShowPlayerDetail(me.roleid, static_cast<int32_t>(me.WorldID), me.SvrUin, me.roleName);
  return player.Tap("PlayerDetailUI/m_rectContainer/ImgBg/m_btnClose");
}
}  // namespace

// What he wears grows, a chest arrives, and what is taken while he is away is gone.
bool Walk_items(Walker& player) {
  const EquipData& gear = *CurPlayer()->EquipData;
  if (gear.GetEquippedCount() != 3 || gear.GetAllBagItemCnt() < 20) return false;
  if (!LooksAtHimself(player)) return false;
  player.Say("He owns {0} kinds of things and wears {1} pieces.", gear.GetAllBagItemCnt(),
             gear.GetEquippedCount());

  // Read before the request, because afterwards it could already be the new level.
  uint32_t level = gear.GetEquippedEquipDataByPos(1)->Level();
  EquipNetMgr::Instance().RequestLevelUp(gear.GetEquippedEquipDataByPos(1)->ItemGID(), false);
  if (!player.Until([&] { return IsGear(1, level + 1); })) return false;
  player.Say("His hat has level {0}.", level + 1);

  // Counts the gift in advance: with 2 chests now, the walk waits for 3.
  int32_t chests = Count(kChest) + 1;
  QexUtil::ExcuteGM("additem 3010 1");
  if (!player.Until([&] { return Count(kChest) == chests && HasNews(); })) return false;
  player.Say("A chest arrives, and the bag has a red point.");

  int32_t food = Count(kFood);
  // `chests` includes the gift, so none is left.
  QexUtil::ExcuteGM(Format("steal 3010 {0}", chests));
  QexUtil::ExcuteGM("restart");
  if (!player.Read(G::R(kConnectionLost))) return false;
  // Zero chests show that the new data is here; only then do the food and the red point tell
  // anything. The same food as before means that nothing else was lost.
  if (!player.Until([] { return Count(kChest) == 0; }) || Count(kFood) != food || HasNews()) return false;
  player.Say("The connection was lost; what was taken meanwhile is gone.");
  return true;
}
