#include "client/walk/walker.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"

// The player finds better gear in his bag, and wears it.
bool Walk_bag(Walker& player) {
  constexpr int32_t kHat = 1, kShoes = 6, kPink = 7;
  const EquipData& gear = *CurPlayer()->EquipData;
  const int32_t before = gear.GetAllBagItemCnt();
  for (const char* gift : {"addgear 4101 7 1 0", "addgear 4106 7 1 0"}) QexUtil::ExcuteGM(gift);
  if (!player.Until([&] { return gear.GetAllBagItemCnt() == before + 2; })) return false;
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_ROLE) || !player.TapText("GameMainUI", "装备")) return false;
  player.Say("{0} things lie in the bag.", gear.GetAllBagItemCnt());

  auto isPink = [&](int32_t place) { return gear.GetEquippedEquipDataByPos(place)->EquipQuality() == kPink; };
  if (!player.TapText("GameMainUI", "一键穿戴")) return false;
  if (!player.Until([&] { return isPink(kHat) && isPink(kShoes); })) return false;
  player.Say("A better hat and shoes are put on at once.");
  return player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
