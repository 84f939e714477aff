#include "battle/actor/actor_add_mp_cmpt.h"

#include "battle/actor/actor_entity.h"
#include "battle/config/config_set.h"
#include "battle/config/level_cfg_mgr.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/level/battle_level_logic.h"
#include "battle/player/battle_player.h"
#include "battle/player/battle_player_ao_shu_mgr.h"

namespace BattleCore {

void ActorAddMpCmpt::Awake() {
  m_actor.Event.KillEntity.Add<&ActorAddMpCmpt::OnKillEntity>(this);
  m_pvpKillAddMap = Context().cfg->Level.GetPvpParam(PvpDuelFuncID::PVP_FUNC_KILL_ENTITY_ADD_MP).AsInt();
}

void ActorAddMpCmpt::OnDestroy() { m_actor.Event.KillEntity.Remove<&ActorAddMpCmpt::OnKillEntity>(this); }

void ActorAddMpCmpt::OnKillEntity(ActorRef killed, uint32_t, int32_t) {
  if (!killed) return;
  BattlePlayerAoShuMgr& spells = *m_actor.OwnPlayer->m_playerAoShuMgr;
  if (killed->ActorType() == ActorEntityType::eMonster) {
    const auto* monster = Context().cfg->Monster.GetMonsterCfg(killed->ActorConfigId());
    if (!m_actor.IsDied() && monster && monster->AddMP > 0) spells.AddMP(monster->AddMP);
  } else if (Context().logic->IsDuel()) {
    spells.AddMP(m_pvpKillAddMap);
    spells.CheckNeedPlayAuShu();
  }
}

}  // namespace BattleCore
