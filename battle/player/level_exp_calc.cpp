/*
 * Turns experience into levels. AddExp pays for one level after the other from the rows of the
 * current chapter, and Change writes the result to the player and tells it what changed.
 */
#include "battle/player/level_exp_calc.h"

#include "battle/actor/player_entity.h"
#include "battle/config/battle_config_mgr.h"
#include "battle/config/config_set.h"
#include "battle/config/level.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"

namespace BattleCore {

const BattleLvUpConfig* LevelExpCalc::RowOf(int32_t level) const {
  const ChapterConfig* chapter = m_owner.Context().logic->GetCurChapterConfig();
  return chapter ? m_owner.Context().cfg->Battle.GetBattleLvUpConfig(chapter->LvUpLibId, level) : nullptr;
}

void LevelExpCalc::Change(int32_t level, int32_t exp, const BattleLvUpConfig* row) {
  // Has to be filled before the player's fields are overwritten, as it keeps their old values.
  ExpParam change{m_owner.Level, level, m_owner.Exp, exp};
  if (row) {
    change.curLevelExp = row->NeedExp;
    change.boxLibId = row->BoxLibId;
  }
  m_owner.Level = level;
  m_owner.Exp = exp;
  m_owner.OnExpChg(change);
}

void LevelExpCalc::InitCurStageExpValue(int32_t level, int32_t exp) {
  const BattleLvUpConfig* row = RowOf(level);
  if (!row) return;
  // Written ahead of Change, so that the start is reported with equal old and new values and not
  // as a gain.
  m_owner.Level = level;
  m_owner.Exp = exp;
  Change(level, exp, row);
}

void LevelExpCalc::AddExp(int32_t exp) {
  FP bonus;
  if (const PlayerEntity* hero = m_owner.MainPlayerEntity()) {
    hero->ImpactSkillAttr(ActorAttrDataType::ExperienceBonus, bonus, 0, 0);
  }
  int32_t total = m_owner.Exp + exp + (exp * bonus).AsInt();
  int32_t level = m_owner.Level;
  if (!m_owner.Context().logic->GetCurChapterConfig()) return Change(level, 0, nullptr);
  const int32_t maxLevel = m_owner.Context().logic->GetMaxPlayerLv();
  // At the last level nothing is written or reported.
  if (level >= maxLevel) return;
  const BattleLvUpConfig* row = RowOf(level);
  // With 35 points and levels that need 10 and 20, two levels are gained and 5 points stay.
  while (row && total >= row->NeedExp) {
    total -= row->NeedExp;
    if (++level == maxLevel) return Change(level, 0, row);
    row = RowOf(level);
  }
  // Without a row for the level reached, the remaining points are dropped.
  Change(level, row ? total : 0, row);
}

}  // namespace BattleCore
