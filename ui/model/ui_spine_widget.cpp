/*
 * Drives the clips of the node m_goSpineModel and changes its scale, place, speed and colour.
 * Starting a clip, at once or after a delay, first ends the waiting timer, so no more than one
 * start is pending. Taps come through a button on the widget's own node, which BindClickEvent sets
 * up and which calls the action stored last.
 */
#include "ui/model/ui_spine_widget.h"

#include "engine/effects/clips.h"
#include "engine/effects/vq_spine.h"
#include "engine/ui/image.h"
#include "game/tables/common_effect_config_mgr.h"
#include "ui/button/ui_button.h"

Handle<Clips> UISpineWidget::Model() const { return m_goSpineModel ? m_goSpineModel->Get<Clips>() : nullptr; }

void UISpineWidget::SetSpineAnimation(std::string_view animName, bool loop, bool forceReplay) {
  CancelTimer();
  // The clip that is playing goes on from where it is, unless a replay is forced. The waiting
  // timer has been ended even then.
  if (!forceReplay && Model() && Model()->Playing() == animName) return;
  // The name is kept only if the call reports success, so SpineAnimationName() can still tell an
  // earlier clip.
  if (VqSpine::PlayAnimationUIGraphic(m_goSpineModel, animName, loop, forceReplay))
    m_spineAnimationName = animName;
}

void UISpineWidget::SetSpineAnimationDelay(std::string_view animName, bool loop, bool forceReplay, float delay) {
  if (delay <= 0 || animName.empty()) return;
  CancelTimer();
  // The name is copied into the timer's action, since the text behind the view may be gone when
  // the delay ends.
  m_gameTimer = AfterReal("UISpineWidgetTimer", delay, [this, name = std::string(animName), loop, forceReplay] {
    SetSpineAnimation(name, loop, forceReplay);
  });
}

void UISpineWidget::CancelTimer() {
  EndTimer(m_gameTimer);
  m_gameTimer = nullptr;
}

float UISpineWidget::GetSpineAnimationDuration(std::string_view animName) const {
  return VqSpine::GetAnimDurTimeUIGraphic(m_goSpineModel, animName);
}

void UISpineWidget::ChangeSpineScale(float x, float y, float z) {
  if (m_goSpineModel) m_goSpineModel->Scale = {x, y, z};
}
void UISpineWidget::ChangeSpineScale(float scale) {
  // Only this form remembers the scale. The one with three axes leaves m_curScale alone, so
  // mirroring goes back to the last even scale.
  m_curScale = scale;
  ChangeSpineScale(scale, scale, scale);
}
void UISpineWidget::ChangeSpineMirror(bool isMirror) {
  // A negative x turns the model around. With a scale of 0.5 it becomes (-0.5, 0.5, 1), and
  // without the mirror (0.5, 0.5, 1).
  ChangeSpineScale(isMirror ? -m_curScale : m_curScale, m_curScale, 1);
}
void UISpineWidget::ChangeSpineLocalPos(float x, float y, float z) {
  if (m_goSpineModel) m_goSpineModel->SetPosition({x, y, z});
}
void UISpineWidget::ChangeSpineAnimSpeed(float timeScale) {
  VqSpine::SetAnimationTimeScale(m_goSpineModel, timeScale);
}
void UISpineWidget::SetSpineColor(Color color) {
  if (!m_goSpineModel) return;
  for (Graphic* graphic : m_goSpineModel->GetAll<Graphic>()) graphic->Tint = color;
}

void UISpineWidget::SetSpineRaycastTarget(bool on) {
  if (!m_goSpineModel) return;
  for (Graphic* graphic : m_goSpineModel->GetAll<Graphic>()) graphic->TakesTaps = on;
}

void UISpineWidget::BindClickEvent(Delegate<void()> clickAction, bool enableClick, float clickScale) {
  m_clickAction = std::move(clickAction);
  if (!m_go->Get<Image>()) m_go->Add<Image>().Tint = {255, 255, 255, 0};  // the whole rectangle can be tapped
  m_go->Get<Image>()->TakesTaps = enableClick;
  SetSpineRaycastTarget(enableClick);
  UIButton& button = m_go->GetOrAdd<UIButton>();
  button.Interactable = enableClick;
  // The button is set up by the first call alone. Adding Click again would run the action twice
  // for one tap. Later calls change the action and whether taps are taken, but not clickScale.
  if (std::exchange(m_listens, true)) return;
  button.Shades = false;
  button.ScaleSize = {clickScale, clickScale, clickScale};
  button.OnClick.Add<&UISpineWidget::Click>(this);
}

Handle<UISpineWidget> CreateUISpine(UIWindowBase& owner, uint32_t id, Handle<Node> parent) {
  Ptr<const ResDef::CommonSpineConfig> row = CommonEffectConfigMgr::Instance().GetCommonSpineCfg(id);
  return row ? owner.CreateWidgetByResPath<UISpineWidget>(row->EffectPath, parent) : nullptr;
}
