#include "engine/effects/parts.h"

#include "engine/effects/clips.h"
#include "engine/effects/particles.h"

void RegisterEffectParts() {
  RegisterComponent<Clips>();
  RegisterComponent<Particles>();
}
