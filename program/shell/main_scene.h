// Components of the main scenes: they get the game ready, and start its logic.
#pragma once

#include "engine/scene/component_type.h"

class GameMain : public Component {
 public:
  void Start() override;
};

// For the scene in which the skills of plants and monsters are tried.
class GameSkillEditorMain : public Component {
 public:
  void Start() override;
};

// For scenes in which levels are made: an editor needs no running game.
class LevelEditorInit : public Component {
 public:
  void Start() override;
};
