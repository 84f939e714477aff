/*
 * Registers samples that show a guide at a certain step within a battle, and one for the handbook.
 * ShowGuide needs a battle first, then starts the guide, moves it on, and succeeds if the guide is
 * still running.
 */
#include "features/battle_main/battle_walk.h"
#include "features/guide/force_guide_ctrl.h"
#include "program/window_samples.h"
#include "ui/window/open_window.h"

namespace {
bool ShowGuide(SamplePlayer& player, int32_t guide, int32_t step) {
  if (!BeginBattle(player)) return false;
  ForceGuideCtrl::Instance().StartForceGuide(guide);
  // A started guide stands at step 1 already, so only later steps need the jump: 101 at step 4
  // takes it, 101 at step 1 doesn't.
  if (step > 1) ForceGuideCtrl::Instance().DoNextSequence(step);
  return ForceGuideCtrl::Instance().IsInForceGuide();
}

const WindowSample kSamples[] = {
    {"ForceGuideUI/drag", [](SamplePlayer& player) { return ShowGuide(player, 101, 1); }},
    {"ForceGuideUI/read", [](SamplePlayer& player) { return ShowGuide(player, 101, 4); }},
    {"ForceGuideUI/land", [](SamplePlayer& player) { return ShowGuide(player, 101, 3); }},
    {"ForceGuideUI/button", [](SamplePlayer& player) { return ShowGuide(player, 104, 2); }},
    {"ForceGuideUI/speed", [](SamplePlayer& player) { return ShowGuide(player, 102, 1); }},
    {"GuideHandbookUI", [](SamplePlayer&) { return static_cast<bool>(OpenWindow("GuideHandbookUI", {1})); }},
};
}  // namespace
