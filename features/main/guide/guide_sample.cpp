#include <algorithm>

#include "features/battle/main/battle_walk.h"
#include "features/main/guide/follow_guide.h"
#include "features/main/guide/force_guide_ctrl.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

namespace {
bool ShowGuide(SamplePlayer& player, int32_t guide, int32_t step) {
  if (!BeginBattle(player)) return false;
  ForceGuide().StartForceGuide(guide);
  if (step > 1) ForceGuide().DoNextSequence(step);
  return ForceGuide().IsInForceGuide();
}

// Shows a guide of the farm; `taps` lead to its later steps.
bool ShowFarmGuide(SamplePlayer& player, int32_t guide, std::initializer_list<const char*> taps) {
  if (!BeginFarm(player)) return false;
  ForceGuide().StartForceGuide(guide);
  return std::ranges::all_of(taps, [&](const char* tap) { return player.Tap(tap); });
}

const WindowSample kSamples[] = {
    {"ForceGuideUI/drag", [](SamplePlayer& player) { return ShowGuide(player, 101, 1); }},
    {"ForceGuideUI/read", [](SamplePlayer& player) { return ShowGuide(player, 101, 4); }},
    {"ForceGuideUI/land", [](SamplePlayer& player) { return ShowGuide(player, 101, 3); }},
    {"ForceGuideUI/button", [](SamplePlayer& player) { return ShowGuide(player, 104, 2); }},
    {"ForceGuideUI/spell", [](SamplePlayer& player) { return ShowGuide(player, 104, 4); }},
    {"ForceGuideUI/speed", [](SamplePlayer& player) { return ShowGuide(player, 102, 1); }},
    {"ForceGuideUI/wish", [](SamplePlayer& player) { return ShowGuide(player, 110, 1); }},
    {"ForceGuideUI/farm", [](SamplePlayer& player) { return ShowFarmGuide(player, 201, {}); }},
    {"ForceGuideUI/decorations",
     [](SamplePlayer& player) {
       return ShowFarmGuide(player, 203,
                            {"GameMainUI/m_rectContent/m_rectInfo/m_rectPageParent/HomePage/m_goTopUI/"
                             "m_goDownNode/m_goSelfHomeNode/Buttons/m_btnDecoration"});
     }},
    {"GuideHandbookUI", [](SamplePlayer&) { return static_cast<bool>(OpenWindow("GuideHandbookUI", {1})); }},
};
}  // namespace
