// The pages of the plant tab, over the main screen.
#include "features/plants/growth/plant_windows.h"
#include "game/event/IPlantUI.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/plants/plant_data_mgr.h"
#include "game/player/skins/player_fashion_data.h"
#include "program/window_samples.h"

namespace {
bool TapTab(SamplePlayer& player, const UIWindow& window, int32_t tab) {
  return player.Tap(
      *window.m_go->FindBelow("m_tfTabNode")->Children()[static_cast<size_t>(tab) + 1]);  // behind the template
}
// Shows the plant tab of the main screen, and one of its own tabs.
bool ShowPlantPage(SamplePlayer& player, int32_t part) {
  if (!player.Open("GameMainUI")) return false;
  Features().JumpPage(GameMainButton::BtnPlant, 0);
  return TapTab(player, *UISys::Mgr().GetUIWindowByType("GameMainUI"), part);
}
Ref<PlantData> Plant(int32_t id) { return CurPlayer()->PlantDataMgr->GetPlantData(id); }
bool ShowPlant(SamplePlayer& player, int32_t id, int32_t tab) {
  GameEvent::Get<IPlantUI>().OnShowNormalDetailUI(Plant(id));
  return TapTab(player, *UISys::Mgr().GetUIWindowByType("PlantFosterMainUI"), tab);
}
const WindowSample kSamples[] = {
    {"PlantFosterMainUI/levels", [](SamplePlayer& player) { return ShowPlant(player, 101, PLANT_UP_LV); }},
    {"PlantFosterMainUI/stars",
     [](SamplePlayer& player) {
       PlantWeapon weapon = CurPlayer()->PlantExcWeaponDataMgr->GetPlantExcWeaponEntry(101);
       weapon->ExclusiveLev = 3;
       weapon->ExclusiveStar = 2;
       return ShowPlant(player, 101, PLANT_UP_STAR);
     }},
    {"PlantFosterMainUI/missing", [](SamplePlayer& player) { return ShowPlant(player, 107, PLANT_UP_LV); }},
    {"PlantHybridDetailUI",
     [](SamplePlayer&) {
       GameEvent::Get<IPlantUI>().OnShowHybridDetailUI(Plant(201));
       return true;
     }},
    {"PlantAttrInfoUI",
     [](SamplePlayer& player) {
       return player.Show<PlantAttrInfoUI>([](auto& window) { window.Init(Plant(101)); });
     }},
    {"PlantAdvancedUI",
     [](SamplePlayer& player) { return player.Show<PlantAdvancedUI>([](auto& window) { window.Init(101, 0); }); }},
    {"PlantSkillUnLockUI",
     [](SamplePlayer& player) {
       return player.Show<PlantSkillUnLockUI>([](auto& window) { window.SetValue(10102, true); });
     }},
    {"HybridPlantUnlockUI",
     [](SamplePlayer& player) {
       return player.Show<HybridPlantUnlockUI>([](auto& window) { window.InitUI(201); });
     }},
    {"HybridPlantUnlockUI/skin",
     [](SamplePlayer& player) {
       return player.Show<HybridPlantUnlockUI>(
           [](auto& window) { window.InitFashionUI(CurPlayer()->FashionData->GetFashionInfoByID(51)); });
     }},
    {"GameMainUI/plants", [](SamplePlayer& player) { return ShowPlantPage(player, 0); }},
    {"GameMainUI/hybrids", [](SamplePlayer& player) { return ShowPlantPage(player, 1); }},
};
}  // namespace
