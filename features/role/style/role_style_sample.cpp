#include "engine/content/content.h"
#include "features/role/style/role_style_windows.h"
#include "game/event/IRoleStyleSettingUI.h"
#include "game/event/game_event.h"
#include "program/window_samples.h"
#include "ui/window/ui_sys.h"

namespace {
using Page = RoleStyleSettingPageType;

bool Show(Page page, HeadUIType kind = HeadUIType::None) {
  GameEvent::Get<IRoleStyleSettingUI>().ShowRoleStyleSettingUI(page, static_cast<uint32_t>(kind));
  return true;
}
// Waits until the server has told what the player owns, as the worn thing is chosen anew then; then chooses
// another one.
bool Choose(SamplePlayer& player, HeadUIType kind, std::string_view name) {
  int32_t frames = 30;
  return Show(Page::Decoration, kind) && player.Until([&] { return --frames < 0; }) &&
         player.TapText("RoleStyleSettingUI", name);
}
const WindowSample kSamples[] = {
    {"RoleStyleSettingUI", [](SamplePlayer&) { return Show(Page::None); }},
    {"RoleStyleSettingUI/frames",
     [](SamplePlayer& player) { return Choose(player, HeadUIType::head_BorderPage, "玫瑰头像框"); }},
    {"RoleStyleSettingUI/bubbles",
     [](SamplePlayer& player) { return Choose(player, HeadUIType::Chat_IconPage, "阳光气泡"); }},
    {"PlayerChooseLocalPhotoUI",
     [](SamplePlayer&) {
       PlayerChooseLocalPhotoUI::Folder = Content::Path("large");
       UISys::Mgr().ShowWindow<PlayerChooseLocalPhotoUI>();
       return true;
     }},
    {"RoleStyleSettingUI/backgrounds", [](SamplePlayer&) { return Show(Page::Bg); }},
    {"RoleStyleSettingUI/titles",
     [](SamplePlayer& player) { return Show(Page::Title) && player.TapText("RoleStyleSettingUI", "丰收之星"); }},
    {"RoleStyleSettingUI/sold",
     [](SamplePlayer& player) { return Show(Page::Title) && player.TapText("RoleStyleSettingUI", "金币大亨"); }},
};
}  // namespace
