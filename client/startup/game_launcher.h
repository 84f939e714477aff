// The component with which a scene of the start-up begins: it shows the start screen, and starts it. All code is
// part of the program, so no code has to be loaded.
#pragma once

#include "engine/scene/component_type.h"

class GameLauncher : public Component {
 public:
  void Start() override;
};

// Registers the component, so that layouts can name it.
void InGame_startup();
