// How fast the battle goes. Until the monsters come it goes at its usual pace, and the button only tells what the
// player has chosen for then.
#pragma once

#include "engine/ui/button.h"
#include "ui/effect/ui_effect_go.h"

class SpeedButton {
 public:
  void Open(Handle<Button> button, Handle<Node> effects);
  // A stage begins; its monsters come; the game's pace has changed.
  void OnGameplayStart();
  void OnStartSpawnMonster();
  void OnTimeScaleChg();
  void OnClick();
  bool HaveMonstersCome() const { return m_haveMonstersCome; }
  bool IsFast() const { return m_level > 1; }

 private:
  void Show(int32_t level);

  Handle<Button> m_button;
  Handle<Node> m_effects;
  Handle<UIEffectGo> m_glow2, m_glow3;
  int32_t m_level = 1;
  bool m_haveMonstersCome = false;
};
