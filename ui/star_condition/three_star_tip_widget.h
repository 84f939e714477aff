// A condition that earns a star, with the star: in the windows of three-star chapters, in their battles and
// results.
#pragma once

#include "ui/star_condition/star_condition_ui.h"
#include "ui/window/ui_window_widget.h"

namespace ResDef {
struct EliteChallengeStarEntry;
}

struct ThreeStarTipWidget : Bound<ThreeStarTipWidget, ThreeStarTipWidgetView, UIWindowWidget> {
  void InitItem(const ResDef::EliteChallengeStarEntry& entry, bool isEligible);
  void InitItem(const std::string& text, bool isEligible);
  // After a battle: the star of a condition that was met lights up `delayTime` seconds later.
  void InitResultTipItem(const ResDef::EliteChallengeStarEntry& entry, bool isEligible, float delayTime);

 private:
  void ShowStar() { m_goStar->SetActive(true); }
  Handle<GameTimer> m_gameTimer;
};
