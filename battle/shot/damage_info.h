// The two records of a hit: who hits whom with what, and what comes of it. Whoever works out hits owns a pair and
// uses it again and again; no two hits in flight share one.
#pragma once

#include "battle/actor/actor_ref.h"
#include "battle/display/hit.h"
#include "battle/num/big_number.h"
#include "battle/num/ts_vector.h"

namespace BattleCore {

class ActorSnapshot;

enum class DamageSourceType : int32_t {
  SourceNone = 0,
  SourceBullet = 1,
  SourceLightChain = 2,
  SourceShootPoint = 3,
  SourceBuffer = 4,
};

// The skill, buff and sub-skill that a hit is booked to; 0 for none.
struct SkillImpactSource {
  uint32_t m_skillId = 0;
  int32_t m_buffId = 0;
  uint32_t m_subSkillld = 0;
};

struct HitInfo {
  uint32_t skillID = 0;
  uint32_t subSkillID = 0;
  ActorRef sourceActor;
  ActorSnapshot* sourceActorSnapshot = nullptr;  // stands for a caster that is gone
  ActorRef targetActor;
  SkillHitDamageType hitType = SkillHitDamageType::Bullet;
  uint32_t shootID = 0;
};

struct DamageRuntimeOption {
  int32_t m_noDeathBlock = 0;
  bool m_useInvincibleDeathNum = false;
};

// `info = DamageInfo()` starts a new hit.
struct DamageInfo {
  BigNumber damage = {};  // healing is negative
  FP addMP = {};
  bool isCrit = false;
  bool isMiss = false;
  bool isHeadShot = false;
  bool isBlockDamage = false;  // a buff swallowed the hit
  bool isImmunity = false;
  bool isDead = false;  // the target died of the hit
  int32_t magicType = 0;
  int32_t damageType = 0;
  TSVector impactDir = {};
  FP damageToCenterDist = {};
  FP bulletFlyDis = {};
  bool m_ignoreSkillMove = false;
  BigNumber m_hitShield = {};  // what shields took
  bool IsShieldBreak = false;
  DamageSourceType sourceType = DamageSourceType::SourceNone;
  DamageRuntimeOption m_runtimeOption = {};
  FP m_damageRatio = 1;  // handed on to the elements that the hit triggers
  FP m_casterAtk = {};
  int32_t m_toughnessDamage = 0;
  TSVector m_hitPos = {};
  bool m_modifyMaxHp = false;
  bool m_banIgnoreDamageCount = false;
  bool m_isSameSide = false;
  FP m_totalDamageRatio = {};

  // What the attacker has done, as it is recorded.
  int64_t WithShields() const { return (damage + m_hitShield).AsLong(); }
};

}  // namespace BattleCore
