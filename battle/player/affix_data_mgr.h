// Stand-in: the builds of a player and whom they help.
#pragma once

#include <cstdint>

namespace BattleCore {

class BattlePlayer;

class AffixDataMgr {
 public:
  explicit AffixDataMgr(BattlePlayer&) {}
  void AddAffix(uint32_t /*affixId*/, uint32_t /*actorId*/, bool /*isNewSelect*/) {}
  void RmvAffix(uint32_t /*affixId*/, uint32_t /*actorId*/) {}
  void OnDestory() {}
};

}  // namespace BattleCore
