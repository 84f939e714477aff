#include "engine/effects/parts.h"

#include "engine/effects/clips.h"
#include "engine/effects/main_button.h"
#include "engine/effects/particles.h"

void RegisterEffectParts() {
  RegisterComponent<ButtonLight>();
  RegisterComponent<Clips>();
  RegisterComponent<MainButton>();
  RegisterComponent<Particles>();
}
