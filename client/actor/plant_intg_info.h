// The plate below a plant that tells its merge level.
#pragma once

#include "client/actor/game_actor.h"

class PlantIntgInfo : public ActorCmpt {
 public:
  void Awake() override;
  // Two plants have just become this one.
  void ShowMergeSuccEffect();

 private:
  Handle<Node> m_mergeLvIcon, m_light;
};
