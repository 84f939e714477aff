#include "features/role/guns/gun_windows.h"
#include "program/window_samples.h"
#include "proto/gun.h"

namespace {
constexpr int32_t kSkill = 1;

// A gun on level 7 with its first skill.
void Master(SamplePlayer& player) {
  auto gun = MakeRef<net::CSNotifyGunData>();
  gun->Level = 7;
  gun->SkillCnt = 1;
  gun->SkillList[0]->SkillID = kSkill;
  gun->SkillList[0]->SkillLv = 2;
  player.Hear(gun);
}
const WindowSample kSamples[] = {
    {"WeaponUI/mastery",
     [](SamplePlayer& player) {
       Master(player);
       UISys::Mgr().ShowFullWindowAsync<WeaponUI>(
           [](Handle<WeaponUI> window) { window->SwitchPage(static_cast<int32_t>(WeaponPageType::Mastery)); });
       return static_cast<bool>(UISys::Mgr().GetWindow<WeaponUI>());
     }},
    {"WeaponMasteryUpSkillUI",
     [](SamplePlayer& player) {
       Master(player);
       return player.Show<WeaponMasteryUpSkillUI>([](auto& window) { window.Init(kSkill, 2); });
     }},
    {"WeaponMasteryBreakSuccUI",
     [](SamplePlayer& player) {
       Master(player);
       return player.Show<WeaponMasteryBreakSuccUI>([](auto& window) { window.Init(4, 5); });
     }},
    {"WeaponMasteryPropertyUI",
     [](SamplePlayer& player) {
       Master(player);
       return player.Show<WeaponMasteryPropertyUI>([](auto&) {});
     }},
};
}  // namespace
