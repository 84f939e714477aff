#include "client/battle/talk/battle_payments.h"

#include <algorithm>
#include <utility>

// An open payment of a player who has been away belonged to a battle with which he hasn't gone on.
Ref<BattlePayments::Payment> BattlePayments::Begin(const Purchase& wanted, const Purse& purse,
                                                   Delegate<void(bool)> onAnswer) {
  const bool isPaying = m_open && !m_open->Bought.IsAway;
  if (isPaying || IsDue(wanted)) return nullptr;
  m_open = MakeRef<Payment>();
  m_open->Bought = wanted;
  m_open->From = purse;
  m_open->Before = m_open->Last = purse.Owned();
  m_open->OnAnswer = std::move(onAnswer);
  m_unanswered.push_back(m_open);
  return m_open;
}

Ref<BattlePayments::Payment> BattlePayments::TakeAnswered(uint32_t request) {
  const auto found = std::ranges::find(m_unanswered, request, [](const auto& each) { return each->Request; });
  if (found == m_unanswered.end()) return nullptr;
  const Ref<Payment> answered = *found;
  m_unanswered.erase(found);
  return answered;
}

void BattlePayments::End(const Ref<Payment>& payment, bool isPaid) {
  if (isPaid) std::erase(m_unanswered, payment);
  if (!IsOpen(payment)) return;
  m_open = nullptr;
  payment->OnAnswer(isPaid);
}

// A server that tells again what may have got lost also tells old values: only the price itself counts.
void BattlePayments::LookIntoPurse() {
  if (!m_open || m_open->Bought.IsAway) return;
  const uint32_t owned = m_open->From.Owned();
  m_open->IsSeen |= owned + m_open->From.Price == std::exchange(m_open->Last, owned);
}

void BattlePayments::Doubt() {
  if (m_open) m_open->AskAt = 0;
}

Ref<BattlePayments::Payment> BattlePayments::TakeUnsure(double now) {
  if (!m_open || now < m_open->AskAt) return nullptr;
  m_open->AskAt = kNever;
  return m_open;
}

// Who has paid twice for the same, because the first answer was late, has the next one free.
void BattlePayments::OnPaid(Purchase bought) {
  const auto isPaid = [&](const Purchase& paid) {
    return paid.What == bought.What && paid.Chapter == bought.Chapter && paid.Count == bought.Count;
  };
  while (std::ranges::any_of(m_paid, isPaid)) ++bought.Count;
  m_paid.push_back(bought);
}

void BattlePayments::Forget() {
  m_open = nullptr;
  m_paid.clear();
  m_unanswered.clear();
}

bool BattlePayments::IsDue(const Purchase& wanted) const {
  return std::ranges::any_of(m_paid, [&](const Purchase& paid) {
    return !paid.IsAway && paid.What == wanted.What && paid.Chapter == wanted.Chapter &&
           paid.Count >= wanted.Count;
  });
}

void BattlePayments::SetAway(bool isAway) {
  for (Purchase& paid : m_paid) paid.IsAway = isAway;
  if (m_open) m_open->Bought.IsAway = isAway;
}
