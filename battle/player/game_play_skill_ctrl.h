// Stand-in: the perks of a player.
#pragma once

#include "battle/record/player_records.h"

namespace BattleCore {

class ActorEntity;
class BattlePlayer;
class SkillAttrCmpt;

class GamePlaySkillCtrl {
 public:
  explicit GamePlaySkillCtrl(BattlePlayer&) {}
  List<GPSkillData> GetCacheGPSkillData() const { return {}; }
  List<GPSkillFreqData> GetGPSkillFreqData() const { return {}; }
  void FightStageStart() {}
  void Destroy() {}
  void GamePlaySkillProcessAdjustAttr(SkillAttrCmpt&) {}
  void GamePlaySkillProcessSkill(ActorEntity&) {}
};

}  // namespace BattleCore
