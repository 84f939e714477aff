// The looks of the five kinds of actors, and what each kind shows besides.
#pragma once

#include <cstdint>

namespace BattleCore {
class ActorEntity;
}
class GameActor;

struct ActorLook {
  uint32_t Model = 0;  // 0: the actor isn't seen
  uint32_t Weapon = 0;
};
ActorLook LookOf(const BattleCore::ActorEntity& entity);

// Adds the components that actors of this kind have.
void AddKindCmpts(GameActor& actor);
