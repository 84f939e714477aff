// What is counted about a player while he fights.
#include "battle/actor/actor_entity.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"

namespace BattleCore {

void BattlePlayer::RecordKillMonsterNum(const ActorEntity& monster) {
  if (monster.CreateData.m_monsterParam->SkillSummon) return;
  ++(monster.IsBoss()    ? m_killMonsterNum.BossNum
     : monster.IsElite() ? m_killMonsterNum.EliteNum
                         : m_killMonsterNum.NormalNum);
  Context().logic->SendVisualEvent(EntityVisualEvent::LEVEL_KILL_MONSTER_NUM_CHG, Queueing::Merge);
}

bool BattlePlayer::CheckSecondKillCD() const {
  const FP interval = Context().cfg->Param.GetFloatParam(FuncIdDef::SecondKillInterval);
  return m_curSecondKillTime + interval <= Context().time;
}

void BattlePlayer::RecordSecondKillTime() { m_curSecondKillTime = Context().time; }

}  // namespace BattleCore
