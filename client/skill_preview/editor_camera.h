// The camera of the scene in which skills are tried. It takes the place of the battle's.
#pragma once

#include <string>

#include "core/singleton/logic_sys.h"
#include "engine/ui/camera.h"

class EditorGameCamera {
 public:
  bool IsValid() const { return m_camera.Get(); }
  void SetEnabled(bool on) {
    if (m_camera) m_camera->SetEnabled(on);
  }
  Handle<Camera> OwnCamera() const { return m_camera; }
  // Nothing for the path of before, even if that one was missing.
  void InitCamera(const std::string& resPath);

 private:
  Handle<Camera> m_camera;
  std::string m_cameraPath;
};

// Does nothing in the game itself.
class SkillEditorCameraMgr : public BaseLogicSys<SkillEditorCameraMgr> {
 public:
  EditorGameCamera& CurrCamera() { return m_camera; }
  bool OnInit() override;

 private:
  EditorGameCamera m_camera;
};
