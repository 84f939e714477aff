// Behaviours that raise or lower the damage of the bearer's hits by a share of it.
#include "battle/actor/actor_data.h"
#include "battle/buff/buff_base_func.h"
#include "battle/config/level.h"
#include "battle/level/battle_level_logic.h"
#include "battle/num/ts_math.h"
#include "battle/shot/damage_info.h"

namespace BattleCore {
namespace {

// Ids are unsigned, so a negative `skill` is equal to none of them.
bool IsSkillOf(const HitInfo& hit, int64_t skill) { return skill == hit.skillID || skill == hit.subSkillID; }

// The base of these behaviours. Buffs from gems go into a list of adjusters of their own.
template <class T>
class DamageRatioFunc : public BuffBaseFunc {
 protected:
  // Runs once, before the adjuster is in a list, so an Answer finds its fields filled.
  virtual void ReadParams() = 0;
  // Asks for the stacks anew at each hit: 0.1 with two stacks gives 0.2. A behaviour that returns
  // its ratio without this call ignores stacks.
  FP Stacked(FP ratio) const { return ratio * Stacks(); }
  bool IsWeaponHit(const HitInfo& hit) const { return hit.skillID == m_owner.Remains()->WeaponSkillId; }

 private:
  void OnCreate() final {
    ReadParams();
    // The choice is kept in m_hook because OnDestroy must remove the adjuster from the very list
    // it was added to.
    m_hook = m_buffItem->m_buffSource == BuffSource::FromGem ? &m_buffMgr->ProcessGemDamageRatio
                                                             : &m_buffMgr->ProcessSkillDamageRatio;
    // Answer is not virtual: the cast to T binds each behaviour's own one at compile time, so its
    // signature must fit the hook.
    m_hook->template Add<&T::Answer>(static_cast<T*>(this));
  }
  void OnDestroy() final { m_hook->template Remove<&T::Answer>(static_cast<T*>(this)); }

  decltype(BuffHooks::ProcessSkillDamageRatio)* m_hook = nullptr;
};

struct BuffFuncAdjustSkillDamageByRatio : DamageRatioFunc<BuffFuncAdjustSkillDamageByRatio> {
  // Here -2 means the weapon of the actor being hit. In the behaviours that look at a state it
  // means the bearer's own weapon.
  static constexpr int32_t kWeaponOfTarget = -2;

  void ReadParams() override {
    m_skillID = Param(0);
    // This is the chance; the share that is added comes next.
    m_ratio = TenThousandths(1);
    m_damageRatio = TenThousandths(2);
    m_shootId = Param(3);
  }
  FP Answer(ActorRef target, const HitInfo& hit, DamageInfo&) {
    const bool isSkill =
        m_skillID == kWeaponOfTarget ? hit.skillID == target->WeaponSkillId : IsSkillOf(hit, m_skillID);
    // A shoot id of 0 accepts every shot. Hits that do not match leave before TestRate, so they
    // use up no random number; rolling first would shift the numbers that later draws get.
    if (!isSkill || (m_shootId != 0 && static_cast<uint32_t>(m_shootId) != hit.shootID)) return FP::Zero;
    return TestRate(m_ratio) ? Stacked(m_damageRatio) : FP::Zero;
  }

  int32_t m_skillID = 0, m_shootId = 0;
  FP m_ratio, m_damageRatio;
};

struct BuffFuncAdjustSkillDamageByState : DamageRatioFunc<BuffFuncAdjustSkillDamageByState> {
  void ReadParams() override {
    m_skillID = Param(0);
    m_state = Param(1);
    m_damageRatio = TenThousandths(2);
  }
  FP Answer(ActorRef target, const HitInfo& hit, DamageInfo&) {
    return Applies(target, hit) ? Stacked(m_damageRatio) : FP::Zero;
  }
  bool Applies(ActorRef target, const HitInfo& hit) const {
    // This comes before the switch, so with state -1 the skill id has no say, not even -1, which
    // otherwise turns the behaviour off.
    if (m_state == -1) return IsNegative(target);
    switch (m_skillID) {
      case 0: return true;
      case -1: return false;
      case -2: return IsWeaponHit(hit) && IsInState(target, m_state);
      // Any skill will do here, but the state is still needed, unlike case 0, which looks at
      // neither.
      case -3: return IsInState(target, m_state);
      default: return IsSkillOf(hit, m_skillID) && IsInState(target, m_state);
    }
  }

  int32_t m_skillID = 0, m_state = 0;
  FP m_damageRatio;
};

struct BuffFuncAdjustSkillDamageByRandom : DamageRatioFunc<BuffFuncAdjustSkillDamageByRandom> {
  void ReadParams() override {
    m_rangeMin = TenThousandths(0);
    m_rangeMax = TenThousandths(1);
  }
  // Draws a new share between the bounds at each question, so two questions about one hit can
  // differ. Stacks do not raise it.
  FP Answer(ActorRef, const HitInfo&, DamageInfo&) { return Context().Next(m_rangeMin, m_rangeMax); }

  FP m_rangeMin, m_rangeMax;
};

struct BuffFuncDamageHealthIncreased : DamageRatioFunc<BuffFuncDamageHealthIncreased> {
  static constexpr int32_t kHurtTarget = 0, kHealthyTarget = 1;

  void ReadParams() override {
    m_damagType = Param(0);
    m_hpRatio = TenThousandths(1);
    m_damageRatio = TenThousandths(2);
  }
  FP Answer(ActorRef target, const HitInfo&, DamageInfo&) {
    // Both compares include the bound: at 50 of 100 hit points and a parameter of 5000, either
    // kind applies. A kind other than 0 and 1 never does.
    const FP hp = target->Data->HpPercent();
    const bool applies =
        (m_damagType == kHurtTarget && hp <= m_hpRatio) || (m_damagType == kHealthyTarget && hp >= m_hpRatio);
    return applies ? m_damageRatio : FP::Zero;
  }

  int32_t m_damagType = 0;
  FP m_hpRatio, m_damageRatio;
};

struct BuffFuncXWaveIncreasedDamage : DamageRatioFunc<BuffFuncXWaveIncreasedDamage> {
  void ReadParams() override {
    m_levelwave = Param(0);
    m_damageRatio = TenThousandths(1);
  }
  FP Answer(ActorRef, const HitInfo&, DamageInfo&) {
    const LevelBaseConfig* level = Context().logic->GetLevelBaseCfg();
    // Stages up to and including m_levelwave get the share; without a level config there is none.
    return level && static_cast<int32_t>(level->Stage) <= m_levelwave ? m_damageRatio : FP::Zero;
  }

  int32_t m_levelwave = 0;
  FP m_damageRatio;
};

// This was meant for a wall that is defended. No level has one, so it never adds anything.
struct BuffFuncDamageWhenWallHp : DamageRatioFunc<BuffFuncDamageWhenWallHp> {
  void ReadParams() override {}
  FP Answer(ActorRef, const HitInfo&, DamageInfo&) { return FP::Zero; }
};

struct BuffFuncMonsterDamageVerticalxDistance : DamageRatioFunc<BuffFuncMonsterDamageVerticalxDistance> {
  void ReadParams() override {
    m_distance = Param(0);
    m_damageRatio = TenThousandths(1);
  }
  FP Answer(ActorRef target, const HitInfo&, DamageInfo&) {
    // Compares the target's own z on the field, not how far it is from the bearer.
    return target->Position().z <= m_distance ? m_damageRatio : FP::Zero;
  }

  FP m_distance, m_damageRatio;
};

struct BuffFuncIncreaseSkillDamageByBuffStack : DamageRatioFunc<BuffFuncIncreaseSkillDamageByBuffStack> {
  void ReadParams() override {
    m_skillID = Param(0);
    m_stateID = Param(1);
    m_damageRatio = TenThousandths(2);
    m_maxStackNum = Param(3);
  }
  FP Answer(ActorRef target, const HitInfo& hit, DamageInfo&) {
    // The buff's stacks and the state's multiply: 0.1 with two of each gives 0.4.
    return Stacked(m_damageRatio) * Times(target, hit);
  }
  // Yields a factor, with true counting as 1. Unlike Applies it has no case for -3, which reaches
  // the default and matches no skill.
  int32_t Times(ActorRef target, const HitInfo& hit) const {
    if (m_stateID == -1) return IsNegative(target);
    switch (m_skillID) {
      case 0: return 1;
      case -1: return 0;
      case -2: return IsWeaponHit(hit) && IsInState(target, m_stateID);
      default:
        if (!IsSkillOf(hit, m_skillID) || !IsInState(target, m_stateID)) return 0;
        // Only on this path do the state's stacks count: two stacks with a cap of 1 give 1.
        return std::min(target->BuffMgr->GetStateStackNumByStateId(m_stateID), m_maxStackNum);
    }
  }

  int32_t m_skillID = 0, m_stateID = 0, m_maxStackNum = 0;
  FP m_damageRatio;
};

// Uses the normal list even for buffs from gems. When the buff ends, its adjuster is added once more instead of
// being removed, so it counts twice for as long as the bearer lives. So the adjuster must work without this
// object.
class BuffFuncDotDamageDist : public BuffBaseFunc {
  using Hook = decltype(BuffHooks::ProcessSkillDamageRatio);

  void OnCreate() override {
    const FP damageRatio = TenThousandths(0), maxRatio = TenThousandths(1);
    // The lambda copies the two ratios and does not touch this, which lets it answer after the
    // buff object is gone.
    m_answer = Hook::Adjuster::Fn(m_buffMgr, [=](ActorRef, const HitInfo&, DamageInfo& damage) {
      // With 100 and 3000 as parameters, a flight of 10 gives 0.1, while one of 100 would give 1
      // and is held at 0.3.
      return TSMath::Min(damage.bulletFlyDis * damageRatio, maxRatio);
    });
    m_buffMgr->ProcessSkillDamageRatio.Add(m_answer);
  }
  void OnDestroy() override { m_buffMgr->ProcessSkillDamageRatio.Add(m_answer); }

  Hook::Adjuster m_answer;
};

}  // namespace

std::span<const BuffFuncRow> BuffDamageRatioFuncs() {
  // Static, since the returned span points into it after the call. A new behaviour needs a row
  // here that pairs its type with its maker.
  static constexpr BuffFuncRow kFuncs[] = {
      {BuffFuncType::FuncAdjustSkillDamageByRatio, MakeFunc<BuffFuncAdjustSkillDamageByRatio>},
      {BuffFuncType::FuncAdjustSkillDamageByState, MakeFunc<BuffFuncAdjustSkillDamageByState>},
      {BuffFuncType::FuncAdjustSkillDamageByRandom, MakeFunc<BuffFuncAdjustSkillDamageByRandom>},
      {BuffFuncType::FuncDamageHealthIncreased, MakeFunc<BuffFuncDamageHealthIncreased>},
      {BuffFuncType::FuncXWaveIncreasedDamage, MakeFunc<BuffFuncXWaveIncreasedDamage>},
      {BuffFuncType::FuncDamageWhenWallHp, MakeFunc<BuffFuncDamageWhenWallHp>},
      {BuffFuncType::FuncMonsterDamageVerticalxDistance, MakeFunc<BuffFuncMonsterDamageVerticalxDistance>},
      {BuffFuncType::FuncIncreaseSkillDamageByBuffStack, MakeFunc<BuffFuncIncreaseSkillDamageByBuffStack>},
      {BuffFuncType::FuncDotDamageDist, MakeFunc<BuffFuncDotDamageDist>},
  };
  return kFuncs;
}

}  // namespace BattleCore
