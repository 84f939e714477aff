#include "game/player/features.h"
#include "program/window_samples.h"

static const WindowSample kRole("GameMainUI/role", [](SamplePlayer& player) {
  if (!player.Open("GameMainUI")) return false;
  Features().JumpPage(GameMainButton::BtnEquip, 0);
  return true;
});
