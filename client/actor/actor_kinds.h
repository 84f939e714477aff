// What the five kinds of actors look like, and what each of them shows beside that.
#pragma once

#include <cstdint>

namespace BattleCore {
class ActorEntity;
}
class GameActor;

struct ActorLook {
  uint32_t Model = 0;  // 0: nothing is seen of it
  uint32_t Weapon = 0;
};
ActorLook LookOf(const BattleCore::ActorEntity& entity);

// The components of its kind.
void AddKindCmpts(GameActor& actor);
