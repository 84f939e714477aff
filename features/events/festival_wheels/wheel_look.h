// The two wheels have the same rules and a look of their own.
#pragma once

#include <cstdint>
#include <string>

namespace ResDef {
enum class ActivityType : int32_t;
}  // namespace ResDef

struct WheelLook {
  ResDef::ActivityType Activity;  // the activity of the wheel and of its shop
  int32_t WheelTab, ShopTab;      // texts
  const char *WheelIcon, *WheelIconOn;
  int32_t Rules, Luck;     // texts
  const char* SkipTag;     // the name under which the player may choose not to be asked about diamonds again
  const char* CellBack;    // with the number of a quality; empty: all look the same
  uint32_t Big[2], Other;  // effects over the cell that has won
};
extern const WheelLook kFestivalWheel, kFashionWheel;
