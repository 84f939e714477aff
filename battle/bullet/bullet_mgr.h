// Stand-in: everything that flies.
#pragma once

#include "battle/core/battle_system.h"

namespace BattleCore {

class BulletMgr : public BattleSystem {
 public:
  using BattleSystem::BattleSystem;
  void ClearBullet() {}
};

}  // namespace BattleCore
