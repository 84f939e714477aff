/*
 * Records whom a shot has hit, and narrows the list down for the elements that wait. The filters
 * thin it out in place, so each works on what the one before has left, and their order can change
 * the result. Those that judge one target at a time share Left, which is handed the condition for
 * staying.
 */
#include "battle/shot/skill_triggle_shoot_data.h"

#include "battle/actor/actor_entity.h"
#include "battle/buff/buff_manger.h"
#include "battle/frame/battle_context.h"
#include "battle/shot/damage_info.h"

namespace BattleCore {
namespace {

// Leaves m_shootIndex at 0, so SelectFillConditionTarget drops these targets unless the index is
// set afterwards.
SkillShootTargetData TargetOf(ActorRef target, TSVector inDir, const DamageInfo* damage) {
  if (!damage) return {inDir, target};
  return {inDir, target, damage->isMiss, damage->isDead, damage->isCrit, damage->m_damageRatio, damage->magicType};
}

// Gives -1 for a missing actor or buff, which keeps that apart from a buff with 0 stacks.
int32_t StacksOf(ActorRef actor, int32_t buffId) {
  return actor && actor->BuffMgr->GetBuffItem(buffId) ? actor->BuffMgr->GetBuffStackNum(buffId) : -1;
}

}  // namespace

void SkillTriggleShootData::Reset(int32_t shootId) {
  m_shootId = shootId;
  m_listTarget.Clear();
  m_isFromFlyObjHit = false;
  LastBullet = false;
  m_bulletHitPos = TSVector::zero;
}

void SkillTriggleShootData::Set(ActorRef target, int32_t shootId, TSVector shootInDir, const DamageInfo* damage) {
  m_shootId = shootId;
  m_listTarget.Clear();
  m_listTarget.Add(TargetOf(target, shootInDir, damage));
}

void SkillTriggleShootData::Set(const OrderedList<ActorEntity*>& targets, int32_t shootId, TSVector creatorPos,
                                const DamageInfo* damage) {
  m_shootId = shootId;
  m_listTarget.Clear();
  for (ActorEntity* target : targets) {
    // The direction keeps its full length, and is zero for a target that stands on creatorPos.
    m_listTarget.Add(TargetOf(target, target->Position() - creatorPos, damage));
  }
}

template <class Keeps>
void SkillTriggleShootData::Left(Keeps&& keeps) {
  // Runs from the back, because a removal moves the later targets down and a forward loop would
  // skip one.
  for (int32_t i = m_listTarget.Count() - 1; i >= 0; --i) {
    if (!keeps(m_listTarget[i])) m_listTarget.RemoveAt(i);
  }
}

void SkillTriggleShootData::LeftTargetByMagicType(int32_t magicType) {
  Left([=](const SkillShootTargetData& each) { return each.m_magicType == magicType; });
}

void SkillTriggleShootData::LeftTargetBybuffStateId(int32_t buffStateId) {
  Left([=](const SkillShootTargetData& each) {
    return each.m_target && each.m_target->CheckSetBuffStateId(static_cast<BuffStateID>(buffStateId));
  });
}

void SkillTriggleShootData::LeftTargetByCrit() {
  Left([](const SkillShootTargetData& each) { return each.m_isCrit; });
}

void SkillTriggleShootData::LeftTargetBybuffId(int32_t buffId, int32_t otherBuffId) {
  Left([=](const SkillShootTargetData& each) {
    return StacksOf(each.m_target, buffId) >= 0 || StacksOf(each.m_target, otherBuffId) >= 0;
  });
}

void SkillTriggleShootData::LeftTargetBybuffStack(int32_t buffId, int32_t maxNum) {
  Left([=](const SkillShootTargetData& each) {
    const int32_t stacks = StacksOf(each.m_target, buffId);
    // With maxNum 3, 2 stacks stay and 3 go. A target without the buff stays even when maxNum is
    // 0.
    return stacks < 0 || stacks < maxNum;
  });
}

void SkillTriggleShootData::SelectFillConditionTarget(int32_t count) {
  // With count 2, the indices 1 to 4 leave 2 and 4. Index 0 is ruled out first, as 0 % count would
  // pass. The count must not be 0.
  Left([=](const SkillShootTargetData& each) { return each.m_shootIndex != 0 && each.m_shootIndex % count == 0; });
}

void SkillTriggleShootData::Delelt(int32_t deletCount) {
  for (; deletCount > 0 && !m_listTarget.Empty(); --deletCount) m_listTarget.RemoveAt(0);
}

void SkillTriggleShootData::LeftOne(BattleContext& context) {
  if (m_listTarget.Count() < 2) return;
  // Has to be a copy, since Clear empties the list that holds the original.
  const SkillShootTargetData chosen = m_listTarget[context.Next(0, m_listTarget.Count())];
  m_listTarget.Clear();
  m_listTarget.Add(chosen);
}

}  // namespace BattleCore
