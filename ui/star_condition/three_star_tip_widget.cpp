/*
 * Shows a star condition as text with its star, at once or, after a battle, with the star
 * following by timer.
 */
#include "ui/star_condition/three_star_tip_widget.h"

#include "config/rows/elite_challenge.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/house.h"

void ThreeStarTipWidget::InitItem(const ResDef::EliteChallengeStarEntry& entry, bool isEligible) {
  InitItem(entry.Desc, isEligible);
}
void ThreeStarTipWidget::InitItem(const std::string& text, bool isEligible) {
  m_goStar->SetActive(isEligible);
  m_textTip->SetText(isEligible ? Colored(House::Enough.On(*m_textTip), G::R(21050001, text)) : text);
}

void ThreeStarTipWidget::InitResultTipItem(const ResDef::EliteChallengeStarEntry& entry, bool isEligible,
                                           float delayTime) {
  constexpr uint32_t kSparkles = 499;
  CreateUIEffect(kSparkles, m_goStar);
  // Without a positive delay, the star of a condition that was met is there at once.
  const bool isLater = isEligible && delayTime > 0;
  m_goStar->SetActive(isEligible && !isLater);
  m_textTip->SetText(isEligible ? G::R(21050006, entry.Desc) : entry.Desc);
  // If the widget is filled again, the timer of the earlier entry could otherwise light the star
  // of a condition that wasn't met.
  EndTimer(m_gameTimer);
  if (!isLater) return;
  m_gameTimer = AfterReal<&ThreeStarTipWidget::ShowStar>("ThreeStarTipWidget", delayTime);
}
