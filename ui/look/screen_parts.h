// Small components that give windows life: a text that breathes, a background that covers screens of every shape.
#pragma once

#include "engine/ui/text.h"

// Its text grows paler and clearer for ever.
class UIBreathingLight : public UiPart {
 public:
  static void Fields(auto&& visit) {
    visit(Field{"from", &UIBreathingLight::m_startAlpha}, Field{"to", &UIBreathingLight::m_endAlpha},
          Field{"seconds", &UIBreathingLight::m_animTime});
  }
  float m_startAlpha = 0.5f;
  float m_endAlpha = 1;
  float m_animTime = 1.5f;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  int32_t m_loopTweenId = 0;
};

// Grows with the screen, so that a picture of the given shape (width by height) always covers it.
class UIBackgroundImageStretch : public UiPart {
 public:
  static void Fields(auto&& visit) { visit(Field{"shape", &UIBackgroundImageStretch::m_defaultAspect}); }
  float m_defaultAspect = 0.5625f;

  void LateUpdate() override;
};

// Makes them known to layout texts.
void RegisterScreenParts();
