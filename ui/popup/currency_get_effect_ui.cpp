#include "ui/popup/currency_get_effect_ui.h"

#include "config/rows/reward.h"
#include "engine/motion/tween.h"
#include "engine/ui/camera.h"
#include "ui/button/ui_button.h"
#include "ui/currency/currency_display_block.h"
#include "ui/window/ui_sys.h"

void CurrencyGetEffectUI::ShowGoldEffect() {
  ShowEffect(m_goldTimer, {98, 100, 99, 233, ResDef::BootyItemType::BOOTY_ITEM_TYPE_GOLD},
             {m_tfGoldFlyEffectParent, m_tfGoldFlyEffectParent1, m_tfGoldFlyEffectParent2}, m_tfGoldEffNode);
}
void CurrencyGetEffectUI::ShowDiamondEffect() {
  ShowEffect(m_diamondTimer, {101, 103, 102, 232, ResDef::BootyItemType::BOOTY_ITEM_TYPE_DIAMOND},
             {m_tfDiamondFlyEffectParent, m_tfDiamondFlyEffectParent1, m_tfDiamondFlyEffectParent2},
             m_tfDiamondEffNode);
}

void CurrencyGetEffectUI::ShowEffect(Handle<GameTimer>& timer, const Kind& kind, const Carriers& carriers,
                                     Handle<Node> target) {
  constexpr float kDelays[] = {0.1f, 0.15f, 0.2f};
  constexpr float kFlight = 0.5f;
  constexpr float kCloseDelay = 1.2f;
  if (timer) return;
  // Each bar has its counters elsewhere.
  if (const Handle<Node> counter = CurrencyDisplayBlock::CounterOfReward(kind.Gain)) {
    target->SetWorldPosition(UISys::Mgr().GetCamera()->ScreenToWorld(MiddleOnScreen(*counter)));
  }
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
  timer = After("CurrencyGetEffectUI", kCloseDelay, [this, &timer] {
    timer = nullptr;
    OnEffectOverAll();
  });
  UIButton::PlaySound(kind.Sound);
}

void CurrencyGetEffectUI::OnEffectOverAll() {
  if (!m_goldTimer && !m_diamondTimer) Close();
}
