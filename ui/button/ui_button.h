// The game's common button: it shrinks under the finger and springs back, sounds, and can refuse further clicks
// for a moment.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"

class UIButton : public Button {
 public:
  static void Fields(auto&& visit) {
    Button::Fields(visit);
    visit(Field{"shrinks", &UIButton::ClickScale}, Field{"springs", &UIButton::SpringScale},
          Field{"also", &UIButton::ChlidObj}, Field{"protected", &UIButton::protect_Click},
          Field{"protectTime", &UIButton::protectTime}, Field{"countsOn", &UIButton::protectTimeInfectTxt},
          Field{"sounds", &UIButton::isClickSound}, Field{"sound", &UIButton::clickSoundName},
          Field{"noClick", &UIButton::NoClickObj}, Field{"gray", &UIButton::IsGray});
  }

  bool ClickScale = true;
  bool SpringScale = true;  // swings a little beyond its size when it comes back
  Vec3 ScaleSize{0.95f, 0.95f, 0.95f};
  float ScaleTime = 0.1f;
  float RecoverTime = 0.18f;
  std::vector<Handle<Node>> ChlidObj;  // nodes that shrink along with it
  bool protect_Click = false;          // after a click, the button takes no other for protectTime
  float protectTime = 0.2f;
  Handle<Text> protectTimeInfectTxt;  // shows the seconds until then
  bool isClickSound = true;
  int32_t clickSoundName = 2;
  Handle<Node> NoClickObj;  // seen while the button is disabled
  bool IsGray = false;      // the button is gray while it is disabled

  Event<const PointerEvent&> pointAction;  // every press, also one that is refused
  Event<const PointerEvent&> OnPointerDownAction;
  Event<const PointerEvent&> OnPointerUpAction;

  // Adds somebody who plays the sounds of all buttons.
  static void AddPlaySoundAction(Delegate<void(int32_t)> onClick) { s_playSoundAction.Add(std::move(onClick)); }
  static void PlaySound(int32_t sound) { s_playSoundAction(sound); }

  void SetGray(bool isGray);
  void RecoverClick();

  void Update() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnPointerClick(const PointerEvent& event) override;

 protected:
  void OnStateChange(ControlState state) override;
  void OnDisable() override;

 private:
  void ScaleTo(Vec3 scale, float seconds, bool springs);
  void Shrink();
  void ShowProtectTime();

  static inline Event<int32_t> s_playSoundAction;

  bool actDiscard = false;  // protected now
  bool IsClick = false;     // pressed small
  float ClickRunTime = 0;
  Vec3 originalScale{1, 1, 1};
  std::string m_protectTimeOrgTxt;
};

// Gives the click sound to what isn't a UIButton.
class UIButtonSound : public UiPart, public ClickHandler {
 public:
  static void Fields(auto&& visit) { visit(Field{"sound", &UIButtonSound::m_clickSound}); }
  int32_t m_clickSound = 2;
  void OnPointerClick(const PointerEvent&) override { UIButton::PlaySound(m_clickSound); }
};
