#include "client/battle/talk/battle_payments.h"

#include <algorithm>
#include <utility>

Ref<BattlePayments::Payment> BattlePayments::Begin(const Purchase& wanted, const Purse& owned,
                                                   Delegate<void(bool)> onAnswer) {
  const auto isOwn = [&](const Ref<Payment>& open) { return open->Bought.Role == wanted.Role; };
  const auto last = std::ranges::find_if(m_open, isOwn);
  const bool isPaying = last != m_open.end() && !(*last)->Bought.IsAway;
  if (isPaying || IsDue(wanted)) return nullptr;
  if (last != m_open.end()) m_open.erase(last);  // that belonged to a battle with which he hasn't gone on
  const auto payment = MakeRef<Payment>();
  payment->Bought = wanted;
  payment->Owned = owned;
  payment->Before = owned();
  payment->OnAnswer = std::move(onAnswer);
  m_open.push_back(payment);
  return payment;
}

void BattlePayments::End(const Ref<Payment>& payment, bool isPaid) {
  if (std::erase(m_open, payment) > 0) payment->OnAnswer(isPaid);
}

bool BattlePayments::IsOpen(const Ref<Payment>& payment) const {
  return std::ranges::find(m_open, payment) != m_open.end();
}

void BattlePayments::Doubt() {
  for (const Ref<Payment>& open : m_open) open->IsUnsure = true;
}

Ref<BattlePayments::Payment> BattlePayments::TakeUnsure(uint64_t role) {
  for (const Ref<Payment>& open : m_open) {
    if (open->Bought.Role == role && std::exchange(open->IsUnsure, false)) return open;
  }
  return nullptr;
}

void BattlePayments::Forget(uint64_t role) {
  std::erase_if(m_paid, [role](const Purchase& paid) { return paid.Role == role; });
}

bool BattlePayments::IsDue(const Purchase& wanted) const {
  return std::ranges::any_of(m_paid, [&](const Purchase& paid) {
    return !paid.IsAway && paid.What == wanted.What && paid.Role == wanted.Role && paid.Level == wanted.Level &&
           paid.Count >= wanted.Count;
  });
}

void BattlePayments::SetAway(bool isAway) {
  for (Purchase& paid : m_paid) paid.IsAway = isAway;
  for (const Ref<Payment>& open : m_open) open->Bought.IsAway = isAway;
}
