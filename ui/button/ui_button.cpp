#include "ui/button/ui_button.h"

#include "base/format.h"
#include "engine/frame/clock.h"
#include "engine/motion/tween.h"

void UIButton::SetGray(bool isGray) {
  for (Graphic* graphic : GetNode()->GetAll<Graphic>()) graphic->Colors.Gray = isGray ? 1.0f : 0.0f;
}

void UIButton::OnPointerDown(const PointerEvent& event) {
  pointAction(event);
  if (actDiscard || IsClick) return;
  Button::OnPointerDown(event);
  OnPointerDownAction(event);
  if (ClickScale && IsInteractable() && !Tween::IsRunning(GetNode())) Shrink();
}

void UIButton::OnPointerUp(const PointerEvent& event) {
  Button::OnPointerUp(event);
  if (actDiscard) return;
  OnPointerUpAction(event);
  if (IsClick) RecoverClick();
}

void UIButton::OnPointerClick(const PointerEvent& event) {
  if (actDiscard || !IsInteractable()) return;
  if (isClickSound) PlaySound(clickSoundName);
  if (protect_Click) {
    actDiscard = true;
    ClickRunTime = protectTime;
  }
  Button::OnPointerClick(event);
  if (protectTimeInfectTxt)
    m_protectTimeOrgTxt = protectTimeInfectTxt->GetText();  // the click may have changed it
}

void UIButton::ScaleTo(Vec3 scale, float seconds, bool springs) {
  Ease curve = springs ? Ease::OutBack : Ease::Linear;
  Tween::Cancel(GetNode());
  Tween::Scale(GetNode(), scale, seconds).Curve(curve).Unscaled().Start();
  for (Handle<Node> child : ChlidObj) {
    Tween::Cancel(child.Get());
    Tween::Scale(child.Get(), scale, seconds).Curve(curve).Unscaled().Start();
  }
}

void UIButton::Shrink() {
  IsClick = true;
  originalScale = GetNode()->Scale;
  ScaleTo({originalScale.x * ScaleSize.x, originalScale.y * ScaleSize.y, originalScale.z * ScaleSize.z}, ScaleTime,
          false);
}

void UIButton::RecoverClick() {
  IsClick = false;
  bool isLost = originalScale.Length() < 1e-5f;
  ScaleTo(isLost ? Vec3(1, 1, 1) : originalScale, RecoverTime, SpringScale);
}

void UIButton::Update() {
  if (!actDiscard) return;
  ClickRunTime -= Clock::UnscaledDelta();
  actDiscard = ClickRunTime > 0;
  ShowProtectTime();
}

void UIButton::ShowProtectTime() {
  if (!protectTimeInfectTxt) return;
  int32_t seconds = static_cast<int32_t>(ClickRunTime) + 1;
  protectTimeInfectTxt->SetText(actDiscard ? Format("{0}({1})", m_protectTimeOrgTxt, seconds)
                                           : m_protectTimeOrgTxt);
}

void UIButton::OnStateChange(ControlState state) {
  Button::OnStateChange(state);
  if (state == ControlState::Pressed) return;
  bool disabled = state == ControlState::Disabled;
  if (NoClickObj) NoClickObj->SetActive(disabled);
  if (IsGray) SetGray(disabled);
  if (disabled && IsClick) RecoverClick();
}

// A button that is hidden under the finger comes back in its own size, and unpressed.
void UIButton::OnDisable() {
  SetPressed(false);
  if (!IsClick) return;
  IsClick = false;
  Tween::Cancel(GetNode());
  GetNode()->Scale = originalScale;
  for (Handle<Node> child : ChlidObj) {
    Tween::Cancel(child.Get());
    if (child) child->Scale = originalScale;
  }
}
