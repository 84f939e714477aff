#include "features/role/gems/gem_info.h"
#include "features/role/gems/gem_roll.h"
#include "features/role/gems/stone_windows.h"
#include "game/event/IEquipUI.h"
#include "game/net/qex_util.h"
#include "game/player/current_player.h"
#include "game/player/features.h"
#include "game/player/items/equip_data.h"
#include "game/player/items/equip_net_mgr.h"
#include "game/player/items/item_info.h"
#include "game/tables/skill_config_mgr.h"
#include "program/window_samples.h"
#include "ui/item/booty_helper.h"
#include "ui/window/open_window.h"

namespace {
constexpr int32_t kRed = 5101, kStars = 5115, kHat = 1;

// Stones of all levels, and five gems in the hat.
bool Fill(SamplePlayer& player) {
  for (const char* gift :
       {"additem 5201 7", "additem 5202 4", "additem 5203 3", "additem 5205 12", "additem 5208 3",
        "additem 5211 30", "additem 5212 1", "additem 5214 6", "additem 5115 2", "additem 5104 1",
        "additem 5111 1", "additem 5112 1", "additem 5113 1", "additem 5114 1", "additem 3002 60"}) {
    QexUtil::ExcuteGM(gift);
  }
  if (!player.Until([] { return CurPlayer()->EquipData->GetGemInfo(5114) != nullptr; })) return false;
  int32_t order = 0;
  for (int32_t gem : {kRed, 5111, 5112, 5113, 5114}) EquipNetMgr::Instance().GemInlayReq(gem, 1, kHat, ++order);
  int32_t frames = 0;  // the last reply closes the panel
  return player.Until(
      [&] { return CurPlayer()->EquipData->GetEquipGemByEquip(1, kHat).Count() == 5 && ++frames > 9; });
}
bool Ask(std::string_view window, std::vector<int32_t> numbers) {
  return static_cast<bool>(OpenWindow(window, numbers));
}

const WindowSample kSamples[] = {
    {"EquipSelectSettingGemUI",
     [](SamplePlayer& player) {
       return Fill(player) && Ask("EquipSelectSettingGemUI", {1, 1, 1});
     }},
    {"EquipSelectSettingGemUI/none",
     [](SamplePlayer&) {
       return Ask("EquipSelectSettingGemUI", {1, 1, 99});
     }},
    {"GemOneClickComUI", [](SamplePlayer& player) { return Fill(player) && Ask("GemOneClickComUI", {}); }},
    {"GemOneClickComUI/ticks",
     [](SamplePlayer& player) {
       return player.Open("GemOneClickComUI") && player.TapText("GemOneClickComUI", "筛选");
     }},
    {"GemTipsOutsideBag",
     [](SamplePlayer&) {
       BootyHelper::SimpleClickFunc(kStars, BootyItemType::BOOTY_ITEM_TYPE_GOODS);
       return Walker::IsOpen("GemTipsOutsideBag");
     }},
    {"GemSkillLinkDesUI",
     [](SamplePlayer& player) {
       return player.Show<GemSkillLinkDesUI>(
           [](auto& window) { window.Init(*SkillConfigMgr::Instance().GetSkillBaseConfig(5101)); });
     }},
    {"BaoshiXiLianUI",
     [](SamplePlayer& player) {
       return Fill(player) && player.Show<BaoshiXiLianUI>([](auto& window) { window.Init(kRed, kHat, 1); });
     }},
    {"GameMainUI/gem",
     [](SamplePlayer& player) {
       if (!player.Open("GameMainUI") || !Fill(player)) return false;
       Features().JumpPage(GameMainButton::BtnEquip, -1);
       GameEvent::Get<IEquipUI>().ShowGemTips(CurPlayer()->EquipData->GetGemInfo(kStars), true);
       return true;
     }},
    {"GameMainUI/gem_place",
     [](SamplePlayer& player) { return player.Open("GameMainUI/gem") && player.TapText("GameMainUI", "镶嵌"); }},
};
}  // namespace
