/*
 * Holds what the parts of the battle display share: the list of registered widgets, the current
 * guide, and how to close the open panel.
 */
#include "features/battle/hud/battle_hud.h"

namespace {
BattleGuide* g_guide = nullptr;

std::vector<HudWidget>& Widgets() {
  // Created on first use, so widgets can be registered during static initialisation.
  static auto& widgets = *new std::vector<HudWidget>;
  return widgets;
}
}  // namespace

void BattleHud::OnPanelOpen(Delegate<void()> close) {
  const Delegate<void()> closeOther = std::exchange(m_closePanel, close);
  // A panel that opens again isn't closed by itself.
  if (!(closeOther == close)) closeOther();
}

BattleGuide& Guide() {
  static BattleGuide none;
  return g_guide ? *g_guide : none;
}
void SetGuide(BattleGuide* guide) { g_guide = guide; }

void AddHudWidget(ResDef::ChapterType mode, HudPlace place, MakeHudWidget make) {
  Widgets().push_back({mode, place, make});
}
std::span<const HudWidget> HudWidgets() { return Widgets(); }
