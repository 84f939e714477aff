// Starts the game layer and leads the engine's frame to it.
#pragma once

#include "core/singleton/b_behaviour_singleton.h"

struct GameLogicMain {
  // The systems start with the first call; every call asks for the login.
  static void Init();
  // The same without a login: the skills of plants and monsters are tried in a scene of their own.
  static void InitInSkillEditorMode();
  static void Start();
  static void Update();
  static void LateUpdate();
  static void FixedUpdate();
  static void Destroy();
};

class SkripApp : public BBehaviourSingleton<SkripApp> {
 public:
  void Awake() override;
  void Start() override { GameLogicMain::Start(); }
  void Update() override { GameLogicMain::Update(); }
  void LateUpdate() override { GameLogicMain::LateUpdate(); }
  void FixedUpdate() override { GameLogicMain::FixedUpdate(); }
  void OnDestroy() override { GameLogicMain::Destroy(); }
};
