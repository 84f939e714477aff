#include "client/battle/talk/battle_payments.h"

#include <algorithm>
#include <utility>

Ref<BattlePayments::Payment> BattlePayments::Begin(const Purchase& wanted, const Purse& owned,
                                                   Delegate<void(bool)> onAnswer) {
  const bool isPaying = m_open && !m_open->Bought.IsAway;
  if (isPaying || IsDue(wanted)) return nullptr;
  m_open = MakeRef<Payment>();
  m_open->Bought = wanted;
  m_open->Owned = owned;
  m_open->Before = owned();
  m_open->OnAnswer = std::move(onAnswer);
  m_isUnsure = false;
  return m_open;
}

void BattlePayments::End(const Ref<Payment>& payment, bool isPaid) {
  if (!IsOpen(payment)) return;
  m_open = nullptr;
  payment->OnAnswer(isPaid);
}

Ref<BattlePayments::Payment> BattlePayments::TakeUnsure(uint64_t role) {
  if (!m_isUnsure || !m_open || m_open->Bought.Role != role) return nullptr;
  m_isUnsure = false;
  return m_open;
}

bool BattlePayments::IsDue(const Purchase& wanted) const {
  return std::ranges::any_of(m_paid, [&](const Purchase& paid) {
    return !paid.IsAway && paid.What == wanted.What && paid.Role == wanted.Role && paid.Level == wanted.Level &&
           paid.Count >= wanted.Count;
  });
}

void BattlePayments::SetAway(bool isAway) {
  for (Purchase& paid : m_paid) paid.IsAway = isAway;
  if (m_open) m_open->Bought.IsAway = isAway;
}
