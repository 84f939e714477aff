// A small figure in a window that acts by states, as monsters do: it stands, goes, is hurt.
#pragma once

#include "config/rows/model.h"
#include "ui/figure/figure_clips.h"
#include "ui/model/model_ui.h"
#include "ui/window/ui_window_widget.h"

enum class FrameAnimState : int32_t {
  Idle,
  Move,
  Die,
  Skill_1,
  Skill_2,
  Hurt1,
  Hurt2,
  Appear,
  SkillLoop,
  SkillLoopOver,
  Appear1,
  Appear2,
  Appear3,
  Appear4,
  Appear5,
  Idle1,
  Idle2,
  Idle3,
  Idle4,
  Idle5,
  Max  // none
};

struct UIFrameAnimatorWidget : Bound<UIFrameAnimatorWidget, UIFrameAnimatorWidgetView, UIWindowWidget> {
  void InitWidget(Ptr<const ResDef::FrameModelConfig> modelConfig, FrameSpriteType type,
                  bool needNativeSize = false, FrameAnimState initState = FrameAnimState::Max);
  void SwitchUIAnim(FrameAnimState id);
  void SwitchUIAnimDelay(FrameAnimState id, float delay);  // nothing without a delay
  void ChangeFrameScale(float scale) { m_tfNode->Scale = {scale, scale, scale}; }
  void ChangeFrameLocalPos(float x, float y, float z) { m_tfNode->SetPosition({x, y, z}); }

 private:
  Handle<GameTimer> m_gameTimer;
};
