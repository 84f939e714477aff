// What one role buys in a battle. When the answer is lost with the line, the player may have paid all the same:
// then it shows by what he has spent. What he has paid for is due until the battle has counted it.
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
    int32_t Chapter = 0;
    int32_t Count = 0;    // how many the player has in this chapter with this one
    bool IsAway = false;  // he has logged out since; counts again when he goes on with the battle
  };
  // With what the player pays.
  struct Purse {
    std::function<uint32_t()> Owned;
    uint32_t Price = 0;
  };
  struct Payment : RefCounted {
    bool HasSpent() const { return IsSeen || From.Owned() < Before; }

    Purchase Bought;
    Purse From;
    uint32_t Before = 0, Last = 0;  // what he owned then, and when that was last looked at
    bool IsSeen = false;            // the price has left his purse
    bool IsUnsure = false;          // no answer will come
    Delegate<void(bool)> OnAnswer;
  };

  // Null while another payment runs, and when `wanted` is due already.
  Ref<Payment> Begin(const Purchase& wanted, const Purse& purse, Delegate<void(bool)> onAnswer);
  // An answer may come so late that the next payment runs already: it doesn't end that one.
  void End(const Ref<Payment>& payment, bool isPaid);
  bool IsOpen(const Ref<Payment>& payment) const { return payment == m_open; }
  // Told after each change of what the player owns: what he is given later mustn't hide what he has spent.
  void LookIntoPurse();

  void Doubt();
  Ref<Payment> TakeUnsure();  // the payment to ask about, for the answer tells what he owns

  void OnPaid(const Purchase& bought) { m_paid.push_back(bought); }
  bool IsDue(const Purchase& wanted) const;
  void Forget() { m_paid.clear(); }
  void OnLogout() { SetAway(true); }
  void OnGoesOn() { SetAway(false); }

 private:
  void SetAway(bool isAway);

  Ref<Payment> m_open;
  std::vector<Purchase> m_paid;
};
