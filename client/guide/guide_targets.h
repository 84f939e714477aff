// What a step of the tutorial points at when no window and node name it: lands of the farm, decorations. The room
// that shows such a thing says in its InGame_...() how to find it:
//
//   AddGuideTarget(ForceGuideTriggerType::SHOW_HOMEFARMPLANT, FindGuideTarget::Plain<&FindFirstLand>());
#pragma once

#include <string>

#include "base/delegate.h"
#include "base/object.h"

class Node;

// The events for which guides of the farm wait.
enum class ForceGuideTriggerType : int32_t {
  NONE,
  OPEN_HOMEPAGE,
  SHOW_HOMEFARMPLANT,
  OPEN_HOMEPAGE_CAN_MANURE,
  OPEN_HOMEPAGE_FINISH_GUIDE,
  SHOW_HOMEFARMMANUREUI,
  SELECT_HOMEDECORATION_TAB,
  SELECT_HOMEDECORATION_ITEM,
};

using FindGuideTarget = Delegate<Handle<Node>(const std::string& param)>;
void AddGuideTarget(ForceGuideTriggerType trigger, FindGuideTarget find);
// Null while the thing isn't on the screen, and for a trigger without a function.
Handle<Node> GuideTarget(ForceGuideTriggerType trigger, const std::string& param);
