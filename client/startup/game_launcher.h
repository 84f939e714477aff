// The first thing that runs in a scene of the start-up: it shows the start screen and hands over to it. All code
// of the game is part of the program, so nothing is loaded to run.
#pragma once

#include "engine/scene/component_type.h"

class GameLauncher : public Component {
 public:
  void Start() override;
};

// Makes it known to layout texts.
void InGame_startup();
