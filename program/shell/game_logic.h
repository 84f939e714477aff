// Starts the game's systems, and calls them in each frame of the engine.
#pragma once

#include "core/singleton/b_behaviour_singleton.h"

struct GameLogicMain {
  // The first call starts the systems. Every call opens the login.
  static void Init();
  // Like Init without a login, for the scene in which the skills of plants and monsters are tried.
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
