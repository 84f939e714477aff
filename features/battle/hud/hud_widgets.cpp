#include "features/battle/hud/hud_widgets.h"

#include "engine/effects/clips.h"
#include "engine/frame/clock.h"
#include "engine/motion/tween.h"
#include "features/battle/hud/battle_hud.h"
#include "game/event/IBattleUI.h"
#include "game/text/text_config_mgr.h"
#include "ui/style/house.h"

void BattleBanner::Tell(std::string text, float seconds) {
  const auto show = [banner = Handle(this), text = std::move(text), seconds] {
    banner->m_textLevel->SetText(text);
    banner->m_goContainer->SetActive(true);
    return seconds * Clock::Scale();
  };
  if (BattleHud* hud = BattleHud::Open())
    hud->Announcements.Tell(Announcer::Show::Fn(this, show), Announcer::Hide::Of<&BattleBanner::Hide>(this));
}
void BattleBanner::Hide() { m_goContainer->SetActive(false); }

void BattleBanner::SetSpeed(float speed) {
  for (Clips* clips : m_goContainer->GetAll<Clips>()) clips->Speed = speed;
}

void AttackRangeWidget::RegisterEvent() {
  AddUIEvent<&AttackRangeWidget::Hide>(IBattleUI_Event::OnCloseQuickMergeRelevantUI);
}

void AttackRangeWidget::IsShowAttackRange(bool isShown) {
  constexpr float kSeconds = 0.2f;
  Tween::Cancel(m_go.Get());
  if (!isShown) {
    const auto rest = Delegate<void()>::Fn(this, [this] { m_go->SetActive(false); });
    Tween::Scale(m_go.Get(), {0, 0, 1}, kSeconds).Unscaled().Done(rest).Start();
    return;
  }
  const float size = static_cast<float>(m_attackRangeVal);
  m_go->SetActive(true);
  m_go->Scale = {0, 0, 1};
  Tween::Scale(m_go.Get(), {size, size, 1}, kSeconds).Start();
}

void BattleLimitTimeClock::SetTimeAnimState(bool isOn) {
  if (std::exchange(TimeTextAnimState, isOn) == isOn) return;
  Clips& clips = *m_textClockTime->GetNode()->Get<Clips>();
  isOn ? static_cast<void>(clips.Play("Beat")) : clips.StopAll();
  if (!isOn) m_textClockTime->GetNode()->Scale = {1, 1, 1};
}

void BattlePauseDamageWidget::Refresh(bool isBoss, int64_t partDamage, int64_t totalDamage) {
  const float share = totalDamage <= 0 ? 0 : static_cast<float>(partDamage) / static_cast<float>(totalDamage);
  m_textDamage->SetText(TextConfigMgr::Numdispose(static_cast<uint64_t>(partDamage)));
  m_imgProcess->Colors.Tint = isBoss ? "f9c54d"_rgb : "659dc5"_rgb;
  m_imgProcess->GetNode()->GetRect()->SizeDelta.x = m_maxWidth * share;
}
