// The camera of the scene in which skills are tried, in place of the battle's.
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
  // Does nothing when the path is the same as before, even if no camera was found there.
  void InitCamera(const std::string& resPath);

 private:
  Handle<Camera> m_camera;
  std::string m_cameraPath;
};

// Does nothing when the game runs normally.
class SkillEditorCameraMgr : public BaseLogicSys<SkillEditorCameraMgr> {
 public:
  EditorGameCamera& CurrCamera() { return m_camera; }
  bool OnInit() override;

 private:
  EditorGameCamera m_camera;
};
