// The layers that game code puts nodes into.
#pragma once

#include "engine/scene/layer_names.h"

// constexpr makes the lookup by name happen while compiling, so nothing is searched at run time. A
// constant added here belongs in the list in game_app_test.cpp too, which checks for negative
// numbers.
struct GameLayer {
  static constexpr int32_t DefaultLayer = LayerByName("Default");
  static constexpr int32_t EffectLayer = LayerByName("Effect");
  static constexpr int32_t UILayer = LayerByName("UI");
  static constexpr int32_t UIActorLayer = LayerByName("UI_Actor");
  static constexpr int32_t WalkerLayer = LayerByName("Collider_Walk");
  static constexpr int32_t BounderLayer = LayerByName("Collider_Boundary");
  static constexpr int32_t ActorAtkLayer = LayerByName("Actor_Atk");
  static constexpr int32_t ColliderSceneBoxLayer = LayerByName("Collider_Scene_Box");
};
