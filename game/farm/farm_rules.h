// What the rules of the farm share.
#pragma once

#include "game/text/time_util.h"
#include "game/text/tips.h"

inline uint32_t Now() { return static_cast<uint32_t>(TimeUtil::GetServerSeconds()); }

// True, after telling the player why if he shall know.
template <class... A>
bool Because(bool showTip, int32_t textId, const A&... values) {
  if (showTip) ShowTip(textId, values...);
  return true;
}
