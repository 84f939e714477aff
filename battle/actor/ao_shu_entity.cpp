/*
 * Sets up the caster of a player's spells and passes on what concerns the player: the mana cost
 * comes from the player's spell manager, and damage goes into the player's own record. OwnPlayer
 * must therefore be set before either is asked for.
 */
#include "battle/actor/ao_shu_entity.h"

#include "battle/actor/actor_add_mp_cmpt.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"
#include "battle/player/player_entity_mgr.h"
#include "battle/skill/skill_caster.h"

namespace BattleCore {

bool AoShuEntity::OnEnterMap() {
  AddSkillCaster();
  AddCmpt<ActorAddMpCmpt>();
  transform.SetPosition({10000, 0, 0});
  return true;
}

int32_t AoShuEntity::GetSkillCostMp(int32_t originCost) const {
  return OwnPlayer->m_playerAoShuMgr->GetAoShuSkillMpCost(originCost);
}

void AoShuEntity::RecordDamage(const DamageInfo& damage, int32_t monsterType) {
  OwnPlayer->m_playerEntityMgr->RecordPlayerDamage(damage, monsterType);
}

}  // namespace BattleCore
