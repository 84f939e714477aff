// The attributes of an actor: attack, hit points, speeds, resistances and many more. Tables, buffs and skills name
// an attribute by its number, code by its name.
#pragma once

#include "battle/num/fp.h"

namespace BattleCore {

// Type, name and number of all attributes, by rising number. int32_t ones are cut down after each change.
// clang-format off
#define ACTOR_ATTRIBUTES(X) \
  X(int32_t, Atk, 1) \
  X(int32_t, Hp, 2) \
  X(int32_t, Shield, 3) \
  X(int32_t, Penetrate, 4) \
  X(FP, AtkSpeed, 5) \
  X(FP, MoveSpeed, 6) \
  X(FP, MoveSpeedAddRate, 7) \
  X(FP, MaxHpRate, 8) \
  X(FP, HitRatio, 11) \
  X(FP, DodgeRatio, 12) \
  X(FP, CritRatio, 13) \
  X(FP, ResistCritRatio, 14) \
  X(FP, CritMulti, 15) \
  X(FP, ResistCritMulti, 16) \
  X(FP, StackShield, 17) \
  X(FP, SecondKillRatio, 18) \
  X(FP, LeechRatio, 21) \
  X(FP, ResistLeechRatio, 22) \
  X(int32_t, AtkRecharge, 23) \
  X(FP, RefWoundRatio, 24) \
  X(FP, ResistRefWoundRatio, 25) \
  X(int32_t, Reflection, 26) \
  X(int32_t, ShieldBreak, 27) \
  X(FP, SkillCD, 31) \
  X(FP, SkillRange, 32) \
  X(int32_t, SkillHitCount, 33) \
  X(FP, SkillHitInterval, 34) \
  X(FP, SkillDuration, 35) \
  X(int32_t, ShootTimes, 36) \
  X(int32_t, ShootCount, 37) \
  X(int32_t, BulletThroughResistance, 38) \
  X(FP, BulletFlySpeed, 39) \
  X(int32_t, ChainCount, 40) \
  X(FP, ShootRange, 41) \
  X(int32_t, RuleEventShootTimes, 42) \
  X(int32_t, LightChainSpreadCount, 43) \
  X(int32_t, BulletThrough, 44) \
  X(int32_t, ReflectEnemyCount, 45) \
  X(int32_t, GunAtk, 50) \
  X(int32_t, PhysicalAtk, 51) \
  X(int32_t, PoisonAtk, 52) \
  X(int32_t, WaterAtk, 53) \
  X(int32_t, FireAtk, 54) \
  X(int32_t, SoilAtk, 55) \
  X(int32_t, ThunderAtk, 56) \
  X(FP, GunAtkAddition, 60) \
  X(FP, PhysicalAtkAddition, 61) \
  X(FP, PoisonAtkAddition, 62) \
  X(FP, WaterAtkAddition, 63) \
  X(FP, FireAtkAddition, 64) \
  X(FP, SoilAtkAddition, 65) \
  X(FP, ThunderAtkAddition, 66) \
  X(FP, TargetDamageRatio, 67) \
  X(FP, GunDamageResist, 70) \
  X(FP, PhysicalDamageResist, 71) \
  X(FP, PoisonDamageResist, 72) \
  X(FP, WaterDamageResist, 73) \
  X(FP, FireDamageResist, 74) \
  X(FP, SoilDamageResist, 75) \
  X(FP, ThunderDamageResist, 76) \
  X(FP, BulletDamageAddition, 81) \
  X(FP, BoomDamageAddition, 82) \
  X(FP, GroundDamageAddition, 83) \
  X(FP, ActorDamageAddition, 91) \
  X(FP, MergeDamageAddition, 92) \
  X(FP, SkillDamageAddition, 93) \
  X(FP, BuffDamageAddition, 94) \
  X(FP, MonsterDamageAddition, 101) \
  X(FP, EliteDamageAddition, 102) \
  X(FP, BossDamageAddition, 103) \
  X(FP, WorldBossDamageAddition, 104) \
  X(FP, PlayerDamageAddition, 105) \
  X(FP, TargetGunDamageDeepen, 110) \
  X(FP, TargetPhysicalDamageDeepen, 111) \
  X(FP, TargetPoisonDamageDeepen, 112) \
  X(FP, TargetWaterDamageDeepen, 113) \
  X(FP, TargetFireDamageDeepen, 114) \
  X(FP, TargetSoilDamageDeepen, 115) \
  X(FP, TargetThunderDamageDeepen, 116) \
  X(FP, StunAddRatio, 120) \
  X(FP, StunResistRatio, 121) \
  X(FP, StunExtra, 122) \
  X(FP, FrozenAddRatio, 124) \
  X(FP, FrozenResistRatio, 125) \
  X(FP, FrozenExtra, 126) \
  X(FP, ParalysisAddRatio, 128) \
  X(FP, ParalysisResistRatio, 129) \
  X(FP, ParalysisExtra, 130) \
  X(FP, ChaosAddRatio, 132) \
  X(FP, ChaosResistRatio, 133) \
  X(FP, ChaosExtra, 134) \
  X(FP, BurnAddRatio, 136) \
  X(FP, BurnResistRatio, 137) \
  X(FP, BurnExtra, 138) \
  X(FP, PoisoningAddRatio, 140) \
  X(FP, PoisoningResistRatio, 141) \
  X(FP, PoisoningExtra, 142) \
  X(FP, ElectrifiedAddRatio, 144) \
  X(FP, ElectrifiedResistRatio, 145) \
  X(FP, ElectrifiedExtra, 146) \
  X(FP, BleedAddRatio, 148) \
  X(FP, BleedResistRatio, 149) \
  X(FP, BleedExtra, 150) \
  X(FP, SlowdownAddRatio, 152) \
  X(FP, SlowdownResistRatio, 153) \
  X(FP, SlowdownExtra, 154) \
  X(FP, StrikeflyAddRatio, 156) \
  X(FP, StrikeflyResistRatio, 157) \
  X(FP, StrikeflyExtra, 158) \
  X(FP, NegativeBonusRatio, 180) \
  X(FP, NegativeResistRatio, 181) \
  X(FP, NegativeExtra, 182) \
  X(FP, InheritAttackRatio, 201) \
  X(FP, InheritAHpRatio, 203) \
  X(FP, PlantCritRate, 206) \
  X(FP, PlantCritMultiplier, 207) \
  X(FP, FirearmExtraCritRate, 219) \
  X(FP, FirearmExtraCritMultiplier, 220) \
  X(FP, ExperienceBonus, 301) \
  X(FP, SunAddition, 302) \
  X(FP, ShopRefreshPricePercentage, 303) \
  X(FP, EachPlantIncreasesDamage, 304) \
  X(FP, PVPDamageFix, 305)
// clang-format on

enum class ActorAttrDataType : int32_t {
  None = 0,
#define VALUE(type, name, number) name = number,
  ACTOR_ATTRIBUTES(VALUE)
#undef VALUE
      ShowAtkSpeed = 221,  // only shown, like the one before it: no actor has them
  ShowShootRange = 222,
};

enum class ActorAttrAddType : int32_t {
  INVAL_VAL = 0,
  ABSOLUTE_VAL = 1,     // added first
  SUM_PERCENT_VAL = 2,  // then a share of the sum
  MUL_PERCENT_VAL = 3,  // then a share of the result
  SUM_OTHER_PERCENT_VAL = 4,
};

struct ActorAttrData {
  int32_t HpCount = 0;  // bars of hit points at the start; without a number, so impacts can't change it
#define FIELD(type, name, number) type name{};
  ACTOR_ATTRIBUTES(FIELD)
#undef FIELD

  // 0 for a number that no attribute has.
  FP GetAttr(ActorAttrDataType type) const;
  void SetAttr(ActorAttrDataType type, FP value);
  void ClearAttr() { *this = ActorAttrData(); }

  friend bool operator==(const ActorAttrData&, const ActorAttrData&) = default;
};

}  // namespace BattleCore
