/*
 * Leads a player through the tips for gear and reports whether each step worked. He looks at
 * another player's hat, gets a better one by command, puts it on from the comparing tip, and goes
 * on from the tip of the worn hat to the development window. The steps run in this order, and the
 * first that fails ends the walk.
 */
#include "client/walk/walker.h"
#include "game/event/IChatUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/item_info.h"
#include "proto/item.h"
#include "ui/item/item_tip.h"
#include "ui/window/ui_sys.h"

namespace {
constexpr uint32_t kBetterHat = 4101;
constexpr int32_t kRed = 6;

// Dereferences what is worn at position 1, so a hat must be worn whenever this is called.
const ItemInfo& Hat() { return *CurPlayer()->EquipData->GetEquippedEquipDataByPos(1); }
// Null until the bag holds a hat with both the id and the red quality, which lets the walk poll it
// after the command.
Ref<ItemInfo> HatInBag() {
  for (const Ref<ItemInfo>& each : CurPlayer()->EquipData->GetItemListByType(net::ItemType::ITEM_EQUIP)) {
    if (each->ItemID() == kBetterHat && each->EquipQuality() == kRed) return each;
  }
  return nullptr;
}

// Everybody's gear can be looked at on his card, and nothing else.
bool LooksAtSomebody(Walker& player) {
  constexpr uint64_t kMoss = 5002;
  GameEvent::Get<IChatUI>().ShowPlayerDetail(kMoss, 1, kMoss, "Moss");
  if (!player.Until([] { return Walker::IsOpen("PlayerDetailUI"); })) return false;
  Node* hat = UISys::Mgr().GetUIWindowByType("PlayerDetailUI")->m_go->FindBelow("Pos1");
  if (!hat || !player.Tap(*hat->Children().back()) || !player.Until([] { return Walker::IsOpen("EquipTipsUI"); }))
    return false;
  // In this container is m_btnDevelopment, which Walk_gear_tips taps for the player's own hat. For
  // somebody else's it has to be hidden.
  if (UISys::Mgr().GetUIWindowByType("EquipTipsUI")->m_go->FindBelow("m_goBtnContainer")->ActiveSelf()) return false;
  player.Say("A player's card tells about his hat.");
  return player.TapBeside("EquipTipsUI") && player.Tap("PlayerDetailUI/m_rectContainer/ImgBg/m_btnClose");
}

bool WearsTheBetterOne(Walker& player) {
  QexUtil::ExcuteGM("addgear 4101 6");
  if (!player.Until([] { return HatInBag() != nullptr; })) return false;
  ShowItemTip("EquipCompareTipsUI", {.Goods = HatInBag(), .IsFromBag = true});
  if (!player.Tap("EquipCompareTipsUI/m_rectContainer/m_itemClickEquip/m_goBtnContainer/m_btnEquip")) return false;
  // The tap alone is no proof, so the step counts only when the worn hat has become the red one.
  if (!player.Until([] { return Hat().EquipQuality() == kRed; })) return false;
  player.Say("Beside the worn hat the red one is better: he puts it on.");
  return true;
}
}  // namespace

// What tips tell about gear leads to better gear, and into the forge.
bool Walk_gear_tips(Walker& player) {
  if (!LooksAtSomebody(player) || !WearsTheBetterOne(player)) return false;
  ShowItemTip("EquipTipsUI", {.Goods = CurPlayer()->EquipData->GetEquippedEquipDataByPos(1)});
  return player.Tap("EquipTipsUI/m_rectBox/m_goBtnContainer/m_btnDevelopment") &&
         player.Tap("EquipDevelopMainUI/m_rectContainer/m_btnClose");
}
