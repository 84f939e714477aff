/*
 * Walks through the gear tips in the running client as a player would. He looks at the hat on
 * somebody's card, gets a red hat by a GM command, puts it on from the compare tip, and goes from
 * the tip of his new hat into the forge and out again. The parts build on each other: each one
 * must leave the screen as the next expects it, and the walk ends with false at the first step
 * that fails.
 */
#include <algorithm>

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
constexpr int32_t kRed = 6;

// Looked up anew at each call, so a wait on it sees the hat change.
const ItemInfo& Hat() { return *CurPlayer()->EquipData->GetEquippedEquipDataByPos(1); }
bool HasHatInBag() {
  // Kept in a variable so that begin and end come from the same list.
  const auto gear = CurPlayer()->EquipData->GetItemListByType(net::ItemType::ITEM_EQUIP);
  // Goes by quality alone, so the bag must hold no red gear before the command, or the wait ends
  // too early.
  return std::any_of(gear.begin(), gear.end(), [](auto& each) { return each->EquipQuality() == kRed; });
}

// The player looks at the gear on somebody's card; there is nothing to be done with it.
bool LooksAtSomebody(Walker& player) {
  constexpr uint64_t kMoss = 15002;
  GameEvent::Get<IChatUI>().ShowPlayerDetail(kMoss, 1, kMoss, "Moss");
  if (!player.Until([] { return Walker::IsOpen("PlayerDetailUI"); })) return false;
  Node* hat = UISys::Mgr().GetUIWindowByType("PlayerDetailUI")->m_go->FindBelow("Pos1");
  // The icon is the last child of its place. The null check comes first, since the next one
  // dereferences the node.
  if (!hat || !player.Tap(*hat->Children().back()) || !player.Until([] { return Walker::IsOpen("EquipTipsUI"); }))
    return false;
  // Another player's piece must offer no buttons.
  if (UISys::Mgr().GetUIWindowByType("EquipTipsUI")->m_go->FindBelow("m_goBtnContainer")->ActiveSelf())
    return false;
  player.Say("A player's card tells about his hat.");
  // The tip is closed before the card below it, and both must go before the main screen can be
  // tapped.
  return player.TapBeside("EquipTipsUI") && player.Tap("PlayerDetailUI/m_rectContainer/ImgBg/m_btnClose");
}

// The bag shows the best hat first, and the player wears it.
bool WearsTheBetterOne(Walker& player) {
  QexUtil::ExcuteGM("addgear 4101 6");
  // The command's result doesn't come at once, so the bag is watched until the hat is there.
  if (!player.Until([] { return HasHatInBag(); })) return false;
  if (!player.TapMain(ResDef::FuncType::FUNC_TYPE_ROLE) || !player.TapText("GameMainUI", "装备")) return false;
  const Node* list = UISys::Mgr().GetUIWindowByType("GameMainUI")->m_go->FindBelow("m_scrollEquip");
  if (!player.Tap(list->Path() + "/Content/EquipPageBagNodeItemGroup/m_hlayItems/m_itemSlot[0]")) return false;
  if (!player.Tap("EquipCompareTipsUI/m_rectContainer/m_itemClickEquip/m_goBtnContainer/m_btnEquip")) return false;
  // The tap only asks for the change; the worn hat turning red shows that it took place.
  if (!player.Until([] { return Hat().EquipQuality() == kRed; })) return false;
  player.Say("Beside the worn hat the red one is better: he puts it on.");
  return true;
}
}  // namespace

// What tips tell about gear leads to better gear, and into the forge.
bool Walk_gear_tips(Walker& player) {
  if (!LooksAtSomebody(player) || !WearsTheBetterOne(player)) return false;
  // Without IsFromBag and Owner the piece counts as worn by the player, which brings the
  // development button that is tapped next.
  ShowItemTip("EquipTipsUI", {.Goods = CurPlayer()->EquipData->GetEquippedEquipDataByPos(1)});
  return player.Tap("EquipTipsUI/m_rectBox/m_goBtnContainer/m_btnDevelopment") &&
         player.Tap("EquipDevelopMainUI/m_rectContainer/m_btnClose") &&
         player.TapMain(ResDef::FuncType::FUNC_TYPE_FIGHT);
}
