// Tools that change the light of a scene report it here. Whoever draws the scene sets what happens then.
#pragma once

#include <functional>
#include <string>

#include "core/singleton/singleton.h"
#include "engine/scene/component_type.h"
#include "engine/scene/vectors.h"

class ActorLightEditorMgr : public Singleton<ActorLightEditorMgr> {
 public:
  std::function<void(const std::string& envLightPath)> EditorChangeEnvLight;
  std::function<void(Vec3 mainLight)> EditorChangeMainLight;

  void EditorStartChangeEnvLight(const std::string& envLightPath) const {
    if (EditorChangeEnvLight) EditorChangeEnvLight(envLightPath);
  }
  void EditorStartChangeMainLight(Vec3 mainLight) const {
    if (EditorChangeMainLight) EditorChangeMainLight(mainLight);
  }
};

// Marks the light that the tools change.
class MainLightData : public Component {};
