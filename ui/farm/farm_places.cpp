/*
 * Things of a farm are kept in one list for the whole program, and a figure's order is worked out
 * from their heights at each question.
 */
#include "ui/farm/farm_places.h"

#include <algorithm>

#include "base/list.h"

namespace {
struct Thing {
  Handle<Node> Place;
  int32_t Order;
};
List<Thing>& Things() {
  static List<Thing> things;
  return things;
}
}  // namespace

void EnterFarm(Handle<Node> thing, int32_t order) {
  // The old entry goes first, so a thing has one order; destroyed things are swept out too.
  std::erase_if(Things(), [&](const Thing& each) { return !each.Place || each.Place == thing; });
  if (thing) Things().push_back({thing, order});
}

int32_t FarmOrderAt(Vec3 place) {
  int32_t behind = 0, inFront = 0;  // the highest order behind that place, and the lowest in front of it
  bool isCovered = false;
  for (const Thing& thing : Things()) {
    if (!thing.Place || !thing.Place->Active()) continue;
    // At equal height the thing counts as behind.
    if (thing.Place->WorldPosition().y >= place.y) {
      behind = std::max(behind, thing.Order);
    } else {
      inFront = isCovered ? std::min(inFront, thing.Order) : thing.Order;
      isCovered = true;
    }
  }
  // The front wins: with 8 behind and 12 in front the figure gets 11. With nothing on either side
  // it gets 1.
  return isCovered ? inFront - 1 : behind + 1;
}
