/*
 * Lists named samples that open the windows of the plant weapons with made-up progress. Mine
 * writes that progress straight into the current player's data, and the windows then read it from
 * there, so it has to run before a window is filled. Most samples open their window directly,
 * while others go through the game's own ways in, such as a page jump or a click on an item.
 */
#include "features/plants/weapons/attribute_sums.h"
#include "features/plants/weapons/weapon_windows.h"
#include "game/event/IPlantExcWeapon.h"
#include "game/event/game_event.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "program/window_samples.h"

namespace {
constexpr int32_t kSunflower = 101;

// A weapon on level 3 with a star.
PlantWeapon Mine() {
  // The entry is changed in place, so callers may ignore the returned reference and still get the
  // new state. A current player with an entry for this plant must exist.
  PlantWeapon weapon = CurPlayer()->PlantExcWeaponDataMgr->GetPlantExcWeaponEntry(kSunflower);
  weapon->ExclusiveLev = 3;
  weapon->ExclusiveStar = 1;
  weapon->ExclusiveFight = 170;
  return weapon;
}
bool ShowWeapon(SamplePlayer& player, PlantExcWeaponFosterType way) {
  Mine();
  UISys::Mgr().ShowFullWindowAsync<PlantExcWeaponFosterUI>(
      [](Handle<PlantExcWeaponFosterUI> window) { window->InitUI(kSunflower); });
  Node* tabs = UISys::Mgr().GetUIWindowByType("PlantExcWeaponFosterUI")->m_go->FindBelow("m_tfTabNode");
  // The way doubles as the tab's position: levels are 0 and tap child 1, stars are 1 and tap child
  // 2.
  return player.Tap(*tabs->Children()[static_cast<size_t>(way) + 1]);  // the first child is the template
}
const WindowSample kSamples[] = {
    {"GameMainUI/weapons",
     [](SamplePlayer& player) {
       constexpr int32_t kWeapons = 2;
       if (!player.Open("GameMainUI")) return false;
       Mine();
       Features().JumpPage(GameMainButton::BtnPlant, kWeapons);
       return true;
     }},
    {"PlantExcWeaponFosterUI/levels", [](SamplePlayer& player) { return ShowWeapon(player, EXC_WEAPON_UP_LV); }},
    {"PlantExcWeaponFosterUI/stars", [](SamplePlayer& player) { return ShowWeapon(player, EXC_WEAPON_UP_STAR); }},
    {"PlantExcWeaponUnlockUI",
     [](SamplePlayer& player) {
       return player.Show<PlantExcWeaponUnlockUI>([](auto& window) { window.RefreshInfo(*Mine()); });
     }},
    {"PlantExcActiveSucceedUI",
     [](SamplePlayer& player) {
       return player.Show<PlantExcActiveSucceedUI>([](auto& window) { window.OnAsked({3201}); });
     }},
    {"PlantExcCollectMainUI",
     [](SamplePlayer& player) {
       Mine();
       CurPlayer()->PlantExcWeaponDataMgr->CollectLevel = 2;
       return player.Show<PlantExcCollectMainUI>([](auto&) {});
     }},
    {"GunAttrDetailUI",
     [](SamplePlayer& player) {
       Mine();
       return player.Show<GunAttrDetailUI>([](auto& window) { window.InitExcWeapon(); });
     }},
    {"PlantExcItemTipsUI",
     [](SamplePlayer&) {
       // Goes through the click on an item, so the choice of the tip window is exercised as well.
       // The result tells whether that window came up.
       BootyHelper::SimpleClickFunc(3201, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
       return static_cast<bool>(UISys::Mgr().GetWindow<PlantExcItemTipsUI>());
     }},
};
}  // namespace
