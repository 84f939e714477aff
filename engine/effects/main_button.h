// For the main button of a page, of which there is one: it breathes, and now and then a light runs over it.
//
//   m_btnFight  @b 0,40 350x120 img=btn_gold "开始战斗" size=52 +MainButton
#pragma once

#include "engine/ui/control.h"
#include "engine/ui/ui_part.h"

class MainButton : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kChanges;

  void Change(Spot& spot) override;

 protected:
  void Awake() override;

 private:
  Handle<Control> m_button;
};

// The light itself: a part that lies on the button, below its text.
class ButtonLight : public UiPart {
 public:
  static constexpr uint8_t kRole = kPart | kDraws;

  void Draw(const Spot& spot) override;
};
