// Ground that repeats itself: it goes on wherever another node goes, such as a camera.
#pragma once

#include <string>

#include "engine/scene/node.h"

class EndlessGround : public Component {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"length", &EndlessGround::Length}, Field{"under", &EndlessGround::Under});
  }
  float Length = 10;  // after which its pictures begin anew, in the depth of the world
  std::string Under;  // the name of that node, at the top of the scene

  void LateUpdate() override;

 private:
  Handle<Node> m_leader;
};
