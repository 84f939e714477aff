// Bonuses that rise in gears: with more plants of an element, with more builds of a set.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "ui/effect/replay.h"
#include "ui/style/house.h"

// "2/4/6" with the gear at place `lit` in its colour; -1: none. Without `other` the rest look like the text.
std::string GearLine(std::span<const int32_t> gears, int32_t lit, Color color, Color other = kNoColor);

// Flashes behind and before a badge, and tells the ticker of the battle.
class GearFlash {
 public:
  void Play(Handle<Node> down, Handle<Node> top, const std::string& report);

 private:
  Handle<UIEffectGo> m_down, m_top;
};
