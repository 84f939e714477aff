// What is done on the lands of a farm: by the player's finger, and then by the figure that plays it.
#pragma once

#include "base/list.h"
#include "base/ref.h"

namespace net {
struct CSBootyAwardList;
}

// What the player does with the chosen land, or with all of them when none is chosen.
enum class HomeFarmLandOperState : int32_t { None, Plant, Manure, Assist, LevelUp };

enum class HomeFarmRoleNPCAnimType : int32_t {
  None,
  Plant,
  OneKeyPlant,
  Manure,
  OneKeyManure,
  Collect,
  OneKeyCollect,
  Assist,
  OneKeyAssist,
  UnlockLand,
  Water,
  OneKeyWater,
  Pesticide,
  OneKeyPesticide,
  Steal
};

enum class HomeNeighboursUIPageType : int32_t { None, Friend, Stranger };

// Some work that the server was asked for. The server's news begin it, a figure plays it (HomeFarmLandMgr).
struct FarmWork {
  HomeFarmRoleNPCAnimType Type{};
  uint64_t Farm = 0;  // whose farm; 0: the player's own
  List<int32_t> Lands{};
  Ref<net::CSBootyAwardList> Rewards{};  // shown at its end
  bool IsPlaying = false;                // taps on lands are refused
};
