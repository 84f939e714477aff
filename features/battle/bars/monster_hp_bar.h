// Hit points over those who fight, and the large bar of a boss.
#pragma once

#include "features/battle/bars/battle_bars_ui.h"
#include "features/battle/bars/over_actor.h"

inline float PartOf(float value, float whole) { return whole > 0 ? value / whole : 0; }

struct MonsterHpBarUI : OverActor<MonsterHpBarUI, MonsterHpBarUIView> {
  // Without `follows` the bar keeps its place and size, and is shown empty when its actor is dead.
  void InitData(GameActor& actor, bool follows = true);
  void Refresh();  // once a frame
  void ManuallySetHpFillAmount(float part);

 private:
  void ShowLayers(int32_t count);
  int32_t m_lastHpCount = 0;
  int32_t m_layer = -1;
  bool m_follows = true;
};
