// Stand-in: what a hit does to its target.
#pragma once

namespace BattleCore {

class BattleContext;

class SkillDamageHelper {
 public:
  explicit SkillDamageHelper(BattleContext&) {}
};

}  // namespace BattleCore
