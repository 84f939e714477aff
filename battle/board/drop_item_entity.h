// A silver chest on the field. It opens after a while and then pays gold to its player.
#pragma once

#include "battle/entity/entity.h"

namespace BattleCore {

class ActorEntity;
class BattlePlayer;
struct BattleDropItemCfg;

enum class DropItemState : int32_t { Appear = 0, Idle = 1, Collecting = 2, Destroy = 3 };

class DropItemEntity : public Entity {
 public:
  DropItemEntity(BattlePlayer& targetPlayer, const BattleDropItemCfg& cfg, const ActorEntity& fromActor);

  std::string name() const override { return "DropItemEntity"; }
  EntityTypeDefine GetTypeId() const override { return EntityTypeDefine::EntityDropItem; }

  // Call it in each frame. False once the chest has paid.
  bool UpdateState();

  const BattleDropItemCfg& DropItemCfg() const { return m_cfg; }
  BattlePlayer& TargetPlayer() const { return m_targetPlayer; }
  DropItemState ItemState() const { return m_itemState; }
  FP CreateTime, AppearTime, CollectTime;  // when it came, how long it stays closed, how long it opens

 private:
  void CheckCollect();

  BattlePlayer& m_targetPlayer;
  const BattleDropItemCfg& m_cfg;
  DropItemState m_itemState = DropItemState::Appear;
};

}  // namespace BattleCore
