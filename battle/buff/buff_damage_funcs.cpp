// Behaviours that change critical hits, damage over time and how far hits push, or add damage to hits.
#include "battle/actor/actor_data.h"
#include "battle/actor/actor_entity_helper.h"
#include "battle/buff/buff_hook_func.h"
#include "battle/num/ts_math.h"
#include "battle/shot/damage_info.h"

namespace BattleCore {
namespace {

// Raises the critical chance against targets with much or little health, or in a negative state.
// Type 1 with 8000 and 2000 adds 0.2 from 80 percent health upwards. Both health limits include
// the limit itself, and stacks don't count.
struct BuffFuncTargetHpAddCrip : BuffHookFunc<BuffFuncTargetHpAddCrip, &BuffHooks::ProcessCritRatio> {
  enum AddCripType { GreaterTargetHp = 1, LessTargetHp = 2, TargetHaveNegativeState = 3 };

  void ReadParams() override {
    m_type = Param(0);
    m_hpPercent = TenThousandths(1);
    m_cripRate = TenThousandths(2);
  }
  FP Answer(ActorRef target) { return Applies(target) ? m_cripRate : FP::Zero; }
  bool Applies(ActorRef target) const {
    // Health is read for every type, so the target must not be null, even for the type that looks
    // at states.
    const FP hp = target->Data->HpPercent();
    return (m_type == GreaterTargetHp && hp >= m_hpPercent) || (m_type == LessTargetHp && hp <= m_hpPercent) ||
           (m_type == TargetHaveNegativeState && IsNegative(target));
  }

  int32_t m_type = 0;
  FP m_hpPercent, m_cripRate;
};

// Makes hits on healthy or hurt targets critical by adding a whole 1 to the chance.
struct BuffFuncAttackingMustCritical : BuffHookFunc<BuffFuncAttackingMustCritical, &BuffHooks::ProcessCritRatio> {
  static constexpr int32_t kHealthyTarget = 1, kHurtTarget = 2;

  void ReadParams() override {
    m_damagType = Param(0);
    // Health as a share goes up to 1, so a higher limit from the table is lowered to 1 and a
    // target with full health can still meet it.
    m_hpRatio = TSMath::Min(TenThousandths(1), 1);
  }
  FP Answer(ActorRef target) {
    const FP hp = target->Data->HpPercent();
    // The truth value becomes the answer: 1 when the target fits, otherwise 0.
    return (m_damagType == kHealthyTarget && hp >= m_hpRatio) || (m_damagType == kHurtTarget && hp <= m_hpRatio);
  }

  int32_t m_damagType = 0;
  FP m_hpRatio;
};

// A critical chance above 1 makes critical hits stronger by the part above; one below 1 makes them weaker.
struct BuffFuncCritRateToExtraAttribute
    : BuffHookFunc<BuffFuncCritRateToExtraAttribute, &BuffHooks::ProcessCritExtraDamageRatio> {
  void ReadParams() override {
    m_damageRatio = TenThousandths(0);
    m_maxRatio = TenThousandths(1);
  }
  // With a ratio of 0.5 and a maximum of 0.3, a chance of 1.5 gives 0.3 * 0.5 = 0.15. A chance of
  // 0.8 gives -0.2 * 0.5 = -0.1, since the maximum limits just the upper side.
  FP Answer(FP critRate) { return TSMath::Min(critRate - 1, m_maxRatio) * m_damageRatio; }

  FP m_damageRatio, m_maxRatio;
};

struct BuffFuncMaxHPDamageRatio
    : BuffHookFunc<BuffFuncMaxHPDamageRatio, &BuffHooks::ProcessMaxHPDamageRatioImapact> {
  void ReadParams() override { m_damageRatio = TenThousandths(0); }
  // Grows with the stacks: 0.02 with 3 stacks gives 0.06.
  FP Answer() { return m_damageRatio * Stacks(); }

  FP m_damageRatio;
};

struct BuffFuncHitMoveImapact : BuffHookFunc<BuffFuncHitMoveImapact, &BuffHooks::ProcessHitMoveImapact> {
  void ReadParams() override {
    m_ratio = TenThousandths(0);
    m_skillId = Param(1);
    m_shootId = Param(2);
    m_subSkillID = static_cast<uint32_t>(Param(3));
  }
  FP Answer(ActorRef target, uint32_t skillID, int32_t shootId, uint32_t subSkillID) {
    // All conditions must hold: a living target in a negative state, and a matching shot, skill
    // and sub-skill. A 0 for the shot or sub-skill matches any, and the skill follows the rules of
    // IsBearersSkill, where -2 is the weapon.
    const bool applies = !ActorEntityHelper::IsDied(target) && (m_shootId == 0 || m_shootId == shootId) &&
                         IsNegative(target) && IsBearersSkill(m_skillId, skillID) &&
                         (m_subSkillID == 0 || m_subSkillID == subSkillID);
    // The ratio is the same for any number of stacks.
    return applies ? m_ratio : FP::Zero;
  }

  FP m_ratio;
  int32_t m_skillId = 0, m_shootId = 0;
  uint32_t m_subSkillID = 0;
};

struct BuffFuncIncreaseDotDamageByBuffType
    : BuffHookFunc<BuffFuncIncreaseDotDamageByBuffType, &BuffHooks::ProcessDotDamageRatio> {
  void ReadParams() override {
    m_stateID = Param(0);
    m_damageRatio = TenThousandths(1);
  }
  FP Answer(int32_t, ActorRef target, DamageInfo&) {
    // A state of -1 accepts every target, even a null one. Any other value needs a target that is
    // in that state.
    if (m_stateID != -1 && !IsInState(target, m_stateID)) return FP::Zero;
    return m_damageRatio * Stacks() * (1 + m_damageRatio);
  }

  int32_t m_stateID = 0;
  FP m_damageRatio;
};

struct BuffFuncAddBuffDotParam : BuffHookFunc<BuffFuncAddBuffDotParam, &BuffHooks::ProcessBuffDotParam> {
  void ReadParams() override {
    m_buffId = Param(0);
    m_dotParams = {TenThousandths(1), TenThousandths(2), TenThousandths(3)};
  }
  BuffDotParams Answer(int32_t buffId) {
    // Each behaviour serves one buff id; for others it returns an empty set of parameters.
    if (buffId != m_buffId) return {};
    const FP stacks = Stacks();
    // All three grow with the stacks, which are read at each call, so a change of the stack counts
    // at once.
    return {m_dotParams.param1 * stacks, m_dotParams.param2 * stacks, m_dotParams.param3 * stacks};
  }

  int32_t m_buffId = 0;
  BuffDotParams m_dotParams;
};

struct BuffFuncAddDotDamageRatio : BuffHookFunc<BuffFuncAddDotDamageRatio, &BuffHooks::ProcessDotDamageRatio> {
  void ReadParams() override {
    m_buffID = Param(0);
    m_ratio = TenThousandths(1);
    m_stateId = Param(2);
    // With 1 here, a hit that profits from the state also asks for the buffs behind it to be
    // dropped.
    m_deletBuff = Param(3) == 1;
    m_rate = TenThousandths(4);
  }
  // The random number is drawn before all other conditions, so it is always drawn.
  FP Answer(int32_t buffID, ActorRef target, DamageInfo&) {
    // A rate of 0 or less skips the draw and lets the effect through.
    if (m_rate > FP::Zero && !TestRate(m_rate)) return FP::Zero;
    if (m_buffID >= 1 && buffID != m_buffID) return FP::Zero;
    // Without a target, or with a state id of 0 or less, the state isn't tested and the ratio
    // still applies.
    if (m_stateId > 0 && target) {
      if (!IsInState(target, m_stateId)) return FP::Zero;
      if (m_deletBuff && !target->IsDied()) DropBuffsOf(target);
    }
    return m_ratio * Stacks();
  }
  void DropBuffsOf(ActorRef target) const {
    // The ids are gathered in a borrowed list first, so the loop doesn't walk the target's own
    // buffs while they are being dropped.
    Scratch<int32_t> buffs(Context().pools);
    target->BuffMgr->GetBuffIdByStateId(m_stateId, *buffs);
    for (int32_t buffId : *buffs) AskToDrop(target, buffId);
  }

  int32_t m_buffID = 0, m_stateId = 0;
  bool m_deletBuff = false;
  FP m_ratio, m_rate;
};

// The interval counts for each skill by itself, from the start of the battle.
template <class T, auto Hook>
struct EtraDamageFunc : BuffHookFunc<T, Hook> {
  void ReadParams() override {
    // The base class depends on T, so its members are found just through this->.
    m_damageRatio = this->TenThousandths(0);
    m_maxLimitRatio = this->TenThousandths(1);
    m_interval = this->TenThousandths(2);
    m_rate = this->TenThousandths(3);
  }
  RatioWithLimit Answer(uint32_t skillID) {
    // With an interval of 2 and a last time of 5, the skill waits until 7 and may add damage again
    // at exactly 7. No random number is drawn while it waits.
    if (m_record.Get(skillID) + m_interval > this->Now()) return {};
    if (m_rate > FP::Zero && !this->TestRate(m_rate)) return {};
    // Noted after the draw has succeeded, so a failed draw doesn't start the interval and the next
    // hit may try again.
    m_record[skillID] = this->Now();
    // The limit grows along with the ratio: 0.1 and 0.5 become 0.2 and 1 with 2 stacks.
    return {m_damageRatio * this->Stacks(), m_maxLimitRatio * this->Stacks()};
  }

  FP m_damageRatio, m_maxLimitRatio, m_interval, m_rate;
  FlatMap<uint32_t, FP> m_record;  // when something was last added to a hit, by skill
};
// This and the next behaviour differ just in the hook that they answer. Each object has its own
// record, so their intervals don't affect each other.
struct BuffFuncCritEtraDamage
    : EtraDamageFunc<BuffFuncCritEtraDamage, &BuffHooks::ProcessAdjustCritEtraDamageFunc> {};
struct BuffFuncEtraDamage : EtraDamageFunc<BuffFuncEtraDamage, &BuffHooks::ProcessAdjustEtraDamageFunc> {};

// Can deal more than the target's remaining health in one hit, by chance and with a pause after
// each success.
struct BuffFuncSecondKill : BuffHookFunc<BuffFuncSecondKill, &BuffHooks::ProcessSecondKillDamage> {
  void ReadParams() override {
    m_secondKillRatio = TenThousandths(0);
    m_atkRatio = TenThousandths(1);
    m_secondKillCD = TenThousandths(2);
    m_triggetHp = TenThousandths(3);
  }
  // The attack of the buff's caster counts, not that of its bearer.
  BigNumber Answer(ActorRef target) {
    // Health exactly at the limit still qualifies, and so does the moment at which the pause ends.
    if (triggetTime > Now() || target->Data->HpPercent() > m_triggetHp) return 0;
    const int32_t hp = target->Data->AttrData().Hp;
    // With a ratio of 2 and an attack of 100, targets with up to 200 health qualify. A ratio of 0
    // turns this test off.
    if (m_atkRatio != FP::Zero && CasterAtk() * m_atkRatio < hp) return 0;
    // Drawn last, so the random sequence moves on just when all other conditions hold. A failed
    // draw doesn't start the pause.
    if (!TestRate(m_secondKillRatio)) return 0;
    triggetTime = Now() + m_secondKillCD;
    // One point above the remaining health. The sum is made as a BigNumber, so it can't overflow
    // int32_t.
    return BigNumber(hp) + 1;
  }
  FP CasterAtk() const {
    const ActorEntity* caster = m_caster.Remains();
    // If the caster is gone, its attack counts as 0. A target that has health left then fails the
    // attack test, unless that test is turned off.
    return caster ? caster->Data->AttrData().Atk : 0;
  }

  FP m_secondKillRatio, m_atkRatio, m_secondKillCD, m_triggetHp;
  FP triggetTime;
};

struct BuffFuncSingleHitCountExtraDamag
    : BuffHookFunc<BuffFuncSingleHitCountExtraDamag, &BuffHooks::ProcessSingleHitCountExtraDamagFunc> {
  static constexpr int32_t kFewer = 0, kJust = 1, kMore = 2;

  void ReadParams() override {
    m_type = Param(0);
    m_hitCnt = Param(1);
    m_damagRate = TenThousandths(2);
    m_damageIndex = Param(3);
  }
  // Changes the damage in place instead of returning a ratio. A hit count below 1 or a negative
  // damage is left as it is.
  void Answer(int32_t hitCnt, int32_t damageIndex, DamageInfo& damage) {
    if (hitCnt < 1 || damage.damage < 0 || !IsCount(hitCnt)) return;
    // An index of -1 fits every damage, and other negative values fit none.
    if (m_damageIndex != -1 && (m_damageIndex < 0 || m_damageIndex != damageIndex)) return;
    // A rate of 0.5 turns 100 into 150, whatever the number of stacks.
    damage.damage = damage.damage * (1 + m_damagRate);
  }
  // With m_hitCnt at 3, type 0 accepts 1 and 2 hits, type 1 exactly 3 and type 2 from 4 on. Other
  // types accept nothing.
  bool IsCount(int32_t hitCnt) const {
    return (m_type == kFewer && hitCnt < m_hitCnt) || (m_type == kJust && hitCnt == m_hitCnt) ||
           (m_type == kMore && hitCnt > m_hitCnt);
  }

  int32_t m_type = 0, m_hitCnt = 0, m_damageIndex = 0;
  FP m_damagRate;
};

}  // namespace

std::span<const BuffFuncRow> BuffDamageFuncs() {
  // Static, because the returned span points into this array after the call. The factory sorts
  // rows by type, so their order is free, but a behaviour without a row is not created.
  static constexpr BuffFuncRow kFuncs[] = {
      {BuffFuncType::FuncTargetHpAddCrip, MakeFunc<BuffFuncTargetHpAddCrip>},
      {BuffFuncType::FuncAddDotDamageRatio, MakeFunc<BuffFuncAddDotDamageRatio>},
      {BuffFuncType::FuncCritEtraDamage, MakeFunc<BuffFuncCritEtraDamage>},
      {BuffFuncType::FuncEtraDamage, MakeFunc<BuffFuncEtraDamage>},
      {BuffFuncType::FuncHitMoveImapact, MakeFunc<BuffFuncHitMoveImapact>},
      {BuffFuncType::FuncAddBuffDotParam, MakeFunc<BuffFuncAddBuffDotParam>},
      {BuffFuncType::FuncAttackingMustCritical, MakeFunc<BuffFuncAttackingMustCritical>},
      {BuffFuncType::FuncSecondKill, MakeFunc<BuffFuncSecondKill>},
      {BuffFuncType::FuncIncreaseDotDamageByBuffType, MakeFunc<BuffFuncIncreaseDotDamageByBuffType>},
      {BuffFuncType::FuncSingleHitCountExtraDamage, MakeFunc<BuffFuncSingleHitCountExtraDamag>},
      {BuffFuncType::FuncCritRateToExtraAttribute, MakeFunc<BuffFuncCritRateToExtraAttribute>},
      {BuffFuncType::FuncMaxHPDamageRatio, MakeFunc<BuffFuncMaxHPDamageRatio>},
  };
  return kFuncs;
}

}  // namespace BattleCore
