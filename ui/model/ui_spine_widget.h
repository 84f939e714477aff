// Something that moves in a window and is part of its layout: the node m_tfUISpineRoot/m_goSpineModel with its
// clips. Without it nothing happens.
#pragma once

#include "ui/model/model_ui.h"
#include "ui/window/ui_window_widget.h"

class Clips;

struct UISpineWidget : Bound<UISpineWidget, UISpineWidgetView, UIWindowWidget> {
  void SetSpineAnimation(std::string_view animName, bool loop, bool forceReplay = false);
  // Nothing without a delay or a name.
  void SetSpineAnimationDelay(std::string_view animName, bool loop, bool forceReplay, float delay);
  void CancelTimer();
  float GetSpineAnimationDuration(std::string_view animName) const;
  const std::string& SpineAnimationName() const { return m_spineAnimationName; }
  void SetPathStr(std::string_view path) { m_spinePath = path; }
  bool ComparePathStr(std::string_view path) const { return m_spinePath == path; }

  void ChangeSpineScale(float scale);
  void ChangeSpineScale(float x, float y, float z);
  Vec3 GetChangeSpineScale() const { return m_goSpineModel ? m_goSpineModel->Scale : Vec3(1, 1, 1); }
  void ChangeSpineMirror(bool isMirror);
  void ChangeSpineLocalPos(float x, float y, float z);
  void ChangeSpineAnimSpeed(float timeScale);
  void SetSpineColor(Color color);
  void SetSpineRaycastTarget(bool on);
  // A new action takes the place of the old one.
  void BindClickEvent(Delegate<void()> clickAction, bool enableClick = true, float clickScale = 1);

 private:
  Handle<Clips> Model() const;
  void Click() { m_clickAction(); }

  std::string m_spinePath;  // kept for the owner: the path that the model was made from
  std::string m_spineAnimationName;
  float m_curScale = 1;
  Handle<GameTimer> m_gameTimer;
  Delegate<void()> m_clickAction;
  bool m_listens = false;
};

// Makes the model of that number in the table CommonSpineConfig, for as long as its owner lives. None if unknown.
Handle<UISpineWidget> CreateUISpine(UIWindowBase& owner, uint32_t id, Handle<Node> parent);
