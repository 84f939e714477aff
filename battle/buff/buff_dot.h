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
  // New values for the ticks that follow; the interval stays.
  bool RefreshAttr(const SkillAttrDamageData& damage, const BuffDotTickConfig& tick, int32_t stackNum);
  void Dot();  // one tick

 private:
  // What a tick does, by AttrType.
  static constexpr int32_t kFormula = 1;     // what a hit of the caster would do
  static constexpr int32_t kOwnerMaxHp = 3;  // a share of the bearer's hit points, whatever the stacks
  static constexpr int32_t kHeal = 4;        // a share of the caster's hit points

  void Reset();
  BigNumber HealPerTick() const;
  BigNumber OwnerMaxHpDamage() const;
  void FormulaDamage();
  bool WorkOutTick();
  void Tick();

  BigNumber m_dotVal;  // of a healing tick, negative
  FTimer m_dotTimer;
  ActorRef m_caster, m_target;
  // A tick that ends its own buff empties these while the news of it is still being told.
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
