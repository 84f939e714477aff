#include "features/plants/pets/pet_windows.h"
#include "game/player/pets/pet_data_mgr.h"
#include "program/window_samples.h"

namespace {
constexpr uint32_t kDog = 1, kDragon = 4;

bool ShowPet(SamplePlayer& player, uint32_t id, PetFosterType way) {
  UISys::Mgr().ShowFullWindowAsync<PetFosterMainUI>(
      [&](Handle<PetFosterMainUI> window) { window->Init(PetDataMgr::Instance().GetPetData(id)); });
  Node* tabs = UISys::Mgr().GetUIWindowByType("PetFosterMainUI")->m_go->FindBelow("m_tfTabNode");
  return player.Tap(*tabs->Children()[static_cast<size_t>(way) + 1]);  // the first child is the template
}
const WindowSample kSamples[] = {
    {"PetFosterMainUI/levels", [](SamplePlayer& player) { return ShowPet(player, kDog, PET_UP_LV); }},
    {"PetFosterMainUI/stars", [](SamplePlayer& player) { return ShowPet(player, kDog, PET_UP_STAR); }},
    {"PetFosterMainUI/missing", [](SamplePlayer& player) { return ShowPet(player, kDragon, PET_UP_LV); }},
    {"ResetPetLevelUI",
     [](SamplePlayer& player) {
       return player.Show<ResetPetLevelUI>(
           [](auto& window) { window.Init(PetDataMgr::Instance().GetPetData(kDog)); });
     }},
    {"PetActiveUI",
     [](SamplePlayer& player) { return player.Show<PetActiveUI>([](auto& window) { window.Init(kDragon); }); }},
    {"PetUpStarSucceedUI",
     [](SamplePlayer& player) {
       return player.Show<PetUpStarSucceedUI>([](auto& window) { window.Init(kDog, 0); });
     }},
};
}  // namespace
