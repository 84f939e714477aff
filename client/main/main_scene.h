// What the main scene begins with: it makes the game ready and hands over to its logic.
#pragma once

#include "engine/scene/component_type.h"

class GameMain : public Component {
 public:
  void Start() override;

 private:
  // The battle computes with these tables; without them it can't run.
  static void InitFixedLib();
};
