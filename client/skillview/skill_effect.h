// Shows an effect of a skill at the place that its data name: near the caster, on it, on the target, or at a hit.
#pragma once

#include "battle/display/show.h"
#include "client/actor/game_actor.h"
#include "client/effect/effect_sys.h"

// The asset of an effect in skill data: its own, or the one of its group that fits the skill. `keepsRotation` is
// changed only if the chosen variant decides about it.
template <class Info>
std::string FindGroupPath(const Info& info, uint32_t skillId, bool* keepsRotation = nullptr);

// The drawing order of an effect. Some effects lie behind actors that look away.
template <class Info>
BattleCore::SkillEffectSortlayer LayerOf(const Info& info, const BattleCore::ActorEntity* bearer);

// The settings of an effect: its path, size and drawing order.
EffectParam EffectOf(const BattleCore::SkillEffectInfo& info, const BattleCore::ActorEntity* bearer);

// How far an effect stands from a point of the bearer's body, which depends on where the bearer looks.
Vec3 OffsetFromPoint(const BattleCore::SkillDummyParam& place, const BattleCore::ActorEntity& bearer);

class SkillEffectHandleComm {
 public:
  // `lifetime`: for effects that have none of their own; 0: until they are ended.
  SkillEffectHandleComm(const BattleCore::SkillElemEffect& element, GameActor& caster, uint32_t skillId,
                        float lifetime);

  // Shows the effect at the place in its data. Null when that place needs a target or a hit.
  Handle<EffectObject> Show();
  Handle<EffectObject> ShowAtTarget(GameActor& target);
  Handle<EffectObject> ShowAtHit(BattleCore::TSVector place, BattleCore::TSVector normal);

 private:
  const BattleCore::SkillEffectInfo* SelectEffectInfo() const;
  EffectParam ParamOf(const BattleCore::SkillEffectInfo& info, const GameActor& bearer) const;
  float DurationRatio() const;
  Vec3 Offset(const GameActor& actor) const;
  Vec3 OffsetOfPlace() const;
  Vec3 OffsetOfPoint(const GameActor& actor) const;
  Quat Rotation(const GameActor* target, BattleCore::TSVector normal = {}) const;
  Handle<EffectObject> ShowOn(GameActor& actor, const BattleCore::SkillEffectInfo& info, Quat rotation) const;
  Handle<EffectObject> ShowAt(Vec3 place, const BattleCore::SkillEffectInfo& info, Quat rotation) const;

  const BattleCore::SkillElemEffect& m_elemData;
  Handle<GameActor> m_caster;
  uint32_t m_skillId;
  float m_lifetime;
};
