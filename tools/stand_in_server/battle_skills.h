// What a player can do in battles because of the things he owns.
#pragma once

#include "config/rows/skill_caster.h"
#include "game/tables/ao_shu_cfg_mgr.h"
#include "proto/battle_player.h"

namespace stand_in {

// A skill has the number of its build. 0: none.
inline void Learn(net::CSBattlePlayerBaseData& fighter, uint32_t build) {
  if (build == 0 || fighter.BuildCnt == fighter.BuildList.Max()) return;
  fighter.BuildList[static_cast<size_t>(fighter.BuildCnt++)] = build;
}

// Spells have a skill for each of their levels, and a build by which offers of skills know that they are there.
inline void BringSpell(net::CSBattlePlayerBaseData& fighter, int32_t spell, int32_t level) {
  const auto row = AoShuTables().GetAoShuLevelUpCfg(spell, level);
  if (!row) return;
  net::CSBattleAoShuData& spells = *fighter.AoShuData;
  net::CSBattleAoShuEntry& entry = *spells.AoShuList[static_cast<size_t>(spells.AoShuCount++)];
  entry.XianFaID = spell;
  entry.Level = level;
  entry.Pos = static_cast<uint8_t>(spells.AoShuCount);
  entry.SkillID = row->SkillID;
  Learn(fighter, static_cast<uint32_t>(row->BuildID));
}

}  // namespace stand_in
