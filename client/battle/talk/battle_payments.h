// What a player buys in a battle. When the answer is lost with the line, he may have paid all the same: then it
// shows by how much he owns. What he has paid for is due until the battle has counted it.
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
    int32_t Count = 0;    // how many the player has in this level with this one
    bool IsAway = false;  // he has logged out since; counts again when he goes on with the battle
  };
  // How much the player owns of the currency in which he pays.
  using Purse = std::function<uint32_t()>;
  struct Payment : RefCounted {
    Purchase Bought;
    Purse Owned;
    uint32_t Before = 0;
    bool IsUnsure = false;
    Delegate<void(bool)> OnAnswer;
  };

  // Null while another payment of the player runs, and when `wanted` is due already.
  Ref<Payment> Begin(const Purchase& wanted, const Purse& owned, Delegate<void(bool)> onAnswer);
  // An answer may come so late that the next payment runs already: it doesn't end that one.
  void End(const Ref<Payment>& payment, bool isPaid);
  bool IsOpen(const Ref<Payment>& payment) const;

  // Doubt: no answer will come. TakeUnsure: the payment to ask about, for the answer tells what he owns.
  void Doubt();
  Ref<Payment> TakeUnsure(uint64_t role);

  void OnPaid(const Purchase& bought) { m_paid.push_back(bought); }
  bool IsDue(const Purchase& wanted) const;
  void Forget(uint64_t role);
  void OnLogout() { SetAway(true); }
  void OnGoesOn() { SetAway(false); }

 private:
  void SetAway(bool isAway);

  std::vector<Ref<Payment>> m_open;  // at most one for each role that has played here
  std::vector<Purchase> m_paid;
};
