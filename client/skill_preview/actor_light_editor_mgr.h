// The tools that light a scene tell here what they change; whoever draws it says what to do then.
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
