// For tests of windows in a battle: a logged-in player, his finger, and time that passes for battle and windows.
//
//   Enter(GardenLevel({1}));
//   Drag(from, CellOnScreen(6));
#pragma once

#include "battle/level/battle_level_logic.h"
#include "battle/level/map_info.h"
#include "battle/lut/built_lut.h"
#include "client/battle/control/level_builder.h"
#include "client/battle/core/battle_core_sys.h"
#include "client/battle/core/battle_native_step_debugger.h"
#include "client/battle/core/test_garden.h"
#include "engine/effects/parts.h"
#include "engine/ui/pointer.h"
#include "ui/window/test_ui.h"

struct TestBattle : TestUI {
  BattleCoreSys& core = ShownBattle();
  LevelBuilder level;

  void SetUp() override {
    TestUI::SetUp();
    BattleCore::LoadBuiltLut();
    RegisterEffectParts();
    LogInRole();
    BattleNativeStepDebugger::IsOn = true;
  }
  void TearDown() override {
    core.DestroyBattle();
    EXPECT_EQ(BattleNativeStepDebugger::Difference, "");
    level.OnDestroy();
    SetCurPlayer(nullptr);
    TestUI::TearDown();
  }

  // Begins a battle with its ground and its board, seen from above. Tests without a picture call core.InitBattle.
  void Enter(const BattleCore::StartLevelParam& start) {
    if (!Scene::Find("CameraRoot")) {
      auto root = new Node("CameraRoot");
      root->Rotation = Quat::FromEuler({90, 0, 0});
      (new Node("Camera", root))->Add<Camera>().Layers = -34;
      root->EnterScene();
    }
    level.EnterBattle(false, 0);
    core.InitBattle(start, 7);
    level.CreateLevelObj(start.m_mapID);
  }
  void Play(float seconds) {
    for (float rest = seconds; rest > 0; rest -= 0.05f) {
      Run(0.05f);
      core.OnUpdate();
    }
  }

  BattleCore::BattlePlayer& Player() { return *core.GetCurBattlePlayer(); }
  Vec2 CellOnScreen(int32_t cell) {
    const BattleCore::TSVector place = core.Logic()->GetMapInfo().GridIdxToWorldPos(cell, false);
    return UISys::Instance().WorldCamera->WorldToScreen({place.x.AsFloat(), 0, place.z.AsFloat()});
  }
  void Drag(Vec2 from, Vec2 to) {
    Pointer::Take({.What = Touch::Phase::Began, .At = from});
    for (float part : {0.3f, 0.7f, 1.0f}) {
      Pointer::Take({.What = Touch::Phase::Moved, .At = from + (to - from) * part});
      Play(0.05f);
    }
    Pointer::Take({.What = Touch::Phase::Ended, .At = to});
    Play(0.5f);
  }
};
