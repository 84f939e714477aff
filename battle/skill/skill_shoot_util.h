// Stand-in: whom a shot touches.
#pragma once

namespace BattleCore {

class BattleContext;

class SkillShootUtil {
 public:
  explicit SkillShootUtil(BattleContext&) {}
};

}  // namespace BattleCore
