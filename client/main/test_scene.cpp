#include "client/main/test_scene.h"

#include "engine/layout/layouts.h"
#include "engine/motion/tween.h"
#include "engine/scene/node.h"

void ShowTestScene() {
  Node* scene = Layouts::Find("Client/TestScene")->Clone(nullptr);
  scene->EnterScene();
  Node* snail = scene->Find("Snail");
  Tween::MoveLocalX(snail, 250, 4).PingPong().Start();
}
