#include "ui/roulette/spin_buttons.h"

#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"
#include "ui/confirm/draw_cost.h"
#include "ui/window/countdown.h"

namespace {
constexpr int32_t kFree = 21001316, kNextFree = 20370011;
}  // namespace

void SpinButtons::BindMemberProperty() {
  m_costOne = CreateWidget<CostItem>(m_itemCostOne);
  m_costMany = CreateWidget<CostItem>(m_itemCostMany);
}

void SpinButtons::Show(const SpinOffer& offer) {
  m_offer = offer;
  m_textMany->SetText(m_offer.ManyText);
  m_btnMany->SetActive(m_offer.Many != 0);
  m_costMany->Show(m_offer.Many != 0);
  ShowCost(*m_costMany, m_offer.Many);
  ShowOne();
  m_textFree->SetActive(m_offer.HasFree && !IsFree());
  Countdown::Show(m_textFree, m_offer.HasFree ? m_offer.FreeAt : 0, [this](int32_t secondsLeft) -> std::string {
    if (secondsLeft > 0)
      return G::R(kNextFree, TimeUtil::GetFormatTime(secondsLeft, FormatTimeType::HourMinSecType));
    ShowOne();
    return "";
  });
}

// It changes by itself when the next free try is due.
void SpinButtons::ShowOne() {
  const bool isFree = IsFree();
  m_textOne->SetText(isFree ? G::R(kFree) : m_offer.OneText);
  m_costOne->Show(!isFree);
  ShowCost(*m_costOne, m_offer.One);
  m_tfRedPoint->SetActive(isFree);
}
void SpinButtons::ShowCost(CostItem& cost, int32_t tries) {
  cost.RefreshItemDataTypeOne(m_offer.Item, static_cast<uint32_t>(tries), "", "#ff5a5d", true);
}

void SpinButtons::SetEnabled(bool isEnabled) { m_btnOne->Interactable = m_btnMany->Interactable = isEnabled; }

bool SpinButtons::IsFree() const {
  return m_offer.HasFree && int64_t{TimeUtil::GetServerSeconds()} >= m_offer.FreeAt;
}

void SpinButtons::Spin(int32_t tries, bool isFree) {
  if (isFree) return OnSpin(tries, true);
  PayForDraw({m_offer.Item, tries, m_offer.DiamondsEach, m_offer.SkipTag},
             Delegate<void()>::Fn(this, [this, tries] { OnSpin(tries, false); }));
}
