// The names of the layers that nodes can lie in. Cameras choose by layer what they see.
#pragma once

#include <cstdint>
#include <string_view>

constexpr std::string_view kLayerNames[32] = {
    "Default",
    "",
    "",
    "",
    "",
    "UI",
    "",
    "",
    "Collider_Walk",
    "Collider_Boundary",
    "Collider_Scene_Box",
    "Collider_Scene_Water",
    "Effect",
    "Actor_None",
    "Actor_Atk",
    "Actor_Def",
    "Collider_Atk_Box",
    "Collider_Def_box",
    "UI_Actor",
    "UI_Shenqi",
};

// -1 when no layer has this name.
constexpr int32_t LayerByName(std::string_view name) {
  for (int32_t i = 0; i < 32; ++i) {
    if (!name.empty() && kLayerNames[i] == name) return i;
  }
  return -1;
}
