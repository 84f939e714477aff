/*
 * Loads the skill editor's camera, makes it the world camera of the interface and opens the window
 * that takes the drags.
 */
#include "client/skill_preview/editor_camera.h"

#include "client/skill_preview/skill_editor_touch_ctrl_ui.h"
#include "core/log/vq_logger.h"
#include "core/resources/vq_resources.h"
#include "core/time/game_runtime.h"
#include "ui/window/ui_manager.h"
#include "ui/window/ui_sys.h"

void EditorGameCamera::InitCamera(const std::string& resPath) {
  if (resPath == m_cameraPath) return;
  m_cameraPath = resPath;
  const Handle<Node> root = VqResources::AllocGameObject(resPath, nullptr);
  if (!root) return VqLogger::Fatal("load camera path failed: {0}", resPath);
  root->EnterScene(true);  // the camera stays when other scenes are loaded
  const std::vector<Camera*> cameras = root->GetAll<Camera>();
  // The first camera found counts. Without one, m_camera stays as it was.
  if (!cameras.empty()) m_camera = cameras.front();
}

bool SkillEditorCameraMgr::OnInit() {
  if (!GameRuntime::IsSkillEditor()) return true;
  // A fresh object forgets the path too. Otherwise InitCamera would return at once when OnInit
  // runs again.
  m_camera = {};
  m_camera.InitCamera("Camera/SkillEditorCamera");
  if (m_camera.IsValid()) {
    m_camera.OwnCamera()->HalfHeight = Camera::kDesignHalfHeight;
    m_camera.SetEnabled(true);
    UISys::Instance().WorldCamera = m_camera.OwnCamera();
  }
  UISys::Mgr().ShowWindow<SkillEditorTouchCtrlUI>();
  return true;
}
