// The things that monsters drop for a player: gold in chests, chips, scores and boxes with a skill.
#pragma once

#include <memory>

#include "battle/board/drop_item_entity.h"
#include "battle/num/ordered_list.h"

namespace BattleCore {

struct BattleDropLibCfg;

class BattleDropItemMgr {
 public:
  explicit BattleDropItemMgr(BattlePlayer& ownPlayer) : m_ownPlayer(ownPlayer) {}

  void OnUpdate();
  void DestroyAll();  // chests that are still closed pay nothing
  // False when the monster drops nothing. A drop that is worth nothing also counts.
  bool OnActorDie(const ActorEntity& victim);

  const SwapList<std::unique_ptr<DropItemEntity>>& Chests() const { return m_dropItemList; }

 private:
  bool CreateDropItemByMonsterDie(uint32_t libId, int32_t count, FP ratio, const ActorEntity& victim);
  OrderedList<const BattleDropLibCfg*> GetRandomDropItemParam(uint32_t libId, int32_t count) const;
  void CreateDropItemEntity(const BattleDropItemCfg& item, const ActorEntity& victim);
  int32_t ScoreOf(const BattleDropItemCfg& item, const ActorEntity& victim) const;

  BattlePlayer& m_ownPlayer;
  SwapList<std::unique_ptr<DropItemEntity>> m_dropItemList;
};

}  // namespace BattleCore
