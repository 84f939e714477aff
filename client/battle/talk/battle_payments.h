// What a player pays for in a battle. An answer that is lost with the line doesn't say that nothing was paid: his
// purse tells it then. What he has paid for is due until the battle has counted it.
#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "base/delegate.h"
#include "base/ref.h"

class BattlePayments {
 public:
  enum class Paid { Revival, Skills };
  struct Purchase {
    Paid What{};
    uint64_t Role = 0;
    uint32_t Level = 0;
    int32_t Count = 0;    // that he has then had in it
    bool IsAway = false;  // he has logged out since: it counts again when he goes on with that battle
  };
  // How much he has of what he pays with.
  using Purse = std::function<uint32_t()>;
  struct Payment : RefCounted {
    Purchase Bought;
    Purse Owned;
    uint32_t Before = 0;
    bool IsUnsure = false;
    Delegate<void(bool)> OnAnswer;
  };

  // None while he pays already, and for what is due.
  Ref<Payment> Begin(const Purchase& wanted, const Purse& owned, Delegate<void(bool)> onAnswer);
  // An answer may come so late that he pays once more already: it ends no other payment.
  void End(const Ref<Payment>& payment, bool isPaid);
  bool IsOpen(const Ref<Payment>& payment) const;

  // No answer will come. Who asks the server now takes the payment: before it answers, it tells him what he owns.
  void Doubt();
  Ref<Payment> TakeUnsure(uint64_t role);

  void OnPaid(const Purchase& bought) { m_paid.push_back(bought); }
  bool IsDue(const Purchase& wanted) const;
  void Forget(uint64_t role);
  void OnLogout() { SetAway(true); }
  void OnGoesOn() { SetAway(false); }

 private:
  void SetAway(bool isAway);

  std::vector<Ref<Payment>> m_open;  // one of each who has played here
  std::vector<Purchase> m_paid;
};
