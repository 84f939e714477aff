// What the main scene begins with: it makes the game ready and hands over to its logic.
#pragma once

#include "engine/scene/component_type.h"

class GameMain : public Component {
 public:
  void Start() override;
};

// The same for the scene in which the skills of plants and monsters are tried.
class GameSkillEditorMain : public Component {
 public:
  void Start() override;
};

// Where levels are made: editors need no game around them.
class LevelEditorInit : public Component {
 public:
  void Start() override;
};
