// Brings one item after the other to the first player, in modes where players can't refresh their items.
#pragma once

#include "battle/level/battle_level_logic.h"

namespace BattleCore {

class BattleMergeMgr;

class MoveBeltMgr {
 public:
  MoveBeltMgr(BattleLevelLogic& logic, const BattleFuncParamData& param) : m_ownLogic(logic), m_param(param) {}

  void OnGameplayStart();
  void OnUpdate();  // in each frame of the fight

 private:
  BattleMergeMgr* Board() const;  // the first player's; null without players

  BattleLevelLogic& m_ownLogic;
  BattleFuncParamData m_param;
  FP m_curTime;  // time gathered for the next item
};

}  // namespace BattleCore
