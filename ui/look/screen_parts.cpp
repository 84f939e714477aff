#include "ui/look/screen_parts.h"

#include <algorithm>

#include "engine/motion/tween.h"
#include "engine/ui/screen.h"

void UIBreathingLight::OnEnable() {
  Text* text = GetNode()->Get<Text>();
  if (!text) return;
  auto show = Delegate<void(float)>::Fn(text, [text](float alpha) {
    text->Tint.a = static_cast<uint8_t>(std::clamp(alpha, 0.0f, 1.0f) * 255 + 0.5f);
  });
  m_loopTweenId = Tween::Value(GetNode(), m_startAlpha, m_endAlpha, m_animTime, show).PingPong().Start();
}

void UIBreathingLight::OnDisable() { Tween::Cancel(m_loopTweenId); }

void UIBackgroundImageStretch::LateUpdate() {
  float wider = Screen::Size().x / Screen::Size().y / m_defaultAspect;
  float scale = std::max(wider, 1 / wider);
  GetNode()->Scale = {scale, scale, 1};
}

void RegisterScreenParts() {
  RegisterComponent<UIBreathingLight>();
  RegisterComponent<UIBackgroundImageStretch>();
}
