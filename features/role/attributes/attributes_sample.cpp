/*
 * Dresses the player by game commands and requests, then opens the windows that tell what gear
 * gives as a set. Wear and the gem sample wait until the player's data shows the change before a
 * window opens, since these windows read that data when they are made.
 */
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/items/item_info.h"
#include "program/window_samples.h"
#include "proto/item.h"
#include "ui/window/open_window.h"

namespace {
// The player wears gear in all six places, and each piece has woken once.
bool Wear(SamplePlayer& player) {
  constexpr int32_t kPlaces = 6, kQuality = 6;
  // Places 1 to 6 give the items 4101 to 4106.
  for (int32_t place = 1; place <= kPlaces; ++place) QexUtil::ExcuteGM(Format("addgear {0} 6 1 5", 4100 + place));
  List<Ref<ItemInfo>> gear;
  // Runs at each try of the wait and fills the list afresh. Pieces of another quality are dropped,
  // so older gear doesn't disturb the count, but there must be exactly six of quality 6.
  auto areThere = [&] {
    gear = CurPlayer()->EquipData->GetItemListByType(net::ItemType::ITEM_EQUIP);
    std::erase_if(gear, [](const Ref<ItemInfo>& piece) { return piece->EquipQuality() != kQuality; });
    return gear.Count() == kPlaces;
  };
  if (!player.Until(areThere)) return false;
  for (const Ref<ItemInfo>& piece : gear) EquipNetMgr::Instance().WearEquipReq(piece->ItemGID());
  // The lowest quality reaches 6 only when no worn piece is left below it.
  return player.Until([] { return CurPlayer()->EquipData->GetEquippedMinQuality() == kQuality; });
}
bool Open(const char* window, const std::vector<int32_t>& numbers) {
  return static_cast<bool>(OpenWindow(window, numbers));
}
const WindowSample kSamples[] = {
    {"AddAttrDetailMainUI/quality",
     [](SamplePlayer& player) { return Wear(player) && Open("AddAttrDetailMainUI", {1}); }},
    {"AddAttrDetailMainUI/gems",
     [](SamplePlayer& player) {
       EquipNetMgr::Instance().GemInlayReq(5101, 1, 1, 1);
       // Waits for a gem on the first piece of the first page, where the request above has put it,
       // as the gem tab lists what is set in at that moment.
       return player.Until([] { return !CurPlayer()->EquipData->GetEquipGemByEquip(1, 1).Empty(); }) &&
              Open("AddAttrDetailMainUI", {3}) && player.TapText("AddAttrDetailMainUI", "宝石加成");
     }},
    {"EquipJuexingSuitUI", [](SamplePlayer& player) { return Wear(player) && Open("EquipJuexingSuitUI", {}); }},
};
}  // namespace
