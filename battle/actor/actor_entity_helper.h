// Small questions about actors, asked everywhere.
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

  // None counts as dead.
  static bool IsDied(ActorRef actor) { return !actor || actor->IsDied(); }
  static bool IsPlayerActor(ActorRef actor) { return actor && actor->ActorType() == ActorEntityType::eGamePlayer; }
  static bool IsMonsterActor(ActorRef actor) { return actor && actor->ActorType() == ActorEntityType::eMonster; }
  static bool CanBeSelectAsTarget(ActorRef actor);
  // Stunned, frozen, thrown into the air: whatever keeps it from acting on its own.
  static bool IsOutOfControl(const ActorEntity& actor);
  // Whether the actor walks now. Asks it to when it doesn't.
  static bool TryMoveState(ActorEntity& actor);
  // Heals outside any skill, up to the full bar.
  static void DirectAddHp(ActorEntity& actor, int32_t num);

  // A hit that has been worked out: the target applies it, then the caster hears of it. Both see the same record.
  static void SendSkillImpacted(ActorEntity& target, ActorRef caster, DamageInfo& damage,
                                const SkillImpactData& impact, const SkillImpactSource& source);
};

}  // namespace BattleCore
