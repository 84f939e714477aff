/*
 * Offers a sample that opens the attribute tip with fixed texts.
 */
#include "program/window_samples.h"
#include "ui/attr/attr_row.h"

static const WindowSample kDescription("AttrDescTipsUI", [](SamplePlayer& player) {
  return player.Show<AttrDescTipsUI>([](auto& window) { window.Init("暴击", "攻击时有概率造成双倍伤害"); });
});
