// Common effects that are switched on and off on an actor: a light around a plant that an item strengthens.
#pragma once

#include <map>

#include "client/actor/game_actor.h"

class EffectObject;
class GameTimer;

class ActorEffects : public ActorCmpt {
 public:
  // The effect is made when it is first switched on. With `isDelayHide` it goes off again after half a second.
  static void TrySetEffectOn(GameActor& actor, uint32_t effectId, bool isOn, bool isDelayHide = false);
  void OnDestroy() override;

 private:
  struct Switched {
    Handle<EffectObject> effect;
    Handle<GameTimer> hides;
  };

  void Switch(uint32_t effectId, bool isOn, bool isDelayHide);

  std::map<uint32_t, Switched> m_effects;
};
