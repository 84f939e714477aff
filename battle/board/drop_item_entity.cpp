/*
 * The chest has no timer of its own: it compares the battle clock with CreateTime whenever
 * UpdateState is called. The constructor reads the two delays and shows the chest at the actor it
 * came from. UpdateState then waits out AppearTime and hands over to CheckCollect, which runs the
 * opening phase and pays the gold at its end. The call that pays still returns true; the next one
 * returns false.
 */
#include "battle/board/drop_item_entity.h"

#include "battle/actor/actor_entity.h"
#include "battle/config/config_set.h"
#include "battle/config/monster_config_mgr.h"
#include "battle/config/param_config_mgr.h"
#include "battle/frame/battle_context.h"
#include "battle/player/battle_player.h"

namespace BattleCore {

DropItemEntity::DropItemEntity(BattlePlayer& targetPlayer, const BattleDropItemCfg& cfg,
                               const ActorEntity& fromActor)
    : Entity(targetPlayer.Context()), m_targetPlayer(targetPlayer), m_cfg(cfg) {
  const ParamConfigMgr& params = Context().cfg->Param;
  CreateTime = Context().time;
  // With another value in FuncVal[1], AppearTime keeps its initial value and the delay parameter
  // isn't used.
  if (m_cfg.FuncVal[1].AsInt() == 0) AppearTime = params.GetFloatParam(FuncIdDef::BattleDropBoxOpenDelay);
  CollectTime = params.GetFloatParam(FuncIdDef::BattleOpenBoxDurTime);
  transform.SetInitPos(fromActor.Position(), transform.Forward());
  CreateVisual();
}

bool DropItemEntity::UpdateState() {
  switch (m_itemState) {
    case DropItemState::Appear:
      if (Context().time - CreateTime < AppearTime) break;
      m_itemState = DropItemState::Idle;
      // Idle doesn't outlast this call, because CheckCollect moves on to Collecting or Destroy.
      CheckCollect();
      break;
    case DropItemState::Collecting: CheckCollect(); break;
    case DropItemState::Idle: break;
    case DropItemState::Destroy: return false;
  }
  return true;
}

void DropItemEntity::CheckCollect() {
  // Made at 10 with AppearTime 1 and CollectTime 2, the chest is opening from 11 and pays in the
  // first frame at 13 or later.
  if (Context().time - (CreateTime + AppearTime) < CollectTime) {
    m_itemState = DropItemState::Collecting;
    SendVisualEvent(EntityVisualEvent::LEVEL_DROP_ITEM_COLLECTING, Queueing::Merge);
  } else {
    m_itemState = DropItemState::Destroy;
    m_targetPlayer.AddGold(m_cfg.FuncVal[0].AsInt(), true);
  }
}

}  // namespace BattleCore
