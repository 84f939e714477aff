// The ticks of a buff: damage or healing at an interval, as long as the buff lasts.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/config/buff.h"
#include "battle/config/skill.h"
#include "battle/frame/timer.h"
#include "battle/shot/damage_info.h"

namespace BattleCore {

class BufferItem;

class BuffDot : public FMemPoolObject {
 public:
  static bool IsNeedDot(const SkillAttrDamageData& damage) {
    return damage.AttrType == kFormula || damage.AttrType == kOwnerMaxHp || damage.AttrType == kHeal;
  }
  void InitFromPool() { Reset(); }
  void Destroy();

  void Init(BufferItem& buff, ActorEntity& target);
  // Sets new values for later ticks. The interval doesn't change.
  bool RefreshAttr(const SkillAttrDamageData& damage, const BuffDotTickConfig& tick, int32_t stackNum);
  void Dot();  // one tick

 private:
  // Values of AttrType: what a tick does.
  static constexpr int32_t kFormula = 1;     // the damage of a hit by the caster
  static constexpr int32_t kOwnerMaxHp = 3;  // a share of the bearer's hit points, whatever the number of stacks
  static constexpr int32_t kHeal = 4;        // heals a share of the caster's hit points

  void Reset();
  BigNumber HealPerTick() const;
  BigNumber OwnerMaxHpDamage() const;
  void FormulaDamage();
  bool WorkOutTick();
  void Tick();

  BigNumber m_dotVal;  // damage of a tick; negative: healing
  FTimer m_dotTimer;
  ActorRef m_caster, m_target;
  // Members: a tick that ends its own buff empties them while listeners are still being told about the hit.
  HitInfo m_hitInfo;
  DamageInfo m_damageInfo, m_damageInfoBase;
  SkillImpactData m_impactData;
  SkillImpactSource m_source;
  PoolRef<BufferItem> m_buff;
  bool m_removeAfterDot = false;
  const SkillAttrDamageData* m_damageConfig = nullptr;
  int32_t m_buffStackNum = 1;
};

}  // namespace BattleCore
