#include "ui/popup/currency_get_effect_ui.h"

#include "core/time/game_timer.h"
#include "engine/motion/tween.h"
#include "ui/button/ui_button.h"

void CurrencyGetEffectUI::ShowGoldEffect() {
  ShowEffect(m_goldTimer, {98, 100, 99, 233},
             {m_tfGoldFlyEffectParent, m_tfGoldFlyEffectParent1, m_tfGoldFlyEffectParent2}, m_tfGoldEffNode);
}
void CurrencyGetEffectUI::ShowDiamondEffect() {
  ShowEffect(m_diamondTimer, {101, 103, 102, 232},
             {m_tfDiamondFlyEffectParent, m_tfDiamondFlyEffectParent1, m_tfDiamondFlyEffectParent2},
             m_tfDiamondEffNode);
}

void CurrencyGetEffectUI::ShowEffect(Handle<GameTimer>& timer, const Kind& kind, const Carriers& carriers,
                                     Handle<Node> target) {
  constexpr float kDelays[] = {0.1f, 0.15f, 0.2f};
  constexpr float kFlight = 0.5f;
  constexpr float kCloseDelay = 1.2f;
  if (timer) return;
  CreateUIEffect(kind.Begins, m_tfEffectParent);
  std::array<Handle<UIEffectGo>, 3> coins;
  std::array<Vec3, 3> starts;
  for (size_t i = 0; i < carriers.size(); ++i) {
    coins[i] = CreateUIEffect(kind.Flies, carriers[i]);
    starts[i] = carriers[i]->Position();
    Tween flight = Tween::Move(carriers[i].Get(), target->WorldPosition(), kFlight);
    flight.Delay(kDelays[i]).Unscaled();
    if (i + 1 == carriers.size()) {
      // All coins have arrived: the nodes that carried them go back to their places for the next flight.
      flight.Done(Delegate<void()>::Fn(this, [this, carriers, coins, starts, target, arrives = kind.Arrives] {
        for (size_t each = 0; each < carriers.size(); ++each) {
          DestroyUIEffect(coins[each]);
          carriers[each]->SetPosition(starts[each]);
        }
        CreateUIEffect(arrives, target);
      }));
    }
    flight.Start();
  }
  timer = GameTimerMgr::Instance().CreateOnceTimer("CurrencyGetEffectUI", kCloseDelay,
                                                   GameTimerAction::Fn(this, [this, &timer] {
                                                     timer = nullptr;
                                                     OnEffectOverAll();
                                                   }));
  UIButton::PlaySound(kind.Sound);
}

void CurrencyGetEffectUI::OnEffectOverAll() {
  if (!m_goldTimer && !m_diamondTimer) Close();
}

void CurrencyGetEffectUI::OnDestroy() {
  GameTimerMgr::Instance().DestroyTimer(m_goldTimer);
  GameTimerMgr::Instance().DestroyTimer(m_diamondTimer);
}
