#include "ui/roulette/spin_buttons.h"

#include "game/player/actor_helper.h"
#include "game/text/text_config_mgr.h"
#include "game/text/time_util.h"

static constexpr int32_t kFree = 21001316;

void SpinButtons::BindMemberProperty() {
  m_costOne = CreateWidget<CostItem>(m_itemCostOne);
  m_costMany = CreateWidget<CostItem>(m_itemCostMany);
}

void SpinButtons::Show(const SpinOffer& offer) {
  m_offer = offer;
  bool isFree = IsFree();
  m_textOne->SetText(isFree ? G::R(kFree) : m_offer.OneText);
  m_textMany->SetText(m_offer.ManyText);
  m_btnMany->SetActive(m_offer.Many != 0);
  m_costOne->Show(!isFree);
  m_costMany->Show(m_offer.Many != 0);
  auto showCost = [&](CostItem& cost, int32_t tries) {
    cost.RefreshItemDataTypeOne(m_offer.Item, static_cast<uint32_t>(tries), "", "#ff5a5d", true);
  };
  showCost(*m_costOne, m_offer.One);
  showCost(*m_costMany, m_offer.Many);
  m_tfRedPoint->SetActive(isFree);
}

void SpinButtons::SetEnabled(bool isEnabled) { m_btnOne->Interactable = m_btnMany->Interactable = isEnabled; }

bool SpinButtons::IsFree() const {
  return m_offer.HasFree && int64_t{TimeUtil::GetServerSeconds()} >= m_offer.FreeAt;
}

// Neutral until the pages of lucky draws come: diamonds don't replace what is missing, and the time until the next
// free try isn't shown.
void SpinButtons::Spin(int32_t tries, bool isFree) {
  if (isFree || ActorHelper::CheckItemEnough(m_offer.Item, static_cast<uint32_t>(tries), true))
    OnSpin(tries, isFree);
}
