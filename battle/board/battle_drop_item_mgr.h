// Stand-in: what monsters drop, until it is collected.
#pragma once

namespace BattleCore {

class ActorEntity;
class BattlePlayer;

class BattleDropItemMgr {
 public:
  explicit BattleDropItemMgr(BattlePlayer&) {}
  void OnUpdate() {}
  void DestroyAll() {}
  // Whether it dropped something.
  bool OnActorDie(ActorEntity&) { return false; }
};

}  // namespace BattleCore
