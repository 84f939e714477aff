// Stand-in: the builds of a player and whom they help.
#pragma once

#include "battle/actor/actor_types.h"
#include "battle/player/affix_effect_data.h"

namespace BattleCore {

class BattlePlayer;

class AffixDataMgr {
 public:
  explicit AffixDataMgr(BattlePlayer&) {}
  void AddAffix(uint32_t /*affixId*/, uint32_t /*actorId*/, bool /*isNewSelect*/) {}
  void RmvAffix(uint32_t /*affixId*/, uint32_t /*actorId*/) {}
  // What an actor of this kind starts with.
  OrderedList<const AffixSubSkillEffectData*> GetSubSkillDatas(ActorEntityType) const { return {}; }
  OrderedList<const AffixBuffEffectData*> GetBuffDatas(ActorEntityType) const { return {}; }
  OrderedList<const AffixAttrEffectData*> GetAttrDatas(ActorEntityType) const { return {}; }
  void OnDestory() {}
};

}  // namespace BattleCore
