// Shows an effect of a skill where its data say: at the caster, on him, on the target, where something was hit.
#pragma once

#include "battle/display/show.h"
#include "client/actor/game_actor.h"
#include "client/effect/effect_sys.h"

// The asset of an effect in skill data: its own, or one of its group that fits the skill. `keepsRotation` is
// changed only by a variant that has a say in it.
template <class Info>
std::string FindGroupPath(const Info& info, uint32_t skillId, bool* keepsRotation = nullptr);

// Its drawing order. Some lie behind those who look away.
template <class Info>
BattleCore::SkillEffectSortlayer LayerOf(const Info& info, const BattleCore::ActorEntity* bearer);

// Its own path, size and drawing order.
EffectParam EffectOf(const BattleCore::SkillEffectInfo& info, const BattleCore::ActorEntity* bearer);

// How far it stands from a point of his body, by where he looks.
Vec3 OffsetFromPoint(const BattleCore::SkillDummyParam& place, const BattleCore::ActorEntity& bearer);

class SkillEffectHandleComm {
 public:
  // `lifetime` is for effects that name none; 0: until they are ended.
  SkillEffectHandleComm(const BattleCore::SkillElemEffect& element, GameActor& caster, uint32_t skillId,
                        float lifetime);

  // By the element's own place. None where that needs a target or a hit.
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
