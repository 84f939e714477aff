// The targets that a shot has reached, and how. The elements that wait for the shot are told of it, and each may
// drop targets from a copy of its own before it looks at the rest.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/num/ordered_list.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

class ActorEntity;
class BattleContext;
struct DamageInfo;

struct SkillShootTargetData {
  TSVector m_inDir = {};  // the direction in which the shot came
  ActorRef m_target = {};
  bool m_isMiss = false;
  bool m_isDead = false;  // the target died of the shot
  bool m_isCrit = false;
  FP m_damageRatio = 1;
  int32_t m_magicType = 0;
  int32_t m_shootIndex =
      0;  // 1 for the first actor that this shoot id hit in the cast, then 2 ...; 0 when hit again
};

class SkillTriggleShootData {
 public:
  OrderedList<SkillShootTargetData> m_listTarget;  // in the order of the hits
  int32_t m_shootId = 0;
  TSVector m_damageHitPos;
  TSVector m_bulletHitPos;
  bool m_isFromFlyObjHit = false;
  TSVector m_trigleRuleEventPos;
  ActorRef m_TrigleRuleEventIgnoreEntity;  // left out by the lasers and bullets that follow
  bool LastBullet = false;                 // the last bullet of the weapon
  bool FirstBullet = false;                // the first bullet of the cast

  // Prepares for the next shot. Only what says how the shot came is forgotten; the places of the last hit stay.
  void Reset(int32_t shootId);
  // Without a damage record the shot hits and does nothing else.
  void Set(ActorRef target, int32_t shootId, TSVector shootInDir, const DamageInfo* damage);
  void Set(const OrderedList<ActorEntity*>& targets, int32_t shootId, TSVector creatorPos,
           const DamageInfo* damage);

  void LeftTargetByMagicType(int32_t magicType);
  void LeftTargetBybuffStateId(int32_t buffStateId);
  void LeftTargetByCrit();
  void LeftTargetBybuffId(int32_t buffId, int32_t otherBuffId);
  void LeftTargetBybuffStack(int32_t buffId, int32_t maxNum);  // keeps targets with fewer stacks
  void SelectFillConditionTarget(int32_t count);               // keeps each count-th new target of the cast
  void Delelt(int32_t deletCount);                             // removes the first targets
  // Keeps one target. Draws when there are several.
  void LeftOne(BattleContext& context);

 private:
  template <class Keeps>
  void Left(Keeps&& keeps);
};

}  // namespace BattleCore
