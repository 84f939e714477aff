// The base of all parts of a battle that run in each frame, in a fixed order (battle.cpp).
#pragma once

namespace BattleCore {

class Battle;
class BattleContext;

class BattleSystem {
 public:
  explicit BattleSystem(Battle& battle) : m_ownBattle(battle) {}
  virtual ~BattleSystem() = default;
  BattleSystem(const BattleSystem&) = delete;
  BattleSystem& operator=(const BattleSystem&) = delete;

  Battle& OwnBattle() const { return m_ownBattle; }
  BattleContext& Context() const;

  virtual void FixedUpdate() {}
  virtual void FlushVisualEvent() {}
  virtual void OnDestroy() {}

 private:
  Battle& m_ownBattle;
};

}  // namespace BattleCore
