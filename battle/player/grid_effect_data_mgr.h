// Stand-in: what cells of the board give to the plants on them.
#pragma once

namespace BattleCore {

class BattlePlayer;

class GridEffectDataMgr {
 public:
  explicit GridEffectDataMgr(BattlePlayer&) {}
  void Destroy() {}
};

}  // namespace BattleCore
