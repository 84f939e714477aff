#include "game/event/IShengWuUI.h"
#include "game/event/game_event.h"
#include "game/net/qex_util.h"
#include "game/player/beasts/sheng_wu_data_mgr.h"
#include "game/player/beasts/sheng_wu_net_mgr.h"
#include "program/window_samples.h"
#include "ui/beast_item/sheng_wu_item.h"
#include "ui/window/open_window.h"

namespace {
constexpr int32_t kFox = 501, kLion = 505;
bool Open(int32_t page) { return static_cast<bool>(OpenFullWindow("ShengWuMainUI", {page})); }

// The player owns some beasts, and all that they grow from.
bool Give(SamplePlayer& player) {
  for (const char* gift :
       {"addbeast 502 30", "addbeast 505 30", "addbeast 501 60", "addmoney 2 90000", "additem 3601 90",
        "additem 3602 40", "additem 3611 20", "additem 3613 3", "additem 3615 9"}) {
    QexUtil::ExcuteGM(gift);
  }
  return player.Until([] { return ShengWuDataMgr::Instance().GetShengWuData(kLion) != nullptr; });
}
bool Grow(SamplePlayer& player, size_t tab) {
  if (!Give(player)) return false;
  ShengWuNetMgr::Instance().ShengWuRefineReq(kFox, true, 3611);
  GameEvent::Get<IShengWuUI>().ShowShengWuUpUI(kFox);
  Node* tabs = UISys::Mgr().GetUIWindowByType("ShengWuUpUI")->m_go->FindBelow("m_tfTabNode");
  return player.Tap(*tabs->Children()[tab]);  // the first child is the template
}

const WindowSample kSamples[] = {
    {"ShengWuMainUI/draw", [](SamplePlayer& player) { return Give(player) && Open(1); }},
    {"ShengWuMainUI/own", [](SamplePlayer& player) { return Give(player) && Open(2); }},
    {"ShengWuMainUI/handbook", [](SamplePlayer& player) { return Give(player) && Open(3); }},
    {"ShengWuUpUI/level", [](SamplePlayer& player) { return Grow(player, 1); }},
    {"ShengWuUpUI/refine", [](SamplePlayer& player) { return Grow(player, 2); }},
    {"ShengWuUpUI/star", [](SamplePlayer& player) { return Grow(player, 3); }},
    {"ShengWuTuJianDescUI",
     [](SamplePlayer&) {
       GameEvent::Get<IShengWuUI>().ShowShengWuTuJianDescUI(504);
       return true;
     }},
    {"ShengWuTuJianDescUI/of_another",
     [](SamplePlayer& player) {
       ShowBeastTip(ShengWuDataMgr::Instance().GetShengWuData(kFox));
       return player.Until([] { return Walker::IsOpen("ShengWuTuJianDescUI"); });
     }},
    {"ShengWuBreakSuccessUI",
     [](SamplePlayer&) {
       return static_cast<bool>(OpenWindow("ShengWuBreakSuccessUI", {5, 3, kFox}));
     }},
    {"ShengWuBreakSuccessUI/refining",
     [](SamplePlayer&) {
       return static_cast<bool>(OpenWindow("ShengWuBreakSuccessUI", {kFox, 0}));
     }},
    {"ShengWuResonanceUI", [](SamplePlayer&) { return static_cast<bool>(OpenWindow("ShengWuResonanceUI")); }},
    {"GunAttrDetailUI/beasts",
     [](SamplePlayer& player) {
       return Give(player) && OpenWindow("GunAttrDetailUI", {3, 0});
     }},
};
}  // namespace
