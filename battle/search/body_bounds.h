// The ground that each actor of a side covers. It is cut into strips, along and across, and each strip knows by
// bits which actors stand there, so a search tests only actors that are near. Worked out anew when an actor of the
// side has moved, grown, come or gone.
#pragma once

#include <algorithm>
#include <bit>
#include <cstdint>
#include <span>
#include <vector>

#include "battle/actor/actor_types.h"
#include "battle/search/ground_shapes.h"

namespace BattleCore {

class ActorEntityMgr;

struct GroundBounds {
  TSVector2 min, max;

  bool IsApart(const GroundBounds& other) const {
    // No branches: a search asks this of every actor, and the processor would guess them wrongly.
    return static_cast<int>(min.x > other.max.x) | (min.y > other.max.y) | (max.x < other.min.x) |
           (max.y < other.min.y);
  }
};

class BodyBounds {
 public:
  explicit BodyBounds(const ActorEntityMgr& ownMgr) : m_ownMgr(ownMgr) {}

  void OnBodyChanged(ActorEntitySide side) { m_sides[static_cast<size_t>(side)].isCurrent = false; }

  bool IsAnybodyNear(ActorEntitySide side, const GroundBounds& place) {
    const Near near(Of(side), place);
    for (size_t word = 0; word < near.words; ++word) {
      if (near[word]) return true;
    }
    return false;
  }
  // Calls for each actor near the place, with its index in the side's list, in order. No actor may move meanwhile.
  template <class F>
  void ForEachNear(ActorEntitySide side, const GroundBounds& place, F&& call) {
    const Side& all = Of(side);
    const Near near(all, place);
    for (size_t word = 0; word < near.words; ++word) {
      for (uint64_t bits = near[word]; bits; bits &= bits - 1) {
        const size_t index = word * 64 + static_cast<size_t>(std::countr_zero(bits));
        if (!all.bounds[index].IsApart(place)) call(index);
      }
    }
  }

 private:
  static constexpr size_t kStrips = 64;
  // Strips are a quarter wide. What lies outside the field counts to the outermost strips.
  static size_t StripOf(FP place) {
    return static_cast<size_t>(std::clamp<int64_t>((place.RawValue() >> 30) + kStrips / 2, 0, kStrips - 1));
  }

  // For each strip the actors that begin in it or before it, and those that end in it or behind it.
  struct Axis {
    std::vector<uint64_t> begun, unended;

    void Fill(std::span<const GroundBounds> bounds, size_t words, FP TSVector2::*axis);
  };
  struct Side {
    std::vector<GroundBounds> bounds;  // in the order of the side's list
    size_t words = 0;                  // words with a bit for each actor
    Axis x, y;
    bool isCurrent = false;
  };
  struct Near {
    Near(const Side& side, const GroundBounds& place)
        : words(side.words),
          rows{side.x.begun.data() + StripOf(place.max.x) * words,
               side.x.unended.data() + StripOf(place.min.x) * words,
               side.y.begun.data() + StripOf(place.max.y) * words,
               side.y.unended.data() + StripOf(place.min.y) * words} {}
    uint64_t operator[](size_t word) const {
      return rows[0][word] & rows[1][word] & rows[2][word] & rows[3][word];
    }

    size_t words;
    const uint64_t* rows[4];
  };

  const Side& Of(ActorEntitySide side);

  const ActorEntityMgr& m_ownMgr;
  Side m_sides[static_cast<size_t>(ActorEntitySide::SideCnt)];
};

// Bounds of a shape. An actor apart from them is never touched, however the exact test rounds.
GroundBounds BoundsAround(TSVector place, FP reach);
GroundBounds BoundsOf(const ActorRaycastInput& ray);
GroundBounds BoundsOf(const ActorSphereOverlapInput& circle);
GroundBounds BoundsOf(const ActorRangeOverlapInput& sector);
GroundBounds BoundsOf(const BoxVer& box);
GroundBounds BoundsOf(const ActorSpherecastInput& cast);

}  // namespace BattleCore
