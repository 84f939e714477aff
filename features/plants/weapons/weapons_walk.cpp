/*
 * Plays through the growth of weapon entry 101 by game commands and taps, and checks the player's
 * data after the steps that change it. Wake, Raise and Collect each run as one chain of &&, so the
 * first tap or wait that fails ends the walk with false. Their order matters: Raise opens the
 * entry that Wake has activated, and both start from the same text in GameMainUI, so each has to
 * leave that text within reach.
 */
#include "client/walk/walker.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/plant_weapons/plant_exc_weapon_data_mgr.h"

namespace {
// Looked up anew at each call, so the waits see the present state; a current player and an entry
// 101 must exist.
const PlantExcWeaponEntry& Wand() { return *CurPlayer()->PlantExcWeaponDataMgr->GetPlantExcWeaponEntry(101); }
const char* const kWand = "太阳权杖";

bool Wake(Walker& player) {
  // Sent before the wait below, which ends only when CanActPlantExcWeapon turns true.
  for (const char* gift : {"additem 3211 30", "addmoney 2 2000", "additem 3201 2"}) QexUtil::ExcuteGM(gift);
  return player.Until([] { return Wand().CanActPlantExcWeapon(); }) && player.TapText("GameMainUI", kWand) &&
         player.TapBeside("PlantExcActiveSucceedUI") && player.TapBeside("PlantExcWeaponUnlockUI") &&
         player.Until([] { return Wand().IsActive(); });
}

bool Raise(Walker& player) {
  const std::string window = "PlantExcWeaponFosterUI/m_rectContainer/";
  const std::string page = window + "Case/m_tfPageNode/WeaponGrowthPage/m_goUpgrade/";
  return player.TapText("GameMainUI", kWand) && player.Tap(page + "m_btnUp5") &&
         player.Until([] { return Wand().ExclusiveLev == 6; }) &&
         player.Tap(window + "Case/m_tfTabNode/m_itemTab[1]") && player.Tap(page + "m_btnUp") &&
         player.TapBeside("PlantExcWeaponUpStarSuccessUI") && player.TapBeside("PlantExcWeaponUnlockUI") &&
         player.Until([] { return Wand().ExclusiveStar == 1; }) && player.Tap(window + "m_btnClose");
}

bool Collect(Walker& player) {
  return player.TapText("GameMainUI", "收集") && player.TapText("PlantExcCollectMainUI", "激活") &&
         player.Until([] { return CurPlayer()->PlantExcWeaponDataMgr->CollectLevel == 1; }) &&
         player.Tap("PlantExcCollectMainUI/m_rectContainer/m_btnClose");
}
}  // namespace

// The sunflower's wand is woken, gets levels and a star, and is worth a step of the collection.
bool Walk_weapons(Walker& player) {
  QexUtil::ExcuteGM("openfunc 230");
  using enum ResDef::FuncType;
  if (!player.TapMain(FUNC_TYPE_PLANT) || !player.TapText("GameMainUI", "专属武器")) return false;
  if (!Wake(player) || !Raise(player) || !Collect(player)) return false;
  player.Say("The wand has level {0} and a star.", Wand().ExclusiveLev);
  return player.TapMain(FUNC_TYPE_FIGHT);
}
