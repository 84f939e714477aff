// Ground that repeats itself, so that it never ends for another node that moves over it, such as a camera.
#pragma once

#include <string>

#include "engine/scene/node.h"

class EndlessGround : public Component {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"length", &EndlessGround::Length}, Field{"under", &EndlessGround::Under});
  }
  float Length = 10;  // the depth in the world after which the pictures repeat
  std::string Under;  // the name of the other node, a top node of the scene

  void LateUpdate() override;

 private:
  Handle<Node> m_leader;
};
