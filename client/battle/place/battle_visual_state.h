// Whether the player sees the frames that are played. While the client catches up with the server, many frames
// pass at once: these make no sounds and show no numbers.
#pragma once

struct BattleVisualState {
  static inline bool Visible = true;
};
