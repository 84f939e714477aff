// The boxes of chapters: each waits at a stage of its chapter. The server keeps how far the player has taken them,
// and decides at each claim which ones it pays out.
#pragma once

#include <cstdint>

namespace ResDef {
struct ChapterBoxConfig;
}

struct ChapterBoxes {
  static bool IsReceived(const ResDef::ChapterBoxConfig& box, int32_t difficult);
  static bool IsReached(const ResDef::ChapterBoxConfig& box, int32_t difficult);
  static bool CanClaim(const ResDef::ChapterBoxConfig& box, int32_t difficult) {
    return IsReached(box, difficult) && !IsReceived(box, difficult);
  }
  // Claims all boxes that are due. The rewards are shown, and the new state comes by itself.
  static void Claim(int32_t type, int32_t difficult);
  // The last chapter below that group with a box to take; 0: none.
  static int32_t FindClaimable(int32_t type, int32_t difficult, int32_t beforeGroup);
};
