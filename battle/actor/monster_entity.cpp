#include "battle/actor/monster_entity.h"

#include "battle/actor/actor_data.h"
#include "battle/config/config_set.h"
#include "battle/frame/battle_context.h"

namespace BattleCore {

bool MonsterEntity::OnCreate() {
  m_cfg = Context().cfg->Monster.GetMonsterCfg(CreateData.m_monsterParam->m_monsterID);
  return m_cfg != nullptr;
}

bool MonsterEntity::OnInitActorAttr() {
  ActorAttrData& base = Data->BaseData();
  if (const ActorAttrData* given = CreateData.m_monsterParam->m_summonAttr.get()) {
    base = *given;
  } else {
    base.Atk = m_cfg->Atk;
    base.Hp = m_cfg->Hp.AsInt();
    base.HpCount = m_cfg->HpCount;
  }
  Data->RefreshAttr();
  ConfigData.m_diedDestroyTime = m_cfg->DiedDestroyTime;
  return true;
}

}  // namespace BattleCore
