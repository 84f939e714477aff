#include "config/rows/fashion.h"
#include "features/role/skins/star_windows.h"
#include "game/player/current_player.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

namespace {
constexpr uint32_t kGuard = 2, kWand = 22;

bool Show(std::string_view window, const std::vector<int32_t>& numbers) {
  return static_cast<bool>(OpenWindow(window, numbers));
}
// The guard's skill is in the first slot.
bool ChooseSkill(SamplePlayer& player) {
  const std::string page = "FashionUI/m_rectContainer/Case/m_tfPageNode/FashionSkillPage/";
  return Show("FashionUI", {2}) && player.TapText(page + "m_itemNoSelectRoot", "槽位1") &&
         player.TapText(page + "m_itemSelectRoot", "放入") && player.Until([] {
           return CurPlayer()->FashionData->GetSlotEquipedCount(1, ResDef::FashionType::ClothFashionType, 1) == 1;
         });
}
const WindowSample kSamples[] = {
    {"FashionUI/slot", &ChooseSkill},
    {"FashionUI/skills",
     [](SamplePlayer& player) { return ChooseSkill(player) && player.TapText("FashionUI", "返回"); }},
    {"FashionUpStarUI",
     [](SamplePlayer& player) { return player.Show<FashionUpStarUI>([](auto& window) { window.Init(kGuard); }); }},
    {"FashionActiveUI",
     [](SamplePlayer& player) { return player.Show<FashionActiveUI>([](auto& window) { window.Init(kWand); }); }},
    {"FashionActiveUI/spell",
     [](SamplePlayer& player) {
       return player.Show<FashionActiveUI>([](auto& window) { window.Init(AoShuTables().GetAoShuBaseConfig(1)); });
     }},
    {"FashionStarUpSuccessUI",
     [](SamplePlayer& player) {
       return player.Show<FashionStarUpSuccessUI>([](auto& window) { window.InitUI(kGuard, 2); });
     }},
    {"FashionStarUpSuccessUI/gun",
     [](SamplePlayer& player) {
       return player.Show<FashionStarUpSuccessUI>([](auto& window) { window.InitUI(kWand, 2); });
     }},
    {"FashionSkillOverviewUI",
     [](SamplePlayer&) {
       return Show("FashionSkillOverviewUI", {kWand, 1, 0});
     }},
};
}  // namespace
