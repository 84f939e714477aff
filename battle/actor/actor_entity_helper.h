// Questions about actors that many parts of the battle ask.
#pragma once

#include "battle/actor/actor_entity.h"

namespace BattleCore {

struct ActorEntityHelper {
  static ActorEntitySide GetEnemySides(ActorEntitySide side) {
    if (side == ActorEntitySide::SideAtk) return ActorEntitySide::SideDef;
    return side == ActorEntitySide::SideDef ? ActorEntitySide::SideAtk : ActorEntitySide::SideNone;
  }
  static ActorEntitySideFilter GetEnemySide(const ActorEntity& actor) { return {actor.Side, true}; }
  static bool IsEnemySide(ActorEntitySide mySide, ActorEntitySide targetSide) {
    return targetSide == GetEnemySides(mySide);
  }

  // A null actor counts as dead.
  static bool IsDied(ActorRef actor) { return !actor || actor->IsDied(); }
  static bool IsPlayerActor(ActorRef actor) { return actor && actor->ActorType() == ActorEntityType::eGamePlayer; }
  static bool IsMonsterActor(ActorRef actor) { return actor && actor->ActorType() == ActorEntityType::eMonster; }
  static bool CanBeSelectAsTarget(ActorRef actor);
  // Whether something keeps the actor from acting on its own: it is stunned, frozen, or thrown into the air.
  static bool IsOutOfControl(const ActorEntity& actor);
  // Whether the actor walks now. If it doesn't, asks its state machine for that.
  static bool TryMoveState(ActorEntity& actor);
  // Heals the actor without a skill, at most to a full bar.
  static void DirectAddHp(ActorEntity& actor, int32_t num);

  // Applies a hit whose damage was worked out: first the target hears of it, then the caster, by the same record.
  static void SendSkillImpacted(ActorEntity& target, ActorRef caster, DamageInfo& damage,
                                const SkillImpactData& impact, const SkillImpactSource& source);
};

}  // namespace BattleCore
