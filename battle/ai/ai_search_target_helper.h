// Finds whom an actor attacks on its own, by rows of the search table.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/num/ordered_list.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

struct AISearchTargetConfig;
struct BoxVer;
class ActorEntityMgr;

class AISearchTargetHelper {
 public:
  explicit AISearchTargetHelper(ActorEntityMgr& ownMgr) : m_ownMgr(ownMgr) {}

  // The nearest enemy in range, or null. An enemy that stands almost on the same spot is taken at once.
  ActorRef FindNearTarget(ActorEntity& source, const AISearchTargetConfig* searchConfig) const;
  // The nearest of `tryTargets` within a square around the source, or null.
  static ActorRef CheckIsSpecTargetNear_SphereBox(ActorEntity& source, const OrderedList<ActorEntity*>& tryTargets,
                                                  const AISearchTargetConfig* searchConfig);
  static bool CheckTargetIsInSearchRange(ActorRef target, ActorEntity& source,
                                         const AISearchTargetConfig* searchConfig);
  // The area ahead of a walking source, as wide and long as the table says. False while the source stands.
  static bool GetSearchBox(const ActorEntity& source, const AISearchTargetConfig& searchConfig, BoxVer& box);

 private:
  ActorEntityMgr& m_ownMgr;
};

}  // namespace BattleCore
