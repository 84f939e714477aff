// Whether somebody looks on. While a client catches up with its server, many frames pass at once: they are silent
// and write no numbers.
#pragma once

struct BattleVisualState {
  static inline bool Visible = true;
};
